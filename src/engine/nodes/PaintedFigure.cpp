#include "engine/nodes/PaintedFigure.h"

#include "engine/core/Runtime.h"
#include "engine/draw/Painter.h"

namespace pv {
namespace {

using Data = SkeletonData;

struct Known {
  std::map<std::string, std::shared_ptr<const Data>, std::less<>> figures;
};

Data::Animation animation(double length, std::vector<Data::Curve> curves) {
  return {length, std::move(curves), {}};
}

std::shared_ptr<const Data> make(const std::string& file) {
  const std::string picture = "painted/" + file;
  Painter::add(picture, {.kind = Painter::Kind::Figure, .size = {96, 156}});
  auto data = std::make_shared<Data>();
  data->bones = {{"root", -1, {}, 0}};
  data->slots = {{"body", 0, 2, "body"}};
  data->attachments["body"] = {picture, {0, 74}, 0};
  auto& all = data->animations;
  all["idle"] = animation(2, {{0, Data::ScaleY, {{0, 1}, {1, 0.985}, {2, 1}}}});
  all["fight_idle"] = animation(1, {{0, Data::ScaleY, {{0, 1}, {0.5, 0.97}, {1, 1}}}});
  all["move"] = animation(0.5, {{0, Data::Rotate, {{0, -3}, {0.25, 3}, {0.5, -3}}},
                                {0, Data::Y, {{0, 0}, {0.125, 5}, {0.25, 0}, {0.375, 5}, {0.5, 0}}}});
  all["sit"] = animation(2, {{0, Data::ScaleY, {{0, 0.8}, {1, 0.79}, {2, 0.8}}}});
  all["attack"] = animation(0.5, {{0, Data::Rotate, {{0, 0}, {0.15, -12}, {0.25, 22}, {0.5, 0}}}});
  all["skill_attack"] = animation(0.8, {{0, Data::Rotate, {{0, 0}, {0.35, -18}, {0.5, 28}, {0.8, 0}}}});
  all["attacked"] = animation(0.3, {{0, Data::Rotate, {{0, 0}, {0.1, -14}, {0.3, 0}}}});
  all["die"] = animation(0.7, {{0, Data::Rotate, {{0, 0}, {0.5, -92}, {0.6, -86}, {0.7, -90}}},
                               {0, Data::Y, {{0, 0}, {0.5, 20}}}});
  for (const char kind : {'1', '2', '3', '4', '5'}) {
    for (const std::string name : {"attack", "skill_attack"}) all[name + kind] = all[name];
  }
  return data;
}

}  // namespace

std::shared_ptr<const SkeletonData> paintedFigure(const std::string& file) {
  auto& figure = moduleState<Known>().figures[file];
  if (!figure) figure = make(file);
  return figure;
}

}  // namespace pv

/*
 * Makes skeletons and skins from little more than file names and keeps them, so that the same
 * request gets the same object again. A name is tried as a beast, then as a thing, and whatever is
 * left becomes a person.
 */
#include "art/figures/PaintedFigure.h"

#include "art/figures/BeastRig.h"
#include "art/figures/PersonRig.h"
#include "art/figures/ThingRig.h"
#include "engine/core/Runtime.h"

namespace pv {
namespace {

struct Known {
  std::map<std::string, std::shared_ptr<const SkeletonData>> figures;
  std::map<std::tuple<const SkeletonData*, std::string, int>, std::shared_ptr<const SkeletonSkin>> skins;
};

std::string withoutEnding(const std::string& file) { return file.substr(0, file.rfind('.')); }

SkeletonData figureOf(std::string name) {
  auto facing = figures::Facing::Front;
  // "wolf_2" becomes "wolf" with facing 2; "wolf_7" stays whole and faces front.
  if (name.size() > 2 && name[name.size() - 2] == '_' && name.back() >= '0' && name.back() <= '4') {
    facing = static_cast<figures::Facing>(name.back() - '0');
    name.resize(name.size() - 2);
  }
  if (const auto* species = figures::speciesOf(name)) return figures::beast(*species, facing);
  return art::bodyOf(name) ? figures::thing(name) : figures::person(name, facing);
}

}  // namespace

std::shared_ptr<const SkeletonData> paintedFigure(const std::string& file) {
  // A new name first leaves an empty pointer here; should figureOf() throw, it stays empty and the
  // next call tries again.
  auto& figure = moduleState<Known>().figures[file];
  if (!figure) figure = std::make_shared<const SkeletonData>(figureOf(withoutEnding(file)));
  return figure;
}

std::shared_ptr<const SkeletonSkin> paintedSkin(const SkeletonData& figure, const std::string& file,
                                                int part) {
  if (!figure.paintSkin) return nullptr;
  auto& skin = moduleState<Known>().skins[{&figure, file, part}];
  if (!skin) skin = std::make_shared<const SkeletonSkin>(figure.paintSkin(withoutEnding(file), part));
  return skin;
}

}  // namespace pv

/*
 * Maps paths to work that paints a picture later, from listed entries or from providers by prefix.
 * The functions that take only a path go through `find`, so they agree on what exists. A listed
 * picture gets a dark field in a bronze frame.
 */
#include "engine/draw/Painter.h"

#include <map>

#include "engine/core/Runtime.h"

namespace pv::Painter {
namespace {

struct State {
  std::map<std::string, Picture, std::less<>> pictures;
  std::map<std::string, std::function<std::optional<Work>(const std::string&)>, std::less<>> providers;
};

}  // namespace

void add(const std::string& path, const Picture& picture) { moduleState<State>().pictures[path] = picture; }

void provide(const std::string& prefix, std::function<std::optional<Work>(const std::string& path)> find) {
  moduleState<State>().providers[prefix] = std::move(find);
}

std::optional<Work> find(const std::string& path) {
  const State& state = moduleState<State>();
  if (const auto found = state.pictures.find(path); found != state.pictures.end()) {
    // The function holds copies of the path and the picture, so it needs nothing from the module's
    // state when it runs later on another thread.
    return Work{found->second.size, [path, picture = found->second] { return paint(path, picture); }};
  }
  for (const auto& [prefix, provider] : state.providers) {
    if (!path.starts_with(prefix)) continue;
    if (auto work = provider(path)) return work;
  }
  return {};
}

bool lists(const std::string& path) { return find(path).has_value(); }

Size size(const std::string& path) {
  const auto work = find(path);
  return work ? work->size : Size{};
}

Pixels paint(const std::string& path) {
  const auto work = find(path);
  return work ? work->paint() : Pixels{};
}

Pixels paint(const std::string&, const Picture& picture) {
  // A fraction is cut off and a side is at least one pixel: 64.9 gives 64, and 0 gives 1.
  const int width = std::max(1, static_cast<int>(picture.size.width));
  const int height = std::max(1, static_cast<int>(picture.size.height));
  Pixels pixels(width, height);
  for (int y = 0; y < height; ++y) {
    for (int x = 0; x < width; ++x) {
      // The frame is two pixels wide: 64 × 64 leaves a field of 60 × 60, and a side of 4 or less
      // is all frame.
      const bool edge = x < 2 || y < 2 || x >= width - 2 || y >= height - 2;
      const Color color = edge ? Color{150, 112, 62, 255} : Color{38, 40, 44, 255};
      std::uint8_t* pixel = pixels.at(x, y);
      pixel[0] = color.r, pixel[1] = color.g, pixel[2] = color.b, pixel[3] = color.a;
    }
  }
  return pixels;
}

}  // namespace pv::Painter

#include "engine/draw/Font.h"

#include <map>

#include "engine/core/App.h"
#include "engine/core/Log.h"
#include "engine/core/Runtime.h"
#include "engine/draw/Face.h"
#include "engine/draw/PictureFont.h"
#include "engine/files/EngineUtil.h"

namespace pv {
namespace {

struct State {
  FontPtr standard = openFace(EngineUtil::read("font/default.ttc"), nullptr);
  std::map<std::string, FontPtr, std::less<>> fonts;

  State() {
    if (!standard) throw Error("The game's own font, font/default.ttc, is missing or broken.");
    // An update may have brought other files.
    Phases::add(Phases::Purge, [this](double) { fonts.clear(); });
  }

  FontPtr find(const std::string& path) const {
    std::string bytes = EngineUtil::read(path);
    if (bytes.empty()) return standard;
    if (auto font = bitmapFont(path, bytes, standard)) return font;
    if (auto font = openFace(std::move(bytes), standard)) return font;
    Log::line("not a font: " + path);
    return standard;
  }
};

}  // namespace

FontPtr Font::open(const std::string& path) {
  auto& state = engineState<State>();
  if (path.empty()) return state.standard;
  const auto known = state.fonts.find(path);
  return known != state.fonts.end() ? known->second : state.fonts[path] = state.find(path);
}

FontPtr Font::cells(const std::string& picture, Size cell, char32_t first) {
  return cellFont(picture, cell, first, engineState<State>().standard);
}

}  // namespace pv

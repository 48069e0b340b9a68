/*
 * Finds the font for a path and keeps it, so that labels naming the same path share one object. A
 * path is tried as a font file, then as a bitmap font, and a ".fnt" path without a file as a row
 * of the art table. Whatever fails ends at the standard font, which must therefore load first.
 */
#include "engine/draw/Font.h"

#include <filesystem>
#include <map>

#include "engine/core/App.h"
#include "engine/core/Limits.h"
#include "engine/core/Log.h"
#include "engine/core/Runtime.h"
#include "engine/draw/Face.h"
#include "engine/draw/PictureFont.h"
#include "engine/files/EngineUtil.h"
#include "engine/files/JsonFile.h"

namespace pv {
namespace {

struct State {
  FontPtr standard = openFace(EngineUtil::fullPath("font/default.ttc"), nullptr);
  std::map<std::string, FontPtr, std::less<>> fonts;

  State() {
    if (!standard) throw Error("The game's own font, font/default.ttc, is missing or broken.");
    // An update may have brought other files.
    Phases::add(Phases::Purge, [this](double) { fonts.clear(); });
  }

  /// Art fonts are told apart by their name alone.
  FontPtr findArt(const std::string& path) {
    const std::string table = "tables/fonts.json", name = std::filesystem::path(path).stem();
    try {
      std::optional<Json> found;
      for (const std::string& file : EngineUtil::tableFiles(table)) {
        const auto rows = readJson(file);
        if (!rows) continue;
        for (const Json& row : rows->list()) {
          if (row["name"].toText() != name) continue;
          // Goes to the handler below: a name found twice is logged and gets the standard font,
          // not the first row.
          if (found) throw Error("stands there twice");
          found = row;
        }
      }
      // `open` is entered again for the brush face, which is thereby cached under its own path.
      if (found) return artFont(open((*found)["face"].toText()), standard, artOf(*found));
    } catch (const Error& error) {
      Log::error(table + ", " + name + ": " + error.what());
    }
    return standard;
  }

  static Font::Art artOf(const Json& row) {
    const auto number = [&](const char* name) { return Limit::number.check(row[name].toNumber(), name); };
    Font::Art art{.size = Limit::fontSize.check(row["size"].toNumber(20), "size")};
    art.spacing = number("spacing");
    art.lineHeight = number("lineHeight");
    art.shift = {number("shiftX"), number("shiftY")};
    art.color = parseColor(row["color"].toText("#ffffff"));
    if (const std::string outline = row["outline"].toText(); !outline.empty()) {
      art.outline = parseColor(outline);
      // A twelfth of the size in whole pixels, at least one: size 30 gives 3, size 8 gives 1.
      art.outlineWidth = std::max(1.0, std::round(art.size / 12));
    }
    return art;
  }

  // Fallbacks are stored as well, so a missing font is searched for and logged once until the next
  // purge.
  FontPtr open(const std::string& path) {
    if (path.empty()) return standard;
    if (const auto known = fonts.find(path); known != fonts.end()) return known->second;
    const FontPtr font = find(path);
    return fonts[path] = font;
  }

  FontPtr find(const std::string& path) {
    const std::string file = EngineUtil::resourcePath(path);
    if (file.empty()) return path.ends_with(".fnt") ? findArt(path) : standard;
    if (auto font = openFace(file, standard)) return font;
    if (auto font = bitmapFont(path, EngineUtil::read(file), standard)) return font;
    Log::line("not a font: " + path);
    return standard;
  }
};

}  // namespace

FontPtr Font::open(const std::string& path) { return engineState<State>().open(path); }

// Unlike `open`, this makes a new font at each call.
FontPtr Font::cells(const std::string& picture, Size cell, char32_t first) {
  return cellFont(picture, cell, first, engineState<State>().standard);
}

}  // namespace pv

/*
 * Builds fonts whose letters are parts of pictures. `bitmapFont` fills one from the lines of a
 * text description, `cellFont` from a regular grid; both return the same class, which passes
 * characters it lacks to a fallback font. Letters start as mere rectangles on a page. The first
 * request for a glyph copies its pixels into the atlas and keeps the region for later requests.
 */
#include "engine/draw/PictureFont.h"

#include <charconv>
#include <map>
#include <unordered_map>
#include <vector>

#include "engine/draw/TextureManager.h"

namespace pv {
namespace {

constexpr double mostCells = 1024;  // the rest of a picture is not used

struct Letter {
  Rect source;               // on its page, from the top left
  double left = 0, top = 0;  // from the pen and from the upper edge of the line
  double advance = 0;
  std::size_t page = 0;
  RegionPtr region = {};  // cut out on first use, so that it shares a page with everything else
};

// Has one fixed size, that of its pictures, so the sizes callers ask for are ignored. The
// functions that build a font fill the public fields directly.
class PictureFont : public Font {
 public:
  explicit PictureFont(FontPtr fallback) : fallback_(std::move(fallback)) {}

  double advance(char32_t character, double) override {
    const auto letter = letters.find(character);
    // Measures with the same size that `glyph` passes to the fallback, so that the width of a text
    // fits what is drawn.
    return letter == letters.end() ? fallback_->advance(character, fallbackSize()) : letter->second.advance;
  }
  double kerning(char32_t left, char32_t right) override {
    const auto pair = kernings.find({left, right});
    return pair == kernings.end() ? 0 : pair->second;
  }
  double lineHeight(double) const override { return height; }
  // `base` counts down from the upper edge of the line, the result up from the lower one: a height
  // of 20 and a base of 15 give 5.
  double baseline(double) const override { return height - base; }
  bool isPictures() const override { return true; }

  Glyph glyph(char32_t character, const GlyphLook& look) override {
    const auto found = letters.find(character);
    if (found == letters.end() || found->second.page >= pages.size() ||
        pages[found->second.page]->missing()) {
      GlyphLook own = look;
      own.size = fallbackSize();
      return fallback_->glyph(character, own);
    }
    Letter& letter = found->second;
    // A letter without pixels, such as a space of width 0, draws nothing but still has its
    // advance.
    if (!letter.region && !cut(letter)) return {};
    const double width = letter.region->width, high = letter.region->height;
    // The target's y is the letter's lower edge as seen from the baseline, counted upwards: base
    // 15, top 3 and a height of 14 give -2, two pixels below it.
    return {letter.region, {0, 0, width, high}, {letter.left, base - letter.top - high, width, high}};
  }

  std::vector<TexturePtr> pages;
  std::unordered_map<char32_t, Letter> letters;
  std::map<std::pair<char32_t, char32_t>, double> kernings;
  double height = 0, base = 0;

 private:
  // Takes a line to be 1.2 times the font size: a height of 24 gives 20. The minimum keeps the
  // size positive when the height is 0.
  double fallbackSize() const { return std::max(height / 1.2, 1.0); }

  bool cut(Letter& letter) {
    const Region* page = pages[letter.page]->region(true);
    // No region is stored on failure, so the next use of the letter tries again.
    if (!page) return false;
    // Cut to the page first: the page is itself only a part of something larger, and a rectangle
    // that reaches beyond it would pick up foreign pixels.
    const Rect part = letter.source.intersection({0, 0, double(page->width), double(page->height)});
    Region place = *page;
    place.x += static_cast<int>(part.x);
    place.y += static_cast<int>(part.y);
    place.width = static_cast<int>(part.width);
    place.height = static_cast<int>(part.height);
    if (place.width <= 0 || place.height <= 0) return false;
    letter.region = Atlas::add(Atlas::read(place));
    return true;
  }

  FontPtr fallback_;
};

/// The fields of a line like `char id=65 x=0 file="a b.png"`.
std::map<std::string, std::string, std::less<>> fields(std::string_view line) {
  std::map<std::string, std::string, std::less<>> values;
  while (true) {
    line.remove_prefix(std::min(line.find_first_not_of(" \t\r"), line.size()));
    const std::size_t equals = line.find('=');
    if (equals == line.npos) return values;
    std::string_view key = line.substr(0, equals);
    // Only the last word before the equals sign is the key, which drops the line's tag: "char id"
    // becomes "id".
    key.remove_prefix(key.find_last_of(" \t") + 1);
    const bool quoted = equals + 1 < line.size() && line[equals + 1] == '"';
    const std::size_t begin = equals + (quoted ? 2 : 1);
    // A quoted value may hold spaces and ends at the next quote; without one it runs to the end of
    // the line.
    const std::size_t end = std::min(line.find_first_of(quoted ? "\"" : " \t\r", begin), line.size());
    values[std::string(key)] = line.substr(begin, end - begin);
    line.remove_prefix(std::min(end + 1, line.size()));
  }
}

}  // namespace

FontPtr bitmapFont(const std::string& path, std::string_view text, FontPtr fallback) {
  if (!text.starts_with("info ")) return nullptr;
  // Without a slash `rfind` gives `npos`, and adding 1 wraps to 0, so the folder is empty.
  const std::string folder = path.substr(0, path.rfind('/') + 1);
  auto font = std::make_shared<PictureFont>(std::move(fallback));
  while (!text.empty()) {
    const std::size_t end = std::min(text.find('\n'), text.size());
    const std::string_view line = text.substr(0, end);
    text.remove_prefix(std::min(end + 1, text.size()));
    const auto values = fields(line);
    const auto number = [&](std::string_view key) {
      double value = 0;
      if (const auto found = values.find(key); found != values.end())
        std::from_chars(found->second.data(), found->second.data() + found->second.size(), value);
      // A field that is absent or no number counts as 0. `from_chars` also accepts "inf" and
      // "nan"; dropping those and limiting the rest keeps the later casts to integers in range.
      return std::isfinite(value) ? std::clamp(value, -2e6, 2e6) : 0;
    };
    const auto character = [&](std::string_view key) {
      return static_cast<char32_t>(std::max(number(key), 0.0));
    };
    if (line.starts_with("common ")) {
      font->height = number("lineHeight");
      font->base = number("base");
    } else if (line.starts_with("page ")) {
      // Letters name their page by its position among these lines, counted from 0. `glyph` checks
      // that number, since pages may be fewer than a letter claims.
      if (const auto file = values.find("file"); file != values.end())
        font->pages.push_back(TextureManager::load(folder + file->second));
    } else if (line.starts_with("char ")) {
      font->letters[character("id")] = {{number("x"), number("y"), number("width"), number("height")},
                                        number("xoffset"),
                                        number("yoffset"),
                                        number("xadvance"),
                                        static_cast<std::size_t>(std::max(number("page"), 0.0))};
    } else if (line.starts_with("kerning ")) {
      font->kernings[{character("first"), character("second")}] = number("amount");
    }
  }
  return font;
}

FontPtr cellFont(const std::string& picture, Size cell, char32_t first, FontPtr fallback) {
  auto font = std::make_shared<PictureFont>(std::move(fallback));
  // With both equal and no offsets, the whole cell stands on the baseline.
  font->height = font->base = cell.height;
  const Size size = TextureManager::size(picture);
  // This font has no letters, so the fallback supplies every character.
  if (cell.width <= 0 || cell.height <= 0 || !TextureManager::exists(picture)) return font;
  font->pages.push_back(TextureManager::load(picture));
  // Incomplete cells at the right and lower edges are dropped: 100 × 50 pixels in cells of 16 × 16
  // give 6 columns and 3 rows, and cell 7 lies at (16, 16). If no column fits, the loop does not
  // run, so nothing is divided by 0.
  const double columns = std::floor(size.width / cell.width), rows = std::floor(size.height / cell.height);
  for (int i = 0; i < std::min(columns * rows, mostCells); ++i) {
    const Point at{std::fmod(i, columns) * cell.width, std::floor(i / columns) * cell.height};
    font->letters[first++] = {{at.x, at.y, cell.width, cell.height}, 0, 0, cell.width};
  }
  return font;
}

}  // namespace pv

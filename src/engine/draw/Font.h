// Fonts: character metrics and glyph pictures.
#pragma once

#include <memory>
#include <optional>
#include <string>

#include "engine/draw/Atlas.h"

namespace pv {

/// Rasterisation options. Glyphs are white and coloured by the tint.
struct GlyphLook {
  double size = 20;  // design pixels
  double scale = 1;  // target pixels per design pixel
  int phase = 0;     // horizontal subpixel offset, in quarters
  double grow = 0;   // design pixels on all sides, for outlines
  double blur = 0;   // design pixels, for shadows
  bool bold = false, italic = false, shaded = false;
};

/// A character's picture: the part `source` of a region, drawn at `target` in design pixels from the pen on
/// the base line. Blanks have no region.
struct Glyph {
  RegionPtr region;
  Rect source, target;
};

/// Metrics are independent of the scale and the same when headless.
class Font {
 public:
  /// Opens a font file, a bitmap font (".fnt" text with its picture beside it), or a row of the table of art
  /// fonts. Missing files and glyphs fall back to the game's font.
  static std::shared_ptr<Font> open(const std::string& path);
  /// Characters that lie side by side in cells of a picture, row by row.
  static std::shared_ptr<Font> cells(const std::string& picture, Size cell, char32_t first);

  virtual ~Font() = default;
  virtual double advance(char32_t character, double size) = 0;
  /// The extra advance between two characters.
  virtual double kerning(char32_t, char32_t) { return 0; }
  virtual double lineHeight(double size) const = 0;
  /// The distance from the bottom of a line to its baseline.
  virtual double baseline(double size) const = 0;
  virtual Glyph glyph(char32_t character, const GlyphLook& look) = 0;

  /// The fixed style of an art font, which labels follow.
  struct Art {
    double size = 20;
    Color color, outline;
    double outlineWidth = 0;
    double spacing = 0;     // around each letter, for fonts that screens push together or pull apart
    double lineHeight = 0;  // 0: from the size; else glyphs are centred in it
    Point shift;            // of the letters against the label's rectangle
  };
  virtual const Art* art() const { return nullptr; }
  /// True for bitmap fonts, which have one size and get no outline.
  virtual bool isPictures() const { return false; }
};
using FontPtr = std::shared_ptr<Font>;

}  // namespace pv

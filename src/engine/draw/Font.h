// Faces: how wide characters are, and their pictures.
#pragma once

#include <memory>
#include <optional>
#include <string>

#include "engine/draw/Atlas.h"

namespace pv {

/// How a character is drawn. White, so that the tint gives it any colour.
struct GlyphLook {
  double size = 20;  // design pixels
  double scale = 1;  // pixels of the target for each of them
  int phase = 0;     // quarters of a pixel that the character stands right of whole ones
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

/// Widths come from the face itself, so they are the same at every scale and without a window.
class Font {
 public:
  /// A font file, a bitmap font (".fnt" text with its picture beside it), or a row of the table of art fonts.
  /// The game's own face stands for every file and every character that is missing.
  static std::shared_ptr<Font> open(const std::string& path);
  /// Characters that lie side by side in cells of a picture, row by row.
  static std::shared_ptr<Font> cells(const std::string& picture, Size cell, char32_t first);

  virtual ~Font() = default;
  virtual double advance(char32_t character, double size) = 0;
  /// What is added between these two.
  virtual double kerning(char32_t, char32_t) { return 0; }
  virtual double lineHeight(double size) const = 0;
  /// From a line's lower edge to where letters stand.
  virtual double baseline(double size) const = 0;
  virtual Glyph glyph(char32_t character, const GlyphLook& look) = 0;

  /// What an art font brings along; texts keep to it.
  struct Art {
    double size = 20;
    Color color, outline;
    double outlineWidth = 0;
    double spacing = 0;     // around each letter, for fonts that screens push together or pull apart
    double lineHeight = 0;  // 0: as the size needs; else the letters stand in the middle of it
    Point shift;            // of the letters against the label's rectangle
  };
  virtual const Art* art() const { return nullptr; }
  /// True for letters that are pictures already: they have one size, and no outline is drawn around them.
  virtual bool isPictures() const { return false; }
};
using FontPtr = std::shared_ptr<Font>;

}  // namespace pv

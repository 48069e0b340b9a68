// The small drawings on icons, found by the words of a name.
#pragma once

#include <span>
#include <string_view>

#include "art/painter/Style.h"

namespace pv::art {

struct Motif {
  std::string_view words;  // keywords in Chinese, pinyin and English; the first must be unique
  /// Tags, usually none. "item", "skill", "ui": a fallback for such pictures without a keyword. "body": it
  /// can stand on the map. "head": it is only the head of a beast.
  std::string_view group;
  /// A drawing in a box of 64 × 64: see `readShapes`.
  std::string_view shapes;
};

/// The motif with the longest keyword in `name`; else a fallback for its folder, picked by a hash of the
/// name.
const Motif& motifFor(std::string_view name);
/// Whether the name contains a keyword of any.
bool namesMotif(std::string_view name);
/// The beast, house or thing that the name contains; null for people.
const Motif* bodyOf(std::string_view name);

/// Whether the name contains one of the space-separated words.
bool mentions(std::string_view name, std::string_view words);

/// A named material in addition to the common ones.
using OwnStuff = std::pair<std::string_view, Stuff>;

/// A parser for the shapes of a drawing: "material outline; …", with marks and numbers before each material.
class Drawing {
 public:
  explicit Drawing(std::string_view text) : rest_(text) {}
  /// Goes to the next shape; false at the end.
  bool next();
  /// Whether it began with "|".
  bool onBothSides() const { return both_; }

  // These consume what they read, and are called in the order of the text.
  /// The next character if it is one of `marks`, else a space.
  char mark(std::string_view marks);
  float number(float otherwise);
  /// Throws `Error` for a material that is neither in `own` nor a common one.
  OwnStuff stuff(std::span<const OwnStuff> own);
  /// The rest of the shape's text.
  std::string_view outline() const { return thing_; }

 private:
  std::string_view thing_, rest_;
  bool both_ = false;
};

struct Shape {
  enum Manner {
    Solid,   // with outline and shading
    Wash,    // flat colour
    Marking  // a wash that stays within the last solid
  };
  std::string_view word;  // the material's name; points into the parsed text
  Path path;
  Stuff stuff;
  Manner manner = Solid;
  float wash = 1;
};
/// Parses shapes from back to front: "material outline; …". Before the material may stand
///   @45      turns this shape and all later ones around (32, 32)
///   |        mirrors the shape to both sides of x = 50
///   - or -30 makes it a wash, of 30 % opacity
///   = or =30 makes it a marking
std::vector<Shape> readShapes(std::string_view shapes, std::span<const OwnStuff> own = {});
/// Draws what `readShapes` reads. `line` is the width of the outlines.
void draw(Sheet& sheet, std::string_view shapes, std::span<const OwnStuff> own = {}, float line = 1);

}  // namespace pv::art

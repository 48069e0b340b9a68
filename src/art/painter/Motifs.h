// The small drawings on icons, found by the words of a name.
#pragma once

#include <span>
#include <string_view>

#include "art/painter/Style.h"

namespace pv::art {

struct Motif {
  std::string_view words;  // Chinese, pinyin and English ones that ask for it, the most telling first
  /// Where it may stand in when a name has no known word: item, skill, ui. "body": it can stand in the world,
  /// "head": it is only the head of a beast.
  std::string_view group;
  /// Things from back to front, drawn in a box of 64 × 64: "stuff outline; …". A "-" leaves out line and
  /// shade, "@45" at the start turns all of it.
  std::string_view shapes;
};

/// The motif that `name` asks for; without one, any that suits its folder, always the same for the same name.
const Motif& motifFor(std::string_view name);
/// The motif of one word; null when there is none.
const Motif* motifOf(std::string_view word);
/// The beast, house or thing that a name speaks of; null for people.
const Motif* bodyOf(std::string_view name);

/// Whether one of the words, which blanks part, stands in the name.
bool mentions(std::string_view name, std::string_view words);

/// A stuff that only one drawing knows.
using OwnStuff = std::pair<std::string_view, Stuff>;

/// Walks through the things of a drawing: "stuff outline; …", with marks and numbers before each stuff.
class Drawing {
 public:
  explicit Drawing(std::string_view text) : rest_(text) {}
  /// Goes to the next thing, if there is one.
  bool next();
  /// Whether it began with "|".
  bool onBothSides() const { return both_; }

  // These take what they read, and are called in the order of the text.
  /// One of the marks, else a blank.
  char mark(std::string_view marks);
  float number(float otherwise);
  /// Throws `Error` for one that is neither its own nor known to all.
  OwnStuff stuff(std::span<const OwnStuff> own);
  /// What is left of the thing.
  std::string_view outline() const { return thing_; }

 private:
  std::string_view thing_, rest_;
  bool both_ = false;
};

struct Shape {
  enum Manner {
    Solid,   // with line and shade
    Wash,    // without
    Marking  // a wash that stays within the last solid
  };
  std::string_view word;  // of its stuff, in the text that it was read from
  Path path;
  Stuff stuff;
  Manner manner = Solid;
  float wash = 1;
};
/// Things from back to front: "stuff outline; …". A "-" before the stuff makes it a wash, "-30" one of 30 %,
/// and
/// "=" or "=30" a marking. "|" before all that puts it on both sides of x = 50, "@45" at the start turns all
/// of it around (32, 32).
std::vector<Shape> readShapes(std::string_view shapes, std::span<const OwnStuff> own = {});
/// Draws what `readShapes` reads. `line` is the width of the ink around each thing.
void draw(Sheet& sheet, std::string_view shapes, std::span<const OwnStuff> own = {}, float line = 1);

}  // namespace pv::art

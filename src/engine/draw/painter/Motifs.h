// The small drawings on icons, found by the words of a name.
#pragma once

#include <span>
#include <string_view>

#include "engine/draw/painter/Style.h"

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
std::vector<const Motif*> allMotifs();

/// Draws things from back to front: "stuff outline; …". A "-" before the stuff leaves out line and shade,
/// "-30" makes it a wash of 30 %, "|" before all that draws it on both sides of x = 50, "@45" at the start
/// turns all of it around (32, 32). `own` are stuffs that only this drawing knows.
using OwnStuff = std::pair<std::string_view, Stuff>;
/// `line` is the width of the ink around each thing.
void draw(Sheet& sheet, std::string_view shapes, std::span<const OwnStuff> own = {}, float line = 1);

}  // namespace pv::art

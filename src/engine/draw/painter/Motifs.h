// The small drawings on icons, found by the words of a name.
#pragma once

#include <string_view>

#include "engine/draw/painter/Style.h"

namespace pv::art {

struct Motif {
  std::string_view words;  // Chinese, pinyin and English ones that ask for it, the most telling first
  std::string_view group;  // what it may stand in for, when a name has no word that anybody knows
  /// Things from back to front, drawn in a box of 64 × 64: "stuff outline; …". A "-" leaves out line and
  /// shade, "@45" at the start turns all of it.
  std::string_view shapes;
};

/// The motif that `name` asks for; without one, any that suits its folder, always the same for the same name.
const Motif& motifFor(std::string_view name);
/// The motif of one word; null when there is none.
const Motif* motifOf(std::string_view word);
std::vector<const Motif*> allMotifs();

/// Draws into the box of 64 × 64 units of the sheet's frame.
void draw(Sheet& sheet, const Motif& motif);

}  // namespace pv::art

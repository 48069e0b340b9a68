// Heads, busts and whole figures. The words of a name choose hair, hat and colours.
#pragma once

#include <string_view>

#include "art/painter/Motifs.h"

namespace pv::art {

void face(Sheet& sheet, std::string_view name);  // on a tile
void head(Sheet& sheet, std::string_view name);
void bust(Sheet& sheet, std::string_view name);
/// A person, or the beast or thing that the name contains.
void figure(Sheet& sheet, std::string_view name);

/// A person's looks: shapes for `draw`, in a box of 100 × 100 around the head, and their materials.
struct Person {
  std::string_view hairBack, hairFront, features, mouth, beard;  // most have their mouth among the features
  std::vector<OwnStuff> stuffs;                                  // hair, robe, trim, belt, lining …
  std::size_t cut = 0;                                           // of the clothes: tunic, coat or long robe
  std::size_t weapon = 0;                                        // sabre, sword or spear
};
Person personOf(std::string_view name);

}  // namespace pv::art

// The kinds of beasts: how each is built and coloured.
#pragma once

#include <string_view>
#include <vector>

#include "art/figures/Space.h"

namespace pv::figures {

enum class Gait { Gallop, Scuttle, Hop, Flight };

/// Forms are written for `sculpt`, around the joint of their part; of a pair only the right one is given.
struct Species {
  struct Part {
    Vec joint = {};  // from that of the part which it grows on
    std::string_view forms = {};
  };
  struct Leg {
    Vec root;                     // on the body
    Vec foot;                     // on the ground
    Vec bend;                     // the direction in which its joint bends
    std::array<float, 3> widths;  // at root, joint and foot
    double slack = 1.06;          // its length, relative to the distance from root to foot
  };
  struct Colours {
    std::uint32_t coat, pale, mark, shin;  // colours of the materials with these names
  };

  std::string_view words;  // keywords in a name
  Gait gait = Gait::Gallop;
  Colours colours;
  double lyingHeight;              // of the body's joint
  Part body;                       // on the ground
  Part neck = {};                  // on the body
  Part head = {};                  // on the neck: one solid, on which the eyes are marked
  std::string_view features = {};  // further solids of the head: nose, horns, forelock
  Vec eye;
  double eyeRadius = 2.6;
  Part jaw = {}, ear = {};     // on the head
  Part tail = {}, wing = {};   // on the body; a crab's claws are its wings
  std::vector<Leg> legs = {};  // from the front
  std::string_view paw = {};
};

/// The beast that the name contains; null for people and things.
const Species* speciesOf(std::string_view name);

}  // namespace pv::figures

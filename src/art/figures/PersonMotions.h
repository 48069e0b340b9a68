// How people move.
#pragma once

#include "art/figures/Motion.h"

namespace pv::figures {

/// The defaults are the stance of a fighter: left foot ahead, the weapon ready in the right hand.
struct PersonPose {
  Vec hip{0, 42, 0};
  double lean = 5, twist = -12, nod = 0;  // degrees: ahead, right shoulder ahead, chin down
  // The hands, from their shoulders, with z outwards. Arms are 29 long.
  Vec rightHand{10, -20, 9}, leftHand{23, -2, 4};
  Vec blade{10, 4, 0};  // where the weapon points
  // The feet, from the ground beneath the figure, with z outwards.
  Vec rightFoot{-15, 0, 6}, leftFoot{16, 0, 5};
  double armed = 1;   // 0: the weapon is put away
  double wind = 0.2;  // how far the clothes blow back; 1 when running
  double fall = 0;    // degrees over backwards
  double seated = 0;
};

const Motions<PersonPose>& personMotions();

}  // namespace pv::figures

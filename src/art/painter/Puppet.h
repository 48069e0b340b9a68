// People in pieces that can move against each other.
#pragma once

#include "art/painter/Cutout.h"
#include "art/painter/People.h"

namespace pv::art {

enum class View { Front, Back, HalfFront, HalfBack };  // the last two are turned to the right

/// Limbs, cloth and weapons hang down from their joints; chest and head stand upright on theirs.
enum class Piece {
  // At the neck
  HairBehind,
  Head,
  Eyes,
  EyesShut,
  EyesPained,
  Mouth,
  MouthOpen,
  Hair,
  // At the waist
  Chest,
  Carried,  // the weapon on the back
  Underskirt,
  SkirtLeft,  // as the viewer sees it
  SkirtRight,
  Apron,
  Lap,  // crossed legs under the skirt
  Sash,
  SashEnd,
  // Limbs
  UpperArm,
  Forearm,
  Sleeve,  // what hangs from the forearm; to the right is down
  Hand,
  Weapon,
  Thigh,
  Shin,
  Foot
};

/// Empty for what the person does not wear, or does not show from that side.
Cutout puppetPiece(const Person& person, Piece piece, View view);

}  // namespace pv::art

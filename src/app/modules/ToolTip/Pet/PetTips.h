// The tooltips of pets.
#pragma once

#include "app/modules/ToolTip/ToolTipItem.h"

struct PetLight {
  int code = 0;  // also its stage
};

/// A halo, with the player's pet standing on it.
class ToolTipPetLight : public ToolTipFor<PetLight> {
  void fill(const PetLight& light, ToolTipProvider& tip) override;
};

/// An item from which a pet's look is made: that look and its skill, and then what any item shows.
class ToolTipPetPieces : public ToolTipItem {
  void fill(const ItemSource& source, ToolTipProvider& tip) override;
};

struct PetSkill {
  int skillId = 0;
};

/// A skill, described at the level at which the player's pet has it.
class ToolTipPetSkill : public ToolTipFor<PetSkill> {
  void fill(const PetSkill& holder, ToolTipProvider& tip) override;
};

#pragma once

#include "app/modules/Map/EntityData/MoveableEntityData.h"

/// A pet on the map. Its entity id is its owner's, with the pet type.
class PetEntityData : public MoveableEntityData {
 public:
  /// The player's own pet is never hidden.
  bool getShieldable() const override;
  /// The name in the colour of its owner's.
  std::string getName() const override;
};

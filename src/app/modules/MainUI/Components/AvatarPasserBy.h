#pragma once

#include "app/modules/MainUI/Components/AvatarOther.h"

/// The avatar of another player whom the player has tapped. People and beasts get none: a tap leads to them
/// at once. The menu offers what the game can do.
class AvatarPasserBy : public AvatarOther {
 private:
  void select(const std::shared_ptr<EntityData>& entity, const SEntityInfo* record) override;
  Menu menuOfTarget() const override;
};

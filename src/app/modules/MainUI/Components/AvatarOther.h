#pragma once

#include "app/gamedefine/server/SystemParamDef.h"
#include "app/modules/MainUI/Components/TargetAvatar.h"

/// Shows the selected player, pet, NPC or field boss. A tap on a player's head opens the menu about them.
class AvatarOther : public TargetAvatar {
 public:
  /// The entity type of an offline player's double. The server sends none.
  static constexpr auto EEntityTypePlayerMirror = static_cast<Define::EEntityType>(-1);

  /// Names the player who has dealt the most damage, until the selection changes.
  void showTopDamage(const std::string& name);

 private:
  void setUp() override;
  void select(const std::shared_ptr<EntityData>& entity, const SEntityInfo* record) override;
  void selectMonster(const std::shared_ptr<EntityData>& entity);
  void selectNpc(int npcId);
  Menu menuOfTarget() const;

  std::shared_ptr<PVUI::CustomPhoto> photo_;
  std::shared_ptr<PVUI::Label> topDamage_;
};

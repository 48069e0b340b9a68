#pragma once

#include <vector>

#include "app/gamedefine/client/MenuTipType.h"
#include "app/modules/MainUI/Components/AvatarParts.h"
#include "app/modules/MainUI/MultiModeContainer.h"
#include "app/modules/Map/EntityData/EntityEvents.h"
#include "app/modules/Player/MenuEvents.h"

struct MonsterRow;

/// The base of the avatars that show the selected entity. It follows the selection and the target's life, and
/// slides out of view in the function mode.
class TargetAvatar : public MultiModeContainer {
 protected:
  using SEntityInfo = Proto::BroadCast::SEntityInfo;
  using Menu = std::vector<EventType::ManuItemTip>;

  struct Parts {
    std::shared_ptr<AvatarParts::TargetPanel> panel;
    std::shared_ptr<AvatarParts::BossView> boss;
    Ptr topDamage;
    double slide = 0;     // upwards, in the function mode
    double priority = 0;  // of the listener for the selection
  };
  void assemble(const Parts& parts);

  /// Called with all parts hidden and no target. `record` is null unless the server has pushed the entity.
  virtual void select(const std::shared_ptr<EntityData>& entity, const SEntityInfo* record) = 0;
  /// Shows the boss view for the target.
  void showBoss(const MonsterRow& row, const AvatarParts::BossView::Info::Head& head);

  /// Whether that kind of boss has a life bar of its own, in place of the target avatar's.
  static bool isBigBlood(const MonsterRow& row);
  static bool isOwnPet(const SEntityInfo& record);
  static std::string npcHead(int npcId, const std::string& byDefault);
  /// A menu with these entries about a player. Friendship is not offered to friends, nor the black list to
  /// whom it holds already.
  static Menu menuAbout(const SEntityInfo& player, std::initializer_list<MenuTipType> entries);
  /// What the player can do with another who is online.
  static Menu playerMenu(const SEntityInfo& player);

  Parts parts_;
  std::optional<SEntityInfo> target_;

 private:
  void onEnterMode(MainUIModes mode) override;
  void onSelected(const std::shared_ptr<EntityData>& entity);
  void onLifeChanged(const EventType::MapEntityLifeChanged& event);

  pv::Point home_;
};

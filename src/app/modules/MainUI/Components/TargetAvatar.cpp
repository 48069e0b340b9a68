/*
 * Shows the entity that the player has selected, either in the ordinary panel or in the boss view.
 * A selection event clears all views and passes the new entity's record to `select`; life events
 * then refresh whichever view is visible. `target_` holds a copy of the record, and is empty while
 * nothing is selected. The remaining methods help to fill the views: boss data, portraits and the
 * entries of the player menu.
 */
#include "app/modules/MainUI/Components/TargetAvatar.h"

#include "app/gamebase/map/EntityUtil.h"
#include "app/gamebase/mvc/OnStage.h"
#include "app/gamebase/queries/SlotQueries.h"
#include "app/managers/ResManager.h"
#include "app/modules/FirendSystem/FirendSystemCache.h"
#include "app/modules/MainUI/SlotArea.h"
#include "app/modules/Map/EntityData/MoveableEntityData.h"
#include "app/modules/Map/MapRequestEvents.h"
#include "app/modules/Player/PlayerCache.h"
#include "config/Consts.h"
#include "config/Monsters.h"
#include "config/Scenes.h"

using namespace pv;

void TargetAvatar::assemble(const Parts& parts) {
  parts_ = parts;
  addChild(parts.panel);
  addChild(parts.boss);
  addChild(parts.topDamage);
  parts.topDamage->setName("topDamage");
  parts.topDamage->setVisible(false);

  // Both positions in `onEnterMode` are derived from this corner, so it must be set before a mode
  // is entered.
  home_ = SlotArea::targetCorner();
  setPosition(home_);
  OnStage::listen(
      *this, EventType::MAP_SELECTED_ENTITY_CHANGED,
      [this](const EventType::MapSelectedEntityChanged& event) { onSelected(event.selected); },
      parts.priority);
  OnStage::listen(*this, EventType::MAP_ENTITY_LIFE_CHANGED,
                  [this](const EventType::MapEntityLifeChanged& event) { onLifeChanged(event); });
}

void TargetAvatar::onEnterMode(MainUIModes mode) {
  if (mode == MainUIModes::FUNCTION)
    moveTo({home_.x, home_.y + parts_.slide}, {.hideOnFinish = true});
  else
    moveTo(home_);
}

void TargetAvatar::onSelected(const std::shared_ptr<EntityData>& entity) {
  // Everything is hidden before the new entity is looked at, so an empty selection leaves no view
  // behind, and the emptied `target_` makes `onLifeChanged` ignore late events.
  parts_.panel->setVisible(false);
  parts_.boss->setVisible(false);
  parts_.topDamage->setVisible(false);
  target_.reset();
  if (!entity) return;
  // The cast gives null for an entity that is not moveable, and `select` then receives a null
  // record.
  const auto* pushed = dynamic_cast<const MoveableEntityData*>(entity.get());
  select(entity, pushed ? pushed->getData().get() : nullptr);
}

void TargetAvatar::onLifeChanged(const EventType::MapEntityLifeChanged& event) {
  // By handle, since all monsters have the same entity id.
  if (!target_ || !event.entity || event.entity->getData()->handle != target_->handle) return;
  // The whole record is replaced, not just the life, so the views also read the current level and
  // maximum.
  target_ = *event.entity->getData();
  if (parts_.boss->isVisible())
    parts_.boss->updateByInfo({.life = target_->hp, .maxLife = target_->maxHp});
  else if (parts_.panel->isVisible())
    parts_.panel->fill(*target_);  // a new level heals
}

// Needs `target_` to be set. The guild tree takes its level from the query, and falls back to the
// entity's own level when there is none.
void TargetAvatar::showBoss(const MonsterRow& row, const AvatarParts::BossView::Info::Head& head) {
  int level = target_->level;
  if (target_->code == ConstConfig::getConstValueByName("GuildTreeNpcId"))
    level = featureQueries<SlotQueries>().getGuildTreeLevel().value_or(level);
  parts_.boss->setVisible(true);
  parts_.boss->updateByInfo({.head = head,
                             .level = level,
                             .name = target_->entityName,
                             .life = target_->hp,
                             .maxLife = target_->maxHp,
                             .bloodNum = row.bloodNum});
}

bool TargetAvatar::isBigBlood(const MonsterRow& row) {
  // World, elite, lava, single-player and temple bosses, and three kinds of events.
  static constexpr int KINDS[] = {1, 3, 4, 5, 6, 8, 9, 10};
  // The kinds are not one range: 2 and 7 are left out.
  return std::ranges::count(KINDS, row.typeExtend) > 0;
}

bool TargetAvatar::isOwnPet(const SEntityInfo& record) {
  using namespace MapDefines::EntityUtil;
  return isPetABelongToB(getEntityId(record), Cache::playerCache().getEntityId());
}

std::string TargetAvatar::npcHead(int npcId, const std::string& byDefault) {
  const NpcRow* row = scenesReader::findNpcInfo(npcId);
  // The default serves twice: for an NPC without a row, and as the fallback handed to
  // `getHeadIcon`.
  return row ? ResManager::getHeadIcon(row->avatar, byDefault) : byDefault;
}

// Keeps the given order and drops what no longer applies. Of the eight entries of `playerMenu`, a
// friend gets seven, without `MAKE_FRIEND`; a friend who is also on the black list gets six.
TargetAvatar::Menu TargetAvatar::menuAbout(const SEntityInfo& player,
                                           std::initializer_list<MenuTipType> entries) {
  const auto& people = Cache::firendSystemCache();
  const auto isPlayer = [&](const auto& blocked) { return blocked.actorId == player.actorId; };
  const bool isFriend = people.getFriendInfoById(player.actorId) != nullptr;
  const bool isBlocked = std::ranges::any_of(people.getBlackList(), isPlayer);
  Menu menu;
  for (const auto type : entries)
    if (!(isFriend && type == MenuTipType::MAKE_FRIEND) && !(isBlocked && type == MenuTipType::DEFRIEND))
      menu.push_back({type, player});
  return menu;
}

TargetAvatar::Menu TargetAvatar::playerMenu(const SEntityInfo& player) {
  using enum MenuTipType;
  return menuAbout(player, {CHECK_INFO, PRIVATE_CHAT, SEND_EMAIL, SEND_FLOWER, MAKE_TEAM, APPLY_TEAM,
                            MAKE_FRIEND, DEFRIEND});
}

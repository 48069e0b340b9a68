/*
 * Collects those who attack the player and shows the first three as buttons. An attack event
 * appends an entry, `fillColumn` gives it a button if there is room, and a tap removes the entry
 * and asks for that entity to be selected. Entries also go when their entity leaves the map, and
 * all of them go when the map changes, the fight ends or the list leaves the scene. `entries_` and
 * the children of `column_` have to change together.
 */
#include "app/modules/MainUI/Components/AttackerList.h"

#include <ranges>

#include "app/common/langReader.h"
#include "app/gamebase/map/EntityUtil.h"
#include "app/gamebase/map/SceneInfo.h"
#include "app/gamebase/pvui/basic/ControlButton.h"
#include "app/gamebase/pvui/basic/Node.h"
#include "app/gamebase/pvui/custom/CustomAvatar.h"
#include "app/gamebase/pvui/public/Forever.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/MsgManager.h"
#include "app/managers/ResManager.h"
#include "app/modules/MainUI/Components/AvatarParts.h"
#include "app/modules/MainUI/SlotArea.h"
#include "app/modules/Map/EntityData/MoveableEntityData.h"
#include "app/modules/Map/MapCache.h"
#include "config/Scenes.h"
#include "engine/scene/Scene.h"

using namespace pv;
using ResManager::getRes;

namespace {

constexpr int MAX_SHOWN = 3;
constexpr double ITEM_SIZE = 72, MARGIN = 4;

Node::Ptr createAttackerItem(const MoveableEntityData& attacker, const std::function<void()>& onClick) {
  constexpr double middle = ITEM_SIZE / 2;
  const auto face = PVUI::newNode({.width = ITEM_SIZE, .height = ITEM_SIZE});
  const auto glow =
      PVUI::newSprite({.x = middle, .y = middle, .src = getRes(ResType::FIGHT, "attacker_avatar_light")});
  UIPublic::runBlinkForever(*glow, {.speed = 1 / 0.3});
  face->addChild(glow);

  const auto player = MapDefines::EntityUtil::toSPublicMiniPlayer(*attacker.getData());
  const auto photo = AvatarParts::newPhoto(PVUI::headOf(player));
  photo->updateInfo(AvatarParts::photoOf(player));
  photo->setPosition(middle, middle);
  face->addChild(photo);
  face->addChild(PVUI::newSprite(
      {.x = ITEM_SIZE - 12, .y = 14, .src = getRes(ResType::FIGHT, "attacker_avatar_cover")}));

  const auto button = PVUI::newControlButton({.curFaceNode = face, .onClick = onClick});
  // The name carries the entity's handle, which tells the buttons apart in the node tree.
  button->setName(std::to_string(attacker.getData()->handle));
  return button;
}

}  // namespace

void AttackerList::setUp() {
  setName("attackerList");
  setPosition(winSize().width - 160, SlotArea::top() - 195);
  // Room for exactly the three buttons that `fillColumn` allows: 3 * (72 + 4) = 228.
  column_ = PVUI::newVBox({.width = ITEM_SIZE,
                           .height = MAX_SHOWN * (ITEM_SIZE + MARGIN),
                           .anchorPoint = PVUI::POINT_LEFT_TOP,
                           .margin = MARGIN});
  addChild(column_);
}

void AttackerList::onEnterScene() {
  listen(EventType::MAP_ENTER_MAP, &AttackerList::onEnterMap);
  listen(EventType::MAP_SOMEONE_ATTACKING_ME, &AttackerList::onAttacked);
  listen(EventType::MAP_REMOVE_ENTITY, &AttackerList::onEntityRemoved);
  listen(EventType::PLAYER_FIGHTING_UPDATED, &AttackerList::onFighting);
  // The map may have been entered before this list.
  if (const SceneInfo* scene = Cache::mapCache().getCurSceneInfo()) onEnterMap({scene->getMapId()});
}

// The entries hold shared pointers to entity data, so emptying the list also lets go of those.
void AttackerList::onExitScene() {
  unlistenAll();
  clear();
}

void AttackerList::onEnterMap(const EventType::MapEnterMap& event) {
  clear();
  const SceneRow* scene = scenesReader::getSceneConfig(event.mapId);
  // A map without a configuration row shows no attackers.
  mapShowsAttackers_ = scene && scene->showAttackers;
}

void AttackerList::onAttacked(const EventType::MapSomeoneAttackingMe& event) {
  // The cast gives null for an entity that cannot move, or for a missing attacker, and such events
  // are ignored.
  const auto attacker = std::dynamic_pointer_cast<MoveableEntityData>(event.attacker);
  if (!mapShowsAttackers_ || !attacker) return;
  // The selected entity gets no button, and a repeated attack adds no second entry. The message
  // below is still shown in both cases.
  if (!Cache::mapCache().isSelected(*attacker) && find(attacker->getUniqueKey()) == entries_.end()) {
    entries_.push_back({attacker});
    fillColumn();
  }
  const std::string name = literal(attacker->getData()->entityName);
  MsgManager::showRollTipsMsg(langReader::getString(100966, name));  // %s is attacking you
}

void AttackerList::onFighting(const EventType::PlayerFightingUpdated& event) {
  if (!event.isFighting) clear();
}

std::vector<AttackerList::Entry>::iterator AttackerList::find(const EntityKey& key) {
  return std::ranges::find_if(entries_,
                              [&](const Entry& entry) { return entry.attacker->getUniqueKey() == key; });
}

bool AttackerList::remove(const EntityKey& key) {
  const auto entry = find(key);
  if (entry == entries_.end()) return false;
  // An entry past the third has no button yet, so `item` may be null here.
  removeNode(entry->item);
  entries_.erase(entry);
  // The entries behind have moved up, so the one that was fourth may now get a button.
  fillColumn();
  return true;
}

void AttackerList::clear() {
  column_->removeAllChildren();
  entries_.clear();
}

void AttackerList::fillColumn() {
  // Only the first three entries are looked at, and those with a button are skipped, so calling
  // this again is harmless. New buttons go to the end of the column, which matches the order of
  // the entries.
  for (Entry& entry : entries_ | std::views::take(MAX_SHOWN)) {
    if (entry.item) continue;
    // The attacker is captured rather than the entry, because entries change their place in the
    // vector when others are added or erased.
    entry.item = createAttackerItem(*entry.attacker, [this, attacker = entry.attacker] {
      // The selection is changed only if the attacker was still listed.
      if (remove(attacker->getUniqueKey()))
        EventDispatcher::dispatchEvent(EventType::MAP_CHANGE_SELECTED_ENTITY, {attacker});
    });
    column_->addChild(entry.item);
  }
}

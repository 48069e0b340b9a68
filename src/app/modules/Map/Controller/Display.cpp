// The map controller's handlers for events that change what is shown.
#include "app/gamebase/map/SceneInfo.h"
#include "app/globalvar/Settings.h"
#include "app/modules/Combat/CombatController.h"
#include "app/modules/Map/EntityClass/NpcEntity.h"
#include "app/modules/Map/EntityData/EntityData.h"
#include "app/modules/Map/Joystick.h"
#include "app/modules/Map/MapCache.h"
#include "app/modules/Map/MapController.h"
#include "app/modules/Map/MapModule.h"
#include "app/modules/Map/MapRequestEvents.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Quest/QuestCache.h"
#include "app/modules/TaskDialog/TaskDialogController.h"
#include "schema/remote/command.h"

using Cache::mapCache;
using Define::EEntityType;
using namespace EventType;

// Goes through the cached entities of one type, not through the nodes on the map.
static void updateNames(EEntityType type) {
  for (const auto& entity : mapCache().getSpecifiedEntities(type)) entity->updateName();
}

// Passes an event unchanged to one method of the view. The method is a template argument, so each
// instantiation is a handler of its own that listen can take: forward<&MapModule::mapZoom,
// MapZoom> calls view().mapZoom(event).
template <auto operation, class Payload>
void MapController::forward(const Payload& event) {
  (view().*operation)(event);
}

// Events that the view takes as they are go through forward. The others have a handler of their
// own, which unpacks the payload or brings in the cache, combat or another controller.
void MapController::listenToDisplay() {
  listen(MAP_CREATE_ENTITY, &MapController::forward<&MapModule::createEntity, MapCreateEntity>);
  listen(MAP_REMOVE_ENTITY, &MapController::forward<&MapModule::removeEntity, MapRemoveEntity>);
  listen(MAP_ADD_NODE_TO_MAP, &MapController::forward<&MapModule::addNodeToMap, MapAddNodeToMap>);
  listen(MAP_SHAKE_GROUND, &MapController::forward<&MapModule::shakeGround, MapShakeGround>);
  listen(MAP_ZOOM, &MapController::forward<&MapModule::mapZoom, MapZoom>);
  listen(MAP_SHOW_DRAGON_PROGRESS_BAR,
         &MapController::forward<&MapModule::showDragonProgressBar, MapShowDragonProgressBar>);
  listen(MAP_HIDE_DRAGON_PROGRESS_BAR, &MapController::hideDragonProgressBarHandler);
  listen(MAP_ENTER_MAP, &MapController::enterMapHandler);
  listen(MAP_CLEAR_ALL, &MapController::clearAllHandler);
  listen(MAP_UPDATE_CAMERA_POSITION, &MapController::updateCameraPositionHandler);
  listen(MAP_UPDATE_TAP_POINT_SIGN, &MapController::updateTapPointSignHandler);
  listen(MAP_SHAKE_GROUND_BY_STRENGTH, &MapController::shakeGroundByStrengthHandler);
  listen(MAP_UPDATE_NPC_TASK_STATUS, &MapController::updateNpcTaskStatus);
  listen(MAP_ENTITY_UPDATE_BUFF, &MapController::updateEntityBuff);
  listen(MAP_SET_PASS_POINT_VISIBLE, &MapController::setTeleportVisibleHandler);
  listen(MAP_SHIELD_SETTING_CHANGED, &MapController::shieldSettingChangedHandler);
  listen(MAP_TILE_BLOCK_UPDATE, &MapController::tileInfoUpdate);
  listen(PLAYER_FIGHT_MODE_UPDATED, &MapController::onPlayerFightModeUpdate);
  listen(MAP_UPDATE_ALL_PLAYER_ENTITY_NAME, &MapController::updatePlayerName);
}

void MapController::enterMapHandler(const MapEnterMap& event) {
  // The view enters the map first, because the stick below has to move the king of the new scene.
  view().enterMap(event.mapId);
  // Each scene has a new king, who has not heard of a stick that is held through a teleport.
  if (MapDefines::Joystick::getInstance()->getAngle()) joystickMoveBeganHandler();
  if (!settings().IGONRE_LOGIN) return;
  // The event reaches myEntityInfoPushDown, which adds the king or refreshes him. The record is
  // read when the timer fires, not when it is set, so changes made within that half second are
  // included.
  scheduleOnce(0.5, [] {  // what a server would push
    const auto own = Cache::playerCache().getEntityInfo();
    EventDispatcher::dispatchEvent(Proto::Command::ECmdBroadCast::ECmdBroadcaseEntityInfoToMySelf, own);
  });
}

void MapController::clearAllHandler() { view().clearAll(); }

void MapController::updateCameraPositionHandler() {
  // The camera moves first, so that the dialog can place its headwear by the new position.
  view().updateCameraPosition();
  TaskDialogController::get().updateHeadwearPos();
}

void MapController::updateTapPointSignHandler(const MapUpdateTapPointSign& event) {
  view().updateTapPointSign(event.visible, event.foldsPanels);
}

void MapController::setLayerVisibleToMapHandler(const MapSetLayerVisibleToMap& event) {
  // While the map is not shown, the event is dropped and not kept for later.
  if (isShow()) view().setLayerVisibleToMap(event);
}

void MapController::shakeGroundByStrengthHandler(const MapShakeGroundByStrength& event) {
  view().shakeGroundByStrength(event.strength);
}

void MapController::hideDragonProgressBarHandler() {
  view().hideDragonProgressBar();
  // The end of the bar also ends the gathering that beginCollectPushDown noted.
  mapCache().collectingEntityData = nullptr;
}

void MapController::updateNpcTaskStatus(const MapUpdateNpcTaskStatus& event) {
  // The event names the NPC by id, but nodes are found by unique key, so the cache has to
  // translate. An NPC that is not in the cache, or has no node of type NpcEntity, is skipped. The
  // state itself is not in the event: it is asked of the quest cache at this moment.
  const auto npc = mapCache().getSpecifiedEntitiesWithID(event.npcId, EEntityType::enNpc);
  if (!npc) return;
  if (const auto node =
          std::dynamic_pointer_cast<MapDefines::NpcEntity>(getEntityByUniqueKey(npc->getUniqueKey())))
    node->setTaskStatus(Cache::questCache().getNPCQuestState(event.npcId));
}

void MapController::updateEntityBuff(const MapEntityUpdateBuff& event) {
  using Buff = MapEntityUpdateBuff;
  // Null if the handle has no node, or one that is no SpxEntity. Each branch below then sends the
  // same change to combat under the same handle, so a new kind of change needs both targets.
  const auto node = std::dynamic_pointer_cast<MapDefines::SpxEntity>(getEntityByUniqueKey(event.handle));
  // An entity without a node on the map may be a fighter.
  if (const auto* added = std::get_if<Buff::Add>(&event.change)) {
    node ? node->addBuffs(added->buffHandle, added->leftTime, added->buffId)
         : combat().addEntityBuff(event.handle, added->buffHandle, added->leftTime, added->buffId);
  } else if (const auto* one = std::get_if<Buff::Delete>(&event.change)) {
    node ? node->removeOneBuff(one->buffHandle) : combat().removeEntityBuff(event.handle, one->buffHandle);
  } else if (const auto* kind = std::get_if<Buff::DeleteByType>(&event.change)) {
    node ? node->removeBuffByType(kind->type) : combat().removeEntityBuffByType(event.handle, kind->type);
  } else {
    // Whatever is none of the three kinds above removes all buffs of the entity. A kind added to
    // the variant without a branch of its own would end up here.
    node ? node->removeAllBuffs() : combat().removeAllBuffs(event.handle);
  }
}

void MapController::setTeleportVisibleHandler(const MapSetPassPointVisible& event) {
  // The teleports in view are refreshed only if the cache returns true for the new visibility.
  if (mapCache().setTeleportsVisible(event.visible, event.teleportIds)) mapCache().updateViewRectTeleport();
}

void MapController::shieldSettingChangedHandler(const MapShieldSettingChanged& event) {
  mapCache().updateShieldSetting(event);
}

void MapController::tileInfoUpdate(const MapTileBlockUpdate& event) {
  // The tiles are blocked or freed in the current scene, whatever scene the event was meant for;
  // without a scene the event is dropped. One flag holds for the whole grid.
  SceneInfo* scene = mapCache().getCurSceneInfo();
  if (!scene) return;
  for (const MapPoint& tile : event.grid) event.isBlock ? scene->addBlock(tile) : scene->removeBlock(tile);
}

void MapController::onPlayerFightModeUpdate() {
  // A new fight mode updates the names of pets along with those of players, while updatePlayerName
  // covers players alone.
  updateNames(EEntityType::enActor);
  updateNames(EEntityType::enPet);
}

void MapController::updatePlayerName() { updateNames(EEntityType::enActor); }

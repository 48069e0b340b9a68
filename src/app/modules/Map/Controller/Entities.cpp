// The map controller's handlers for entities that appear, move and leave.
#include "app/gamebase/map/SceneInfo.h"
#include "app/managers/KVTTipManager.h"
#include "app/modules/Combat/CombatEvents.h"
#include "app/modules/Map/Components/RelivePanel.h"
#include "app/modules/Map/EntityData/KingPlayerEntityData.h"
#include "app/modules/Map/EntityData/StaticEntityData.h"
#include "app/modules/Map/MapCache.h"
#include "app/modules/Map/MapController.h"
#include "app/modules/Quest/QuestCache.h"

using Cache::mapCache;
using Define::EEntityType;
using EventDispatcher::dispatchEvent;

namespace {

// Needs a current scene, as the pointer is not checked. Handlers for appearing entities test for
// one before they call this.
MapPoint pixelPosOf(int x, int y) { return mapCache().getCurSceneInfo()->fromServerPos(x, y); }

// Fighters of this type belong to combat and are kept out of the map's cache.
bool isFighterType(int entityType) { return entityType == static_cast<int>(EEntityType::enTurnBaseMonster); }

/// Ends a walker's path and puts the entity there.
void placeAt(EntityData& entity, int x, int y) {
  // The path ends before the entity is moved, so that no step of the old walk follows the new
  // position. Entities that cannot walk are simply moved.
  if (auto* walker = dynamic_cast<MoveableEntityData*>(&entity)) walker->stopMove();
  entity.setPixelPos(pixelPosOf(x, y));
}

// Turns the message about another player into the kind of record that the map uses for players.
// The result is a new object, shared with whoever stores it.
std::shared_ptr<Proto::BroadCast::SEntityInfo> newRecord(const Protos::ServerOtherActorAppear& actor) {
  // Server coordinates become pixels, and the pixels become a tile. The record keeps both: x and y
  // in pixels, posx and posy in tiles, each cut to whole numbers.
  const MapPoint pixel = pixelPosOf(actor.x, actor.y);
  const MapPoint tile = mapCache().getCurSceneInfo()->pixel2TilePos(pixel);
  const auto record = std::make_shared<Proto::BroadCast::SEntityInfo>();
  record->handle = actor.handle;
  record->entityType = actor.entityType;
  record->entityName = actor.actorName;
  record->serverId = static_cast<int>(actor.serverId);
  record->actorId = actor.actorId;
  record->level = actor.level;
  record->x = static_cast<int>(pixel.x);
  record->y = static_cast<int>(pixel.y);
  record->posx = static_cast<int>(tile.x);
  record->posy = static_cast<int>(tile.y);
  record->speed = actor.speed;
  // The facing and, below, the career are fixed values and not read from the message.
  record->dir = static_cast<int>(MapDefines::ModelFaces::FACE_FL);
  record->career = 1;
  record->hp = actor.hp;
  record->maxHp = actor.maxHp;
  record->fightValue = actor.fightValue;
  record->sex = actor.sex;
  record->modelId = static_cast<int>(actor.modelid);
  record->icon = static_cast<int>(actor.icon);
  record->hair = static_cast<int>(actor.hair);
  record->attackSpeed = actor.attackSpeed;
  record->jingjieTitle = static_cast<int>(actor.jingjieTitle);
  using enum Define::PropActor;
  // Despite its name, the weapons field receives all five looks, each under the number of its
  // PropActor part. A new part needs a pair here to be copied.
  for (const auto& [part, look] : {std::pair{P_EYES, actor.eyes},
                                   {P_CLOTHES, actor.clothes},
                                   {P_HAIR, actor.hair},
                                   {P_MOUTH, actor.mouth},
                                   {P_WEAPON, actor.weapon}})
    record->weapons[static_cast<int>(part)] = static_cast<int>(look);
  return record;
}

}  // namespace

// No event is named here: the type of each handler's parameter tells which message it takes. Two
// handlers for the same message type would therefore not be told apart by this list.
void MapController::listenToEntities() {
  listen(&MapController::onOtherActorAppear);
  listen(&MapController::onEntityAppear);
  listen(&MapController::onDropBagAppear);
  listen(&MapController::onEntityDisappear);
  listen(&MapController::onEntityDeath);
  listen(&MapController::onLootItemResult);
  listen(&MapController::onFlashMove);
  listen(&MapController::onRapidMove);
  listen(&MapController::onResetActorPos);
  listen(&MapController::onBroadCastActorPos);
  listen(&MapController::onBroadCastEntityMove);
  listen(&MapController::onRandEntityPos);
}

void MapController::onRandEntityPos(const Protos::ServerSendRandEntityPos& entity) {
  // The position is stored as the server sent it, without conversion to pixels, so no current
  // scene is needed.
  Cache::questCache().addRandEntityInfo({.handle = entity.handle,
                                         .qid = static_cast<int>(entity.qid),
                                         .place = {.entityId = static_cast<int>(entity.entityId),
                                                   .entityType = entity.entityType,
                                                   .sceneId = static_cast<int>(entity.sceneId),
                                                   .x = entity.x,
                                                   .y = entity.y}});
}

void MapController::onOtherActorAppear(const Protos::ServerOtherActorAppear& actor) {
  // Without a scene the coordinates cannot be converted, so the player is dropped and not
  // remembered.
  if (mapCache().getCurSceneInfo()) mapCache().addEntity(newRecord(actor));
}

void MapController::onEntityAppear(const Protos::ServerEntityAppear& entity) {
  // Checked before the scene, because combat gets the raw message and needs no pixel position from
  // here.
  if (isFighterType(entity.entityType)) return dispatchEvent(EventType::COMBAT_ADD_ENTITY_INFO, {entity});
  if (mapCache().getCurSceneInfo()) mapCache().addEntity(entity, pixelPosOf(entity.x, entity.y));
}

void MapController::onDropBagAppear(const Protos::ServerDropBagAppear& bag) {
  if (!mapCache().getCurSceneInfo()) return;
  // The bag is added through the general entity record, under the entity type that the message
  // carries.
  mapCache().addEntity(EntityRecord::from(bag, pixelPosOf(bag.x, bag.y)), EEntityType{bag.entityType});
}

void MapController::onEntityDisappear(const Protos::ServerEntityDisappear& entity) {
  // Mirrors onEntityAppear: what was sent to combat on arrival must be reported to combat on
  // leaving, since the map's cache never received it.
  if (isFighterType(entity.entityType)) return dispatchEvent(EventType::COMBAT_ENTITY_DIE, {entity.handle});
  mapCache().removeEntity(entity.handle);
}

void MapController::onEntityDeath(const Protos::ServerEntityDeath& death) {
  // The panel's show is an empty function, so the visible effect of a death here is the event that
  // stops automatic fighting.
  MapDefines::RelivePanel::show(death);
  dispatchEvent(EventType::AUTO_FIGHT_STOP);
}

void MapController::onLootItemResult(const Protos::ServerLootResult& loot) {
  // Only result 0 leads to a tip.
  if (loot.result != 0) return;
  // The award is read from the bag's own data, not from the message, so the bag must still be in
  // the cache. If it has gone, or the handle belongs to another kind of entity, no tip appears.
  const auto bag =
      std::dynamic_pointer_cast<StaticEntityData>(mapCache().getEntityDataByUniqueKey(loot.handle));
  if (bag) KVTTipManager::showAwardTips(bag->getData().award);
}

void MapController::onFlashMove(const Protos::ServerFlashMove& move) {
  const auto entity = mapCache().getEntityDataByUniqueKey(move.handle);
  if (!entity) return;
  // Sets the position without ending a walker's path, unlike onRapidMove, which goes through
  // placeAt.
  entity->setPixelPos(pixelPosOf(move.x, move.y));
  auto* player = dynamic_cast<PlayerEntityData*>(entity.get());
  // Only players can jump, and only if the message's flag is exactly 1. The new position is
  // already set when the jump starts.
  if (player && move.jump == 1) player->startJump();
}

void MapController::onRapidMove(const Protos::ServerRapidMove& move) {
  const auto entity = mapCache().getEntityDataByUniqueKey(move.handle);
  if (!entity) return;
  placeAt(*entity, move.x, move.y);
  // placeAt has just ended the king's walk, so a job that relied on it has to be taken up again
  // from the new place. Other entities have no such job.
  if (entity->getIsKing()) mapCache().resumeJob();
}

void MapController::onResetActorPos(const Protos::ServerResetActorPos& reset) {
  // Meant for the player alone: the message has no handle, and without a king it is ignored. No
  // job is resumed here.
  if (const auto king = mapCache().kingEntityData) placeAt(*king, reset.x, reset.y);
}

void MapController::onBroadCastActorPos(const Protos::ServerBroadCastActorPos& position) {
  const auto entity = mapCache().getEntityDataByUniqueKey(position.handle);
  const auto* walker = dynamic_cast<const MoveableEntityData*>(entity.get());
  // A walker that still has points ahead is left alone, since placing it would cut its path short.
  // Entities at rest, and those that cannot walk, are put where the server says.
  if (entity && !(walker && walker->remainMovingPoint())) placeAt(*entity, position.x, position.y);
}

void MapController::onBroadCastEntityMove(const Protos::ServerBroadCastEntityMove& move) {
  if (!mapCache().getEntityDataByUniqueKey(move.handle)) return;
  // The path has two points, the place where the server sees the entity now and its target. An
  // unknown handle has been turned away before any conversion.
  mapCache().moveEntity(move.handle,
                        {.points = {pixelPosOf(move.x, move.y), pixelPosOf(move.targetx, move.targety)}});
}

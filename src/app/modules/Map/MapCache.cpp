/*
 * Keeps the registry of what is on the current map and tells the view about it by events. A scene
 * has to be set before anything can be added, so entering one clears the old scene, sets the new
 * one and then adds the king. An arrival is registered at once but usually shown through a paced
 * queue. A removal first takes the entity out of the registry and the shared pointers, then
 * informs the listeners and destroys it. Killed bosses wait in a registry of their own until their
 * death has been shown.
 */
#include "app/modules/Map/MapCache.h"

#include "app/common/HttpUtil.h"
#include "app/gamebase/map/ConstVars.h"
#include "app/gamebase/map/MapConfig.h"
#include "app/gamebase/map/SceneInfo.h"
#include "app/gamebase/pvui/public/GlobalUtilUI.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"
#include "app/managers/SoundManager.h"
#include "app/modules/AutoFight/AutoFightCache.h"
#include "app/modules/Map/EntityData/CollectEntityData.h"
#include "app/modules/Map/EntityData/DropEntityData.h"
#include "app/modules/Map/EntityData/KingPlayerEntityData.h"
#include "app/modules/Map/EntityData/MonsterEntityData.h"
#include "app/modules/Map/EntityData/NpcEntityData.h"
#include "app/modules/Map/EntityData/TeleportEntityData.h"
#include "app/modules/Map/MapCamera.h"
#include "app/modules/Player/PlayerCache.h"
#include "config/Monsters.h"
#include "engine/core/Clock.h"
#include "engine/draw/TextureManager.h"
#include "schema/binary/default.h"
#include "schema/remote/command.h"
#include "schema/remote/gamedef.h"
#include "schema/remote/gamemsgex.h"

using namespace EventType;
using namespace MapDefines;
using Define::EEntityType;
using EventDispatcher::dispatchEvent;

namespace {

// Times are in seconds.
constexpr double CREATE_ENTITY_DELAY = 0.1;
constexpr double WATCHDOG_TIME = 15;
constexpr double AI_RERUN_DELAY = 2;
constexpr double AUTO_HANGUP_DELAY = 1;
constexpr double TEXTURE_PURGE_DELAY = 0.5;

// Spreads the work of creating figures. If ten entities arrive together after a pause, the first
// is shown at once and the others in pairs every 0.1 seconds, the last after 0.5.
constexpr int MAX_ENTITIES_SHOW_ONCE = 2;

std::shared_ptr<StaticEntityData> newStaticEntity(EEntityType type) {
  switch (type) {
    case EEntityType::enGatherMonster:
      return std::make_shared<CollectEntityData>();
    case EEntityType::enNpc:
      return std::make_shared<NpcEntityData>();
    case EEntityType::enTeleport:
      return std::make_shared<TeleportEntityData>();
    case EEntityType::enDropBag:
      return std::make_shared<DropEntityData>();
    default:
      // Types that walk have no static data, and addEntity passes this null on to its caller.
      return nullptr;
  }
}

/// The id of the entity's row in the tables.
std::optional<std::int64_t> configIdOf(const EntityData& entity) {
  if (const auto* fixed = dynamic_cast<const StaticEntityData*>(&entity)) return fixed->getEntityId();
  if (const auto* monster = dynamic_cast<const MonsterEntityData*>(&entity))
    return monster->getData()->actorId;
  // Players have no row, so a search by configuration id does not find them.
  return std::nullopt;
}

/// The prefix keeps handles apart from the NPC ids under which the scene occupies tiles.
std::string occupantKey(const EntityKey& key) {
  const auto* handle = std::get_if<std::int64_t>(&key);
  return handle ? "h_" + std::to_string(*handle) : std::get<std::string>(key);
}

MapCache::Entity findIn(const MapCache::Registry& entities, const EntityKey& key) {
  const auto found = entities.find(key);
  return found == entities.end() ? nullptr : found->second;
}

MapCache::Entity takeFrom(MapCache::Registry& entities, const EntityKey& key) {
  // Takes the entry out and keeps the entity alive for the caller, who still has to announce and
  // destroy it.
  const auto entry = entities.extract(key);
  return entry ? entry.mapped() : nullptr;
}

pv::Node::Ptr newDeathEffect(const MapPoint& position) {
  return GlobalUtil::playEffect(
      {.x = position.x, .y = position.y, .src = {ResManager::getRes(ResType::MAP, "boss_dead")}});
}

MapCache::Entity findByEntityId(const MapCache::Registry& entities,
                                const Proto::Public::SEntityId& entityId) {
  for (const auto& [key, entity] : entities) {
    // The check has to come before the cast, which is valid only for entities that can move.
    if (entity->getIsServerEntity() &&
        static_cast<const MoveableEntityData&>(*entity).getEntityId() == entityId)
      return entity;
  }
  return nullptr;
}

}  // namespace

MapCache& Cache::mapCache() { return pv::moduleState<MapCache>(); }

// Entity data reach the registry through EntityWorld, as a pet does to find its owner. The
// destructor withdraws the pointer, so that it does not outlive this object.
MapCache::MapCache() { EntityWorld::install(this); }

MapCache::~MapCache() { EntityWorld::install(nullptr); }

// The scene

SceneInfo* MapCache::getCurSceneInfo() const { return MapConfig::curSceneInfo().get(); }

int MapCache::getCurMapID() const {
  const SceneInfo* scene = getCurSceneInfo();
  return scene ? scene->getMapId() : 0;
}

bool MapCache::isInRandomDungeon() const {
  const SceneInfo* scene = getCurSceneInfo();
  return scene && scene->getMapType() == Define::EMapType::mapDungeon;
}

void MapCache::enterMap(const Entry& entry) {
  const SceneInfo* scene = getCurSceneInfo();
  // An empty tile list means that the entry says nothing about the layout. The same scene with
  // other tiles is built anew.
  const bool isSameScene = scene && scene->getSceneId() == entry.sceneId &&
                           (entry.tiles.empty() || entry.tiles == scene->getMapTiles());
  if (isSameScene)
    moveWithinScene(entry);
  else
    enterNewScene(entry);
  dispatchEvent(MAP_KING_POSITION_UPDATED);
  resumeJob();
}

void MapCache::resumeJob() {
  scheduleOnce(AI_RERUN_DELAY, [this] {
    // The hook is read when the timer fires, so one that was replaced or removed in the meantime
    // is respected.
    if (ai_.rerun) ai_.rerun();
  });
}

void MapCache::enterNewScene(const Entry& entry) {
  // First, so that a scene which cannot be built leaves the player in the current one.
  const auto scene = std::make_shared<SceneInfo>(entry.sceneId, entry.tiles);
  // Clearing with a map id keeps the tutor list and the scheduled calls. It also unsets the
  // current scene, so the new one can only be set after it.
  if (const SceneInfo* previous = getCurSceneInfo()) clear(previous->getMapId());
  MapConfig::setCurSceneInfo(scene);

  const MapPoint position = scene->fromServerPos(entry.x, entry.y);
  // This needs the new scene, because addEntity refuses everything while there is none.
  addKing(position);
  MapCamera::updateCameraTargetPos(position.point(), MapCamera::Arrival::atOnceSilently);
  MapCamera::startFrameUpdate();

  checkHangup();
  dispatchEvent(MAP_ENTER_MAP, {scene->getMapId()});
  dispatchEvent(AUTO_HUANGUP_FORCE_VISIBLE_EVENT);
  armWatchdog();
}

void MapCache::moveWithinScene(const Entry& entry) {
  const MapPoint position = getCurSceneInfo()->fromServerPos(entry.x, entry.y);
  // Remembers who was here before addKing, so that only a king who was already on the map ends a
  // pass below.
  const auto king = kingEntityData;
  if (king) {
    // Otherwise he would go on along the old path from the new place.
    king->stopMove();
    king->setPixelPos(position);
  } else {
    addKing(position);  // the server had taken the player off the map
  }
  MapCamera::updateCameraTargetPos(position.point(), MapCamera::Arrival::atOnce);
  if (king && king->getIsPassing()) king->stopPass();
  // A correction of the position leaves the centre of the fighting range where it was.
  if (entry.reason != Proto::Game::EUpdatePositionReason::EUpdatePositionReasonError)
    dispatchEvent(AUTO_FIGHT_UPDATE_RANGE_CENTER);
}

void MapCache::addKing(const MapPoint& position) {
  PlayerCache& player = Cache::playerCache();
  // Position and map must be in the player's record before it is added. It is the shared record
  // itself, by which addEntity recognises the king.
  player.setEntityPosition(static_cast<int>(position.x), static_cast<int>(position.y));
  player.getEntityInfo().mapId = position.mapId;
  addEntity(player.shareEntityInfo());
}

// Settles what becomes of automatic fighting in the new scene. Where it is forbidden, it stops.
// Where the scene starts it by itself, a running one stops and a new one starts after a second.
// Elsewhere it goes on, and one bound to a range gets the new place as its centre.
void MapCache::checkHangup() {
  const SceneInfo& scene = *getCurSceneInfo();
  const AutoFightCache& hangup = Cache::autoFightCache();
  const bool isAllowed = scene.getHangupType() != HangupType::NO_HANGUP;
  const bool restarts = isAllowed && scene.getAutoHangup();
  if ((!isAllowed || restarts) && hangup.getHangupType() != HangupType::NO_HANGUP)
    dispatchEvent(AUTO_FIGHT_STOP);
  if (restarts) scheduleOnce(AUTO_HANGUP_DELAY, [] { dispatchEvent(AUTO_FIGHT_START); });
  if (isAllowed && hangup.getHangupType() == HangupType::RANGE) dispatchEvent(AUTO_FIGHT_UPDATE_RANGE_CENTER);
}

void MapCache::armWatchdog() {
  // Only a listener of this push stops the timer. Without one, every healthy entry would be reported as an
  // error.
  const auto push = Proto::Command::ECmdBroadCast::ECmdBroadcaseEntityInfoToMySelf;
  if (!EventDispatcher::bus().has(EventDispatcher::keyOf(push))) return;
  // The map id is copied now, since another scene may be current when the timer fires.
  errorTimer_ = scheduleOnce(WATCHDOG_TIME, [mapId = getCurSceneInfo()->getMapId()] {
    HttpUtil::reportBug(BugInfoType::LONG_TIME_NOT_RECEIVED_KING_INFO,
                        formatText("跳地图后长时间未收到主角信息下推！地图id:%s", mapId));
  });
}

void MapCache::clear(std::optional<int> mapId) {
  // The queue goes first, so that no entity is shown while the map is being emptied.
  showEntityTimer_.stop();
  delayShowEntities_.clear();
  clearEntitiesByMapId(mapId);
  // Without a map id this is a full reset. cancelAll has to run before the purge is scheduled
  // below, or it could cancel that too.
  if (!mapId) {
    tutorList_.clear();
    cancelAll();
  }
  kingEntityData = nullptr;
  cameraEntityData = nullptr;
  collectingEntityData = nullptr;
  dispatchEvent(MAP_CHANGE_SELECTED_ENTITY);
  selectedEntityData = nullptr;  // the controller does not listen while the map is hidden
  teleportVisible_.clear();
  clearErrorTimer();
  MapConfig::setCurSceneInfo(nullptr);
  SoundManager::stopMusic();
  MapCamera::clear();
  Cache::autoFightCache().clearTestOrder();
  dispatchEvent(MAP_CLEAR_ALL, {mapId});
  // The delay gives the next scene time to take up textures that both use, and those are then
  // kept.
  clearTimer_ = scheduleOnce(TEXTURE_PURGE_DELAY, [] { TextureManager::removeUnused(); });
  clearDateCopyEffect();
}

void MapCache::clearEntitiesByMapId(std::optional<int> mapId) {
  for (Registry* entities : {&allEntities_, &deadEntities_}) {
    // The keys are collected first, because taking an entry out during the loop would invalidate
    // the iterator.
    std::vector<EntityKey> keys;
    for (const auto& [key, entity] : *entities)
      if (!mapId || entity->getTilePos().mapId == *mapId) keys.push_back(key);
    for (const EntityKey& key : keys)
      if (const Entity entity = takeFrom(*entities, key)) entity->destroy();
  }
  const auto isDestroyed = [](const Entity& entity) { return entity->isDestroyed(); };
  // These lists hold pointers of their own, so destroyed entities have to be dropped from them as
  // well. Entities of other maps stay.
  std::erase_if(aliveEntities_, isDestroyed);
  std::erase_if(delayShowEntities_, isDestroyed);
}

// Adding

MapCache::Entity MapCache::addEntity(std::shared_ptr<Proto::BroadCast::SEntityInfo> record, Appear appear) {
  // The server may announce an entity that is already here. The first one stays, and the caller
  // gets null.
  if (!record || !getCurSceneInfo() || allEntities_.contains(record->handle)) return nullptr;
  // Compares the pointers, not the contents: the king is the entity that shares the player's own
  // record.
  if (record == Cache::playerCache().shareEntityInfo()) {
    if (kingEntityData) return nullptr;
    kingEntityData = std::make_shared<KingPlayerEntityData>();
    kingEntityData->setData(std::move(record));
    kingEntityData->init();
    // A returning king takes the camera back and ends the spectator mode that his removal started.
    cameraEntityData = kingEntityData;
    MapCamera::quitSpectatorMode();
    return registerEntity(kingEntityData, appear);
  }

  std::shared_ptr<MoveableEntityData> entity;
  if (const EEntityType type{record->entityType}; type == EEntityType::enActor) {
    entity = std::make_shared<PlayerEntityData>();
  } else if (type == EEntityType::enMonster) {
    const auto monster = std::make_shared<MonsterEntityData>();
    monster->setBossInfo(monstersReader::getMonstersConfig(record->actorId));
    entity = monster;
  } else {
    // Entities that do not walk are added through the overload that takes an EntityRecord.
    return nullptr;
  }
  entity->setData(std::move(record));
  return registerEntity(entity, appear);
}

MapCache::Entity MapCache::addEntity(EntityRecord record, EEntityType type, Appear appear) {
  const auto entity = newStaticEntity(type);
  if (!entity || !getCurSceneInfo()) return nullptr;
  entity->setData(std::move(record));
  return registerEntity(entity, appear);
}

MapCache::Entity MapCache::addEntity(const Protos::ServerEntityAppear& message, const MapPoint& pixelPos) {
  const EEntityType type{message.entityType};
  // The type decides which kind of record the message becomes. Actors and monsters get the one for
  // entities that move.
  if (type == EEntityType::enActor || type == EEntityType::enMonster)
    return addEntity(MoveableEntityData::newRecord(message, pixelPos));
  return addEntity(EntityRecord::from(message, pixelPos), type);
}

MapCache::Entity MapCache::registerEntity(const Entity& entity, Appear appear) {
  SceneInfo& scene = *getCurSceneInfo();
  const EntityKey key = entity->getUniqueKey();
  // For static entities this is the only check for duplicates. It comes before the other lists are
  // touched, so a refused entity leaves no trace.
  if (!allEntities_.emplace(key, entity).second) return nullptr;
  entity->setSceneId(scene.getSceneId());
  aliveEntities_.push_back(entity);
  // The NPC's tile counts as occupied until removeEntity frees it under the same key.
  if (entity->getEntityType() == EEntityType::enNpc && isInRandomDungeon())
    scene.saveOccupiedPos(occupantKey(key), entity->getTilePos());
  // Decided before the view hears of the entity, so that a hidden one does not appear first.
  shieldOnArrival(*entity);

  // Bags and fading arrivals bypass the queue.
  if (appear == Appear::fadeIn || entity->getEntityType() == EEntityType::enDropBag) {
    dispatchEvent(MAP_CREATE_ENTITY, {.entity = entity, .fadeIn = appear == Appear::fadeIn});
    return entity;
  }
  delayShowEntities_.push_back(entity);
  // A running timer will reach this entity in its turn.
  if (showEntityTimer_.isRunning()) return entity;
  showEntityTimer_ = schedule([this] { showQueuedEntities(); }, CREATE_ENTITY_DELAY);
  // The timer would make even a single arrival wait. If the last creation is long enough ago, the
  // first one is shown right away.
  if (!prevCreateEntityTime_ ||
      pv::steadyMilliseconds() - *prevCreateEntityTime_ >= CREATE_ENTITY_DELAY * 1000)
    showQueuedEntities();
  return entity;
}

void MapCache::showQueuedEntities() {
  // The timer stops one tick after the queue has run empty, so arrivals in between stay paced.
  if (delayShowEntities_.empty()) return showEntityTimer_.stop();
  prevCreateEntityTime_ = pv::steadyMilliseconds();
  for (int shown = 0; shown < MAX_ENTITIES_SHOW_ONCE && !delayShowEntities_.empty(); ++shown) {
    Entity entity = std::move(delayShowEntities_.front());
    // The entry leaves the queue before the event, because a listener may itself add or remove
    // entities.
    delayShowEntities_.pop_front();
    dispatchEvent(MAP_CREATE_ENTITY, {.entity = std::move(entity)});
  }
}

// Removing

void MapCache::removeEntity(const EntityKey& uniqueKey,
                            std::optional<Proto::Public::ELeftEntityReasonType> reason, Leave leave) {
  const Entity entity = takeFrom(allEntities_, uniqueKey);
  removeEntityEffect(uniqueKey);
  // This and the effect above are cleared by key alone, even if no entity is registered under it.
  if (isInRandomDungeon()) getCurSceneInfo()->removeOccupiedPosByKey(occupantKey(uniqueKey));
  if (!entity) return;
  forgetEntity(entity);

  const bool isDead = reason == Proto::Public::ELeftEntityReasonType::ELeftEntityReasonTypeKilled;
  // A killed boss stays for a while among the dead, where getEntityAliveOrDead still finds it. Its
  // removal is announced by removeDeadEntity, and the timer makes sure that this happens. Without
  // a reason an entity does not count as killed.
  if (isDead && EntityUtil::isFightBoss(*entity)) {
    removeDeadEntity(uniqueKey);  // an earlier one of that key
    deadEntities_.emplace(uniqueKey, entity);
    entity->setTouchable(false);
    scheduleOnce(ConstVars::PROTECT_REMOVE_DEAD_ENTITY_TIME,
                 [this, uniqueKey] { removeDeadEntity(uniqueKey); });
    return;
  }
  dispatchEvent(
      MAP_REMOVE_ENTITY,
      {.uniqueKey = uniqueKey, .isDead = isDead, .entity = entity, .fadeOut = leave == Leave::fadeOut});
  // Only after the event, so that listeners can still read the entity.
  entity->destroy();
  if (entity == selectedEntityData) dispatchEvent(MAP_CHANGE_SELECTED_ENTITY);
}

void MapCache::forgetEntity(const Entity& entity) {
  // When the entity that the camera follows leaves, the camera returns to the king.
  if (entity == cameraEntityData) cameraEntityData = kingEntityData;
  if (entity == kingEntityData) {
    kingEntityData = nullptr;
    MapCamera::enterSpectatorMode();
  }
  std::erase(aliveEntities_, entity);
  std::erase(delayShowEntities_, entity);
  if (entity == collectingEntityData) collectingEntityData = nullptr;
  if (entity == Cache::autoFightCache().attackingEntity.lock()) {
    // Reset before the event, so that listeners no longer find a target.
    Cache::autoFightCache().attackingEntity.reset();
    dispatchEvent(MAP_REMOVE_ATTACKING_ENTITY, {entity});
  }
  // A hidden player takes the place of one who was shown.
  if (entity->getShieldable() && !entity->getBodyShielded()) applyPlayerLimit();
}

void MapCache::removeDeadEntity(const EntityKey& uniqueKey) {
  const Entity entity = takeFrom(deadEntities_, uniqueKey);
  // Both the timer and an earlier call may ask for the removal, and the later one finds nothing.
  if (!entity) return;
  if (entity == selectedEntityData) dispatchEvent(MAP_CHANGE_SELECTED_ENTITY);
  const pv::Node::Ptr effect = newDeathEffect(entity->getPixelPos());
  // The row is that of the boss's own map. Scenes marked petCopy receive the effect and the
  // removal through events of their own.
  const SceneRow* scene = scenesReader::getSceneConfig(entity->getTilePos().mapId);
  if (scene && scene->petCopy) {
    dispatchEvent(PET_COPY_ADD_NODE_TO_MAP, {effect, MapLayers::ENTITY});
    dispatchEvent(PET_COPY_REMOVE_ENTITY, {uniqueKey});
  } else {
    dispatchEvent(MAP_ADD_NODE_TO_MAP, {effect, MapLayers::ENTITY});
    // The node under that key may by now be that of a newcomer.
    if (!allEntities_.contains(uniqueKey))
      dispatchEvent(MAP_REMOVE_ENTITY, {.uniqueKey = uniqueKey, .isDead = true});
  }
  entity->destroy();
}

void MapCache::moveEntity(const EntityKey& uniqueKey, MoveInfo moveInfo) {
  // The cast gives null for an unknown key and for entities that do not walk, and both are
  // ignored.
  const auto walker = std::dynamic_pointer_cast<MoveableEntityData>(getEntityDataByUniqueKey(uniqueKey));
  if (!walker) return;
  // The king's path takes effect at once. For others it goes the way of their status changes,
  // through appendThing.
  if (walker->getIsKing())
    walker->updateMoveData(std::move(moveInfo));
  else
    walker->appendThing(std::move(moveInfo));
}

// Look-ups

MapCache::Entity MapCache::getEntityDataByUniqueKey(const EntityKey& uniqueKey) const {
  return findIn(allEntities_, uniqueKey);
}

MapCache::Entity MapCache::getEntityDataByEntityId(const Proto::Public::SEntityId& entityId) const {
  return findByEntityId(allEntities_, entityId);
}

MapCache::Entity MapCache::getEntityAliveOrDead(const Proto::Public::SEntityId& entityId) const {
  const Entity alive = findByEntityId(allEntities_, entityId);
  // The living come first, since a newcomer may have the id of a boss that still lies among the
  // dead.
  return alive ? alive : findByEntityId(deadEntities_, entityId);
}

MapCache::Entity MapCache::getEntityAliveOrDead(const EntityKey& uniqueKey) const {
  const Entity alive = findIn(allEntities_, uniqueKey);
  return alive ? alive : findIn(deadEntities_, uniqueKey);
}

std::vector<MapCache::Entity> MapCache::getSpecifiedEntities(EEntityType type) const {
  std::vector<Entity> entities;
  for (const auto& [key, entity] : allEntities_)
    if (entity->getEntityType() == type) entities.push_back(entity);
  return entities;
}

MapCache::Entity MapCache::getSpecifiedEntitiesWithID(int entityId, EEntityType type) const {
  // Several entities can share a configuration id, for example monsters of one kind. The first in
  // the registry's order is returned.
  for (const auto& [key, entity] : allEntities_)
    if (entity->getEntityType() == type && configIdOf(*entity) == entityId) return entity;
  return nullptr;
}

MapCache::Entity MapCache::getPetDataByEntityId(const Proto::Public::SEntityId& playerId) const {
  // The pet's key follows from its owner's id, so no search through the registry is needed.
  return getEntityDataByUniqueKey(EntityUtil::getPetKeyByPlayerEntityId(playerId));
}

void MapCache::setTutorList(std::vector<int> npcIds) {
  tutorList_ = std::move(npcIds);
  dispatchEvent(SKILL_UPDATE_CONSULT_VIEW);
}

bool MapCache::isKingTutor(int npcId) const { return std::ranges::count(tutorList_, npcId) > 0; }

pv::Point MapCache::getEntityCustomPoint(const EntityKey& key, std::string_view pointKey) const {
  // Without a source the result is the default point, which a caller cannot tell from a real one.
  return customPointSource_ ? customPointSource_(key, pointKey) : pv::Point{};
}

void MapCache::clearJobs() {
  // The hook is optional, and without it there is nothing to clear.
  if (ai_.clearJobs) ai_.clearJobs();
}

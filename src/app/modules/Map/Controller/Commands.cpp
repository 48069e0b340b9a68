// The map controller's handlers for pushed commands.
#include "app/gamebase/map/SceneInfo.h"
#include "app/modules/Map/EntityClass/BaseEntity.h"
#include "app/modules/Map/EntityData/KingPlayerEntityData.h"
#include "app/modules/Map/MapCache.h"
#include "app/modules/Map/MapController.h"
#include "app/modules/Map/MapRequestEvents.h"
#include "app/modules/Map/Utils/FightUtil.h"
#include "app/modules/Player/PlayerCache.h"
#include "engine/files/Json.h"
#include "schema/remote/command.h"

using Cache::mapCache;
using EventDispatcher::dispatchEvent;
using namespace Proto::BroadCast;

namespace {

constexpr int CROSS_SERVER_FIELD = 1106001;

/// On the cross-server field, the own record names the teleport that the player may take.
void showOwnPassPoint(const std::string& reserveJs) {
  // Nothing happens without a scene, on another map, or if the JSON cannot be decoded or has no
  // numeric passPoint.
  const SceneInfo* scene = mapCache().getCurSceneInfo();
  if (!scene || scene->getMapId() != CROSS_SERVER_FIELD) return;
  const auto extra = jsonDecode(reserveJs);
  if (!extra || !(*extra)["passPoint"].isNumber()) return;
  const int teleportId = static_cast<int>((*extra)["passPoint"].toInteger());
  dispatchEvent(EventType::MAP_SET_PASS_POINT_VISIBLE, {.visible = true, .teleportIds = {teleportId}});
}

}  // namespace

void MapController::listenToPushedCommands() {
  using enum Proto::Command::ECmdBroadCast;
  using enum Proto::Command::EPublicCommand;
  listenToPushedBlows();
  listen(ECmdBroadcaseEntityInfoToMySelf, &MapController::myEntityInfoPushDown);
  listen(ECmdBroadcastEntityBeginCollect, &MapController::beginCollectPushDown);
  listen(ECmdPublicFightAttribute, &MapController::fightAttrPushDown);
  listen(ECmdPublicFightAttributeNotShow, &MapController::silentFightAttrPushDown);
}

void MapController::listenToPushedBlows() {
  using enum Proto::Command::ECmdBroadCast;
  listen(ECmdBroadcastEntityBeginFight, &MapController::beginFightPushDown);
  listen(ECmdBroadcastEntityDoFight, &MapController::doFightPushDown);
}

// Takes the first record of the player as well as later ones. While there is no king, the record
// adds him to the map. Afterwards the existing king is handed to his node again, so that the node
// takes up the new data; a king without a node needs nothing more.
void MapController::myEntityInfoPushDown(const SEntityInfo& record) {
  PlayerCache& player = Cache::playerCache();
  mapCache().clearErrorTimer();
  // The cache gets a copy of its own, since the record is only borrowed for this call. The map
  // entity added below shares that copy.
  player.setEntityInfo(std::make_shared<SEntityInfo>(record));  // announces a new fight mode
  const auto king = mapCache().kingEntityData;
  if (!king) {
    mapCache().addEntity(player.shareEntityInfo());
  } else if (const auto node = getEntityByUniqueKey(king->getUniqueKey())) {
    node->setEntityData(king);
  }
  // Stands outside the branches above, so that a record for an existing king can reveal a teleport
  // too.
  showOwnPassPoint(record.reserveJs);
  dispatchEvent(EventType::PLAYER_KILL_VALUE_UPDATED);
}

void MapController::beginFightPushDown(const SBeginFight& record) {
  MapDefines::FightUtil::playSBeginFight(record);
}

void MapController::doFightPushDown(const SDoFights& record) { MapDefines::FightUtil::playSDoFights(record); }

void MapController::beginCollectPushDown(const SBeginFight& record) {
  // Only the player's own gathering counts, and the list must hold a target before front() is
  // read.
  if (record.fromEntity != Cache::playerCache().getEntityId() || record.toEntitys.empty()) return;
  // A target that the cache does not know leaves collectingEntityData as it was.
  // hideDragonProgressBarHandler resets it when the progress bar goes.
  if (const auto gathered = mapCache().getEntityDataByEntityId(record.toEntitys.front()))
    mapCache().collectingEntityData = gathered;
}

// Differs from silentFightAttrPushDown only in asking for flying text; both store the attributes
// in the player's cache.
void MapController::fightAttrPushDown(const Proto::Public::SFightAttribute& record) {
  Cache::playerCache().setFightAttribute(record, /*needFlyText=*/true);
}

void MapController::silentFightAttrPushDown(const Proto::Public::SFightAttribute& record) {
  Cache::playerCache().setFightAttribute(record, /*needFlyText=*/false);
}

/*
 * Turns the map's actions, such as steps, loot, blows and gathering, into messages to the server.
 * Plain notices leave through `send` or `sendProto` and hand nothing back here, while remote calls
 * go through `invoke` with handlers that bring caches, buttons and texts in line with the answer.
 * Two pieces of state outlive a call: the fight mode that waits for its answer, and the collected
 * entity in the map cache, which is noted in advance and dropped on failure.
 */
#include "app/modules/Map/MapProxy.h"

#include "app/common/langReader.h"
#include "app/export/PimNetEngine.h"
#include "app/gamebase/map/MapUtil.h"
#include "app/managers/MsgManager.h"
#include "app/modules/AutoFight/AutoFightCache.h"
#include "app/modules/MainUI/SkillBtnEvents.h"
#include "app/modules/Map/EntityData/EntityId.h"
#include "app/modules/Map/MapCache.h"
#include "app/modules/Player/PlayerCache.h"
#include "schema/binary/common.h"
#include "schema/binary/default.h"
#include "schema/binary/move.h"
#include "schema/binary/tutor.h"
#include "schema/remote/operation.h"

using EventDispatcher::dispatchEvent;
using PimNetEngine::sendProto;
using Proto::Game::ERevivalType;
using Proto::Game::IOperationProxy;

namespace {

// The mode's number is added to this, so the texts must stand in the order of the modes: mode 2
// reads text 100969.
constexpr int FIRST_FIGHT_MODE_TEXT = 100967;  // "switched to … mode", one text for each mode

bool isCoolDownError(int code) { return code == 38072 || code == 38003; }

// Undoes the note that `beginCollect` makes before its answer. A failed `endCollect` drops it too.
void forgetCollecting(int /*code*/, const std::string& /*what*/) {
  Cache::mapCache().collectingEntityData = nullptr;
}

}  // namespace

// Steps and targets go out by `send`: the map is tapped in quick succession.

void MapProxy::startMove(const MapPoint& srcPos, const MapPoint& destPos) {
  // Both ends get the same conversion. The casts below then cut off any fraction, so 12.9 would go
  // out as 12.
  const MapPoint from = MapDefines::MapUtil::pixel2PixelPosEx(srcPos);
  const MapPoint to = MapDefines::MapUtil::pixel2PixelPosEx(destPos);
  PimNetEngine::send(Protos::ClientStartMove{.x = static_cast<int>(from.x),
                                             .y = static_cast<int>(from.y),
                                             .targetx = static_cast<int>(to.x),
                                             .targety = static_cast<int>(to.y)});
}

// The direction travels in the field `x`, which is no coordinate here.
void MapProxy::turnAround(int dir) { PimNetEngine::send(Protos::ClientTurnAround{.x = dir}); }

void MapProxy::setTargetEntity(std::int64_t handle) {
  PimNetEngine::send(Protos::ClientSetTargetEntity{.handle = handle});
}

void MapProxy::npcTalk(std::int64_t handle) { PimNetEngine::send(Protos::ClientNpcTalk{.handle = handle}); }

void MapProxy::pickUpItem(std::int64_t handle, LootTo place) {
  sendProto(Protos::ClientLootItem{.handle = handle, .indepot = place == LootTo::depot});
}

void MapProxy::repCollectToHandler(std::int64_t handle, const MapPoint& tile, int questId, int targetId) {
  // The ids go out unsigned, so they must not be negative: -1 would arrive as 4294967295.
  sendProto(Protos::ClientChangeGather{.handle = handle,
                                       .x = static_cast<int>(tile.x),
                                       .y = static_cast<int>(tile.y),
                                       .questId = static_cast<std::uint32_t>(questId),
                                       .targetId = static_cast<std::uint32_t>(targetId)});
}

void MapProxy::repBaishiWithNPC(int npcId) {
  sendProto(Protos::ClientReqApprenticed{.npcId = static_cast<std::uint32_t>(npcId)});
}

void MapProxy::fight(int skillId, const std::vector<std::shared_ptr<EntityData>>& targets, int angle) {
  Proto::Public::SFightTo fightTo{.code = skillId, .orientation = static_cast<std::int16_t>(angle)};
  // Null targets are skipped. The list may end up empty, and the blow is sent all the same.
  for (const auto& target : targets)
    if (target) fightTo.entityIds.push_back(entityIdOf(*target));
  // A refused blow frees the skill button again, unless the refusal is itself about the cool-down,
  // which then has to go on.
  const auto clearCoolDown = [skillId](int code, const std::string&) {
    if (!isCoolDownError(code)) dispatchEvent(EventType::SKILL_BTN_CLEAR_CD, {SkillBtnTypes::SKILL, skillId});
  };
  const auto noteSkill = [skillId] {
    Cache::autoFightCache().nextCustomAttackSkillInfo = nullptr;
    Cache::autoFightCache().prevUseSkillId = skillId;
  };
  // Each blow counts, but a tap would not repeat one that waits for its answer. Many come by themselves.
  onNextFrame([=, this] {
    // The lambda holds copies, so the ids are those of the moment `fight` was called, even if an
    // entity goes away before the next frame.
    invoke(IOperationProxy::fight{.fightTo = fightTo},
           {.onSuccess = owned(noteSkill), .onFailed = owned(clearCoolDown), .isSilent = true});
  });
}

void MapProxy::revival(ERevivalType revivalType) {
  const auto countRevival = [revivalType] {
    int& times = Cache::playerCache().getOtherInfo().situRevivalTimes;
    // Counts revivals on the spot in a row: two of them give 2, and one of another type sets it
    // back to 0.
    times = revivalType == ERevivalType::ERevivalTypeInSitu ? times + 1 : 0;
  };
  invoke(IOperationProxy::revival{.revivalType = revivalType}, {.onSuccess = owned(countRevival)});
}

void MapProxy::setFightMode(Proto::Public::EPlayerFightMode mode) {
  const int number = static_cast<int>(mode);
  // A waiting request outweighs the mode in force. With 0 in force and 2 on its way, asking for 2
  // again sends nothing, but asking for 0 is sent, since it has to overrule the 2.
  if (requestedMode_.value_or(Cache::playerCache().getFightMode()) == number) return;
  requestedMode_ = number;
  const auto end = [this, number] {
    if (requestedMode_ == number) requestedMode_.reset();  // else a newer request is on its way
  };
  const auto announce = [end, number] {
    end();
    MsgManager::showGainGodsRollTipsMsg(langReader::getString(FIRST_FIGHT_MODE_TEXT + number));
  };
  invoke(IOperationProxy::setMode{.mode = mode},
         {.onSuccess = owned(announce), .onFailed = owned([end](int, const std::string&) { end(); })});
}

void MapProxy::beginCollect(const std::shared_ptr<EntityData>& entity) {
  // Noted before the call, so that a failure finds it set and can clear it. The entity must not be
  // null.
  Cache::mapCache().collectingEntityData = entity;
  invoke(IOperationProxy::beginCollect{.entityId = entityIdOf(*entity)},
         {.onFailed = owned(forgetCollecting)});
}

void MapProxy::endCollect(const EntityData& entity) {
  invoke(IOperationProxy::endCollect{.entityId = entityIdOf(entity)},
         {.onSuccess = [] { dispatchEvent(EventType::MAP_HIDE_DRAGON_PROGRESS_BAR); },
          .onFailed = owned(forgetCollecting)});
}

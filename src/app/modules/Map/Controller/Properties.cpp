// The map controller's handlers for attributes, blows and gathering.
#include "app/common/Lang.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Combat/CombatCache.h"
#include "app/modules/Combat/CombatController.h"
#include "app/modules/Combat/CombatEvents.h"
#include "app/modules/MainUI/MainUI.h"
#include "app/modules/Map/EntityData/KingPlayerEntityData.h"
#include "app/modules/Map/MapCache.h"
#include "app/modules/Map/MapController.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Player/UpgradeEvents.h"
#include "app/modules/Public/ViewEvents.h"
#include "app/modules/Skill/SkillEvents.h"

using Define::EPlayerStateType;
using EventDispatcher::dispatchEvent;
using enum Define::PropertyIndex;

namespace {

// A handle that the combat cache doesn't know gives false. The handlers below use this to choose
// between the combat and the plain map entity.
bool isFighter(std::int64_t handle) { return Cache::combatCache().getEntityInfoByHandeler(handle); }

/// Notes the value that the property is about to lose, if the level-up window shows it.
void noteOldValue(LevelUpInfo& levelUp, Define::PropertyIndex property, const PlayerCache& player) {
  if (property == P_MAXHP) levelUp.hp = player.getMaxHp();
  if (property == P_IN_ATTACK) levelUp.inAttack = player.getPlayerInAttack();
  if (property == P_IN_DEFENCE) levelUp.inDefence = player.getPlayerInDefence();
  if (property == P_OUT_DEFENCE) levelUp.outDefence = player.getPlayerOutDefence();
}

}  // namespace

// No event is named here: the message type in each handler's parameter tells which message it
// receives.
void MapController::listenToProperties() {
  listen(&MapController::onPlayerPropertyUpdata);
  listen(&MapController::onOtherEntityPropertyUpdata);
  listen(&MapController::onEntityChangeHP);
  listen(&MapController::onEntityUseSkillResult);
  listen(&MapController::onEntityCollectResult);
  listen(&MapController::onKingUseSkillResult);
}

void MapController::onPlayerPropertyUpdata(const Protos::ServerActorPropertyChange& change) {
  PlayerCache& player = Cache::playerCache();
  // Read before the loop, because a P_LEVEL entry in the list overwrites it.
  const int oldLevel = player.getLevel();
  LevelUpInfo levelUp;
  for (const auto& [propId, value] : change.propertyList) {
    const Define::PropertyIndex property{propId};
    // Has to run before setProperty. If the maximum HP goes from 1000 to 1200, this notes 1000;
    // one line later the cache would already give 1200.
    noteOldValue(levelUp, property, player);
    player.setProperty(property, value);
    if (auto* mainUI = MainUI::shown(); mainUI && property == P_LEVEL) mainUI->updataPlayerInfo();
    if (property == P_LILIAN) dispatchEvent(EventType::SKILL_UPDATE_CONSULT_VIEW, {"lilian"});
    // Sent once per property and after the cache is updated, so a listener that asks the player
    // cache gets the new value.
    dispatchEvent(EventType::ACTOR_NATURE, {property, value});
    if (const auto king = Cache::mapCache().kingEntityData) king->updateProperty(property, value);
  }
  dispatchEvent(EventType::SHOWDAZUOBTN);
  levelUp.level = player.getLevel();
  // The window opens for a real rise only: from 30 to 31 it does, while an unchanged or lower
  // level ends here.
  if (levelUp.level <= oldLevel) return;
  openDimmedView(UIMap::UPGRADE_INFO, levelUp);
}

// In a fight the combat takes over the whole list, and the map entity is not touched here.
// Otherwise the values go to the map entity, and a handle that the map doesn't know is dropped.
void MapController::onOtherEntityPropertyUpdata(const Protos::ServerEntityPropertyChange& change) {
  if (isFighter(change.handle))
    return dispatchEvent(EventType::COMBAT_CHANGE_ENTITY_ATTR, {change.handle, change.propertyList});
  const auto entity = Cache::mapCache().getEntityDataByUniqueKey(change.handle);
  if (!entity) return;
  for (const auto& [propId, value] : change.propertyList)
    entity->updateProperty(Define::PropertyIndex{propId}, value);
}

// Changes for anyone outside the combat are ignored.
void MapController::onEntityChangeHP(const Protos::ServerSendHpChange& change) {
  if (isFighter(change.targetHandle))
    dispatchEvent(EventType::COMBAT_CHANGE_ENTITY_HP, {change.targetHandle, change.deltaHp});
}

// It is the sender who must be a fighter; the targets are not looked at.
void MapController::onEntityUseSkillResult(const Protos::ServerOtherUseSkillResult& blow) {
  if (isFighter(blow.senderHandle)) dispatchEvent(EventType::COMBAT_ENTITY_SKILL_ATTACK, {blow});
}

void MapController::onKingUseSkillResult(const Protos::ServerUseSkillResult& result) {
  if (combat().IsFighting()) Cache::combatCache().setKingAttackInfo(result);
}

// Status 0 means that the gathering is over. The schedule is then set to zero and the success
// message shown. With another status and a time of 5, the schedule gets 5 and the player's status
// becomes collecting.
void MapController::onEntityCollectResult(const Protos::ServerChangeGather& gather) {
  const bool isOver = gather.status == 0;
  MainUI* mainUI = MainUI::shown();
  const double seconds = isOver ? 0 : gather.time;
  if (mainUI) mainUI->updateSchedule(seconds, seconds);
  if (isOver) MsgManager::showGainGodsRollTipsMsg(Lang::ClientTexts("collect_success"));
  // A gathering that takes no time counts as finished for the status. If it does take time but the
  // main UI is not shown, neither branch applies and the status stays as it was.
  if (isOver || gather.time == 0) {
    Cache::playerCache().setPlayerStatus(EPlayerStateType::tpStateNormal);
  } else if (mainUI) {
    Cache::playerCache().setPlayerStatus(EPlayerStateType::tpStateCollect);
  }
}

// How the combat scene plays one attack: dash, action, effects, numbers, return and death.
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamebase/pvui/other/SkillEffect.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/Combat/CombatCache.h"
#include "app/modules/Combat/CombatModule.h"
#include "app/modules/Map/EntityClass/TrunMonsterEntity.h"
#include "config/Consts.h"
#include "config/Skills.h"
#include "engine/scene/Action.h"
#include "engine/scene/Scene.h"

using namespace pv;
using Define::COMBAT_STAND_FOE;
using Define::COMBAT_STAND_ME;
using MapDefines::ModelStatus;
using UIPublic::SkillStage;
using Blow = Protos::ServerOtherUseSkillResult;

namespace {

constexpr Point CENTRE_POINT{378, 348};
// A striker stops short of its target by a multiple of this step, so the sign of the multiple
// decides on which side of the target it stands.
constexpr Point SLOT_STEP{72, -52};  // towards the own side
constexpr int OWN_STRIKER_Z = 20, FOE_STRIKER_Z = 10, BANNER_Z = 99;
constexpr double RETURN_SECONDS = 0.3;
constexpr double NO_EFFECT_SECONDS = 1;
// A picture has no action that could end, and a change of status replaces that of a skeleton unreported.
constexpr double PICTURE_ACTION_SECONDS = 0.5, ACTION_TIMEOUT = 3;

// Adds the weapon kind to the number of the status, so the statuses of the armed variants must
// follow their base status without a gap. Kind 0 names the base status itself.
std::string actionOf(ModelStatus status, int weaponKind = 0) {
  return MapDefines::ModelUtil::getStatusNameByStatus(ModelStatus{static_cast<int>(status) + weaponKind},
                                                      ModelSkeleton::MODEL_RES_SKELETON);
}

bool isAttackAction(const std::string& name) {
  // Tries the kinds 0 to 5. The end of an attack with a higher kind would go unrecognised here,
  // and only the timer of moveEndCallBack would report it.
  for (int weaponKind = 0; weaponKind <= 5; ++weaponKind) {
    if (name == actionOf(ModelStatus::ATTACK, weaponKind) ||
        name == actionOf(ModelStatus::SKILL_ATTACK, weaponKind))
      return true;
  }
  return false;
}

}  // namespace

// The attacker

bool CombatModule::attackTarget(const Strike& strike) {
  // Starts the dash and returns true, or returns false without any change if the slot is empty or
  // a fighter is still attacking. One strike at a time holds the scene: the flag set here stays
  // until the attacker is back in its place.
  Entity* attacker = getEntityByIndexPos(strike.stand, strike.slot);
  if (!attacker || std::ranges::any_of(state_.entities, &Entity::isAttacking)) return false;
  attacker->isAttacking = true;

  const bool isOwn = strike.stand == COMBAT_STAND_ME;
  const Point origin = placeOf(strike.stand, strike.slot).point;
  // Without a slot or the centre as target, the goal equals the origin and the attacker strikes
  // from where it stands.
  Point goal = strike.target == CENTRE ? CENTRE_POINT : origin;
  if (CombatDef::isSlot(strike.target)) {
    // An own fighter stops at the foe's place plus (72, -52), or plus (144, -104) if the strike is
    // long. A foe gets the opposite sign and stops at the place of its target plus (-72, 52).
    const double steps = (strike.isLong ? 2 : 1) * (isOwn ? 1 : -1);
    goal = placeOf(isOwn ? COMBAT_STAND_FOE : COMBAT_STAND_ME, strike.target).point + SLOT_STEP * steps;
  }
  const auto model = attacker->model;
  // The raised order lasts until backToQuondamPos restores that of the home place.
  if (strike.target >= CENTRE) model->setLocalZOrder(isOwn ? OWN_STRIKER_Z : FOE_STRIKER_Z);
  model->moveAttack(
      origin, goal,
      actionOf(strike.isSkill ? ModelStatus::SKILL_ATTACK : ModelStatus::ATTACK, attacker->weaponKind),
      [this, handle = attacker->handle](auto&, bool) { moveEndCallBack(handle); });
  return true;
}

// The dash has ended. The timer is armed before the cache is told, so the end of the action gets
// reported even if no skeleton ever calls attackEndCallBack. For a picture, the 0.5 seconds are
// the regular length of the action; for a skeleton, the 3 seconds are a fallback.
void CombatModule::moveEndCallBack(Handle handle) {
  const Entity* attacker = getEntityByHandeler(handle);
  if (!attacker) return;
  state_.actionTimeout =
      scheduleOnce(attacker->model->getCurrentModel() ? ACTION_TIMEOUT : PICTURE_ACTION_SECONDS,
                   [this, handle] { reportActionEnd(handle); });
  Cache::combatCache().callMoveEndBack(handle);
}

// Lets through only the end of an attack action of a fighter that is attacking, since a skeleton
// also ends actions such as standing.
void CombatModule::attackEndCallBack(Handle handle, const std::string& actionName) {
  const Entity* attacker = getEntityByHandeler(handle);
  if (attacker && attacker->isAttacking && isAttackAction(actionName)) reportActionEnd(handle);
}

void CombatModule::reportActionEnd(Handle handle) {
  // The end can come from the skeleton or from the timer. Stopping the timer keeps it from
  // reporting the same strike again after the skeleton has.
  state_.actionTimeout.stop();
  if (state_.isTest)
    backToQuondamPos(handle);  // the model does not know these fighters
  else
    Cache::combatCache().setAttackActionBack(handle);
}

void CombatModule::backToQuondamPos(Handle handle) {
  const Entity* attacker = getEntityByHandeler(handle);
  if (!attacker) return;
  const Place home = placeOf(attacker->stand, attacker->pos);
  // The fighter may leave the scene during the 0.3 seconds of the way back, so it is looked up
  // again by its handle. The flag is cleared before the cache is told, because attackTarget
  // refuses every strike while a fighter has it set.
  const auto arrive = [this, handle, home] {
    Entity* back = getEntityByHandeler(handle);
    if (!back) return;
    back->isAttacking = false;
    back->model->setLocalZOrder(home.zorder);
    back->model->setActionName(actionOf(ModelStatus::FIGHT_STAY));
    Cache::combatCache().callAttackEndBack(handle);
  };
  attacker->model->runAction(Act::sequence({Act::moveTo(RETURN_SECONDS, home.point), Act::call(arrive)}));
}

/// The attacker has left the scene, and will never report its return.
void CombatModule::breakOffAttack(Handle handle) {
  state_.actionTimeout.stop();
  // The report comes a frame later and not inside the caller. It carries only the handle, as the
  // entity can no longer be looked up.
  onNextFrame([handle] { Cache::combatCache().callAttackEndBack(handle); });
}

// Effects

bool CombatModule::playStage(SkillStage stage, const Blow& blow, const Entity& at, bool isFoe, Point target,
                             const OwnedCallback<>& onEnd) {
  // Only a hit on two or more victims goes to the group layer; a single hit, a cast and a flight
  // share the effect layer. On a false result playEffect does not wait for onEnd and takes the
  // next step itself.
  const bool isGroupHit = stage == SkillStage::Hit && blow.hitHandleList.size() > 1;
  return UIPublic::playSkillEffect({.x = at.model->getPositionX(),
                                    .y = at.model->getPositionY(),
                                    .layer = isGroupHit ? state_.groupHitLayer : state_.effectLayer,
                                    .animationId = blow.skillId,
                                    .skillLayer = blow.layer,
                                    .fristid = stage,
                                    .moveX = target.x,
                                    .moveY = target.y,
                                    .foe = isFoe,
                                    .endCallFunc = onEnd});
}

// Chains the stages: the end of the cast starts the flight, and the end of the flight starts the
// hits. A stage that cannot be played is skipped, so the chain still reaches its end. Without a
// sender or a skill range there are no stages and no onHit, just onCastEnd after one second.
void CombatModule::playEffect(const Blow& blow, OwnedCallback<Handle> onHit, OwnedCallback<> onCastEnd) {
  const Entity* sender = getEntityByHandeler(blow.senderHandle);
  if (!sender || skillReader::getSkillRange(blow.skillId, blow.layer) == skillReader::SKILL_RANGE_NULL) {
    scheduleOnce(NO_EFFECT_SECONDS, onCastEnd);
    return;
  }
  const bool isFoe = sender->stand == COMBAT_STAND_FOE;
  // Calls onHit for every handle in the list, even if its fighter is gone, so the caller can count
  // on one report for each. It comes as the hit effect starts, not when that ends.
  const auto hit = owned([this, blow, isFoe, onHit] {
    for (const Handle handle : blow.hitHandleList) {
      if (const Entity* victim = getEntityByHandeler(handle))
        playStage(SkillStage::Hit, blow, *victim, isFoe);
      onHit(handle);
    }
  });
  // Both fighters are looked up anew, as either may have left during the cast. If one is missing
  // or the skill has no flight, the hits follow at once.
  const auto fly = [this, blow, isFoe, hit] {
    const Entity* from = getEntityByHandeler(blow.senderHandle);
    const Entity* to = getEntityByHandeler(blow.targetHandle);
    if (!from || !to || !playStage(SkillStage::Flight, blow, *from, isFoe, to->model->getPosition(), hit))
      hit();
  };
  const auto endCast = owned([fly, onCastEnd] {
    fly();
    onCastEnd();
  });
  if (playStage(SkillStage::Cast, blow, *sender, isFoe, {}, endCast)) return;
  // Without a cast the flight starts now, while onCastEnd still comes a second later.
  fly();
  scheduleOnce(NO_EFFECT_SECONDS, onCastEnd);
}

void CombatModule::showSkillName(std::int64_t skillId, Handle handle) {
  const Entity* sender = getEntityByHandeler(handle);
  const std::string name = skillReader::getSkillName(skillId);
  if (!sender || skillId == consts().commonSkillId || name.empty()) return;

  const auto banner =
      PVUI::newSprite({.anchorPoint = PVUI::POINT_CENTER, .src = ResDefine::COMBAT_SKILL_NAMEBG});
  banner->setName("skillBanner");
  const auto [width, height] = banner->getContentSize();
  banner->addChild(PVUI::newLabel({.x = width / 2,
                                   .y = height / 2 + 5,
                                   .anchorPoint = PVUI::POINT_CENTER,
                                   .text = name,
                                   .style = {.font = ResDefine::MINI_CHUHEI_TTF,
                                             .size = 30,
                                             .color = Color{255, 238, 0},
                                             .outline = 2,
                                             .outlineColor = PVUI::COLOR_BLACK}}));
  const Size screen = winSize();
  const double y = screen.height / 2 + randomBetween(400, 440);
  // Half the banner's width beyond the edge puts it just out of sight. On a screen 720 wide, a
  // banner of 300 starts at 870 for the own side and at -150 for the foe.
  banner->setPosition(sender->stand == COMBAT_STAND_ME ? screen.width + width / 2 : -width / 2, y);
  state_.panelLayer->addChild(banner, BANNER_Z);
  banner->runAction(
      Act::sequence({Act::moveTo(0.2, {screen.width / 2, y}), Act::delay(1.5), Act::removeSelf()}));
}

// Those who are hit

void CombatModule::showEntityHurt(Stand stand, int indexPos) {
  const Entity* victim = getEntityByIndexPos(stand, indexPos);
  if (!victim) return;
  // Pushes the victim back towards its own side: a draw of 20 gives (20, -10) for an own fighter
  // and (-20, 10) for a foe.
  const double push = randomBetween(5, 40) * (stand == COMBAT_STAND_ME ? 1 : -1);
  victim->model->showHurtRetreat({push, -push / 2});
}

void CombatModule::changeEntityHP(Stand stand, int indexPos, int hp) {
  if (const Entity* entity = getEntityByIndexPos(stand, indexPos)) entity->model->setShowHP(hp);
}

void CombatModule::showEntityFont(Stand stand, int indexPos, MapDefines::FightMark type, int num) {
  if (const Entity* entity = getEntityByIndexPos(stand, indexPos)) entity->model->setShowFightFont(type, num);
}

void CombatModule::showEntityDie(Handle handle, bool isNotShow) {
  if (isNotShow) return removeOnceEntity(handle);
  // The node has to stay attached until the fade is over, so it is removed in the callback and not
  // here.
  if (const auto model = takeEntity(handle))
    model->showDieFadeOut([&node = *model] { node.removeFromParent(); });
}

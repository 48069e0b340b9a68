/*
 * Keeps the fighters of a fight and plays the attacks reported for them one at a time, telling the
 * scene what to draw. Attacks join a queue; doNextAttack starts the front one when its sender is
 * idle, and callbacks carry it through arrival, effect, return and end. Life losses and hit texts
 * are stored per fighter until showConsequences releases them, so the screen follows the
 * animation, not the messages. While isEntityFighting_ is set, the front of attacks_ is the attack
 * being played. Gauges, skill cool-downs and scrolling comments are kept alongside.
 */
#include "app/modules/Combat/CombatCache.h"

#include "app/gamebase/mvc/GameController.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/managers/Cache.h"
#include "app/modules/Combat/CombatController.h"
#include "app/modules/Combat/CombatEvents.h"
#include "app/modules/Combat/CombatModule.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Skill/BuffsCache.h"
#include "app/modules/Skill/SkillCache.h"
#include "config/Consts.h"
#include "config/Skills.h"
#include "engine/core/Log.h"

using CombatDef::Fighter;
using enum CombatDef::COMBAT_STATUS;
using enum Define::PropertyIndex;

namespace {

constexpr std::int64_t MAX_ATTACK_FREQUENCY = 10000;  // a full gauge
constexpr double GAUGE_TICK = 0.1;
constexpr std::size_t MAX_COMMENTS = 200;

CombatController& getControl() {
  return *GameController::getCtrl<CombatController>(ModuleType::COMBAT_FIGHT);
}

/// Null outside a fight.
CombatModule* scene() { return getControl().getScene(); }

bool isFoe(const Protos::ServerEntityAppear& info) {
  return std::cmp_not_equal(info.standPoint, Cache::playerCache().getCombatStand());
}

Define::CombatStand standOf(const Fighter& fighter) {
  return isFoe(fighter.info) ? Define::COMBAT_STAND_FOE : Define::COMBAT_STAND_ME;
}

// Limits a 64-bit value to the range of Number before narrowing it: as std::uint16_t, 70000
// becomes 65535, where a bare cast would wrap it to 4464.
template <class Number>
Number clampedTo(std::int64_t value) {
  using Limits = std::numeric_limits<Number>;
  return static_cast<Number>(std::clamp<std::int64_t>(value, Limits::min(), Limits::max()));
}

}  // namespace

CombatCache& Cache::combatCache() { return ofRole<CombatCache>(); }

void CombatCache::clear() {
  cancelAll();
  fighters_.clear();
  attacks_.clear();
  isEntityFighting_ = false;
  currentRound_ = 0;
  currentMultipe_ = 1;
  useSkillRound_.clear();
  clearDanMuList();
}

// Fighters

CombatCache::Entry* CombatCache::find(Handle handle) {
  const auto found = fighters_.find(handle);
  return found == fighters_.end() ? nullptr : &found->second;
}

const Fighter* CombatCache::getEntityInfoByHandeler(Handle handle) const {
  const auto found = fighters_.find(handle);
  return found == fighters_.end() ? nullptr : &found->second.fighter;
}

void CombatCache::addOnceEntityInfo(const Protos::ServerEntityAppear& entityInfo) {
  if (!CombatDef::isSlot(entityInfo.posIdx))
    return pv::Log::line("a fighter stands in slot " + std::to_string(entityInfo.posIdx));
  Entry& entry = fighters_[entityInfo.handle];
  entry.fighter = {.handle = entityInfo.handle,
                   .modelID = entityInfo.modelId,
                   .pos = entityInfo.posIdx,
                   .foe = isFoe(entityInfo),
                   .info = entityInfo};
  entry.headPath = ResDefine::getHeadPath(entityInfo.modelId, static_cast<int>(entityInfo.hair));
  entry.status = NORMAL_STAND;
  EventDispatcher::dispatchEvent(EventType::COMBAT_ADD_ONCE_ENTITY,
                                 {.fighter = entry.fighter, .fadeIn = true});
}

// Only marks the fighter. The removal waits until its last life value has been shown by settle, or
// until buryUnnamed finds that nothing more will happen to it.
void CombatCache::excEntityDie(Handle handle) {
  if (Entry* entry = find(handle)) entry->isDeleted = true;
  buryUnnamed();
}

/// A removed fighter that no blow names would wait for ever, and with it the end of the fight.
void CombatCache::buryUnnamed() {
  // Collected first, because doEntityDie erases from fighters_ and would break the loop over it.
  std::vector<Handle> dead;
  for (const auto& [handle, entry] : fighters_) {
    const auto namesIt = [handle](const QueuedAttack& attack) {
      return attack.blow.senderHandle == handle || std::ranges::count(attack.blow.hitHandleList, handle) > 0;
    };
    // A drop still floating is left alone, since onNumberEnd will settle it and may bring the
    // death itself.
    if (entry.isDeleted && entry.floatingDrops == 0 && std::ranges::none_of(attacks_, namesIt))
      dead.push_back(handle);
  }
  for (const Handle handle : dead) {
    // Looked up again, because the death before it may have ended the fight through removeEntity.
    const Entry* entry = find(handle);
    if (!entry) continue;
    // Jumps straight to the final life, as no blow is left to step through the saved values.
    showLife(*entry, entry->fighter.info.hp);
    doEntityDie(handle);
  }
}

void CombatCache::doEntityDie(Handle handle) {
  // First, so that the scene is free for the next attack.
  if (CombatModule* view = scene()) view->showEntityDie(handle);
  removeEntity(handle);
}

void CombatCache::removeEntity(Handle handle) {
  if (Entry* entry = find(handle)) {
    if (CombatModule* view = scene()) view->dieHead(entry->fighter.foe, entry->fighter.pos);
    entry->gaugeTimer.stop();
    // Must come before the erase: attackOf may only name a fighter that still has an entry. The
    // attack itself stays at the front, and doNextAttack drops it when it finds no sender.
    if (attackOf(handle)) isEntityFighting_ = false;
    fighters_.erase(handle);
    // Its attack may have held the queue.
    onNextFrame([this] { doNextAttack(); });
  }
  if (isGameOver()) getControl().exitFight();
}

// True when all remaining fighters share one stand point. With no fighters it is also true, and
// the lambda that reads begin() is then not run.
bool CombatCache::isGameOver() const {
  return std::ranges::all_of(fighters_, [this](const auto& other) {
    return other.second.fighter.info.standPoint == fighters_.begin()->second.fighter.info.standPoint;
  });
}

// Rounds, gauges and cool-downs

void CombatCache::setTrunTimeInfo(const Protos::ServerSendTurnBaseInfo& info) {
  // A multiple of 0 counts as 1, since otherwise onAttackTick would add nothing and the gauges
  // would stand still. It is stored even without a scene, because the gauges use it.
  currentMultipe_ = std::max<int>(info.multiple, 1);
  CombatModule* view = scene();
  if (!view) return;
  view->setCurMultipe(currentMultipe_);
  view->setTurnTime(info.fbgametime);
  view->setUseSkillState(CombatDef::SkillChoice{info.useSkillStatus}, info.curUseSkillId);
}

void CombatCache::setTurnBaseNum(const Protos::ServerSendTurnBaseRound& info) {
  currentRound_ = info.round;
  Cache::buffsCache().scheduleBuffRound();
  for (const auto& [handle, frequency] : info.entityInfoList)
    if (Entry* entry = find(handle)) startGauge(*entry, frequency);
  // Walks over a copy, because showCoolDown erases the skills whose cool-down is over.
  for (const auto& [skillId, rounds] : std::map(useSkillRound_)) showCoolDown(skillId);
}

void CombatCache::startGauge(Entry& entry, std::int64_t value) {
  entry.gauge = value;
  // The timer captures the handle and not the entry, so a tick for a removed fighter finds nothing
  // and returns.
  entry.gaugeTimer = schedule([this, handle = entry.fighter.handle] { onAttackTick(handle); }, GAUGE_TICK);
  showGauge(entry);
}

// Adds one tick's progress, or jumps to the given value. With speed 50 and multiple 2 a tick adds
// 100, so an empty gauge is full after 100 ticks. A full gauge stops its timer and stays full
// until startGauge sets it anew. A fighter whose gauge was not started yet is skipped.
void CombatCache::onAttackTick(Handle handle, std::optional<std::int64_t> value) {
  Entry* entry = find(handle);
  if (!entry || !entry->gauge) return;
  entry->gauge =
      value.value_or(*entry->gauge + std::int64_t{entry->fighter.info.attackSpeed} * currentMultipe_);
  if (entry->gauge >= MAX_ATTACK_FREQUENCY) {
    entry->gaugeTimer.stop();
    entry->gauge = MAX_ATTACK_FREQUENCY;
  }
  showGauge(*entry);
}

// Needs a gauge that has a value, as both callers ensure. A gauge of 2500 is drawn as 0.25.
void CombatCache::showGauge(const Entry& entry) {
  const double fraction = std::clamp(static_cast<double>(*entry.gauge) / MAX_ATTACK_FREQUENCY, 0.0, 1.0);
  if (CombatModule* view = scene())
    view->updateHeadSequecene(entry.headPath, entry.fighter.foe, entry.fighter.pos, fraction);
}

void CombatCache::setKingAttackInfo(const Protos::ServerUseSkillResult& attackInfo) {
  if (attackInfo.skillId == 0) return;
  // The cd is used as the number of the round in which the skill is ready again, not as a count of
  // rounds.
  useSkillRound_[attackInfo.skillId] = {.useRound = currentRound_, .nextRound = attackInfo.cd};
  showCoolDown(attackInfo.skillId);
}

// The skill must be in useSkillRound_, or at() throws. A skill used in round 3 and ready in round
// 6 shows 100 percent in round 3, about 67 in round 4 and 33 in round 5; in round 6 it shows 0 and
// is forgotten.
void CombatCache::showCoolDown(std::int64_t skillId) {
  const auto [useRound, nextRound] = useSkillRound_.at(skillId);
  // Comparing with useRound too keeps the divisor below above zero whenever the division is done.
  const bool isOver = nextRound <= std::max(currentRound_, useRound);
  if (isOver) useSkillRound_.erase(skillId);
  const double percent = isOver ? 0 : 100.0 * (nextRound - currentRound_) / (nextRound - useRound);

  // Slot 0 means "not mounted" here, but the button 0 is the common attack's.
  const SkillCache& skills = Cache::skillCache();
  const LearnedSkill* skill = skills.getSkillDataWithID(skillId);
  CombatModule* view = scene();
  if (view && skill && skill->isMountedIn(skills.gtCurColumnID()))
    view->setSkillTimeCD(percent, skill->soltId);
}

// Life

void CombatCache::entityAttrChange(Handle handle, const std::vector<Protos::CommPropData>& attr) {
  Entry* entry = find(handle);
  if (!entry) return;
  CombatModule* view = scene();
  Protos::ServerEntityAppear& info = entry->fighter.info;
  for (const auto& [propId, value] : attr) {
    const Define::PropertyIndex property{propId};
    if (property == P_HP) {
      const int old = std::exchange(info.hp, clampedTo<int>(value));
      if (info.hp < old) {
        entry->savedHp.push_back(info.hp);
        // Counts the saved values up to and including the fatal one. If life goes from 100 to 60
        // and then to 0, savedHp holds 60 and 0 and the count is 2, so death waits for two calls
        // of settle.
        if (info.hp <= 0) entry->valuesUntilDeath = entry->savedHp.size();
        // Skips the scene update at the end of the loop, which would show the loss before its blow
        // lands.
        continue;
      }
    } else if (property == P_MAXHP) {
      info.maxHp = clampedTo<int>(value);
    } else if (property == P_LEVEL) {
      info.level = clampedTo<std::uint16_t>(value);
      if (view) view->updateText(handle, info.level);
    }
    if (view) view->changeEntityAttr(handle, property, value);
  }
}

void CombatCache::showLife(const Entry& entry, int hp) {
  if (CombatModule* view = scene()) view->changeEntityAttr(entry.fighter.handle, P_HP, hp);
}

// A loss waits in drops for a blow that names this fighter; a gain is shown immediately.
void CombatCache::entityChangeHP(Handle handle, int delta) {
  Entry* entry = find(handle);
  if (!entry) return;
  if (delta < 0)
    entry->drops.push_back(delta);
  else
    doChangeHP(*entry, delta);
}

void CombatCache::entityShowFont(Handle handle, MapDefines::FightMark type, int num) {
  if (Entry* entry = find(handle)) entry->texts.push_back({type, num});
}

void CombatCache::doHurt(Handle handle) {
  const Entry* entry = find(handle);
  CombatModule* view = scene();
  if (entry && view) view->showEntityHurt(standOf(entry->fighter), entry->fighter.pos);
}

// Leaves the fighter marked as hurt. In showConsequences the idle state comes back through settle,
// either directly or when the drop's number ends.
void CombatCache::doShowFont(Entry& entry, HitText text) {
  entry.status = PASSIVITY_HURT_HP;
  if (CombatModule* view = scene())
    view->showEntityFont(standOf(entry.fighter), entry.fighter.pos, text.type, text.num);
}

void CombatCache::doChangeHP(Entry& entry, int delta) {
  const bool isDrop = delta < 0;
  entry.status = PASSIVITY_HURT_HP;
  // Paired with the decrement in onNumberEnd; buryUnnamed relies on it to leave the fighter in
  // place meanwhile.
  if (isDrop) ++entry.floatingDrops;
  // The model's own timer, because the fighter's node may be missing or go before the number has ended.
  scheduleOnce(CombatModule::HP_NUMBER_SECONDS,
               [this, handle = entry.fighter.handle, isDrop] { onNumberEnd(handle, isDrop); });
  if (CombatModule* view = scene()) view->changeEntityHP(standOf(entry.fighter), entry.fighter.pos, delta);
}

void CombatCache::onNumberEnd(Handle handle, bool isDrop) {
  Entry* entry = find(handle);
  if (!entry) return;
  if (isDrop) {
    --entry->floatingDrops;
    // May erase the entry, so it must not be used after this call.
    settle(*entry);
  } else {
    entry->status = NORMAL_STAND;
  }
  // The fighter may be the next attacker, whose hurt state was holding up the queue.
  doNextAttack();
}

/// Shows the next saved life value, and the death if it is due.
void CombatCache::settle(Entry& entry) {
  if (!entry.savedHp.empty()) {
    showLife(entry, entry.savedHp.front());
    entry.savedHp.pop_front();
    if (entry.valuesUntilDeath > 0) --entry.valuesUntilDeath;
  }
  if (entry.isDeleted && entry.valuesUntilDeath == 0)
    doEntityDie(entry.fighter.handle);
  else
    entry.status = NORMAL_STAND;
}

// The attack queue

void CombatCache::setEntityAttack(const Attack& attackInfo) {
  attacks_.push_back({attackInfo});
  onAttackTick(attackInfo.senderHandle, MAX_ATTACK_FREQUENCY);
  doNextAttack();
}

// Gives the attack being played if this fighter is its sender, otherwise null. Callbacks use it to
// ignore reports that come after the attack is over.
CombatCache::QueuedAttack* CombatCache::attackOf(Handle handle) {
  return isEntityFighting_ && attacks_.front().blow.senderHandle == handle ? &attacks_.front() : nullptr;
}

/// Does nothing while an attack is being played, or while the next attacker is not idle.
void CombatCache::doNextAttack() {
  while (!isEntityFighting_ && !attacks_.empty()) {
    // A copy, because the queue's element is popped before showConsequences reads the blow.
    const Attack blow = attacks_.front().blow;
    Entry* sender = find(blow.senderHandle);
    // The attack stays queued; onNumberEnd and callAttackEndBack try again later.
    if (sender && sender->status != NORMAL_STAND) break;
    if (sender && beginAttack(*sender, blow)) break;
    // Reached when the sender is gone or the scene cannot play the attack. In the second case the
    // results are still shown, just without the animation.
    attacks_.pop_front();
    if (sender) showConsequences(blow);
  }
  buryUnnamed();
}

/// False if the scene cannot play it.
bool CombatCache::beginAttack(Entry& sender, const Attack& blow) {
  CombatModule* view = scene();
  const Fighter& fighter = sender.fighter;
  if (!view || !view->standsAt(fighter.handle, standOf(fighter), fighter.pos)) return false;

  const int range = skillReader::getSkillRange(blow.skillId, blow.layer);
  // Only these two ranges send the attacker to its target. With other ranges, or when the target
  // is no longer there, it attacks from its own place.
  const bool goesThere = range == skillReader::SKILL_RANGE_NEAR || range == skillReader::SKILL_RANGE_NULL;
  const Fighter* target = getEntityInfoByHandeler(blow.targetHandle);
  // Set before the call, inside which the arrival may be reported.
  isEntityFighting_ = true;
  sender.status = INITIATIVE_ATTACK_ADVANCE;
  if (view->attackTarget({.stand = standOf(fighter),
                          .slot = fighter.pos,
                          .target = target && goesThere ? target->pos : CombatModule::IN_PLACE,
                          .isSkill = std::cmp_not_equal(blow.skillId, consts().commonSkillId)}))
    return true;
  // Undone so that doNextAttack can drop this attack and go on with the queue.
  isEntityFighting_ = false;
  sender.status = NORMAL_STAND;
  return false;
}

void CombatCache::callMoveEndBack(Handle handle) {
  if (!attackOf(handle)) return;
  const Attack blow = attacks_.front().blow;
  // The entry exists here, because removeEntity ends the attack together with its sender.
  find(handle)->status = INITIATIVE_ATTACK_MOVES;
  const auto onEffectEnd = [this, handle] {
    QueuedAttack* attack = attackOf(handle);
    // The exchange lets only the first report count, so the consequences are not shown twice.
    if (attack && !std::exchange(attack->effectEnd, true)) callAttackActionEndEvent(handle);
  };
  scene()->playEffect(blow, owned([this](Handle hit) { doHurt(hit); }), owned(onEffectEnd));
  scene()->showSkillName(blow.skillId, handle);
}

void CombatCache::setAttackActionBack(Handle handle) {
  QueuedAttack* attack = attackOf(handle);
  if (attack && !std::exchange(attack->attackEnd, true)) callAttackActionEndEvent(handle);
}

// Runs after each of the two end reports, in whichever order they come, and goes on only when both
// are in. Callers check attackOf first, so the front belongs to this handle.
void CombatCache::callAttackActionEndEvent(Handle handle) {
  const QueuedAttack attack = attacks_.front();
  if (!attack.attackEnd || !attack.effectEnd) return;
  scene()->backToQuondamPos(handle);
  find(handle)->status = INITIATIVE_ATTACK_RETURN;
  showConsequences(attack.blow);
}

void CombatCache::showConsequences(const Attack& blow) {
  for (const Handle handle : blow.hitHandleList) {
    // Looked up afresh for each hit, since settling an earlier one may have removed a fighter.
    Entry* entry = find(handle);
    if (!entry) continue;
    for (const HitText text : std::exchange(entry->texts, {})) doShowFont(*entry, text);
    // All waiting texts appear together, but a blow releases only one drop. With drops of -40 and
    // -60, the first blow shows -40 and the second -60. Without a drop there is no number to wait
    // for, so the next life value is shown at once.
    if (entry->drops.empty()) {
      settle(*entry);
    } else {
      doChangeHP(*entry, entry->drops.front());
      entry->drops.pop_front();
    }
  }
}

void CombatCache::callAttackEndBack(Handle handle) {
  if (attackOf(handle)) {
    Entry* sender = find(handle);
    // An attacker that is itself showing a hurt number stays marked, and onNumberEnd frees it
    // later.
    if (sender->status != PASSIVITY_HURT_HP) sender->status = NORMAL_STAND;
    attacks_.pop_front();
    isEntityFighting_ = false;
  }
  doNextAttack();
}

// Bullet comments

void CombatCache::addDanMuList(const std::vector<std::string>& texts) {
  int place = 0;
  // Of a longer list only the last 200 texts are taken; with 250, the first 50 are skipped.
  for (const std::string& text : std::span(texts).last(std::min(texts.size(), MAX_COMMENTS))) {
    danmuList_[++lastDanmuIndex_] = {text};
    if (danmuList_.size() > MAX_COMMENTS) danmuList_.erase(danmuList_.begin());
    showDanMu(lastDanmuIndex_, place++);
  }
}

/// Comments that start together do so half a second apart, by their `place`.
void CombatCache::showDanMu(int index, int place) {
  Comment& comment = danmuList_.at(index);
  CombatModule* view = scene();
  // Stays false if there is no scene or it refuses the text, so replayDanMu will try this comment
  // again. Place 3 starts at 0.01 + 1.5 = 1.51.
  comment.isShown = view && view->showDanMuText(index, comment.text, 0.01 + place * 0.5);
}

void CombatCache::setDanMuEnd(int index) {
  const auto comment = danmuList_.find(index);
  if (comment == danmuList_.end()) return;
  comment->second.isShown = false;
  // Replays once more than 90 percent of the kept comments have ended: with 200 kept, at the 181st
  // end; with 10, at the tenth.
  if (++danmuEndCount_ * 100 > std::ssize(danmuList_) * 90) replayDanMu();
}

void CombatCache::replayDanMu() {
  for (int place = 0; const auto& [index, comment] : danmuList_) {
    if (!comment.isShown) {
      // Each replayed comment takes back one counted end. The floor of 0 matters because comments
      // that were never shown are replayed too, without having been counted.
      danmuEndCount_ = std::max(danmuEndCount_ - 1, 0);
      showDanMu(index, place);
    }
    ++place;
  }
}

// lastDanmuIndex_ keeps counting, so a late end report for a cleared comment cannot match a new
// one.
void CombatCache::clearDanMuList() {
  danmuList_.clear();
  danmuEndCount_ = 0;
}

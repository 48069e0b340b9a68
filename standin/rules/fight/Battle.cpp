/*
 * Runs a fight on a clock of ticks and tells the players' clients what to show. A tick waits out
 * the pause after the last blow, lets the next living fighter in the order strike, or begins a
 * round once the order is empty. Wounds count at once, while healing and buffs are kept in a list
 * until the blow has landed on the screen. The gauges are worked out from the same pauses that
 * space the blows, so both have to change together. Messages go to each player present; fighters
 * without one choose their skills by themselves.
 */
#include "rules/fight/Battle.h"

#include "Rules.h"
#include "app/gamedefine/server/SkillDef.h"
#include "config/Buffs.h"
#include "config/Consts.h"
#include "config/Skills.h"
#include "schema/binary/skill.h"

namespace standin {
namespace {

constexpr int FULL_GAUGE = 10000;
constexpr int CRITICAL_PERCENT = 170, PARRY_PERCENT = 50;
/// The slots in the order in which fighters take them: the front row and then the back row, in which nobody
/// hides another on the screen.
constexpr int SLOTS_BY_PREFERENCE[] = {2, 1, 3, 8, 7, 9, 4, 6, 5};

// How long the client's CombatPlayback.cpp takes, in ticks. If it took longer, it would fall behind with each
// blow, and a long fight would be cut off. The breath after a blow is left out at double speed.
constexpr int FADE_IN = 6, COMMON_BLOW = 11, SKILL_BLOW = 15, BREATH = 4, LANDING = 10;
constexpr int ROUND_BREAK = 10;  // before the first blow of a round

// Throws for a skill without a row. strike calls this first, and so can use the row later without
// a check.
const Skill::Layer& layerOf(const Combatant::Art& art) {
  const Skill* skill = skillReader::getSkillConfig(art.skillId);
  if (!skill) throw pv::Error("there is no skill " + std::to_string(art.skillId));
  return skill->layer(art.layer);
}

// A negative power heals and a power of 0 brings only the layer's buff; both go to the striker's
// own side.
bool isForOneself(const Skill::Layer& layer) { return layer.power <= 0; }

int breathAt(int multiple) { return multiple == 1 ? BREATH : 0; }

ServerUseSkillResult coolDownOf(int skillId, int readyRound) {
  return {static_cast<std::uint32_t>(skillId), static_cast<std::uint16_t>(readyRound)};
}

int forceCostOf(const Skill::Layer& layer) {
  int cost = 0;
  for (const Cond& condition : layer.spellConds)
    if (condition.cond == number(ESkillRleConsumeType::srConsumeMP)) cost += condition.value;
  return cost;
}

}  // namespace

Battle::Battle(Role& role, const std::vector<Combatant>& own, const std::vector<Combatant>& foes)
    : server_(role.server()), players_{&role}, pause_(FADE_IN) {
  addSide(own, /*isFoe=*/false);
  addSide(foes, /*isFoe=*/true);
  // It is the same for all, or their heads would overtake each other on the way. In the first round the last
  // head starts at the far end. The client multiplies it.
  const int turns = static_cast<int>(fighters_.size()) - 1;
  // The last of n fighters waits for the break and n - 1 blows, so both sides must have been
  // added. Two fighters at single speed give 10 + (11 + 4) = 25 ticks and 10000 / 25 = 400 points
  // a tick; at double speed it is 21 ticks and 10000 / 42 = 238.
  const int wait = ROUND_BREAK + turns * (COMMON_BLOW + breathAt(multiple()));
  gaugeSpeed_ = FULL_GAUGE / (wait * multiple());
}

// The fallen keep their slots, so a latecomer is not put where one of them stood.
std::vector<int> Battle::freeSlots(bool isFoe) const {
  std::vector<int> slots(std::begin(SLOTS_BY_PREFERENCE), std::end(SLOTS_BY_PREFERENCE));
  for (const Fighter& fighter : fighters_)
    if (fighter.isFoe == isFoe) std::erase(slots, fighter.slot);
  return slots;
}

// Works in two passes, so that a fighter without a slot takes none that a later one asks for. If
// three ask for 2, 2 and 0 on an empty side, the first gets 2, and the others get 1 and 3.
void Battle::addSide(const std::vector<Combatant>& side, bool isFoe) {
  std::vector<int> free = freeSlots(isFoe);
  const std::size_t room = free.size();
  std::vector<Fighter> joining;
  for (const Combatant& combatant : side) {
    // Keeps the second pass from running out of free slots, where free.front() would have nothing
    // to give.
    if (joining.size() == room) break;
    Fighter& fighter = joining.emplace_back(Fighter{combatant, server_.world.newId(), isFoe});
    if (std::erase(free, fighter.slot) == 0) fighter.slot = 0;
  }
  for (Fighter& fighter : joining) {
    if (fighter.slot == 0) fighter.slot = free.front();
    std::erase(free, fighter.slot);
    fighters_.push_back(fighter);
  }
}

ServerEntityAppear Battle::appearanceOf(const Fighter& fighter, const Role& viewer) const {
  ServerEntityAppear seen{.entityType = number(EEntityType::enTurnBaseMonster),
                          .handle = fighter.handle,
                          .entityId = fighter.entityId,
                          .modelId = static_cast<std::uint32_t>(fighter.modelId),
                          .entityName = fighter.name,
                          .level = static_cast<std::uint16_t>(fighter.level),
                          .standPoint = viewer.actor.standPoint + fighter.isFoe,
                          .posIdx = static_cast<std::uint8_t>(fighter.slot),
                          .hp = fighter.hp,
                          .maxHp = fighter.maxHp,
                          .mp = fighter.mp,
                          .maxMp = fighter.maxMp,
                          .attackSpeed = gaugeSpeed_};
  if (!fighter.looks) return seen;
  seen.isCloneActor = true;
  seen.hair = fighter.looks->hair;
  seen.weapon = fighter.looks->weapon;
  seen.clothes = fighter.looks->clothes;
  seen.mouth = fighter.looks->mouth;
  seen.eyes = fighter.looks->eyes;
  return seen;
}

void Battle::introduce(const Role& player) const {
  for (const Fighter& fighter : fighters_)
    if (fighter.isAlive()) player.send(appearanceOf(fighter, player));
  // Before the first round there has been no blow, and so there are no buffs, cooldowns or turns
  // to tell.
  if (round_ == 0) return;
  player.send(turns());
  for (const Fighter& fighter : fighters_) {
    if (!fighter.isAlive()) continue;
    for (const auto& [buffId, rounds] : fighter.buffRounds) player.send(buffOf(fighter, buffId));
  }
  for (const auto& [skillId, round] : find(player).readyRound)
    if (round > round_ && skillId != consts().commonSkillId) player.send(coolDownOf(skillId, round));
}

void Battle::admit(Role& player) { players_.push_back(&player); }

void Battle::dismiss(const Role& player) { std::erase(players_, &player); }

bool Battle::hasRoomFor(const Role& role) const {
  const auto fighter = std::ranges::find(fighters_, role.id(), &Fighter::entityId);
  // A role that already fights by itself needs no new slot, but it must be alive for its player to
  // take over.
  return fighter == fighters_.end() ? !freeSlots(/*isFoe=*/false).empty() : fighter->isAlive();
}

void Battle::reinforce(const Combatant& fighter) {
  // Ask hasRoomFor first: on a full side nobody is added, and back() below would be an earlier
  // fighter. The newcomer strikes from the next round on, since only beginRound fills the order.
  addSide({fighter}, /*isFoe=*/false);
  for (const Role* player : players_) player->send(appearanceOf(fighters_.back(), *player));
}

void Battle::show(pv::RecordRef message) const {
  for (const Role* player : players_) player->send(message);
}

Role* Battle::playerOf(const Fighter& fighter) const {
  const auto player = std::ranges::find(players_, fighter.entityId, &Role::id);
  return player == players_.end() ? nullptr : *player;
}

// Needs at least one player. When the first one leaves, the next in the list sets the speed.
int Battle::multiple() const { return players_.front()->state<FightControls>().multiple; }

bool Battle::stands(bool isFoe) const {
  return std::ranges::any_of(fighters_,
                             [=](const Fighter& one) { return one.isFoe == isFoe && one.isAlive(); });
}

const Battle::Fighter& Battle::find(const Role& player) const {
  // The role must be among the fighters, as the result is not compared with the end.
  return *std::ranges::find(fighters_, player.id(), &Fighter::entityId);
}

std::optional<FightOutcome> Battle::outcome() const {
  if (!stands(/*isFoe=*/false)) return FightOutcome::lost;
  if (!stands(/*isFoe=*/true)) return FightOutcome::won;
  return std::nullopt;
}

std::vector<int> Battle::kills() const {
  std::vector<int> rows;
  for (const Fighter& fighter : fighters_)
    if (fighter.isFoe && !fighter.isAlive()) rows.push_back(static_cast<int>(fighter.entityId));
  return rows;
}

// Rounds and turns

void Battle::tick() {
  // Stands before the return below, so that the aftermath of the deciding blow is still shown. The
  // counter runs on below 0, and so it fires once for each blow.
  if (--ticksUntilLanding_ == 0) showAftermath();
  if (--pause_ > 0 || isDecided()) return;
  while (!order_.empty() && !order_.front()->isAlive()) order_.pop_front();
  if (order_.empty()) return beginRound();
  Fighter& striker = *order_.front();
  order_.pop_front();
  strike(striker);
}

void Battle::beginRound() {
  for (Fighter& fighter : fighters_)
    if (fighter.isAlive()) order_.push_back(&fighter);
  // The speed is negated to put the fastest first. Among equals the players' side leads, and then
  // the lower slot, so the order is the same each time.
  std::ranges::sort(order_, {}, [](const Fighter* fighter) {
    return std::tuple(-fighter->attackSpeed, fighter->isFoe, fighter->slot);
  });
  ++round_;
  // Set before turns() is sent, which starts its reckoning from this pause.
  pause_ = ROUND_BREAK;
  show(turns());
  for (Fighter& fighter : fighters_) {
    for (auto& [buffId, rounds] : fighter.buffRounds) {
      // A buff of 2 rounds that lands in round 1 is shown with 1 left when round 2 begins, and is
      // deleted when round 3 begins.
      --rounds;
      showBuff(fighter, buffId);
    }
    // Erased only after the loop: showBuff still looks up the entry to tell the client that it
    // ended, and erasing inside would break the iteration.
    std::erase_if(fighter.buffRounds, [](const auto& buff) { return buff.second <= 0; });
  }
}

ServerSendTurnBaseRound Battle::turns() const {
  ServerSendTurnBaseRound message{.round = static_cast<std::uint16_t>(round_)};
  // Each fighter's gauge lacks what it will gain while he waits. At 400 points a tick and single
  // speed, a wait of 10 ticks shows 10000 - 4000 = 6000. The floor of 0 is for waits longer than
  // the speed was made for, as after a reinforcement.
  int wait = pause_;
  for (const Fighter* fighter : order_) {
    message.entityInfoList.push_back(
        {fighter->handle, std::max(0, FULL_GAUGE - wait * gaugeSpeed_ * multiple())});
    // Takes each blow for a common one, since the skill is chosen only when the fighter strikes.
    wait += COMMON_BLOW + breathAt(multiple());
  }
  for (const Fighter& fighter : fighters_)
    if (fighter.isAlive() && std::ranges::count(order_, &fighter) == 0)
      message.entityInfoList.push_back({fighter.handle, FULL_GAUGE});
  return message;
}

// A blow

Combatant::Art Battle::chooseArt(const Fighter& striker) const {
  Role* const player = playerOf(striker);
  // A fighter without a player gets the default controls, and so chooses automatically.
  const FightControls controls = player ? player->state<FightControls>() : FightControls();
  // The order of the skills is their priority: the first that is ready, affordable and wanted is
  // used. Under manual control only the chosen skill will do, even healing at full life; if it
  // cannot be used now, the common attack takes its place.
  for (const Combatant::Art& art : striker.skills) {
    const auto ready = striker.readyRound.find(art.skillId);
    if (ready != striker.readyRound.end() && ready->second > round_) continue;
    if (forceCostOf(layerOf(art)) > striker.mp) continue;
    const bool isNeeded =
        layerOf(art).power >= 0 || striker.hp < striker.maxHp / 2;  // healing is for the weak
    if (controls.isManual ? art.skillId == controls.skillId : isNeeded) return art;
  }
  return {consts().commonSkillId};
}

/// A near blow finds only the foremost row.
Battle::Fighter& Battle::chooseTarget(Fighter& striker, const Combatant::Art& art) {
  if (isForOneself(layerOf(art))) return striker;
  // Never empty at the pick, because tick lets nobody strike once a side has fallen.
  std::vector<Fighter*> foes;
  for (Fighter& fighter : fighters_)
    if (fighter.isAlive() && fighter.isFoe != striker.isFoe) foes.push_back(&fighter);
  if (layerOf(art).range != skillReader::SKILL_RANGE_FAR) {
    // Slots 1 to 3 make row 0, 4 to 6 row 1, and 7 to 9 row 2: slot 5 gives (5 - 1) / 3 = 1.
    const auto rowOf = [](const Fighter* fighter) { return (fighter->slot - 1) / 3; };
    const int front = rowOf(std::ranges::min(foes, {}, rowOf));
    std::erase_if(foes, [&](const Fighter* foe) { return rowOf(foe) != front; });
  }
  return *server_.dice.pick(foes);
}

void Battle::strike(Fighter& striker) {
  const Combatant::Art art = chooseArt(striker);
  const Skill::Layer& layer = layerOf(art);
  const Fighter& target = chooseTarget(striker, art);
  const std::set<int> cells = struckCells(ESkillRangeType{layer.rangeType}, target.slot, layer.absXorY);
  const auto skillId = static_cast<std::uint32_t>(art.skillId);
  ServerOtherUseSkillResult blow{.senderHandle = striker.handle,
                                 .targetHandle = target.handle,
                                 .skillId = skillId,
                                 .level = static_cast<std::uint16_t>(art.level),
                                 .layer = static_cast<std::uint16_t>(art.layer)};
  std::vector<Fighter*> struck;
  for (Fighter& fighter : fighters_) {
    if (!fighter.isAlive() || fighter.isFoe != target.isFoe || !cells.contains(fighter.slot)) continue;
    struck.push_back(&fighter);
    blow.hitHandleList.push_back(fighter.handle);
  }
  // Sent before the loop below, whose dodges, parries and wounds are messages of their own and
  // belong to this blow.
  show(blow);

  const int force = striker.attack * skillReader::getSkillConfig(skillId)->blow(art.level, art.layer) / 100;
  for (Fighter* fighter : struck) {
    // Whoever dodges is spared the buff as well. One who is killed still gets an entry, which
    // showAftermath skips.
    if (layer.power > 0 && !wound(striker, *fighter, force)) continue;
    aftermath_.push_back({fighter, layer.power < 0 ? force : 0, layer.buff, layer.buffRounds});
  }

  const bool isCommon = art.skillId == consts().commonSkillId;
  // With a cd of 2, a skill used in round 3 is ready in round 3 + 2 + 1 = 6, and so rests for
  // rounds 4 and 5.
  const int readyRound = round_ + layer.cd + 1;
  striker.readyRound[art.skillId] = readyRound;
  if (const Role* player = playerOf(striker); player && !isCommon)
    player->send(coolDownOf(art.skillId, readyRound));
  if (const int cost = forceCostOf(layer); cost > 0) {
    striker.mp -= cost;
    showProperty(striker, PropertyIndex::P_MP, striker.mp);
  }
  ticksUntilLanding_ = LANDING;
  // Even the shortest pause, 11 ticks, is longer than LANDING. Otherwise the next blow would reset
  // the counter before this one's aftermath was shown.
  pause_ = (isCommon ? COMMON_BLOW : SKILL_BLOW) + breathAt(multiple());
}

bool Battle::wound(const Fighter& striker, Fighter& victim, int force) {
  Dice& dice = server_.dice;
  // Rates are in hundredths of a percent. A dodge rate of 600 against a hit rate of exactly
  // SURE_HIT gives 6 percent, and each point of hit rate above that takes one away.
  if (dice.percent((victim.dodgeRate - (striker.hitRate - Combatant::SURE_HIT)) / 100.0)) {
    show(ServerDoDge{.handle = victim.handle, .flag = 1});
    return false;
  }

  int percent = dice.between(90, 110);
  for (const auto& [buffId, rounds] : victim.buffRounds)
    if (const BuffRow* buff = buffsReader::getBuffsConfig(buffId)) percent += buff->damageTaken;
  const bool isCritical = dice.percent((striker.critRate - victim.critGuard) / 100.0);
  // A critical hit cannot be parried, so only one of the two factors below applies.
  const bool isParried = !isCritical && dice.percent(victim.parryRate / 100.0);
  if (isCritical) percent = percent * CRITICAL_PERCENT / 100;
  if (isParried) percent = percent * PARRY_PERCENT / 100;
  // The higher the defence is against the force, the less comes through: 300 against 100 lets 300
  // / 400 = 0.75 pass, which is 225 at 100 percent, before relief. The inner 1 prevents a division
  // by zero, and the outer one makes each hit cost some life.
  const double through = static_cast<double>(force) / std::max(force + victim.defence, 1);
  const int damage = std::max(static_cast<int>(force * through * percent / 100) - victim.relief, 1);

  victim.hp = std::max(victim.hp - damage, 0);
  if (isParried) show(ServerResist{.targetHandle = victim.handle, .rate = PARRY_PERCENT});
  if (isCritical) show(ServerCriticalAttack{.targetHandle = victim.handle, .hp = damage});
  showLife(victim, isCritical ? 0 : -damage);  // a critical hit's text has the number
  if (!victim.isAlive()) show(ServerEntityDisappear{victim.handle, number(EEntityType::enTurnBaseMonster)});
  return true;
}

void Battle::showAftermath() {
  // The list is emptied as it is taken, so nothing is applied twice. Its pointers hold because a
  // deque does not move its elements when one is added at the end.
  for (const auto& [target, healing, buffId, rounds] : std::exchange(aftermath_, {})) {
    if (!target->isAlive()) continue;
    if (const int gain = std::min(healing, target->maxHp - target->hp); gain > 0) {
      target->hp += gain;
      showLife(*target, gain);
    }
    if (buffId == 0 || rounds <= 0) continue;
    // A buff that is still running starts over with the new number of rounds; they do not add up.
    target->buffRounds[buffId] = rounds;
    // Stays set after the buff has ended, since dropBuffs must also reach fighters whose buffs
    // have run out.
    target->hasHadBuff = true;
    showBuff(*target, buffId);
  }
}

/// Shows a fighter's life. A change of 0 floats no number.
void Battle::showLife(const Fighter& fighter, int change) const {
  if (change != 0) show(ServerSendHpChange{fighter.handle, change});
  showProperty(fighter, PropertyIndex::P_HP, fighter.hp);
}

void Battle::showProperty(const Fighter& fighter, PropertyIndex id, int value) const {
  show(ServerEntityPropertyChange{fighter.handle, {{static_cast<std::uint16_t>(id), value}}});
}

/// A fighter has each buff once at most, so the buff's id serves as its handle.
ServerAddBuff Battle::buffOf(const Fighter& bearer, int buffId) {
  const auto id = static_cast<std::uint32_t>(buffId);
  const auto rounds = static_cast<std::uint32_t>(bearer.buffRounds.at(buffId));
  return {bearer.handle, {id, id, rounds, /*isRoundBuff=*/true}};
}

void Battle::showBuff(const Fighter& bearer, int buffId) const {
  if (bearer.buffRounds.at(buffId) > 0)
    show(buffOf(bearer, buffId));
  else
    show(ServerDeleteBuff{bearer.handle, static_cast<std::uint32_t>(buffId)});
}

void Battle::dropBuffs(const Role& viewer) const {
  for (const Fighter& fighter : fighters_)
    if (fighter.hasHadBuff) viewer.send(ServerInitBuff{fighter.handle});
}

}  // namespace standin

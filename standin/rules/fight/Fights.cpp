// Into a fight and out of it, the buttons of its panel, and the revival after a defeat.
#include "rules/fight/Fights.h"

#include "Rules.h"
#include "app/gamedefine/server/RuleDef.h"
#include "app/gamedefine/server/SystemParamDef.h"
#include "config/Drops.h"
#include "config/Monsters.h"
#include "config/Scenes.h"
#include "rules/Skills.h"
#include "rules/fight/Battle.h"
#include "rules/friends/Friends.h"
#include "rules/scene/Stage.h"
#include "schema/binary/turnbase.h"

namespace standin {
namespace {

constexpr int FIGHT_SECONDS = 300;
constexpr int PATIENCE_TICKS = 80;        // for the client to play the last blow and ask for the way back
constexpr int BASE_RATE = 600;            // of critical hits, dodges and parries
constexpr int EXPERIENCE_PER_LEVEL = 15;  // of a monster

struct Fight {
  Battle battle;
  FightPlan plan;
  std::int64_t beganBy = 0;             // whose life is at stake
  std::set<std::int64_t> helpers = {};  // friends who stand by while their roles lend a hand
  Timers::Id timer = 0;
  int ticks = 0, ticksSinceDecision = 0;
};

/// All players of a battle share the fight.
struct Fighting {
  std::shared_ptr<Fight> fight;
};

struct Defeat {
  bool awaitsRevival = false;
  SAVED(Defeat, awaitsRevival);
};

Combatant combatantOf(Role& role) {
  const ServerCreateMainActor& actor = role.actor;
  Combatant self{.entityId = role.id(),
                 .name = role.name(),
                 .modelId = static_cast<int>(actor.modelId),
                 .level = actor.level,
                 .hp = actor.hp,
                 .maxHp = actor.maxHp,
                 .mp = actor.mp,
                 .maxMp = actor.maxMp,
                 .attack = std::max(actor.outAttack, actor.inAttack),  // it strikes with the stronger one
                 .defence = actor.outDefence + actor.inDefence,
                 .attackSpeed = actor.attackSpeed,
                 .critRate = actor.critRate,
                 .dodgeRate = actor.dodgeRate,
                 .parryRate = actor.resistRate,
                 .hitRate = actor.hitRate,
                 .critGuard = actor.defCritRate,
                 .relief = actor.damageDerate,
                 .looks = {{actor.hair, actor.weapon, actor.clothes, actor.mouth, actor.eyes}}};
  const std::vector<int> mounted = mountedSkills(role);
  for (const int skillId : std::span(mounted).first(ACTIVE_SKILL_SLOTS))
    if (const KnownSkill* skill = findSkill(role, skillId))
      self.skills.push_back({skillId, skill->level, skill->layer});
  return self;
}

Combatant combatantOf(int monsterId) {
  const MonsterRow* row = monstersReader::getMonstersConfig(monsterId);
  require(row && row->hp > 0, "对手不见了");
  Combatant monster{.entityId = row->id,
                    .name = row->name,
                    .modelId = row->modelId,
                    .level = row->level,
                    .hp = row->hp,
                    .maxHp = row->hp,
                    .attack = row->attack,
                    .defence = 3 * row->level,
                    .attackSpeed = row->attackSpeed,
                    .critRate = BASE_RATE,
                    .dodgeRate = BASE_RATE,
                    .parryRate = BASE_RATE};
  for (const int skillId : row->skills) monster.skills.push_back({skillId});
  return monster;
}

void rest(Combatant& fighter) {
  fighter.hp = fighter.maxHp;
  fighter.mp = fighter.maxMp;
}

/// A friend fights in full health, and it costs him nothing.
Combatant helperOf(Role& role) {
  Combatant fighter = combatantOf(role);
  rest(fighter);
  return fighter;
}

/// Returns the friend's id, if there is one.
std::set<std::int64_t> callHelper(Role& role, std::vector<Combatant>& side) {
  Role* const helper = findHelper(role);
  if (!helper) return {};
  side.push_back(helperOf(*helper));
  role.tip(helper->name() + "来为你助阵");
  if (!isFighting(*helper)) helper->tip("你在为" + role.name() + "助阵，点同一对手便能上场");
  return {helper->id()};
}

/// Who spars holds his own against those who face him, the companions among them: he has the life of all, or
/// the share that his row names, but only a part of their attack, which shrinks as they grow in number. They
/// fall one by one and he does not, so that good friends would be a burden otherwise. Those who are not above
/// the level of his row are taught more gently.
void matchPupils(Combatant& master, const std::vector<Combatant>& pupils, int level) {
  const int leastLevel = std::exchange(master.level, std::max(master.level, level));
  if (pupils.front().level <= leastLevel) return;
  const int share = monstersReader::getMonstersConfig(master.entityId)->lifeShare;
  int life = 0, attack = 0;
  for (const Combatant& each : pupils) {
    life += each.maxHp;
    attack += each.attack;
  }
  master.hp = master.maxHp = std::max(master.maxHp, life * share / 100);
  master.attack = std::max(master.attack, (attack + pupils.front().attack) / 3);
  master.defence = std::max(master.defence, pupils.front().defence);
}

void sendControls(Role& role) {
  const auto& fight = role.session<Fighting>().fight;
  if (!fight) return;
  const FightControls& controls = role.state<FightControls>();
  const auto passed = static_cast<std::uint32_t>(fight->ticks * Battle::TICK);
  role.send(
      ServerSendTurnBaseInfo{.fbtime = FIGHT_SECONDS,
                             .fbgametime = FIGHT_SECONDS - std::min<std::uint32_t>(passed, FIGHT_SECONDS),
                             .useSkillStatus = controls.isManual,
                             .curUseSkillId = static_cast<std::uint32_t>(controls.skillId),
                             .multiple = static_cast<std::uint8_t>(fight->battle.multiple())});
}

void giveExperience(Role& role, std::int64_t amount, const std::string& reason) {
  announceLevelUp(role, amount);
  give(role, {experience(amount)});
  role.tip(reason + "，获得" + std::to_string(amount) + "经验");
}

std::int64_t experienceOf(const FightWon& fight) {
  std::int64_t sum = 0;
  for (const int monsterId : fight.monsterIds)
    sum += monstersReader::getMonstersConfig(monsterId)->level * EXPERIENCE_PER_LEVEL;
  return sum;
}

void reward(Role& role, const FightWon& fight) {
  Stage& stage = stageOf(role);
  for (const int monsterId : fight.monsterIds)
    for (const Cost& award : scriptdrops::awardsOf(monstersReader::getMonstersConfig(monsterId)->dropId))
      stage.drop(award, positionOf(role), role);
  giveExperience(role, experienceOf(fight), "战斗胜利");
  role.notify(fight);
}

void thankHelpers(const Role& role, const std::set<std::int64_t>& helpers, const FightWon& fight) {
  for (const std::int64_t id : helpers) {
    Role* const helper = role.world().findRole(id);
    if (!helper || !helper->isOnline()) continue;
    giveExperience(*helper, experienceOf(fight) / 2, role.name() + "得胜，有你一份");
    helper->notify(FightHelped{fight});
  }
}

std::shared_ptr<Fight> stepOut(Role& role) {
  auto fight = std::exchange(role.session<Fighting>().fight, nullptr);
  fight->battle.dismiss(role);
  if (fight->battle.players().empty()) role.server().cancel(fight->timer);
  return fight;
}

/// Brings the role back to where it was, with what it has won or lost. An undecided fight counts as a
/// retreat.
FightEnded bringBack(Role& role) {
  const auto fight = stepOut(role);
  const FightPlan& plan = fight->plan;
  const FightEnded end{.outcome = fight->battle.outcome().value_or(FightOutcome::retreated),
                       .npcId = plan.npcId,
                       .kills = fight->battle.kills()};
  fight->battle.dropBuffs(role);
  role.send(role.place);

  // The beaten keep their last breath, so that they can walk even if they never ask to be revived.
  const Combatant& self = fight->battle.fighterOf(role);
  const bool isAtStake = !plan.isSparring && role.id() == fight->beganBy;
  if (isAtStake)
    setProperties(role, {{PropertyIndex::P_HP, std::clamp(self.hp, 1, role.actor.maxHp)},
                         {PropertyIndex::P_MP, std::min(self.mp, role.actor.maxMp)}});
  const bool mustRevive = end.outcome == FightOutcome::lost && isAtStake;
  role.state<Defeat>().awaitsRevival = mustRevive;
  if (end.outcome != FightOutcome::retreated)
    role.send(
        ServerSendTurnBaseResult{.result = end.outcome == FightOutcome::won, .needShowPanel = mustRevive});
  if (end.outcome == FightOutcome::lost && !mustRevive) role.tip("输了，好在没受伤。穿齐装备、带上侠客再来");
  if (end.outcome == FightOutcome::won) reward(role, {end.npcId, end.kills});
  return end;
}

/// All are back before the hooks of the first one lead them on, say to the next floor.
void endFight(const Fight& fight, const std::vector<Role*>& players) {
  std::vector<FightEnded> ends;
  std::ranges::transform(players, std::back_inserter(ends), [](Role* player) { return bringBack(*player); });
  const FightEnded& first = ends.front();
  if (first.outcome == FightOutcome::won)
    thankHelpers(*players.front(), fight.helpers, {first.npcId, first.kills});
  for (std::size_t i = 0; i < players.size(); ++i) {
    if (fight.plan.onEnd) fight.plan.onEnd(*players[i], ends[i]);
    players[i]->notify(ends[i]);
  }
}

/// The others fight on beside the role, which goes on by itself.
void goOnWithout(const Role& role, Fight& fight) {
  fight.helpers.insert(role.id());
  for (Role* other : fight.battle.players()) {
    other->tip(role.name() + "先走一步，影子留下陪你");
    sendControls(*other);  // the speed may be another's now
  }
}

/// The first one to leave a decided fight ends it for all.
void leaveFight(Role& role) {
  const auto fight = role.session<Fighting>().fight;
  if (fight->battle.isDecided()) return endFight(*fight, std::vector(fight->battle.players()));
  endFight(*fight, {&role});
  goOnWithout(role, *fight);
}

void tick(Fight& fight) {
  fight.battle.tick();
  const std::vector<Role*> players = fight.battle.players();
  if (fight.battle.isDecided()) {
    if (++fight.ticksSinceDecision > PATIENCE_TICKS) endFight(fight, players);
  } else if (++fight.ticks * Battle::TICK >= FIGHT_SECONDS) {
    for (const Role* player : players) player->tip("久战不下，各自罢手");
    endFight(fight, players);
  }
}

/// Puts the player into the fight's scene, and shows him how it stands.
void enterFight(Role& role, const std::shared_ptr<Fight>& fight) {
  role.notify(FightBegins{});
  role.session<Fighting>().fight = fight;
  ServerActorEnterScene scene = role.place;
  scene.isFightScene = 1;
  scene.fubenId = TURNBASE_FUBEN_ID;
  role.send(scene);
  fight->battle.introduce(role);
  sendControls(role);
}

/// Lessons are for one alone.
bool mayBeHelped(const FightPlan& plan) {
  const NpcRow* npc = scenesReader::findNpcInfo(plan.npcId);
  return !npc || !npc->hasType(NPC_TYPE_TUTOR);
}

/// Null unless a friend fights that foe, and the role can still take part.
std::shared_ptr<Fight> fightOfFriend(Role& role, std::int64_t handle) {
  if (role.actor.hp <= 0) return nullptr;
  for (Role* other : role.neighbours()) {
    const auto& fight = other->session<Fighting>().fight;
    if (fight && fight->plan.handle == handle && mayBeHelped(fight->plan) && !fight->battle.isDecided() &&
        fight->battle.hasRoomFor(role) && areFriends(role.world(), role.id(), other->id()))
      return fight;
  }
  return nullptr;
}

/// The player takes over from his role, which lends a hand already, or comes as a reinforcement.
void stepIn(Role& role, const std::shared_ptr<Fight>& fight) {
  for (const Role* other : fight->battle.players()) other->tip(role.name() + "亲自上场，与你并肩作战");
  if (fight->helpers.erase(role.id()) == 0) fight->battle.reinforce(helperOf(role));
  fight->battle.admit(role);
  enterFight(role, fight);
}

void challenge(Role& role, const ClientReqEnterTurnBase& ask) {
  if (isFighting(role)) return;  // a second tap
  const ServerEntityAppear* entity = stageOf(role).findEntity(ask.handle);
  require(entity, "对方走开了");
  const bool isMonster = entity->entityType == EEntityType::enMonster;
  const NpcRow* npc =
      entity->entityType == EEntityType::enNpc ? scenesReader::findNpcInfo(entity->entityId) : nullptr;
  require(isMonster || (npc && !npc->fighters.empty()), "对方无意应战");
  if (const auto fight = fightOfFriend(role, ask.handle)) return stepIn(role, fight);
  const auto removeBeaten = [handle = ask.handle, stays = npc && !npc->dynamic](Role& self,
                                                                                const FightEnded& end) {
    if (end.outcome != FightOutcome::won) return;
    if (self.place.fubenId != 0)
      stageOf(self).remove(handle);
    else if (!stays)
      stageOf(self).removeBeaten(handle);
  };
  if (isMonster)
    return startFight(
        role,
        {.monsterIds = {static_cast<int>(entity->entityId)}, .handle = ask.handle, .onEnd = removeBeaten});
  startFight(role, {.monsterIds = npc->fighters,
                    .npcId = npc->id,
                    .handle = ask.handle,
                    .isSparring = npc->hasType(NPC_TYPE_COMPARE),
                    .onEnd = removeBeaten});
}

void retreat(Role& role, const ClientReqRetreat&) {
  if (isFighting(role))
    leaveFight(role);
  else
    role.send(role.place);  // the client has missed the way back
}

void chooseMode(Role& role, const ClientReqChangeUseSkillStatus& ask) {
  role.state<FightControls>().isManual = ask.useSkillStatus != 0;
  sendControls(role);
}

/// Who has begun a fight sets its speed for all.
void chooseMultiple(Role& role, const ClientReqChangeMultiple& ask) {
  const std::vector<Role*> players =
      isFighting(role) ? role.session<Fighting>().fight->battle.players() : std::vector{&role};
  if (players.front() != &role) return role.tip("快慢由" + players.front()->name() + "定");
  role.state<FightControls>().multiple = std::clamp<int>(ask.multiple, 1, 2);
  for (Role* player : players) sendControls(*player);
}

/// A skill that the role cannot use leaves it the common attack.
void chooseSkill(Role& role, const ClientReqChangeUseSkill& ask) {
  role.state<FightControls>().skillId = static_cast<int>(ask.skillId);
}

void switchComments(Role& role, const ClientReqSendDanmaku& ask) {
  if (ask.closeOrOpen != 0 && isFighting(role))
    role.send(ServerRspSendDanmaku{
        {"前排围观", "好俊的身手！", "先打前排，再打后排", "这一招我也想学", "撑住，我去叫人"}});
}

void recover(Role& role, ReviveKind kind) {
  role.state<Defeat>().awaitsRevival = false;
  const ServerCreateMainActor& actor = role.actor;
  const bool isPaid = kind == ReviveKind::coins || kind == ReviveKind::ingots;
  setProperties(role, {{PropertyIndex::P_HP, isPaid ? actor.maxHp : std::max(actor.hp, actor.maxHp / 2)},
                       {PropertyIndex::P_MP, kind == ReviveKind::ingots ? actor.maxMp : actor.mp}});
}

ServerRetRelive revive(Role& role, const ClientReqRelive& ask) {
  constexpr ServerRetRelive REVIVED{.result = 1}, NOT_BEATEN{.result = 0};
  require(role.state<Defeat>().awaitsRevival && !isFighting(role), NOT_BEATEN);
  const ReviveKind kind{ask.type};
  if (kind == ReviveKind::coins) take(role, {coins(REVIVAL_COINS)});
  if (kind == ReviveKind::ingots) take(role, {ingots(REVIVAL_INGOTS)});
  recover(role, kind);
  return REVIVED;
}

/// The client may still be playing the last blow of a fight that is decided.
void leaveWithTheGame(Role& role, const RoleLeft&) {
  if (!isFighting(role)) return;
  if (role.session<Fighting>().fight->battle.isDecided()) return leaveFight(role);
  const auto fight = stepOut(role);
  goOnWithout(role, *fight);
}

/// The defeat window promises a free revival to those who wait.
void reviveTheAbsent(Role& role) {
  if (role.state<Defeat>().awaitsRevival) recover(role, ReviveKind::free);
}

}  // namespace

bool isFighting(Role& role) { return role.session<Fighting>().fight != nullptr; }

Role* findHelper(Role& role) {
  constexpr double NEAR = 6;  // tiles
  const Terrain& terrain = stageOf(role).terrain;
  const auto distanceTo = [&](const Role* other) {
    return role.instance != 0
               ? 0
               : tilesBetween(terrain.tileOf(positionOf(role)), terrain.tileOf(positionOf(*other)));
  };
  std::vector<Role*> friends = role.neighbours();
  std::erase_if(friends, [&](const Role* other) {
    return !areFriends(role.world(), role.id(), other->id()) || other->actor.hp <= 0 ||
           distanceTo(other) > NEAR;
  });
  return friends.empty() ? nullptr : std::ranges::min(friends, {}, distanceTo);
}

void startFight(Role& role, FightPlan plan) {
  require(role.isOnline() && !isFighting(role), "正在战斗中");
  require(role.actor.hp > 0, "身受重伤，无法战斗");
  require(!plan.monsterIds.empty(), "对手不见了");
  std::vector<Combatant> foes;
  for (const int monsterId : plan.monsterIds) foes.push_back(combatantOf(monsterId));
  std::vector<Combatant> own{combatantOf(role)};
  if (plan.isSparring) rest(own.front());
  role.notify(LineUpAsked{own});
  if (plan.isSparring)
    for (Combatant& master : foes) matchPupils(master, own, stageOf(role).sparringLevel(role));
  std::set<std::int64_t> helpers;
  if (mayBeHelped(plan)) helpers = callHelper(role, own);

  const auto fight = std::make_shared<Fight>(Fight{.battle = Battle(role, own, foes),
                                                   .plan = std::move(plan),
                                                   .beganBy = role.id(),
                                                   .helpers = std::move(helpers)});
  fight->timer = role.server().every(Battle::TICK, [fight] { tick(*fight); });
  enterFight(role, fight);
}

void sendComment(Role& role, const std::string& text) {
  if (!isFighting(role) || text.empty()) return;
  for (Role* viewer : role.session<Fighting>().fight->battle.players())
    if (!hasBlocked(*viewer, role.id())) viewer->send(ServerBroadCastToTurnBase{text});
}

void addFightRules(GameServer& server) {
  server.on(challenge);
  server.on(retreat);
  server.on(chooseMode);
  server.on(chooseMultiple);
  server.on(chooseSkill);
  server.on(switchComments);
  server.on(revive);
  server.listen(leaveWithTheGame);
  server.listen([](Role& role, const RoleLeft&) { reviveTheAbsent(role); });
  server.onEntry(Entry::other, reviveTheAbsent);  // the server was killed meanwhile
  server.listen([](Role& role, const SceneEntered&) {
    if (isFighting(role)) leaveFight(role);
  });
}

}  // namespace standin

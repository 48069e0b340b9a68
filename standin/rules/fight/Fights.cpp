// Into a fight and out of it, the buttons of its panel, and the revival after a defeat.
#include "rules/fight/Fights.h"

#include "Rules.h"
#include "app/gamedefine/server/RuleDef.h"
#include "app/gamedefine/server/SystemParamDef.h"
#include "config/Drops.h"
#include "config/Monsters.h"
#include "config/Scenes.h"
#include "config/Table.h"
#include "engine/core/Clock.h"
#include "rules/Profile.h"
#include "rules/Skills.h"
#include "rules/dungeon/Dungeons.h"
#include "rules/fight/Battle.h"
#include "rules/friends/Friends.h"
#include "rules/scene/Encounters.h"
#include "rules/scene/Stage.h"
#include "schema/binary/turnbase.h"
#include "schema/remote/command.h"
#include "schema/remote/gamemsg.h"
#include "schema/remote/gamepublic.h"

namespace standin {
namespace {

constexpr int FIGHT_SECONDS = 300;
constexpr int PATIENCE_TICKS = 80;        // for the client to play the last blow and ask for the way back
constexpr int BASE_RATE = 600;            // of critical hits, dodges and parries
constexpr int EXPERIENCE_PER_LEVEL = 15;  // of a monster

struct Fight {
  std::optional<Battle> battle;
  FightPlan plan;
  Timers::Id timer = 0;
  int ticks = 0, ticksSinceDecision = 0;
  std::int64_t hostId = 0;    // who has the battle of a duel that the role has been called to
  std::int64_t helperId = 0;  // the friend who lends a hand
};

/// The players whom the role has asked for a duel, and until when each may accept, in milliseconds.
struct Invitations {
  std::map<std::int64_t, double> ends;
};

struct Defeat {
  bool awaitsRevival = false;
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
                 .looks = {{actor.hair, actor.weapon, actor.clothes, actor.mouth, actor.eyes}},
                 .isRole = true};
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

/// Another player's role and companions.
std::vector<Combatant> sideOf(Role& rival, bool isDefending) {
  std::vector<Combatant> side{combatantOf(rival)};
  side.front().isRole = false;
  rest(side.front());
  rival.notify(LineUpAsked{side, isDefending});
  return side;
}

/// Returns the friend's id, or 0.
std::int64_t callHelper(Role& role, std::vector<Combatant>& side) {
  Role* const helper = findHelper(role);
  if (!helper) return 0;
  Combatant& fighter = side.emplace_back(combatantOf(*helper));
  fighter.isRole = false;
  rest(fighter);
  role.tip(helper->name() + "来为你助阵");
  if (!isFighting(*helper)) helper->tip("你在一旁为" + role.name() + "助阵");
  return helper->id();
}

/// Who spars holds his own against those who face him, the companions among them: he has the life of all, or
/// the share that his row names, but only a part of their attack, which shrinks as they grow in number. They
/// fall one by one and he does not, so that good friends would be a burden otherwise. Those who are not above
/// the level of his row are taught more gently.
void matchPupils(Combatant& master, const std::vector<Combatant>& pupils) {
  if (pupils.front().level <= master.level) return;
  const int share = monstersReader::getMonstersConfig(master.entityId)->lifeShare;
  int life = 0, attack = 0;
  for (const Combatant& each : pupils) {
    life += each.maxHp;
    attack += each.attack;
  }
  master.level = pupils.front().level;
  master.hp = master.maxHp = std::max(master.maxHp, life * share / 100);
  master.attack = std::max(master.attack, (attack + pupils.front().attack) / 3);
  master.defence = std::max(master.defence, pupils.front().defence);
}

/// Who has the battle that the role takes part in: the role itself, unless it was called to a duel.
Role& fightHostOf(Role& role) {
  Role* const host = role.world().findRole(role.session<Fight>().hostId);
  return host ? *host : role;
}

void sendControls(Role& role) {
  Role& host = fightHostOf(role);
  const Fight& fight = host.session<Fight>();
  if (!fight.battle) return;
  const FightControls& controls = role.state<FightControls>();
  const auto passed = static_cast<std::uint32_t>(fight.ticks * Battle::TICK);
  role.send(
      ServerSendTurnBaseInfo{.fbtime = FIGHT_SECONDS,
                             .fbgametime = FIGHT_SECONDS - std::min<std::uint32_t>(passed, FIGHT_SECONDS),
                             .useSkillStatus = controls.isManual,
                             .curUseSkillId = static_cast<std::uint32_t>(controls.skillId),
                             .multiple = static_cast<std::uint8_t>(host.state<FightControls>().multiple)});
}

void giveExperience(Role& role, std::int64_t amount, const std::string& reason) {
  announceLevelUp(role, amount);
  give(role, {experience(amount)});
  role.tip(reason + "，获得" + std::to_string(amount) + "经验");
}

void reward(Role& role, const FightWon& fight, std::int64_t helperId) {
  Stage& stage = stageOf(role);
  std::int64_t gained = 0;
  for (const int monsterId : fight.monsterIds) {
    const MonsterRow& row = *monstersReader::getMonstersConfig(monsterId);
    gained += row.level * EXPERIENCE_PER_LEVEL;
    for (const Cost& award : scriptdrops::awardsOf(row.dropId)) stage.drop(award, positionOf(role), role);
  }
  giveExperience(role, gained, "战斗胜利");
  role.notify(fight);
  Role* const helper = role.world().findRole(helperId);
  if (!helper || !helper->isOnline()) return;
  giveExperience(*helper, gained / 2, role.name() + "得胜，有你一份");
  helper->notify(FightHelped{fight});
}

void tellOfSparring(Role& role, const FightPlan& plan, FightOutcome outcome) {
  const Role* const rival = role.world().findRole(plan.rivalId);
  if (!rival || outcome == FightOutcome::retreated) return;
  const bool hasWon = outcome == FightOutcome::won;
  if (hasWon) role.tip("切磋得胜，" + rival->name() + "抱拳认输");
  if (!plan.isDuel) rival->tip(role.name() + "和你的影子过了几招，" + (hasWon ? "险胜" : "没讨到便宜"));
}

/// Lets the one who was called to a duel go.
void releaseRival(Role& rival, Battle& battle) {
  rival.session<Fight>().hostId = 0;
  battle.dropBuffs(rival);
  battle.dismissRival();
  rival.send(rival.place);
  FightEnded end;
  if (const auto outcome = battle.outcome()) {
    const bool hasWon = *outcome == FightOutcome::lost;
    end.outcome = hasWon ? FightOutcome::won : FightOutcome::lost;
    rival.send(ServerSendTurnBaseResult{.result = hasWon, .needShowPanel = false});
    rival.tip(hasWon ? "切磋得胜" : "输了一招，好在没受伤");
  }
  if (rival.isOnline()) rival.notify(end);
}

/// His role goes on by itself if the duel is not decided.
void leaveDuel(Role& rival) {
  Role& host = fightHostOf(rival);
  Battle& battle = *host.session<Fight>().battle;
  if (!battle.outcome()) host.tip(rival.name() + "罢手了，影子接着应战");
  releaseRival(rival, battle);
}

/// Lets the rival go too, if there is one.
void endDuel(const Role& host, Battle& battle) {
  Role* const rival = battle.rival();
  if (!rival) return;
  if (!battle.outcome()) rival->tip(host.name() + "罢手了");
  releaseRival(*rival, battle);
}

/// An undecided fight counts as a retreat.
void endFight(Role& role) {
  if (role.session<Fight>().hostId != 0) return leaveDuel(role);
  Fight fight = std::move(role.session<Fight>());
  role.session<Fight>().battle.reset();
  role.server().cancel(fight.timer);
  endDuel(role, *fight.battle);
  const FightEnded end{.outcome = fight.battle->outcome().value_or(FightOutcome::retreated),
                       .npcId = fight.plan.npcId,
                       .kills = fight.plan.rivalId == 0 ? fight.battle->kills() : std::vector<int>()};
  fight.battle->dropBuffs(role);
  role.send(role.place);

  // The beaten keep their last breath, so that they can walk even if they never ask to be revived.
  const Combatant& self = fight.battle->self();
  if (!fight.plan.isSparring)
    setProperties(role, {{PropertyIndex::P_HP, std::clamp(self.hp, 1, role.actor.maxHp)},
                         {PropertyIndex::P_MP, std::min(self.mp, role.actor.maxMp)}});
  const bool mustRevive = end.outcome == FightOutcome::lost && !fight.plan.isSparring;
  role.session<Defeat>().awaitsRevival = mustRevive;
  if (end.outcome != FightOutcome::retreated)
    role.send(
        ServerSendTurnBaseResult{.result = end.outcome == FightOutcome::won, .needShowPanel = mustRevive});
  if (end.outcome == FightOutcome::lost && !mustRevive) role.tip("输了，好在没受伤。穿齐装备、带上侠客再来");
  if (fight.plan.rivalId != 0) {
    tellOfSparring(role, fight.plan, end.outcome);
  } else if (end.outcome == FightOutcome::won) {
    reward(role, {end.npcId, end.kills}, fight.helperId);
  }
  if (fight.plan.onEnd) fight.plan.onEnd(role, end);
  role.notify(end);
}

void tick(Role& role) {
  Fight& fight = role.session<Fight>();
  fight.battle->tick();
  if (fight.battle->outcome()) {
    if (++fight.ticksSinceDecision > PATIENCE_TICKS) endFight(role);
  } else if (++fight.ticks * Battle::TICK >= FIGHT_SECONDS) {
    role.tip("久战不下，各自罢手");
    endFight(role);
  }
}

/// Who is asked for a duel accepts by asking back. Who does not want to wait asks again, and spars with the
/// other's shadow.
void challengePlayer(Role& role, Role& rival) {
  require(!hasBlocked(rival, role.id()), "对方不想被打扰");
  const double now = pv::steadyMilliseconds();
  const bool isFree = rival.isOnline() && !isFighting(rival) && !hostOf(rival) && rival.actor.hp > 0 &&
                      !rival.session<Defeat>().awaitsRevival && !hasBlocked(role, rival.id());
  if (isFree && std::exchange(rival.session<Invitations>().ends[role.id()], 0) > now)
    return startFight(role, {.rivalId = rival.id(), .isDuel = true, .isSparring = true});
  double& end = role.session<Invitations>().ends[rival.id()];
  if (!isFree || end > now) return startFight(role, {.rivalId = rival.id(), .isSparring = true});
  end = now + 1000 * Define::DUEL_PATIENCE;
  role.tip("等" + rival.name() + "应战。不想等就再点一次，和他的影子过招");
  rival.push(
      Proto::Command::EPublicCommand::ECmdPublicNoticeBroadcastMsg,
      Proto::Public::SPublicNotice{.publicMiniplayers = {playerCardOf(role)}, .msgKey = "duel_invitation"});
}

void challenge(Role& role, const ClientReqEnterTurnBase& ask) {
  if (isFighting(role)) return;  // a second tap
  const auto players = companyOf(role);
  const auto isAsked = [&](const Role* other) { return other->actor.handle == ask.handle; };
  if (const auto rival = std::ranges::find_if(players, isAsked); rival != players.end())
    return challengePlayer(role, **rival);
  const ServerEntityAppear* entity = stageOf(role).findEntity(ask.handle);
  require(entity, "对方走开了");
  const bool isMonster = entity->entityType == EEntityType::enMonster;
  const NpcRow* npc =
      entity->entityType == EEntityType::enNpc ? scenesReader::findNpcInfo(entity->entityId) : nullptr;
  require(isMonster || (npc && !npc->fighters.empty()), "对方无意应战");
  const auto removeBeaten = [handle = ask.handle, stays = npc && !npc->dynamic](Role& self,
                                                                                const FightEnded& end) {
    if (end.outcome != FightOutcome::won) return;
    if (self.place.fubenId != 0)
      stageOf(self).remove(handle);
    else if (!stays)
      stageOf(self).removeBeaten(handle);
  };
  if (isMonster)
    return startFight(role, {.monsterIds = {static_cast<int>(entity->entityId)}, .onEnd = removeBeaten});
  startFight(role, {.monsterIds = npc->fighters,
                    .npcId = npc->id,
                    .isSparring = npc->hasType(NPC_TYPE_COMPARE),
                    .onEnd = removeBeaten});
}

void retreat(Role& role, const ClientReqRetreat&) {
  if (isFighting(role))
    endFight(role);
  else
    role.send(role.place);  // the client has missed the way back
}

void chooseMode(Role& role, const ClientReqChangeUseSkillStatus& ask) {
  role.state<FightControls>().isManual = ask.useSkillStatus != 0;
  sendControls(role);
}

/// The speed of a duel is that of its host.
void chooseMultiple(Role& role, const ClientReqChangeMultiple& ask) {
  if (const Role& host = fightHostOf(role); &host != &role)
    return role.tip("切磋的快慢由" + host.name() + "定");
  role.state<FightControls>().multiple = std::clamp<int>(ask.multiple, 1, 2);
  sendControls(role);
  if (const auto& battle = role.session<Fight>().battle; battle && battle->rival())
    sendControls(*battle->rival());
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
  role.session<Defeat>().awaitsRevival = false;
  const ServerCreateMainActor& actor = role.actor;
  const bool isPaid = kind == ReviveKind::coins || kind == ReviveKind::ingots;
  setProperties(role, {{PropertyIndex::P_HP, isPaid ? actor.maxHp : std::max(actor.hp, actor.maxHp / 2)},
                       {PropertyIndex::P_MP, kind == ReviveKind::ingots ? actor.maxMp : actor.mp}});
}

ServerRetRelive revive(Role& role, const ClientReqRelive& ask) {
  constexpr ServerRetRelive REVIVED{.result = 1}, NOT_BEATEN{.result = 0};
  require(role.session<Defeat>().awaitsRevival && !isFighting(role), NOT_BEATEN);
  const ReviveKind kind{ask.type};
  if (kind == ReviveKind::coins) take(role, {coins(REVIVAL_COINS)});
  if (kind == ReviveKind::ingots) take(role, {ingots(REVIVAL_INGOTS)});
  recover(role, kind);
  return REVIVED;
}

/// The other one of a duel must not hang on to a fight that has gone.
void leaveDuels(Role& role, const RoleLeft&) {
  Fight& fight = role.session<Fight>();
  if (fight.hostId != 0)
    leaveDuel(role);
  else if (fight.battle)
    endDuel(role, *fight.battle);
}

/// The defeat window promises a free revival to those who wait.
void reviveTheAbsent(Role& role, const RoleLeft&) {
  if (role.session<Defeat>().awaitsRevival) recover(role, ReviveKind::free);
}

void enterFightScene(Role& role) {
  ServerActorEnterScene scene = role.place;
  scene.isFightScene = 1;
  scene.fubenId = TURNBASE_FUBEN_ID;
  role.send(scene);
}

}  // namespace

bool isFighting(Role& role) {
  return role.session<Fight>().battle.has_value() || role.session<Fight>().hostId != 0;
}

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
  const config::ShippedTables tables;
  require(role.isOnline() && !isFighting(role), "正在战斗中");
  require(role.actor.hp > 0, "身受重伤，无法战斗");
  Role* const rival = role.world().findRole(plan.rivalId);
  require(rival || !plan.monsterIds.empty(), "对手不见了");
  std::vector<Combatant> foes;
  if (rival) {
    foes = sideOf(*rival, /*isDefending=*/!plan.isDuel);
    if (!plan.isDuel) role.tip("应战的是" + rival->name() + "的影子，尽管出招");
  }
  for (const int monsterId : plan.monsterIds) foes.push_back(combatantOf(monsterId));
  std::vector<Combatant> own{combatantOf(role)};
  if (plan.isSparring) rest(own.front());
  role.notify(LineUpAsked{own});
  std::int64_t helperId = 0;
  if (plan.isSparring && !rival)
    for (Combatant& master : foes) matchPupils(master, own);
  if (!plan.isSparring || (isInDungeon(role) && !rival)) helperId = callHelper(role, own);
  role.notify(FightBegins{});
  if (plan.isDuel) rival->notify(FightBegins{});

  Fight& fight = role.session<Fight>();
  fight.battle.emplace(role, own, foes);
  fight.plan = std::move(plan);
  fight.helperId = helperId;
  fight.ticks = fight.ticksSinceDecision = 0;
  fight.timer = role.every(Battle::TICK, tick);

  enterFightScene(role);
  if (fight.plan.isDuel) {
    fight.battle->admit(*rival);
    rival->session<Fight>().hostId = role.id();
    enterFightScene(*rival);
  }
  fight.battle->introduce();
  sendControls(role);
  if (fight.plan.isDuel) sendControls(*rival);
}

void sendComment(Role& role, const std::string& text) {
  if (!isFighting(role) || text.empty()) return;
  Role& host = fightHostOf(role);
  for (Role* viewer : {&host, host.session<Fight>().battle->rival()})
    if (viewer && !hasBlocked(*viewer, role.id())) viewer->send(ServerBroadCastToTurnBase{text});
}

void addFightRules(GameServer& server) {
  server.on(challenge);
  server.on(retreat);
  server.on(chooseMode);
  server.on(chooseMultiple);
  server.on(chooseSkill);
  server.on(switchComments);
  server.on(revive);
  server.listen(reviveTheAbsent);
  server.listen(leaveDuels);
  server.listen([](Role& role, const SceneEntered&) {
    if (isFighting(role)) endFight(role);
  });
}

}  // namespace standin

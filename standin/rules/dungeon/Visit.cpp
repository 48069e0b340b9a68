/*
 * Takes roles into dungeons, places the foes, hands won fights to the rules of the dungeon and
 * pays for a finished run. The session's Visit holds the state, and its dungeon pointer tells
 * whether a role is inside: goTo sets it before the move, and endVisitOutside clears it once the
 * role has entered a scene outside. Callers check requireEntry first, may try joinFriend, and
 * otherwise call enterDungeon and then place the foes. Each victory comes back through endFight to
 * the visit's onVictory, which may lead to scoreRun or, by afterPause, to another floor.
 */
#include "rules/dungeon/Visit.h"

#include "app/gamedefine/server/RuleDef.h"
#include "config/Items.h"
#include "config/Levels.h"
#include "config/Monsters.h"
#include "config/Scenes.h"
#include "engine/core/Clock.h"
#include "rules/Equipment.h"
#include "rules/Quests.h"
#include "rules/dungeon/Dungeons.h"
#include "rules/fight/Fights.h"
#include "rules/friends/Friends.h"
#include "rules/scene/Stage.h"
#include "schema/remote/copydef.h"

namespace standin {
namespace {

constexpr int FOE_SPACING = 3, WHOLE_MAP = 64;  // tiles
constexpr double PAUSE_SECONDS = 4;             // to read the tip and pick up the drops
constexpr std::uint32_t FRIENDSHIP = 5;         // of a run together

/// Where the role has come from. It is saved, since the server may stop during a visit.
struct WayBack {
  // The coordinates are tiles of the scene that the role has left.
  int sceneId = 0, x = 0, y = 0;
  SAVED(WayBack, sceneId, x, y);
};

// Needed again after each fight, since beginFight has told the client the number of the fight's
// own dungeon.
void announce(Role& role) {
  const Visit& visit = role.session<Visit>();
  role.send(ServerEnterFuben{static_cast<std::uint32_t>(visit.dungeon->id),
                             static_cast<std::uint16_t>(visit.floor)});
}

void goBack(Role& role) {
  const WayBack way = role.state<WayBack>();
  // Asks the role's place and not the session's Visit, which does not survive a server stop. For a
  // role that is not in a dungeon it does nothing, so every entry may call it.
  if (role.place.fubenId != 0) moveToScene(role, way.sceneId, pointOf(way));
}

void leave(Role& role, const ClientExitFuben&) {
  require(!isFighting(role), "正在战斗中");
  goBack(role);
}

/// Takes the role to the visit's floor, beside a host if there is one.
void goTo(Role& role, const Visit& next, const Role* host = nullptr) {
  Visit& visit = role.session<Visit>();
  // Has to be found out before the dungeon is set below. Only who comes from outside, and not to a
  // host, is told that friends may follow.
  const bool mayBeFollowed = !visit.dungeon && !host && findHelper(role);
  // Skipped between floors: the way back must not become a place inside the dungeon, the time runs
  // on over the whole run, and wounds stay.
  if (!visit.dungeon) {
    const pv::Point tile = stageOf(role).terrain.tileOf(positionOf(role));
    role.state<WayBack>() = {stageOf(role).scene.id, static_cast<int>(tile.x), static_cast<int>(tile.y)};
    visit.began = pv::steadyMilliseconds();
    // The crossing gives time to rest, or newcomers would lose for wounds that they have not noticed.
    setProperties(role, {{PropertyIndex::P_HP, role.actor.maxHp}, {PropertyIndex::P_MP, role.actor.maxMp}});
  }
  // The pause is over for this role. A timer left running would take it to the next floor a second
  // time.
  role.server().cancel(std::exchange(visit.timer, 0));
  visit.next = nullptr;
  visit.dungeon = next.dungeon;
  visit.floor = next.floor;
  visit.onVictory = next.onVictory;
  announce(role);
  const DungeonRow& dungeon = *visit.dungeon;
  moveToScene(role, dungeon.scene, pointOf(dungeon), dungeon.id, host);
  if (mayBeFollowed) role.tip("朋友随后进来，就能和你同行");
  if (!dungeon.stages.empty()) return;  // it counts at the end of the plot, which somebody may break off
  const bool hadDoneErrand = hasFinishedQuestIn(role, dungeon.id);
  // The floor itself is handed over, at least 1: floor 7 gives 7, a dungeon without floors 1.
  reachForQuests(role, EQuestTargetType::qtEnterFuben, dungeon.id, std::max(visit.floor, 1));
  // True only if this very entry has finished the quest, hence the look before and after. The
  // display of the goal then points to the errand instead of the stage.
  visit.hasJustDoneErrand = !hadDoneErrand && hasFinishedQuestIn(role, dungeon.id);
}

void follow(Role& role, Role& host) { goTo(role, host.session<Visit>(), &host); }

/// A run is played to its end; 0 where there are no floors.
int runOf(int floor) { return (floor + FLOORS_OF_A_RUN - 1) / FLOORS_OF_A_RUN; }

/// The adventure has a row for each floor.
bool arePlayedTogether(const DungeonRow& one, const DungeonRow& other) {
  // Any two rows of the adventure match here; joinFriend compares the runs besides.
  return &one == &other || (!one.stage.empty() && !other.stage.empty());
}

/// Pauses again for as long as one of the party fights.
void pauseParty(Role& role, const std::function<void(Role&)>& next, bool isFirst) {
  for (Role* member : partyOf(role)) {
    Visit& visit = member->session<Visit>();
    role.server().cancel(visit.timer);
    // Marks the visit as pausing, by which joinFriend finds a host whose goal is already reached.
    visit.next = next;
    // Each member has a timer, so the party moves on even if one of them leaves. The first to fire
    // calls next, and entering the next floor cancels the timers of the others.
    visit.timer = member->after(PAUSE_SECONDS, [next, isFirst](Role& self) {
      const auto party = partyOf(self);
      const auto fighter = std::ranges::find_if(party, [](Role* each) { return isFighting(*each); });
      if (fighter == party.end()) return next(self);
      for (Role* each : party)
        if (isFirst && !isFighting(*each)) each->tip("等" + (*fighter)->name() + "打完，再一起走");
      // Sets the timers of all anew, with the tip switched off, so that it does not come every
      // four seconds.
      pauseParty(self, next, /*isFirst=*/false);
    });
  }
}

/// Ends the visit of a role that has left the dungeon, also by a teleport or a revival.
void endVisitOutside(Role& role, const SceneEntered&) {
  if (!isInDungeon(role) || role.place.fubenId != 0) return;
  // Emptied before the notice goes out, so listeners already find the role outside. The copy keeps
  // the dungeon for them and the timer to be cancelled; otherwise the pause would pull the role
  // back in.
  const Visit visit = std::exchange(role.session<Visit>(), {});
  role.server().cancel(visit.timer);
  role.notify(DungeonLeft{*visit.dungeon});
  role.send(ServerExitFuben{});
}

void beginFight(Role& role, const FightBegins&) {
  if (isInDungeon(role)) role.send(ServerEnterFuben{.fbid = TURNBASE_FUBEN_ID});
}

void endFight(Role& role, const FightEnded& end) {
  if (!isInDungeon(role)) return;
  announce(role);
  // Copied, because goTo overwrites the visit's own function while this one is still running.
  const auto onVictory = role.session<Visit>().onVictory;  // it may begin another floor
  if (end.outcome == FightOutcome::won && role.place.fubenId != 0) onVictory(role);
}

ServerEntityAppear appearanceOfFoe(int id, pv::Point point) {
  const NpcRow* npc = scenesReader::findNpcInfo(id);
  // A foe's id names either an NPC, whose level comes from its first fighter, or else a monster
  // itself, which appears as a plant to be gathered.
  const MonsterRow* row = monstersReader::getMonstersConfig(npc ? npc->fighters.at(0) : id);
  if (!row) throw pv::Error("there is no foe " + std::to_string(id));
  if (!npc) {
    ServerEntityAppear plant = entityAt(EEntityType::enGatherMonster, id, row->name, row->modelId, point);
    plant.canGather = true;
    return plant;
  }
  ServerEntityAppear foe = entityAt(EEntityType::enNpc, id, npc->name, npc->modelId, point);
  foe.dir = static_cast<std::uint8_t>(npc->dir);
  foe.level = static_cast<std::uint16_t>(row->level);
  return foe;
}

/// One of the pieces, by chance, but none that the role has as long as it lacks another.
int pickSpoil(Role& role, std::vector<int> pieces) {
  const auto isOwned = [&role](int itemId) {
    const auto worn = wornBy(role).find(rowOf(itemId).itemType);
    // The worn piece is looked up by the item's type, so only the same item in that slot counts as
    // owned.
    return bagOf(role).count(itemId) > 0 || bagOf(role, EBagType::ipTemp).count(itemId) > 0 ||
           (worn != wornBy(role).end() && std::cmp_equal(worn->second.baseData.wItemId, itemId));
  };
  // With pieces 1, 2 and 3, a role that has 1 and 2 gets 3. If it has all three, the list stays
  // whole, since nothing could be drawn from an empty one.
  if (!std::ranges::all_of(pieces, isOwned)) std::erase_if(pieces, isOwned);
  return role.server().dice.pick(pieces);
}

std::int64_t sumOf(const std::vector<Cost>& awards, EAwardType kind) {
  std::int64_t sum = 0;
  for (const Cost& award : awards)
    if (award.type == kind) sum += award.count;
  return sum;
}

/// Which run of a cavern the role has played; 0 elsewhere. The last one comes again and again.
int cavernRunOf(const Visit& visit) {
  const auto floors = static_cast<int>(fubensReader::getFloors(visit.dungeon->id).size());
  // In a cavern of 20 floors, floor 10 is run 2, and floor 25 is held at 20 and so run 4. A
  // dungeon without cavern floors gives 0.
  return std::min(visit.floor, floors) / FLOORS_OF_A_RUN;
}

/// Each run of a cavern pays more than the one before, twice as much the first time, and a piece of
/// equipment.
std::vector<Cost> rewardsOf(Role& role, const Visit& visit, bool isFirst) {
  const DungeonRow& dungeon = *visit.dungeon;
  const int run = cavernRunOf(visit), times = std::max(run, 1);
  // Run 3 of a cavern from level 20 on is measured at 20 + 2 * 5 = 30; elsewhere the role's own
  // level counts.
  const int level = run > 0 ? dungeon.minLevel + (run - 1) * FLOORS_OF_A_RUN : int{role.actor.level};
  const std::int64_t sizeOfLevel = levelupexps::get(std::min(level + 1, levelupexps::size()));
  std::vector<Cost> rewards = dungeon.rewards;
  const std::int64_t experience = sumOf(rewards, EAwardType::qatExp) * times;
  // The least experience is a percentage of what the next level takes, or the last one in the
  // table.
  const std::int64_t least = sizeOfLevel * dungeon.levelShare / 100;
  for (Cost& reward : rewards) {
    if (reward.type == EAwardType::qatItem) continue;
    reward.count *= times;
    // Other awards grow along with the experience. In run 2, 100 experience and 50 money become
    // 200 and 100; if the least is 500, they become 500 and 250, and a first victory doubles that
    // afterwards. Multiplying before dividing keeps the fraction from being lost early.
    if (experience > 0 && least > experience) reward.count = reward.count * least / experience;
    if (run > 0 && isFirst) reward.count *= 2;
  }
  if (const auto& spoils = dungeon.spoils; run > 0 && !spoils.empty())
    rewards.push_back(item(pickSpoil(role, spoils[std::min<std::size_t>(run, spoils.size()) - 1])));
  return rewards;
}

}  // namespace

bool isInDungeon(Role& role) { return role.session<Visit>().dungeon != nullptr; }

// For entries from outside only. The way from floor to floor goes straight to enterDungeon, as a
// role already inside would be refused here.
void requireEntry(Role& role, const DungeonRow& dungeon) {
  require(!isFighting(role), "正在战斗中");
  require(role.actor.hp > 0, "身受重伤，无法前往");
  require(!isInDungeon(role), "请先离开当前的副本");
  require(role.actor.level >= dungeon.minLevel, std::to_string(dungeon.minLevel) + "级才能进入");
}

void enterDungeon(Role& role, const DungeonRow& dungeon, int floor, std::function<void(Role&)> onVictory) {
  // Taken before the move, after which the others are no longer neighbours. The role itself comes
  // first, so the loop skips it. From outside the party is the role alone.
  const std::vector<Role*> party = partyOf(role);
  goTo(role, {.dungeon = &dungeon, .floor = floor, .onVictory = std::move(onVictory)});
  for (Role* member : std::span(party).subspan(1)) follow(*member, role);
}

bool joinFriend(Role& role, const DungeonRow& dungeon, int floor) {
  // A friend on floor 5 can be joined by asking for floor 3, as both belong to run 1, but not one
  // on floor 6. The newcomer lands on the friend's floor. A host must have a goal or be pausing
  // before the next floor.
  const auto isOnTheWay = [&](Role* other) {
    const Visit& visit = other->session<Visit>();
    return visit.dungeon && arePlayedTogether(*visit.dungeon, dungeon) &&
           runOf(visit.floor) == runOf(floor) && (hasGoal(*other) || visit.next) &&
           areFriends(role.world(), role.id(), other->id());
  };
  const std::vector<Role*> roles = role.world().onlineRoles();
  const auto host = std::ranges::find_if(roles, isOnTheWay);
  if (host == roles.end()) return false;
  // Goes before shareGoal, which shows the progress by the newcomer's own visit.
  follow(role, **host);
  shareGoal(role, **host);
  if (const Visit& visit = (*host)->session<Visit>(); visit.next) {
    // During a pause the shared goal is already empty and shareGoal shows nothing, so the host's
    // last display is taken over.
    role.send(role.session<Visit>().goal = visit.goal);  // reached
    // Starts the pause again for all, the newcomer included. It gets a copy, since pauseParty
    // writes to the host's next while reading its argument.
    afterPause(role, std::function(visit.next));
  }
  for (Role* member : partyOf(role))
    if (member != &role) member->tip(role.name() + "赶来与你同行");
  return true;
}

std::vector<Role*> partyOf(Role& role) {
  // The role is always the first element. Outside a dungeon it is alone, whoever stands nearby.
  std::vector<Role*> party{&role};
  if (isInDungeon(role)) std::ranges::copy(role.neighbours(), std::back_inserter(party));
  return party;
}

void afterPause(Role& role, const std::function<void(Role&)>& next) {
  pauseParty(role, next, /*isFirst=*/true);
}

void showGoal(Role& role, const DungeonRow& goal, int needed, int reached) {
  // Kept in the visit so that joinFriend can show it to a latecomer.
  role.send(role.session<Visit>().goal = {static_cast<std::uint32_t>(goal.id), needed, reached});
}

void placeFoes(Role& role, const std::vector<int>& foes, pv::Point tile) {
  Stage& stage = stageOf(role);
  // Goes through a copy of the entities, as removing one while iterating over the original would
  // break the loop.
  for (const auto& [handle, entity] : std::map(stage.entities()))
    if (entity.entityType == EEntityType::enMonster || entity.entityType == EEntityType::enGatherMonster)
      stage.remove(handle);
  std::vector<pv::Point> players, placed;
  for (const Role* member : partyOf(role)) players.push_back(stage.terrain.tileOf(positionOf(*member)));
  for (const int foe : foes) {
    std::vector<pv::Point> tiles = stage.terrain.openTilesNear(tile, WHOLE_MAP);
    std::erase_if(tiles, [&](pv::Point open) {
      const auto isClose = [open](pv::Point other) { return namesOverlap(open, other); };
      const auto isBeside = [open](pv::Point player) { return tilesBetween(open, player) < FOE_SPACING; };
      // Drops tiles that are taken, fewer than three tiles from a player, or so close to a foe
      // just placed that the names would overlap. If none remains, at(0) throws.
      return stage.isTaken(open) || std::ranges::any_of(players, isBeside) ||
             std::ranges::any_of(placed, isClose);
    });
    placed.push_back(tiles.at(0));
    stage.add(appearanceOfFoe(foe, stage.terrain.centreOf(placed.back())));
    // The next foe is sought three tiles further up: from y 20 the searches start at 20, 17 and
    // 14.
    tile.y -= FOE_SPACING;
  }
}

int countFoes(Role& role) {
  return static_cast<int>(std::ranges::count_if(stageOf(role).entities(), [](const auto& entry) {
    const NpcRow* npc = scenesReader::findNpcInfo(entry.second.entityId);
    // An NPC counts only if it has fighters, so one that merely talks does not keep a stage from
    // being won.
    return entry.second.entityType == EEntityType::enGatherMonster ||
           (entry.second.entityType == EEntityType::enNpc && npc && !npc->fighters.empty());
  }));
}

int secondsOfVisit(Role& role) {
  // Whole seconds, rounded down but at least 1: 65400 milliseconds give 65, and 999 give 1.
  return std::max(1, static_cast<int>((pv::steadyMilliseconds() - role.session<Visit>().began) / 1000));
}

void reward(Role& role, const std::vector<Cost>& awards) {
  bool isBagFull = false, areBothFull = false;
  for (const Cost& award : awards) {
    // Each award tries the bag, then the temporary bag, and falls to the ground last. One that
    // does not fit does not stop the next, and a single tip at the end names the worst case.
    if (tryToGive(role, award)) continue;
    isBagFull = true;
    if (tryToGive(role, award, EBagType::ipTemp)) continue;
    areBothFull = true;
    stageOf(role).drop(award, positionOf(role), role);
  }
  if (areBothFull)
    role.tip("背包和行囊都满了，奖励落在了脚边");
  else if (isBagFull)
    role.tip("背包已满，奖励放进了行囊");
}

std::string rewardText(const std::vector<Cost>& awards) {
  std::string text;
  for (const Cost& award : awards) {
    if (award.type == EAwardType::qatItem)
      text += (text.empty() ? "" : "#") + std::to_string(award.id) + "," + std::to_string(award.count);
  }
  return text;
}

void scoreRun(Role& role, bool isFirst) {
  const Visit& visit = role.session<Visit>();
  const DungeonRow& dungeon = *visit.dungeon;
  // Worked out once and before anything is given: the piece is drawn by chance and depends on the
  // bag, and the result must show what the role really gets.
  const std::vector<Cost> rewards = rewardsOf(role, visit, isFirst);
  ServerSendFubenResult result{.type = number(Proto::Public::ECopyInfoType::ECopyInfoTypeCount),
                               .num1 = isFirst,
                               .num4 = static_cast<int>(sumOf(rewards, EAwardType::qatExp)),
                               .num5 = secondsOfVisit(role),
                               .num6 = static_cast<int>(sumOf(rewards, EAwardType::qatMoney)),
                               .num7 = dungeon.copyType,
                               .num10 = dungeon.id,
                               .str1 = rewardText(rewards),
                               .result = 1,
                               .fbid = static_cast<std::uint32_t>(dungeon.id)};
  reward(role, rewards);
  if (isFirst && !dungeon.firstRewards.empty()) {
    reward(role, dungeon.firstRewards);
    result.isFirst = 1;
    for (const Cost& award : dungeon.firstRewards) {
      result.item_list.push_back({static_cast<std::uint8_t>(award.type), static_cast<std::uint32_t>(award.id),
                                  static_cast<int>(award.count)});
    }
    role.notify(FirstCleared{dungeon.id, visit.floor});
  }
  role.send(result);
  // Changes only what is displayed: the one thing left to do is to leave.
  showGoal(role, *fubensReader::findStage("leave"), 1, 0);
  // The callers score each member in turn. With the ids 3, 5 and 8, the call for 5 handles the
  // pair with 3, and the call for 8 those with 3 and 5.
  for (Role* other : partyOf(role))
    if (other->id() < role.id()) bringCloser(role, *other, FRIENDSHIP);  // once for each two
}

void addVisitRules(GameServer& server) {
  server.on(leave);
  server.listen(endVisitOutside);
  server.listen(beginFight);
  server.listen(endFight);
  // The move out of the dungeon lets endVisitOutside end the visit as for any other way out.
  server.listen([](Role& role, const RoleLeft&) { goBack(role); });
  server.onEntry(Entry::other, goBack);  // the server has stopped during the visit
}

}  // namespace standin

// Plot dungeons, caverns and the adventure.
#include "rules/dungeon/Dungeons.h"

#include "config/Scenes.h"
#include "rules/Quests.h"
#include "rules/dungeon/Visit.h"
#include "rules/scene/Stage.h"

namespace standin {
namespace {

constexpr int SAMPLE_CAVERN = 2;

struct DungeonProgress {
  std::map<int, int> floorByCavern;
  std::set<int> plots;  // completed
  int adventureFloor = 0;
  SAVED(DungeonProgress, floorByCavern, plots, adventureFloor);
};

/// Plots that may be played again. Some had broken one off in an older world, where its quest was done all
/// the same.
std::vector<std::uint32_t> knownPlots(Role& role) {
  const std::set<int>& completed = role.state<DungeonProgress>().plots;
  std::vector<std::uint32_t> plots;
  for (const DungeonRow* row : CopyConfig::getInfoByCopyType(number(ECopyType::ECopyNormal)))
    if (completed.contains(row->id) || (row->quest != 0 && isQuestDone(role, row->quest)))
      plots.push_back(static_cast<std::uint32_t>(row->id));
  return plots;
}

void sendProgress(Role& role) {
  const auto& progress = role.state<DungeonProgress>();
  ServerSendCavernInfo caverns;
  const auto add = [&](int id) {
    caverns.passDataList.push_back(
        {static_cast<std::uint32_t>(id), static_cast<std::uint16_t>(maxPassFloor(role, id))});
  };
  for (const auto& [id, floor] : progress.floorByCavern) add(id);
  for (const int id : progress.plots) add(id);  // the client offers those as places to hang up, too
  role.send(caverns);
  role.send(ServerSendPlotFubenInfo{knownPlots(role)});
  role.send(ServerSendAdventureInfo{static_cast<std::uint16_t>(progress.adventureFloor)});
}

void requireFloor(int floor, int passed) {
  require(floor >= 1 && floor % FLOORS_OF_A_RUN == 1 && floor <= passed + 1, "还不能从这一层进入");
}

/// Notes the floor as passed by all of the party. The last floor of a run is scored; after any other, `next`
/// follows. A floor below the `deepest` is one that comes again, and never a first victory.
void passFloor(Role& role, const std::function<int&(Role&)>& passedBy, void (*next)(Role&, int floor),
               std::size_t deepest = SIZE_MAX) {
  const int floor = role.session<Visit>().floor;
  const bool isLast = floor % FLOORS_OF_A_RUN == 0;
  for (Role* member : partyOf(role)) {
    int& passed = passedBy(*member);
    const bool isFirst = floor > passed && std::cmp_less_equal(floor, deepest);
    if (isFirst) passed = floor;
    sendProgress(*member);
    if (isLast)
      scoreRun(*member, isFirst);
    else
      member->tip("过关！即将前往第" + std::to_string(floor + 1) + "层，掉落自会入包");
  }
  if (!isLast) afterPause(role, [next, floor](Role& self) { next(self, floor + 1); });
}

// A plot dungeon

void playPlot(Role& role, std::size_t step) {
  const DungeonRow& plot = *role.session<Visit>().dungeon;
  if (step < plot.stages.size()) {
    const auto goOn = [step](Role& self) { playPlot(self, step + 1); };
    return beginStage(role, *fubensReader::getFubenConfig(plot.stages[step]), goOn);
  }
  for (Role* member : partyOf(role)) {
    reachForQuests(*member, EQuestTargetType::qtEnterFuben, plot.id, 1);
    const bool isFirst = member->state<DungeonProgress>().plots.insert(plot.id).second;
    sendProgress(*member);
    scoreRun(*member, isFirst);
  }
}

void enterPlot(Role& role, const DungeonRow& plot) {
  require(plot.quest == 0 || isQuestAccepted(role, plot.quest) || isQuestDone(role, plot.quest),
          "还没有去那里的缘由");
  requireEntry(role, plot);
  if (joinFriend(role, plot, 0)) return;
  enterDungeon(role, plot, 0, countVictory);
  playPlot(role, 0);
}

// A cavern: a stage on each floor, and a boss on the last of a run

void enterCavernFloor(Role& role, const DungeonRow& cavern, int floor);

void descend(Role& role, int floor) { enterCavernFloor(role, *role.session<Visit>().dungeon, floor); }

/// The last run comes again and again.
const DungeonRow& stageOfCavern(const DungeonRow& cavern, int floor) {
  const auto floors = fubensReader::getFloors(cavern.id);
  while (std::cmp_greater(floor, floors.size())) floor -= FLOORS_OF_A_RUN;
  return *floors.at(static_cast<std::size_t>(floor - 1));
}

void enterCavernFloor(Role& role, const DungeonRow& cavern, int floor) {
  enterDungeon(role, cavern, floor, countVictory);
  const bool isBossFloor = floor % FLOORS_OF_A_RUN == 0;
  const MonsterCenter& lair = stageOf(role).scene.monsterCenters.at(isBossFloor ? 1 : 0);
  const auto onPassed = [id = cavern.id](Role& self) {
    const auto passedBy = [id](Role& each) -> int& {
      return each.state<DungeonProgress>().floorByCavern[id];
    };
    passFloor(self, passedBy, descend, fubensReader::getFloors(id).size());
  };
  beginStage(role, stageOfCavern(cavern, floor), onPassed, lair.tile());
}

void enter(Role& role, const ClientEnterFuben& wish) {
  const DungeonRow* dungeon = fubensReader::getFubenConfig(wish.fbid);
  require(dungeon && dungeon->copyType == ECopyType::ECopyNormal && dungeon->stage.empty(), "没有这个副本");
  if (!dungeon->stages.empty()) return enterPlot(role, *dungeon);
  const int floor = std::max<int>(wish.floor, 1);  // an NPC's dialog names none
  requireFloor(floor, maxPassFloor(role, dungeon->id));
  requireEntry(role, *dungeon);  // a floor's level warns: who has won the last ones may try
  if (!joinFriend(role, *dungeon, floor)) enterCavernFloor(role, *dungeon, floor);
}

// The adventure: another kind of stage on each floor, over and over

const DungeonRow& stageOfFloor(int floor) {
  const auto stages = fubensReader::getStages();
  return *stages.at(static_cast<std::size_t>(floor - 1) % stages.size());
}

void enterAdventureFloor(Role& role, int floor) {
  const DungeonRow& stage = stageOfFloor(floor);
  enterDungeon(role, stage, floor, countVictory);
  beginStage(role, stage, [](Role& self) {
    const auto passedBy = [](Role& each) -> int& { return each.state<DungeonProgress>().adventureFloor; };
    passFloor(self, passedBy, enterAdventureFloor);
  });
}

void enterAdventure(Role& role, const ClientEnterAdventureFuben& wish) {
  requireFloor(wish.floor, role.state<DungeonProgress>().adventureFloor);
  const DungeonRow& stage = stageOfFloor(wish.floor);
  requireEntry(role, stage);
  if (!joinFriend(role, stage, wish.floor)) enterAdventureFloor(role, wish.floor);
}

}  // namespace

int maxPassFloor(Role& role, int dungeonId) {
  const auto& progress = role.state<DungeonProgress>();
  if (progress.plots.contains(dungeonId))
    return static_cast<int>(fubensReader::getFubenConfig(dungeonId)->stages.size());
  const auto cavern = progress.floorByCavern.find(dungeonId);
  return cavern == progress.floorByCavern.end() ? 0 : cavern->second;
}

void passFloors(Role& role, int dungeonId, int floor) {
  role.state<DungeonProgress>().floorByCavern[dungeonId] = floor;
  sendProgress(role);
}

void addDungeonRules(GameServer& server) {
  addVisitRules(server);
  addStageRules(server);
  addGoldAndVipRules(server);
  server.on(enter);
  server.on(enterAdventure);
  server.onEntry(Entry::other, sendProgress);
  server.listen([](Role& role, const DemoRoleCreated&) {
    if (maxPassFloor(role, SAMPLE_CAVERN) > 0) return;
    passFloors(role, SAMPLE_CAVERN, 6 * FLOORS_OF_A_RUN);  // as far as its level leads
    role.state<DungeonProgress>().adventureFloor = 2 * FLOORS_OF_A_RUN;
  });
}

}  // namespace standin

// The estate's buildings: construction, upgrades, residents and produce.
#include "rules/estate/Estate.h"

#include "rules/Formations.h"
#include "rules/Knights.h"
#include "rules/Quests.h"
#include "rules/scene/Stage.h"

namespace standin {
namespace {

// Runs the estate by catching up on demand: nothing ticks while nobody looks, and estateOf first
// applies the work and produce that have come due since the last call. The handlers change the
// estate after that, so they see finished upgrades as finished and full stores as full. An end
// time of 0 means that no work is under way, and a knightId of 0 that nobody lives there. Knights
// are shared between buildings, quests and practice, and the checks near the end keep one from
// being housed or sent out twice. A timer looks for new produce only to tell a player who stands
// on the estate.
constexpr int LOBBY = number(EVILLAHOUSETYPE::lobby);
constexpr double PRODUCE_CHECK = 20;  // seconds

using Building = CommVillageBuildData;

// The building's kind must be in the config; bringUpToDate drops the others before it calls this.
const BuildingRow& rowOf(const Building& building) { return *villaconfig::findBuilding(building.buildType); }

// The member pointer lets one search serve both kinds and slots. The result points into the list,
// so adding or removing a building may leave it dangling.
Building* findIn(Estate& estate, std::uint8_t Building::*field, int value) {
  const auto found = std::ranges::find(estate.buildings, value, field);
  return found == estate.buildings.end() ? nullptr : &*found;
}

// The clock

void produce(const Building& building, CommVillaProductData& store, std::uint32_t& from,
             std::uint32_t until) {
  const BuildingRow::Produce& rate = rowOf(building).produce;
  const std::uint32_t rounds = countRounds(from, until, static_cast<std::uint32_t>(rate.seconds));
  // Rounds times level, doubled by a resident: 3 rounds at level 2 with a resident make 12. The
  // 64-bit type keeps the product from overflowing before it is capped.
  const std::int64_t made = std::int64_t{rounds} * building.level * (building.knightId != 0 ? 2 : 1);
  const std::int64_t room = std::int64_t{rate.most} * building.level;
  // The cap grows with the level too: with a most of 10, a level 2 store of 15 that gains 12 stops
  // at 20.
  store.count = static_cast<std::uint32_t>(std::min<std::int64_t>(store.count + made, room));
}

void workUntil(Estate& estate, Building& building, std::uint32_t until) {
  std::uint32_t& from = estate.producedUntil[building.buildType];
  const auto itemId = static_cast<std::uint32_t>(rowOf(building).produce.itemId);
  if (itemId == 0 || building.level == 0) {
    // Time spent without produce or before the first level is skipped, so a new building starts
    // from its completion and gets nothing for the time it was being built.
    from = until;
    return;
  }
  CommVillaProductData store{.itemId = itemId};
  if (!building.villProductArray.empty()) store = building.villProductArray.front();
  produce(building, store, from, until);
  building.villProductArray.clear();
  // An empty array is how the other code knows that there is nothing to collect, so a store of
  // zero is not kept.
  if (store.count > 0) building.villProductArray.push_back(store);
}

// Takes the state directly, since estateOf calls this and would recurse without end.
void bringUpToDate(Role& role) {
  Estate& estate = role.state<Estate>();
  const std::uint32_t now = shortTime();
  estate.lobbyUpTime =
      endWithin(estate.lobbyUpTime, villaconfig::findBuilding(LOBBY)->secondsAt(estate.lobbyLevel));
  if (estate.lobbyUpTime != 0 && estate.lobbyUpTime <= now) {
    ++estate.lobbyLevel;
    estate.lobbyUpTime = 0;
  }
  // A save of another version may have kinds that there are no more.
  std::erase_if(estate.buildings,
                [](const Building& each) { return !villaconfig::findBuilding(each.buildType); });
  for (Building& building : estate.buildings) {
    building.upTime = endWithin(building.upTime, rowOf(building).secondsAt(building.level));
    if (building.upTime != 0 && building.upTime <= now) {
      const std::uint32_t end = std::exchange(building.upTime, 0);
      // The time up to the end of the work is credited at the old level, and only then is the
      // level raised. If the upgrade ended at 1000 and it is now 1600, the last 600 seconds count
      // at the new level.
      workUntil(estate, building, end);
      creditPracticeUntil(role, building, end);
      ++building.level;
    }
    workUntil(estate, building, now);
  }
}

/// How many buildings had something to collect when the client was last told.
struct ShownStores {
  std::ptrdiff_t count = 0;
};

std::ptrdiff_t countStores(const Estate& estate) {
  return std::ranges::count_if(estate.buildings,
                               [](const Building& building) { return !building.villProductArray.empty(); });
}

/// Shows a player who stands on the estate what has been made meanwhile.
void watchProduce(Role& role) {
  // Compares how many stores are filled, not how full they are, so a store that merely grows sends
  // nothing. sendEstate renews the remembered count.
  if (role.place.sceneId != villaconfig::MAP_ID) return;
  if (countStores(estateOf(role)) != role.session<ShownStores>().count) sendEstate(role);
}

// Building and upgrading

std::uint32_t begin(Role& role, const BuildingRow& row, int level) {
  require(level < row.maxLevel(), row.name + "已经是最高等级");
  require(estateOf(role).lobbyLevel >= row.openLimit, "大厅需要" + std::to_string(row.openLimit) + "级");
  take(role, row.upgradePrice());
  role.tip(row.name + (level == 0 ? "开始建造" : "开始升级"));  // the plan shows no difference
  return shortTime() + static_cast<std::uint32_t>(row.secondsAt(level));
}

void requireRoom(Estate& estate, const BuildingRow& row, int slotId) {
  require(villaconfig::findSlot(slotId) && slotId != villaconfig::LOBBY_SLOT, "这里不能建造");
  require(!findIn(estate, &Building::slotId, slotId), "这块地上已经有屋舍了");
  // The caps have a row for each lobby level and a column for each building type, both counted
  // from 1: lobby level 4 and type 2 read row 3, column 1. Buildings still under construction
  // count as standing.
  const auto& caps = villaconfig::findBuilding(LOBBY)->maxBuildCount.at(estate.lobbyLevel - 1u);
  const auto standing = std::ranges::count_if(
      estate.buildings, [&](const Building& building) { return rowOf(building).type == row.type; });
  require(standing < caps.at(static_cast<std::size_t>(row.type - 1)), "建筑数量已达上线");
}

ServerRspBuildLevelUp buildOrUpgrade(Role& role, const ClientReqBuildLevelUp& ask) {
  const BuildingRow* row = villaconfig::findBuilding(ask.buildType);
  require(row && ask.buildType != LOBBY, "不能建造");
  Estate& estate = estateOf(role);
  Building* building = findIn(estate, &Building::buildType, ask.buildType);
  if (!building) {
    requireRoom(estate, *row, ask.slotId);
    const std::uint32_t end = begin(role, *row, 0);
    // A new building is listed at level 0 with its end time; bringUpToDate makes it level 1 once
    // that has passed.
    estate.buildings.push_back({.buildType = ask.buildType, .slotId = ask.slotId, .upTime = end});
    noticeDeeds(role);
    return {{estate.buildings.back()}};
  }
  // There is one building of each kind, so a request that names another slot is refused, not taken
  // for a second one.
  require(building->slotId == ask.slotId, row->name + "已经建在别处");
  require(building->upTime == 0, row->name + "正在施工");
  building->upTime = begin(role, *row, building->level);
  return {{*building}};
}

ServerRepUpLobby upgradeLobby(Role& role, const ClientReqUpLobby& ask) {
  Estate& estate = estateOf(role);
  require(ask.buildId == LOBBY, "不能建造");
  require(estate.lobbyUpTime == 0, "大厅正在施工");
  estate.lobbyUpTime = begin(role, *villaconfig::findBuilding(LOBBY), estate.lobbyLevel);
  return {.level = estate.lobbyLevel, .upTime = estate.lobbyUpTime};
}

// Sets the end to the present instead of raising the level itself, so the caller must run
// bringUpToDate afterwards to complete the work. Callers get the estate through estateOf first,
// which clears work that has already ended, so nobody pays for it.
void payToFinish(Role& role, std::uint32_t& upTime) {
  require(upTime != 0, "这里没有施工");
  take(role, {ingots(villaconfig::get().speedUpPrice(upTime - shortTime()))});
  upTime = shortTime();
}

void speedUp(Role& role, const ClientReqSpeedBuild& ask) {
  Estate& estate = estateOf(role);
  // Slot 0 means the lobby here, whose level and end time lie in the estate itself and not in the
  // building list.
  if (ask.slot == 0) {
    payToFinish(role, estate.lobbyUpTime);
    bringUpToDate(role);
    return role.send(ServerRepUpLobby{.level = estate.lobbyLevel, .upTime = estate.lobbyUpTime});
  }
  Building* building = findIn(estate, &Building::slotId, ask.slot);
  require(building, "这块地还空着");
  payToFinish(role, building->upTime);
  bringUpToDate(role);
  role.send(ServerRspBuildLevelUp{{*building}});
}

// Residents and produce

void settle(Role& role, const ClientReqBuildSettled& ask) {
  constexpr int SETTLE = 1, CANCEL = 2;
  Building* building = findIn(estateOf(role), &Building::slotId, ask.slotId);
  require(building && building->level > 0, "屋舍还没有建好");
  if (ask.type == CANCEL) {
    require(ask.knightId != 0 && building->knightId == ask.knightId, "这位侠客不住在这里");
    // Practice is credited while the resident is still in place, before the change.
    creditPractice(role);
    building->knightId = 0;
    role.tip(knighterrantconfig::find(ask.knightId)->name + "已离开" + rowOf(*building).name);
  } else {
    require(ask.type == SETTLE && ask.knightId != 0, "请先选择侠客");
    requireFreeKnight(role, ask.knightId);
    const auto& specialities = knighterrantconfig::find(ask.knightId)->speciality;
    require(std::ranges::count(specialities, rowOf(*building).hobby) > 0, "这位侠客不擅长此道");
    // A newcomer who replaces a resident leaves the number of working knights as it was, so only
    // an empty building needs a free place.
    if (building->knightId == 0) requireRoomForKnights(role, 1);
    leavePracticeStage(role, ask.knightId);
    building->knightId = ask.knightId;
    role.tip(knighterrantconfig::find(ask.knightId)->name + "已入住" + rowOf(*building).name);
  }
  sendEstate(role);
}

void collect(Role& role, const ClientReqBuildReaping& ask) {
  Building* building = findIn(estateOf(role), &Building::slotId, ask.slot);
  // The kind must match as well as the slot, so a request based on an outdated view of the estate
  // is refused.
  require(building && building->buildType == ask.type && !building->villProductArray.empty(),
          "还没有可以收取的东西");
  std::vector<Cost> harvest;
  for (const CommVillaProductData& store : building->villProductArray)
    harvest.push_back(item(static_cast<int>(store.itemId), store.count));
  tradeAndTell(role, {.give = harvest});
  // Emptied only after the trade, so if that throws, the produce stays in the building.
  building->villProductArray.clear();
  sendEstate(role);
}

ServerRspBuildLevelUp tellOfOne(Role& role, const ClientReqSingleBuildInfo& ask) {
  const Building* building = findIn(estateOf(role), &Building::slotId, ask.slot);
  require(building, "这块地还空着");
  return {{*building}};
}

/// One building of every kind, with work under way, a resident, and something to collect.
void furnishDemoEstate(Role& role, const DemoRoleCreated&) {
  Estate& estate = role.state<Estate>();
  // An estate that has any building is left untouched.
  if (!estate.buildings.empty()) return;
  estate.lobbyLevel = 4;
  const std::uint32_t now = shortTime();
  const struct {
    EVILLAHOUSETYPE kind;
    std::uint8_t level, slotId;
  } samples[] = {{EVILLAHOUSETYPE::inn, 3, 9},        {EVILLAHOUSETYPE::grocery, 2, 10},
                 {EVILLAHOUSETYPE::distillery, 2, 8}, {EVILLAHOUSETYPE::kitchen, 1, 12},
                 {EVILLAHOUSETYPE::flower, 2, 15},    {EVILLAHOUSETYPE::altar, 1, 5},
                 {EVILLAHOUSETYPE::stage, 3, 13},     {EVILLAHOUSETYPE::smithy, 3, 11},
                 {EVILLAHOUSETYPE::desk, 1, 4},       {EVILLAHOUSETYPE::kiosk, 2, 14},
                 {EVILLAHOUSETYPE::lamp, 1, 16}};
  for (const auto& [kind, level, slotId] : samples) {
    const auto buildType = static_cast<std::uint8_t>(kind);
    estate.buildings.push_back({.buildType = buildType, .level = level, .slotId = slotId});
    // An hour back, so the first look at the estate finds an hour's produce to collect.
    estate.producedUntil[buildType] = now - 3600;
  }
  // Looked up after the loop, because adding buildings can move the list.
  Building& smithy = *findIn(estate, &Building::buildType, number(EVILLAHOUSETYPE::smithy));
  smithy.upTime = now + static_cast<std::uint32_t>(rowOf(smithy).secondsAt(smithy.level));
  findIn(estate, &Building::buildType, number(EVILLAHOUSETYPE::inn))->knightId = 1012;
}

}  // namespace

Estate& estateOf(Role& role) {
  bringUpToDate(role);
  return role.state<Estate>();
}

// Slot, kind and a finished first level must all fit. The reference stays good only while the
// building list keeps its size.
CommVillageBuildData& buildingOf(Role& role, EVILLAHOUSETYPE kind, int slotId) {
  Building* building = findIn(estateOf(role), &Building::slotId, slotId);
  require(building && building->buildType == number(kind) && building->level > 0, "屋舍还没有建好");
  return *building;
}

bool hasResident(Role& role, EVILLAHOUSETYPE kind) {
  const Building* building = findIn(estateOf(role), &Building::buildType, number(kind));
  return building && building->knightId != 0;
}

// Remembers the number of filled stores that goes out, so watchProduce keeps quiet until it
// changes.
void sendEstate(Role& role) {
  const Estate& estate = estateOf(role);
  role.session<ShownStores>().count = countStores(estate);
  role.send(ServerRspBuildData{
      .level = estate.lobbyLevel, .upTime = estate.lobbyUpTime, .villageBuildArray = estate.buildings});
}

// True only while the quest's time runs. A knight whose quest has ended but is not yet settled is
// no longer away, though requireKnightAtHand still refuses him.
bool isAway(Role& role, std::int64_t knightId) {
  return std::ranges::any_of(estateOf(role).quests, [=](const CommVillageTaskInfo& quest) {
    return quest.finishTime > shortTime() && std::ranges::count(quest.dispatchList, knightId) > 0;
  });
}

void requireKnightAtHand(Role& role, std::int64_t knightId) {
  const Estate& estate = estateOf(role);
  recruitedKnight(role, knightId);
  require(std::ranges::none_of(estate.buildings,
                               [=](const Building& building) { return building.knightId == knightId; }),
          "这位侠客已有住处");
  require(std::ranges::none_of(estate.quests,
                               [=](const CommVillageTaskInfo& quest) {
                                 return std::ranges::count(quest.dispatchList, knightId) > 0;
                               }),
          "这位侠客正在外办差");
}

// Stricter than being at hand: the knight must not stand in the attack line-up either.
void requireFreeKnight(Role& role, std::int64_t knightId) {
  requireKnightAtHand(role, knightId);
  require(!isInAttackLineUp(role, knightId), "这位侠客正在阵中");
}

void requireRoomForKnights(Role& role, int more) {
  const Estate& estate = estateOf(role);
  auto working = std::ranges::count_if(estate.buildings,
                                       [](const Building& building) { return building.knightId != 0; });
  // Knights on a quest hold their places until it is settled, even when its time is over. With 2
  // residents, 3 knights on quests and room for 6, one more can be put to work.
  for (const CommVillageTaskInfo& quest : estate.quests) working += std::ssize(quest.dispatchList);
  const int room = villaconfig::findBuilding(LOBBY)->enterCountAt(estate.lobbyLevel);
  require(working + more <= room, "山庄人手已满，请先升级大厅");
}

void leavePracticeStage(Role& role, std::int64_t knightId) {
  // Credits the practice so far before the knight is taken off the lists.
  creditPractice(role);
  for (Building& building : estateOf(role).buildings)
    std::erase_if(building.villBuildKnightArray,
                  [=](const CommVillaBuildKnightData& posted) { return posted.id == knightId; });
}

void addEstateRules(GameServer& server) {
  server.on([](Role& role, const ClientReqBuildData&) { sendEstate(role); });
  server.on(buildOrUpgrade);
  server.on(upgradeLobby);
  server.on(speedUp);
  server.on(settle);
  server.on(collect);
  server.on(tellOfOne);
  server.listen(furnishDemoEstate);
  // The check is set up when a role enters, and runs every PRODUCE_CHECK seconds wherever it is;
  // watchProduce itself returns early off the estate.
  server.onEntry(Entry::other, [](Role& role) { role.every(PRODUCE_CHECK, watchProduce); });
}

}  // namespace standin

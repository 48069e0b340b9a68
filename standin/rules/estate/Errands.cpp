// The estate's quests: knights leave on a mission, and bring home what it pays if all goes well.
#include "rules/Knights.h"
#include "rules/estate/Estate.h"

namespace standin {
namespace {

// Keeps a mission board in the estate's quests, sends knights out on its errands and settles them
// when they return. An errand with an empty dispatchList is on offer; once it is filled,
// finishTime says from when the errand can be settled. The requests reach the board through
// errandsOf, which first brings it in line with the configured missions. Settling puts a fresh
// errand with a new sortId in the old one's place, so the mission is on offer again at once.
constexpr std::size_t MAX_KNIGHTS = 3;
constexpr int DESK_RESIDENT_CHANCE = 10;  // percent that a resident of the command desk adds

using Errand = CommVillageTaskInfo;
using Mission = EstateConfig::Mission;

/// Numbers the quests of a role.
struct ErrandCount {
  std::uint32_t last = 0;
  SAVED(ErrandCount, last);
};

// The counter is raised before use, so the first errand gets 1, and a count of 0 means that the
// role has never had one.
Errand newErrand(Role& role, const Mission& mission) {
  return {.sortId = ++role.state<ErrandCount>().last, .tid = static_cast<std::uint32_t>(mission.id)};
}

/// Each mission is there once: on offer, or with knights on it.
std::vector<Errand>& errandsOf(Role& role) {
  std::vector<Errand>& errands = estateOf(role).quests;
  // This has to come first, since the loop at the end dereferences the config of each errand that
  // is left.
  std::erase_if(errands, [](const Errand& errand) { return !missionsReader::getMissionsConfig(errand.tid); });
  for (const Mission& mission : villaconfig::get().missions)
    if (std::ranges::count(errands, static_cast<std::uint32_t>(mission.id), &Errand::tid) == 0)
      errands.push_back(newErrand(role, mission));
  for (Errand& errand : errands) {
    const int seconds = missionsReader::getMissionsConfig(static_cast<int>(errand.tid))->missionTime;
    errand.finishTime = endWithin(errand.finishTime, seconds);
  }
  return errands;
}

ServerRepVillaTaskInfo tellErrands(Role& role, const ClientReqVillaTaskInfo&) { return {errandsOf(role)}; }

// Number and mission must both match, so a repeated request for an errand that has been settled
// and replaced is refused. The reference points into the quest list and holds only until that list
// grows or shrinks.
Errand& findErrand(Role& role, std::uint32_t sortId, std::uint32_t missionId) {
  std::vector<Errand>& errands = errandsOf(role);
  const auto found = std::ranges::find(errands, sortId, &Errand::sortId);
  require(found != errands.end() && found->tid == missionId, "没有这桩差事");
  return *found;
}

void requireKnightsFor(Role& role, const std::vector<std::uint16_t>& knights) {
  require(!knights.empty(), "最少需要一名侠客执行任务");
  // The set drops duplicates, so a knight named twice makes it smaller than the list. He would
  // otherwise count twice towards the chance and the reward.
  require(knights.size() <= MAX_KNIGHTS && std::set(knights.begin(), knights.end()).size() == knights.size(),
          "人选不对");
  for (const int id : knights) requireFreeKnight(role, id);
  requireRoomForKnights(role, static_cast<int>(knights.size()));
}

void sendOut(Role& role, const ClientReqVillaDispatchTask& ask) {
  Errand& errand = findErrand(role, ask.sortId, ask.sid);
  const Mission& mission = *missionsReader::getMissionsConfig(errand.tid);
  require(errand.dispatchList.empty(), "已经派人去了");
  requireKnightsFor(role, ask.dispatchList);
  // Paid only after the checks above, so a refused request costs nothing.
  take(role, {boundIngots(mission.missionSource)});
  errand.dispatchList = ask.dispatchList;
  errand.finishTime = shortTime() + static_cast<std::uint32_t>(mission.missionTime);
  for (const int id : ask.dispatchList) leavePracticeStage(role, id);
  sendEstate(role);
  role.send(ServerRepVillaDispatchTask{{errand}});
}

// Adds up percentages: if three knights bring 20 each and the desk has a resident, the chance is
// 70.
bool succeeds(Role& role, const Errand& errand, const Mission& mission) {
  std::int64_t chance = hasResident(role, EVILLAHOUSETYPE::desk) ? DESK_RESIDENT_CHANCE : 0;
  for (const int id : errand.dispatchList) {
    const KnightData& knight = recruitedKnight(role, id);
    chance +=
        villaconfig::get().chanceOf(mission, *knighterrantconfig::find(id), knight.level, knight.friendly);
  }
  return role.server().dice.percent(static_cast<double>(chance));
}

/// Each knight with a warm heart brings home one more of each.
std::vector<Cost> rewardFor(Role& role, const Errand& errand, const Mission& mission) {
  const auto bringsMore = [&role](int id) {
    const auto crafts = knighterrantconfig::find(id)->craftsAt(recruitedKnight(role, id).friendly).strong;
    return std::ranges::any_of(crafts, [](int craftId) {
      const auto* craft = villaCraftsReader::getCraftsConfig(craftId);
      return craft && craft->bringsMore();
    });
  };
  std::vector<Cost> reward = mission.awards;
  // The extra is per knight and per kind of award: with two such knights, awards of 5 and 1 become
  // 7 and 3.
  for (Cost& award : reward) award.count += std::ranges::count_if(errand.dispatchList, bringsMore);
  return reward;
}

ServerRepVillaFinishTask finish(Role& role, const ClientReqVillaFinishTask& ask) {
  Errand& errand = findErrand(role, ask.sortId, ask.tid);
  const Mission& mission = *missionsReader::getMissionsConfig(errand.tid);
  require(!errand.dispatchList.empty() && errand.finishTime <= shortTime(), "差事还没有办完");
  const std::vector<Cost> reward = rewardFor(role, errand, mission);
  // Checked before the roll, so a full bag leaves the errand as it is, to be settled later.
  require(canTrade(role, {.give = reward}), "背包已满");
  const bool isDone = succeeds(role, errand, mission);
  if (isDone) tradeAndTell(role, {.give = reward});
  // The knights learn whether or not the mission succeeded. This must run before the errand is
  // replaced, which empties its dispatchList.
  for (const int id : errand.dispatchList) addKnightExperience(role, id, mission.awardEXPKnight);
  role.tip(mission.missionName + (isDone ? "：马到成功" : "：无功而返，侠客们长了见识"));
  errand = newErrand(role, mission);
  return {.sortId = ask.sortId, .villageTaskList = {errand}};
}

/// One quest has ended, and one goes on.
void sendSamplesOut(Role& role, const DemoRoleCreated&) {
  // Errands that are already numbered mean that the board is in use, and it is left alone.
  if (role.state<ErrandCount>().last != 0) return;
  const struct {
    int missionId;
    std::uint16_t knightId;
    bool hasEnded;
  } samples[] = {{3, 1012, true}, {5, 1013, false}};
  for (const auto& [missionId, knightId, hasEnded] : samples) {
    Errand& errand = *std::ranges::find(errandsOf(role), static_cast<std::uint32_t>(missionId), &Errand::tid);
    const int seconds = hasEnded ? 0 : missionsReader::getMissionsConfig(missionId)->missionTime;
    errand.dispatchList = {knightId};
    // With 0 seconds the errand ends now, and finish accepts it at once.
    errand.finishTime = shortTime() + static_cast<std::uint32_t>(seconds);
  }
}

}  // namespace

void addErrandRules(GameServer& server) {
  server.on(tellErrands);
  server.on(sendOut);
  server.on(finish);
  server.listen(sendSamplesOut);
  // The pickers of other tasks leave out who is away.
  server.onEntry(Entry::other, [](Role& role) { role.send(tellErrands(role, {})); });
}

}  // namespace standin

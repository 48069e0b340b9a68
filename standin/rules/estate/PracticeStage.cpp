// The practice stage, where knights gain experience by the minute.
#include "rules/Knights.h"
#include "rules/estate/Estate.h"

namespace standin {
namespace {

constexpr std::uint32_t ROUND = 60;       // seconds
constexpr int REPORTS = 10 * ROUND;       // rare, since each refreshes the open windows
constexpr int EXPERIENCE_PER_ROUND = 20;  // for each level of the stage

using Posted = CommVillaBuildKnightData;

struct Practice {
  std::map<int, std::uint32_t> creditedUntil;  // short time, by knight
  SAVED(Practice, creditedUntil);
};

/// The places of a practice stage: a row of two more with each level.
int placesAt(int level) {
  // The rows end with the lobby's list of counts: if that has 5 entries, level 3 gives 2 * 4 = 8
  // places, and level 5 gives 10 instead of 12.
  const auto rows = villaconfig::findBuilding(number(EVILLAHOUSETYPE::lobby))->maxBuildCount.size();
  return 2 * std::min(level + 1, static_cast<int>(rows));
}

ServerRspBuildLevelUp post(Role& role, const ClientReqStageDispatchKnight& ask) {
  // Pays the knights up to now, before the one at the wanted place is pushed off below and is no
  // longer found by the credit.
  creditPractice(role);
  CommVillageBuildData& stage = buildingOf(role, EVILLAHOUSETYPE::stage, ask.slot);
  std::vector<Posted>& knights = stage.villBuildKnightArray;
  require(ask.pos >= 1 && ask.pos <= placesAt(stage.level), "这个位置还没有开启");
  require(std::ranges::count(knights, ask.knightId, &Posted::id) == 0, "这位侠客已经在练武了");
  requireKnightAtHand(role, ask.knightId);
  std::erase_if(knights, [&](const Posted& other) { return other.pos == ask.pos; });
  knights.push_back({.id = ask.knightId, .pos = ask.pos});
  // Starts the clock anew. recall leaves the old time in the map, and without this line the knight
  // would be paid for the time between two stays.
  role.state<Practice>().creditedUntil[static_cast<int>(ask.knightId)] = shortTime();
  return {{stage}};
}

ServerRspBuildLevelUp recall(Role& role, const ClientReqRecallKnight& ask) {
  creditPractice(role);
  CommVillageBuildData& stage = buildingOf(role, EVILLAHOUSETYPE::stage, ask.slot);
  // Knight and place must both match, or nobody is removed and the request is refused.
  const Posted posted{.id = ask.knightId, .pos = ask.pos};
  require(std::erase(stage.villBuildKnightArray, posted) > 0, "此位置未派遣侠客");
  return {{stage}};
}

void postSample(Role& role, const DemoRoleCreated&) {
  // A role with a record here has used the stage before and gets no sample.
  if (!role.state<Practice>().creditedUntil.empty()) return;
  for (CommVillageBuildData& building : estateOf(role).buildings)
    if (building.buildType == number(EVILLAHOUSETYPE::stage) && building.villBuildKnightArray.empty())
      building.villBuildKnightArray = {{.id = 1015, .pos = 1}};
}

}  // namespace

void creditPracticeUntil(Role& role, const CommVillageBuildData& building, std::uint32_t until) {
  auto& creditedUntil = role.state<Practice>().creditedUntil;
  for (const Posted& posted : building.villBuildKnightArray) {
    const int id = static_cast<int>(posted.id);
    // A knight without a record gets one at `until`, so that the count begins there and not at 0.
    const std::uint32_t rounds =
        countRounds(creditedUntil.try_emplace(id, until).first->second, until, ROUND);
    // At level 3 a round brings 3 * 20 = 60, or 120 if the building's knightId is set. The product
    // below is widened to 64 bits, as many rounds can pile up during an absence.
    const int gain = building.level * EXPERIENCE_PER_ROUND * (building.knightId != 0 ? 2 : 1);
    if (rounds > 0) addKnightExperience(role, id, std::int64_t{rounds} * gain);
  }
}

void creditPractice(Role& role) {
  for (const CommVillageBuildData& building : estateOf(role).buildings)
    creditPracticeUntil(role, building, shortTime());
}

void addPracticeStageRules(GameServer& server) {
  server.on(post);
  server.on(recall);
  server.listen(postSample);
  server.onEntry(Entry::other, [](Role& role) {
    creditPractice(role);
    role.every(REPORTS, creditPractice);
  });
}

}  // namespace standin

// Achievements: progress follows the role's properties, and each reward can be claimed once.
#include "Rules.h"
#include "config/Achieves.h"
#include "engine/core/Clock.h"
#include "schema/binary/achieve.h"

namespace standin {
namespace {

struct Achievements {
  std::map<int, std::int64_t> best;      // the highest value so far, by `ECondType`
  std::map<int, std::uint32_t> claimed;  // the time, by reward index
  SAVED(Achievements, best, claimed);
};

std::int64_t currentValue(const Role& role, int condType) {
  switch (ECondType{condType}) {
    case ECondType::ctLevel:
      return role.actor.level;
    case ECondType::ctFight:
      return role.actor.fightValue;
    case ECondType::ctRenown:
      return role.actor.renown;
    case ECondType::ctMoney:
      return role.actor.coin;
    default:
      throw pv::Error("no achievement counts conditions of type " + std::to_string(condType));
  }
}

/// Unlike other times, the client reads this one as seconds since 1970.
std::uint32_t claimTime() { return static_cast<std::uint32_t>(pv::Clock::now()); }

CommAchieveData report(Role& role, int type) {
  auto& state = role.state<Achievements>();
  CommAchieveData data{.achieveType = static_cast<std::uint8_t>(type)};
  for (const Achieve* row : achieveReader::getAchieveTypeDataByType(type)) {
    const CommAwardData cond{
        .type = static_cast<std::uint8_t>(row->cond.type),
        .id = static_cast<std::uint32_t>(row->cond.id),
        .count = static_cast<int>(std::min<std::int64_t>(state.best[row->cond.type], INT32_MAX))};
    if (std::ranges::count(data.condsList, cond) == 0) data.condsList.push_back(cond);
    if (const auto claim = state.claimed.find(row->id); claim != state.claimed.end())
      data.obtainList.push_back(
          {.id = static_cast<std::uint32_t>(row->id), .obtain = true, .time = claim->second});
  }
  return data;
}

std::vector<CommAchieveData> report(Role& role, const std::set<int>& types) {
  std::vector<CommAchieveData> list;
  for (const int type : types) list.push_back(report(role, type));
  return list;
}

void countProgress(Role& role, const PropertiesChanged&) {
  auto& best = role.state<Achievements>().best;
  std::set<int> advanced;
  for (const Achieve& row : achieveReader::all()) {
    const std::int64_t before = best[row.cond.type];
    if (before < row.cond.value && currentValue(role, row.cond.type) > before) advanced.insert(row.type);
  }
  for (auto& [condType, value] : best) value = std::max(value, currentValue(role, condType));
  if (!advanced.empty()) role.send(ServerRepRefreshAchieve{.achieveDataList = report(role, advanced)});
}

ServerRepAchieveList list(Role& role, const ClientReqAchieveList&) {
  std::set<int> types;
  for (const Achieve& row : achieveReader::all()) types.insert(row.type);
  return {.achieveDataList = report(role, types)};
}

ServerRepRefreshAchieve claim(Role& role, const ClientReqGetReward& ask) {
  const Achieve* row = achieveReader::find(ask.id);
  require(row && row->type == ask.achieveType, "没有这项成就");
  auto& state = role.state<Achievements>();
  require(!state.claimed.contains(row->id), "奖励已经领过了");
  require(state.best[row->cond.type] >= row->cond.value, "成就尚未达成");
  give(role, row->awards);
  state.claimed[row->id] = claimTime();
  return {.achieveDataList = {report(role, row->type)}};
}

/// Gives the demo role achievements in all three states.
void markFirstAsClaimed(Role& role, const DemoRoleCreated&) {
  role.state<Achievements>().claimed[achieveReader::all().begin()->id] = claimTime();
}

}  // namespace

void addAchievementRules(GameServer& server) {
  server.on(list);
  server.on(claim);
  server.listen(countProgress);
  server.listen(markFirstAsClaimed);
}

}  // namespace standin

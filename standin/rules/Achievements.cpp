// Achievements: progress follows what the role is and has, and each reward can be claimed once.
#include "Rules.h"
#include "config/Achieves.h"
#include "config/Skills.h"
#include "engine/core/Clock.h"
#include "rules/Knights.h"
#include "rules/Skills.h"
#include "schema/binary/achieve.h"

namespace standin {
namespace {

// What is kept for each role. The values never fall, so a role that spends its coins or gives
// items away keeps its progress.
struct Achievements {
  // The highest values so far
  std::map<int, std::int64_t> best;      // by `ECondType`
  // `best` has one value for each type, which isn't enough here: five of one item must not count
  // for another.
  std::map<int, std::int64_t> bestHeld;  // of the condition `ctItem`, by item
  std::map<int, std::uint32_t> claimed;  // the time, by reward index
  SAVED(Achievements, best, bestHeld, claimed);

  // Adds a zero for a condition that was never counted, so even a mere look can make the maps
  // grow. The reference stays good while they do, and `count` writes through it.
  std::int64_t& bestFor(const Achieve::Cond& cond) {
    return ECondType{cond.type} == ECondType::ctItem ? bestHeld[cond.id] : best[cond.type];
  }
};

std::int64_t highestSkillLevel(Role& role) {
  int highest = 0;
  for (const Skill& row : skillReader::all())
    if (const KnownSkill* skill = findSkill(role, row.id)) highest = std::max<int>(highest, skill->level);
  return highest;
}

// Knights that the role hasn't met are skipped, so it is 0 without any.
std::int64_t highestFriendliness(Role& role) {
  std::int64_t highest = 0;
  for (const KnightRow& row : knighterrantconfig::knightErrants())
    if (const KnightData* knight = findKnight(role, row.id))
      highest = std::max<std::int64_t>(highest, knight->friendly);
  return highest;
}

// The value at this moment, which may be lower than the best. `count` asks for it for each row of
// the table, so a row of a type without a case here makes every count throw.
std::int64_t currentValue(Role& role, const Achieve::Cond& cond) {
  switch (ECondType{cond.type}) {
    case ECondType::ctLevel:
      return role.actor.level;
    case ECondType::ctFight:
      return role.actor.fightValue;
    case ECondType::ctRenown:
      return role.actor.renown;
    case ECondType::ctLilian:
      return role.actor.lilian;
    case ECondType::ctRootExp:
      return role.actor.rootExp;
    case ECondType::ctSkillLevel:
      return highestSkillLevel(role);
    case ECondType::ctKeFriendly:
      return highestFriendliness(role);
    case ECondType::ctItem:
      // Fish are counted in both bags, so moving them into the main one doesn't change the sum.
      return bagOf(role).count(cond.id) + bagOf(role, EBagType::ipFish).count(cond.id);
    case ECondType::ctMoney:
      return role.actor.coin;
    default:
      throw pv::Error("no achievement counts conditions of type " + std::to_string(cond.type));
  }
}

/// Unlike other times, the client reads this one as seconds since 1970.
std::uint32_t claimTime() { return static_cast<std::uint32_t>(pv::Clock::now()); }

CommAchieveData report(Role& role, int type) {
  auto& state = role.state<Achievements>();
  CommAchieveData data{.achieveType = static_cast<std::uint8_t>(type)};
  for (const Achieve* row : achieveReader::getAchieveTypeDataByType(type)) {
    // The message has only an int for the count, so larger values are cut to INT32_MAX.
    const CommAwardData cond{
        .type = static_cast<std::uint8_t>(row->cond.type),
        .id = static_cast<std::uint32_t>(row->cond.id),
        .count = static_cast<int>(std::min<std::int64_t>(state.bestFor(row->cond), INT32_MAX))};
    // Rows often differ only in the value they ask for. With a best level of 12, those for levels
    // 10 and 20 both give the count 12, which is sent once.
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

/// Returns the types of the achievements that have come closer.
std::set<int> count(Role& role) {
  auto& state = role.state<Achievements>();
  std::set<int> advanced;
  // Looks at all rows before any best value rises, since rows share these values. If the first row
  // raised it from 9 to 12, the next one would see no progress.
  for (const Achieve& row : achieveReader::all()) {
    const std::int64_t before = state.bestFor(row.cond);
    // A row that was already reached stays silent: when 9 becomes 12, the rows for 10 and 20
    // advance, but not the one for 5.
    if (before < row.cond.value && currentValue(role, row.cond) > before) advanced.insert(row.type);
  }
  for (const Achieve& row : achieveReader::all()) {
    std::int64_t& best = state.bestFor(row.cond);
    best = std::max(best, currentValue(role, row.cond));
  }
  return advanced;
}

// The count comes first, so the report holds the new values. Without progress nothing is sent.
void countProgress(Role& role) {
  const std::set<int> advanced = count(role);
  if (!advanced.empty()) role.send(ServerRepRefreshAchieve{.achieveDataList = report(role, advanced)});
}

ServerRepAchieveList list(Role& role, const ClientReqAchieveList&) {
  count(role);  // an achievement may be newer than what the role has done
  std::set<int> types;
  for (const Achieve& row : achieveReader::all()) types.insert(row.type);
  return {.achieveDataList = report(role, types)};
}

ServerRepRefreshAchieve claim(Role& role, const ClientReqGetReward& ask) {
  const Achieve* row = achieveReader::find(ask.id);
  // The client names both the row and its type, and they have to match, since the answer reports
  // the type of the row.
  require(row && row->type == ask.achieveType, "没有这项成就");
  auto& state = role.state<Achievements>();
  require(!state.claimed.contains(row->id), "奖励已经领过了");
  // Asks for the best value, not the present one, so coins spent since then don't matter.
  require(state.bestFor(row->cond) >= row->cond.value, "成就尚未达成");
  // The reward comes before the mark: if giving it throws, the achievement stays unclaimed and the
  // role can ask again.
  tradeAndTell(role, {.give = row->awards});
  state.claimed[row->id] = claimTime();
  return {.achieveDataList = {report(role, row->type)}};
}

/// Gives the demo role achievements in all three states.
void markFirstAsClaimed(Role& role, const DemoRoleCreated&) {
  // A claim that is already there keeps its time. The table must have at least one row.
  role.state<Achievements>().claimed.try_emplace(achieveReader::all().begin()->id, claimTime());
}

}  // namespace

// Each of these events counts the whole table anew. So a value without a listener of its own, such
// as friendliness, is noticed at the next event or when the client asks for the list.
void addAchievementRules(GameServer& server) {
  server.on(list);
  server.on(claim);
  server.listen([](Role& role, const PropertiesChanged&) { countProgress(role); });
  server.listen([](Role& role, const ItemGained&) { countProgress(role); });
  server.listen([](Role& role, const SkillLevelReached&) { countProgress(role); });
  server.listen(markFirstAsClaimed);
}

}  // namespace standin

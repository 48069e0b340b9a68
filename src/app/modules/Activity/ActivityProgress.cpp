// The player's progress: what each kind of activity derives from it, and the questions about it.
#include <algorithm>
#include <cmath>

#include "app/common/StringUtil.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamebase/queries/ActivityQueries.h"
#include "app/modules/Activity/ActivityCache.h"
#include "app/modules/Activity/ActivityEvents.h"
#include "app/modules/Player/PlayerCache.h"
#include "schema/remote/gamedef.h"

using EventDispatcher::dispatchEvent;
using namespace ActivityJson;
using Proto::Public::EGameBehaviorDef;
using pv::Json;
using enum EActiveType;

namespace {

// `BOARD_END` lies one past the last cell; a figure there has passed the whole board.
constexpr int BOARD_CELLS = 30, BOARD_END = BOARD_CELLS + 1;
constexpr int CLAIMED = 2, NOT_CLAIMED = 3;
constexpr double DRAW_COST = 50;  // of the lucky diamond, in activity points

bool isOne(const Json& value) { return value == Json(1); }
bool isObject(const Json& value) { return value.isRecord() || value.isList(); }

/// The progress of some pages is a list, which has no keys.
void set(ActivityInfo& activity, std::string_view key, Json value) {
  // For a list the value is dropped without notice, so flags derived for such progress are not
  // stored.
  if (!activity.msg.isList()) activity.msg.set(key, std::move(value));
}

/// The pairs of "1,100#2,500".
std::vector<std::pair<double, double>> pairsOf(const Json& text) {
  std::vector<std::pair<double, double>> pairs;
  for (const std::string& piece : StringUtil::split(text.toText(), "#")) {
    const auto numbers = numbersOf(Json(piece), ",");
    // A piece with fewer than two numbers is left out, such as the empty one after a final "#".
    if (numbers.size() > 1) pairs.emplace_back(numbers[0], numbers[1]);
  }
  return pairs;
}

/// The draws that the recharged amount has unlocked.
double unlockedDraws(const ActivityInfo& activity) {
  double unlocked = 0;
  // With "1,100#2,500" a recharge of 300 unlocks 1 draw and one of 500 unlocks 2. Taking the
  // maximum makes the order of the pairs irrelevant.
  for (const auto& [draw, amount] : pairsOf(activity.viewData()["data"]["condt"]))
    if (amount <= activity.msg["condt"].toNumber()) unlocked = std::max(unlocked, draw);
  return unlocked;
}

bool canGetWord(const ActivityCache& cache, const ActivityInfo& activity) {
  return std::ranges::any_of(activity.viewData()["data"].list(), [&](const Json& row) {
    const int type = intOf(row["type"]);
    // One row that passes is enough for the whole activity, so a row short of its condition just
    // gives way to the next.
    if (cache.getCollectProgressByType(activity.id, type) < row["condt"].toInteger()) return false;
    // The kinds differ: equipment copies do not count here, online time and activity count until
    // they are claimed, and the rest count as soon as the progress suffices, whatever "hadGet"
    // says.
    switch (static_cast<EGameBehaviorDef>(type)) {
      case EGameBehaviorDef::EGameBehaviorEquipCopy:
        return false;
      case EGameBehaviorDef::EGameBehaviorOnline:
      case EGameBehaviorDef::EGameBehaviorActivity:
        return cache.getCollectStateByType(activity.id, type) == NOT_CLAIMED;
      default:
        return true;
    }
  });
}

/// Cells count from 1; the figure has passed all up to its own.
bool canGetFromBoard(const ActivityInfo& activity) {
  const std::int64_t data = activity.msg["data"].toInteger();
  // A value outside 0 to 30 is taken as the end: both -1 and 31 become 31, and all cells count as
  // passed. With 0 none has been passed.
  const std::int64_t figure = data >= 0 && data <= BOARD_CELLS ? data : BOARD_END;
  std::int64_t position = 0;
  for (const Json& cell : activity.viewData()["data"].list()) {
    // Cells without a reward are counted too, since the position is what "hadGet" lists. With the
    // figure at 4, the fifth cell ends the search.
    if (++position > figure) return false;
    const bool hasReward = cell["type"] == Json(1) || cell["type"] == Json(2);
    if (hasReward && !contains(activity.msg["hadGet"], Json(position))) return true;
  }
  return false;
}

/// The counts of "3,1#5,2#" for each row of the configuration.
Json countsByRow(const ActivityInfo& activity, const Json& text) {
  const auto pairs = pairsOf(text);
  Json::List counts;
  for (const Json& row : activity.viewData()["data"].list()) {
    // Brings the counts into the order of the rows: "3,1#5,2#" for rows with the conditions 5, 3
    // and 7 gives 2, 1, 0. A row without a condition looks for -1.
    const auto pair =
        std::ranges::find(pairs, row["condt"].toNumber(-1), [](const auto& each) { return each.first; });
    counts.emplace_back(pair == pairs.end() ? 0 : Json(pair->second).toInteger());
  }
  return counts;
}

void setOpenings(ActivityInfo& activity, std::int64_t freeTime, std::int64_t goldTime) {
  using TreasureHunt = ActivityInfo::TreasureHunt;
  // Made only if missing, so that a new count of openings does not wipe the grid already stored.
  if (!activity.treasureHunt) activity.treasureHunt = TreasureHunt{};
  // The arguments are openings used, not left. With 3 free and 1 used, 2 free ones remain. With
  // all free ones used and 1 of 5 paid ones, 4 remain for coins. After that an opening costs
  // ingots.
  const std::int64_t freeLeft = activity.viewData()["free_time"].toInteger() - freeTime;
  const std::int64_t paidLeft = activity.viewData()["gold_time"].toInteger() - goldTime;
  activity.treasureHunt->useTime = freeLeft > 0 ? freeLeft : paidLeft;
  activity.treasureHunt->useUnit = freeLeft > 0   ? TreasureHunt::freeOpening
                                   : paidLeft > 0 ? TreasureHunt::coinOpening
                                                  : TreasureHunt::ingotOpening;
  set(activity, "hrc_get", freeLeft > 0 ? 1 : 0);
}

void updateTreasureHunt(ActivityInfo& activity) {
  const Json& msg = activity.msg;
  setOpenings(activity, msg["free_time"].toInteger(), msg["gold_time"].toInteger());
  // Progress without a grid leaves the former one in place.
  if (!msg["grid_data"].isText()) return;
  std::vector<int>& grid = activity.treasureHunt->gridData;
  grid.clear();
  // One digit per cell: "012" becomes 0, 1, 2.
  for (const char digit : msg["grid_data"].toText()) grid.push_back(digit - '0');
}

}  // namespace

/// Sets "hrc_get" and "canTurn" for the kinds whose server does not.
void ActivityCache::applyProgressRule(ActivityInfo& activity) {
  const Json& msg = activity.msg;
  const Json& viewData = activity.viewData();
  const auto setCanGet = [&](bool canGet) { set(activity, "hrc_get", canGet ? 1 : 0); };
  // Can raise the flag but not lower it, so a "canTurn" sent by the server survives when the rule
  // fails.
  const auto turnIf = [&](bool canTurn) {
    if (canTurn) set(activity, "canTurn", 1);
  };
  switch (activity.code) {
    case EActiveTypeRebateTurntable:
      // Writes 0 as well, so here the rule overrides whatever "canTurn" the server sent.
      return set(activity, "canTurn", unlockedDraws(activity) > msg["drawNum"].toNumber() ? 1 : 0);
    case EActiveTypeLuckyStar:
      return turnIf(!viewData["lk_cft"].isNull() && !msg["lk_ft"].isNull() &&
                    viewData["lk_cft"].toInteger() > msg["lk_ft"].toInteger());
    case EActiveTypeLuckyDiamond:
      // The points come from the progress here, whereas `updateLuckyGo` asks for the current ones.
      return turnIf(getLuckyDiamondSpins(activity, msg["condt"].toNumber()) > 0);
    case EActiveTypeCollectWord:
      return setCanGet(canGetWord(*this, activity));
    case EActiveTypeTreasureHunt:
      // The data is updated before the event goes out, so that listeners find the new state.
      updateTreasureHunt(activity);
      return dispatchEvent(EventType::ACTIVITY_TREASUREHUNT_UPDATE_EVENT);
    case EActiveTypeLuckyStarEx: {
      const std::int64_t cost = viewData["lk_cost"].toInteger();
      // The cost is also kept in the cache itself, apart from the activity.
      luckyStarExCost = cost;
      using Proto::Public::EPriceUnit;
      return setCanGet(Cache::playerCache().getMoneyByUnit(EPriceUnit::EPriceUnitCredit) >= cost);
    }
    case EActoveTypeDailyChargeRebate:
      // A missing "hadGet" means the same as false: not claimed yet.
      return setCanGet(msg["num"].toInteger() > 0 &&
                       (msg["hadGet"].isNull() || msg["hadGet"] == Json(false)));
    case EActiveTypeGridTreasure:
      return setCanGet(canGetFromBoard(activity));
    // Replaces both texts by lists of numbers under the same keys. It therefore needs freshly
    // received progress; a second pass over the same one would not find the texts.
    case EActiveTypeVipLimitBuy:
      set(activity, "perRec", countsByRow(activity, msg["perRec"]));
      set(activity, "sevRec", countsByRow(activity, msg["sevRec"]));
      return dispatchEvent(EventType::VIPLIMITBUY_NUM_UPDATE);
    case EActiveTypeFirstChargeGroup:
      // The group's data must have the new progress before it is asked for its red dot.
      firstChargeGroupData.setMsgInfo(msg);
      setCanGet(firstChargeGroupData.updateRedDotFirstChargeGroup());
      return dispatchEvent(EventType::FIRSTCHARGE_GROUP_UPDATE);
    default:
      return;
  }
}

void ActivityCache::hideIfFinished(const ActivityInfo& activity) {
  if (isOne(activity.msg["hide"])) deleteActivityById(activity.id, onlyDeleteIcon);
}

void ActivityCache::setActivityMsg(const Proto::Public::SActiveMsg& message) {
  const ActivityPtr activity = getActivityById(message.activeId, ignoreLevel);
  if (!activity) return;
  // Text that cannot be decoded becomes null, and the next line discards plain values such as a
  // number, so from there on the progress is a record, a list or empty.
  activity->msg = jsonDecode(message.extendJson).value_or(Json());
  if (!isObject(activity->msg)) activity->msg = {};
  if (activity->msg.isList()) activity->msg = withShortLists(activity->msg);  // the rows of a page
  if (!activity->msg.isNull()) {
    // The derived flags are set first, so that the prompt below is updated from complete progress.
    // Empty progress skips the rules but still updates the prompt.
    applyProgressRule(*activity);
    hideIfFinished(*activity);
  }
  updatePrompt(*activity);
}

void ActivityCache::updateCollectProgress(const Proto::Game::SCollectWordProgress& message) {
  const ActivityPtr activity = getActivityById(message.activeId);
  if (!activity) return;
  // Progress is keyed by the type as text, which is how `getCollectProgressByType` reads it.
  const std::string type = std::to_string(message.type);
  set(*activity, type, message.progress);
  // The claims are taken out, changed for this one type and put back, which keeps those of the
  // other types.
  Json hadGet = activity->msg["hadGet"];
  set(*activity, "hadGet", hadGet.set(type, message.hadGet));
  if (activity->code == EActiveTypeCollectWord) applyProgressRule(*activity);
  hideIfFinished(*activity);
  addPromptTipByItem(*activity);
}

void ActivityCache::updateTreasureHuntData(std::int64_t id, std::int64_t freeTime, std::int64_t goldTime) {
  // Sends no event, unlike the rule that runs when whole progress arrives.
  if (const ActivityPtr activity = getActivityById(id)) setOpenings(*activity, freeTime, goldTime);
}

void ActivityCache::setProgress(std::int64_t id, std::string_view key, Json value) {
  // Stores the value and nothing more: no rule is applied and no prompt updated.
  if (const ActivityPtr activity = getActivityById(id, ignoreLevel)) set(*activity, key, std::move(value));
}

std::int64_t ActivityCache::getLuckyDiamondSpins(const ActivityInfo& activity, double points) {
  const auto pieces = StringUtil::split(activity.viewData()["data"]["condt"].toText(), ",");
  const auto given = pieces.size() > 1 ? numberOf(pieces[1]) : std::nullopt;
  // The second number of "condt" is the cost of a draw; if it is missing or unreadable,
  // `DRAW_COST` applies.
  const double cost = given.value_or(DRAW_COST);
  // Keeps the division below from a cost of zero or less.
  if (cost <= 0) return 0;
  // With a cost of 40, 130 points and 1 draw made, floor(3.25) - 1 leaves 2. More draws made than
  // paid for would give a negative number, which becomes 0.
  const double spins = std::floor(points / cost) - activity.msg["drawNum"].toNumber();
  return Json(std::max(0.0, spins)).toInteger();
}

void ActivityCache::updateLuckyGo() {
  const ActivityPtr activity = getActivityByCode(EActiveTypeLuckyDiamond);
  if (!activity) return;
  // Sets the flag but does not clear it, so the prompt below also follows one that was set
  // earlier.
  if (getLuckyDiamondSpins(*activity, featureQueries<ActivityQueries>().getAllActive()) > 0)
    set(*activity, "canTurn", 1);
  if (isOne(activity->msg["canTurn"]))
    addPromptTipByItem(*activity);
  else
    removePromptTipByItem(*activity);
}

// Questions

const Json& ActivityCache::getActivityMsgById(std::int64_t id) const {
  // Static because a reference is returned, which must stay valid when no activity is found.
  static const Json NONE;
  const ActivityPtr activity = getActivityById(id, ignoreLevel);
  return activity ? activity->msg : NONE;
}

bool ActivityCache::isActivityCanGet(std::int64_t id) const {
  const ActivityPtr activity = getActivityById(id, ignoreLevel);
  return activity && activity->canGet();
}

bool ActivityCache::isActivityTypeCanGet(std::string_view type) const {
  return std::ranges::any_of(getActivityInfoByType(type),
                             [](const ActivityPtr& activity) { return activity->canGet(); });
}

bool ActivityCache::isRewardCanGet(std::int64_t id, const Json& condt) const {
  return contains(getActivityMsgById(id)["canGet"], condt);
}

bool ActivityCache::isRewardHasGet(std::int64_t id, const Json& condt) const {
  return contains(getActivityMsgById(id)["hadGet"], condt);
}

bool ActivityCache::isUp_get_rwards(std::int64_t id, const Json& condt) const {
  const Json& claimed = getActivityMsgById(id)["up_get_rwards"];  // JSON within the JSON
  // Anything but text counts as not claimed, and text that cannot be decoded is searched as null.
  return claimed.isText() && contains(jsonDecode(claimed.toText()).value_or(Json()), condt);
}

std::int64_t ActivityCache::getHaveGetTime(std::int64_t id, const Json& condt) const {
  for (const Json& claims : getActivityMsgById(id)["condt_arry"].list())
    if (claims["exCondt"] == condt) return claims["totalNum"].toInteger();
  return 0;
}

ActivityCache::TreasureNum ActivityCache::getTreaSureNum(std::int64_t id) const {
  const Json& msg = getActivityMsgById(id);
  if (msg.isNull()) return {0, 0};
  const Json& total = msg["totalNum"];
  // No total at all is told apart from a total of 0, whereas empty progress above gives 0 for
  // both.
  return {msg["drawNum"].toInteger(), total.isNull() ? std::nullopt : std::optional(total.toInteger())};
}

std::int64_t ActivityCache::getCollectProgressByType(std::int64_t id, int type) const {
  return getActivityMsgById(id)[std::to_string(type)].toInteger();
}

int ActivityCache::getCollectStateByType(std::int64_t id, int type) const {
  return getActivityMsgById(id)["hadGet"][std::to_string(type)].toBool() ? CLAIMED : NOT_CLAIMED;
}

ActivityCache::DailyRecharge ActivityCache::getDailyRecharge(std::int64_t id) const {
  const Json& msg = getActivityMsgById(id);
  return {msg["cost"].toInteger(), msg["num"].toInteger(), msg["data"].toInteger()};
}

std::map<int, std::map<int, std::int64_t>> ActivityCache::getGoalPriceData(std::int64_t id) const {
  std::map<int, std::map<int, std::int64_t>> amounts;
  for (const Json& goal : getActivityMsgById(id)["exCondt"].list()) {
    const auto numbers = numbersOf(goal, "#");  // kind, amount, level
    // "1#500#3" stores 500 under kind 1 and level 3. Entries with fewer than three numbers are
    // skipped, and a later one for the same pair replaces the earlier.
    if (numbers.size() > 2) amounts[intOf(numbers[0])][intOf(numbers[2])] = Json(numbers[1]).toInteger();
  }
  return amounts;
}

std::array<std::int64_t, 3> ActivityCache::getLuckyGoNum(std::int64_t id) const {
  const std::int64_t number =
      Json(std::floor(numberOf(getActivityMsgById(id)["num"]).value_or(0))).toInteger();
  // Splits the number into digits: 305 gives 3, 0, 5. The first part is not cut to one digit, so
  // 1234 gives 12, 3, 4.
  return {number / 100, number / 10 % 10, number % 10};
}

bool ActivityCache::isLuckyGoHadGot(std::int64_t id) const { return isOne(getActivityMsgById(id)["hGRed"]); }

bool ActivityCache::isLuckyGoCanGet(std::int64_t id) const {
  // All three parts must differ from 0: 325 can be claimed, while 305 and 40 cannot.
  return !isLuckyGoHadGot(id) && std::ranges::count(getLuckyGoNum(id), 0) == 0;
}

bool ActivityCache::isLuckyGoCanGetOrTurn(std::int64_t id) const {
  // Relies on the "canTurn" stored in the progress, by the server or by the rules above, and does
  // not count the spins anew.
  return isOne(getActivityMsgById(id)["canTurn"]) || isLuckyGoCanGet(id);
}

/*
 * Keeps each role's progress in the activities as JSON text, works out which rewards it has
 * earned, and answers the client's claims and questions. Progress is read through `progressOf`,
 * which computes the claimable conditions afresh, and `setProgress` saves a change before sending
 * it. A claim finds the running activity, picks a rule, lets it pay and alter a copy of the
 * progress, and then stores that copy. Rule files register themselves during static
 * initialization, and `addActivityRules` later applies them to a server. When an activity ends,
 * unclaimed rewards are mailed; its renewal then wipes the progress.
 */
#include "rules/activity/Activities.h"

#include <algorithm>
#include <cstdlib>
#include <map>
#include <ranges>
#include <sstream>

#include "Accounts.h"
#include "config/Items.h"
#include "rules/Mails.h"
#include "schema/remote/activity.h"
#include "schema/remote/command.h"
#include "schema/remote/gamedef.h"
#include "schema/remote/gamemsg.h"
#include "schema/remote/player.h"
#include "schema/remote/publicrecords.h"

using Proto::Command::EGateCommand;
using Proto::Command::EPublicCommand;
using Proto::Game::IActivityProxy;
using Proto::Game::IPlayerProxy;
using Proto::Public::EPlayerItemPosType;
using pv::Json;

namespace standin {
namespace {

constexpr int EVERY_SAMPLE = 0;  // no activity has this code; the test window asks with it for all samples

/// A role's own progress, as JSON, by activity.
struct ActivityProgress {
  // Keyed by `Activity::id`, not by code, since several activities may share a code. An entry also
  // proves that the role has taken part, which `mailRewards` relies on.
  std::map<std::int64_t, std::string> texts;
  std::map<std::int64_t, int> days;  // on which it was made
  SAVED(ActivityProgress, texts, days);

  /// The role's progress; null without one, or if it is that of another day and the activity begins anew each
  /// day.
  const std::string* find(const Activity& activity) const {
    // With `daily` progress, a text without a recorded day counts as over. Nothing is deleted
    // here: a stale text stays in the map until it is overwritten or the activity is renewed.
    const auto text = texts.find(activity.id);
    const auto day = days.find(activity.id);
    const bool isOver = !activity.daily.isNull() && (day == days.end() || isNewDay(day->second));
    return text == texts.end() || isOver ? nullptr : &text->second;
  }
};

/// What the role has asked for since its entry.
struct Wishes {
  bool everySample = false;
};

/// Samples of what the game lacks are only for those who look around.
bool isFor(Role& role, const Activity& activity) {
  return !activity.isForDemo || role.account == DEMO_ACCOUNT || role.session<Wishes>().everySample;
}

using ClaimRule = void (*)(ActivityClaim&);
std::map<EActiveTemplate, ClaimRule>& rulesByTemplate() {
  static std::map<EActiveTemplate, ClaimRule> rules;
  return rules;
}
std::map<EActiveType, ClaimRule>& rulesByCode() {
  static std::map<EActiveType, ClaimRule> rules;
  return rules;
}
using AskRule = void (*)(Role&, const Activity&);
std::map<EActiveTemplate, AskRule>& askRules() {
  static std::map<EActiveTemplate, AskRule> rules;
  return rules;
}
// Created on first use, because `ActivityRules` objects in other source files fill it during
// static initialization, whose order across files is not fixed. A plain global might not exist yet
// when the first of them registers.
std::map<std::string, void (*)(GameServer&)>& allRules() {
  static std::map<std::string, void (*)(GameServer&)> rules;
  return rules;
}

/// The number in 100, "100" or "100#3".
std::int64_t amountOf(const Json& condt) {
  // `atoll` stops at the first character that is no digit, so "100#3" yields 100. Text that does
  // not begin with a number yields 0.
  return condt.isNumber() ? condt.toInteger() : std::atoll(condt.toText("0").c_str());
}

bool contains(const Json& list, const Json& value) { return std::ranges::count(list.list(), value) > 0; }

// Removes each element equal to the value from a copy; the list passed in stays as it is.
Json without(const Json& list, const Json& value) {
  Json::List rest = list.list();
  std::erase(rest, value);
  return rest;
}

/// The rewards with conditions, wherever the template keeps them.
const Json::List& tiersOf(const Activity& activity) {
  // A "data" that is a list wins, even an empty one; "rewards" is read only if "data" is something
  // else or absent.
  const Json& viewData = activity.viewData();
  return (viewData["data"].isList() ? viewData["data"] : viewData["rewards"]).list();
}

/// The role's level, power or spending, if that unlocks the rewards by itself; nothing if the progress does.
/// A toplist pays at its end.
std::optional<std::int64_t> countOf(const Role& role, const Activity& activity, const Json& progress) {
  // Level and power are read live from the role, while spending is the "num" that `onSpent` adds
  // up in the progress. An empty result, unlike a count of 0, makes `earnedIn` trust the "canGet"
  // stored in the progress.
  if (activity.counts == "level") return role.actor.level;
  if (activity.counts == "power") return getProperty(role, PropertyIndex::P_FIGHT_VALUE);
  if (activity.counts == "spending" &&
      activity.activeTemplate() != EActiveTemplate::EActiveTempLateConsumeAndRecharge)
    return progress["num"].toInteger();
  return {};
}

/// The conditions of the rewards that wait to be claimed.
Json::List earnedIn(const Role& role, const Activity& activity, const Json& progress) {
  const auto count = countOf(role, activity, progress);
  if (!count) return progress["canGet"].list();
  // At level 30, with conditions 10, 20 and 40 and 10 already in "hadGet", this yields just 20.
  Json::List earned;
  for (const Json& tier : tiersOf(activity))
    if (amountOf(tier["condt"]) <= *count && !contains(progress["hadGet"], tier["condt"]))
      earned.push_back(tier["condt"]);
  return earned;
}

/// Without what `settle` works out.
Json savedProgress(Role& role, const Activity& activity) {
  // Text that can't be decoded is treated like no progress at all: the role starts from the first
  // progress.
  const std::string* own = role.state<ActivityProgress>().find(activity);
  return own ? pv::jsonDecode(*own).value_or(activity.firstProgress()) : activity.firstProgress();
}

/// Works out "canGet". Only a running activity pays.
void settle(const Role& role, const Activity& activity, Json& progress) {
  // Progress with neither a "canGet" list nor a count has no conditions to meet, so it is left
  // without the two extra keys.
  if (!progress["canGet"].isList() && !countOf(role, activity, progress)) return;
  const Json::List canGet = activity.isRunning() ? earnedIn(role, activity, progress) : Json::List{};
  progress.set("canGet", canGet).set("hrc_get", canGet.empty() ? 0 : 1);
}

// A rule for the code goes before one for the template, and `claimByCondition` serves the rest.
// `payUnclaimed` compares the result with that default, so wrapping it in another function would
// stop the mails for unclaimed rewards.
ClaimRule ruleFor(const Activity& activity) {
  const auto byCode = rulesByCode().find(activity.code);
  if (byCode != rulesByCode().end()) return byCode->second;
  const auto byTemplate = rulesByTemplate().find(activity.activeTemplate());
  return byTemplate == rulesByTemplate().end() ? claimByCondition : byTemplate->second;
}

/// Sends all that the page of a running activity shows.
void pushPage(Role& role, const Activity& activity) {
  pushProgress(role, activity);
  const auto rule = askRules().find(activity.activeTemplate());
  if (rule != askRules().end()) rule->second(role, activity);
}

// The rule works on a copy of the progress. If a `require` refuses the claim, `setProgress` is not
// reached and the saved progress stays as it was.
void getActiveReward(Role& role, const IPlayerProxy::getActiveReward& ask) {
  const Activity& activity = runningActivity(role.server(), static_cast<EActiveType>(ask.activeCode));
  // No text at all is a valid claim and gives null; text that is not JSON gives an empty optional
  // and is refused.
  const auto what = ask.jsonStr.empty() ? Json() : pv::jsonDecode(ask.jsonStr);
  require(what.has_value(), "领取失败", Refusal::BAD_ARGUMENTS);
  ActivityClaim claim{role, activity, *what, progressOf(role, activity)};
  ruleFor(activity)(claim);
  // The rule need not update "hrc_get": sending the progress settles it again from what is left to
  // claim.
  setProgress(role, activity, claim.progress);
}

Proto::Public::SActiveToClient recordOf(const Activity& activity) {
  return {.id = activity.id,
          .code = static_cast<int>(activity.code),
          .name = activity.name,
          .startDt = activity.startDt,
          .endDt = activity.endDt,
          .status = true,
          .showContent = activity.showContent.print()};
}

/// The activity list can't take an activity away. An open page goes on showing how things stood at the end,
/// without a red dot.
void hideActivity(Role& role, const Activity& activity) {
  // Taken from `savedProgress`, since `progressOf` would empty "canGet" once the activity no
  // longer runs, and the open page would lose its last state.
  Json last = savedProgress(role, activity);
  // The keys below need a record, so progress in the form of a list is dropped.
  if (last.isList()) last = {};
  if (countOf(role, activity, last)) last.set("canGet", earnedIn(role, activity, last));
  last.set("hide", 1).set("hrc_get", 0).set("canTurn", 0);
  role.push(EGateCommand::ECmdGateActiveMsg,
            Proto::Public::SActiveMsg{.activeId = activity.id, .extendJson = last.print()});
}

/// The activities of one of the seven days. They may have ended, or not begun. Where several share a code,
/// each belongs to a day of its own.
IActivityProxy::getSevenDayActiveData::Results getSevenDayActiveData(
    Role& role, const IActivityProxy::getSevenDayActiveData& ask) {
  IActivityProxy::getSevenDayActiveData::Results found;
  const auto& all = activitiesOf(role.server());
  for (const int code : {ask.type1, ask.type2, ask.type3}) {
    const auto type = static_cast<EActiveType>(code);
    // A code used by a single activity matches whatever day was asked for. If two activities share
    // a code on days 2 and 5, asking for day 5 finds only the second.
    const bool isAlone = std::ranges::count(all, type, &Activity::code) == 1;
    for (const Activity& activity : all) {
      if (activity.code != type || (!isAlone && activity.dayOfSeven() != ask.day)) continue;
      found.activeInfos.push_back({.day = ask.day, .active = recordOf(activity)});
      // The client keeps the progress of activities that it knows, so this follows the answer.
      role.after(0, [id = activity.id](Role& asker) {
        // Looked up again by id, because this runs later and should hold no reference into the
        // list of activities.
        for (const Activity& each : activitiesOf(asker.server()))
          if (each.id == id) pushProgress(asker, each);
      });
    }
  }
  return found;
}

/// Tells which activities belong to which of the seven days.
void pushSevenDays(Role& role) {
  Proto::Public::SDictIntSeqInt days;
  // Days count from 1; 0 means that the activity is none of the seven days'. Those that aren't
  // running are listed too, as their windows show them.
  for (const Activity& activity : activitiesOf(role.server()))
    if (activity.dayOfSeven() > 0 && isFor(role, activity))
      days.intSeqIntDict[activity.dayOfSeven()].push_back(static_cast<int>(activity.code));
  role.push(EPublicCommand::ECmdPublicSevenDayActiveInfo, days);
}

// The list goes out before any progress, because the client keeps progress only for activities
// that it knows.
void pushActivities(Role& role) {
  Proto::Public::SActiveListToClient list;
  for (const Activity& activity : activitiesOf(role.server()))
    if (activity.isRunning() && isFor(role, activity)) list.actives.push_back(recordOf(activity));
  role.push(EPublicCommand::ECmdPublicActiveListToClient, list);
  for (const Activity& activity : activitiesOf(role.server()))
    if (activity.isRunning() && isFor(role, activity)) pushProgress(role, activity);
}

void getActiveInfo(Role& role, const IPlayerProxy::getActiveInfo& ask) {
  if (ask.activeCode == EVERY_SAMPLE) {
    // Must be set before the two pushes, which ask `isFor` what to include. The loop below then
    // finds nothing, as no activity has this code.
    role.session<Wishes>().everySample = true;
    pushActivities(role);
    pushSevenDays(role);
  }
  for (const Activity& activity : activitiesOf(role.server()))
    if (activity.code == static_cast<EActiveType>(ask.activeCode) && activity.isRunning())
      pushPage(role, activity);
}

/// Begins the progress anew, but for what lasts.
void renewProgress(Role& role, const ActivityRenewed& renewed) {
  const Activity& activity = renewed.activity;
  auto& own = role.state<ActivityProgress>();
  own.days.erase(activity.id);
  // `extract` takes the entry out of the map but keeps its text readable. Without anything to
  // keep, the role simply has no progress again, and `savedProgress` supplies the first one.
  const auto text = own.texts.extract(activity.id);
  if (text.empty() || activity.keeps.empty()) return;
  const Json before = pv::jsonDecode(text.mapped()).value_or(Json());
  Json progress = activity.firstProgress();
  // With "hadGet" among the kept keys, {"num": 5, "hadGet": [10]} becomes the first progress plus
  // "hadGet": [10]. A key missing before keeps its first value.
  for (const Json& key : activity.keeps)
    if (!before[key.toText()].isNull()) progress.set(key.toText(), before[key.toText()]);
  saveProgress(role, activity, progress);
}

void tellChanges(Role& role, const ActivitiesChanged& news) {
  const auto ofRole =
      std::views::filter([&role](const Activity* activity) { return isFor(role, *activity); });
  Proto::Public::SActiveListToClient list;
  for (const Activity* activity : news.begun | ofRole) list.actives.push_back(recordOf(*activity));
  if (!list.actives.empty()) role.push(EPublicCommand::ECmdPublicActiveListToClient, list);
  // An activity of the seven days may be among the begun ones without running yet; it gets its
  // progress but not the rest of its page.
  for (const Activity* activity : news.begun | ofRole)
    activity->isRunning() ? pushPage(role, *activity) : pushProgress(role, *activity);
  // The windows of the seven days still show activities that are over, so those get their final
  // progress instead of being hidden.
  for (const Activity* activity : news.ended | ofRole)
    activity->dayOfSeven() > 0 ? pushProgress(role, *activity) : hideActivity(role, *activity);
}

// Nothing needs resetting: `find` already ignores yesterday's progress, so sending it again
// delivers the fresh one.
void renewDailyProgress(Role& role, const DayBegun&) {
  for (const Activity& activity : activitiesOf(role.server()))
    if (!activity.daily.isNull() && activity.isRunning()) pushProgress(role, activity);
}

/// Sends the rewards with conditions that nobody has claimed. Those of an activity that remembers what was
/// claimed wait on.
void payUnclaimed(Role& role, const ActivityEnded& ended) {
  const Activity& activity = ended.activity;
  const std::string* own = role.state<ActivityProgress>().find(activity);
  // Activities with a claim rule of their own are skipped, since their rewards needn't follow the
  // conditions.
  if (!own || ruleFor(activity) != claimByCondition || contains(activity.keeps, "hadGet")) return;
  // Calls `earnedIn` directly, because `settle` would find nothing claimable in an activity that
  // has ended.
  const Json::List earned = earnedIn(role, activity, pv::jsonDecode(*own).value_or(Json()));
  std::vector<Reward> rewards;
  for (const Json& tier : tiersOf(activity))
    if (contains(earned, tier["condt"]))
      std::ranges::copy(rewardsIn(role, tier["rewards"]), std::back_inserter(rewards));
  mailRewards(role, activity, rewards);
}

// Level and power are not stored in the progress. Sending it is enough, as `progressOf` compares
// the new value with the conditions on the way.
void pushCounting(Role& role, std::string_view what) {
  for (const Activity& activity : activitiesOf(role.server()))
    if (activity.counts == what && activity.isRunning()) pushProgress(role, activity);
}
void onLevel(Role& role, const LevelReached&) { pushCounting(role, "level"); }
void onProperties(Role& role, const PropertiesChanged& change) {
  if (std::ranges::count(change.properties, PropertyIndex::P_FIGHT_VALUE, &Property::id) > 0)
    pushCounting(role, "power");
}
void onSpent(Role& role, const IngotsSpent& spent) {
  for (const Activity& activity : activitiesOf(role.server())) {
    if (activity.counts != "spending" || !activity.isRunning()) continue;
    // With "num" at 80, spending 30 saves 110, and a reward with condition 100 becomes claimable
    // when the progress is sent.
    const Json progress = progressOf(role, activity);
    setProgress(role, activity, Json(progress).set("num", progress["num"].toInteger() + spent.count));
  }
}

}  // namespace

Json progressOf(Role& role, const Activity& activity) {
  Json progress = savedProgress(role, activity);
  // Progress in the form of a list can't hold "canGet" or "hrc_get", so it is returned unsettled.
  if (!progress.isList()) settle(role, activity, progress);
  return progress;
}

void saveProgress(Role& role, const Activity& activity, const Json& progress) {
  auto& own = role.state<ActivityProgress>();
  own.texts[activity.id] = progress.print();
  // A missing day starts as 0. `find` uses this stamp to tell whether daily progress still counts,
  // so text must not be stored without it.
  if (int& day = own.days[activity.id]; isNewDay(day)) day = today();
}

void setProgress(Role& role, const Activity& activity, Json progress) {
  // Saving comes first, since `pushProgress` reads the progress back from the role's state.
  saveProgress(role, activity, progress);
  pushProgress(role, activity);
}

void pushProgress(Role& role, const Activity& activity) {
  const Json progress = progressOf(role, activity);
  // An activity without any progress sends no message.
  if (progress.isNull()) return;
  role.push(EGateCommand::ECmdGateActiveMsg,
            Proto::Public::SActiveMsg{.activeId = activity.id, .extendJson = progress.print()});
}

void pushActivity(Role& role, const Activity& activity) {
  role.push(EPublicCommand::ECmdPublicActiveListToClient,
            Proto::Public::SActiveListToClient{.actives = {recordOf(activity)}});
}

void onClaim(EActiveTemplate activeTemplate, ClaimRule rule) { rulesByTemplate()[activeTemplate] = rule; }
void onClaim(EActiveType code, ClaimRule rule) { rulesByCode()[code] = rule; }

void onAsk(EActiveTemplate activeTemplate, AskRule rule) { askRules()[activeTemplate] = rule; }

void claimByCondition(ActivityClaim& claim) {
  const Json& condt = claim.what["condt"];
  const auto& tiers = tiersOf(claim.activity);
  const auto tier = std::ranges::find(tiers, condt, [](const Json& each) { return each["condt"]; });
  // Null is refused explicitly, because it would otherwise match a reward that has no condition.
  require(!condt.isNull() && tier != tiers.end(), "没有这项奖励", Refusal::BAD_ARGUMENTS);
  require(contains(claim.progress["canGet"], condt), "还不能领取");
  giveRewards(claim.role, (*tier)["rewards"]);
  Json hadGet = claim.progress["hadGet"];
  // Claiming 20 from "canGet" [10, 20] leaves [10] and adds 20 to "hadGet". Where a count decides,
  // "hadGet" prevents a second claim; elsewhere the shortened "canGet" does.
  claim.progress.set("hadGet", hadGet.add(condt));
  claim.progress.set("canGet", without(claim.progress["canGet"], condt));
}

std::vector<std::vector<std::int64_t>> entriesOf(const Json& text) {
  std::vector<std::vector<std::int64_t>> entries;
  std::istringstream pieces(text.toText());
  // "1,100#2,300" gives {1, 100} and {2, 300}. Empty text gives no entries, and a final '#' adds
  // none, but "1##2" has an entry without numbers in the middle.
  for (std::string piece; std::getline(pieces, piece, '#');) {
    auto& numbers = entries.emplace_back();
    std::istringstream fields(piece);
    for (std::string field; std::getline(fields, field, ',');) numbers.push_back(std::atoll(field.c_str()));
  }
  return entries;
}

std::vector<Reward> rewardsIn(const Role& role, const Json& text) {
  return FixedGiftBagConfig::parseRewards(text.toText(), careerOf(role));
}

std::vector<Cost> rewardsFor(const Role& role, const Json& text) { return toAwards(rewardsIn(role, text)); }

void mailRewards(Role& role, const Activity& activity, std::vector<Reward> rewards) {
  std::erase_if(rewards, [](const Reward& reward) { return reward.amount == 0; });
  // Looks at the raw map instead of `find`, so daily progress from an earlier day still counts as
  // taking part. It has to run before `renewProgress` removes the entry.
  const bool hasTakenPart = role.state<ActivityProgress>().texts.contains(activity.id);
  if (rewards.empty() || !hasTakenPart) return;
  sendMail(role, {.sender = activity.name,
                  .title = activity.name + "的奖励",
                  .text = "这一期已经结束。你应得而没有领走的，都随信送到。",
                  .items = toAttachments(rewards)});
}

void giveRewards(Role& role, const Json& text) { tradeAndTell(role, {.give = rewardsFor(role, text)}); }

void givePrizes(Role& role, int updateCode, const std::vector<Cost>& items) {
  tradeAndTell(role, {.give = items});
  Proto::Game::SSeqPlayerItemUpdate won{.code = updateCode};
  for (const Cost& prize : items) {
    const auto count = static_cast<int>(prize.count);
    // The bag follows by messages of its own, so this names another place.
    won.playerItemUpdates.push_back({.fromPosType = number(EPlayerItemPosType::EPlayerItemPosTypeTreasure),
                                     .updateAmount = count,
                                     .playerItem = {.itemCode = prize.id, .itemAmount = count}});
  }
  role.push(EGateCommand::ECmdGatePlayerItemUpdate, won);
}

// Only notes the function, as no server exists this early. A second set of rules under the same
// name would replace the first.
ActivityRules::ActivityRules(const char* name, void (*add)(GameServer&)) { allRules()[name] = add; }

void addActivityRules(GameServer& server) {
  // Rules run in the order of their names. They may append activities of their own, which has to
  // happen before the calendar hands out pointers into that vector.
  for (const auto& [name, add] : allRules()) add(server);
  server.on(getActiveInfo);
  server.on(getActiveReward);
  server.on(getSevenDayActiveData);
  server.listen(onLevel);
  server.listen(onProperties);
  server.listen(onSpent);
  server.listen(payUnclaimed);
  server.onEntry(Entry::other, pushActivities);
  server.onEntry(Entry::other, pushSevenDays);
  server.listen(renewDailyProgress);
  server.listen(renewProgress);
  server.listen(tellChanges);
  // Comes last, because following the calendar can at once report activities as ended or renewed,
  // and the listeners above must be there to pay and reset them.
  addActivityCalendar(server);
}

}  // namespace standin

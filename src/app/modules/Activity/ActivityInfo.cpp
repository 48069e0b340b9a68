/*
 * Turns a server record of an activity into an `ActivityInfo`, and offers the JSON readers that
 * this and the pages use. `newActivityInfo` decodes the configuration, cuts its lists short,
 * rejects what has no numeric template, copies the common fields and only then reads the rewards
 * that belong to the template. The readers in `ActivityJson` answer bad input with a default or an
 * empty result, so one bad field does not cost the whole activity. Progress is not read here:
 * `msg` stays null until something else sets it, and `canGet` looks at it then.
 */
#include "app/modules/Activity/ActivityInfo.h"

#include <algorithm>
#include <cctype>
#include <utility>

#include "app/common/Debug.h"
#include "app/common/StringUtil.h"
#include "app/gamedefine/server/Rankings.h"
#include "engine/core/Limits.h"

using namespace ActivityJson;
using pv::Json;

namespace {

/// A later range overrides the positions that it shares with an earlier one, but takes away no reward.
ActivityInfo::RankRewards readRankRewards(const Json& ranges) {
  // Expands ranges into single positions. With 1 to 3 earning a reward and then 2 to 2 with a
  // `condt` of 50 and no rewards, position 2 takes the 50 but keeps the reward of the first range.
  ActivityInfo::RankRewards positions;
  for (const Json& range : ranges.list()) {
    // A missing bound counts as 1, so a lone `max_r` of 3 covers 1 to 3, while a lone `min_r` of 5
    // covers nothing. A bound that is present but is no number gives an empty result, and the
    // range is skipped.
    const auto bound = [&](const char* key) {
      return range[key].isNull() ? std::optional(1.0) : numberOf(range[key]);
    };
    const auto from = bound("min_r"), to = bound("max_r");
    if (!from || !to) continue;
    // Clamped before the cast, as a double beyond the range of `int` must not be converted.
    const auto last = static_cast<int>(std::clamp(*to, 0.0, double{MAX_RANK}));
    const double condt = numberOf(range["condt"]).value_or(0);
    const std::vector<Reward> reward = rewardsOf(range["rewards"]);
    // The start may reach `MAX_RANK` + 1, which is past any end, so a range wholly above the limit
    // adds nothing instead of landing on position 1000.
    for (int position = static_cast<int>(std::clamp(*from, 1.0, MAX_RANK + 1.0)); position <= last;
         ++position) {
      positions[position].condt = condt;
      if (!reward.empty()) positions[position].reward = reward;
    }
  }
  return positions;
}

// Keeps the order of the configuration, which later gives the tiers their numbers. An entry whose
// rewards are no text is dropped and takes no number.
std::vector<ActivityInfo::Tier> readTiers(const Json& data) {
  std::vector<ActivityInfo::Tier> tiers;
  for (const Json& tier : data.list()) {
    if (!tier["rewards"].isText()) continue;
    tiers.push_back({.condt = tier["condt"],
                     .reward = rewardsOf(tier["rewards"]),
                     .rewards = tier["rewards"].toText(),
                     .value2 = tier["totalNum"].toInteger(getSecondCondt(tier["condt"])),
                     .use_lv = intOf(tier["use_lv"])});
  }
  return tiers;
}

}  // namespace

// Both flags must be the number 1; a text "1" does not count.
bool ActivityInfo::canGet() const {
  return !isNotWork && (msg["hrc_get"] == Json(1) || msg["canTurn"] == Json(1));
}

ActivityPtr newActivityInfo(const Proto::Public::SActiveToClient& record) {
  // A text that cannot be decoded becomes null and so fails the check below together with lists
  // and plain values. The lists are cut first, so everything read afterwards is already short.
  Json content = withShortLists(jsonDecode(record.showContent).value_or(Json()));
  if (!content.isRecord() || !numberOf(content["template"])) {
    print("activity content error", content.print().substr(0, 200));
    return nullptr;
  }
  auto activity = std::make_shared<ActivityInfo>();
  activity->id = record.id;
  activity->code = static_cast<EActiveType>(record.code);
  activity->loopType = record.loopType;
  activity->serverValue = record;

  // The window key is `iconContent`, else `iconName`, else "nil", so it is never empty.
  const std::string iconContent = textOf(content["iconContent"]);
  activity->activityType = iconContent.empty() ? textOf(content["iconName"]) : iconContent;
  if (activity->activityType.empty()) activity->activityType = "nil";
  activity->title = content["title"].toText();
  activity->name = content["name"].toText();
  activity->activityName = content["middle_name"].toText();
  activity->description = content["description"].toText();
  activity->notice = content["notice"].toText();
  activity->priority = numberOf(content["priority"]).value_or(1);
  // A text such as "2" is no template, though the record is kept.
  activity->activeTemplate = static_cast<EActiveTemplate>(intOf(content["template"]));
  activity->showMinLevel = intOf(content["showMinLevel"]);
  for (const Json& item : content["lightItems"].list()) activity->lightItems.push_back(intOf(item));
  // Moved only after the fields above have been read from it, and before `viewData()`, which looks
  // into the activity's own copy.
  activity->content = std::move(content);

  const Json& viewData = activity->viewData();
  activity->isNew = viewData["isNew"] == Json(1);
  // Only these templates have their rewards read in advance. For the others the data stays in
  // `content` alone.
  switch (activity->activeTemplate) {
    case EActiveTemplate::EActiveTemplateToplist:
    case EActiveTemplate::EActiveTemplateKillBossToplist:
      // Without a known ranking `rankCode` stays empty; the rewards are read all the same.
      if (const RankKind ranking = Define::rankingOf(activity->code); ranking != RankKind{})
        activity->rankCode = ranking;
      activity->rankRewards = readRankRewards(viewData["rewards"]);
      activity->exRankRewards = readRankRewards(viewData["exRewards"]);
      break;
    case EActiveTemplate::EActiveTemplateRewardsStage:
      activity->activityData = readTiers(viewData["data"]);
      break;
    default:
      break;
  }
  return activity;
}

namespace ActivityJson {

// Works from the outside in, so lists nested in records or in other lists are cut as well. The
// input is left as it is.
Json withShortLists(const Json& json) {
  constexpr std::size_t MOST_ENTRIES = 100;
  if (json.isList()) {
    Json::List entries;
    for (const Json& entry : pv::Limit::first(json.list(), MOST_ENTRIES, "entries of an activity"))
      entries.push_back(withShortLists(entry));
    return entries;
  }
  if (!json.isRecord()) return json;
  // The copy is changed while the loop walks the original, so setting a key does not disturb the
  // iteration.
  Json shortened = json;
  for (const auto& [key, value] : json.record())
    if (value.isList() || value.isRecord()) shortened.set(key, withShortLists(value));
  return shortened;
}

// More lenient than `intOf`: here the text "2" gives 2, there it gives the default.
std::optional<double> numberOf(const Json& value) {
  if (value.isNumber()) return value.toNumber();
  return value.isText() ? StringUtil::Argument(value.toText()).toNumber() : std::nullopt;
}

std::string textOf(const Json& value) { return value.isNumber() ? value.print() : value.toText(); }

int intOf(const Json& value, int byDefault) {
  const std::int64_t whole = value.toInteger(byDefault);
  // 3000000000 does not fit an `int`, so it gives the default rather than a wrapped value.
  return std::in_range<int>(whole) ? static_cast<int>(whole) : byDefault;
}

std::vector<Reward> rewardsOf(const Json& text, int career) {
  return FixedGiftBagConfig::parseRewards(text.toText(), career);
}

std::vector<double> numbersOf(const Json& text, std::string_view separator) {
  std::vector<double> numbers;
  for (const std::string& piece : StringUtil::split(text.toText(), separator))
    numbers.push_back(StringUtil::Argument(piece).toNumber().value_or(0));
  return numbers;
}

// 500 gives 500, "100#5" gives 5, and the text "100" gives 0 because it has no second part.
std::int64_t getSecondCondt(const Json& condt) {
  if (condt.isNumber()) return condt.toInteger();
  const std::vector<double> numbers = numbersOf(condt, "#");
  return numbers.size() > 1 ? Json(numbers[1]).toInteger() : 0;
}

// A dot, slash or space anywhere rejects the whole name instead of being cut out.
std::string pictureName(const Json& name) {
  // The parameter is unsigned because `std::isalnum` is undefined for negative values, which a
  // plain `char` can hold for bytes above 127.
  const auto isPlain = [](unsigned char letter) {
    return std::isalnum(letter) || letter == '_' || letter == '-';
  };
  const std::string text = name.toText();
  return std::ranges::all_of(text, isPlain) ? text : "";
}

bool contains(const Json& list, const Json& value) { return std::ranges::count(list.list(), value) > 0; }

}  // namespace ActivityJson

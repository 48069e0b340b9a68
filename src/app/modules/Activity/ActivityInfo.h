// One activity as the client keeps it: the server's record, its decoded configuration, and the player's
// progress. Both texts are JSON from the server, so a page reads them with the getters of `pv::Json`, which
// give a default for what is missing or of another type.
#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "config/GiftBags.h"
#include "engine/files/Json.h"
#include "schema/remote/activedef.h"
#include "schema/remote/publicrecords.h"

using Proto::Public::EActiveTemplate;
using Proto::Public::EActiveType;
enum class RankKind;

struct ActivityInfo {
  /// A step of a staged reward.
  struct Tier {
    pv::Json condt;  // a number or a text; a claim returns it as it came
    std::vector<Reward> reward;
    std::string rewards;      // the text that they were read from; some name items for each career
    std::int64_t value2 = 0;  // how often it can be claimed, or is needed
    int use_lv = 0;
  };
  /// What one position of a toplist earns.
  struct RankReward {
    double condt = 0;  // the value that its holder needs
    std::vector<Reward> reward;
  };
  using RankRewards = std::map<int, RankReward>;  // by position, from 1
  /// The chest grid, from the last progress.
  struct TreasureHunt {
    enum UseUnit { freeOpening, coinOpening, ingotOpening };
    std::vector<int> gridData;
    std::int64_t useTime = 0;  // openings left of that kind; without end for ingots
    UseUnit useUnit = ingotOpening;
  };

  std::int64_t id = 0;
  EActiveType code = {};
  int loopType = 0;
  Proto::Public::SActiveToClient serverValue;  // `startDt` and `endDt` in seconds of the server's clock

  pv::Json content;          // the decoded configuration
  std::string activityType;  // the key of the window that it belongs to
  std::string title;         // of that window
  std::string name;          // of its tab
  std::string activityName;  // the heading of its page
  std::string description, notice;
  double priority = 1;  // among the tabs
  EActiveTemplate activeTemplate = {};
  int showMinLevel = 0;
  std::vector<int> lightItems;  // these items shine in their cells
  bool isNew = false;

  pv::Json msg;            // the progress; null until it has come
  bool isNotWork = false;  // finished for this player

  std::vector<Tier> activityData;    // of staged rewards
  std::optional<RankKind> rankCode;  // the ranking of a toplist
  RankRewards rankRewards, exRankRewards;
  std::optional<TreasureHunt> treasureHunt;

  const pv::Json& viewData() const { return content["viewData"]; }
  /// Whether a reward can be claimed or a draw be made now.
  bool canGet() const;
};

using ActivityPtr = std::shared_ptr<ActivityInfo>;

/// Positions that rewards can name; a toplist is shorter.
inline constexpr int MAX_RANK = 1000;

/// Null, with a line in the log, for a configuration that is no record with a template.
ActivityPtr newActivityInfo(const Proto::Public::SActiveToClient& record);

namespace ActivityJson {

/// The record with only the first hundred entries of each list, since pages build a row or a cell for every
/// one.
pv::Json withShortLists(const pv::Json& json);
/// The value of a number, or of a text that is one.
std::optional<double> numberOf(const pv::Json& value);
/// A text, or a number as it was written.
std::string textOf(const pv::Json& value);
/// A whole number that fits an `int`, else the default.
int intOf(const pv::Json& value, int byDefault = 0);
/// The rewards of a text such as "3,20049,5#2,0,100"; none for another type.
std::vector<Reward> rewardsOf(const pv::Json& text, int career = FixedGiftBagConfig::EVERY_CAREER);
/// The pieces of a text between the separators as numbers, 0 for those that are none.
std::vector<double> numbersOf(const pv::Json& text, std::string_view separator);
/// The second number of "100#5"; a number itself; else 0.
std::int64_t getSecondCondt(const pv::Json& condt);
/// The name of a picture; empty for a text that could leave its folder.
std::string pictureName(const pv::Json& name);
/// Equality of type and value: 100 is not "100".
bool contains(const pv::Json& list, const pv::Json& value);

}  // namespace ActivityJson

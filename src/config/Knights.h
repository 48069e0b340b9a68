// The knights-errant, who become the player's companions, and what their friendship and training cost.
#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "config/Attrs.h"
#include "config/Cond.h"
#include "config/Table.h"

struct ItemRow;

/// `keStatus` of the messages.
enum class KnightStatus : std::uint8_t { known, recruited, inTeam };

struct KnightRow {
  static constexpr const char* FILE = "tables/knights.json";
  static constexpr int GRADES = 5;
  static constexpr int DIMENSIONS = 5, MAX_DIMENSION = 7;

  /// What the knight brings to a mission of the estate while its friendliness is within `range`.
  struct MissionCraft {
    std::vector<int> range;  // the lowest and the highest points
    std::vector<int> skillId, strong;
  };
  struct Preference {
    std::vector<int> gifts;  // `ItemRow::giftType`
    int friendlyBase = 0;
    int correctionValue = 0;  // for each grade of the gift
  };
  struct LikedItem {
    int addFriendly = 0;
  };
  /// What one step of aptitude brings: an attribute, or an effect that `desc` tells of.
  struct QualityStep {
    AttrValue attr;
    std::string desc;
  };

  int id = 0;
  int modelId = 0;  // always the id: screens and requests name a knight by either
  std::string name;
  int grade = 1;
  int icon = 0;  // for `ResDefine::getHeadPath`; by default the id
  int type = 0;
  int attackSpeed = 0;
  int maxQuality = 0;
  int friendly = 0;  // the points at the first meeting
  std::vector<int> skills, karmas;
  std::vector<Cond> conds;     // of recruiting: friendliness, then renown
  std::vector<int> dimension;  // attack, life, defence, speed, critical hits
  std::vector<int> speciality;
  std::vector<MissionCraft> missionCraft;
  std::vector<Preference> DegreeOfPreference;  // the first two are liked, the fifth is disliked
  std::map<int, LikedItem> likeItemTypes;      // by item
  std::vector<QualityStep> qualityAttr;        // from aptitude 1

  // Only the server reads these.
  int meetLevel = 1;  // of the player, when the two meet
  int level = 1;      // of the knight then
  int xinfa = 0;      // and its inner art

  /// The friendliness that one piece of the gift adds.
  int giftValue(const ItemRow& gift) const;
  /// What the knight brings to missions with so many points of friendliness; nothing outside all ranges.
  MissionCraft craftsAt(std::int64_t points) const;
};

struct KnightConfig {
  static constexpr const char* FILE = "tables/knightcfg.json";
  static constexpr int BREAK_THROUGH_ITEM = 29006;

  struct Ratio {
    int ptype = 0;     // the `id` of an `Attr`
    int addRatio = 0;  // percent
  };
  struct FriendLevel {
    int needFriendly = 0;  // on top of the levels before it
    std::string name;
    std::vector<Ratio> ratios;
  };
  /// A bond that holds while all knights of `keGroup` are recruited.
  struct Karma {
    std::string name;
    std::vector<int> keGroup;
    std::vector<KnightRow::QualityStep> friendIdAttr;
  };
  struct LevelItem {
    int addExp = 0;
  };
  struct BreakThrough {
    int count = 0;  // of `BREAK_THROUGH_ITEM`
    int money = 0;
  };

  std::vector<FriendLevel> friendlys;
  std::map<int, Karma> karmasInfos;
  std::map<int, LevelItem> upLevelItems;
  std::vector<BreakThrough> breakThroughItem;  // by the aptitude to be reached, from 1

  /// Null for a level outside the table. Levels count from 1.
  const FriendLevel* friendLevel(int level) const;
  /// What the step to that aptitude costs; nothing outside the table.
  BreakThrough breakThroughTo(int quality) const;
};

/// How far some points of friendliness reach.
struct Friendship {
  int level = 0;              // the last one that they pay for
  std::int64_t progress = 0;  // the points beyond it
};

namespace knighterrantconfig {

const config::Table<KnightRow>& knightErrants();
/// Null for ids without a row.
const KnightRow* find(std::int64_t id);
const KnightConfig& get();

Friendship friendshipOf(std::int64_t points);
/// The experience from that level to the next: half of what a player needs.
double experienceNeeded(int level);

}  // namespace knighterrantconfig

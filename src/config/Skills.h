// The martial arts.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "config/Attrs.h"
#include "config/Cond.h"
#include "config/Table.h"

/// When the blow of an attack on the map lands.
struct SkillThrowInfo {
  static constexpr int FIXED_TIME = 0, BY_SPEED = 1;

  int type = FIXED_TIME;
  std::optional<double> value;  // milliseconds, or pixels a second
};

struct Skill {
  static constexpr const char* FILE = "tables/skills.json";

  /// The skill at one stage of its breakthroughs. Stages count from 0.
  struct Layer {
    int cd = 0;         // rounds
    int range = 0;      // `SKILL_RANGE_…`
    int rangeType = 0;  // `ESkillRangeType`: the cells that it strikes
    int absXorY = 0;    // the row or column of a shape that names one
    std::string resultDesc;
    std::vector<Cond> spellConds;  // what a cast costs; `cond` is `ESkillRleConsumeType`
    int castEffect = 0, bulletEffect = 0, behitEffect = 0;  // in the table of effects; 0: none
    std::vector<Cond> breaks;                               // for the breakthrough to the next stage

    // Only the server reads these.
    int power = 100;               // percent of the attack, before levels; below 0 it heals
    int buff = 0, buffRounds = 0;  // left on whoever is struck
  };
  /// An attack on the map, in seconds from its start.
  struct Timing {
    double throwDelay = 0.3, endDelay = 0.6;
    double playRate = 1;
  };
  /// What real-time fights on the map read. The enums are those of `skilldef.schema`.
  struct OnMap {
    int sameSkillId = 0;  // shared by all levels of a skill; the skill's own id unless the row has one
    int skillEffect = 0;  // for `getSkillStepModelInfo`
    bool needTarget = true;
    int targetType = 8;        // bits of `ESkillTargetType`; enemies
    int targetNumber = 1;      // `ESkillTargetNumber`
    int centerPoint = 2;       // `ESkillCenterPoint`
    int rangeType = 0;         // `ESkillRangeType`
    std::string rangeValue;    // "radius", "angle,radius" of a sector, or "width,length" of a strip
    int attackDistance = 100;  // pixels
    int goalNum = 1;           // the most entities that one cast hits
    int leadTime = 0;          // of a channelled skill, in milliseconds
    int leadCount = 0;         // blows during that time
    int coolDown = 0;          // milliseconds
    std::optional<SkillThrowInfo> throwInfo;
  };

  int id = 0;
  std::string name;
  std::string designName;  // one line about it
  std::string desc;
  int icon = 0;  // for `ResDefine::getSkillPath`
  int skillSchool = 0;
  int skillClass = 8;  // `ESkillMethodType`
  int grade = 1;       // 1 to 6
  int lilianAppendRatio = 0, lilianParam = 0;
  std::vector<int> features;  // up to two keys of `SKILL_FEATURE_NAME`
  std::vector<Layer> subLayer;
  int powerPerLevel = 0;               // percent added to a layer's `power` by each level
  std::string levelDesc;               // "%s" is its `growth` if it has `staticAttrs`, else its `blow`
  std::vector<std::string> stageDesc;  // what the breakthrough from each stage brings
  std::vector<AttrValue> staticAttrs;  // granted while it is in a slot
  Timing timing;
  OnMap map;

  /// What a blow deals, in percent of the attack.
  int blow(int level, int stage) const;
  /// What practice has added to the `staticAttrs`, in percent.
  int growth(int level, int stage) const;
  /// A stage beyond the last gives the last. A skill without layers gives an empty one.
  const Layer& layer(int stage = 0) const;
  /// The study points that the step from `level` to the next costs.
  std::int64_t lilianCost(int level) const { return std::int64_t{lilianAppendRatio} * level + lilianParam; }
};

namespace skillReader {

inline constexpr int SKILL_RANGE_NULL = 0;  // no effects are played
inline constexpr int SKILL_RANGE_NEAR = 1;
inline constexpr int SKILL_RANGE_FAR = 2;

/// Null for ids without a row.
const Skill* getSkillConfig(std::int64_t skillId);
const config::Table<Skill>& all();

/// `SKILL_RANGE_NULL` for an unknown skill.
int getSkillRange(std::int64_t skillId, int layer);
/// Empty for an unknown skill.
std::string getSkillName(std::int64_t skillId);
/// 0, which gives the default picture, for an unknown skill.
int getSkillIconByUid(std::int64_t skillId);
/// The cool-down of the first stage in rounds; 0 for an unknown skill.
int getSkillCommonCd(std::int64_t skillId);

enum class SubDesc { level = 1, stage };
/// The effect at that level, which `stage` raises, or what the breakthrough from that stage brings. Empty
/// without such a text.
std::string getSkillsubDesc(std::int64_t skillId, int value, SubDesc kind, int stage = 0);
/// The conditions of the breakthrough from that stage; none beyond the table.
std::vector<Cond> getSkillBreak(std::int64_t skillId, int stage);

}  // namespace skillReader

namespace SkillConfig {

/// When the blow of a skill lands, for every career and model. Null gives the timing of a plain attack.
inline Skill::Timing getAttackDelay(const Skill* skill) { return skill ? skill->timing : Skill::Timing{}; }

}  // namespace SkillConfig

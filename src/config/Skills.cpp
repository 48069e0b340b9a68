/*
 * Fills skill rows from JSON and answers questions about them by skill id. Each nested part of a
 * row has its own reader. The look-ups start from getSkillConfig and turn a missing row into a
 * neutral value. Range, cool-down and blow get their stage through Skill::layer, which keeps the
 * index within the list.
 */
#include "config/Skills.h"

#include <algorithm>

static void readFields(config::Fields& field, Skill::Layer& layer) {
  field("cd", layer.cd, {0, 1000});
  field("range", layer.range);
  field("rangeType", layer.rangeType);
  field("absXorY", layer.absXorY);
  field("resultDesc", layer.resultDesc);
  field("spellConds", layer.spellConds);
  field("castEffect", layer.castEffect);
  field("bulletEffect", layer.bulletEffect);
  field("behitEffect", layer.behitEffect);
  field("breaks", layer.breaks);
  field("power", layer.power);
  field("buff", layer.buff);
  field("buffRounds", layer.buffRounds, {0, 1000});
}

static void readFields(config::Fields& field, Skill::Timing& timing) {
  field("throw", timing.throwDelay);
  field("end", timing.endDelay);
  field("rate", timing.playRate);
}

static void readFields(config::Fields& field, SkillThrowInfo& info) {
  field("type", info.type);
  field("value", info.value);
}

static void readFields(config::Fields& field, Skill::OnMap& map) {
  field("sameSkillId", map.sameSkillId);
  field("skillEffect", map.skillEffect, {0, 100'000'000});
  field("needTarget", map.needTarget);
  field("targetType", map.targetType);
  field("targetNumber", map.targetNumber);
  field("centerPoint", map.centerPoint);
  field("rangeType", map.rangeType);
  field("rangeValue", map.rangeValue);
  field("attackDistance", map.attackDistance);
  field("goalNum", map.goalNum, {0, 1000});
  field("leadTime", map.leadTime);
  field("leadCount", map.leadCount, {0, 100});
  field("coolDown", map.coolDown);
  field("throwInfo", map.throwInfo);
}

static void readFields(config::Fields& field, Skill& row) {
  field("id", row.id);
  // These two defaults must stand after the id is read and before icon and map are, so that a
  // row's own values replace them.
  row.icon = row.id;
  row.map.sameSkillId = row.id;
  field("name", row.name);
  field("designName", row.designName);
  field("desc", row.desc);
  field("icon", row.icon);
  field("skillSchool", row.skillSchool);
  field("skillClass", row.skillClass);
  field("grade", row.grade);
  field("lilianAppendRatio", row.lilianAppendRatio);
  field("lilianParam", row.lilianParam);
  field("features", row.features);
  field("subLayer", row.subLayer);
  field("powerPerLevel", row.powerPerLevel);
  field("levelDesc", row.levelDesc);
  field("stageDesc", row.stageDesc);
  field("staticAttrs", row.staticAttrs);
  field("timing", row.timing);
  field("map", row.map);
}

// Clamps the stage: with three layers, -1 gives the first and 5 the third. The lower clamp has to
// precede the cast, since a negative number would become a huge unsigned index. The empty layer is
// static because a reference to it is returned.
const Skill::Layer& Skill::layer(int stage) const {
  static const Layer none;
  if (subLayer.empty()) return none;
  return subLayer[std::min(static_cast<std::size_t>(std::max(stage, 0)), subLayer.size() - 1)];
}

// A healing skill has a negative power, so its size is taken before levels add to it: power -150
// with 5 per level gives 150 + 50 = 200 at level 10.
int Skill::blow(int level, int stage) const { return std::abs(layer(stage).power) + powerPerLevel * level; }

// Reads no layer, so unlike in blow the stage is not clamped: stage 2 and level 10 with 3 per
// level give 40 + 30 = 70.
int Skill::growth(int level, int stage) const {
  constexpr int PERCENT_PER_STAGE = 20;
  return PERCENT_PER_STAGE * stage + powerPerLevel * level;
}

namespace skillReader {

const Skill* getSkillConfig(std::int64_t skillId) { return all().find(skillId); }

const config::Table<Skill>& all() { return config::table<Skill>(); }

int getSkillRange(std::int64_t skillId, int layer) {
  const Skill* skill = getSkillConfig(skillId);
  return skill ? skill->layer(layer).range : SKILL_RANGE_NULL;
}

std::string getSkillName(std::int64_t skillId) {
  const Skill* skill = getSkillConfig(skillId);
  return skill ? skill->name : "";
}

int getSkillIconByUid(std::int64_t skillId) {
  const Skill* skill = getSkillConfig(skillId);
  return skill ? skill->icon : 0;
}

int getSkillCommonCd(std::int64_t skillId) {
  const Skill* skill = getSkillConfig(skillId);
  return skill ? skill->layer().cd : 0;
}

std::string getSkillsubDesc(std::int64_t skillId, int value, SubDesc kind, int stage) {
  const Skill* skill = getSkillConfig(skillId);
  if (!skill || value < 0) return {};
  if (kind == SubDesc::stage)
    return value < std::ssize(skill->stageDesc) ? skill->stageDesc[static_cast<std::size_t>(value)] : "";
  const int percent = skill->staticAttrs.empty() ? skill->blow(value, stage) : skill->growth(value, stage);
  std::string text = skill->levelDesc;
  // Only the first "%s" is filled in; a text without one is returned as it stands.
  if (const auto place = text.find("%s"); place != std::string::npos)
    text.replace(place, 2, std::to_string(percent));
  return text;
}

std::vector<Cond> getSkillBreak(std::int64_t skillId, int stage) {
  const Skill* skill = getSkillConfig(skillId);
  // Skill::layer would clamp a stage past the end and repeat the last stage's conditions, so the
  // bounds are checked here first.
  if (!skill || stage < 0 || stage >= std::ssize(skill->subLayer)) return {};
  return skill->layer(stage).breaks;
}

}  // namespace skillReader

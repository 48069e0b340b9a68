/*
 * Keeps the learned skills in one list, each with its column and slot, and answers questions by
 * searching it. Skills must arrive before the columns, because setSkillSoltId places only skills
 * that are already in the list. Beside it, columns_ keeps each column as it was last reported.
 * Names, classes and costs come from the configuration, which also serves the tutors' lists for
 * skills not yet learned.
 */
#include "app/modules/Skill/SkillCache.h"

#include <algorithm>
#include <iterator>

#include "app/managers/Cache.h"
#include "app/modules/Player/PlayerCache.h"
#include "config/Scenes.h"
#include "config/Skills.h"

using namespace Define;

namespace {

template <class Predicate>
std::vector<LearnedSkill> filtered(const std::vector<LearnedSkill>& skills, Predicate keeps) {
  std::vector<LearnedSkill> kept;
  std::ranges::copy_if(skills, std::back_inserter(kept), keeps);
  return kept;
}

bool isListedOn(SkillTab tab, ESkillMethodType skillClass) {
  using enum ESkillMethodType;
  switch (tab) {
    case SkillTab::all:
    // The first class tab and the first sub tab both list everything.
    case SkillTab::subAll:
      return true;
    case SkillTab::neiGong:
      return skillClass == smMethodNeiGong;
    case SkillTab::qingGong:
      return skillClass == smMethodQingGong;
    case SkillTab::basic:
      return skillClass == smMethodNull;
    case SkillTab::dao:
      return skillClass == smMethodDao;
    case SkillTab::jian:
      return skillClass == smMethodJian;
    case SkillTab::quan:
      return skillClass == smMethodQuan;
    case SkillTab::gun:
      return skillClass == smMethodGun;
    case SkillTab::qiMen:
      return skillClass == smMethodQiMen;
  }
  return false;
}

}  // namespace

void LearnedSkill::readConfig() {
  const Skill* config = skillReader::getSkillConfig(uid);
  // Without a configuration the skill stays in the list, with its fields as they were.
  if (!config) return;
  name = config->name;
  desc = config->designName;
  skillSchool = config->skillSchool;
  icon = config->icon;
  skillClass = static_cast<ESkillMethodType>(config->skillClass);
  cd = config->layer().cd;
  grade = config->grade;
}

void SkillCache::setSkillData(const std::vector<Protos::CommSkillData>& list) {
  // This also drops the columns and slots of the skills, which the records don't bring back;
  // setSkillSoltId has to set them again.
  skills_.clear();
  for (const auto& record : list) updataSkillData(record);
}

void SkillCache::updataSkillData(const Protos::CommSkillData& record) {
  const int uid = static_cast<int>(record.skillId);
  LearnedSkill* skill = find(uid);
  // A new skill needs its uid before readConfig looks it up. A known one keeps its column and
  // slot.
  if (!skill) skill = &skills_.emplace_back(LearnedSkill{.uid = uid});
  skill->exp = record.exp;
  skill->leftTime = record.cdRound;
  skill->stage = record.layer;
  skill->level = record.level;
  skill->readConfig();
}

void SkillCache::setSkillSoltId(int columnId, const std::vector<std::uint32_t>& skillInfo) {
  curSkillColumnId_ = columnId;
  columns_[columnId] = skillInfo;
  // The first entry belongs to slot 1. Entries beyond the last slot are ignored, and a short list
  // ends the loop early.
  for (int slot = 1; slot <= SKILL_SLOTS && slot <= std::ssize(skillInfo); ++slot) {
    const int uid = static_cast<int>(skillInfo[static_cast<std::size_t>(slot - 1)]);
    if (uid == 0) continue;
    // The former holder leaves first, or two skills would claim one slot. If A in slot 2 and B in
    // slot 4 have changed places, slot 2 clears A and takes B; slot 4 then has no holder and takes
    // A.
    if (const LearnedSkill* former = getSkillDataBySoltId(slot, columnId))
      setColumnIdByUid(former->uid, 0, 0);
    setColumnIdByUid(uid, columnId, slot);
  }
}

// A skill has one place, so a new one replaces the old. Slot 0 matches none of the slots, which
// count from 1, so it takes the skill out although column 0 exists.
void SkillCache::setColumnIdByUid(int uid, int columnId, int slot) {
  LearnedSkill* skill = find(uid);
  if (!skill) return;
  skill->columnId = columnId;
  skill->soltId = slot;
}

void SkillCache::setSkillDataExchange(int slotA, int slotB, int uid, int columnId) {
  const std::optional<int> slot = getSkillSlotById(uid);
  // With slots 2 and 4, a skill in 2 goes to 4, one in 4 goes to 2, and one in 5 stays. Only the
  // given skill moves, so a full exchange takes a call for each of the two.
  if (slot) setColumnIdByUid(uid, columnId, slot == slotA ? slotB : slot == slotB ? slotA : *slot);
}

LearnedSkill* SkillCache::find(std::int64_t uid) {
  // The cast is sound because find is not const, so the list it searches may be changed. The
  // pointer holds only until the list grows or is cleared.
  return const_cast<LearnedSkill*>(getSkillDataWithID(uid));
}

const LearnedSkill* SkillCache::getSkillDataWithID(std::int64_t uid) const {
  const auto skill = std::ranges::find(skills_, uid, &LearnedSkill::uid);
  return skill == skills_.end() ? nullptr : &*skill;
}

// Level 0 stands for a skill that hasn't been learned.
int SkillCache::getSkillLevelByUid(std::int64_t uid) const {
  const LearnedSkill* skill = getSkillDataWithID(uid);
  return skill ? skill->level : 0;
}

bool SkillCache::IsStudySkillByUid(const std::string& name) const {
  return !name.empty() && std::ranges::count(skills_, name, &LearnedSkill::name) > 0;
}

// Returns copies in the order of the list; sorting them is left to the caller.
std::vector<LearnedSkill> SkillCache::getSkillDataSort(SkillTab tab) const {
  return filtered(skills_, [tab](const LearnedSkill& skill) { return isListedOn(tab, skill.skillClass); });
}

std::vector<LearnedSkill> SkillCache::getColumnSkillList(int columnId) const {
  return filtered(skills_, [columnId](const LearnedSkill& skill) { return skill.columnId == columnId; });
}

const LearnedSkill* SkillCache::getSkillDataBySoltId(int slot, int columnId) const {
  const auto skill = std::ranges::find_if(
      skills_, [&](const LearnedSkill& row) { return row.columnId == columnId && row.soltId == slot; });
  return skill == skills_.end() ? nullptr : &*skill;
}

std::vector<std::uint32_t> SkillCache::getReportedColumn(int columnId) const {
  const auto column = columns_.find(columnId);
  std::vector<std::uint32_t> skills;
  if (column != columns_.end()) skills = column->second;
  // Fills up with zeros, so a column that was never reported gives a zero for every slot.
  skills.resize(SKILL_SLOTS);
  return skills;
}

std::optional<int> SkillCache::getSkillSlotById(std::int64_t uid) const {
  const LearnedSkill* skill = getSkillDataWithID(uid);
  // Nothing means not learned, whereas a learned skill that was taken out of its slot gives 0.
  return skill ? std::optional(skill->soltId) : std::nullopt;
}

// Changes nothing: it only tells whether the skill's class suits the slot, which counts from 0
// here. A skill without configuration suits none.
bool SkillCache::setSkillPosByUid(int uid, int slotId) {
  const Skill* config = skillReader::getSkillConfig(uid);
  return config && fitsSkillSlot(static_cast<ESkillMethodType>(config->skillClass), slotId);
}

std::set<int> SkillCache::getSkillAttackPos(int centerPos, int skillId) {
  const Skill* config = skillReader::getSkillConfig(skillId);
  if (!config) return {};
  const Skill::Layer& layer = config->layer();
  return struckCells(static_cast<ESkillRangeType>(layer.rangeType), centerPos, layer.absXorY);
}

std::optional<ConsultEntry> SkillCache::getQingJiaoSkill(int skillId, int maxLevel) const {
  const Skill* config = skillReader::getSkillConfig(skillId);
  if (!config) return {};
  const Skill::Layer& layer = config->layer();
  const int level = getSkillLevelByUid(skillId);
  ConsultEntry entry{.skillId = skillId,
                     .level = level,
                     .maxLevel = maxLevel,
                     .name = config->name,
                     .skillSchool = config->skillSchool,
                     .skillClass = static_cast<ESkillMethodType>(config->skillClass),
                     .cd = layer.cd,
                     .resultDesc = layer.resultDesc,
                     .targetPos = getSkillAttackPos(CENTER_CELL, skillId),
                     .xuedianCount = config->lilianCost(level)};
  // Only the first condition is shown as the cost of using the skill.
  if (!layer.spellConds.empty()) {
    entry.consumeType = static_cast<ESkillRleConsumeType>(layer.spellConds.front().cond);
    entry.consumeValue = layer.spellConds.front().value;
  }
  // Adds up the costs of successive levels: from level 3 of 40 these are the costs at levels 3 to
  // 12. The first of them equals xuedianCount, the price of a single level.
  for (int step = level; step < level + 10 && step <= maxLevel; ++step)
    entry.tenCount += config->lilianCost(step);
  return entry;
}

std::optional<ConsultList> SkillCache::getQingjiaoSkillListWithNPC(int npcId) const {
  const NpcRow* tutor = scenesReader::findNpcInfo(npcId);
  if (!tutor || tutor->learnInfo.empty()) return {};
  ConsultList list{.npcId = npcId, .curLilian = Cache::playerCache().getLilian(), .skillList = {}};
  // Lessons without a skill configuration are left out, so the result can be a list with no rows.
  // Nothing is returned only for an unknown NPC or one without lessons.
  for (const NpcRow::Lesson& lesson : tutor->learnInfo)
    if (const auto entry = getQingJiaoSkill(lesson.skillId, lesson.skillLevel))
      list.skillList.push_back(*entry);
  return list;
}

SkillCache& Cache::skillCache() { return ofRole<SkillCache>(); }

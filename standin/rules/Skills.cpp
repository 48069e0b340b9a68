// Martial arts: learning, practice, breakthroughs, slots and tutors. Other rules teach one as an award of
// kind `qatSkill`.
#include "rules/Skills.h"

#include "Rules.h"
#include "config/Scenes.h"
#include "config/Skills.h"
#include "rules/Quests.h"
#include "schema/binary/skill.h"
#include "schema/binary/tutor.h"

namespace standin {
namespace {

constexpr int MAX_LEVEL = 60;  // as far as the tutors teach
constexpr int BREATHING = 1, WOODCUTTER_BLADE = 35002;
constexpr int SAMPLE_TUTOR = 603;
constexpr std::uint8_t REFUSED = 0, ACCEPTED = 1;

using Column = std::vector<int>;

// What a role knows and what it has mounted are kept apart: the columns hold bare skill ids, and
// level and layer are looked up in the known skills. The attributes that the current column gives
// are remembered as well, so that they can be replaced.
struct MartialArts {
  // Holds one entry for each skill id, as setSkill overwrites an existing one.
  std::vector<KnownSkill> known;
  // By column id, filled in by columnOf on first use. A slot with 0 is empty.
  std::map<int, Column> columns;
  int currentColumn = 0;  // the one last sent, which the client takes into a fight
  Column granting;        // of older saves: skills whose attributes the role has, as if they had no levels
  std::vector<std::uint32_t> tutors;
  Grants granted;  // by the mounted skills
  SAVED(MartialArts, known, columns, currentColumn, granting, tutors, granted);
};

MartialArts& artsOf(Role& role) { return role.state<MartialArts>(); }

// Refuses an id without a row, so callers can use the result unchecked.
const Skill& skillRow(std::int64_t skillId) {
  const Skill* row = skillReader::getSkillConfig(skillId);
  require(row, "没有这门武学");
  return *row;
}

// Returns a copy, so the caller keeps the old level and layer while setSkill changes the list.
KnownSkill requireKnown(Role& role, std::int64_t skillId) {
  const KnownSkill* skill = findSkill(role, skillId);
  require(skill, "尚未学会这门武学");
  return *skill;
}

// Slots

Column& columnOf(Role& role, int columnId) {
  // The check has to come first, as the access below would create a column for any id.
  require(columnId >= 0 && columnId < SKILL_COLUMNS, "没有这套招式");
  Column& column = artsOf(role).columns[columnId];
  // Brings a new or shorter column to full length, with zeros for the empty slots.
  column.resize(SKILL_SLOTS);
  return column;
}

// Works out the grants of the current column from scratch and exchanges them for those given
// before. Call it after each change to a known skill, a slot or the choice of column, or the role
// keeps outdated attributes.
void updateGrants(Role& role) {
  MartialArts& arts = artsOf(role);
  // The exchange empties the old list, so this happens once for a save. Its attributes are added
  // to what counts as granted, which lets the exchange at the end take them back.
  for (const int skillId : std::exchange(arts.granting, {})) {
    if (skillId == BREATHING) continue;  // granted nothing then
    if (const Skill* row = skillReader::getSkillConfig(skillId))
      for (const auto& [type, value] : row->staticAttrs) arts.granted[type] += value;
  }
  Grants grants;
  for (const int skillId : mountedSkills(role)) {
    const KnownSkill* skill = findSkill(role, skillId);
    // A mounted id that is not known gives nothing, and this skips the empty slots, too.
    if (!skill) continue;
    const std::vector<AttrValue> attributes = attributesOf(*skill);
    for (const auto& [type, value] : attributes) grants[type] += value;
    // The power that follows from the attributes is granted along with them.
    grants[number(PropertyIndex::P_FIGHT_VALUE)] += static_cast<int>(propCfgsReader::getPower(attributes));
    // A skill without attributes adds power by how much its blow has grown since level 1 and layer
    // 0, so a fresh one adds nothing.
    if (const Skill& row = skillRow(skillId); row.staticAttrs.empty())
      grants[number(PropertyIndex::P_FIGHT_VALUE)] += row.blow(skill->level, skill->layer) - row.blow(1, 0);
  }
  exchangeGrants(role, arts.granted, std::move(grants));
}

void sendColumn(Role& role, int columnId) {
  const Column& column = columnOf(role, columnId);
  role.send(ServerRepSkillColumnInfo{.columnId = static_cast<std::uint8_t>(columnId),
                                     .skillInfo = {column.begin(), column.end()}});
}

/// Sends the column, which makes it the current one.
void selectColumn(Role& role, int columnId) {
  // The refusal has to come before the choice is stored, or an unknown column would become the
  // current one.
  columnOf(role, columnId);  // refuses an unknown one
  artsOf(role).currentColumn = columnId;
  updateGrants(role);
  sendColumn(role, columnId);
}

/// The client takes the last one into a fight.
void sendColumns(Role& role) {
  // The current column is left for the end, because whichever is sent last is the one the client
  // fights with.
  const int current = artsOf(role).currentColumn;
  for (int columnId = 0; columnId < SKILL_COLUMNS; ++columnId)
    if (columnId != current) sendColumn(role, columnId);
  selectColumn(role, current);
}

bool fitsSlot(const Skill& row, int slotId) {
  return fitsSkillSlot(static_cast<ESkillMethodType>(row.skillClass), slotId);
}

void load(Role& role, const ClientSkillLoaded& ask) {
  const Skill& row = skillRow(ask.skillId);
  // The client lights the slots until it gets a column, and lets an inner power be dropped on any of them.
  if (!fitsSlot(row, ask.slotId)) selectColumn(role, ask.columnId);
  // Checks the slot itself and refuses a wrong one. By then the line above has already sent the
  // column.
  mountSkill(role, row.id, ask.slotId, ask.columnId);
}

void unload(Role& role, const ClientSkillUnload& ask) {
  // A skill that is not in the column changes nothing, and the column is sent all the same.
  std::ranges::replace(columnOf(role, ask.columnId), static_cast<int>(ask.skillId), 0);
  selectColumn(role, ask.columnId);
}

/// Two active skills of the current column change places.
void swapSlots(Role& role, const ClientSkillSwitch& ask) {
  const Column column = mountedSkills(role);
  const auto slotOf = [&column](std::uint32_t skillId) {
    // A skill that is not mounted gives the index past the last slot, so the check below refuses
    // it as it does the slots after the active ones.
    const auto slot = std::ranges::find(column, skillRow(skillId).id) - column.begin();
    require(slot < ACTIVE_SKILL_SLOTS, "这两门武学不能互换");
    return static_cast<std::size_t>(slot);
  };
  const std::size_t first = slotOf(ask.actSkillId), second = slotOf(ask.passSkillId);
  // The swap needs the stored column, since the one searched above is a copy.
  Column& slots = columnOf(role, artsOf(role).currentColumn);
  std::swap(slots[first], slots[second]);
  selectColumn(role, artsOf(role).currentColumn);
}

// Growth

bool hasTutorFor(Role& role, int skillId) {
  // One tutor whose lessons include the skill is enough. Ids without a row are passed over.
  return std::ranges::any_of(artsOf(role).tutors, [skillId](std::uint32_t npcId) {
    const NpcRow* tutor = scenesReader::findNpcInfo(npcId);
    return tutor && std::ranges::count(tutor->learnInfo, skillId, &NpcRow::Lesson::skillId) > 0;
  });
}

/// The first level is learned from a tutor.
void practise(Role& role, const ClientSkillUpLevel& ask) {
  const Skill& row = skillRow(ask.skillId);
  const KnownSkill* known = findSkill(role, row.id);
  // A tutor is needed only for a skill that is not yet known; later levels do without one.
  require(known || hasTutorFor(role, row.id), "需要先拜师");
  const KnownSkill skill = known ? *known : KnownSkill{};
  require(skill.level < MAX_LEVEL, "已练到最高等级");
  // The skill may end up at most SKILL_LEVEL_LEAD levels above the role.
  require(skill.level < role.actor.level + SKILL_LEVEL_LEAD, "角色等级不足，无法继续修炼");
  // The price depends on the level before the step, and it is paid before the level rises.
  take(role, {studyPoints(row.lilianCost(skill.level))});
  setSkill(role, row.id, skill.level + 1, skill.layer);
}

// The payment also checks the conditions, so it has to come before the layer is raised. The level
// stays as it is.
void breakThrough(Role& role, std::int64_t skillId) {
  const KnownSkill skill = requireKnown(role, skillId);
  payForBreakThrough(role, skill);
  setSkill(role, skillRow(skillId).id, skill.level, skill.layer + 1);
}

/// Takes a skill back to level 1, and gives back the study points that its levels have cost.
void retrain(Role& role, const ClientSkillReTrain& ask) {
  const KnownSkill skill = requireKnown(role, ask.skillId);
  const Skill& row = skillRow(ask.skillId);
  require(skill.level > 1, "无需重修");
  std::int64_t refund = 0;
  // From level 4 this adds the costs of the steps from 1, 2 and 3. The step to level 1 is not
  // refunded, as the skill keeps that level.
  for (int level = 1; level < skill.level; ++level) refund += row.lilianCost(level);
  give(role, {studyPoints(refund)});
  // The layer is kept, so breakthroughs need not be paid for again.
  setSkill(role, row.id, 1, skill.layer);
}

void teach(Role& role, const Cost& award) {
  if (!skillReader::getSkillConfig(award.id))
    throw pv::Error("there is no skill " + std::to_string(award.id));
  // An award of a skill that is already known changes nothing; setting it again would reset its
  // level.
  if (!findSkill(role, award.id)) setSkill(role, award.id);
}

// Tutors

void sendTutors(Role& role) {
  if (!artsOf(role).tutors.empty()) role.send(ServerSendTutorList{.tutorList = artsOf(role).tutors});
}

ServerReqApprenticedResult becomePupil(Role& role, const ClientReqApprenticed& ask) {
  const NpcRow* npc = scenesReader::findNpcInfo(ask.npcId);
  // The refusal carries the result that the client waits for, instead of a text.
  require(npc && !npc->learnInfo.empty(), ServerReqApprenticedResult{.result = REFUSED});
  auto& tutors = artsOf(role).tutors;
  // Asking the same tutor again adds no second entry, but the list is sent and the answer is still
  // a yes.
  if (std::ranges::count(tutors, ask.npcId) == 0) tutors.push_back(ask.npcId);
  sendTutors(role);
  return {.result = ACCEPTED};
}

// Entry and samples

void sendSkills(Role& role) { role.send(ServerSendUserSkillList{.skillDataList = artsOf(role).known}); }

// Skills that the role already knows are left alone, so their levels survive. The blade must be
// known before it can be mounted.
void teachFirstSkills(Role& role, const RoleCreated&) {
  if (!findSkill(role, BREATHING)) setSkill(role, BREATHING);
  if (findSkill(role, WOODCUTTER_BLADE)) return;
  setSkill(role, WOODCUTTER_BLADE);
  mountSkill(role, WOODCUTTER_BLADE, 0);
}

/// Leaves one skill for the book in the bag to teach, and one active slot free.
void teachSamples(Role& role, const DemoRoleCreated&) {
  // The tutors serve as the mark that the samples were given, as the list is filled at the end.
  if (!artsOf(role).tutors.empty()) return;
  constexpr int NOT_MOUNTED = -1;
  // The first slot is one in column 0, the second one in column 1. The blade, for example, is in
  // slot 0 of the first column only.
  const struct {
    int skillId, level, stage, firstSlot, secondSlot;
  } samples[] = {{BREATHING, 12, 0, NOT_MOUNTED, QINGGONG_SLOT_ID},
                 {WOODCUTTER_BLADE, 24, 1, 0, NOT_MOUNTED},
                 {35004, 15, 0, NOT_MOUNTED, 0},
                 {35005, 20, 0, 1, NOT_MOUNTED},
                 {35006, 18, 0, 2, NOT_MOUNTED},
                 {35007, 22, 0, NEIGONG_SLOT_ID, NOT_MOUNTED},
                 {35008, 9, 0, QINGGONG_SLOT_ID, NOT_MOUNTED},
                 {214001, 6, 0, NOT_MOUNTED, NOT_MOUNTED},
                 {222001, 8, 0, NOT_MOUNTED, 1},
                 {242001, 3, 0, NOT_MOUNTED, NOT_MOUNTED}};
  // Slots are written directly, without the checks of mountSkill and without sending a column each
  // time.
  for (const auto& sample : samples) {
    setSkill(role, sample.skillId, sample.level, sample.stage);
    if (sample.firstSlot != NOT_MOUNTED)
      columnOf(role, 0)[static_cast<std::size_t>(sample.firstSlot)] = sample.skillId;
    if (sample.secondSlot != NOT_MOUNTED)
      columnOf(role, 1)[static_cast<std::size_t>(sample.secondSlot)] = sample.skillId;
  }
  // Brings the grants up to date with the slots written above and sends the first column as the
  // current one.
  selectColumn(role, 0);
  artsOf(role).tutors = {SAMPLE_TUTOR};
  give(role, {studyPoints(36000)});
}

}  // namespace

// The pointer leads into the list of known skills, and a newly learned skill can make it invalid.
// Copy the entry before calling setSkill.
const KnownSkill* findSkill(Role& role, std::int64_t skillId) {
  const auto& known = artsOf(role).known;
  const auto skill = std::ranges::find(known, skillId, &KnownSkill::skillId);
  return skill == known.end() ? nullptr : &*skill;
}

// Growth is a percentage on top of the base value, and fractions are cut off: 50 with a growth of
// 25 gives 50 * 125 / 100 = 62. An id without a row gives no attributes.
std::vector<AttrValue> attributesOf(const KnownSkill& skill) {
  const Skill* row = skillReader::getSkillConfig(skill.skillId);
  std::vector<AttrValue> attributes = row ? row->staticAttrs : std::vector<AttrValue>();
  for (AttrValue& attr : attributes)
    attr.value = attr.value * (100 + row->growth(skill.level, skill.layer)) / 100;
  return attributes;
}

// Gives a copy with all slots, including zeros for the empty ones.
std::vector<int> mountedSkills(Role& role) { return columnOf(role, artsOf(role).currentColumn); }

// The one place that changes a known skill: it stores the values, tells the client, renews the
// grants and then informs listeners and quests. It checks neither price nor conditions, which is
// up to the caller.
void setSkill(Role& role, int skillId, int level, int stage) {
  const KnownSkill skill{.skillId = static_cast<std::uint32_t>(skillRow(skillId).id),
                         .layer = static_cast<std::uint16_t>(stage),
                         .level = static_cast<std::uint16_t>(level)};
  auto& known = artsOf(role).known;
  if (const auto old = std::ranges::find(known, skill.skillId, &KnownSkill::skillId); old != known.end())
    *old = skill;
  else
    known.push_back(skill);
  role.send(ServerUpdateSkillInfo{.skillId = skill.skillId, .layer = skill.layer, .level = skill.level});
  // Has to follow the change to the list, since the grants are computed from the level and layer
  // stored there.
  updateGrants(role);
  role.notify(SkillLevelReached{skillId, level});
  reachForQuests(role, EQuestTargetType::qtSkillLevel, skillId, level);
}

// Puts a known skill into a slot that suits it, in place of whatever was there, and makes that
// column the current one.
void mountSkill(Role& role, int skillId, int slotId, int columnId) {
  requireKnown(role, skillId);
  require(fitsSlot(skillRow(skillId), slotId), "这门武学不能放在此处");
  Column& column = columnOf(role, columnId);
  // Clears the skill's former slot first, so that it is in a column only once. After the
  // assignment below, this would remove it from the new slot, too.
  std::ranges::replace(column, skillId, 0);
  column[static_cast<std::size_t>(slotId)] = skillId;
  selectColumn(role, columnId);
  // Mounting may be what a quest asks for, so this comes after the slots have changed.
  noticeDeeds(role);
}

// Checks and pays for the step to the next layer, but leaves raising it to the caller.
void payForBreakThrough(Role& role, const KnownSkill& skill) {
  const Skill& row = skillRow(skill.skillId);
  // The next layer has to exist: with 5 layers, numbered 0 to 4, a skill in layer 4 is refused.
  require(skill.layer + 1 < std::ssize(row.subLayer), "已达最高境界");
  std::vector<Cost> price;
  // The conditions are those of the layer being left. Prices are gathered first, so that points
  // and items are taken together after the level has been checked.
  for (const Cond& condition : row.layer(skill.layer).breaks) {
    const auto kind = static_cast<ECondType>(condition.cond);
    if (kind == ECondType::ctLevel) require(skill.level >= condition.value, "武学等级不足");
    if (kind == ECondType::ctLilian) price.push_back(studyPoints(condition.value));
    if (kind == ECondType::ctItem) price.push_back(item(condition.id, condition.value));
  }
  take(role, price);
  role.tip(row.name + "突破成功");
}

void addSkillRules(GameServer& server) {
  addAwardKind(server, EAwardType::qatSkill, teach);
  server.on([](Role& role, const ClientGetUserSkillList&) { sendSkills(role); });
  // Even a mere request for a column makes it the current one, just as a switch does, because the
  // client fights with the one it got last.
  server.on([](Role& role, const ClientReqSkillColumnInfo& ask) { selectColumn(role, ask.columnId); });
  server.on([](Role& role, const ClientSwitchSkillColumn& ask) { selectColumn(role, ask.columnId); });
  server.on(load);
  server.on(unload);
  server.on(swapSlots);
  server.on(practise);
  // Both messages lead to the same breakthrough, with the same price.
  server.on([](Role& role, const ClientSkillExercises& ask) { breakThrough(role, ask.skillId); });
  server.on([](Role& role, const ClientSkillBreakThrough& ask) { breakThrough(role, ask.skillId); });
  server.on(retrain);
  server.on(becomePupil);
  server.onEntry(Entry::skills, sendSkills);
  server.onEntry(Entry::skillColumns, sendColumns);
  server.onEntry(Entry::other, sendTutors);
  server.listen(teachFirstSkills);
  server.listen(teachSamples);
}

}  // namespace standin

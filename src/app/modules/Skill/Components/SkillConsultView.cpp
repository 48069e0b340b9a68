/*
 * Shows the skills that can be learned from a master, one of them unfolded with its details, and
 * asks for one or ten levels of it. The window works on its own copy of the list, in which an
 * entry and its row share the same index. New entries and points come in through the update
 * methods, which refresh that copy and the rows together. The buttons only raise events; the
 * numbers on screen change when an update arrives.
 */
#include "app/modules/Skill/Components/SkillConsultView.h"

#include <algorithm>

#include "app/common/Lang.h"
#include "app/gamebase/map/EntityUtil.h"
#include "app/gamebase/pvui/custom/LayoutRows.h"
#include "app/gamebase/pvui/public/SkillPracticeView.h"
#include "app/gamedefine/client/NameList.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/gamedefine/server/SkillDef.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Skill/SkillEvents.h"

using Lang::ClientTexts;

namespace {

// Heights of a folded row and of the detail row, used both to create the rows and to arrange them.
constexpr PVUI::UnfoldingRows ROWS{.rowHeight = 94, .detailHeight = 310};

std::string pointsText(std::int64_t points) {
  return std::to_string(points) + ClientTexts("skill_text_xuedian");
}

// The amount comes before the name of what is used up, with a percent sign for the relative kinds:
// 20 becomes "20%" and the name for srConsumeHPPercent, but "20" and the name for srConsumeHP.
// Other kinds give an empty text.
std::string consumptionText(const ConsultEntry& entry) {
  using enum Define::ESkillRleConsumeType;
  const std::string amount = std::to_string(entry.consumeValue);
  switch (entry.consumeType) {
    case srConsumeHP:
      return amount + ClientTexts("common_attr_hp");
    case srConsumeHPPercent:
      return amount + "%" + ClientTexts("common_attr_hp");
    case srConsumeMP:
      return amount + ClientTexts("common_attr_mp");
    case srConsumeMPPercent:
      return amount + "%" + ClientTexts("common_attr_mp");
    case srConsumeRage:
      return amount + ClientTexts("common_attr_nuqi");
    case srConsumeRagePercent:
      return amount + "%" + ClientTexts("common_attr_nuqi");
    default:
      return {};
  }
}

/// What the small row and the detail row have in common.
void fillHeading(const Layout& row, const ConsultEntry& entry) {
  row.setText("skillStudyLeftText", Define::SKILL_CLASS_NAME[entry.skillClass]);
  row.setText("skillName", entry.name);
  row.setText("learnNum", pointsText(entry.xuedianCount));
  row.setText("skillLv", std::to_string(entry.level) + "/" + std::to_string(entry.maxLevel));
}

}  // namespace

SkillConsultView::SkillConsultView() : Screen(ResDefine::SKILLSTUDY_LAYOUT_PATH) {}

void SkillConsultView::setUp(const std::any& values) {
  const ConsultList list = valuesOf<ConsultList>(values);
  list_ = list;
  ui.onTap("close_btn", [this] { closeView(); });
  ui.onTap("skillExpendBtnOne", [this] { onceBtnClick(); });
  ui.onTap("skillExpendBtnTen", [this] { tenBtnClick(); });
  ui.setVisible("heading", !list.skillList.empty());
  ui.setVisible("nothing", list.skillList.empty());
  // Everything below needs at least one skill, as updateList(0) selects the first.
  if (list.skillList.empty()) return;
  // The order matters: addRows creates rows without texts, updateList unfolds the first one, and
  // updateAll fills them. Before addRows there would be no rows to fill.
  addRows();
  updateList(0);
  updateAll(list);
}

void SkillConsultView::addRows() {
  const RowOptions options{.layout = ResDefine::SKILLSTUDYONEITEM_LAYOUT_PATH, .height = ROWS.rowHeight};
  ui.setRows("ScrollView_2", list_.skillList, options, [this](const Layout& row, const ConsultEntry&) {
    // The index is taken before the row is added, so the first row gets 0 and each row matches its
    // entry in list_.skillList.
    row.onTap("touchBtn", [this, index = rows_.size()] { updateList(index); });
    rows_.push_back(row);
  });
  // A single detail row serves all skills. It is moved and filled again at each selection.
  detailRow_ = Layout::load(ResDefine::SKILLSTUDYTWOITEM_LAYOUT_PATH);
  detailRow_.root()->setName("detail");
  ui.get("ScrollView_2")->addChild(detailRow_.root());
}

// Stores the points as well as showing them, because askForLevels checks the cost against the
// stored number.
void SkillConsultView::updateLiLan(std::int64_t lilian) {
  list_.curLilian = lilian;
  ui.setText("skillStudyLearnNum", lilian);
  ui.setText("study_num", lilian);
  ui.setText("study_maxNum", "/" + std::to_string(ConsultList::MaxLilian));
  // Points above the maximum still fill the bar to just 100 percent.
  ui.setPercent("LoadingBar_1",
                std::min(100.0, 100.0 * static_cast<double>(lilian) / ConsultList::MaxLilian));
}

void SkillConsultView::updateAll(const ConsultList& list) {
  list_.npcId = list.npcId;
  ui.setText("skillStudyMasterName", MapDefines::EntityUtil::getNpcName(list.npcId));
  updateLiLan(list.curLilian);
  for (const ConsultEntry& entry : list.skillList) updateSingleSkillItem(entry);
}

// Finds the row by the skill's id and replaces the stored entry, so that later costs come from the
// new level. An id that is not in the list changes nothing.
void SkillConsultView::updateSingleSkillItem(const ConsultEntry& entry) {
  for (std::size_t index = 0; index < rows_.size(); ++index) {
    if (list_.skillList[index].skillId != entry.skillId) continue;
    list_.skillList[index] = entry;
    fillHeading(rows_[index], entry);
    // The selected skill also appears in the detail row and on the buttons, which would otherwise
    // keep the old level and cost.
    if (index == selected_) updateCurSkillItem();
  }
}

void SkillConsultView::updateList(std::size_t index) {
  // Tapping the skill that is already unfolded does nothing; it does not fold it up.
  if (index == selected_) return;
  selected_ = index;
  const auto list = ui.get<pv::ScrollView>("ScrollView_2");
  ROWS.arrange(*list, rows_, detailRow_, selected_);
  PVUI::showFerryBelow(ui, *list);
  // Comes after selected_ has been set, since it reads the entry from there.
  updateCurSkillItem();
}

void SkillConsultView::updateCurSkillItem() {
  // Needs a selection. Both callers make sure of it: one has just set it, the other has compared
  // it with a row.
  const ConsultEntry& entry = list_.skillList[*selected_];
  fillHeading(detailRow_, entry);
  detailRow_.setText("skillTipText", entry.resultDesc);
  // Only active skills show the part about casting.
  detailRow_.setVisible("casting", isActiveSkill(entry.skillClass));
  detailRow_.setText("skillCdTip", std::to_string(entry.cd) + ClientTexts("common_combat_huihe"));
  detailRow_.setText("skillExpendTip", consumptionText(entry));
  showStruckCells(detailRow_, entry.targetPos);
  ui.setText("skillExpendOne", ClientTexts("skill_text_xiaohao") + pointsText(entry.xuedianCount));
  ui.setText("skillExpendTen", ClientTexts("skill_text_xiaohao") + pointsText(entry.tenCount));
  ui.setMeaning("skillExpendBtnOne", entry.xuedianCount);
  ui.setMeaning("skillExpendBtnTen", entry.tenCount);
  ui.setVisible("skillExpendBtnOne", true);
  ui.setVisible("skillExpendBtnTen", true);
}

void SkillConsultView::onceBtnClick() {
  // Without a selection, as with an empty list, a tap does nothing.
  if (selected_) askForLevels(1, list_.skillList[*selected_].xuedianCount);
}

// The price for ten levels is a number of its own in the entry, not ten times the price of one.
void SkillConsultView::tenBtnClick() {
  if (selected_) askForLevels(10, list_.skillList[*selected_].tenCount);
}

// The whole cost must be covered, or nothing is asked for: with 90 points and a cost of 100 for
// ten levels, not even one is requested. The points are not reduced here; updateLiLan sets the new
// number.
void SkillConsultView::askForLevels(int levels, std::int64_t cost) {
  if (list_.curLilian < cost) return MsgManager::showRollTipsMsg(ClientTexts("skill_tips_notxuedian"));
  const int skillId = list_.skillList[*selected_].skillId;
  // Each event asks for one level, so ten levels take ten events with the same skill id.
  for (int i = 0; i < levels; ++i) EventDispatcher::dispatchEvent(EventType::SKILL_UPLEVEL_SKILL, {skillId});
}

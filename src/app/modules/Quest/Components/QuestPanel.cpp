/*
 * Shows the quests of one tab at a time as rows built from a layout. Choosing a tab stores it in
 * `curTag_` and dispatches a request; the answer arrives through `updateTask`, which rebuilds the
 * rows only if it is for the chosen tab. A row's button dispatches the quest's execution and
 * closes the module. The free functions for that are shared with the heavenly book.
 */
#include "app/modules/Quest/Components/QuestPanel.h"

#include <optional>

#include "app/common/Lang.h"
#include "app/common/LanguageReader.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/gamedefine/server/SystemParamDef.h"
#include "app/modules/Public/ViewEvents.h"
#include "app/modules/Quest/QuestCache.h"
#include "app/modules/Quest/QuestEvents.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/ScrollView.h"

using namespace Define;
using EventDispatcher::dispatchEvent;

namespace {

constexpr double ROW_HEIGHT = 195;
constexpr std::size_t AWARD_SLOTS = 4;
constexpr std::pair<QuestClass, const char*> TABS[] = {{QUEST_CLASS_QUERY, "task_btn_current"},
                                                       {QUEST_CLASS_ACCEPT, "task_btn_viable"}};

// Main, sub and god book quests use their own type number as the picture's number, while the two
// master kinds borrow 1 and 6. Other types yield no number, and `fillRow` then hides the icon.
std::optional<int> iconNumberOf(int type) {
  switch (static_cast<EQuestType>(type)) {
    case EQuestType::qtMain:
    case EQuestType::qtSub:
    case EQuestType::qtGodBook:
      return type;
    case EQuestType::qtMaster:
      return 1;
    case EQuestType::qtMasterLoop:
      return 6;
    default:
      return std::nullopt;
  }
}

/// Null for kinds without an icon.
pv::Node::Ptr newAwardIcon(const Cost& award) {
  switch (static_cast<EAwardType>(award.type)) {
    case EAwardType::qatMoney:
      return PVUI::newSprite({.src = ResDefine::COMMON_IMG_ICON_MONEY, .scale = 0.5});
    case EAwardType::qatYuanbao:
      return PVUI::newSprite({.src = ResDefine::COMMON_IMG_ICON_YUANBAO, .scale = 0.5});
    case EAwardType::qatExp:
      return PVUI::newSprite({.src = ResDefine::COMMON_IMG_ICON_EXP});
    case EAwardType::qatItem:
      return PVUI::newSprite({.src = ResDefine::getItemPath(award.id), .scale = 0.5});
    default:
      return nullptr;
  }
}

// Looks at the list of the tab that is not shown. If that is empty too, the general text for an
// empty tab appears; otherwise the text points to the quests waiting there.
std::string getEmptyPageText(QuestClass page) {
  const bool isCurrent = page == QUEST_CLASS_QUERY;
  const auto others =
      Cache::questCache().getRefreshTaskPanelDataList(isCurrent ? QUEST_CLASS_ACCEPT : QUEST_CLASS_QUERY);
  if (others.empty()) return getEmptyTabText(QUEST_TAG_NORMAL);
  return Lang::ClientTexts(isCurrent ? "task_to_accept" : "task_under_way");
}

void fillAwardSlot(pv::Node& slot, const Cost& award) {
  const auto icon = newAwardIcon(award);
  // An award of a kind without an icon leaves its slot visible but blank, without a count.
  if (!icon) return;
  icon->setAnchorPoint(PVUI::POINT_CENTER);
  slot.addChild(icon);
  slot.addChild(PVUI::newLabel(
      {.x = 24,
       .anchorPoint = PVUI::POINT_LEFT_CENTER,
       .text = award.count,
       .style = {.font = "font/minichuhei.ttf", .size = 25, .color = pv::Color{126, 85, 41}, .outline = 0}}));
}

void fillRow(const Layout& row, const QuestEntry& entry) {
  const QuestRow& quest = *entry.config;
  row.setText("Once_text_BigTip", getQuestTitle(quest));
  row.setText("Once_text_smallTip", LanguageReader::getTaskNameLanguage(quest.name).desc);
  // Just one of the two buttons shows, depending on whether the quest is finished. Both get the
  // same action, so the difference is only in looks.
  row.setVisible("task_btn_Once", entry.isFinish);
  row.setVisible("task_btn_two", !entry.isFinish);
  for (const char* button : {"task_btn_Once", "task_btn_two"})
    row.onTap(button, [qid = entry.qid] { executeQuestAndClose(qid); });

  const std::optional<int> icon = iconNumberOf(quest.type);
  row.setVisible("task_icon", icon.has_value());
  if (icon) row.setPicture("task_icon", formatText(ResDefine::TASK_IMAGE_ICON_FORMAT, *icon));

  // The layout has a fixed number of slots. With two awards, `awardNode1` and `awardNode2` are
  // filled and the other two hidden; a fifth award would not be shown.
  for (std::size_t i = 0; i < AWARD_SLOTS; ++i) {
    const auto slot = row.get("awardNode" + std::to_string(i + 1));
    slot->setVisible(i < quest.awards.size());
    if (i < quest.awards.size()) fillAwardSlot(*slot, quest.awards[i]);
  }
}

}  // namespace

void closeQuestModule() { closeModule(ModuleType::GAME_QUEST); }

void executeQuestAndClose(int qid) {
  dispatchEvent(EventType::QUEST_EXEC_TASK, {qid});
  closeQuestModule();
}

QuestPanel::QuestPanel() : Component(ResDefine::TASK_LAYOUT_PATH_TASKLAYER) {}

void QuestPanel::setUp() {
  ui.centre();
  ui.onTap("task_btn_close", closeQuestModule);
  for (const auto& [tab, button] : TABS) ui.onTap(button, [this, chosen = tab] { changeTab(chosen); });
  showTabs();
}

void QuestPanel::askForList() const { dispatchEvent(EventType::QUEST_PANEL_UPDATE, {curTag_}); }

void QuestPanel::changeTab(QuestClass tab) {
  // Must come first: `showTabs` and `askForList` read the new tab, and `updateTask` compares the
  // answer with it.
  curTag_ = tab;
  showTabs();
  askForList();
  ui.get<pv::ScrollView>("ScrollView_task")->jumpToTop();
}

void QuestPanel::showTabs() {
  // The chosen tab's button is disabled, so it can't be tapped again while its list is shown.
  for (const auto& [tab, button] : TABS) ui.setEnabled(button, tab != curTag_);
}

void QuestPanel::updateTask(QuestClass classType, const std::vector<QuestEntry>& entries) {
  if (classType == curTag_) showRows(entries);
  // An empty tab also tells of the quests in the other.
  const bool isEmpty = ui.get("ScrollView_task")->getChildrenCount() == 0;
  // Counts the rows in the list rather than `entries`, because `entries` may belong to the other
  // tab. This has to follow `showRows`, or it would judge the previous rows.
  ui.setText("no_quests", isEmpty ? getEmptyPageText(curTag_) : "");
}

void QuestPanel::showRows(const std::vector<QuestEntry>& entries) {
  // The inner height never shrinks, so the list does not jump under the finger.
  const auto list = ui.get<pv::ScrollView>("ScrollView_task");
  pv::Size inner = list->getInnerContainerSize();
  // With an inner height of 800, three entries need 585 and leave it at 800, while five need 975
  // and raise it.
  inner.height = std::max(inner.height, ROW_HEIGHT * static_cast<double>(entries.size()));
  // Copied before the removal, because `noteRows` needs the old rows after the list has been
  // emptied.
  const auto replaced = list->getChildren();
  list->removeAllChildren();
  list->setInnerContainerSize(inner);

  // Rows are placed from the top down: at an inner height of 975 the first stands at 780, the
  // second at 585 and the fifth at 0.
  double y = inner.height;
  for (const QuestEntry& entry : entries) {
    const Layout row = Layout::load(ResDefine::TASK_LAYOUT_PATH_TASKITEM);
    y -= ROW_HEIGHT;
    row.root()->setName("task_" + std::to_string(entry.qid));
    row.placeAt({0, y});
    fillRow(row, entry);
    list->addChild(row.root());
  }
  ui.noteRows("ScrollView_task", entries, replaced);
}

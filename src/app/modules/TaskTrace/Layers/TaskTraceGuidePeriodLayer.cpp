/*
 * Runs the quest tracker of the main view: two tabs, a sliding panel and a list of quests. A tab
 * press stores tab_, repaints the tabs and tells the quest cache. The list form of updateTask
 * rebuilds the rows, items_ and what an empty tab shows; the single form refreshes one row found
 * in items_ by its quest id.
 */
#include "app/modules/TaskTrace/Layers/TaskTraceGuidePeriodLayer.h"

#include <algorithm>

#include "app/common/GlobalUtil.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/Public/ViewEvents.h"
#include "app/modules/Quest/QuestCache.h"
#include "app/modules/Quest/QuestEvents.h"
#include "app/modules/TaskTrace/Layers/TaskTraceItem.h"
#include "engine/nodes/Label.h"
#include "engine/scene/Action.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/ImageView.h"
#include "engine/widgets/ScrollView.h"

using namespace Define;

namespace {

constexpr double BELOW_TOP = 318;
constexpr double ITEM_GAP = 10;
constexpr double SLIDE_SECONDS = 0.2, ARROW_SHIFT = 9;

// setUp and showTabs go through this table, but otherTab knows just these two, so a third tab
// needs a change there.
constexpr struct Tab {
  QuestTag tag;
  const char *button, *label;
} TABS[] = {{QUEST_TAG_NORMAL, "quest_btn_2", "tianshu_text_dark"},
            {QUEST_TAG_GODBOOK, "quest_btn_1", "quest_text_dark"}};

pv::TextStyle tabStyle(bool chosen) {
  if (chosen) return {.color = pv::Color{246, 221, 122}, .outline = 2, .outlineColor = pv::Color{128, 68, 9}};
  return {.color = pv::Color{137, 113, 85}, .outline = 2, .outlineColor = pv::Color{68, 44, 17}};
}

}  // namespace

TaskTraceGuidePeriodLayer::TaskTraceGuidePeriodLayer()
    : Component(ResDefine::QUESTVIEW_LAYOUT_PATH_MAINVIEW) {}

void TaskTraceGuidePeriodLayer::setUp() {
  const GlobalUtil::WinSize screen = GlobalUtil::checkGameWinsize();
  setPosition(0, screen.height - BELOW_TOP - screen.extra / 2);
  ui.onTap("btn_quest_pack", [this] { toggleCollapsed(); });
  for (const Tab& tab : TABS) ui.onTap(tab.button, [this, tag = tab.tag] { pressTab(tag); });
  ui.onTap("next_quest",
           [this] { EventDispatcher::dispatchEvent(EventType::QUEST_EXEC_TASK, {nextQuest_}); });
  ui.onTap("no_quests", [this] {
    if (Cache::questCache().hasTasks(otherTab())) pressTab(otherTab());
  });
  ui.get<pv::ScrollView>("quest_scroll_view")->setBounceEnabled(false);
  showTabs();
}

void TaskTraceGuidePeriodLayer::pressTab(QuestTag tab) {
  // Compared before tab_ changes: the first press chooses a tab, the next one on it opens the
  // quest view. Both go on to tell the cache.
  if (tab == tab_ && !ModuleManager::isOpened(ModuleType::GAME_QUEST))
    openModule(ModuleType::GAME_QUEST, {.values = tab});
  tab_ = tab;
  showTabs();
  Cache::questCache().changeTarceTaskIndex(tab);
}

QuestTag TaskTraceGuidePeriodLayer::otherTab() const {
  return tab_ == QUEST_TAG_NORMAL ? QUEST_TAG_GODBOOK : QUEST_TAG_NORMAL;
}

void TaskTraceGuidePeriodLayer::showTabs() {
  for (const Tab& tab : TABS) {
    ui.get<pv::Button>(tab.button)->setBrightStyle(tab.tag == tab_ ? 0 : 1);
    ui.get<pv::Label>(tab.label)->updateStyle(tabStyle(tab.tag == tab_));
  }
}

void TaskTraceGuidePeriodLayer::toggleCollapsed() {
  collapsed_ = !collapsed_;
  const auto background = ui.get("main_quest_bg");
  const double x = collapsed_ ? -background->getContentSize().width : 0;
  // Stops a slide still under way. The goal is absolute, so quick presses still end at 0 or fully
  // out of sight.
  background->stopAllActions();
  background->runAction(pv::Act::moveTo(SLIDE_SECONDS, {x, background->getPositionY()}));

  const auto arrow = ui.get<pv::ImageView>("Image_54");
  arrow->setFlippedX(collapsed_);
  arrow->setFlippedY(collapsed_);
  // Shifts from where the arrow is; this adds up to nothing because collapsed_ alternates.
  arrow->setPositionX(arrow->getPositionX() + (collapsed_ ? -ARROW_SHIFT : ARROW_SHIFT));
}

void TaskTraceGuidePeriodLayer::updateTask(const std::vector<QuestEntry>& entries) {
  const auto list = ui.get<pv::ScrollView>("quest_scroll_view");
  // Taken before the children go, as noteRows needs the old rows below.
  const auto replaced = list->getChildren();
  list->removeAllChildren();
  items_.clear();
  double height = 0;
  for (const QuestEntry& entry : entries) {
    list->addChild(items_.emplace_back(pv::make<TaskTraceItem>(entry)));
    height += items_.back()->getContentSize().height + ITEM_GAP;
  }
  list->setInnerContainerSize({TaskTraceItem::WIDTH, height});

  // Rows hang from the container's real top, even if it is taller than asked. Two rows of 60 ask
  // for 140 and land at 70 and 0.
  double y = list->getInnerContainerSize().height;
  for (const auto& item : items_) {
    y -= item->getContentSize().height + ITEM_GAP;
    item->setPositionY(y);
  }
  ui.noteRows("quest_scroll_view", entries, replaced);
  const std::vector<QuestEntry> offered = Cache::questCache().getRefreshTaskPanelDataList(QUEST_CLASS_ACCEPT);
  // An empty tab shows one of the two: the button while some quest can be accepted, else the note.
  ui.setVisible("next_quest", entries.empty() && !offered.empty());
  ui.setVisible("no_quests", entries.empty() && offered.empty());
  ui.setText("where_next", getEmptyTabText(tab_));
  const auto mainFirst =
      std::ranges::min_element(offered, {}, [](const auto& quest) { return quest.config->type; });
  // With nothing offered nextQuest_ keeps its old value, and the button that uses it is hidden.
  if (mainFirst != offered.end()) nextQuest_ = mainFirst->qid;
}

void TaskTraceGuidePeriodLayer::updateTask(const QuestEntry& entry) {
  const auto item = std::ranges::find(items_, entry.qid, &TaskTraceItem::getQuestId);
  if (item != items_.end()) (*item)->showProgress(entry);
}

void TaskTraceGuidePeriodLayer::clearTaskEffect() {
  for (const auto& item : items_) item->clearTaskEffect();
}

/*
 * Shows one goal in a list row. setUp creates the texts, the reward cell and the two buttons once,
 * and setState writes them all anew for each goal, so a row can be given another goal later. The
 * buttons read goal_ when they are tapped: one leads to the goal's place and closes the activity,
 * the other sends a claim whose success tells the layer to update.
 */
#include "app/modules/Activity/CollectWord/WordRow.h"

#include "app/common/langReader.h"
#include "app/modules/Activity/Kit/ActivityPage.h"
#include "app/modules/Activity/Kit/RewardButton.h"
#include "app/modules/Public/ViewEvents.h"

using EventDispatcher::dispatchEvent;
using langReader::getString;

void WordRow::setUp() {
  const auto addText = [this](const char* place, double size, pv::Point anchorPoint) {
    const auto text = PVUI::newRichText({.anchorPoint = anchorPoint, .style = {.size = size}});
    ui.setChild(place, text);
    return text;
  };
  description_ = addText("description", 22, PVUI::POINT_LEFT_CENTER);
  progress_ = addText("progress", 25, PVUI::POINT_CENTER);
  online_ = addText("online", 22, PVUI::POINT_LEFT_CENTER);
  cell_ = newItemCellReward();
  ui.setChild("reward", cell_);

  const auto addButton = [this](const char* place, int caption, bool isOrange, PVUI::Callback<> onClick) {
    const auto button = newRowButton({.width = 140,
                                      .height = 55,
                                      .text = getString(caption),
                                      .isOrangeStyle = isOrange,
                                      .onClick = [onClick] { onClick(); }});
    ui.setChild(place, button);
    return button;
  };
  go_ = addButton("go", 2071014, false, [this] {
    // Opening comes first, while the row and its goal_ are sure to exist.
    goal_.open();
    closeModule(ModuleType::ACTIVITY);
  });
  get_ = addButton("get", 113557, true, [this] { claim(); });
  get_->showButtonEffect();
}

void WordRow::setState(const WordGoal& goal) {
  // A copy is kept because the button callbacks run long after this reference has gone.
  goal_ = goal;
  description_->setText(goal.description());
  // The cell has room for one reward, so the first stands for a dungeon with several. An empty
  // list is handled apart, as front() on it is undefined.
  const auto reward = goal.reward();
  if (reward.empty())
    cell_->setData(nullptr);
  else
    cell_->setReward(reward.front());
  const bool isReached = goal.progress >= goal.condt;
  progress_->setText(getString(isReached ? 120366 : 120365, goal.progress, goal.condt));
  // A goal with a condt of 0 has no progress worth showing.
  progress_->setVisible(goal.condt > 0);
  online_->setText(getString(120410, goal.progress));  // minutes by now
  online_->setVisible(goal.type == WordGoal::Behavior::EGameBehaviorOnline && !isReached);
  // At most one of the two buttons and the "done" mark is visible. With Control::none all three
  // are hidden, as they are before the layer's first update.
  go_->setVisible(goal.control == WordGoal::Control::go);
  get_->setVisible(goal.control == WordGoal::Control::get);
  ui.setVisible("done", goal.control == WordGoal::Control::done);
}

void WordRow::claim() const {
  // The request names the goal by its type alone. onSuccess captures nothing of the row, so it
  // still works if the row is gone when the answer comes.
  dispatchEvent(EventType::COLLECT_WORD,
                {{.activeCode = code_,
                  .jsonStr = pv::Json().set("type", static_cast<int>(goal_.type)).print(),
                  .onSuccess = [] { dispatchEvent(EventType::ACTIVITY_COLLECT_UPDATE_EVENT); }}});
}

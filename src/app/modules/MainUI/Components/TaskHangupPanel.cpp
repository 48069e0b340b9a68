/*
 * Builds a strip that names the daily quest in progress and its target, with dots that keep
 * running behind the title. The labels are created once in setUp, while entered reads the current
 * daily task from the slot queries, fills both texts and starts the timer of the dots.
 */
#include "app/modules/MainUI/Components/TaskHangupPanel.h"

#include "app/common/langReader.h"
#include "app/gamebase/queries/SlotQueries.h"

using namespace pv;
using langReader::getString;

void TaskHangupPanel::setUp() {
  constexpr double left = 16, valueX = 100, titleY = 58, nameY = 36, targetY = 16;
  setName("taskHangupPanel");
  addStrip();
  const TextStyle titleStyle{.size = PVUI::FONT_SIZE_SMALL, .color = PVUI::getColorType("text_title1")};
  const auto title = createLabel({left, titleY}, getString(113577), titleStyle);  // daily quest in progress
  addChild(title);
  addChild(dots_ = createLabel({left + title->getContentSize().width, titleY}, "...", titleStyle));

  const TextStyle caption{.color = PVUI::COLOR_YELLOW_FFF6BD};
  addChild(createLabel({left, nameY}, getString(113576), caption));    // quest:
  addChild(createLabel({left, targetY}, getString(113575), caption));  // target:
  addChild(name_ = createRichText({valueX, nameY}, ""));
  addChild(target_ = createRichText({valueX, targetY}, ""));
}

void TaskHangupPanel::entered() {
  const auto task = featureQueries<SlotQueries>().getDailyTask();
  name_->setText(task.taskName + formatText("(%d/%d)", task.takenToday, task.total));
  target_->setText(task.descText);
  // The counter belongs to the lambda and the remainder wraps it, so successive ticks show none,
  // one, two and three dots, then none again.
  dotsTimer_ = schedule(
      [this, ticks = std::size_t{0}]() mutable { dots_->setText(std::string(ticks++ % 4, '.')); }, 0.5);
}

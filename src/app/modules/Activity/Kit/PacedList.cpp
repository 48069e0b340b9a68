#include "app/modules/Activity/Kit/PacedList.h"

#include <algorithm>

void PacedList::setUp() {
  setContentSize(size_);
  list_ =
      PVUI::newAdaptList({.width = size_.width, .height = size_.height, .autoHide = true, .autoSize = true});
  addChild(list_);
}

void PacedList::setRows(const std::vector<ActivityRow>& rows) {
  // Down to the last row in view, or the list would lose its place. Right after another change none is.
  if (const int inView = list_->getLastInView()) atOnce_ = std::max(inView, AT_ONCE);
  list_->removeAllItem();
  pending_.assign(rows.begin(), rows.end());
  for (int row = 0; row < atOnce_ && !pending_.empty(); ++row) addNext();
  if (!pending_.empty()) pace_ = schedule([this] { addNext(); }, 0);
}

void PacedList::addNext() {
  if (pending_.empty()) return pace_.stop();
  const ActivityRow row = std::move(pending_.front());
  pending_.pop_front();
  list_->addItemToLeft(row.creator());
}

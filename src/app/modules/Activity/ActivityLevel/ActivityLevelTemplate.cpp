/*
 * Builds the rows that it receives by event, below a header fixed to the top. Each update for its
 * own id empties the list and fills it again, noting on the way how much height is left and which
 * row deserves to be seen. It listens only between `entered` and `exited`, so rows sent at other
 * times are missed.
 */
#include "app/modules/Activity/ActivityLevel/ActivityLevelTemplate.h"

#include "app/gamebase/pvui/custom/LayoutRows.h"
#include "app/modules/Activity/ActivityComs.h"
#include "app/modules/Activity/ActivityLevel/UpgradeHeader.h"
#include "app/modules/Activity/Kit/RewardButton.h"

using namespace ActivityComs;

void ActivityLevelTemplate::setUp() {
  // The size is that of the whole page, while the list takes just `height_`; the header lies in
  // the space above.
  setContentSize({itemWidth, listHeight});
  list_ = PVUI::newAdaptList({.width = itemWidth, .height = height_, .autoHide = true, .autoSize = true});
  addChild(ferry_ = PVUI::newFerry({itemWidth / 2, 10}));
  addChild(list_);
}

void ActivityLevelTemplate::entered() { listen(EventType::ACTIVITY_UPDATE, &ActivityLevelTemplate::update); }

void ActivityLevelTemplate::exited() { cancelAll(); }

void ActivityLevelTemplate::update(const EventType::ActivityUpdate& update) {
  if (update.id != id_) return;
  list_->removeAllItem();
  Ptr claimable, inProgress;
  double room = height_;
  bool isFirst = true;
  for (const ActivityRow& row : update.itemData) {
    const bool isHeader = std::exchange(isFirst, false);
    // Such a header is built anew with each update, while the common title below is made once and
    // then kept.
    if (row.itemData && hasUpgradeHeader(row.itemData->code)) {
      setHeader(newUpgradeHeader(*row.itemData));
      continue;
    }
    if (isHeader) {
      if (!header_ && row.itemData) setHeader(newCommonTitle(*row.itemData, {.title = row.itemData->name}));
      continue;
    }
    const Ptr node = row.creator();
    list_->addItemToLeft(node);
    room -= node->getContentSize().height;
    // Rows without a level, such as a line of text, use up room but are no target for scrolling.
    if (!row.level) continue;
    const RewardState state = rewardStateOf(id_, *row.level);
    if (state == RewardState::claimable && !claimable) claimable = node;
    if (state == RewardState::inProgress && !inProgress) inProgress = node;
  }
  // Five rows of 122 in a height of 708 leave 98, so it shows; a sixth brings the rest to -24 and
  // hides it.
  ferry_->setVisible(room > 90);
  // Held weakly, as another update may remove the row before the next frame comes.
  if (const Ptr target = claimable ? claimable : inProgress)
    onNextFrame([this, target = std::weak_ptr(target)] { list_->jumpToItem(target.lock()); });
}

// The former header leaves the scene first, so two never overlap. The new one hangs down from the
// top edge.
void ActivityLevelTemplate::setHeader(const Ptr& header) {
  if (header_) header_->removeFromParent();
  header_ = header;
  header->setAnchorPoint(PVUI::POINT_LEFT_TOP);
  header->setPosition(0, listHeight);
  addChild(header);
}

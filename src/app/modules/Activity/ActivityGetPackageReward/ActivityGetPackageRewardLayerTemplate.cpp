/*
 * Holds a scrolling list whose rows are replaced as a whole by each update that carries its own
 * id. It listens from entered to exited, and update relies on the list that setUp has made.
 */
#include "app/modules/Activity/ActivityGetPackageReward/ActivityGetPackageRewardLayerTemplate.h"

static constexpr std::size_t MOST_ROWS = 5;

void ActivityGetPackageRewardLayerTemplate::setUp() {
  setContentSize({itemWidth, viewHeight});
  list_ = PVUI::newAdaptList({.width = itemWidth,
                              .height = viewHeight - 3,
                              .autoHide = true,
                              .bounceEnabled = false,
                              .autoSize = true});
  addChild(list_);
}

void ActivityGetPackageRewardLayerTemplate::entered() {
  listen(EventType::ACTIVITY_UPDATE, &ActivityGetPackageRewardLayerTemplate::update);
}

void ActivityGetPackageRewardLayerTemplate::exited() { cancelAll(); }

void ActivityGetPackageRewardLayerTemplate::update(const EventType::ActivityUpdate& update) {
  if (update.id != id_) return;
  list_->removeAllItem();
  // Creators past the fifth are not even called: of seven entries, only 0 to 4 become rows.
  for (std::size_t row = 0; row < std::min(update.itemData.size(), MOST_ROWS); ++row)
    list_->addItemToLeft(update.itemData[row].creator());
}

/*
 * Finds the target's corner by measuring down from the screen's top: an extra of 100 gives 50 +
 * 190 + 90 = 330.
 */
#include "app/modules/MainUI/SlotArea.h"

#include "app/common/GlobalUtil.h"

static constexpr double TOP_BAR_HEIGHT = 190, TARGET_BAND_HEIGHT = 90;
static constexpr double TRACKER_TABS_WIDTH = 285;

pv::Point SlotArea::targetCorner() {
  const auto screen = GlobalUtil::checkGameWinsize();
  return {TRACKER_TABS_WIDTH, screen.height - screen.extra / 2 - TOP_BAR_HEIGHT - TARGET_BAND_HEIGHT};
}

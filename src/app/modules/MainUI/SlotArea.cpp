#include "app/modules/MainUI/SlotArea.h"

#include "app/common/GlobalUtil.h"
#include "app/modules/MainUI/MainUI.h"

static constexpr double TOP_BAR_HEIGHT = 190, TARGET_BAND_HEIGHT = 90;
static constexpr double TRACKER_TABS_WIDTH = 285;
/// With it the lowest side panel stands above the collapsed chat strip.
static constexpr double CHAT_STRIP_CLEARANCE = 60;

pv::Point SlotArea::targetCorner() {
  const auto screen = GlobalUtil::checkGameWinsize();
  return {TRACKER_TABS_WIDTH, screen.height - screen.extra / 2 - TOP_BAR_HEIGHT - TARGET_BAND_HEIGHT};
}

pv::Point SlotArea::fromBottom(double x, double y) {
  const MainUI* mainUI = MainUI::shown();
  return {x, y + (mainUI ? mainUI->getDownHeight() + CHAT_STRIP_CLEARANCE : 0)};
}

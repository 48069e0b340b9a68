/*
 * Picks the bar layout by side and shows the life number, hiding it again through a timer after
 * 1.5 seconds.
 */
#include "app/modules/Map/Components/Headwear/HeadwearFighter.h"

namespace MapDefines {

constexpr double NUMBER_SECONDS = 1.5;

const char* HeadwearFighter::barsLayout() const {
  return isFoe_ ? "0_UIEdit/combat_foe_bars.layout" : "0_UIEdit/combat_own_bars.layout";
}

void HeadwearFighter::hideLifeNumber() { change(showsNumber_, false, BARS); }

void HeadwearFighter::showLifeNumber() {
  // A visible number with no timer running is there to stay, so no hiding is scheduled for it.
  if (showsNumber_ && !hiding_.isRunning()) return;
  change(showsNumber_, true, BARS);
  hiding_ = scheduleOnce(NUMBER_SECONDS, [this] { hideLifeNumber(); });
}

}  // namespace MapDefines

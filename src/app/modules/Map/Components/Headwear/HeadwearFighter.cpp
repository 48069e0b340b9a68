#include "app/modules/Map/Components/Headwear/HeadwearFighter.h"

namespace MapDefines {

constexpr double NUMBER_SECONDS = 1.5;

const char* HeadwearFighter::barsLayout() const {
  return isFoe_ ? "0_UIEdit/combat_foe_bars.layout" : "0_UIEdit/combat_own_bars.layout";
}

void HeadwearFighter::showLifeNumber() {
  change(showsNumber_, true, BARS);
  hiding_ = scheduleOnce(NUMBER_SECONDS, [this] { change(showsNumber_, false, BARS); });
}

}  // namespace MapDefines

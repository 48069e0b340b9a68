/*
 * Builds the ring once and then only tints it, so build() must come before updateLevel().
 */
#include "app/modules/Map/Components/Follower/FollowerPetRing.h"

#include "app/gamebase/pvui/Style.h"
#include "app/gamebase/pvui/public/Aura.h"
#include "config/Colors.h"

namespace MapDefines {

constexpr int LEVELS_PER_GRADE = 10;

void FollowerPetRing::build() { setView(UIPublic::newEndlessEffect("Model/State/pet_ring.png")); }

void FollowerPetRing::updateLevel(int level) {
  // Whole division: level 9 gives grade 0, and level 25 gives grade 2.
  getView()->setColor(PVUI::getColorType(ColorStyle::grade(level / LEVELS_PER_GRADE).style));
}

}  // namespace MapDefines

#pragma once

#include "app/modules/Map/Components/Headwear/HeadwearBase.h"

namespace pv {
class ProgressTimer;
}

namespace MapDefines {

/// The headwear of a gatherable: a name, and a ring that counts down and then hides itself.
class HeadwearCollect : public HeadwearBase {
 public:
  /// Shows or hides the ring. Hiding stops the countdown.
  void setLifeBarVisible(bool visible);
  /// The seconds left and in all. It starts the countdown if the ring is shown; a 0 ends a running one.
  void updateSchedule(double value, double maxValue);

 protected:
  void _undirtyViewPart(int dirty) override;
  void _undirtyLayout() override;

 private:
  void onTick();
  void createRing();

  double life_ = 0, maxLife_ = 0;  // in ticks
  bool lifeBarVisible_ = false;
  pv::Timer ticker_;
  Ptr ringPlate_;
  std::shared_ptr<pv::ProgressTimer> ring_;
};

}  // namespace MapDefines

#pragma once

#include "app/gamebase/mvc/Component.h"

namespace pv {
class ProgressTimer;
}

/// The ring that fills while the player gathers something.
class CollectRing : public Component {
 public:
  /// Starts or ends the ring. Values are seconds: (t, t) starts it, and a 0 ends it.
  void updateSchedule(double value, double maxValue);

 private:
  void setUp() override;
  void tick();
  void end();

  std::shared_ptr<pv::ProgressTimer> ring_;
  pv::Timer timer_;
  double count_ = 0;     // in ticks
  double maxCount_ = 0;  // 0: no gathering is shown
};

#pragma once

#include "app/gamebase/pvui/basic/Sprite.h"

struct PrizeWheelParams {
  double x = 0, y = 0;             // of its middle
  std::string src = "turntable8";  // the face, of the group of activities
  int slotCount = 8;
  double firstAngle = 22.5;  // of the first slot, clockwise from straight up; the others follow evenly
  double radius = 110;       // from the middle to the slots
};

/// A wheel of prizes. Its pointer turns several rounds and comes to rest on a slot; the face stands still.
class PrizeWheel : public pv::Node {
 public:
  explicit PrizeWheel(const PrizeWheelParams& params) : params_(params) {}
  void build() override;

  /// The node whose origin is the middle of that slot, for its prize. Slots count from 1.
  const Ptr& slot(int number) const { return slots_.at(static_cast<std::size_t>(number - 1)); }

  /// Calls `onStop` exactly once: when the pointer rests on the slot, or at once if the wheel leaves the
  /// stage or turns anew before that.
  void spinTo(int number, std::function<void()> onStop);
  bool isSpinning() const { return onStop_ != nullptr; }
  /// Points straight up again, after a spin.
  void reset() { pointer_->setRotation(0); }

 private:
  void exited() override { stop(); }
  void stop();
  double angleOf(int number) const { return params_.firstAngle + 360.0 / params_.slotCount * (number - 1); }

  PrizeWheelParams params_;
  std::vector<Ptr> slots_;
  std::shared_ptr<PVUI::Sprite> pointer_;
  double target_ = 0;
  std::function<void()> onStop_;
};
std::shared_ptr<PrizeWheel> newPrizeWheel(const PrizeWheelParams& params = {});

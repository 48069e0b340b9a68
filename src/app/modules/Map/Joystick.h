#pragma once

#include <optional>

#include "engine/scene/Node.h"

namespace pv {
struct Touch;
}

namespace MapDefines {

/// The floating stick in the lower left corner; the main interface sets its height. A touch near its resting
/// place becomes its centre, and dragging from there gives one of 16 directions. It moves nobody itself: the
/// map's frame loop reads the angle, and `JOYSTICK_MOVE_BEGAN` and `JOYSTICK_MOVE_END` tell when a direction
/// starts and ends. A touch that does not steer still reaches the map.
class Joystick : public pv::Node {
 public:
  /// The one stick of the run. The main interface adds it to its layer.
  static const std::shared_ptr<Joystick>& getInstance();
  /// The resting place, on the screen.
  static pv::Point baseCenter();

  void build() override;

  /// Degrees counter-clockwise from the right; absent while the stick gives no direction.
  std::optional<double> getAngle() const { return angle_; }
  /// Hiding the stick ends its direction.
  void setIsShow(bool visible);

 private:
  void exited() override;

  bool onTouchBegan(const pv::Touch& touch);
  void onTouchMoved(const pv::Touch& touch);
  void release();
  void endMove();
  void updateKnob();
  void showSprites();
  void hideSprites();
  void resetSprites();

  Ptr background_, knob_;
  pv::Point center_, knobTarget_;
  std::optional<double> angle_;
  bool isMoving_ = false;  // this touch has steered
  pv::Timer followTimer_, moveEndTimer_;
};

}  // namespace MapDefines

#pragma once

namespace MapDefines {

/// An entity's velocity in pixels per second. The angle is in degrees: 0 is right, 90 up.
class Speed {
 public:
  double getSpeedX() const { return cos_ * getLength(); }
  double getSpeedY() const { return sin_ * getLength(); }

  /// The speed in pixels per second: the length times the scale.
  double getLength() const { return length_ * scale_; }
  void setLength(double length) { length_ = length; }
  double getScale() const { return scale_; }
  void setScale(double scale) { scale_ = scale; }
  double getAngle() const { return angle_; }
  void setAngle(double angle);

 private:
  double length_ = 0, scale_ = 1;
  double angle_ = 0, cos_ = 1, sin_ = 0;
};

}  // namespace MapDefines

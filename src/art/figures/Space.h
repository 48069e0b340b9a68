// Painted figures are posed in three dimensions and then projected, so one pose serves all five facings.
#pragma once

#include <numbers>

#include "engine/core/Base.h"

namespace pv::figures {

constexpr double radians(double degrees) { return degrees * std::numbers::pi / 180; }
constexpr double degrees(double radians) { return radians * 180 / std::numbers::pi; }

/// Pixels from the ground beneath a figure: x ahead, y up, z to its right.
struct Vec {
  double x = 0, y = 0, z = 0;

  friend constexpr Vec operator+(Vec a, Vec b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
  friend constexpr Vec operator-(Vec a, Vec b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
  friend constexpr Vec operator*(Vec a, double factor) { return {a.x * factor, a.y * factor, a.z * factor}; }
  double dot(Vec other) const { return x * other.x + y * other.y + z * other.z; }
  double length() const { return std::sqrt(dot(*this)); }
  Vec unit() const { return *this * (1 / std::max(length(), 1e-9)); }

  /// Unchanged for side 1, the right; mirrored for side -1.
  constexpr Vec onSide(double side) const { return {x, y, z * side}; }
  /// Rotated by `angle` degrees, from up towards ahead.
  Vec pitched(double angle) const;
  /// Rotated by `angle` degrees, from the right towards ahead.
  Vec twisted(double angle) const;
};

/// Inverse kinematics: two bones that reach from a root towards a goal.
struct Limb {
  Vec root, joint, end;
  /// The joint bends `towards` that side.
  Limb(Vec from, Vec goal, double upper, double lower, Vec towards);
};

/// Looks at a figure from a little above.
class Camera {
 public:
  /// At a `yaw` of 0 degrees the figure faces the viewer, at 90 the right. `tilt`: how far a thing sinks on
  /// the screen for each pixel that it comes nearer.
  Camera(double yaw, double tilt) : sin_(std::sin(radians(yaw))), cos_(std::cos(radians(yaw))), tilt_(tilt) {}

  /// For side -1, a camera that sees the figure mirrored from right to left.
  Camera onSide(double side) const {
    Camera other = *this;
    other.side_ = side;
    return other;
  }

  Point flat(Vec at) const { return {at.x * sin_ - at.z * side_ * cos_, at.y - nearness(at) * tilt_}; }
  double nearness(Vec at) const { return at.x * cos_ + at.z * side_ * sin_; }
  /// Above 0 when a surface with this normal faces the camera.
  double facing(Vec normal) const { return nearness(normal) + normal.y * tilt_; }
  /// The clockwise turn on the screen of what tips ahead by `pitch` and to its right by `roll`.
  double turn(double pitch, double roll = 0) const { return pitch * sin_ - roll * cos_; }

 private:
  double sin_, cos_, tilt_, side_ = 1;
};

}  // namespace pv::figures

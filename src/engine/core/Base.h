// What every file of the project may use: errors, object creation, points, sizes, colours.
#pragma once

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>
#include <functional>
#include <memory>
#include <numbers>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>

namespace pv {

class Traceback;

/// The project's exception. Developers see its text unchanged, with a stack trace.
class Error : public std::runtime_error {
 public:
  explicit Error(const std::string& text);
  const Traceback& traceback() const { return *traceback_; }

 private:
  std::shared_ptr<const Traceback> traceback_;
};

/// Creates an object, then runs its second construction step, in which virtual calls reach the subclass. Each
/// class family defines that step in a `finishMaking(Base&)` beside its base class.
template <class T, class... Args>
std::shared_ptr<T> make(Args&&... args) {
  auto object = std::make_shared<T>(std::forward<Args>(args)...);
  if constexpr (requires { finishMaking(*object); }) finishMaking(*object);
  return object;
}
/// `make` returning the base class, for factory tables.
template <class Base, class T>
std::shared_ptr<Base> makeAs() {
  return make<T>();
}

struct Point {
  double x = 0, y = 0;

  static double distance(Point p1, Point p2) { return std::hypot(p1.x - p2.x, p1.y - p2.y); }

  Point clone() const { return *this; }
  void offset(double dx, double dy) {
    x += dx;
    y += dy;
  }
  void setTo(double xa, double ya) {
    x = xa;
    y = ya;
  }
  /// The point at distance `len` from the origin in the direction of this one.
  Point normalize(double len) const {
    const double angle = std::atan2(y, x);
    return {std::cos(angle) * len, std::sin(angle) * len};
  }
  double length() const { return std::hypot(x, y); }
  std::string text() const;  // "[Point (7, -2)]"

  friend Point operator+(Point a, Point b) { return {a.x + b.x, a.y + b.y}; }
  friend Point operator-(Point a, Point b) { return {a.x - b.x, a.y - b.y}; }
  friend Point operator*(Point a, double factor) { return {a.x * factor, a.y * factor}; }
  bool operator==(const Point&) const = default;
};

struct Size {
  double width = 0, height = 0;
  bool operator==(const Size&) const = default;
};

/// A rectangle, given by its lower-left corner, with y up. The left and the bottom edge lie inside.
struct Rect {
  double x = 0, y = 0, width = 0, height = 0;

  double right() const { return x + width; }
  double top() const { return y + height; }
  bool empty() const { return !(width > 0 && height > 0); }
  bool contains(Point p) const { return p.x >= x && p.x < right() && p.y >= y && p.y < top(); }
  Rect intersection(const Rect& other) const;
  /// Counter-clockwise from the lower left.
  std::array<Point, 4> corners() const {
    return {Point{x, y}, Point{right(), y}, Point{right(), top()}, Point{x, top()}};
  }
  bool operator==(const Rect&) const = default;
};

struct Color {
  std::uint8_t r = 255, g = 255, b = 255, a = 255;
  bool operator==(const Color&) const = default;
};

/// "#rrggbb" or "#rrggbbaa"; throws `Error` for anything else.
Color parseColor(std::string_view text);

/// Maps points of a node to those of its parent: x' = a·x + c·y + tx, y' = b·x + d·y + ty.
struct Transform {
  double a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;

  Point apply(Point p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
  /// The axis-aligned bounding box of the transformed rectangle.
  Rect apply(const Rect& rect) const;
  /// Applies `inner` first, then this.
  Transform operator*(const Transform& inner) const;
  /// The inverse of a singular transform (scale 0) maps every point far away, so that hit tests fail.
  Transform inverse() const;
  bool operator==(const Transform&) const = default;
};

}  // namespace pv

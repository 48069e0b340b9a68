/*
 * Implements the geometry, colour parsing and text forms of the basic value types. Rectangles are
 * clipped or mapped through a transform into new values; transforms compose by matrix product and
 * can be inverted to map a parent's point back to the node. Only the colour parser throws on bad
 * input; the geometry answers degenerate cases with an empty rectangle or a faraway point.
 */
#include "engine/core/Base.h"

#include "engine/core/Traceback.h"

namespace pv {

Error::Error(const std::string& text)
    : std::runtime_error(text), traceback_(std::make_shared<Traceback>(Traceback::here(1))) {}

std::string Point::text() const {
  return "[Point (" + std::to_string(static_cast<long long>(x)) + ", " +
         std::to_string(static_cast<long long>(y)) + ")]";
}

Rect Rect::intersection(const Rect& other) const {
  // Disjoint rectangles get a size clamped to 0: spans 0 to 10 and 20 to 30 give left 20 and width
  // max(0, 10 - 20) = 0, so `empty()` is true.
  const double left = std::max(x, other.x), bottom = std::max(y, other.y);
  return {left, bottom, std::max(0.0, std::min(right(), other.right()) - left),
          std::max(0.0, std::min(top(), other.top()) - bottom)};
}

Color parseColor(std::string_view text) {
  const auto digit = [&](std::size_t at) -> int {
    const char c = text[at];
    if (c >= '0' && c <= '9') return c - '0';
    if (c >= 'a' && c <= 'f') return c - 'a' + 10;
    if (c >= 'A' && c <= 'F') return c - 'A' + 10;
    throw Error("not a colour: " + std::string(text));
  };
  // Must precede every `digit` call, since `digit` indexes the text without a bounds check.
  if ((text.size() != 7 && text.size() != 9) || text[0] != '#')
    throw Error("not a colour: " + std::string(text));
  const auto channel = [&](std::size_t at) {
    return static_cast<std::uint8_t>(digit(at) * 16 + digit(at + 1));
  };
  return {channel(1), channel(3), channel(5), text.size() == 9 ? channel(7) : std::uint8_t{255}};
}

Rect Transform::apply(const Rect& rect) const {
  // All four corners are needed, since under rotation any of them can be the extreme one. A
  // quarter turn (a=0, b=1, c=-1, d=0) takes a 2 by 1 rectangle at the origin to {-1, 0, 1, 2}.
  const Point corners[] = {apply(Point{rect.x, rect.y}), apply(Point{rect.right(), rect.y}),
                           apply(Point{rect.x, rect.top()}), apply(Point{rect.right(), rect.top()})};
  Point low = corners[0], high = corners[0];
  for (const Point& p : corners) {
    low = {std::min(low.x, p.x), std::min(low.y, p.y)};
    high = {std::max(high.x, p.x), std::max(high.y, p.y)};
  }
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

Transform Transform::operator*(const Transform& inner) const {
  return {a * inner.a + c * inner.b, b * inner.a + d * inner.b,        a * inner.c + c * inner.d,
          b * inner.c + d * inner.d, a * inner.tx + c * inner.ty + tx, b * inner.tx + d * inner.ty + ty};
}

Transform Transform::inverse() const {
  const double determinant = a * d - b * c;
  if (std::abs(determinant) < 1e-12) return {0, 0, 0, 0, -1e9, -1e9};
  const double f = 1 / determinant;
  // The last two terms undo the translation in the inverted axes: scale 2 with tx 10 gives a = 0.5
  // and tx = -5, so 14 maps back to 2.
  return {d * f, -b * f, -c * f, a * f, (c * ty - d * tx) * f, (b * tx - a * ty) * f};
}

}  // namespace pv

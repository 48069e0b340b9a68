/*
 * Draws the part of a sprite's picture that a percentage uncovers, by cutting it with a polygon.
 * Nothing is drawn at 0, and 100 takes the ordinary path of `Sprite`.
 */
#include "engine/nodes/ProgressTimer.h"

namespace pv {

void ProgressTimer::setPercentage(double percent) {
  // Clamping would let a NaN through, so values that are not finite become 0.
  percent_ = std::isfinite(percent) ? std::clamp(percent, 0.0, 100.0) : 0;
}

void ProgressTimer::draw(Canvas& canvas, const DrawState& state) {
  const Size size = getContentSize();
  if (percent_ == 0 || size.width <= 0 || size.height <= 0) return;
  if (percent_ == 100) return Sprite::draw(canvas, state);
  const Point half{size.width / 2, size.height / 2};
  std::vector<Point> shown;
  if (type_ == Bar) {
    const auto corners = Rect{0, 0, size.width * percent_ / 100, size.height}.corners();
    shown.assign(corners.begin(), corners.end());
  } else {
    // The fan runs from the centre to the top, over the corners that the hand has passed, to where it points.
    const double angle = percent_ / 100 * 2 * std::numbers::pi, corner = std::atan2(half.x, half.y);
    const double sine = std::sin(angle), cosine = std::cos(angle);
    // The distance from the centre to the edge along the hand. The tiny minimum avoids a division
    // by zero when the hand is upright or level.
    const double reach =
        std::min(half.x / std::max(std::abs(sine), 1e-9), half.y / std::max(std::abs(cosine), 1e-9));
    shown = {half, {half.x, size.height}};
    // In a square at 30 percent the hand is at 108 degrees, past the corner at 45 but not the one
    // at 135.
    if (angle > corner) shown.push_back({size.width, size.height});
    if (angle > std::numbers::pi - corner) shown.push_back({size.width, 0});
    if (angle > std::numbers::pi + corner) shown.push_back({0, 0});
    if (angle > 2 * std::numbers::pi - corner) shown.push_back({0, size.height});
    shown.push_back({half.x + sine * reach, half.y + cosine * reach});
  }
  if (reverse_)
    for (Point& p : shown) p.x = size.width - p.x;
  if (const Region* region = texture()->region())
    canvas.picture(*region, textureRect(), {0, 0, size.width, size.height}, shown, state);
}

}  // namespace pv

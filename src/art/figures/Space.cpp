/*
 * Turns vectors about an axis and places the joint and end of a limb of two bones by the law of
 * cosines.
 */
#include "art/figures/Space.h"

namespace pv::figures {

Vec Vec::pitched(double angle) const {
  const double sin = std::sin(radians(angle)), cos = std::cos(radians(angle));
  return {x * cos + y * sin, y * cos - x * sin, z};
}

Vec Vec::twisted(double angle) const {
  const double sin = std::sin(radians(angle)), cos = std::cos(radians(angle));
  return {x * cos + z * sin, y, z * cos - x * sin};
}

Limb::Limb(Vec from, Vec goal, double upper, double lower, Vec towards) : root(from) {
  const Vec way = (goal - from).unit(), aside = (towards - way * towards.dot(way)).unit();
  // Clamped so that the bones can form a triangle. With bones of 5 and a goal 8 away, along is 4
  // and the joint lies 3 aside.
  const double reach = std::clamp((goal - from).length(), std::abs(upper - lower) + 1, upper + lower);
  const double along = (upper * upper - lower * lower + reach * reach) / (2 * reach);
  joint = from + way * along + aside * std::sqrt(std::max(upper * upper - along * along, 0.0));
  end = from + way * reach;
}

}  // namespace pv::figures

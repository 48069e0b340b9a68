#pragma once

#include "config/Skills.h"
#include "engine/scene/Node.h"

namespace MapDefines {

/// The area that a group skill hits on the map: a circle, a sector or a strip. Each is tested with one pixel
/// of margin, since the server counts whole pixels.
class FightRange {
 public:
  /// `direction` is in degrees, counter-clockwise from the right.
  FightRange(const Skill::OnMap& skill, pv::Point center, double direction);

  bool contains(pv::Point point) const;
  /// The outline of the area, for developers.
  pv::Node::Ptr newOutline() const;

 private:
  enum class Shape { circle, sector, strip };

  Shape shape_ = Shape::circle;
  pv::Point center_;
  double direction_;   // radians
  double reach_ = 0;   // the radius, or the length of a strip
  double spread_ = 0;  // half the opening angle in radians, or half the width
};

}  // namespace MapDefines

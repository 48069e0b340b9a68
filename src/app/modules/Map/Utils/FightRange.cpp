/*
 * Turns the configured range of a skill into a circle, a sector or a strip and tells whether a
 * point lies in it. The constructor picks the shape and converts the sizes once. The test and the
 * outline then work from the same fields, both relative to the centre.
 */
#include "app/modules/Map/Utils/FightRange.h"

#include <cmath>
#include <cstdlib>
#include <numbers>

#include "app/common/StringUtil.h"
#include "engine/nodes/DrawNode.h"
#include "schema/remote/skilldef.h"

using pv::Point;

namespace MapDefines {
namespace {

constexpr double RADIANS_A_DEGREE = std::numbers::pi / 180;
constexpr double ROUNDING = 1e-6;  // a point this near to an edge is on it

Point unitVector(double radians) { return {std::cos(radians), std::sin(radians)}; }

/// 0 if the comma-separated list has no number at that place.
double numberAt(const std::string& list, std::size_t index) {
  const std::vector<std::string> fields = StringUtil::split(list, ",");
  // strtod gives 0 for text that does not start with a number, so such a field counts like a
  // missing one.
  return index < fields.size() ? std::strtod(fields[index].c_str(), nullptr) : 0;
}

}  // namespace

FightRange::FightRange(const Skill::OnMap& skill, Point center, double direction)
    : center_(center), direction_(direction * RADIANS_A_DEGREE) {
  using namespace Proto::Public;
  const auto type = static_cast<ESkillRangeType>(skill.rangeType);
  const bool isAroundSelf =
      static_cast<ESkillCenterPoint>(skill.centerPoint) == ESkillCenterPoint::ESkillCenterPointSelf;
  if (type == ESkillRangeType::ESkillRangeTypeSector) {
    shape_ = Shape::sector;
    // The list holds the whole opening angle and then the radius: "90,200" opens 45 degrees to
    // either side and reaches 200.
    spread_ = numberAt(skill.rangeValue, 0) / 2 * RADIANS_A_DEGREE;
    reach_ = numberAt(skill.rangeValue, 1);
  } else if (type == ESkillRangeType::ESkillRangeTypeStraight) {
    shape_ = Shape::strip;
    spread_ = numberAt(skill.rangeValue, 0) / 2;
    reach_ = numberAt(skill.rangeValue, 1);
  } else if (type == ESkillRangeType::ESkillRangeTypeNormal && isAroundSelf) {
    // Here the radius is the attack distance and rangeValue is not read. This branch and the next
    // keep the default shape, the circle.
    reach_ = skill.attackDistance;
  } else {
    reach_ = numberAt(skill.rangeValue, 0);
  }
}

bool FightRange::contains(Point point) const {
  const Point way = point - center_;
  const Point axis = unitVector(direction_);
  // Splits the way from the centre into a part along the direction and one across it, whose side
  // the absolute value drops. For direction 0 and a way of (3, -4), ahead is 3 and aside is 4.
  const double ahead = way.x * axis.x + way.y * axis.y;
  const double aside = std::abs(way.x * axis.y - way.y * axis.x);
  const double distance = way.length();
  switch (shape_) {
    case Shape::circle:
      // The margin widens the circle but shortens the other two: a reach of 100 covers distances
      // up to 101 here and up to 99 in a sector or along a strip.
      return distance - 1 <= reach_;
    case Shape::sector:
      // The centre itself has no direction and is left out. Points on the slanting edges are out
      // too, whereas the strip includes its edges.
      return distance > 0 && distance <= reach_ - 1 && std::atan2(aside, ahead) < spread_ - ROUNDING;
    case Shape::strip:
      return ahead >= -ROUNDING && ahead <= reach_ - 1 + ROUNDING && aside <= spread_ + ROUNDING;
  }
  return false;
}

pv::Node::Ptr FightRange::newOutline() const {
  constexpr pv::Color RED{255, 0, 0};
  constexpr int ARC_SEGMENTS = 24;
  const auto outline = pv::make<pv::DrawNode>();
  outline->setName("fightRange");
  outline->setPosition(center_);
  outline->drawDot({}, 4, RED);
  std::vector<Point> corners;
  if (shape_ == Shape::circle) {
    outline->drawCircle({}, reach_, RED);
  } else if (shape_ == Shape::sector) {
    corners.emplace_back();
    // The factor runs from -1 to 1, so the 25 points go from one edge of the opening to the other.
    // With the centre as first corner they close the sector.
    for (int i = 0; i <= ARC_SEGMENTS; ++i)
      corners.push_back(unitVector(direction_ + spread_ * (2.0 * i / ARC_SEGMENTS - 1)) * reach_);
  } else {
    const Point side = unitVector(direction_ - std::numbers::pi / 2) * spread_;
    const Point length = unitVector(direction_) * reach_;
    // The corners go around the strip in this order. With the last two swapped, the lines would
    // cross as diagonals.
    corners = {side, side * -1, length - side, length + side};
  }
  // The modulo joins the last corner to the first. For a circle the list is empty and nothing is
  // drawn here.
  for (std::size_t i = 0; i < corners.size(); ++i)
    outline->drawLine(corners[i], corners[(i + 1) % corners.size()], RED);
  return outline;
}

}  // namespace MapDefines

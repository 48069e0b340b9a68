/*
 * Caches the angle's cosine and sine, so reading the velocity needs no trigonometry.
 */
#include "app/gamebase/map/Speed.h"

#include "app/gamebase/map/MapUtil.h"

void MapDefines::Speed::setAngle(double angle) {
  if (angle == angle_) return;
  const pv::Point direction = MapUtil::calculateXYDisByAngle(1, angle);
  angle_ = angle;
  cos_ = direction.x;
  sin_ = direction.y;
}

/*
 * Measures and prints map points. `text` cuts fractions off towards zero, so an x of 7.9 prints as
 * 7.
 */
#include "app/gamebase/map/MapPoint.h"

#include <limits>

#include "app/common/StringUtil.h"

double MapPoint::distance(const MapPoint& p1, const MapPoint& p2) {
  if (p1.mapId != p2.mapId) return std::numeric_limits<double>::infinity();
  return pv::Point::distance(p1.point(), p2.point());
}

std::string MapPoint::text() const {
  return formatText("[MapPoint (%d, %d, %d)]", mapId, std::trunc(x), std::trunc(y));
}

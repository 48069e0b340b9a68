/*
 * Answers geometric questions about map points. Conversions go through the scene of the point's
 * map id, while angles and ranges are plain arithmetic. The search for a place near a target is
 * layered: rings of growing and shrinking distance, angles on each ring, then one rounded point
 * per angle.
 */
#include "app/gamebase/map/MapUtil.h"

#include <numbers>

#include "app/gamebase/map/MapConfig.h"
#include "app/gamebase/map/SceneInfo.h"
#include "app/gamebase/queries/MapActivityQueries.h"
#include "app/modules/Public/Cache/ServerTimeCache.h"
#include "schema/remote/mappublic.h"

namespace MapDefines::MapUtil {

static const SceneInfo& sceneOf(const MapPoint& point) {
  const SceneInfo* scene = MapConfig::getSceneInfoById(point.mapId);
  if (!scene) throw pv::Error("[MapUtil] no scene for " + point.text());
  return *scene;
}

MapPoint pixel2TilePos(const MapPoint& pixel) { return sceneOf(pixel).pixel2TilePos(pixel); }
MapPoint tile2PixelPos(const MapPoint& tile) { return sceneOf(tile).tile2PixelPos(tile); }
MapPoint pixel2PixelPosEx(const MapPoint& pixel) { return sceneOf(pixel).pixel2PixelPosEx(pixel); }

std::int64_t getZOrderByPixelPos(const MapPoint& pixel) {
  // Lower points get a higher order and so do points further right, but one pixel of y weighs as
  // much as a whole map height of x. At height 1000, (30, 5) gives -4970 and (30, 4) gives -3970.
  return -static_cast<std::int64_t>(std::floor(pixel.y * sceneOf(pixel).getRealHeight() - pixel.x));
}

double getAngleBy2Pos(pv::Point p1, pv::Point p2, AngleOptions options) {
  if (p1 == p2) return 0;
  double angle = std::atan2(p2.y - p1.y, p2.x - p1.x);
  if (!options.radians) angle = angle * 180 / std::numbers::pi;
  // Straight up is 90 by `atan2` and becomes -90 for nodes, which turn clockwise.
  return options.engineRotation ? -angle : angle;
}

bool isCrossableTilePos(const std::optional<MapPoint>& tile, CrossTypes) { return tile.has_value(); }

bool isCrossablePixelPos(const std::optional<MapPoint>& pixel, CrossTypes crossType) {
  // The test for an empty point must come first, as the conversion dereferences it.
  return pixel && isCrossableTilePos(pixel2TilePos(*pixel), crossType);
}

bool isCanPKMap(const SceneInfo* scene) {
  constexpr auto noFights = static_cast<int>(Proto::Public::EMapRestrictionType::EMapRestrictionTypePK);
  return !scene || (scene->getRestrictionType() & noFights) == 0;
}

static double tilesBetween(const MapPoint& a, const MapPoint& b) {
  // The longer of the two axis distances, so diagonal neighbours are 1 apart: (3, 4) and (5, 5)
  // give 2.
  return std::max(std::abs(a.x - b.x), std::abs(a.y - b.y));
}

bool isAInSomeRange(const MapPoint& tile, const MapPoint& target, double distance) {
  return tile.mapId == target.mapId && tilesBetween(tile, target) <= distance;
}

bool isAInNpcRange(const MapPoint& tile, const MapPoint& target) {
  // Strictly less than 1: a whole neighbouring tile is out, though `isAInSomeRange` with distance
  // 1 takes it in.
  return tile.mapId == target.mapId && tilesBetween(tile, target) < 1;
}

pv::Point calculateXYDisByAngle(double distance, double angle) {
  const double radians = angle * std::numbers::pi / 180;
  return {distance * std::cos(radians), distance * std::sin(radians)};
}

pv::Point getPointByDisAndAngle(pv::Point target, double distance, double angle) {
  const pv::Point offset = calculateXYDisByAngle(distance, angle);
  // `ceil` rounds towards positive infinity, so opposite angles differ. Distance 2 from (10, 10)
  // gives (8, 8) at 45 degrees, but (11, 11) at 225.
  return {target.x - std::ceil(offset.x), target.y - std::ceil(offset.y)};
}

std::optional<MapPoint> getIsCanPassPos(const MapPoint& target, double distance, double angle) {
  const pv::Point point = getPointByDisAndAngle(target.point(), distance, angle);
  const MapPoint tile{target.mapId, point.x, point.y};
  if (!isCrossableTilePos(tile)) return std::nullopt;
  return tile;
}

std::optional<MapPoint> getCanWorkGridPosByDis(const MapPoint& target, double distance, double angleStep,
                                               double startAngle) {
  // With a step of 10 from 0, the angles run 0, -10, 10, -20 and so on to 170 and -180: 36 in all,
  // none twice.
  for (int i = 1; i <= 180 / angleStep; ++i) {
    if (const auto tile = getIsCanPassPos(target, distance, startAngle + (i - 1) * angleStep)) return tile;
    if (const auto tile = getIsCanPassPos(target, distance, startAngle - i * angleStep)) return tile;
  }
  return std::nullopt;
}

MapPoint getNearUntilCanWorkPos(const RingSearch& search) {
  const auto searchRing = [&](double distance) {
    return getCanWorkGridPosByDis(search.dstGridPos, distance, search.offsetAngle, search.startAngle);
  };
  double outer = search.distance;
  double inner = search.distance;
  // The inner distance shrinks before its search, so the first ring is not searched twice. From
  // 12, with limits 10 and 20 and step 1, rings without a tile would go 12, 11, 13, 10, 14 and on
  // to 19; `maxDis` itself is left out. `offsetDis` must be positive, or such a search would not
  // end.
  while (outer < search.maxDis || inner > search.minDis) {
    if (outer < search.maxDis) {
      if (const auto tile = searchRing(outer)) return *tile;
      outer += search.offsetDis;
    }
    if (inner > search.minDis) {
      inner -= search.offsetDis;
      if (const auto tile = searchRing(inner)) return *tile;
    }
  }
  return search.dstGridPos;
}

bool isInActivity(int npcId) {
  auto& activities = featureQueries<MapActivityQueries>();
  const auto code = activities.getActivityCode(npcId);
  if (!code) return false;
  const auto end = activities.endDtByCode.find(*code);
  if (end == activities.endDtByCode.end()) return false;
  if (end->second > Cache::serverTimeCache().getServerTime()) return true;
  // The end time belongs to the activity code, so this forgets it for other NPCs with the same
  // code too; they then get false from the lookup above.
  activities.endDtByCode.erase(end);
  return false;
}

}  // namespace MapDefines::MapUtil

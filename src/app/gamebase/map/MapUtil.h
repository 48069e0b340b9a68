// Coordinates, angles and ranges on the map.
#pragma once

#include <cstdint>
#include <optional>

#include "app/gamebase/map/MapDefines.h"
#include "app/gamebase/map/MapPoint.h"

class SceneInfo;

namespace MapDefines::MapUtil {

// These ask the scene of the point's map id (see `MapConfig::getSceneInfoById`), and throw without one.
MapPoint pixel2TilePos(const MapPoint& pixel);
MapPoint tile2PixelPos(const MapPoint& tile);
MapPoint pixel2PixelPosEx(const MapPoint& pixel);
std::int64_t getZOrderByPixelPos(const MapPoint& pixel);

struct AngleOptions {
  bool radians = false;
  bool engineRotation = false;  // clockwise, as nodes turn
};
/// The direction from p1 to p2 in (-180, 180]: 0 is right, 90 up. Equal points give 0.
double getAngleBy2Pos(pv::Point p1, pv::Point p2, AngleOptions options = {});
inline double getAngleBy2Pos(const MapPoint& p1, const MapPoint& p2, AngleOptions options = {}) {
  return getAngleBy2Pos(p1.point(), p2.point(), options);
}
// These two ignore the map ids.
inline double getDistanceBy2Pos(const MapPoint& p1, const MapPoint& p2) {
  return pv::Point::distance(p1.point(), p2.point());
}
inline bool isEqualPoint(const MapPoint& p1, const MapPoint& p2) { return p1.point() == p2.point(); }

/// True for every tile: obstacles are the business of `SceneInfo::isCanMove`.
bool isCrossableTilePos(const std::optional<MapPoint>& tile, CrossTypes crossType = CrossTypes::WALK);
bool isCrossablePixelPos(const std::optional<MapPoint>& pixel, CrossTypes crossType = CrossTypes::WALK);
/// True for null.
bool isCanPKMap(const SceneInfo* scene);

// Ranges are squares of tiles on one map.
bool isAInSomeRange(const MapPoint& tile, const MapPoint& target, double distance);
inline bool isAInCollectRange(const MapPoint& tile, const MapPoint& target) {
  return isAInSomeRange(tile, target, 1);
}
inline bool isAInTeleportRange(const MapPoint& tile, const MapPoint& target) {
  return isAInSomeRange(tile, target, 1);
}
/// Whether two places are less than one tile apart.
bool isAInNpcRange(const MapPoint& tile, const MapPoint& target);

pv::Point calculateXYDisByAngle(double distance, double angle);
/// The point from which `target` lies at that distance and angle. The offsets are rounded up.
pv::Point getPointByDisAndAngle(pv::Point target, double distance, double angle);
/// The same on the target's map; nothing if the point can't be crossed.
std::optional<MapPoint> getIsCanPassPos(const MapPoint& target, double distance, double angle);
/// A crossable tile on the ring around `target`, trying the angles on both sides of `startAngle` in turn.
std::optional<MapPoint> getCanWorkGridPosByDis(const MapPoint& target, double distance, double angleStep,
                                               double startAngle);

struct RingSearch {
  MapPoint dstGridPos;
  double distance = 0;  // of the first ring
  double maxDis = 20, minDis = 10;
  double offsetDis = 1;  // between rings
  double offsetAngle = 10, startAngle = 0;
};
/// Searches rings outwards and inwards in turn. Gives the target itself if none has a crossable tile.
MapPoint getNearUntilCanWorkPos(const RingSearch& search);

/// Whether the NPC's map activity is running. Forgets one that has ended.
bool isInActivity(int npcId);

}  // namespace MapDefines::MapUtil

#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "app/gamebase/map/MapDefines.h"
#include "app/gamebase/map/MapPoint.h"

namespace MapDefines {

/// An order to walk.
struct MoveInfo {
  std::vector<MapPoint> points;  // engine pixels
  PointMergeTypes mergeType = PointMergeTypes::REPLACE;
  std::function<void()> onUpdate;                  // after every step
  std::function<void(bool isLast)> onArrivePoint;  // at every point
};

/// The points that an entity has yet to walk to, the next one first. A callback may replace the path.
class MoveData {
 public:
  /// Merges the points and replaces both callbacks. `UNSHIFT` puts the points in front in reverse order.
  void setMoveInfo(MoveInfo info);

  bool isEmpty() const { return path_.points.empty(); }
  const std::vector<MapPoint>& getMovingPath() const { return path_.points; }
  std::optional<MapPoint> getHeadPoint() const;
  std::optional<MapPoint> getTailPoint() const;
  std::optional<MapPoint> removeHeadPoint();
  void removeAllPoints() { path_.points.clear(); }

  void runUpdate() const;
  void runArrivePoint() const;

 private:
  MoveInfo path_;
};

}  // namespace MapDefines

/*
 * Holds the path still to be walked together with its callbacks, and merges new orders into it.
 */
#include "app/gamebase/map/MoveData.h"

#include <algorithm>

namespace MapDefines {

void MoveData::setMoveInfo(MoveInfo info) {
  std::vector<MapPoint>& points = info.points;
  const std::vector<MapPoint>& rest = path_.points;
  // With 1, 2 left to walk, appending 3, 4 gives 1, 2, 3, 4, while `UNSHIFT` with 8, 9 gives 9, 8,
  // 1, 2. `rest` refers to the old path, so it must be copied before the assignment below replaces
  // it.
  if (info.mergeType == PointMergeTypes::APPEND) {
    points.insert(points.begin(), rest.begin(), rest.end());
  } else if (info.mergeType == PointMergeTypes::UNSHIFT) {
    std::reverse(points.begin(), points.end());
    points.insert(points.end(), rest.begin(), rest.end());
  }
  path_ = std::move(info);
}

std::optional<MapPoint> MoveData::getHeadPoint() const {
  if (isEmpty()) return std::nullopt;
  return path_.points.front();
}

std::optional<MapPoint> MoveData::getTailPoint() const {
  if (isEmpty()) return std::nullopt;
  return path_.points.back();
}

std::optional<MapPoint> MoveData::removeHeadPoint() {
  const auto head = getHeadPoint();
  if (head) path_.points.erase(path_.points.begin());
  return head;
}

// These two run a copy of the callback, since it may replace itself.
void MoveData::runUpdate() const {
  if (const auto callback = path_.onUpdate) callback();
}

void MoveData::runArrivePoint() const {
  // `isLast` tells whether any points remain, so the reached point has to be removed before this
  // call.
  if (const auto callback = path_.onArrivePoint) callback(isEmpty());
}

}  // namespace MapDefines

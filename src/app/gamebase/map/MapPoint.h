#pragma once

#include <string>

#include "engine/core/Base.h"

/// A position on a map: a tile, engine pixels or server pixels, depending on what made it. `SceneInfo`
/// converts between them.
struct MapPoint {
  int mapId = 0;  // 0: the current scene
  double x = 0, y = 0;
  bool needPass = false;  // a walker who reaches it asks to be teleported

  /// Infinite between different maps.
  static double distance(const MapPoint& p1, const MapPoint& p2);

  pv::Point point() const { return {x, y}; }
  void offset(double dx, double dy) {
    x += dx;
    y += dy;
  }
  /// Copies all but `needPass`.
  void setTo(const MapPoint& other) { *this = {other.mapId, other.x, other.y, needPass}; }
  std::string text() const;  // "[MapPoint (1, 7, 25)]"

  /// Ignores `needPass`.
  bool operator==(const MapPoint& other) const { return mapId == other.mapId && point() == other.point(); }
};

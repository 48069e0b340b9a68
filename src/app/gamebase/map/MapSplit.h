// One piece of a big map's ground.
#pragma once

#include "engine/nodes/Sprite.h"

class TmxTileMap;

/// Loads its picture in the background and drops it from the texture cache when it is removed. Until the
/// picture has come, or if it never does, it shows its column and row.
class MapSplit : public pv::Sprite {
 public:
  MapSplit(const TmxTileMap& map, int row, int col);
  void build() override;

  /// Whether it would still show its place instead of its picture.
  bool isAwaited() const { return !hasArrived_ && isInSight(toScreen()); }
  void setSource(const std::string& path) override;
  void draw(pv::Canvas& canvas, const pv::DrawState& state) override;

 private:
  bool isInSight(const pv::Transform& toScreen) const;
  void cleanedUp() override;

  int row_, col_;
  std::string path_;
  bool hasArrived_ = false;
};

// The developer's grid over a map (key F2).
#pragma once

#include <vector>

#include "engine/nodes/DrawNode.h"

namespace pv {
class TMXTiledMap;
}

/// The lines between the tiles, the numbers of rows and columns, and the path that the player walks.
class MapGrid : public pv::DrawNode {
 public:
  explicit MapGrid(const pv::TMXTiledMap& map);
  void build() override;

  /// Keeps the row numbers at the left edge of the screen and the column numbers at its top edge.
  void moveLabels();
  void drawPath(pv::Point from, const std::vector<pv::Point>& path);

 private:
  pv::Size tileSize_, tileCount_, mapSize_;
  pv::Node::Ptr rowLabels_, columnLabels_;
  std::shared_ptr<pv::DrawNode> path_;
};

/*
 * Draws tile lines, numbers and a walked path over a map. `build` must run first, because
 * `moveLabels` and `drawPath` use the nodes it creates. Numbers and path have nodes of their own,
 * so they can be shifted or cleared while the lines stay.
 */
#include "app/gamebase/map/MapGrid.h"

#include "app/gamebase/pvui/basic/Label.h"
#include "engine/map/TMXTiledMap.h"
#include "engine/scene/Scene.h"

using namespace pv;

namespace {

constexpr Color LINE_COLOR{0, 0, 0, 51};
constexpr Color PATH_COLOR{255, 0, 0, 128};
constexpr double DOT_RADIUS = 4;

Node::Ptr newNumber(int number, double x, double y) {
  return PVUI::newLabel({.x = x,
                         .y = y,
                         .anchorPoint = PVUI::POINT_CENTER,
                         .text = std::to_string(number),
                         .style = {.size = 16, .color = Color{255, 255, 255}, .outline = 1}});
}

}  // namespace

MapGrid::MapGrid(const TMXTiledMap& map)
    : tileSize_(map.getTileSize()), tileCount_(map.getMapSize()), mapSize_(map.getRealMapSize()) {}

void MapGrid::build() {
  setName("grid");
  rowLabels_ = make<Node>();
  rowLabels_->setName("rows");
  columnLabels_ = make<Node>();
  columnLabels_->setName("columns");
  path_ = make<DrawNode>();
  addChild(rowLabels_);
  addChild(columnLabels_);
  addChild(path_);
  // The lines are thin rectangles, which cost one quad each.
  for (int row = 0; row < tileCount_.height; ++row) {
    // Rows count from the top but y grows upwards: in a map 96 high with tiles of 32, row 0 has
    // its bottom at 64.
    const double bottom = mapSize_.height - (row + 1) * tileSize_.height;
    drawSolidRect({0, bottom, mapSize_.width, 1}, LINE_COLOR);
    rowLabels_->addChild(newNumber(row, tileSize_.width / 2, bottom + tileSize_.height / 2));
  }
  for (int col = 0; col < tileCount_.width; ++col) {
    const double right = (col + 1) * tileSize_.width;
    drawSolidRect({right, 0, 1, mapSize_.height}, LINE_COLOR);
    columnLabels_->addChild(newNumber(col, right - tileSize_.width / 2, -tileSize_.height / 2));
  }
}

void MapGrid::moveLabels() {
  const auto scene = Scene::running();
  const double scale = scene ? scene->getScale() : 1;
  const Size screen = winSize();
  // Finds the edge of a scene scaled about its centre: a width of 1000 at scale 0.5 gives 250.
  // Only x changes, so each number stays level with its row.
  rowLabels_->setPositionX(convertToNodeSpace({screen.width * (1 - scale) / 2, 0}).x);
  columnLabels_->setPositionY(convertToNodeSpace({0, screen.height * (1 + scale) / 2}).y);
}

void MapGrid::drawPath(Point from, const std::vector<Point>& path) {
  path_->clear();
  path_->drawDot(from, DOT_RADIUS, PATH_COLOR);
  for (const Point point : path) {
    path_->drawDot(point, DOT_RADIUS, PATH_COLOR);
    // `exchange` hands over the previous point and makes this one the start of the next line.
    path_->drawLine(std::exchange(from, point), point, PATH_COLOR);
  }
}

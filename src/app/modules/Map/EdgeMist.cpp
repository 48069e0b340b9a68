#include "app/modules/Map/EdgeMist.h"

#include "app/gamebase/map/SceneInfo.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"
#include "engine/map/MapData.h"
#include "engine/nodes/ColorLayer.h"

using namespace pv;

namespace {

constexpr Color DAYLIGHT{214, 221, 206}, DARKNESS{16, 15, 20};
constexpr double DISTANCE = mapSurroundings - 100;  // from the border of a map under the open sky
constexpr double DISTANCE_INDOORS = 320;            // from that of a building or a cavern
constexpr double BANK_DEPTH = 170;                  // how far the mist reaches back to the map
constexpr double REACH = 4000;                      // how far it reaches out; more than any screen shows
constexpr double CLOUD_DEPTH = 900;
constexpr double OVERLAP = 4;  // so that no seam opens

/// The mist of the edge that runs from the origin to the right, with the map above it.
Node::Ptr newEdge(double length, Color color) {
  const auto beyond = make<ColorLayer>(color, Size{length + 2 * REACH, REACH + OVERLAP});
  beyond->setPosition(-REACH, -REACH);
  const auto bank = PVUI::newSprite({.width = length,
                                     .height = BANK_DEPTH,
                                     .anchorPoint = PVUI::POINT_LEFT_BOTTOM,
                                     .src = ResManager::getRes(ResType::MAP, "edge_mist")});
  bank->setColor(color);
  const auto edge = make<Node>();
  edge->addChild(beyond);
  edge->addChild(bank);
  if (color == DAYLIGHT) {
    edge->addChild(PVUI::newSprite({.width = length,
                                    .height = CLOUD_DEPTH,
                                    .anchorPoint = PVUI::POINT_LEFT_TOP,
                                    .src = ResManager::getRes(ResType::MAP, "edge_clouds")}));
  }
  return edge;
}

}  // namespace

Node::Ptr newEdgeMist(const SceneInfo& scene) {
  const bool isOpen = scene.getMapType() == Define::EMapType::mapNone;
  const Color color = isOpen ? DAYLIGHT : DARKNESS;
  const double out = isOpen ? DISTANCE : DISTANCE_INDOORS;
  const auto corners =
      Rect{-out, -out, scene.getRealWidth() + 2 * out, scene.getRealHeight() + 2 * out}.corners();
  const auto mist = make<Node>();
  for (std::size_t side = 0; side < corners.size(); ++side) {
    const Node::Ptr edge =
        newEdge(Point::distance(corners[side], corners[(side + 1) % corners.size()]), color);
    edge->setPosition(corners[side]);
    edge->setRotation(-90.0 * static_cast<double>(side));
    mist->addChild(edge);
  }
  return mist;
}

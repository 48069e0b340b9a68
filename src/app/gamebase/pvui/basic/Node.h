// Factories for the engine's plain nodes, layers and clipping nodes.
#pragma once

#include "app/gamebase/pvui/Style.h"
#include "engine/nodes/ClippingNode.h"
#include "engine/nodes/ColorLayer.h"
#include "engine/nodes/ProgressTimer.h"
#include "engine/scene/Scene.h"

namespace PVUI {

struct NodeParams {
  double x = 0, y = 0, width = 0, height = 0;
  std::optional<pv::Point> anchorPoint = {};
};
pv::Node::Ptr newNode(const NodeParams& params = {});
pv::Node::Ptr newLayer(const NodeParams& params = {});
std::shared_ptr<pv::Scene> newScene();

struct LayerColorParams {
  double x = 0, y = 0;
  std::optional<double> width = {}, height = {};  // default: the screen size
  std::optional<pv::Point> anchorPoint = {};
  pv::Color color = COLOR_BLACK;
  double opacity = 1;  // a factor of the colour's alpha
};
std::shared_ptr<pv::ColorLayer> newLayerColor(const LayerColorParams& params = {});

struct ProgressTimerParams {
  double x = 0, y = 0;
  std::optional<double> width = {}, height = {};  // default: the picture's size
  std::optional<pv::Point> anchorPoint = {};
  SkinStyle style = {};  // default: the cool-down shade of skills
  bool isReverse = false;
  pv::ProgressTimer::Type progressType = pv::ProgressTimer::Radial;
  double percentage = 0;
};
std::shared_ptr<pv::ProgressTimer> newProgressTimer(const ProgressTimerParams& params = {});

struct ClippingNodeParams {
  double x = 0, y = 0, width = 0, height = 0;
  std::optional<pv::Point> anchorPoint = {};
  pv::Node::Ptr stencil = {};
  bool isInverted = false;  // shows what lies outside the stencil
};
std::shared_ptr<pv::ClippingNode> newClippingNode(const ClippingNodeParams& params = {});

struct ClippingRectangleNodeParams {
  double x = 0, y = 0, width = 0, height = 0;
  std::optional<pv::Point> anchorPoint = {};
  pv::Rect rect = {};  // empty: the node's bounds
};
std::shared_ptr<pv::ClippingRectangleNode> newClippingRectangleNode(
    const ClippingRectangleNodeParams& params);

struct ClippingNodeWithRegionParams {
  struct Circle {
    pv::Point cx;
    double r = 0;
  };
  double x = 0, y = 0, width = 0, height = 0;
  std::optional<pv::Point> anchorPoint = {};
  std::vector<pv::Rect> rectData = {};
  std::vector<Circle> circleData = {};
};
/// Shows its children with the shapes cut out.
std::shared_ptr<pv::ClippingNode> newClippingNodeWithRegion(const ClippingNodeWithRegionParams& params);

}  // namespace PVUI

/*
 * Builds engine nodes from parameter structs. Plain and clipping nodes go through `placed`, which
 * positions a node and then sets its content size. Colour layers get their size on construction
 * instead, and progress timers are scaled to theirs. The cut-out factory only prepares a stencil
 * and leaves the rest to `newClippingNode`.
 */
#include "app/gamebase/pvui/basic/Node.h"

#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"
#include "engine/nodes/DrawNode.h"

using namespace pv;

namespace PVUI {
namespace {

template <class T, class Params>
std::shared_ptr<T> placed(std::shared_ptr<T> node, const Params& params) {
  place(*node, params);
  node->setContentSize({params.width, params.height});
  return node;
}

}  // namespace

Node::Ptr newNode(const NodeParams& params) { return placed(make<Node>(), params); }
Node::Ptr newLayer(const NodeParams& params) { return newNode(params); }
std::shared_ptr<Scene> newScene() { return make<Scene>(); }

std::shared_ptr<ColorLayer> newLayerColor(const LayerColorParams& params) {
  Color color = params.color;
  // Alpha 255 with opacity 0.5 gives 127.5, stored as 127. The clamp comes before the cast because
  // converting a double outside the byte's range is undefined.
  color.a = static_cast<std::uint8_t>(std::clamp(color.a * params.opacity, 0.0, 255.0));
  const Size screen = winSize();
  auto layer = make<ColorLayer>(
      color, Size{params.width.value_or(screen.width), params.height.value_or(screen.height)});
  place(*layer, params);
  return layer;
}

std::shared_ptr<ProgressTimer> newProgressTimer(const ProgressTimerParams& params) {
  auto timer = make<ProgressTimer>(
      params.style.src ? *params.style.src : ResManager::getRes(ResType::MAIN_UI, "icon_skill_cd_small"));
  place(*timer, params);
  timer->setReverseDirection(params.isReverse);
  timer->setType(params.progressType);
  timer->setPercentage(params.percentage);
  // Width and height become a scale here, not a content size as in `placed`; if both are unset,
  // the picture's own size counts.
  fitScale(*timer, params.width, params.height);
  return timer;
}

std::shared_ptr<ClippingNode> newClippingNode(const ClippingNodeParams& params) {
  return placed(make<ClippingNode>(params.stencil, params.isInverted), params);
}

std::shared_ptr<ClippingRectangleNode> newClippingRectangleNode(const ClippingRectangleNodeParams& params) {
  auto node = placed(make<ClippingRectangleNode>(), params);
  if (!params.rect.empty()) node->setClippingRegion(params.rect);
  return node;
}

std::shared_ptr<ClippingNode> newClippingNodeWithRegion(const ClippingNodeWithRegionParams& params) {
  // The shapes only mark the stencil. The final `true` inverts it, so the children show outside
  // the shapes.
  const auto stencil = make<DrawNode>();
  for (const Rect& rect : params.rectData) stencil->drawSolidRect(rect, COLOR_BLACK);
  for (const auto& circle : params.circleData) stencil->drawDot(circle.cx, circle.r, COLOR_BLACK);
  // These values are positional and must follow the field order of `ClippingNodeParams`.
  return newClippingNode(
      {params.x, params.y, params.width, params.height, params.anchorPoint, stencil, true});
}

}  // namespace PVUI

/*
 * Sends a node made by `itemTemplate` through a clipping strip, in one elastic move to the middle
 * and another out to the right. An `Ending` watches the strip, removes it when the time is up and
 * then calls `onEnd`.
 */
#include "app/gamebase/pvui/public/FadeInActionNode.h"

#include "engine/scene/Action.h"

using namespace pv;

namespace UIPublic {
namespace {

constexpr double moveTime = 1.4, waitTime = 0.1;

void flyThrough(Node& strip, const FadeInActionParams& params) {
  const auto content = params.itemTemplate();
  const auto [width, height] = content->getContentSize();
  const Point anchor = content->getAnchorPoint();
  // These positions allow for any anchor. A centred item 100 wide in a strip 300 wide starts at x
  // = -50, just outside, rests at 150 and leaves at 350, just beyond the right edge.
  const Point middle{(anchor.x - 0.5) * width + params.width / 2,
                     (anchor.y - 0.5) * height + params.height / 2};
  const Point start{(anchor.x - 1) * width, middle.y};
  content->setPosition(start);
  strip.addChild(content);
  content->runAction(Act::sequence(
      {Act::ease(Act::moveTo(moveTime, middle), Ease::elasticOut(0.7)),
       Act::ease(Act::moveTo(moveTime, start + Point{params.width + width, 0}), Ease::elasticIn(0.9))}));
}

}  // namespace

std::shared_ptr<ClippingRectangleNode> newFadeInActionNode(const FadeInActionParams& params) {
  auto strip =
      PVUI::newClippingRectangleNode({params.x, params.y, params.width, params.height, params.anchorPoint});
  if (!params.itemTemplate) return strip;
  const auto ending = Ending::watch(strip, 2 * moveTime + waitTime,
                                    [&banner = *strip, onEnd = params.onEnd](Ending::Cause cause) {
                                      banner.removeFromParent();
                                      onEnd(cause);
                                    });
  // The item is made a frame later, and not at all if the ending is already over.
  strip->onNextFrame([params, ending](const Node::Ptr& self) {
    if (!ending.expired()) flyThrough(*self, params);
  });
  return strip;
}

}  // namespace UIPublic

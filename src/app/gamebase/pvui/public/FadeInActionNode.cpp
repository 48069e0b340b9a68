#include "app/gamebase/pvui/public/FadeInActionNode.h"

#include "engine/scene/Action.h"

using namespace pv;

namespace UIPublic {

static void flyThrough(Node& strip, const FadeInActionParams& params) {
  const auto content = params.itemTemplate();
  const auto [width, height] = content->getContentSize();
  const Point anchor = content->getAnchorPoint();
  const Point middle{(anchor.x - 0.5) * width + params.width / 2,
                     (anchor.y - 0.5) * height + params.height / 2};
  const Point start{(anchor.x - 1) * width, middle.y};
  content->setPosition(start);
  strip.addChild(content);
  content->runAction(Act::sequence(
      {Act::ease(Act::moveTo(1.4, middle), Ease::elasticOut(0.7)),
       Act::ease(Act::moveTo(1.4, start + Point{params.width + width, 0}), Ease::elasticIn(0.9)),
       Act::delay(0.1), Act::call([&strip, onEnd = params.onEnd] {
         strip.removeFromParent();
         onEnd();
       })}));
}

std::shared_ptr<ClippingRectangleNode> newFadeInActionNode(const FadeInActionParams& params) {
  auto strip =
      PVUI::newClippingRectangleNode({params.x, params.y, params.width, params.height, params.anchorPoint});
  if (params.itemTemplate) strip->onNextFrame([params](const Node::Ptr& self) { flyThrough(*self, params); });
  return strip;
}

}  // namespace UIPublic

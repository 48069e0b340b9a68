/*
 * Lets rewards fly along a curve to the avatar's place on the screen, shrinking on the way. The
 * other two functions only make a sprite or item cells and hand them to SpriteFlyToAvatar, which
 * wraps the node in a flyer, runs the movement, and then removes the flyer and calls back. Start
 * and target are screen points, converted to the layer that carries the flight.
 */
#include "app/gamebase/pvui/public/AnimationUtil.h"

#include "app/gamebase/item/ItemCell.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/managers/LayerManager.h"
#include "engine/scene/Action.h"
#include "engine/scene/Ending.h"
#include "engine/scene/Scene.h"

using namespace pv;

namespace AnimationUtil {

// On a screen 720 high this is (60, 660).
Point avatarPoint() { return {60, winSize().height - 60}; }

void SpriteFlyToAvatar(const Node::Ptr& node, Point from, const Flight& flight) {
  const auto flyer = make<Node>();
  // The wrapper does the moving and shrinking, so the node keeps its own scale: a scale of 0.5
  // ends at 0.5 * 0.4 = 0.2.
  node->setPosition(0, 0);
  node->setScale(flight.scale);
  flyer->addChild(node);
  if (!flight.text.empty()) {
    // Measured while the flyer has no parent and still lies at the origin, so the screen rectangle
    // is also valid inside the flyer. It must come after setScale and before the flyer is placed.
    const Rect box = node->screenRect();
    flyer->addChild(PVUI::newLabel({.x = box.x + box.width / 2,
                                    .y = box.y,
                                    .anchorPoint = PVUI::POINT_CENTER_TOP,
                                    .text = flight.text,
                                    .style = {.outline = 1}}));
  }
  if (const Node::Ptr layer = flight.layer ? flight.layer : LayerManager::layers().effectLayer) {
    // The reward swings away from the head first, and gathers speed while it shrinks into it.
    const auto inLayer = [&](Point onScreen) { return layer->convertToNodeSpace(onScreen); };
    const Point to = avatarPoint();
    const auto curve = Act::bezierTo(flight.duration, inLayer(from + Point{120, 120}),
                                     inLayer({from.x, to.y - 60}), inLayer(to));
    const auto way = Act::spawn({Act::ease(curve, Ease::easeIn(1.5)),
                                 Act::ease(Act::scaleTo(flight.duration, 0.4), Ease::easeIn(4))});
    flyer->setPosition(inLayer(from));
    flyer->runAction(Act::sequence({Act::delay(flight.delay), way}));
    layer->addChild(flyer);
  }
  // Set up even if no layer was found, so the callback doesn't depend on a visible flight. A delay
  // of 0.3 and a duration of 1 end after 1.3 seconds.
  Ending::watch(flyer, flight.delay + flight.duration,
                [&arrived = *flyer, call = flight.callback](Ending::Cause) {
                  // The flyer leaves first, so the callback finds the layer without it.
                  arrived.removeFromParent();
                  call();
                });
}

void bezierToAvatar(const std::string& src, Point from, const Flight& flight) {
  SpriteFlyToAvatar(PVUI::newSprite({.src = src}), from, flight);
}

void ItemCellFlyToAvatar(const ItemData& item, Point from, std::int64_t count) {
  constexpr int mostCells = 20;
  constexpr double interval = 0.1;
  // At most 20 cells fly, however large the count; they start 0.1 seconds apart, the last after
  // 1.9. A count of 0 or less shows none.
  for (int i = 0; i < count && i < mostCells; ++i) {
    const auto cell = newItemCell({.item = item});
    cell->setEnabled(false);
    SpriteFlyToAvatar(cell, from, {.delay = i * interval});
  }
}

}  // namespace AnimationUtil

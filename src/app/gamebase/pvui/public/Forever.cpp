/*
 * Builds each endless animation by repeating a short cycle of actions on the node. Speeds are
 * divisors of the durations, so they must not be zero.
 */
#include "app/gamebase/pvui/public/Forever.h"

#include "engine/scene/Action.h"

using namespace pv;

namespace UIPublic {

void runFloatForever(Node& node, const FloatParams& params) {
  const Point way{params.width, params.height};
  node.runAction(
      Act::repeatForever(Act::sequence({Act::moveBy(1 / params.speed / params.speedUp, way),
                                        Act::moveBy(1 / params.speed / params.speedDown, way * -1)})));
}

// A speed of 5 makes each way last 0.2 seconds.
void runSwayForever(Node& node) { runFloatForever(node, {.width = 2, .height = 0, .speed = 5}); }

void runRotateForever(Node& node, const RotateParams& params) {
  node.runAction(Act::repeatForever(Act::rotateBy(1, 90 * params.speed)));
}

// With speed 2 and `showTime` 1, it rests a second, then fades out in half a second.
void runBlinkForever(Node& node, const BlinkParams& params) {
  const double fade = 1 / params.speed;
  node.runAction(
      Act::repeatForever(Act::sequence({Act::delay(params.showTime), Act::fadeTo(fade, params.min * 255),
                                        Act::delay(params.hideTime), Act::fadeTo(fade, params.max * 255)})));
}

}  // namespace UIPublic

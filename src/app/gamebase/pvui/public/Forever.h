// Endless animations. They run alongside the node's other actions and stop with them.
#pragma once

#include "engine/scene/Node.h"

namespace UIPublic {

struct FloatParams {
  double width = 0, height = 20;                 // the distance moved
  double speed = 1, speedUp = 1, speedDown = 1;  // at 1, each way takes a second
};
void runFloatForever(pv::Node& node, const FloatParams& params = {});
/// A quick tremble from side to side.
void runSwayForever(pv::Node& node);

struct RotateParams {
  double speed = 1;  // quarter turns a second, clockwise
};
void runRotateForever(pv::Node& node, const RotateParams& params = {});

struct BlinkParams {
  double max = 1, min = 0;            // of full opacity
  double speed = 1;                   // at 1, each fade takes a second
  double showTime = 0, hideTime = 0;  // the rests between the fades
};
void runBlinkForever(pv::Node& node, const BlinkParams& params = {});

}  // namespace UIPublic

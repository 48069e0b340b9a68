// What controls can wear to catch the eye. These marks are made of controls themselves, so the game's widgets
// tell how.
#pragma once

#include <functional>
#include <string>

#include "engine/scene/Node.h"

namespace PVUI {

/// Shows that something waits for the player behind the control.
struct RedDotParams {
  double x = 0, y = 0;
  std::string key = {};                                                           // what it waits for
  bool isMainUI = false, isTab = false, isTabAccord = false, isTabChild = false;  // usual places
  bool isCircleOrDot = false, isDot = false;  // what it asks for at first; neither: it starts hidden
};

/// `UIPublic::init` sets these functions; without them controls show no marks.
struct Marks {
  std::function<pv::Node::Ptr(const RedDotParams& params)> newRedDot;
  /// Sparks that run around a node; they are its child.
  std::function<pv::Node::Ptr(pv::Node& node)> newParticleSquare;
  /// The figure of a model, as a new companion is shown.
  std::function<pv::Node::Ptr(std::int64_t modelId)> newRecruit;
};
Marks& marks();

/// The sparks of one control, made when they are first shown.
class ButtonEffect {
 public:
  void show(pv::Node& node, bool shown);

 private:
  std::weak_ptr<pv::Node> sparks_;
};

}  // namespace PVUI

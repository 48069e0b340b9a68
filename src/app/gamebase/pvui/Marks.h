// Decorations of controls, such as red dots. They are built from controls themselves, so `UIPublic` supplies
// their factories.
#pragma once

#include <functional>
#include <string>

#include "engine/scene/Node.h"

namespace PVUI {

/// A red dot shows that something behind the control needs the player's attention.
struct RedDotParams {
  double x = 0, y = 0;
  std::string key = {};  // the prompt key that it follows
  bool isMainUI = false, isTab = false, isTabAccord = false, isTabChild = false;  // preset positions
  bool isCircleOrDot = false, isDot = false;  // the prompts that light it; neither: starts hidden
};

/// `UIPublic::init` sets these functions; without them controls show no marks.
struct Marks {
  std::function<pv::Node::Ptr(const RedDotParams& params)> newRedDot;
  /// Adds sparks that circle a node, as its child.
  std::function<pv::Node::Ptr(pv::Node& node)> newParticleSquare;
  /// The figure of a model, for presenting a new companion.
  std::function<pv::Node::Ptr(std::int64_t modelId)> newRecruit;
};
Marks& marks();

/// The sparks of one control, created on first use.
class ButtonEffect {
 public:
  void show(pv::Node& node, bool shown);

 private:
  std::weak_ptr<pv::Node> sparks_;
};

}  // namespace PVUI

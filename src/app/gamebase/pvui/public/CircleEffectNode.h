// The light that circles the icon of a feature that needs the player's attention.
#pragma once

#include "app/gamebase/pvui/Style.h"

namespace UIPublic {

struct CircleEffectNodeParams {
  double x = 0, y = 0, width = 0, height = 0;
  std::optional<pv::Point> anchorPoint = {};
  std::string key = {};                          // of the prompt; without one nothing is ever shown
  bool isCircle = false, isCircleOrDot = false;  // the cache query made on entering the stage
};

/// Follows `PUBLIC_CIRCLE_EFFECT` for its key. The circle, some 90 across, lies around the node's origin.
class CircleEffectNode : public pv::Node {
 public:
  explicit CircleEffectNode(CircleEffectNodeParams params) : params_(std::move(params)) {}
  void build() override;

  void show(bool isShow);
  bool isShow() const;

 protected:
  void entered() override;

 private:
  CircleEffectNodeParams params_;
  Ptr effect_;
};
std::shared_ptr<CircleEffectNode> newCircleEffectNode(const CircleEffectNodeParams& params = {});

}  // namespace UIPublic

// Reveals its children from left to right, like a scroll being unrolled.
#pragma once

#include "app/gamebase/pvui/Style.h"
#include "engine/nodes/ClippingNode.h"
#include "engine/scene/Ending.h"

namespace UIPublic {

struct ExpansionEffectParams {
  double x = 0, y = 0, width = 100, height = 100;
  pv::Point anchorPoint = PVUI::POINT_LEFT_BOTTOM;
  double fromPercent = 0, toPercent = 100;  // of the width
  bool reverse = false;                     // covers them instead
  double duration = 1;                      // seconds, counted as 60 frames each
  bool pause = false;                       // waits for `resume`
  pv::OwnedCallback<> callback = {};        // called exactly once after a start: see `pv::Ending`
};

/// Also runs off stage, for as long as it exists.
class ExpansionEffectNode : public pv::ClippingNode {
 public:
  explicit ExpansionEffectNode(ExpansionEffectParams params) : params_(std::move(params)) {}
  void build() override;

  /// Starts an effect that was created with `pause`.
  void resume();
  /// Jumps to the full width and stops. Calls back only if it was running.
  void expancomplete() { finish(100); }

 private:
  void tickNextFrame();
  void tick();
  void show(double percent);
  void finish(double percent);

  ExpansionEffectParams params_;
  enum { Waiting, Running, Complete } state_ = Waiting;
  int ticks_ = 0;
  std::weak_ptr<pv::Ending> ending_;
};
std::shared_ptr<ExpansionEffectNode> createExpansionEffectNode(const ExpansionEffectParams& params);

}  // namespace UIPublic

// Uncovers its children from the left to the right, as a scroll is unrolled.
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
  double duration = 1;                      // counted in frames, 60 a second
  bool pause = false;                       // waits for `resume`
  PVUI::Callback<> callback = {};           // once it has started, whatever becomes of it: see `pv::Ending`
};

/// Runs off stage, too, as long as somebody holds it.
class ExpansionEffectNode : public pv::ClippingNode {
 public:
  explicit ExpansionEffectNode(ExpansionEffectParams params) : params_(std::move(params)) {}
  void build() override;

  /// Starts one that waits.
  void resume();
  /// Jumps to the whole width and stays there. Only one that was running calls back.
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

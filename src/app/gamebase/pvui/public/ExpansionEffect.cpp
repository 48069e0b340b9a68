/*
 * Clips the children with a stencil whose width changes frame by frame. `resume` sets up the
 * ending and books the first tick; each tick widens the stencil and books the next, until `finish`
 * sets the last width and reports.
 */
#include "app/gamebase/pvui/public/ExpansionEffect.h"

#include "engine/nodes/ColorLayer.h"

using namespace pv;

namespace UIPublic {

void ExpansionEffectNode::build() {
  ClippingNode::build();
  setContentSize({params_.width, params_.height});
  setStencil(make<ColorLayer>());
  setInverted(params_.reverse);
  show(params_.fromPercent);
  if (!params_.pause) resume();
}

void ExpansionEffectNode::resume() {
  if (state_ != Waiting) return;
  state_ = Running;
  ending_ = Ending::watch(shared_from_this(), Ending::NEVER, [this](Ending::Cause cause) {
    if (cause == Ending::Removed) finish(params_.toPercent);
    params_.callback();
  });
  tickNextFrame();
}

// A tick that was booked before `finish` still arrives, and must not move the stencil again.
void ExpansionEffectNode::tickNextFrame() {
  onNextFrame([this] {
    if (state_ == Running) tick();
  });
}

void ExpansionEffectNode::tick() {
  const double way = params_.toPercent - params_.fromPercent, frames = params_.duration * 60;
  // One second is 60 ticks, so from 0 to 100 the 30th shows 50 percent. The small tolerance keeps
  // a rounding error from costing an extra frame.
  if (way <= 0 || ++ticks_ >= frames - 1e-9) return finish(params_.toPercent);
  show(params_.fromPercent + way * ticks_ / frames);
  tickNextFrame();
}

void ExpansionEffectNode::show(double percent) {
  getStencil()->setContentSize({params_.width * percent / 100, params_.height});
}

void ExpansionEffectNode::finish(double percent) {
  show(percent);
  state_ = Complete;
  if (const auto ending = ending_.lock()) ending->reportNow();
}

std::shared_ptr<ExpansionEffectNode> createExpansionEffectNode(const ExpansionEffectParams& params) {
  return PVUI::newControl<ExpansionEffectNode>(params);
}

}  // namespace UIPublic

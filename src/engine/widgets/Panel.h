// A box with a background.
#pragma once

#include "engine/widgets/Skin.h"
#include "engine/widgets/Widget.h"

namespace pv {

/// A container, anchored at its lower-left corner. Receives touches only after `setTouchEnabled`.
class Panel : public Widget {
 public:
  Panel() { setAnchorPoint({0, 0}); }

  /// A solid background colour; `nullopt` removes it.
  void setBackgroundColor(std::optional<Color> color) { ground_ = color; }
  /// Stretched over the whole panel, above the colour.
  void setBackground(Skin skin) { background_ = std::move(skin); }
  /// Clips the children to the panel's bounds, also for touches.
  void setClippingEnabled(bool on) { clipping_ = on; }

  void drawBranch(Canvas& canvas, const DrawState& own) override;
  void draw(Canvas& canvas, const DrawState& state) override;
  bool cutsOff(Point onScreen) const override { return clipping_ && !hitTest(onScreen); }

 private:
  std::optional<Color> ground_;
  Skin background_;
  bool clipping_ = false;
};

}  // namespace pv

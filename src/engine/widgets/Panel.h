// A box with a background.
#pragma once

#include <string>

#include "engine/draw/Shape.h"
#include "engine/widgets/Widget.h"

namespace pv {

class Sprite;

/// Holds other nodes; its anchor is the lower left corner. Takes touches only after `setTouchEnabled`.
class Panel : public Widget {
 public:
  Panel() { setAnchorPoint({0, 0}); }

  /// A plain ground; nothing: none.
  void setBackgroundColor(std::optional<Color> color) { ground_ = color; }
  /// Stretched over the whole panel, its borders kept; "": none.
  void setBackgroundPicture(const std::string& path, const Insets& insets = {});
  /// Cuts off what hangs over, also for touches.
  void setClippingEnabled(bool on) { clipping_ = on; }
  bool isClippingEnabled() const { return clipping_; }

  void drawBranch(Canvas& canvas, const DrawState& own) override;
  void draw(Canvas& canvas, const DrawState& state) override;
  bool cutsOff(Point onScreen) const override { return clipping_ && !hitTest(onScreen); }

 protected:
  void sizeChanged() override;

 private:
  std::optional<Color> ground_;
  std::shared_ptr<Sprite> picture_;
  bool clipping_ = false;
};

}  // namespace pv

// A progress indicator that shows a percentage of a picture.
#pragma once

#include "engine/nodes/Sprite.h"

namespace pv {

/// Radial: a fan that opens clockwise from the top. Bar: from the left. Reversed, both run the other way.
class ProgressTimer : public Sprite {
 public:
  enum Type { Radial, Bar };
  using Sprite::Sprite;

  void setType(Type type) { type_ = type; }
  Type getType() const { return type_; }
  void setReverseDirection(bool on) { reverse_ = on; }
  bool isReverseDirection() const { return reverse_; }
  /// Clamped to 0 to 100.
  void setPercentage(double percent);
  double getPercentage() const { return percent_; }

  void draw(Canvas& canvas, const DrawState& state) override;

 private:
  Type type_ = Radial;
  bool reverse_ = false;
  double percent_ = 0;
};

}  // namespace pv

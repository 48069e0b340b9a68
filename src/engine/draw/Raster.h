// Draws frames into memory, pixel by pixel as a graphics card would: for pictures of screens, and for
// machines without such a card.
#pragma once

#include "engine/draw/Frame.h"

namespace pv {

class Raster {
 public:
  void draw(const Frame& frame);
  const Pixels& pixels() const { return targets_.front(); }

 private:
  std::vector<Pixels> targets_ = std::vector<Pixels>(1);  // the stage, then scratch pads
};

}  // namespace pv

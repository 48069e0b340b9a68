// The software renderer, for screenshots and for machines without a GPU.
#pragma once

#include "engine/draw/Frame.h"

namespace pv {

class Raster {
 public:
  void draw(const Frame& frame);
  const Pixels& pixels() const { return targets_.front(); }

 private:
  std::vector<Pixels> targets_ = std::vector<Pixels>(1);  // the stage, then scratch buffers
};

}  // namespace pv

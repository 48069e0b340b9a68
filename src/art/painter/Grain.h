// Smooth noise that is cheap enough to look up for every pixel.
#pragma once

#include <vector>

#include "engine/draw/Brush.h"

namespace pv::art {

/// From 0 to 1, smooth over some 8 units; it repeats every 256.
class Grain {
 public:
  static const Grain& get();
  float at(float x, float y) const;

 private:
  Grain();
  std::vector<float> values_;
};

inline float clamp01(float v) { return std::clamp(v, 0.0f, 1.0f); }
/// Smoothstep: from 0 at `from` to 1 at `to`.
inline float smooth(float from, float to, float v) {
  const float t = clamp01((v - from) / (to - from));
  return t * t * (3 - 2 * t);
}

}  // namespace pv::art

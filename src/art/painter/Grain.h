// Smooth noise that is cheap enough to look up for every pixel.
#pragma once

#include <vector>

#include "engine/draw/Brush.h"

namespace pv::art {

/// Like `std::floor` for numbers that fit an int, without its call into the library.
inline float roundDown(float v) {
  const auto whole = static_cast<float>(static_cast<int>(v));
  return whole > v ? whole - 1 : whole;
}

/// Noise from 0 to 1, smooth over some 8 units, that repeats every 256.
class Grain {
 public:
  static constexpr int side = 256;

  static const Grain& get();
  float at(float x, float y) const {
    const float left = roundDown(x), top = roundDown(y), tx = x - left, ty = y - top;
    const int x0 = static_cast<int>(left) & (side - 1), y0 = static_cast<int>(top) & (side - 1);
    const int x1 = (x0 + 1) & (side - 1), y1 = (y0 + 1) & (side - 1);
    const float a = values_[y0 * side + x0], b = values_[y0 * side + x1];
    const float c = values_[y1 * side + x0], d = values_[y1 * side + x1];
    return a + (b - a) * tx + (c + (d - c) * tx - a - (b - a) * tx) * ty;
  }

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

// A picture in memory.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/core/Base.h"

namespace pv {

/// Rows from the top, four bytes a pixel: red, green, blue, alpha (not multiplied in).
struct Pixels {
  int width = 0, height = 0;
  std::vector<std::uint8_t> rgba;

  Pixels() = default;
  Pixels(int w, int h) : width(w), height(h), rgba(static_cast<std::size_t>(w) * static_cast<std::size_t>(h) * 4) {}
  bool empty() const { return rgba.empty(); }
  std::uint8_t* at(int x, int y) { return &rgba[(static_cast<std::size_t>(y) * width + x) * 4]; }
  const std::uint8_t* at(int x, int y) const { return &rgba[(static_cast<std::size_t>(y) * width + x) * 4]; }
  bool operator==(const Pixels&) const = default;
};

}  // namespace pv

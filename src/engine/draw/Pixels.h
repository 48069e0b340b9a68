// A picture in memory.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Base.h"

namespace pv {

/// Rows from the top, four bytes a pixel: red, green, blue, alpha (not multiplied in).
struct Pixels {
  int width = 0, height = 0;
  std::vector<std::uint8_t> rgba;

  Pixels() = default;
  Pixels(int w, int h)
      : width(w), height(h), rgba(static_cast<std::size_t>(w) * static_cast<std::size_t>(h) * 4) {}
  bool empty() const { return rgba.empty(); }
  std::uint8_t* at(int x, int y) { return &rgba[(static_cast<std::size_t>(y) * width + x) * 4]; }
  const std::uint8_t* at(int x, int y) const { return &rgba[(static_cast<std::size_t>(y) * width + x) * 4]; }
  bool operator==(const Pixels&) const = default;
};

/// A part of a picture, from its top left.
struct Area {
  int x = 0, y = 0, width = 0, height = 0;
  bool operator==(const Area&) const = default;
};

// PNG and JPEG, on any thread.

/// Reads the size from the file's header; 0 × 0 if it is not a picture or exceeds 4096 pixels a side.
Size pictureSize(std::string_view file);
/// Empty when the file is broken.
Pixels decodePicture(std::string_view file);
/// The bytes of a PNG file; empty when there is no picture.
std::string encodePng(const Pixels& pixels);
/// Whether the file could be written.
bool writePng(const Pixels& pixels, const std::string& path);

}  // namespace pv

/*
 * Fills a table of noise by adding four layers of lattice noise, from coarse to fine. The first
 * call of get() builds it and later calls share it.
 */
#include "art/painter/Grain.h"

namespace pv::art {
namespace {

constexpr int side = Grain::side;

float lattice(int x, int y, int cells) {
  const float u = static_cast<float>(x * cells) / side, v = static_cast<float>(y * cells) / side;
  const int iu = static_cast<int>(u), iv = static_cast<int>(v);
  const auto corner = [&](int dx, int dy) {
    // The remainder joins the last cell to the first, so the table repeats without a seam.
    return noise(static_cast<float>((iu + dx) % cells), static_cast<float>((iv + dy) % cells),
                 static_cast<std::uint32_t>(cells));
  };
  const float tx = smooth(0, 1, u - static_cast<float>(iu)), ty = smooth(0, 1, v - static_cast<float>(iv));
  const float above = corner(0, 0) + (corner(1, 0) - corner(0, 0)) * tx;
  const float below = corner(0, 1) + (corner(1, 1) - corner(0, 1)) * tx;
  return above + (below - above) * ty;
}

}  // namespace

const Grain& Grain::get() {
  static const Grain grain;
  return grain;
}

Grain::Grain() : values_(side * side) {
  for (int y = 0; y < side; ++y) {
    for (int x = 0; x < side; ++x) {
      float sum = 0, weight = 0.5f;
      for (int cells = 8; cells <= 64; cells *= 2, weight /= 2) sum += weight * lattice(x, y, cells);
      // The weights 0.5, 0.25, 0.125 and 0.0625 add up to 0.9375; dividing by that restores the
      // full range.
      values_[static_cast<std::size_t>(y * side + x)] = sum / 0.9375f;
    }
  }
}

}  // namespace pv::art

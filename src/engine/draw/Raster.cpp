/*
 * Draws a frame without a graphics card, by carrying out its steps in order on pictures in memory.
 * Each batch takes its pixels from an atlas page or from another target; its triangles are split
 * into rows, and each row walks along a line through the source and blends into the target. Later
 * steps may read what earlier ones drew, so their order matters. The finished picture is target 1.
 */
#include "engine/draw/Raster.h"

#include <bit>
#include <cstring>

namespace pv {
namespace {

// A pixel is one number, from the lowest byte: red, green, blue, alpha.
static_assert(std::endian::native == std::endian::little);

struct Source {
  const std::uint8_t* rgba;
  int width, height;

  // Places outside repeat the nearest edge pixel, so `row` may ask for a neighbour beyond the last
  // column or row.
  std::uint32_t at(int x, int y) const {
    x = std::clamp(x, 0, width - 1);
    y = std::clamp(y, 0, height - 1);
    std::uint32_t pixel;
    std::memcpy(
        &pixel,
        rgba +
            (static_cast<std::size_t>(y) * static_cast<std::size_t>(width) + static_cast<std::size_t>(x)) * 4,
        4);
    return pixel;
  }
};

/// Mixes two pixels, from `a` (share 0) to `b` (share 256), two channels at a time.
std::uint32_t mix(std::uint32_t a, std::uint32_t b, std::uint32_t share) {
  constexpr std::uint32_t odd = 0x00ff00ff, half = 0x00800080;
  // Each channel has 16 bits of room. The largest sum, 255 * 256 + 128 = 65408, still fits, so
  // nothing carries into the next channel. Halfway from 0 to 255 gives (32640 + 128) >> 8 = 128.
  const std::uint32_t low = ((a & odd) * (256 - share) + (b & odd) * share + half) >> 8 & odd;
  const std::uint32_t high = ((a >> 8 & odd) * (256 - share) + (b >> 8 & odd) * share + half) & ~odd;
  return low | high;
}

/// 0 to 255 as a share of 256.
std::uint32_t share(std::uint32_t alpha) { return alpha + (alpha >> 7); }

std::uint32_t tinted(std::uint32_t pixel, Color tint) {
  const auto channel = [&](int shift, std::uint32_t factor) {
    // Rounds to the nearest: 200 with a factor of 128 gives (25600 + 127) / 255 = 100, and a
    // factor of 255 changes nothing.
    return ((pixel >> shift & 255) * factor + 127) / 255 << shift;
  };
  return channel(0, tint.r) | channel(8, tint.g) | channel(16, tint.b) | channel(24, tint.a);
}

// Scales the light by its own alpha, then adds with a limit: 200 and 100 give 255. The alpha of
// the result stays 0, and `row` sets it.
std::uint32_t added(std::uint32_t below, std::uint32_t light) {
  const std::uint32_t scaled = mix(0, light, share(light >> 24));
  std::uint32_t sum = 0;
  for (int shift = 0; shift < 24; shift += 8)
    sum |= std::min((below >> shift & 255) + (scaled >> shift & 255), 255u) << shift;
  return sum;
}

constexpr double one = 1 << 24;  // texels are counted in fractions of 24 bits

/// A row of pixels from a line through the source.
void row(std::uint8_t* to, int count, const Source& from, std::int64_t u, std::int64_t v, std::int64_t du,
         std::int64_t dv, Color tint, bool add) {
  const bool plain = tint == Color{};
  for (; count > 0; --count, to += 4, u += du, v += dv) {
    // The upper bits are the texel, the next eight the share of its neighbour: 2.25 gives texel 2
    // and share 64. The shift rounds down below zero too, so -0.25 gives texel -1 and share 192.
    const int x = static_cast<int>(u >> 24), y = static_cast<int>(v >> 24);
    const auto fx = static_cast<std::uint32_t>(u >> 16 & 255), fy = static_cast<std::uint32_t>(v >> 16 & 255);
    std::uint32_t pixel = from.at(x, y);
    // Neighbours are read only for a share above 0, so a picture drawn unscaled on whole pixels
    // costs one read each.
    if (fx) pixel = mix(pixel, from.at(x + 1, y), fx);
    if (fy)
      pixel = mix(pixel, fx ? mix(from.at(x, y + 1), from.at(x + 1, y + 1), fx) : from.at(x, y + 1), fy);
    if (!plain) pixel = tinted(pixel, tint);
    const std::uint32_t alpha = pixel >> 24;
    if (alpha == 0) continue;
    std::uint32_t below;
    std::memcpy(&below, to, 4);
    // Targets stay opaque whatever is drawn, so blending needs only the alpha of the new pixel.
    below = (add ? added(below, pixel) : alpha == 255 ? pixel : mix(below, pixel, share(alpha))) | 0xff000000;
    std::memcpy(to, &below, 4);
  }
}

void triangle(Pixels& to, const Source& from, const Frame::Vertex* a, const Frame::Vertex* b,
              const Frame::Vertex* c, bool add) {
  // Sorts the corners from top to bottom. The edge from `a` to `c` then spans every row, and `b`
  // is where the other side bends.
  if (b->y < a->y) std::swap(a, b);
  if (c->y < a->y) std::swap(a, c);
  if (c->y < b->y) std::swap(b, c);
  const double bx = b->x - a->x, by = b->y - a->y, cx = c->x - a->x, cy = c->y - a->y,
               area = bx * cy - cx * by;
  // This also rules out a height of 0, by which the rows below divide: with sorted corners it
  // would make the area 0.
  if (area == 0) return;
  // How the place in the source changes with a step to the right and down.
  const double bu = (b->u - a->u) * from.width, cu = (c->u - a->u) * from.width;
  const double bv = (b->v - a->v) * from.height, cv = (c->v - a->v) * from.height;
  const double uRight = (bu * cy - cu * by) / area, uDown = (cu * bx - bu * cx) / area;
  const double vRight = (bv * cy - cv * by) / area, vDown = (cv * bx - bv * cx) / area;
  // A pixel belongs to the triangle when its middle does.
  const auto first = [](double edge) { return static_cast<int>(std::ceil(edge - 0.5)); };
  // The end is rounded like the start, so two triangles that share an edge neither overlap nor
  // leave a gap: an edge at 10.6 ends one before pixel 11 and starts the other there.
  const int end = std::min(first(c->y), to.height);
  for (int y = std::max(first(a->y), 0); y < end; ++y) {
    const double down = y + 0.5 - a->y;
    const double far = a->x + cx * down / cy;
    // With a flat top `by` is 0 and `down` is not below it, so the first form, which divides by
    // `by`, is skipped.
    const double near = down < by ? a->x + bx * down / by : b->x + (c->x - b->x) * (down - by) / (cy - by);
    const int left = std::max(first(std::min(far, near)), 0),
              right = std::min(first(std::max(far, near)), to.width);
    if (left >= right) continue;
    // Measured from the clipped start, so a triangle cut off at the target's left edge keeps its
    // picture in place.
    const double along = left + 0.5 - a->x;
    // The tiny addition takes back what the numbers of the corners have lost.
    const double u = a->u * from.width + uRight * along + uDown * down - 0.5 + 1.0 / 512;
    const double v = a->v * from.height + vRight * along + vDown * down - 0.5 + 1.0 / 512;
    // One colour serves the whole triangle, that of its topmost corner; the others are not read.
    row(to.at(left, y), right - left, from, std::llround(u * one), std::llround(v * one),
        std::llround(uRight * one), std::llround(vRight * one), a->color, add);
  }
}

}  // namespace

void Raster::draw(const Frame& frame) {
  // Targets count from 1. They are made on first use and made anew, all zero, when the frame's
  // size changes.
  const auto target = [&](int number) -> Pixels& {
    while (static_cast<int>(targets_.size()) < number) targets_.emplace_back();
    Pixels& pixels = targets_[static_cast<std::size_t>(number) - 1];
    if (pixels.width != frame.width() || pixels.height != frame.height())
      pixels = Pixels(frame.width(), frame.height());
    return pixels;
  };
  constexpr std::uint8_t black[] = {0, 0, 0, 255};
  auto& stage = target(1).rgba;
  // Only the stage is cleared; the other targets keep their contents from the last frame until a
  // step overwrites them.
  for (std::size_t i = 0; i < stage.size(); i += 4) std::memcpy(&stage[i], black, 4);

  // Holds for all draws up to the next `Into`.
  int into = 1;
  for (const auto& step : frame.steps()) {
    if (step.kind == Frame::Step::Into) {
      into = step.to;
    } else if (step.kind == Frame::Step::Copy) {
      // Makes all targets up to the higher number exist first, so that fetching one row's address
      // no longer lengthens the list that the other comes from.
      target(std::max(step.from, step.to));
      for (int y = step.area.y; y < step.area.y + step.area.height; ++y)
        std::memcpy(target(step.to).at(step.area.x, y), target(step.from).at(step.area.x, y),
                    static_cast<std::size_t>(step.area.width) * 4);
    } else {
      const auto& batch = frame.batch(step.batch);
      Source source{};
      if (batch.page < 0)
        source = {target(-batch.page).rgba.data(), frame.width(), frame.height()};
      else if (const auto* page = Atlas::page(batch.page))
        source = {page->rgba.get(), page->width, page->height};
      // A batch whose page is not there is left out, and the rest of the frame is still drawn.
      if (!source.rgba) continue;
      const Frame::Vertex* vertices = batch.vertices.data();
      for (std::size_t i = 0; i + 2 < batch.indices.size(); i += 3)
        triangle(target(into), source, vertices + batch.indices[i], vertices + batch.indices[i + 1],
                 vertices + batch.indices[i + 2], batch.add);
    }
  }
}

}  // namespace pv

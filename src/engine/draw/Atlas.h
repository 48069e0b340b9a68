// The texture atlas: pictures and glyphs packed into pages.
#pragma once

#include <memory>
#include <utility>
#include <vector>

#include "engine/draw/PictureEffect.h"
#include "engine/draw/Pixels.h"

namespace pv {

/// A rectangle of a page, allocated for as long as it is referenced.
struct Region {
  int page = 0;
  int x = 0, y = 0, width = 0, height = 0;  // from the page's top left
  int pageWidth = 1, pageHeight = 1;
  bool shared = false;  // the page also holds other pictures and the white spot
  bool white = false;   // an alpha mask, like a glyph: the tint gives the colour
  mutable std::vector<std::pair<PictureEffect, std::shared_ptr<const Region>>> variants;
  mutable std::shared_ptr<const Region> half;
};
using RegionPtr = std::shared_ptr<const Region>;

namespace Atlas {

/// Small pictures share pages of 2048², larger ones get their own.
RegionPtr add(const Pixels& pixels);
Pixels read(const Region& region);
/// The picture at half its width and height.
const Region& halved(const Region& region);
std::size_t pages();
/// The memory used by all pages.
std::size_t bytes();

// The rest is for renderers.

struct Page {
  int width = 0, height = 0;
  std::unique_ptr<std::uint8_t[], void (*)(void*)> rgba;
  Area changed = {};  // not yet uploaded to the renderer

  std::uint8_t* at(int x, int y) const {
    return rgba.get() + (static_cast<std::ptrdiff_t>(y) * width + x) * 4;
  }
};
/// Null for a page that is gone. Numbers start at 1 and are never used again.
Page* page(int number);
/// A white spot for shapes, on the given page if that is a shared one.
const Region& white(int page = 0);
/// Frees the regions that are no longer referenced. Don't call it while a frame is being drawn.
void sweep();

}  // namespace Atlas
}  // namespace pv

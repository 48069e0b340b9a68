// Pictures and glyphs on the pages that the renderer knows.
#pragma once

#include <memory>
#include <utility>
#include <vector>

#include "engine/draw/PictureEffect.h"
#include "engine/draw/Pixels.h"

namespace pv {

/// A rectangle of a page. It keeps its place as long as somebody holds it.
struct Region {
  int page = 0;
  int x = 0, y = 0, width = 0, height = 0;  // from the page's top left
  int pageWidth = 1, pageHeight = 1;
  bool shared = false;  // with other pictures and with the white for shapes
  bool white = false;   // only its alpha counts, as with glyphs: its colour comes from the tint
  mutable std::vector<std::pair<PictureEffect, std::shared_ptr<const Region>>> variants;
  mutable std::shared_ptr<const Region> half;
};
using RegionPtr = std::shared_ptr<const Region>;

namespace Atlas {

/// Small pictures share pages of 2048², larger ones get their own.
RegionPtr add(const Pixels& pixels);
Pixels read(const Region& region);
/// The same picture half as wide and high.
const Region& halved(const Region& region);
std::size_t pages();
/// What the pages take.
std::size_t bytes();

// For those who draw frames.

struct Page {
  int width = 0, height = 0;
  std::unique_ptr<std::uint8_t[], void (*)(void*)> rgba;
  Area changed = {};  // what the renderer has not seen yet

  std::uint8_t* at(int x, int y) const {
    return rgba.get() + (static_cast<std::ptrdiff_t>(y) * width + x) * 4;
  }
};
/// Null for a page that is gone. Numbers start at 1 and are never used again.
Page* page(int number);
/// A white spot for shapes, on the given page if that is a shared one.
const Region& white(int page = 0);
/// Gives back the places that nobody holds any more. Not while a frame is drawn: it still shows them.
void sweep();

}  // namespace Atlas
}  // namespace pv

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
  int pageWidth = 1, pageHeight = 1;        // powers of two
  bool white = false;  // only its alpha counts, as with glyphs: its colour comes from the tint
  mutable std::vector<std::pair<PictureEffect, std::shared_ptr<const Region>>> variants;
};
using RegionPtr = std::shared_ptr<const Region>;

namespace Atlas {

/// Small pictures share pages of 2048², larger ones get their own.
RegionPtr add(const Pixels& pixels);
Pixels read(const Region& region);
std::size_t pages();

// For the renderer.

struct Page {
  int id = 0;  // never used again
  int width = 0, height = 0;
  std::unique_ptr<std::uint8_t[], void (*)(void*)> rgba{nullptr, nullptr};
  int dirtyLeft = 0, dirtyTop = 0, dirtyRight = 0, dirtyBottom = 0;  // what the renderer has not seen yet
};
/// Null for a page that is gone.
Page* page(int id);
/// Where every shared page is white: filled shapes go out together with the pictures around them.
inline constexpr int whiteSide = 8;
/// The page for shapes when no other is in use.
int firstPage();
/// Gives back the places that nobody holds any more. Not while a frame is drawn: it still shows them.
void sweep();

}  // namespace Atlas
}  // namespace pv

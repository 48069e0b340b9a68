// Pictures and glyphs on the pages that the renderer knows.
#pragma once

#include <memory>

#include "engine/draw/Pixels.h"

namespace pv {

/// A rectangle of a page. It keeps its place as long as somebody holds it.
struct Region {
  int page = 0;                       // see Atlas.cpp
  int x = 0, y = 0, width = 0, height = 0;  // from the page's top left
};
using RegionPtr = std::shared_ptr<const Region>;

namespace Atlas {
/// Small pictures share pages of 2048², larger ones get their own.
RegionPtr add(const Pixels& pixels);
std::size_t pages();
}  // namespace Atlas

}  // namespace pv

// The drawings of all items, in the notation of StillLife.h.
#pragma once

#include <span>
#include <string_view>

namespace pv::art {

struct ItemDrawing {
  std::string_view name, shapes;
};

std::span<const ItemDrawing> itemDrawings();

}  // namespace pv::art

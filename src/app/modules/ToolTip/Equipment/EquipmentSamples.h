// Equipment for the gallery's samples, with strengthening, stars, a gem and runes.
#pragma once

#include "app/modules/Player/Pack/PackCache.h"
#include "app/modules/ToolTip/ToolTipSamples.h"

namespace ToolTipSamples {

inline ItemData raisedSword() {
  return item(21011, 1,
              R"({"strengthen":8,"e_s":4,"e_e_h1":{"e_e_l":3},"e_rune":[28234,28233,28232,28231]})");
}

/// The first piece that the player wears, or the sword if he wears none.
inline ItemData raisedWornPiece() {
  const auto worn = Cache::packCache().getWornItems();
  ItemData piece = worn.empty() ? raisedSword() : worn.front();
  piece.setItemExInfo(raisedSword().getItemExInfo());
  return piece;
}

}  // namespace ToolTipSamples

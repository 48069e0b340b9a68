#pragma once

#include <map>

#include "app/export/Awaited.h"
#include "app/gamebase/item/ItemDetails.h"
#include "app/gamebase/item/ItemPicture.h"
#include "app/gamebase/mvc/Layout.h"
#include "config/Items.h"
#include "engine/core/Runtime.h"

/// Shows the piece that a window works on in the node "picture" of `place`. A tap opens its preview.
inline void showPiece(const Layout& place, PVUI::EquipRecord piece) {
  const ItemRow* row = srditemReader::getItemConfig(piece.wItemId);
  if (!row) return;
  piece.isHave = false;
  place.setChild("picture", newItemPicture(*row));
  place.onTap([piece] { PVUI::equipBtnClick(piece); });
}

/// What was asked for about a piece, also by a window that was closed since.
inline Awaited& awaitedFor(const PVUI::EquipRecord& piece) {
  struct State {
    std::map<std::int64_t, Awaited> byPiece;
  };
  return pv::moduleState<State>().byPiece[piece.guid];
}

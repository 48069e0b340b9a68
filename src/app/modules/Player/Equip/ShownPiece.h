#pragma once

#include "app/gamebase/item/ItemDetails.h"
#include "app/gamebase/item/ItemPicture.h"
#include "app/gamebase/mvc/Layout.h"
#include "config/Items.h"

/// Shows the piece that a window works on in the node "picture" of `place`. A tap opens its preview.
inline void showPiece(const Layout& place, PVUI::EquipRecord piece) {
  const ItemRow* row = srditemReader::getItemConfig(piece.wItemId);
  if (!row) return;
  piece.isHave = false;
  place.setChild("picture", newItemPicture(*row));
  place.onTap([piece] { PVUI::equipBtnClick(piece); });
}

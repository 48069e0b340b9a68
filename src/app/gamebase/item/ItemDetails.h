// The two panels that show one item with the actions that fit it. They lie on the message layer, one at a
// time, and close at a tap beside them or after an action. Without `isHave` a panel is a preview.
//
//   PVUI::itemUseView(PVUI::ownedItem(record));
//   PVUI::showItemPreview(award.id);
#pragma once

#include <cstdint>
#include <optional>

#include "engine/core/Base.h"

struct BagRecord;

namespace PVUI {

/// A piece of equipment as its panel shows it. The wash and the inlay window open with one, too.
struct EquipRecord {
  bool isHave = false;
  int wItemId = 0;
  std::int64_t guid = 0;
  int inlayCanCount = 0;                   // gem holes
  std::optional<pv::Point> position = {};  // default: a little above the middle of the screen
};

/// Any other item as its panel shows it. The gem composition window opens with one, too.
struct ItemRecord {
  bool isHave = false;
  int wItemId = 0;
  int count = 1;
  std::optional<pv::Point> position = {};
};

// The records of what the player owns.
EquipRecord ownedPiece(const BagRecord& record);
ItemRecord ownedItem(const BagRecord& record);

/// Which of its two main buttons the panel of an owned piece offers.
enum class EquipMode { none, wear, takeOff };

/// Shows the panel of a piece of equipment. An unknown item opens nothing.
void equipBtnClick(const EquipRecord& record, EquipMode mode = EquipMode::none);
/// The same for the record last given to `setEquipUpdataInfo`.
void equipBtnClick(EquipMode mode);
void setEquipUpdataInfo(const EquipRecord& record);

/// Shows the panel of any other item. An unknown item opens nothing.
void itemUseView(const ItemRecord& record);
/// Shows whichever panel fits the item, without actions.
void showItemPreview(int itemId);

/// Removes the panel that is shown.
void close();

/// Who wears and takes off: a knight, or 0 for the player.
void setKnightId(int id);
int getKnightId();

}  // namespace PVUI

// Where a cell shows its item; the item's tooltip offers buttons accordingly.
#pragma once

enum class ItemCellType {
  PLAYER_BACK_PACK = 1,
  PLAYER_ROLE_PACK,  // worn
  EQUIPMENT_EQUIP_PANEL,
  EQUIPMENT_CHAT_PANEL,  // a link in a chat line

  // Tooltips check for these, but no cell uses them.
  FASHION_ILLUSION,
  FASHION_UPGRADE_PERFECTED,
  FASHION_UPGRADE_SELECTED,
  MOUNT_EQUIP_PANEL,
};

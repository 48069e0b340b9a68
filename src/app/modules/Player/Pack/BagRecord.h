#pragma once

#include <cstdint>

#include "app/gamedefine/server/SystemParamDef.h"
#include "config/Items.h"

class ItemData;

/// One stack of the live bag, or one worn piece. Its gems and washed attributes are kept by guid in
/// `PackRoleCache`.
struct BagRecord {
  std::int64_t guid = 0;
  int wItemId = 0;
  int count = 0;
  int dura = 0, maxDura = 0;
  int inlayCanCount = 0;         // gem holes
  const ItemRow* row = nullptr;  // name, level, icon, color, bagType and the rest; never null in a cache

  Define::ETIMETYPE itemType() const { return static_cast<Define::ETIMETYPE>(row->itemType); }
  /// The item model of the stack, for cells and tooltips. The guid becomes the uid.
  ItemData toItemData() const;
  friend bool isSameEntry(const BagRecord& a, const BagRecord& b) { return a.guid == b.guid; }
};

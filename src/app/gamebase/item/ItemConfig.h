// Item rows by item code. A code is an item's id, but that of component equipment may also carry a look.
#pragma once

#include <optional>
#include <string>

#include "config/Items.h"

namespace ItemConfig {

/// Null for unknown codes. The row's `color` is the grade; cells and names use `quality()`.
const ItemRow* getInfoByCode(int code);
/// The item that stands for money or a resource, by its `EReward`.
std::optional<int> getMoneyItemCode(int rewardType);

}  // namespace ItemConfig

namespace ItemInfoUtil {

/// The path of the item's icon, or of the fallback icon.
std::string getIconURL(const ItemRow& itemInfo);

/// What the digits of a code say about component equipment. Read from the right, the second digit is the
/// star, the fifth the colour, the sixth and seventh the level.
struct CodedLook {
  int realCode = 0;  // the code with zeros in those places
  int level = 0, color = 0, star = 0;
};
CodedLook readLook(int code);
/// The look, if the code has no row of its own and its real code is that of component equipment.
std::optional<CodedLook> getMountRealItemCode(int code);

}  // namespace ItemInfoUtil

// Groups of items, by which tooltips, tabs and the use button tell items apart.
#pragma once

#include <optional>
#include <string_view>

struct ItemRow;

enum class ItemGroup {
#define GROUP(name) name,
#include "app/gamebase/item/ItemGroup.inc"
#undef GROUP
};

namespace ItemsUtil {

bool is(const ItemRow& row, ItemGroup group);
/// Finds a group by its name in the item table.
std::optional<ItemGroup> findGroup(std::string_view name);

}  // namespace ItemsUtil

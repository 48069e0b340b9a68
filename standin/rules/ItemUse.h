// Whether an item is of use to a role.
#pragma once

#include <string>

struct ItemRow;

namespace standin {

class Role;

/// What keeps the role from wearing or using it: a level, or that it has learned it already. Empty if nothing
/// does.
std::string obstacleTo(Role& role, const ItemRow& item);
/// Refuses the sale of an item with an obstacle: most pages name no levels.
void requireUse(Role& role, const ItemRow& item);

}  // namespace standin

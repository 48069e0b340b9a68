// A role's bags and the item stacks in them. To give or take items by id, see Trade.h.
#pragma once

#include <map>
#include <vector>

#include "Role.h"
#include "app/gamedefine/server/SystemParamDef.h"

struct ItemRow;

namespace standin {

using Stack = Protos::CommEquipData;

struct Bag {
  /// A piece of equipment is a stack of its own; other items stack up to this.
  static constexpr int MAX_STACK = 9999;

  std::vector<Stack> stacks;
  int extraCells = 0;  // beyond `minGridCnt` of the constants
  SAVED(Bag, stacks, extraCells);

  /// Null if there is no such stack.
  const Stack* find(std::int64_t guid) const;
  /// How many of the item there are in all stacks.
  std::int64_t count(int itemId) const;
};

const Bag& bagOf(Role& role, Define::EBagType type = Define::EBagType::ipBag);
int capacityOf(Role& role, Define::EBagType type = Define::EBagType::ipBag);
void addCells(Role& role, int cells, Define::EBagType type = Define::EBagType::ipBag);

/// The row of an item, bound or not. Refuses an unknown one.
const ItemRow& rowOf(std::int64_t itemId);
inline const ItemRow& rowOf(const Stack& stack) { return rowOf(stack.baseData.wItemId); }
/// A copy of a stack of the main bag. Refuses if it is not there.
Stack stackOf(Role& role, std::int64_t guid);
/// Remote calls name a stack by its guid as text; 0 for any other text.
std::int64_t toGuid(const std::string& uid);

/// A stack with a new guid that lies in no bag yet. Equipment of a high grade has empty gem holes and washed
/// attributes. Refuses an unknown item.
Stack newStack(World& world, int itemId, int count = 1);
/// Puts a stack into a free cell as it is, or replaces the one with its guid. Refuses if the bag is full.
void putStack(Role& role, const Stack& stack, Define::EBagType type = Define::EBagType::ipBag);
/// Removes a whole stack and returns it, for instance to be worn. Refuses if it is not there.
Stack removeStack(Role& role, std::int64_t guid, Define::EBagType type = Define::EBagType::ipBag);
/// Replaces the content, and tells the client of each stack that has gone, changed or come. Checks nothing.
void setStacks(Role& role, Define::EBagType type, std::vector<Stack> stacks);

}  // namespace standin

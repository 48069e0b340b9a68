/*
 * Keeps stacks in a vector that is searched linearly by guid.
 */
#include "app/gamebase/item/StackList.h"

#include <algorithm>

std::vector<StackList::Stack>::iterator StackList::find(std::int64_t guid) {
  return std::ranges::find(stacks_, guid, [](const Stack& stack) { return stack.baseData.guid; });
}

void StackList::put(const Stack& stack) {
  // Overwriting in place keeps the position; only an unknown guid is appended.
  if (const auto known = find(stack.baseData.guid); known != stacks_.end())
    *known = stack;
  else
    stacks_.push_back(stack);
}

bool StackList::remove(std::int64_t guid, int result, int moveType) {
  if (guid == 0 && result == 1 && moveType == 1) {
    clear();
    return true;
  }
  const auto stack = find(guid);
  if (stack == stacks_.end()) return false;
  stacks_.erase(stack);
  return true;
}

void StackList::setCount(std::int64_t guid, std::uint16_t count) {
  // An unknown guid is ignored. A count of 0 is stored too and leaves the stack in the list.
  if (const auto stack = find(guid); stack != stacks_.end()) stack->baseData.count = count;
}

#pragma once

#include <vector>

#include "schema/binary/comm.h"

/// The stacks of a small bag, in the order in which they first came.
class StackList {
 public:
  using Stack = Protos::CommEquipData;

  const std::vector<Stack>& all() const { return stacks_; }
  void clear() { stacks_.clear(); }
  /// A stack that comes again keeps its place.
  void put(const Stack& stack);
  /// False for an unknown stack. Guid 0 with result 1 and move type 1 removes all.
  bool remove(std::int64_t guid, int result = 0, int moveType = 0);
  void setCount(std::int64_t guid, std::uint16_t count);

 private:
  std::vector<Stack>::iterator find(std::int64_t guid);

  std::vector<Stack> stacks_;
};

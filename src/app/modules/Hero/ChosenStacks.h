#pragma once

#include <algorithm>
#include <vector>

#include "schema/binary/comm.h"

/// How much the player has chosen of each stack of the bag, in the order of the first choice.
class ChosenStacks {
 public:
  int count(std::int64_t guid) const {
    const auto entry = std::ranges::find(list_, guid, &Protos::CommConsumeData::guid);
    return entry == list_.end() ? 0 : entry->count;
  }

  /// Adds to the count of a stack, or takes from it. At 0 the stack leaves the list.
  void add(std::int64_t guid, int units) {
    auto entry = std::ranges::find(list_, guid, &Protos::CommConsumeData::guid);
    if (entry == list_.end()) entry = list_.insert(entry, {.guid = guid});
    entry->count = static_cast<std::uint16_t>(std::max(0, entry->count + units));
    if (entry->count == 0) list_.erase(entry);
  }

  void clear() { list_.clear(); }
  /// The choice as requests carry it.
  const std::vector<Protos::CommConsumeData>& list() const { return list_; }

 private:
  std::vector<Protos::CommConsumeData> list_;
};

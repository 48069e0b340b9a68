// Look-ups in lists whose levels, kinds or places count from 1.
#pragma once

#include <cstddef>
#include <iterator>
#include <vector>

namespace config {

/// Null beyond the ends of the list.
template <class Entry>
const Entry* entryAt(const std::vector<Entry>& list, std::ptrdiff_t number) {
  return number >= 1 && number <= std::ssize(list) ? &list[static_cast<std::size_t>(number - 1)] : nullptr;
}

/// A default value, such as 0, beyond the ends.
template <class Entry>
Entry valueAt(const std::vector<Entry>& list, std::ptrdiff_t number) {
  const Entry* entry = entryAt(list, number);
  return entry ? *entry : Entry{};
}

}  // namespace config

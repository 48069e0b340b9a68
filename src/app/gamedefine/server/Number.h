// Converts enums to the plain numbers of messages and tables, and compares the two.
#pragma once

#include <cstdint>
#include <type_traits>

namespace Define {

template <class Kind>
requires std::is_enum_v<Kind>
constexpr int number(Kind kind) { return static_cast<int>(kind); }

template <class Kind>
requires std::is_enum_v<Kind>
constexpr bool operator==(std::int64_t value, Kind kind) { return value == number(kind); }

}  // namespace Define

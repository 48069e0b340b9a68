// The rules of gems that no table holds.
#pragma once

namespace Gems {

inline constexpr int FOR_NEXT_LEVEL = 3;  // of one item, to compose the next
inline constexpr int LAST_RISING_LEVEL = 80, TOP_LEVEL = 100;
inline constexpr int MAX_HOLES = 4;

}  // namespace Gems

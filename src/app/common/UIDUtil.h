// Unique ids.
#pragma once

#include <cstdint>

namespace UIDUtil {

std::int64_t getUID();

}  // namespace UIDUtil

// Numbers that are given only once.
#pragma once

#include <cstdint>

namespace UIDUtil {

std::int64_t getUID();

}  // namespace UIDUtil

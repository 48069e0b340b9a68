// The operations of the remote interfaces by their numbers.
#pragma once

#include "engine/net/RecordType.h"

namespace RMIInfo {

/// Null for an unknown number.
const pv::Operation* find(int number);

}  // namespace RMIInfo

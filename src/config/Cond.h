#pragma once

#include <cstdint>

namespace config {
class Fields;
}

/// A requirement, as many tables have it.
struct Cond {
  int cond = 0;  // `ECondType`, unless the table says otherwise
  int id = 0;    // of an item, skill or companion
  std::int64_t value = 0;
};

void readFields(config::Fields& field, Cond& condition);

#pragma once

#include <cstdint>

namespace config {
class Fields;
}

/// A price or an award, as many tables have it.
struct Cost {
  int type = 0;  // `EAwardType`
  int id = 0;    // of an item, title or skill; 0 for money
  std::int64_t count = 0;

  bool operator==(const Cost&) const = default;
};

void readFields(config::Fields& field, Cost& cost);

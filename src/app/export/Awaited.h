#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "app/export/PimNetEngine.h"

/// Counts what was asked for until the server has dealt with it, or the line is lost. Until then the screen
/// is out of date, and what changes with the answer must not be sent, paid or saved by it. Equal requests
/// need none of this: see "Double taps" in docs/wire.md.
class Awaited {
 public:
  /// Call it right after sending.
  void add(std::int64_t amount = 1) {
    const auto request = std::make_shared<const std::int64_t>(amount);
    std::erase_if(underWay_, [](const auto& each) { return each.expired(); });
    underWay_.push_back(request);
    PimNetEngine::whenDealtWith([request] {});
  }
  std::int64_t total() const {
    std::int64_t sum = 0;
    for (const auto& each : underWay_)
      if (const auto amount = each.lock()) sum += *amount;
    return sum;
  }

 private:
  std::vector<std::weak_ptr<const std::int64_t>> underWay_;  // the waiting question holds them
};

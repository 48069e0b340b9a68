#pragma once

#include "app/export/PimNetEngine.h"
#include "engine/core/Owner.h"

/// Counts what a screen has asked for until the server has dealt with it. Until then the screen is out of
/// date, and what changes with the answer must not be sent, paid or saved by it. Equal requests need none of
/// this: see "Double taps" in docs/wire.md.
class Awaited {
 public:
  explicit Awaited(pv::Owner& screen) : screen_(screen) {}

  /// Call it right after sending.
  void add(std::int64_t amount = 1) {
    total_ += amount;
    PimNetEngine::whenDealtWith(screen_.owned([this, amount] { total_ -= amount; }));
  }
  std::int64_t total() const { return total_; }

 private:
  pv::Owner& screen_;
  std::int64_t total_ = 0;
};

#pragma once

#include <cstddef>
#include <functional>
#include <limits>
#include <utility>
#include <vector>

#include "engine/core/Clock.h"
#include "engine/core/Owner.h"

/// A rate limiter: it hands items to a function one at a time, at least an interval apart. The first is
/// played at once if the queue has been idle for that long.
template <class Item>
class QueuePlayer : private pv::Owner {
 public:
  struct Limits {
    double minTimeGap = 350;    // milliseconds
    std::size_t maxLength = 0;  // of waiting items, beyond which the oldest is dropped; 0: no limit
  };

  QueuePlayer(Limits limits, std::function<void(Item)> play) : limits_(limits), play_(std::move(play)) {}

  void pushData(Item item) {
    waiting_.push_back(std::move(item));
    if (limits_.maxLength > 0 && waiting_.size() > limits_.maxLength) waiting_.erase(waiting_.begin());
    if (timer_.isRunning()) return;
    timer_ = schedule([this] { playNext(); }, limits_.minTimeGap / 1000);
    if (pv::steadyMilliseconds() - prevDoTime_ >= limits_.minTimeGap) playNext();
  }

  void clear() {
    timer_.stop();
    waiting_.clear();
  }

 private:
  void playNext() {
    if (waiting_.empty()) return timer_.stop();
    Item item = std::move(waiting_.front());
    waiting_.erase(waiting_.begin());
    prevDoTime_ = pv::steadyMilliseconds();
    play_(std::move(item));
  }

  Limits limits_;
  std::function<void(Item)> play_;
  std::vector<Item> waiting_;  // not a deque, which would allocate for every entity on the map
  pv::Timer timer_;
  double prevDoTime_ = -std::numeric_limits<double>::infinity();
};

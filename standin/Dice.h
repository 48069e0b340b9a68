#pragma once

#include <cstdint>
#include <iterator>
#include <optional>

namespace standin {

/// The random numbers of all rules. In tests they are seeded, so every run is the same.
class Dice {
 public:
  explicit Dice(std::uint64_t seed) : state_(seed) {}

  /// A number from `least` to `most`, both included.
  int between(int least, int most);
  /// True with that probability.
  bool percent(double probability) { return next() * 100 < probability; }
  /// One element of a list that is not empty.
  template <class List>
  const auto& pick(const List& list) {
    return *std::next(std::begin(list), between(0, static_cast<int>(std::size(list)) - 1));
  }

  // For tests.

  void seed(std::uint64_t seed) { *this = Dice(seed); }
  /// Until the next `seed`, every `percent` above 0 succeeds and every `between` gives its least.
  void alwaysLow() { fixed_ = 0; }
  /// Until the next `seed`, every `percent` below 100 fails and every `between` gives its most.
  void alwaysHigh() { fixed_ = 1 - 1e-12; }

 private:
  /// A random number from 0 up to, but not including, 1.
  double next();

  std::uint64_t state_;
  std::optional<double> fixed_;
};

}  // namespace standin

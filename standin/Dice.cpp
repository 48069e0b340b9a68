#include "Dice.h"

#include "engine/core/Base.h"

namespace standin {

int Dice::between(int least, int most) {
  if (most < least) throw pv::Error("there is nothing to choose from");
  return static_cast<int>(least + static_cast<std::int64_t>(next() * (1.0 + most - least)));
}

double Dice::next() {
  if (fixed_) return *fixed_;
  // SplitMix64. The standard distributions give other numbers with each library.
  std::uint64_t bits = state_ += 0x9e3779b97f4a7c15;
  bits = (bits ^ (bits >> 30)) * 0xbf58476d1ce4e5b9;
  bits = (bits ^ (bits >> 27)) * 0x94d049bb133111eb;
  return static_cast<double>((bits ^ (bits >> 31)) >> 11) * 0x1p-53;
}

}  // namespace standin

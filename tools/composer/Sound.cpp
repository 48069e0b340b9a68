/*
 * Mixes mono samples into two ears, adds echoes, levels the result and writes it as 16-bit WAV.
 * `add` comes first, as `reverberate` makes its echoes from what is mixed in by then, and `finish`
 * comes after both because it scales by the highest sample it finds. Whether the sound loops
 * decides if a late sample wraps to the start, if the echoes run twice, and if the end fades.
 */
#include "composer/Sound.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>
#include <fstream>
#include <numbers>
#include <stdexcept>

namespace {

/// A delay line that feeds back its own, dampened output.
class Comb {
 public:
  explicit Comb(std::size_t delay) : line_(delay) {}

  float next(float in) {
    // `slot` still names the old place after `at_` moves on. It is read before it is written, so
    // `out` is what went in one whole delay ago.
    float& slot = line_[at_];
    at_ = (at_ + 1) % line_.size();
    const float out = slot;
    // Dampens highs more at each pass. The feedback of 0.8 stays below 1, so the echoes die away.
    damped_ += 0.55F * (out - damped_);
    slot = in + 0.8F * damped_;
    return out;
  }

 private:
  Samples line_;
  std::size_t at_ = 0;
  float damped_ = 0;
};

/// Smears echoes without colouring them.
class AllPass {
 public:
  explicit AllPass(std::size_t delay) : line_(delay) {}

  float next(float in) {
    float& slot = line_[at_];
    at_ = (at_ + 1) % line_.size();
    const float out = slot - 0.5F * in;
    slot = in + 0.5F * out;
    return out;
  }

 private:
  Samples line_;
  std::size_t at_ = 0;
};

/// One ear's echoes of `dry`. A loop is heard twice, so that the second round begins in the tail of the
/// first.
Samples echoes(const Samples& dry, std::size_t spread, bool loops) {
  // The delays differ so that the echoes don't fall together, and `spread` shifts them for one
  // ear, which makes the hall sound wide.
  std::array combs = {Comb(1557 + spread), Comb(1617 + spread), Comb(1491 + spread), Comb(1422 + spread)};
  std::array passes = {AllPass(225 + spread), AllPass(556 + spread)};
  Samples wet(dry.size());
  for (int round = loops ? 0 : 1; round < 2; ++round) {
    for (std::size_t i = 0; i < dry.size(); ++i) {
      float sum = 0;
      for (Comb& comb : combs) sum += comb.next(dry[i]) / 4;
      for (AllPass& pass : passes) sum = pass.next(sum);
      // In a loop the second round overwrites the first, while the filters keep what they hold.
      wet[i] = sum;
    }
  }
  return wet;
}

}  // namespace

// `right_` takes its length from `left_`, so `left_` must stay declared before it.
Sound::Sound(double seconds, bool loops)
    : left_(static_cast<std::size_t>(std::lround(seconds * RATE))), right_(left_.size()), loops_(loops) {}

void Sound::add(double time, std::span<const float> samples, double loudness, double pan) {
  // Runs from 0 to a quarter turn, so the squares of both factors add up to the same power at any
  // pan. The middle gives each ear about 0.71.
  const double angle = (pan + 1) * std::numbers::pi / 4;
  const auto left = static_cast<float>(loudness * std::cos(angle));
  const auto right = static_cast<float>(loudness * std::sin(angle));
  // A time before the start counts as 0.
  auto at = static_cast<std::size_t>(std::lround(std::max(0.0, time) * RATE));
  for (const float sample : samples) {
    if (at >= left_.size()) {
      if (!loops_) return;
      at %= left_.size();
    }
    left_[at] += left * sample;
    right_[at] += right * sample;
    ++at;
  }
}

void Sound::reverberate(double loudness) {
  // Both ears' echoes are made before anything is mixed in.
  const Samples left = echoes(left_, 0, loops_);
  const Samples right = echoes(right_, 23, loops_);
  for (std::size_t i = 0; i < left_.size(); ++i) {
    left_[i] += static_cast<float>(loudness) * left[i];
    right_[i] += static_cast<float>(loudness) * right[i];
  }
}

void Sound::finish(double peak) {
  constexpr double DRIVE = 1.6;  // rounds off the few highest waves, so that the rest can be louder
  // Not zero, so that silence can be divided by it. One value for both ears keeps their balance.
  float highest = 1e-9F;
  for (const Samples* ear : {&left_, &right_})
    for (const float sample : *ear) highest = std::max(highest, std::abs(sample));
  const std::size_t fade = std::min<std::size_t>(left_.size(), RATE / 20);
  for (Samples* ear : {&left_, &right_}) {
    // The highest sample lands on `peak`, and one half as high on about 72% of it.
    for (float& sample : *ear)
      sample = static_cast<float>(peak * std::tanh(DRIVE * sample / highest) / std::tanh(DRIVE));
    if (loops_) continue;
    // Counts back from the end: the last sample becomes 0, and the fade reaches 50 milliseconds
    // back, or over the whole of a shorter sound.
    for (std::size_t i = 0; i < fade; ++i)
      (*ear)[ear->size() - 1 - i] *= static_cast<float>(i) / static_cast<float>(fade);
  }
}

void Sound::writeWav(const std::string& path) const {
  std::ofstream file(path, std::ios::binary);
  // Writes the lowest byte first, as WAV wants it.
  const auto number = [&file](std::uint32_t value, int bytes) {
    for (int i = 0; i < bytes; ++i) file.put(static_cast<char>(value >> (8 * i)));
  };
  constexpr std::uint32_t CHANNELS = 2;
  constexpr std::uint32_t FRAME = CHANNELS * sizeof(std::int16_t);
  const auto size = static_cast<std::uint32_t>(left_.size()) * FRAME;
  file << "RIFF";
  // The size of what follows this field: 36 bytes of header, then the samples.
  number(36 + size, 4);
  file << "WAVEfmt ";
  number(16, 4);
  number(1, 2);  // plain samples
  number(CHANNELS, 2);
  number(RATE, 4);
  number(RATE * FRAME, 4);
  number(FRAME, 2);
  number(16, 2);
  file << "data";
  number(size, 4);
  // Left and right alternate. A negative value wraps in the cast, and its two low bytes are the
  // 16-bit form: -32767 gives 01 80.
  for (std::size_t i = 0; i < left_.size(); ++i) {
    for (const float sample : {left_[i], right_[i]})
      number(static_cast<std::uint32_t>(std::lround(std::clamp(sample, -1.0F, 1.0F) * 32767)), 2);
  }
  // The stream remembers a failed opening or write, so this one check covers them.
  if (!file.flush()) throw std::runtime_error("can't write " + path);
}

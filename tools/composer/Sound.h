#pragma once

#include <span>
#include <string>
#include <vector>

using Samples = std::vector<float>;

/// Stereo samples that notes are mixed into. In a loop, what rings on past the end is heard at the start.
class Sound {
 public:
  static constexpr int RATE = 44100;

  explicit Sound(double seconds, bool loops = false);

  /// Mixes in `samples` from `time` on. `pan` goes from -1, left, to 1, right.
  void add(double time, std::span<const float> samples, double loudness, double pan = 0);
  /// Adds the echoes of a wooden hall.
  void reverberate(double loudness);
  /// Evens out the loudness, scales to this peak, and fades the end of a sound that doesn't loop.
  void finish(double peak);
  void writeWav(const std::string& path) const;

 private:
  Samples left_, right_;
  bool loops_;
};

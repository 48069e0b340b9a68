/*
 * Computes notes and strokes sample by sample, as mono floats at `Sound::RATE`. The plucked string
 * comes from a delay line, the drum, wood block and gong from fading sines, the rustle from
 * filtered noise, and the flute from sines with breath noise mixed in. Nothing is shared between
 * calls: whatever needs noise makes its own, equally seeded generator, so the same arguments give
 * the same samples. A sample's index gives its time, and from that follow the envelopes that shape
 * loudness and pitch.
 */
#include "composer/Instruments.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <random>

namespace instruments {
namespace {

constexpr double TURN = 2 * std::numbers::pi;

/// Seeded, so that a sound is the same each time.
class Noise {
 public:
  float next() { return range_(random_); }

 private:
  std::minstd_rand random_{1};
  std::uniform_real_distribution<float> range_{-1, 1};
};

// The length is cut down to whole samples, and they start at zero.
Samples silence(double seconds) { return Samples(static_cast<std::size_t>(seconds * Sound::RATE)); }

double timeAt(std::size_t sample) { return static_cast<double>(sample) / Sound::RATE; }

}  // namespace

// Noise runs around a delay line as long as one wave, and loses its heights at every turn.
Samples string(double frequency, double seconds, double softness) {
  Samples note = silence(seconds);
  const double wave = Sound::RATE / frequency - 0.5;  // the filter delays by half a sample
  // At 293.66 Hz a wave is about 149.67 samples, so the line has 151. The loop reads 149 and 150
  // samples back, and both must still be there.
  Samples line(static_cast<std::size_t>(wave) + 2);
  Noise noise;
  float smooth = 0;
  for (float& sample : line) {
    // Softness 0 gives a factor of 1, which leaves the noise as it is. Softness 1 gives 0.15,
    // which takes most of the highs out.
    smooth += static_cast<float>(1 - 0.85 * softness) * (noise.next() - smooth);
    sample = smooth;
  }
  // Plucked at a seventh of its length, a string lacks each seventh overtone.
  const Samples plucked = line;
  const std::size_t point = std::max<std::size_t>(1, line.size() / 7);
  // Reads from the copy, since `line` changes during the loop.
  for (std::size_t i = 0; i < line.size(); ++i) line[i] -= plucked[(i + line.size() - point) % line.size()];

  const auto whole = static_cast<std::size_t>(wave);
  const auto rest = static_cast<float>(wave - static_cast<double>(whole));
  // The loss for one turn, set so that the turns of 2.2 + 500 / frequency seconds multiply to
  // 0.001. At 293.66 Hz that is about 3.9 seconds, 1146 turns and a factor near 0.994. Low notes
  // ring longer.
  const auto loss = static_cast<float>(std::pow(0.001, 1 / (frequency * (2.2 + 500 / frequency))));
  float last = 0;
  float offset = 0;
  for (std::size_t i = 0; i < note.size(); ++i) {
    // Adding the line's length keeps the unsigned subtractions below from going under zero.
    const std::size_t at = i + line.size();
    const float now =
        (1 - rest) * line[(at - whole) % line.size()] + rest * line[(at - whole - 1) % line.size()];
    // The mean of two neighbouring samples dampens high overtones more at each turn, so the note
    // grows duller as it rings.
    const float next = loss * 0.5F * (now + last);
    last = now;
    line[i % line.size()] = next;
    offset += 0.003F * (next - offset);  // a string swings around its rest
    // The last twentieth of a second fades to zero, so that the cut makes no click.
    note[i] = (next - offset) * static_cast<float>(std::min(1.0, (seconds - timeAt(i)) * 20));
  }
  return note;
}

Samples flute(double frequency, double seconds) {
  // The extra quarter second holds the fading end, which falls to about 1% in it.
  Samples note = silence(seconds + 0.25);
  Noise noise;
  double phase = 0;
  double breath = 0;
  double breathSpeed = 0;
  for (std::size_t i = 0; i < note.size(); ++i) {
    const double time = timeAt(i);
    const double vibrato = 0.006 * std::min(1.0, time / 0.8) * std::sin(TURN * 5.1 * time);
    const double slide = -0.02 * std::exp(-time * 28);
    // The phase is summed up because the pitch moves. Multiplying the time by the current pitch
    // would make the wave jump.
    phase += TURN * frequency * (1 + vibrato + slide) / Sound::RATE;
    // Noise that resonates at the note's pitch.
    const double pull = std::pow(TURN * frequency / Sound::RATE, 2);
    // A damped spring pushed by noise: `pull` sets the pitch it swings at, and the last term keeps
    // it from building up.
    breathSpeed += 0.02 * noise.next() - pull * breath - 0.03 * breathSpeed;
    breath += breathSpeed;
    const double tone = std::sin(phase) + 0.34 * std::sin(2 * phase) + 0.14 * std::sin(3 * phase) +
                        0.04 * std::sin(4 * phase);
    const double rise = 1 - std::exp(-time * 22);
    const double fall = time < seconds ? 1 : std::exp(-(time - seconds) * 18);
    const double swell = 0.85 + 0.15 * std::sin(std::numbers::pi * std::min(1.0, time / seconds));
    note[i] = static_cast<float>(0.45 * rise * fall * swell * (tone + 0.25 * breath));
  }
  return note;
}

Samples drum(double frequency, double seconds) {
  Samples stroke = silence(seconds);
  Noise noise;
  double phase = 0;
  float dull = 0;
  for (std::size_t i = 0; i < stroke.size(); ++i) {
    const double time = timeAt(i);
    // Starts at 2.2 times the frequency: a drum of 82 Hz begins near 180 and is at about 85 after
    // a tenth of a second.
    phase += TURN * frequency * (1 + 1.2 * std::exp(-time * 35)) / Sound::RATE;
    dull += 0.12F * (noise.next() - dull);
    // The tone fades in proportion to `seconds`, to below 1% at the end. The noise of the hit is
    // down to a tenth after 0.05 seconds, whatever the length.
    stroke[i] = static_cast<float>(std::sin(phase) * std::exp(-time * 9 / seconds * 0.6) +
                                   2.2 * dull * std::exp(-time * 45));
  }
  return stroke;
}

Samples woodBlock(double frequency) {
  Samples stroke = silence(0.16);
  for (std::size_t i = 0; i < stroke.size(); ++i) {
    const double time = timeAt(i);
    // Rises within 0.4 milliseconds, since a sudden start would click. The higher partial dies
    // sooner than the lower.
    stroke[i] = static_cast<float>(std::min(1.0, time * 2500) *
                                   (std::sin(TURN * frequency * time) * std::exp(-time * 55) +
                                    0.5 * std::sin(TURN * frequency * 2.41 * time) * std::exp(-time * 90)));
  }
  return stroke;
}

Samples gong(double frequency, double seconds) {
  Samples stroke = silence(seconds);
  // Close pairs beat against each other: at 150 Hz, 1 and 1.007 throb about once a second.
  constexpr double OVERTONES[] = {1, 1.007, 1.48, 2.02, 2.53, 2.54, 3.41, 4.27, 5.12};
  for (std::size_t i = 0; i < stroke.size(); ++i) {
    const double time = timeAt(i);
    double sum = 0;
    // Higher overtones are quieter, swell up more slowly and die sooner. Each starts at a phase of
    // its own, so their peaks don't line up.
    for (const double overtone : OVERTONES)
      sum += std::sin(TURN * frequency * overtone * time + overtone) / (1 + overtone) *
             (1 - std::exp(-time * 60 / overtone)) * std::exp(-time * (0.8 + overtone) / seconds * 2.2);
    stroke[i] = static_cast<float>(0.7 * sum);
  }
  return stroke;
}

Samples rustle(double seconds, double brightness) {
  Samples puff = silence(seconds);
  Noise noise;
  float low = 0;
  float lower = 0;
  for (std::size_t i = 0; i < puff.size(); ++i) {
    low += static_cast<float>(brightness) * (noise.next() - low);
    // The slower filter follows the faster, and their difference is a band of noise without its
    // lowest part.
    lower += static_cast<float>(brightness / 4) * (low - lower);
    const double part = timeAt(i) / seconds;
    // Rises over the first eighth, then falls as a square to zero at the end.
    puff[i] = static_cast<float>((low - lower) * 2 * std::min(1.0, part * 8) * std::pow(1 - part, 2));
  }
  return puff;
}

}  // namespace instruments

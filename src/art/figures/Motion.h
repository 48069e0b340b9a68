// Keyframe animation of poses.
#pragma once

#include <bit>
#include <map>
#include <vector>

#include "art/figures/Space.h"

namespace pv::figures {

enum class Mood { Calm, Fierce, Pained, Asleep };

/// A short flash of light that goes with a blow.
struct Flash {
  enum Form { Arc, Streak, Ring, Star, Forms };
  double time;
  Form form;
  /// Its middle, and how far it reaches in two directions. An arc comes from `across` and ends beyond
  /// `ahead`.
  Vec at, ahead, across;
  bool golden = false;
};

/// A `Pose` is a struct of doubles only. Each is interpolated smoothly between the keys and never overshoots,
/// so a foot that has the same place in two keys stays there. The last key ends the motion; when it equals
/// the first, the motion loops smoothly.
template <class Pose>
class Motion {
 public:
  struct Key {
    double time;
    Pose pose;
    Mood mood = Mood::Calm;  // until the next key
  };
  enum Kind { Once, Loop };

  Motion(Kind kind, const std::vector<Key>& keys, std::vector<Flash> flashes = {})
      : kind_(kind), flashes_(std::move(flashes)) {
    for (const auto& [time, pose, mood] : keys)
      knots_.push_back({time, std::bit_cast<Values>(pose), {}, mood});
    const std::size_t last = knots_.size() - 1;
    for (std::size_t i = 1; i < last; ++i) knots_[i].speeds = speedsBetween(i - 1, i);
    if (kind == Loop) knots_[0].speeds = knots_[last].speeds = speedsBetween(last - 1, 0);
  }

  double length() const { return knots_.back().time; }
  const std::vector<Flash>& flashes() const { return flashes_; }
  Mood mood(double time) const { return knots_[step(within(time))].mood; }

  /// `time` may lie before the start or after the end.
  Pose at(double time) const {
    time = within(time);
    const Knot &from = knots_[step(time)], &to = (&from)[1];
    const double span = to.time - from.time, t = (time - from.time) / span, rest = 1 - t;
    Values values;
    for (std::size_t i = 0; i < values.size(); ++i) {
      values[i] = from.values[i] + (to.values[i] - from.values[i]) * t * t * (3 - 2 * t) +
                  (from.speeds[i] * rest - to.speeds[i] * t) * t * rest * span;
    }
    return std::bit_cast<Pose>(values);
  }

  /// A wave between -1 and 1. Its frequency is rounded to whole cycles in the motion, so that it loops.
  double wave(double time, double perSecond, double lateBy = 0) const {
    const double waves = std::max(std::round(length() * perSecond), 1.0);
    return std::sin(2 * std::numbers::pi * (waves * time / length() - lateBy));
  }

 private:
  using Values = std::array<double, sizeof(Pose) / sizeof(double)>;
  struct Knot {
    double time;
    Values values, speeds;
    Mood mood;
  };

  double within(double time) const {
    return kind_ == Loop ? time - std::floor(time / length()) * length() : std::clamp(time, 0.0, length());
  }
  /// The index of the knot that begins the segment containing `time`.
  std::size_t step(double time) const {
    std::size_t i = 0;
    while (i + 2 < knots_.size() && knots_[i + 1].time <= time) ++i;
    return i;
  }
  Values speedsBetween(std::size_t stepBefore, std::size_t stepAfter) const {
    Values speeds;
    for (std::size_t i = 0; i < speeds.size(); ++i) {
      const auto speed = [&](std::size_t k) {
        return (knots_[k + 1].values[i] - knots_[k].values[i]) / (knots_[k + 1].time - knots_[k].time);
      };
      const double in = speed(stepBefore), out = speed(stepAfter);
      speeds[i] = in * out > 0 ? 2 * in * out / (in + out) : 0;
    }
    return speeds;
  }

  Kind kind_;
  std::vector<Knot> knots_;
  std::vector<Flash> flashes_;
};

/// The motions of a figure, by the names of the animations. "attack" also serves for "attack1" to "attack5"
/// where those are missing, and so does "skill_attack".
template <class Pose>
using Motions = std::map<std::string, Motion<Pose>>;

}  // namespace pv::figures

/*
 * Computes easing curves, directly or as closures that hold their parameter.
 */
#include "engine/scene/Ease.h"

#include <cmath>
#include <numbers>

namespace pv::Ease {

// The formula gives 2^-10 at 0, hence the exact value there.
double expoIn(double t) { return t <= 0 ? 0 : std::exp2(10 * (t - 1)); }
double expoOut(double t) { return t >= 1 ? 1 : 1 - std::exp2(-10 * t); }
double expoInOut(double t) { return t < 0.5 ? expoIn(2 * t) / 2 : (1 + expoOut(2 * t - 1)) / 2; }
double sineOut(double t) { return std::sin(t * std::numbers::pi / 2); }

double backOut(double t) {
  constexpr double over = 1.70158;  // shoots a tenth over
  const double left = t - 1;
  return 1 + left * left * ((over + 1) * left + over);
}

Curve elasticIn(double period) {
  // Mirrors elasticOut in time and value: at 0.2 it gives 1 - out(0.8).
  return [out = elasticOut(period)](double t) { return 1 - out(1 - t); };
}

Curve elasticOut(double period) {
  // Written as a negation to catch NaN too.
  if (!(period > 0)) period = 0.3;
  return [period](double t) {
    // The oscillation has not quite died out at 1, so the ends are fixed.
    if (t <= 0 || t >= 1) return t <= 0 ? 0.0 : 1.0;
    return 1 + std::exp2(-10 * t) * std::sin((t / period - 0.25) * 2 * std::numbers::pi);
  };
}

Curve easeIn(double rate) {
  return [rate](double t) { return std::pow(t, rate); };
}

}  // namespace pv::Ease

// Curves for actions: from 0 to 1 while the time goes from 0 to 1. Some overshoot.
#pragma once

#include <functional>

namespace pv::Ease {

using Curve = std::function<double(double)>;

double expoIn(double t);
double expoOut(double t);
double expoInOut(double t);
double sineOut(double t);
double backOut(double t);
/// Oscillates with the given period.
Curve elasticIn(double period = 0.3);
Curve elasticOut(double period = 0.3);
/// t to the power of `rate`: above 1 it starts slowly.
Curve easeIn(double rate);

}  // namespace pv::Ease

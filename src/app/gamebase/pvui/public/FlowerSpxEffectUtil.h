// Effects of flowers over the whole screen.
#pragma once

#include "engine/core/Base.h"

namespace FlowerSpxEffectUtil {

struct Params {
  double scale = 1;
  double x = 0, y = 0;  // on the screen; the lower edge of the effect stands there
};
/// Plays the effect once.
void play(int effectId, const Params& params);

}  // namespace FlowerSpxEffectUtil

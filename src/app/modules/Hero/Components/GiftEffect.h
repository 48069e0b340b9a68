#pragma once

#include "engine/layout/EffectNode.h"

/// The steps of the effects of a new friendliness level, by the numbers of their files.
enum class GiftEffect { sparks = 1, flight, ripple, blossom, bloom, streak };

struct GiftEffectParams {
  pv::Point position;
  double scale = 1, rotation = 0;
  pv::OwnedCallback<> onEnd = {};  // after one play, which also removes it; without one it loops
};

/// Adds the effect to `parent` and starts it. `onEnd` is also called if `parent` goes first.
std::shared_ptr<pv::EffectNode> playGiftEffect(pv::Node& parent, GiftEffect step,
                                               const GiftEffectParams& params);

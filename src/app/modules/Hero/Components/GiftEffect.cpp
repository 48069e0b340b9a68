/*
 * Loads the layout numbered after the step, places it under the parent and starts it, either for
 * one play with an end callback or looping.
 */
#include "app/modules/Hero/Components/GiftEffect.h"

#include "app/common/StringUtil.h"

std::shared_ptr<pv::EffectNode> playGiftEffect(pv::Node& parent, GiftEffect step,
                                               const GiftEffectParams& params) {
  const int number = static_cast<int>(step);
  const auto effect = pv::make<pv::EffectNode>(formatText("0_UIEdit/animation/give_gift_%d.layout", number));
  effect->setName("give_gift_" + std::to_string(number));
  effect->setPosition(params.position);
  effect->setScale(params.scale);
  effect->setRotation(params.rotation);
  if (params.onEnd) {
    effect->removeAtEnd();
    effect->setEndCallBack(params.onEnd);
  } else {
    // Here 0 means no limit, since an effect without onEnd loops.
    effect->setMaxLoop(0);
  }
  parent.addChild(effect);
  effect->startEffect();
  return effect;
}

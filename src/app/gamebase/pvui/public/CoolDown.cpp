/*
 * Makes a radial ring, either still or running between two percentages over a set time. The
 * animated ring is a still one with an `Ending` that keeps the time and an update function that
 * reads it.
 */
#include "app/gamebase/pvui/public/CoolDown.h"

#include "app/gamedefine/client/UIType.h"
#include "app/managers/ResManager.h"

using namespace pv;

namespace UIPublic {

std::shared_ptr<ProgressTimer> newCircleCoolDownBar(const CoolDownParams& params) {
  auto bar = make<ProgressTimer>();
  if (params.source.empty())
    bar->setSource(ResManager::getUIRes(UIType::BUTTON, "default_normal"));
  else if (params.isFrame)
    bar->setSpriteFrame(params.source);
  else
    bar->setSource(params.source);
  bar->setOpacity(params.opacity * 255);
  bar->setColor(params.color);
  bar->setReverseDirection(params.reverseDir);
  bar->setPercentage(params.percentage);
  bar->setPosition(params.x, params.y);
  return bar;
}

std::shared_ptr<ProgressTimer> newCircleCoolDownEffect(const CoolDownParams& params) {
  auto effect = newCircleCoolDownBar(params);
  const auto ending = Ending::watch(effect, params.duration, [&bar = *effect, params](Ending::Cause cause) {
    // Updates stop before the final percentage is set, so that no later frame overwrites it. This
    // happens for every cause, not just when time is over.
    bar.setUpdate({});
    bar.setPercentage(params.toPercentage);
    params.callBackFunc(cause);
  });
  // The ring stores this function, so capturing a shared pointer to the ring would keep it alive
  // through itself. From 100 to 0 in 5 seconds, 2 seconds passed give 60.
  effect->setUpdate([&bar = *effect, ending, params](double) {
    if (const auto clock = ending.lock(); clock && params.duration > 0)
      bar.setPercentage(
          std::lerp(params.fromPercentage, params.toPercentage, clock->passed() / params.duration));
  });
  return effect;
}

}  // namespace UIPublic

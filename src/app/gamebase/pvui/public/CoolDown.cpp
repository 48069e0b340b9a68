#include "app/gamebase/pvui/public/CoolDown.h"

#include "app/gamedefine/client/UIType.h"
#include "app/managers/ResManager.h"
#include "engine/scene/Action.h"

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
  const auto show = [bar = effect.get()](double percent) { bar->setPercentage(percent); };
  effect->runAction(
      Act::sequence({Act::value(params.duration, params.fromPercentage, params.toPercentage, show),
                     Act::call(params.callBackFunc)}));
  return effect;
}

}  // namespace UIPublic

/*
 * Plays a numbered sprite effect once on the effect layer.
 */
#include "app/gamebase/pvui/public/FlowerSpxEffectUtil.h"

#include "app/gamebase/pvui/basic/SpxSprite.h"
#include "app/managers/LayerManager.h"

void FlowerSpxEffectUtil::play(int effectId, const Params& params) {
  const auto sprite = PVUI::newSpxSprite({.x = params.x,
                                          .y = params.y,
                                          .src = formatText("Model/Flower/%d.sprite", effectId),
                                          .scale = params.scale,
                                          .repeatCount = 1});
  // The first frame event removes the sprite. The handler uses the sprite it is passed, as
  // capturing an owning pointer would make the sprite hold itself.
  sprite->addFrameEventHandler(
      [](pv::SPXSprite& ended, const std::string&, int) { ended.removeFromParent(); });
  LayerManager::add2EffectLayer(sprite);
}

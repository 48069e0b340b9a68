/*
 * Creates frame animations that can flash white and stop after a number of plays. The placeholder
 * for missing animations is shared by all sprites, so changing it here affects others too.
 */
#include "app/gamebase/pvui/basic/SpxSprite.h"

#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"

using namespace pv;

namespace PVUI {

void SpxSprite::setSource(const std::string& src, const std::string& byDefault) {
  if (byDefault.empty())
    TextureManager::getDefaultSPXSprite();
  else
    TextureManager::setDefaultSPXSprite(byDefault);
  setSource(src);
}

void SpxSprite::setShaderWhiteRate(double rate) {
  whiteRate_ = std::clamp(rate, 0.0, 1.0);
  // Applies the new rate at once if the flash is on; otherwise it is only remembered.
  setShaderWhiteEnabled(white_);
}

void SpxSprite::setShaderWhiteEnabled(bool on) {
  white_ = on;
  setWhite(on ? whiteRate_ : 0);
}

std::shared_ptr<SpxSprite> newSpxSprite(const SpxSpriteParams& params) {
  if (params.resetDefaultResource) TextureManager::getDefaultSPXSprite();
  auto sprite =
      make<SpxSprite>(params.src.empty() ? ResManager::getRes(ResType::PUBLIC, "spx_egg") : params.src);
  sprite->setPosition(params.x, params.y);
  sprite->setScale(params.scale);
  if (!params.action.text().empty()) sprite->setAction(params.action);
  for (const auto& handler : params.onEnterFrame)
    sprite->addFrameEventHandler(handler.callback, handler.action, handler.frame);
  if (params.repeatCount > 0) {
    sprite->addFrameEventHandler([left = params.repeatCount, end = params.endCallback](
                                     SPXSprite& self, const std::string&, int frame) mutable {
      // A count of 3 goes 2, 1, 0, and the third end stops the animation. Below 0 nothing more
      // happens, so `end` isn't repeated.
      if (--left != 0) return;
      self.gotoAndStop(frame);
      end();
    });
  }
  return sprite;
}

}  // namespace PVUI

/*
 * Turns a range of numbered pictures into a sprite and an action that swaps its texture. One
 * function hands out both without starting them; the other builds on it, starts the action once,
 * several times or endlessly, and arranges the closing callback.
 */
#include "app/gamebase/pvui/other/FrameAnimation.h"

#include "engine/draw/SheetCache.h"
#include "engine/scene/Ending.h"
#include "engine/widgets/Skin.h"

using namespace pv;

namespace UIPublic {

AnimationObj createAnimationObj(const AnimationParams& params) {
  if (params.frameName.empty() || !params.endIndex) return {};
  if (!params.pListName.empty()) SheetCache::load(params.pListName);
  std::vector<TexturePtr> frames;
  // An end index below the first one still gives one frame, so `show(0)` has a picture.
  for (int i = params.beginIndex; i <= std::max(params.beginIndex, *params.endIndex); ++i)
    frames.push_back(Skin::frame(formatText(params.frameName, i)).texture);
  for (const auto& frame : frames) frame->prefetch();

  const auto sprite = make<Sprite>();
  // The action will run on this sprite, so a strong pointer here would let the two keep each other
  // alive.
  const auto show = [weak = std::weak_ptr(sprite), frames](int index) {
    if (const auto shown = weak.lock()) shown->setTexture(frames[static_cast<std::size_t>(index)]);
  };
  show(0);
  const int count = static_cast<int>(frames.size());
  return {sprite,
          Act::sequence({Act::frames(params.dTime * count, count, show), Act::call([show] { show(0); })})};
}

std::shared_ptr<Sprite> createOneAnimation(const AnimationParams& params) {
  const auto [sprite, play] = createAnimationObj(params);
  if (!sprite) return nullptr;
  const bool endless = params.loopCount <= 0;
  sprite->runAction(endless ? Act::repeatForever(play) : Act::repeat(play, params.loopCount));
  if (endless || !params.callfunc) return sprite;
  // The watched time covers all rounds: eight frames of 0.1 seconds, played three times, make 2.4
  // seconds.
  Ending::watch(sprite, play->duration() * params.loopCount,
                [played = sprite.get(), call = params.callfunc, remove = params.isRemoveSelf](Ending::Cause) {
                  call();
                  if (remove) played->removeFromParent();
                });
  return sprite;
}

}  // namespace UIPublic

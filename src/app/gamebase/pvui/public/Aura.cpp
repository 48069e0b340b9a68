/*
 * Builds looping decorations from a resource path, choosing the kind of node by the path's
 * extension. An aura wraps that node in a parent which carries the model's scale, so the pulse of
 * a picture works on a scale of its own.
 */
#include "app/gamebase/pvui/public/Aura.h"

#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamebase/pvui/basic/SpxSprite.h"
#include "app/gamebase/pvui/extends/Particle.h"
#include "config/Models.h"
#include "engine/scene/Action.h"

using namespace pv;

namespace UIPublic {

Node::Ptr newEndlessEffect(const std::string& src, const std::string& action) {
  if (src.ends_with(".sprite"))
    return PVUI::newSpxSprite({.src = src, .action = action, .resetDefaultResource = true});
  if (src.ends_with(".effect")) {
    auto effect = PVUI::newParticleEmitter({.src = src});
    effect->setMaxLoop(0);
    effect->startEffect();
    return effect;
  }
  auto picture = PVUI::newSprite({.src = src});
  // The factors 0.9 and 1 / 0.9 cancel out, so each round ends at the scale it began with and the
  // picture doesn't drift in size.
  picture->runAction(Act::repeatForever(Act::sequence({Act::scaleBy(1.5, 0.9), Act::scaleBy(1.5, 1 / 0.9)})));
  return picture;
}

Node::Ptr newAura(const Model& model) {
  auto aura = make<Node>();
  aura->setScale(model.uiScale);
  aura->addChild(newEndlessEffect(model.src, model.action));
  return aura;
}

}  // namespace UIPublic

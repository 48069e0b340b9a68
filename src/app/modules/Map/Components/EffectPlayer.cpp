/*
 * Turns one row of effect data into a node that shows the effect, has itself attached and goes
 * away when the effect is over. play() picks the entity, loads the view, arms the removal, rotates
 * and then hands the node over by an event. Loading comes first, since the removal depends on the
 * view and its kind; scaling comes before turning, which may mirror the scale. A body hidden for
 * the effect is shown again in cleanedUp().
 */
#include "app/modules/Map/Components/EffectPlayer.h"

#include "app/gamebase/map/MapUtil.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamebase/pvui/basic/SpxSprite.h"
#include "app/gamebase/pvui/extends/Particle.h"
#include "app/modules/Map/EntityData/EntityData.h"
#include "app/modules/Map/EntityData/EntityWorld.h"
#include "app/modules/Map/MapEvents.h"
#include "config/Models.h"
#include "engine/layout/EffectNode.h"

using namespace pv;

namespace MapDefines {

/// The direction from the attacker to the target in degrees, counter-clockwise.
static double directionOf(const EntityData& attacker, const EntityData* target) {
  // Two entities on one point have no direction between them, so the attacker's face decides, as
  // it does without a target.
  if (!target || MapUtil::isEqualPoint(attacker.getPixelPos(), target->getPixelPos()))
    return ModelUtil::getAngleByFace(attacker.getFace());
  return MapUtil::getAngleBy2Pos(attacker.getPixelPos(), target->getPixelPos());
}

void EffectPlayer::setSource(const std::string& src) {
  if (view_ && src == src_) return;
  removeNode(view_);
  src_ = src;
  if (src.ends_with(".sprite")) {
    type_ = FileType::SPX;
    view_ = PVUI::newSpxSprite({.src = src});
  } else if (src.ends_with(".effect")) {
    type_ = FileType::EFFECT;
    const auto effect = PVUI::newParticleEmitter({.src = src});
    effect->startEffect();
    view_ = effect;
  } else {
    type_ = FileType::IMAGE;
    view_ = PVUI::newSprite({.anchorPoint = Point{0.5, 0.5}, .src = src});
  }
  addChild(view_);
}

void EffectPlayer::play(const Model& modelInfo, EntityData& attacker, EntityData* target,
                        std::optional<double> fixedAngle) {
  EntityData* entity = modelInfo.target == 0 ? &attacker : target;
  if (!entity) return;
  setSource(modelInfo.src);
  setScale(modelInfo.scale);
  removeAtEnd(modelInfo, attacker.getIsKing());
  if (modelInfo.adjustDir > 0) turn(modelInfo, fixedAngle.value_or(directionOf(attacker, target)));
  place(modelInfo, *entity);

  // An effect that nobody has taken never ends, and would hide the body for good.
  if (modelInfo.hideBody && getParent()) {
    hidden_ = entity->weak_from_this();
    entity->setBodyVisible(false);
  }
  if (modelInfo.blinkTarget && target) target->dispatchEvent(EventType::MAP_ENTITY_HIGHLIGHT_EFFECT);
  if (modelInfo.shakeScreen && attacker.getIsKing())
    EventDispatcher::dispatchEvent(EventType::MAP_SHAKE_GROUND, {.time = 0.1, .ratio = 1.1});
}

void EffectPlayer::removeAtEnd(const Model& modelInfo, bool shakesGround) {
  const int repeatCount = modelInfo.repeatCount;
  if (type_ == FileType::SPX) {
    auto& sprite = static_cast<SPXSprite&>(*view_);
    sprite.setAction(modelInfo.action);
    // Counts the events down: 3 repeats remove the node at the third event, while 0 or 1 remove it
    // at the first.
    sprite.addFrameEventHandler([this, left = repeatCount](SPXSprite&, const std::string&, int) mutable {
      if (--left <= 0) removeFromParent();
    });
  } else if (type_ == FileType::EFFECT) {
    auto& effect = static_cast<EffectNode&>(*view_);
    effect.setMaxLoop(repeatCount);
    effect.setEndCallBack(owned([this] { removeFromParent(); }));
    if (!shakesGround) return;
    // Copies of the callback share the last strength. Rounded to four places, 0.12341 and 0.12344
    // are both 0.1234, so the second sends no event.
    effect.setShakeCallBack([last = std::make_shared<double>(0)](double strength) {
      strength = std::round(strength * 10000) / 10000;
      if (std::exchange(*last, strength) != strength)
        EventDispatcher::dispatchEvent(EventType::MAP_SHAKE_GROUND_BY_STRENGTH, {.strength = strength});
    });
  } else {
    // A picture has no end of its own, so a repeat counts as half a second: 3 of them last 1.5
    // seconds.
    scheduleOnce(0.5 * repeatCount, [this] { removeFromParent(); });
  }
}

void EffectPlayer::turn(const Model& modelInfo, double direction) {
  // For an effect on the target with `adjustDir` 1 the offset is 90, so a direction of 30 gives
  // 60; with `adjustDir` 2 it is 270, which gives 240.
  const int offset = (modelInfo.target == 0 ? -90 : 90) + (modelInfo.adjustDir == 2 ? 180 : 0);
  const int rotation = ModelUtil::formatAngle(offset - direction);
  if (!modelInfo.knifeLight) return setRotation(rotation);
  // A blade's light is drawn at two angles only.
  if (rotation > 180) setScaleX(-getScaleX());
  // A rotation of 60 becomes 45 without mirroring; 200 has been mirrored above and becomes -280.
  setRotation(rotation > 90 && rotation < 270 ? -280 : 45);
}

void EffectPlayer::place(const Model& modelInfo, EntityData& entity) {
  const auto layer = static_cast<MapLayers>(modelInfo.addPlace);
  if (layer == MapLayers::ENTITY_FRONT || layer == MapLayers::ENTITY_BACK) {
    return entity.dispatchEvent(EventType::MAP_ADD_NODE_TO_ENTITY,
                                {.node = shared_from_this(), .pointKey = modelInfo.hitPlace, .layer = layer});
  }
  Point position = entity.getPixelPos().point();
  // The custom point is an offset from the entity's position; an empty `hitPlace` leaves the
  // effect at that position.
  if (!modelInfo.hitPlace.empty())
    position = position + EntityWorld::get().getEntityCustomPoint(entity.getUniqueKey(), modelInfo.hitPlace);
  setPosition(position);
  EventDispatcher::dispatchEvent(EventType::MAP_ADD_NODE_TO_MAP,
                                 {.node = shared_from_this(), .layer = layer});
}

/// Shows the hidden body again, also when the effect is removed early, with its map or its entity.
void EffectPlayer::cleanedUp() {
  // The exchange empties the pointer, so a second call does nothing. The lock fails if the entity
  // has gone before its effect.
  if (const auto entity = std::exchange(hidden_, {}).lock()) entity->setBodyVisible(true);
}

}  // namespace MapDefines

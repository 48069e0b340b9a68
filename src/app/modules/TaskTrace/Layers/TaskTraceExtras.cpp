/*
 * Builds three independent things: a progress bar, a sweeping light and a lookup of a dungeon
 * boss's name. The bar clips a full picture with a mask that setProgress stretches. The light
 * drives itself by a scheduled step, while an event shows and hides it.
 */
#include "app/modules/TaskTrace/Layers/TaskTraceExtras.h"

#include "app/gamebase/mvc/OnStage.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamebase/queries/CopySweepQueries.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"
#include "app/modules/TaskTrace/TaskTraceEvents.h"
#include "config/Monsters.h"
#include "engine/nodes/ClippingNode.h"

namespace {

constexpr double LIGHT_END = 700, LIGHT_FADES_FROM = 220;

void restart(pv::Node& light) {
  light.setPositionX(0);
  light.setOpacity(255);
}

void step(pv::Node& light) {
  if (light.getPositionX() >= LIGHT_END) restart(light);
  double x = light.getPositionX();
  // Up to 220 the light gains 6 a step, then 5 while losing 20 of opacity. From 222 the 255 are
  // gone after 13 steps, near 287; the way on to 700 is a dark pause.
  if (x > LIGHT_FADES_FROM) {
    light.setOpacity(std::max(0.0, light.getOpacity() - 20.0));
    x -= 1;
  }
  light.setPositionX(x + 6);
}

}  // namespace

void TaskTraceProgressBar::build() {
  const auto picture = [](const char* name) {
    return PVUI::newSprite({.x = 4,
                            .y = 20,
                            .anchorPoint = PVUI::POINT_LEFT_CENTER,
                            .src = ResManager::getRes(ResType::TASK_TRACE, name)});
  };
  const auto background = picture("progress_bg");
  addChild(background);
  mask_ = PVUI::newSprite({.x = 4,
                           .y = 20,
                           .width = background->getContentSize().width,
                           .height = 20,
                           .anchorPoint = PVUI::POINT_LEFT_CENTER,
                           .src = "Loading/mask.png"});
  // The given width has already scaled the mask, so setProgress multiplies by this: at a full
  // scale of 2, half is 1.
  fullScale_ = mask_->getScaleX();
  const auto filling = pv::make<pv::ClippingNode>(mask_);
  filling->addChild(picture("progress_fg"));
  addChild(filling);
}

void TaskTraceProgressBar::setProgress(double fraction) {
  mask_->setScaleX(fraction * fullScale_ + 0.0001);  // never 0, which has no inverse
}

pv::Node::Ptr newTaskTraceLight() {
  const auto sprite = PVUI::newSprite({.y = 12,
                                       .height = 94,
                                       .anchorPoint = PVUI::POINT_RIGHT_BOTTOM,
                                       .src = ResManager::getRes(ResType::PUBLIC, "effect_lightning")});
  sprite->setFlippedX(true);  // the bright end leads
  // A plain pointer, since a shared one held by the node's own timer would keep the node alive.
  pv::Node* const light = sprite.get();
  light->schedule([light] { step(*light); }, 0);
  OnStage::listen(*light, EventType::TASK_TRACE_MAIN_EFFECT,
                  [light](const EventType::TaskTraceMainEffect& effect) {
                    // A repeated show must not throw a running light back to its start.
                    if (effect.show && !light->isVisible()) restart(*light);
                    light->setVisible(effect.show);
                  });
  return sprite;
}

std::string getDungeonBossName(int code) {
  const MonsterRow* boss =
      monstersReader::getMonstersConfig(featureQueries<CopySweepQueries>().getTargetBoss(code));
  return boss ? boss->name : "";
}

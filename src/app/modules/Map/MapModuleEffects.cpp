// The effects of `MapModule` that act on whole layers: the ground shake, the zoom and the progress bar.
#include "app/gamebase/map/ConstVars.h"
#include "app/gamebase/map/SceneInfo.h"
#include "app/gamebase/map/TmxTileMap.h"
#include "app/modules/Map/Components/DragonProgressBar.h"
#include "app/modules/Map/MapCache.h"
#include "app/modules/Map/MapCamera.h"
#include "app/modules/Map/MapModule.h"
#include "engine/scene/Action.h"
#include "engine/scene/Scene.h"

using namespace MapDefines;
using namespace pv;

namespace {

constexpr double SWING_TIME = 0.1;  // seconds for the way down and up
constexpr double MAX_SHAKE_TIME = 60;
constexpr double ZOOM_STEPS_PER_SECOND = 60;
constexpr double PROGRESS_BAR_OFFSET_Y = -120;  // from the middle of the screen

}  // namespace

/// A shake may not pull an edge of the map into the screen. Where the camera already looks beyond an edge,
/// the resting height counts as that bound, so that the layers can always return to it.
double MapModule::formatAvailableY(double y) const {
  const SceneInfo* scene = Cache::mapCache().getCurSceneInfo();
  if (!scene) return 0;
  const Node& map = *getRealView();
  const double lowest = map.convertToNodeSpace({0, winSize().height - scene->getRealHeight()}).y;
  const double highest = map.convertToNodeSpace({0, 0}).y;
  return std::clamp(y, std::min(lowest, 0.0), std::max(highest, 0.0));
}

void MapModule::shakeGround(const EventType::MapShakeGround& shake) {
  if (isShaking_ || !tileMapLayer_) return;
  isShaking_ = true;
  runShakeAction(*tileMapLayer_, shake);
  runShakeAction(*entityLayer_, {shake.time, shake.ratio * 0.5, shake.easing});
}

void MapModule::runShakeAction(Node& layer, const EventType::MapShakeGround& shake) {
  const Point home = layer.getPosition();
  const auto moveTo = [&](double seconds, double offset) {
    return Act::moveTo(seconds, {home.x, formatAvailableY(home.y + offset * shake.ratio)});
  };
  std::vector<Action::Ptr> moves;
  for (int swing = 1; swing < std::floor(std::min(shake.time, MAX_SHAKE_TIME) / SWING_TIME); ++swing)
    moves.insert(moves.end(), {moveTo(SWING_TIME / 2, -45), moveTo(SWING_TIME / 2, 45)});
  moves.insert(moves.end(), {moveTo(0.04, -30), moveTo(0.03, 15), moveTo(0.03, -15)});

  const Action::Ptr shaking = Act::sequence(std::move(moves));
  const auto settle = [this, &layer, home] {
    layer.setPosition(home);
    isShaking_ = false;
  };
  layer.runAction(
      Act::sequence({shake.easing ? Act::ease(shaking, shake.easing) : shaking, Act::call(settle)}));
}

void MapModule::shakeGroundByStrength(double strength) {
  if (isShaking_ || !tileMapLayer_) return;
  const double y = formatAvailableY(ConstVars::SHAKE_DIS_BASE * strength);
  tileMapLayer_->setPositionY(y);
  entityLayer_->setPositionY(y);
}

void MapModule::stopShakeGround() {
  if (!std::exchange(isShaking_, false)) return;
  tileMapLayer_->stopAllActions();
  entityLayer_->stopAllActions();
}

void MapModule::showDragonProgressBar(const EventType::MapShowDragonProgressBar& event) {
  if (!dragonProgressBar_) {
    dragonProgressBar_ = make<DragonProgressBar>(event.width);
    dragonProgressBar_->setPosition(winSize().width / 2, winSize().height / 2 + PROGRESS_BAR_OFFSET_Y);
    uiLayer_->addChild(dragonProgressBar_);
  }
  dragonProgressBar_->setVisible(true);
  dragonProgressBar_->run(event.duration, event.onComplete, event.descSrc, event.onUpdate);
}

void MapModule::hideDragonProgressBar() {
  if (!dragonProgressBar_) return;
  dragonProgressBar_->stop();
  dragonProgressBar_->setVisible(false);
}

void MapModule::mapZoom(const EventType::MapZoom& zoom) {
  scaleTimer_.stop();
  const double difference = zoom.scale - getRealView()->getScale();
  if (difference == 0 || !(zoom.scale > 0)) return;
  const double steps = std::max(1.0, zoom.duration / 1000 * ZOOM_STEPS_PER_SECOND);
  scaleTimer_ = schedule(
      [this, target = zoom.scale, step = difference / steps, stepsLeft = steps,
       isInstant = steps == 1]() mutable {
        // A duration that is no whole number of steps ends a little past the target.
        if (--stepsLeft <= 0) scaleTimer_.stop();
        const double reached = target - step * stepsLeft;
        const double scale = reached > 0 ? reached : target;
        getRealView()->setScale(scale);
        Cache::mapCache().setMapScale(scale);
        if (isInstant)
          MapCamera::updateCameraTargetPos(MapCamera::getCameraFocusPos(), MapCamera::Arrival::atOnce);
        updateCameraPosition();
      },
      0);
}

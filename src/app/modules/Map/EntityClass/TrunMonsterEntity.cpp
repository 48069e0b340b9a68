/*
 * Adapts a moving map view to a turn-based fight: it enlarges the figure, keeps the headwear
 * within a band of heights and adds displays for hits, death and a countdown. The headwear is left
 * out while the body is drawn and has a drawing call of its own, so a complete picture takes both.
 */
#include "app/modules/Map/EntityClass/TrunMonsterEntity.h"

#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/Map/Components/Headwear/HeadwearFighter.h"
#include "app/modules/Map/EntityData/MoveableEntityData.h"
#include "config/Models.h"
#include "config/Monsters.h"
#include "engine/nodes/ProgressTimer.h"
#include "engine/scene/Action.h"

using namespace pv;

namespace MapDefines {

constexpr int COUNTDOWN_Z = 200;
// Small monsters carry their life bar as high as people, or it would lie on that of a neighbour.
constexpr double LOWEST_HEADWEAR = 180, HIGHEST_HEADWEAR = 240;
constexpr double CLOSE_UP = 1.3;  // figures are drawn to the scale of the map

TrunMonsterEntity::TrunMonsterEntity(std::int64_t modelId, ModelFaces face)
    : MoveableEntity(modelId), leastHeadwear_(LOWEST_HEADWEAR) {
  hasShadow_ = false;
  currentFaceTo_ = ModelUtil::faceValueToModelFace(face).face;  // so that no other skeleton is built
}

void TrunMonsterEntity::_showData() {
  MoveableEntity::_showData();
  wearLooks();  // only the record of a cloned player has any
  const MonsterRow* row = monstersReader::getMonstersConfig(moveableData().getData()->actorId);
  // The row's `modelScale` is a percentage: 150 on a model of scale 1 gives 1.3 * 1 * 1.5 = 1.95.
  // Without a row the factor is 1.
  const double scale = CLOSE_UP * getModel().scale * (row ? row->modelScale / 100.0 : 1);
  changeModelScale(scale);
  setShadowScale(scale);
  resetHeadwearPos();
}

void TrunMonsterEntity::_onExitScene() {
  MoveableEntity::_onExitScene();
  // The tick uses this view and its ring, so the countdown ends when the view leaves the stage.
  downTimer_.stop();
}

std::shared_ptr<HeadwearBase> TrunMonsterEntity::_initHeadwear() {
  // Reads the facing that the constructor stored. The casts to `HeadwearFighter` in this class
  // rely on the type made here.
  return make<HeadwearFighter>(currentFaceTo_ == ModelSkeleton::SKL_FACE_TO_FRONT_FIGHT);
}

void TrunMonsterEntity::_updateProperty(const EventType::MapUpdateEntityProperty& change) {
  MoveableEntity::_updateProperty(change);
  if (change.property == EntityProperty(Define::PropertyIndex::P_HP))
    static_cast<HeadwearFighter&>(*headwear_).showLifeNumber();
}

void TrunMonsterEntity::drawHeadwear(Canvas& canvas, const DrawState& layer) const {
  if (isVisible()) headwear_->visit(canvas, stateFor(layer));
}

void TrunMonsterEntity::drawBranch(Canvas& canvas, const DrawState& own) {
  // Hides the headwear just for the base class's drawing, then restores the earlier state, so that
  // one hidden on purpose stays hidden.
  const bool isShown = headwear_->isVisible();
  headwear_->setVisible(false);
  MoveableEntity::drawBranch(canvas, own);
  headwear_->setVisible(isShown);
}

void TrunMonsterEntity::addCaption(const Ptr& caption) { headwear_->addChild(caption); }

void TrunMonsterEntity::hideLifeNumber() { static_cast<HeadwearFighter&>(*headwear_).hideLifeNumber(); }

void TrunMonsterEntity::resetHeadwearPos() {
  // A height of 120 gives 180 by default, and 300 gives 240. `std::clamp` needs its lower bound
  // not to exceed the upper, so `raiseHeadwear` must be given at most 240.
  headwear_->setPositionY(std::clamp(modelSize_.height, leastHeadwear_, HIGHEST_HEADWEAR));
}

void TrunMonsterEntity::raiseHeadwear(double height) {
  leastHeadwear_ = height;
  resetHeadwearPos();
}

void TrunMonsterEntity::showHurtRetreat(Point offset) {
  // Both moves are relative and cancel out, so the fighter ends where it stood.
  runAction(Act::sequence({Act::delay(0.1), Act::moveBy(0.05, offset), Act::moveBy(0.2, offset * -1)}));
}

void TrunMonsterEntity::showDieFadeOut(std::function<void()> onEnd) {
  // Three flickers of 0.2 seconds and the fade of 0.2 put `onEnd` 0.8 seconds after the call.
  const auto flicker = Act::sequence({Act::fadeTo(0.1, 120), Act::fadeTo(0.1, 240)});
  runAction(Act::sequence({Act::repeat(flicker, 3), Act::fadeOut(0.2), Act::call([onEnd = std::move(onEnd)] {
                             if (onEnd) onEnd();
                           })}));
}

void TrunMonsterEntity::setShowTime(int seconds) {
  if (!downTimeProgress_) {
    downTimeProgress_ = make<ProgressTimer>(ResDefine::COMMON_PROGRESS_ROUND);
    downTimeProgress_->setName("countdown");
    downTimeProgress_->setPositionY(modelSize_.height);
    addChild(downTimeProgress_, COUNTDOWN_Z);
  }
  downTimeProgress_->setPercentage(100);
  // Stops a running countdown first, or two would set the same ring. For zero or fewer seconds the
  // ring just stays full.
  downTimer_.stop();
  if (seconds > 0)
    downTimer_ = countDown(seconds, [this, seconds](std::int64_t left) {
      downTimeProgress_->setPercentage(100.0 * static_cast<double>(left) / seconds);
    });
}

}  // namespace MapDefines

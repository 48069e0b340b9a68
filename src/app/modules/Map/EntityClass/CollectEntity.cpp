/*
 * Shows a gatherable object with two headwears: one at the foot for the countdown ring, one at the
 * top for the name. Showing the data loads the model first, since scale, shadow and name height
 * are taken from it.
 */
#include "app/modules/Map/EntityClass/CollectEntity.h"

#include "app/modules/Map/Components/Headwear/HeadwearCollect.h"
#include "app/modules/Map/EntityData/CollectEntityData.h"
#include "config/Models.h"
#include "config/Monsters.h"

using namespace pv;

namespace MapDefines {

/// The width of a model whose shadow has scale 1.
constexpr double FULL_SHADOW_WIDTH = 225;

std::shared_ptr<HeadwearBase> CollectEntity::_initHeadwear() { return make<HeadwearCollect>(); }

HeadwearBase& CollectEntity::nameHeadwear() const { return *nameHead_; }

void CollectEntity::_onInit() {
  nameHead_ = make<HeadwearCollect>();
  addChild(nameHead_, HEADWEAR_Z);
}

void CollectEntity::_showData() {
  SpxEntity::_showData();
  const auto& data = dynamic_cast<const CollectEntityData&>(*entityData_);
  changeModel(0);  // to that of the data
  const MonsterRow* row = monstersReader::getMonstersConfig(data.getEntityId());
  // The row holds a percentage: model scale 0.8 with 150 gives 1.2.
  changeModelScale(getModel().scale * (row ? row->modelScale / 100.0 : 1));
  setShadow(!row || row->hasShadow);
  // A width of 450 gives scale 2.
  setShadowScale(modelSize_.width / FULL_SHADOW_WIDTH);
  resetHeadwearPos();
}

void CollectEntity::updateNameHandler() { nameHead_->setName(entityData_->getName()); }

void CollectEntity::resetHeadwearPos() {
  headwear_->setPositionY(0);
  // With height 0 the name keeps its last place.
  if (modelSize_.height != 0) nameHead_->setPositionY(modelSize_.height);
}

void CollectEntity::updateSchedule(double seconds) {
  auto& ring = static_cast<HeadwearCollect&>(*headwear_);
  // Zero is still passed on to the ring, but does not make it visible.
  if (seconds > 0) ring.setLifeBarVisible(true);
  ring.updateSchedule(seconds, seconds);
}

}  // namespace MapDefines

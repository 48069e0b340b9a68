/*
 * Gives a pet the picture of a boss model by swapping the source file of the view that its base
 * class has built. Both the first showing and later changes of the model id end in showBossModel,
 * which keeps the old picture if the new model is of another kind.
 */
#include "app/modules/Map/EntityClass/PetEntity.h"

#include "app/common/ModelUrls.h"
#include "app/modules/Map/Components/Headwear/HeadwearBase.h"
#include "app/modules/Map/EntityData/MoveableEntityData.h"
#include "app/modules/Map/MapEvents.h"
#include "app/modules/Setting/SettingCache.h"
#include "config/Scenes.h"

namespace MapDefines {

void PetEntity::_showData() {
  MoveableEntity::_showData();
  showBossModel(entityData_->getModelId());
  headwear_->setNameShielded(Cache::settingCache().server.hidePlayerInfo);
}

void PetEntity::_updateProperty(const EventType::MapUpdateEntityProperty& change) {
  MoveableEntity::_updateProperty(change);
  if (change.property != EntityProperty(Proto::Public::EEntityAttribute::EAttributeModelId)) return;
  // A value of another type, or an id of 0, leaves the present look alone.
  const auto* modelId = std::get_if<std::int64_t>(&change.value);
  if (modelId && *modelId != 0) showBossModel(*modelId);
}

void PetEntity::showBossModel(std::int64_t modelId) {
  const Model& model = ModelUrls::getBossModelInfo(modelId);
  if (model.kind == modelType_) setSource(model.src);  // the file of another kind could not be shown
}

void PetEntity::_showFootRingView() {
  const SceneRow* scene = scenesReader::getSceneConfig(entityData_->getPixelPos().mapId);
  // Without a ring, or outside a pet dungeon, the base class places it as usual.
  if (!footRingView_ || !scene || !scene->petCopy) return MoveableEntity::_showFootRingView();
  EventDispatcher::dispatchEvent(EventType::PET_COPY_ADD_NODE_TO_MAP, {footRingView_, MapLayers::GROUND});
}

}  // namespace MapDefines

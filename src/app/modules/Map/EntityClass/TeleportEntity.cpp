/*
 * Fills a teleport's view from its data: the teleport's row places the headwear, and the model's
 * row supplies the animation. The body starts as an empty node, because the pictures are chosen
 * only when `_showData` runs.
 */
#include "app/modules/Map/EntityClass/TeleportEntity.h"

#include "app/gamebase/pvui/other/FrameAnimation.h"
#include "app/modules/Map/Components/Headwear/HeadwearTelept.h"
#include "app/modules/Map/EntityData/TeleportEntityData.h"
#include "config/Models.h"

using namespace pv;

namespace MapDefines {

Node::Ptr TeleportEntity::_initViewPlayer(std::int64_t) { return make<Node>(); }

std::shared_ptr<HeadwearBase> TeleportEntity::_initHeadwear() { return make<HeadwearTelept>(); }

void TeleportEntity::_showData() {
  BaseEntity::_showData();
  const auto& data = dynamic_cast<const TeleportEntityData&>(*entityData_);
  if (const TeleportRow* row = scenesReader::findTelpetortInfo(data.getEntityId()))
    headwear_->setPosition(row->titlePosX, row->titlePosY);

  // Comes before the checks, so that a repeated call does not stack animations and a model without
  // frames leaves no old one behind.
  removeNode(mainView_);
  const Model* model = modelResReader::getModelConfig(data.getModelId());
  if (!model || model->frameCount == 0) return;
  mainView_ = UIPublic::createOneAnimation(
      {.pListName = model->src, .frameName = model->frameName, .endIndex = model->frameCount});
  if (!mainView_) return;
  mainView_->setScale(model->scale);
  bodyContainer_->addChild(mainView_);
}

}  // namespace MapDefines

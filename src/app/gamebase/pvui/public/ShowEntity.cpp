#include "app/gamebase/pvui/public/ShowEntity.h"

#include "app/gamebase/pvui/basic/TouchLayer.h"
#include "config/Models.h"
#include "engine/nodes/SkeletonAnimation.h"

namespace UIPublic {

std::shared_ptr<ShowEntity> newShowEntity(const ShowEntityParams& params) {
  const auto entity = pv::make<ShowEntity>();
  entity->setPosition(params.x, params.y);
  entity->setCascadeOpacityEnabled(true);
  if (!params.isNotTouch) entity->addChild(PVUI::newTouchLayer({.x = -150, .width = 300, .height = 480}));
  entity->modelId_ = params.modelId;
  entity->face_ = params.face;
  const auto files = modelResReader::getModelFileName(params.modelId, params.face);
  if (files.skeleton.empty()) return entity;
  entity->skeleton_ = pv::make<pv::SkeletonAnimation>(files.skeleton, files.sheet);
  entity->skeleton_->setScale(params.scale);
  entity->skeleton_->setAnimation(0, "idle", true);
  entity->addChild(entity->skeleton_);
  return entity;
}

void ShowEntity::changeSkin(const ModelSkeleton::Attachment& part, int index) {
  if (!skeleton_) return;
  const auto file = modelResReader::getModelChangeFile(modelId_, face_, part.name, index);
  if (!file.empty()) skeleton_->changeAllAttachment(file, part.key);
}

}  // namespace UIPublic

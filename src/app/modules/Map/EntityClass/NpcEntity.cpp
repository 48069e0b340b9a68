/*
 * Combines an NPC's entity data with its table row to size, turn and label its model. Showing the
 * data or changing the model leads to updateEntity, which redoes facing, scale, shadow, quest icon
 * and action in one pass, while a change of name or level only refreshes the label. The flashes of
 * appearing and vanishing are siblings of this node under its parent, so hiding or fading the NPC
 * does not touch them.
 */
#include "app/modules/Map/EntityClass/NpcEntity.h"

#include "app/gamebase/pvui/other/FrameAnimation.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/gamedefine/server/SystemParamDef.h"
#include "app/modules/Map/Components/Headwear/HeadwearNpc.h"
#include "app/modules/Map/EntityData/NpcEntityData.h"
#include "app/modules/Quest/QuestCache.h"
#include "config/Models.h"

using namespace pv;
using namespace ModelSkeleton;

namespace MapDefines {

std::shared_ptr<HeadwearBase> NpcEntity::_initHeadwear() { return make<HeadwearNpc>(); }

HeadwearNpc& NpcEntity::npcHeadwear() const { return static_cast<HeadwearNpc&>(*headwear_); }

// Data of another type, or none, gives id 0, and callers of findRow must cope with a null row.
int NpcEntity::getNpcId() const {
  const auto* npc = dynamic_cast<const NpcEntityData*>(entityData_.get());
  return npc ? npc->getNpcId() : 0;
}

const NpcRow* NpcEntity::findRow() const { return scenesReader::findNpcInfo(getNpcId()); }

bool NpcEntity::isFightNPC() const {
  const NpcRow* row = findRow();
  return row && row->hasType(Define::NPC_TYPE_FIGHT);
}

void NpcEntity::setTaskStatus(Define::QuestState state) { npcHeadwear().setTaskStatus(state); }

void NpcEntity::_showData() {
  SpxEntity::_showData();
  updateEntity();
}

// The flash hangs on the parent, so it would stay on the map if it were not removed here.
void NpcEntity::_onExitScene() {
  SpxEntity::_onExitScene();
  removeNode(bornEffect_);
}

void NpcEntity::updateNameHandler() { npcHeadwear().setName(entityData_->getName(), isFightNPC()); }

void NpcEntity::_updateProperty(const EventType::MapUpdateEntityProperty& change) {
  SpxEntity::_updateProperty(change);
  if (change.property == EntityProperty(Define::ENTITY_NAME) ||
      change.property == EntityProperty(Define::PropCreature::P_LEVEL))
    updateNameHandler();
}

// The model

void NpcEntity::changeModel(std::int64_t modelId) {
  SpxEntity::changeModel(modelId);
  if (entityData_) updateEntity();
}

// The scale is the model's own times the percentage in the row: 1.2 with a row of 150 gives 1.8,
// and without a row it stays 1.2. Facing comes before scaling because changeModelScale measures
// the current skeleton. setShadow may build a new sprite at the model's own scale, so
// setShadowScale has to follow it.
void NpcEntity::updateEntity() {
  const NpcRow* row = findRow();
  const double scale = getModel().scale * (row ? row->modelScale / 100.0 : 1);
  changeFaceModel(entityData_->getFace());
  changeModelScale(scale);
  setShadow(!row || row->hasShadow);
  setShadowScale(scale);
  setTaskStatus(Cache::questCache().getNPCQuestState(getNpcId()));
  // The new facing may be a skeleton built just now, which plays nothing until an action is set.
  if (modelType_ == MODEL_RES_SKELETON)
    setActionName(ModelUtil::getStatusNameByStatus(modelStatus_, modelType_));
}

void NpcEntity::changeFaceModel(ModelFaces face) {
  if (!hasSkeleton(SKL_FACE_TO_REAR)) return;
  const auto [slot, mirrored] = ModelUtil::faceValueToModelFace(face);
  // setSkeletonModelVisible hides all the models when asked for a slot that has no files, hence
  // the check first.
  if (hasSkeleton(slot))
    setSkeletonModelVisible(slot, mirrored);
  else
    setSkeletonModelVisible(SKL_FACE_TO_SIDE_WALK, /*mirrored=*/false);
}

// Coming and going

Node::Ptr NpcEntity::playFlash(double frameTime) {
  if (!getParent()) return nullptr;
  const auto [flash, animation] =
      UIPublic::createAnimationObj({.pListName = ResDefine::ANIMATION_BORN_EFFECT_PLIST,
                                    .frameName = ResDefine::ANIMATION_BORN_EFFECT_FRAME,
                                    .endIndex = ResDefine::ANIMATION_BORN_EFFECT_COUNT,
                                    .dTime = frameTime});
  flash->setName("npcFlash");
  flash->setAnchorPoint(PVUI::POINT_CENTER_BOTTOM);
  flash->setPosition(getPosition());
  flash->runAction(Act::sequence({animation, Act::removeSelf()}));
  getParent()->addChild(flash, getLocalZOrder());
  return flash;
}

void NpcEntity::playBornEffect() {
  removeNode(bornEffect_);
  bornEffect_ = playFlash(0.05);
  if (!bornEffect_) return;
  setVisible(false);
  // Visibility is read from the data when the delay ends, so a change made in the meantime counts.
  scheduleOnce(0.2, [this] { setVisible(!entityData_ || entityData_->getVisible()); });
}

void NpcEntity::playDestroyEffect() {
  playFlash(0.1);
  runAction(Act::sequence({Act::fadeOut(0.4), Act::removeSelf()}));
}

}  // namespace MapDefines

/*
 * Builds and maintains the model of an entity, which is a frame animation, a single picture or a
 * set of skeletons, one for each facing. createViewPlayer picks the kind from the table of models,
 * and changeModel throws the old view away and runs it again. Measured sizes flow through
 * updateSize to the headwear and the touch areas. Skeletons are built when a facing is first
 * needed, so scale, pause and skins are stored as well as applied, and later ones start out like
 * those already there.
 */
#include "app/modules/Map/EntityClass/SpxEntity.h"

#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamebase/pvui/basic/SpxSprite.h"
#include "app/gamebase/pvui/basic/TouchLayer.h"
#include "app/gamebase/pvui/other/FrameAnimation.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/globalvar/Settings.h"
#include "app/modules/Map/Components/Headwear/HeadwearBase.h"
#include "app/modules/Map/EntityData/EntityData.h"
#include "app/modules/Map/MapEvents.h"
#include "config/Models.h"
#include "engine/core/Log.h"
#include "engine/nodes/DrawNode.h"
#include "engine/nodes/SkeletonAnimation.h"

using namespace pv;
using namespace ModelSkeleton;

namespace MapDefines {
namespace {

constexpr int DEFAULT_MODEL = 410001;
constexpr double TOUCH_SIDE = 90;
constexpr Point FEET{0.5, 0};

// Relies on the fight slots coming after the peaceful ones in the enum.
bool isFightStance(Face slot) { return slot >= SKL_FACE_TO_FRONT_FIGHT; }

Node::Ptr newGridCross() {
  constexpr Color red{255, 0, 0};
  auto cross = make<DrawNode>();
  cross->drawLine({-10, 0}, {10, 0}, red);
  cross->drawLine({0, -10}, {0, 10}, red);
  return cross;
}

}  // namespace

void SpxEntity::build() {
  BaseEntity::build();
  if (hasShadow_) showShadow();
  if (settings().SHOW_MAP_GRID) addChild(newGridCross(), 999);
}

std::shared_ptr<HeadwearBase> SpxEntity::_initHeadwear() { return make<HeadwearBase>(); }

void SpxEntity::_addListeners() {
  BaseEntity::_addListeners();
  listen(dataBus(), EventType::MAP_UPDATE_ENTITY_PROPERTY, &SpxEntity::_updateProperty);
}

void SpxEntity::_updateProperty(const EventType::MapUpdateEntityProperty& change) {
  const auto* modelId = std::get_if<std::int64_t>(&change.value);
  if (modelId && change.property == EntityProperty(Define::PropActor::P_CHANGE_MODEL)) changeModel(*modelId);
}

Rect SpxEntity::getDrawBounds() const {
  // The model with room for a long name, the lines above it, and the reach of a blow.
  const double side = modelSize_.width / 2 + 160;
  return {-side, -80, 2 * side, modelSize_.height + 320};
}

// The model

const Model& SpxEntity::getModel() const {
  // An unknown id falls back to the default model, so callers can use the result without a check;
  // only a table without that default throws.
  const Model* model = modelResReader::getModelConfig(modelId_);
  if (!model) model = modelResReader::getModelConfig(DEFAULT_MODEL);
  if (!model) throw Error("the table of models lacks the default NPC");
  return *model;
}

Node::Ptr SpxEntity::_initViewPlayer(std::int64_t modelId) { return createViewPlayer(modelId); }

Node::Ptr SpxEntity::createViewPlayer(std::int64_t modelId) {
  // Must come first, because getModel reads modelId_.
  modelId_ = modelId;
  const Model& model = getModel();
  // Id 0 is not reported, though it too may end up as the default model.
  if (modelId != 0 && !modelResReader::getModelConfig(modelId))
    Log::line("unknown model " + std::to_string(modelId));
  modelType_ = static_cast<ModelRes>(model.kind);
  // Pictures start at scale 1, whatever the table says.
  modelScale_ = modelType_ == MODEL_RES_IMAGE ? 1 : model.scale;

  auto container = make<Node>();
  container->setCascadeOpacityEnabled(true);
  container->setCascadeColorEnabled(true);
  container->setOpacity(modelOpacity_);
  if (modelType_ == MODEL_RES_FRAME)
    createFrameModel(*container);
  else if (modelType_ == MODEL_RES_IMAGE)
    createImageModel(*container);
  else
    createSkeletonModels(*container);
  return container;
}

void SpxEntity::createFrameModel(Node& container) {
  const Model& model = getModel();
  // A model without a frame count, or one whose animation could not be made, is loaded as a sprite
  // file below.
  if (model.frameCount > 0) {
    mainView_ = UIPublic::createOneAnimation(
        {.pListName = model.src, .frameName = model.frameName, .endIndex = model.frameCount});
    if (mainView_) mainView_->setAnchorPoint(FEET);
  }
  // A ".sprite" file knows its own frames and foot point.
  if (!mainView_) mainView_ = PVUI::newSpxSprite({.src = model.src, .action = model.action});
  mainView_->setScale(modelScale_);
  container.addChild(mainView_);
  updateSize(mainView_->getContentSize());
}

// The picture brings its own touch layer, which reports taps directly and does not depend on
// takesTaps. updateSize comes last because it fits that layer to the picture.
void SpxEntity::createImageModel(Node& container) {
  imageView_ = PVUI::newSprite({.anchorPoint = FEET, .src = modelResReader::getPicture(modelId_)});
  const auto onTouch = [this](Point, PVUI::LayerTouch phase) {
    if (phase == PVUI::LayerTouch::Ended) reportTap();
  };
  imageTouchNode_ = PVUI::newTouchLayer({.onTouch = onTouch});
  container.addChild(imageView_);
  container.addChild(imageTouchNode_);
  updateSize(imageView_->getContentSize());
}

void SpxEntity::createSkeletonModels(Node& container) {
  constexpr Face slots[] = {SKL_FACE_TO_FRONT, SKL_FACE_TO_REAR, SKL_FACE_TO_SIDE_WALK,
                            SKL_FACE_TO_FRONT_FIGHT, SKL_FACE_TO_REAR_FIGHT};
  // The facing of the previous model is kept if this one has it; otherwise the first slot with
  // files is used. A model with none stays an empty container of size 0.
  if (!hasSkeleton(currentFaceTo_)) {
    const auto first = std::ranges::find_if(slots, [this](Face slot) { return hasSkeleton(slot); });
    if (first == std::end(slots)) return updateSize({});
    currentFaceTo_ = *first;
  }
  // The other facings are built when they are needed.
  createSkeleton(currentFaceTo_);
  container.addChild(models_[currentFaceTo_]);
  // Measures the skeleton, so it has to be built and current by now.
  changeModelScale(modelScale_);
}

bool SpxEntity::hasSkeleton(Face slot) const {
  // True for a slot that is loaded or merely has a file in the table. The id comes from getModel,
  // so an unknown model is answered with the default one's files.
  return models_[slot] || !modelResReader::getModelFileName(getModel().id, slot).skeleton.empty();
}

void SpxEntity::createSkeleton(Face slot) {
  const auto files = modelResReader::getModelFileName(getModel().id, slot);
  const auto model = make<SkeletonAnimation>(files.skeleton, files.sheet);
  model->setScale(modelScale_);
  model->setPaused(modelPaused_);
  // Skins put on earlier were applied only to the skeletons that existed then.
  for (const auto& [part, index] : skins_) model->changeAllAttachment(skinFile(slot, part, index), part.key);

  const auto onEnd = [this](SkeletonAnimation& ended, const std::string& action) {
    // The callback is copied first, so it stays alive even if it replaces actionEndCallBack_ while
    // running.
    if (const auto callback = actionEndCallBack_) callback(*this, ended, action);
  };
  if (isFightStance(slot))
    model->onComplete(onEnd);
  else
    model->onEnd(onEnd);
  models_[slot] = model;
}

// Handles one slot per call, so the loading is spread over several calls. The counter also moves
// past slots without files, and stops after the side view until changeModel or changeSkin sets it
// back to 0.
void SpxEntity::prefetchNextFacing() {
  if (prefetchedFacings_ > SKL_FACE_TO_SIDE_WALK || isFightStance(currentFaceTo_)) return;
  const auto slot = static_cast<Face>(prefetchedFacings_++);
  if (!hasSkeleton(slot)) return;
  if (!models_[slot]) createSkeleton(slot);
  models_[slot]->prefetch();
}

void SpxEntity::changeModel(std::int64_t modelId) {
  // Id 0 stands for the model of the entity data, and does nothing if that one is already shown.
  // Another id rebuilds the view even when it is the present one.
  if (modelId == 0) {
    if (!entityData_ || entityData_->getModelId() == modelId_) return;
    modelId = entityData_->getModelId();
  }
  removeNode(mainView_);
  viewPlayer_->removeFromParent();
  // These must be empty before createViewPlayer runs, because measuring and fitting the touch
  // areas choose their path by which view exists.
  imageView_ = nullptr;
  imageTouchNode_ = nullptr;
  models_ = {};
  prefetchedFacings_ = 0;
  skins_.clear();
  viewPlayer_ = createViewPlayer(modelId);
  bodyContainer_->addChild(viewPlayer_);
  // Built anew because its scale comes from the table entry of the new model.
  if (hasShadow_) showShadow();
}

// A model without a rear skeleton keeps the facing it has.
void SpxEntity::changeFaceModel(ModelFaces face) {
  if (modelType_ != MODEL_RES_SKELETON || !hasSkeleton(SKL_FACE_TO_REAR)) return;
  const auto [slot, mirrored] = ModelUtil::faceValueToModelFace(face);
  setSkeletonModelVisible(slot, mirrored);
}

void SpxEntity::setSkeletonModelVisible(Face slot, bool mirrored) {
  if (modelType_ != MODEL_RES_SKELETON) return;
  currentFaceTo_ = slot;
  if (!models_[slot] && hasSkeleton(slot)) createSkeleton(slot);
  if (models_[slot] && !models_[slot]->getParent()) viewPlayer_->addChild(models_[slot]);
  for (const auto& model : models_)
    if (model) model->setVisible(model == models_[slot]);
  // Mirroring can use the container's scale because the size of the model is set on the skeletons
  // themselves.
  if (models_[slot]) viewPlayer_->setScaleX(mirrored ? -1 : 1);
}

void SpxEntity::changeModelScale(double scale) {
  modelScale_ = scale;
  for (const auto& model : models_)
    if (model) model->setScale(scale);
  if (const auto* model = getCurrentModel()) {
    const Rect box = model->getBoundingBox();
    // A box from 60 to 160 is only 100 high, but the size becomes 160, so that the name sits above
    // the head.
    updateSize({box.width, std::max(box.height, box.top())});  // a flier hovers above its origin
  } else if (const auto& picture = mainView_ ? mainView_ : imageView_) {
    picture->setScale(scale);
    const Size size = picture->getContentSize();
    // The content size leaves out the scale, so it is multiplied in: 200 by 300 at 0.5 gives 100
    // by 150.
    updateSize({size.width * scale, size.height * scale});
  }
}

void SpxEntity::setSource(const std::string& file) {
  // A skeleton has neither view, so the call does nothing for it.
  if (const auto& picture = mainView_ ? mainView_ : imageView_) picture->setSource(file);
}

void SpxEntity::updateSize(Size size) {
  modelSize_ = size;
  if (headwear_) headwear_->setPositionY(size.height);
  fitTouchAreas();
}

void SpxEntity::resetHeadwearPos() {
  if (modelSize_.height != 0) headwear_->setPositionY(modelSize_.height);
}

// The key is ignored here; subclasses with named points can answer more precisely.
Point SpxEntity::getCustomPointByKey(std::string_view) const { return viewPlayer_->getPosition(); }

// Skins

std::string SpxEntity::skinFile(int slot, Attachment part, int index) const {
  return modelResReader::getModelChangeFile(entityData_ ? entityData_->getModelId() : modelId_, slot,
                                            part.name, index);
}

// Index 0 takes the skin off. Another index is refused if the current facing has no file for it,
// and the present index changes nothing.
void SpxEntity::changeSkin(Attachment part, int index) {
  if (modelType_ != MODEL_RES_SKELETON) return;
  if (index != 0 && skinFile(currentFaceTo_, part, index).empty()) return;
  const auto old = std::ranges::find(skins_, part.key, [](const Skin& skin) { return skin.part.key; });
  const int oldIndex = old == skins_.end() ? 0 : old->index;
  if (index == oldIndex) return;

  // slot counts along with models_, including the facings not built yet, since the file depends on
  // it. Taking off needs the file of the old index, so skins_ is changed only after the loop.
  for (int slot = 0; const auto& model : models_) {
    if (model && index == 0) model->resetAllAttachment(skinFile(slot, part, oldIndex), part.key);
    if (model && index != 0) model->changeAllAttachment(skinFile(slot, part, index), part.key);
    ++slot;
  }
  if (old != skins_.end()) skins_.erase(old);
  if (index != 0) skins_.push_back({part, index});
  // The loaded facings now need the files of the new skin, so the prefetching starts over.
  prefetchedFacings_ = 0;
}

// Actions

void SpxEntity::setActionName(const std::string& name, bool playOnce) {
  // Stored for models of the other kinds too, which have no skeleton to play it.
  actionName_ = name;
  if (auto* model = getCurrentModel()) model->setAnimation(0, name, !playOnce);
  resetHeadwearPos();
}

void SpxEntity::setModelPaused(bool paused) {
  // createSkeleton reads this for facings built during the pause.
  modelPaused_ = paused;
  for (const auto& model : models_)
    if (model) model->setPaused(paused);
}

void SpxEntity::clearAllModelTracks() {
  // A copy, since the end callback may change the model.
  for (const auto& model : std::array(models_))
    if (model) model->clearTracks();
}

// Shadow and opacity

void SpxEntity::showShadow() {
  // Replaces the sprite, and with it a scale set by setShadowScale. The shadow is no child of the
  // body, so its visibility has to be copied.
  removeNode(shadowView_);
  shadowView_ =
      PVUI::newSprite({.anchorPoint = Point{0.5, 0.5},
                       .src = isAfloat_ ? ResDefine::UNPACK_ACTOR_RAFT : ResDefine::UNPACK_ACTOR_SHADOW,
                       .scale = getModel().scale});
  shadowView_->setName("shadow");
  shadowView_->setVisible(bodyContainer_->isVisible());
  addChild(shadowView_, 0);
}

void SpxEntity::setShadow(bool on) {
  // Remembered so that changeModel knows whether to draw the next shadow.
  hasShadow_ = on;
  if (on)
    showShadow();
  else
    removeNode(shadowView_);
}

void SpxEntity::_onBodyContainerVisibleChanged(bool visible) {
  if (shadowView_) shadowView_->setVisible(visible);
}

void SpxEntity::setShadowScale(double scale) {
  if (shadowView_) shadowView_->setScale(scale);
}

void SpxEntity::updateOpacity(double opacity) {
  // Kept for the container that the next createViewPlayer makes.
  modelOpacity_ = opacity;
  viewPlayer_->setOpacity(opacity);
}

void SpxEntity::setEntityOptity(double opacity) {
  BaseEntity::setEntityOptity(opacity);
  for (const auto& model : models_)
    if (model) model->setOpacity(opacity);
  headwear_->_undirtyOptity(opacity);
}

// Taps

void SpxEntity::reportTap() {
  // An entity that has left the map may still be fading out.
  if (entityData_ && !entityData_->isDestroyed())
    EventDispatcher::dispatchEvent(EventType::MAP_TAP_ENTITY, {entityData_});
}

void SpxEntity::_onEnterScene() {
  BaseEntity::_onEnterScene();
  // Leaving the scene removes the layer, so coming back makes a new one.
  if (touchNode_ || !takesTaps()) return;
  const auto onTouch = [this](Point, PVUI::LayerTouch phase) {
    if (phase == PVUI::LayerTouch::Ended) _onTapHandler();
  };
  touchNode_ = PVUI::newTouchLayer({.onTouch = onTouch});
  fitTouchAreas();
  bodyContainer_->addChild(touchNode_);
}

/// Sizes the touch areas with the model, since a touch layer ignores its own scale.
void SpxEntity::fitTouchAreas() {
  const auto place = [](PVUI::TouchLayer& layer, const Rect& area) {
    layer.setPosition(area.x, area.y);
    layer.setContentSize({area.width, area.height});
  };
  if (imageTouchNode_) {
    const Size size = imageView_->getContentSize();
    // The table may give the area; otherwise the whole picture counts. pixX is the middle and pixY
    // the lower edge: a middle of 0 and a width of 80 at scale 1.5 give a left edge of -60 and a
    // width of 120.
    const auto area = getModel().touch.value_or(ModelTouch{.width = size.width, .height = size.height});
    place(*imageTouchNode_, {(area.pixX - area.width / 2) * modelScale_, area.pixY * modelScale_,
                             area.width * modelScale_, area.height * modelScale_});
  }
  if (!touchNode_) return;
  if (mainView_) return place(*touchNode_, {-modelSize_.width / 2, 0, modelSize_.width, modelSize_.height});
  // A square around the feet. That of a skeleton reaches up to its head, where fingers aim.
  const double head = modelType_ == MODEL_RES_SKELETON ? modelSize_.height : 0;
  // A skeleton 150 high gives max(90, 45 + 150) = 195, from -45 up to its head at 150. A small
  // one, or another kind of model, keeps the square of 90.
  place(*touchNode_,
        {-TOUCH_SIDE / 2, -TOUCH_SIDE / 2, TOUCH_SIDE, std::max(TOUCH_SIDE, TOUCH_SIDE / 2 + head)});
}

void SpxEntity::_onExitScene() {
  BaseEntity::_onExitScene();
  removeAllBuffs();
  removeNode(touchNode_);
}

}  // namespace MapDefines

/*
 * Shows a model with one skeleton for each face, loaded when that face is first wanted and then
 * kept in skeletonNode. params_ holds the wanted model, face, status and scale; the change methods
 * update it and then call showFace() or play(), which bring the skeletons in line. Skins are
 * different: they go straight to the current skeleton and are not stored.
 */
#include "app/gamebase/pvui/public/ShowEntity.h"

#include "app/gamebase/pvui/basic/TouchLayer.h"
#include "config/Models.h"

using namespace ModelSkeleton;

namespace UIPublic {

void ShowEntity::build() {
  setPosition(params_.x, params_.y);
  setCascadeOpacityEnabled(true);
  if (!params_.isNotTouch) addChild(PVUI::newTouchLayer({.x = -150, .width = 300, .height = 480}));
  showFace();
}

pv::SkeletonAnimation* ShowEntity::current() const {
  const auto found = skeletonNode.find(params_.face);
  return found == skeletonNode.end() ? nullptr : found->second.get();
}

void ShowEntity::showFace() {
  if (!current()) {
    const auto files = modelResReader::getModelFileName(params_.modelId, params_.face);
    // Without a skeleton file, the visibility of the other faces stays as it was. current() is
    // then null, so play() and changeSkin() do nothing for this face.
    if (files.skeleton.empty()) return;
    const auto skeleton = pv::make<pv::SkeletonAnimation>(files.skeleton, files.sheet);
    skeleton->setScale(params_.scale);
    // Must be stored before play(), which finds the skeleton through current().
    addChild(skeletonNode[params_.face] = skeleton);
    play();
  }
  for (const auto& [face, skeleton] : skeletonNode) skeleton->setVisible(face == params_.face);
}

void ShowEntity::play() {
  auto* const skeleton = current();
  if (!skeleton) return;
  skeleton->clearTracks();
  skeleton->setAnimation(0, MapDefines::ModelUtil::getStatusNameByStatus(params_.status, MODEL_RES_SKELETON),
                         !params_.isnotLoop);
}

void ShowEntity::changeFace(Face face) {
  // std::exchange stores the new face and returns the old one, so nothing happens if they are
  // equal.
  if (std::exchange(params_.face, face) != face) showFace();
}

void ShowEntity::changeModel(std::int64_t modelId, std::optional<Face> face) {
  // For an unchanged model the method ends here, and the face argument is ignored too.
  if (std::exchange(params_.modelId, modelId) == modelId) return;
  params_.face = face.value_or(params_.face);
  // Emptying the map makes current() null, which forces showFace to load the new model. Skeletons
  // of the old model would otherwise be reused for the same faces.
  for (const auto& [side, skeleton] : std::exchange(skeletonNode, {})) skeleton->removeFromParent();
  showFace();
}

void ShowEntity::changeStatusAction(MapDefines::ModelStatus status, bool isnotLoop) {
  // An unchanged status does not restart the animation, and isnotLoop is then ignored.
  if (std::exchange(params_.status, status) == status) return;
  params_.isnotLoop = isnotLoop;
  play();
}

// Affects only the face now shown. A skeleton that is loaded later starts without these skins, so
// callers have to apply them again after such a change.
void ShowEntity::changeSkin(const std::vector<Skin>& list) {
  auto* const skeleton = current();
  if (!skeleton) return;
  for (const auto& [part, index] : list) {
    const auto file =
        modelResReader::getModelChangeFile(params_.modelId, params_.face, part.name, static_cast<int>(index));
    if (!file.empty()) skeleton->changeAllAttachment(file, part.key);
  }
}

void ShowEntity::setModelScale(double scale) {
  if (std::exchange(params_.scale, scale) == scale) return;
  // Covers the hidden faces as well; those not loaded yet take the scale from params_ in showFace.
  for (const auto& [face, skeleton] : skeletonNode) skeleton->setScale(scale);
}

void ShowEntity::updataModule(const std::map<Define::PropActor, int>& playerList) {
  using enum Define::PropActor;
  for (const auto& [property, part] : {std::pair{P_CLOTHES, SKL_ATTACHMENT_CLOTHING},
                                       {P_EYES, SKL_ATTACHMENT_EYES},
                                       {P_MOUTH, SKL_ATTACHMENT_MOUTH},
                                       {P_HAIR, SKL_ATTACHMENT_HAIR}})
    if (const auto look = playerList.find(property); look != playerList.end())
      changeSkin({{part, look->second}});
}

// Adds the weapon, which updataModule leaves out.
void ShowEntity::dress(const std::map<Define::PropActor, int>& looks) {
  updataModule(looks);
  if (const auto weapon = looks.find(Define::PropActor::P_WEAPON); weapon != looks.end())
    changeSkin({{SKL_ATTACHMENT_WEAPON, weapon->second}});
}

std::shared_ptr<ShowEntity> newShowEntity(const ShowEntityParams& params) {
  return pv::make<ShowEntity>(params);
}

}  // namespace UIPublic

/*
 * Keeps the figures of a dialog's speakers in a map by model id and changes speakers by visibility
 * alone, so going back to an earlier speaker creates nothing. The NPC's own figure is added in
 * build, unless its id is 0.
 */
#include "app/modules/TaskDialog/SpeakerModels.h"

#include "app/gamebase/pvui/public/ShowEntity.h"
#include "app/modules/Player/PlayerCache.h"

using namespace ModelSkeleton;

namespace {

constexpr double MODEL_SCALE = 0.4;
constexpr double ZOOM = 7;  // our figures are drawn at their size on the map

}  // namespace

void SpeakerModels::build() {
  setScale(ZOOM);
  if (npcModelId_ != 0) addModel(npcModelId_, /*isPlayer=*/false);
}

bool SpeakerModels::showModel(int modelId, bool isPlayer) {
  // The new id is stored and the old one compared in one step. The first call counts as a change
  // even for id 0, since shown_ is still empty and not 0.
  if (std::exchange(shown_, modelId) == modelId) return false;
  if (!models_.contains(modelId)) addModel(modelId, isPlayer);
  for (const auto& [id, model] : models_) model->setVisible(id == modelId);
  return true;
}

void SpeakerModels::addModel(int modelId, bool isPlayer) {
  const auto model = UIPublic::newShowEntity(
      {.modelId = modelId, .face = SKL_FACE_TO_SIDE_WALK, .scale = MODEL_SCALE, .isNotTouch = true});
  model->setName("speaker_" + std::to_string(modelId));
  if (isPlayer) model->dress(Cache::playerCache().getPlayerModuleList());
  addChild(models_[modelId] = model);
}

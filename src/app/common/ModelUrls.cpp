/*
 * Looks up model rows by id and accepts a requested row only if it belongs to the expected set.
 * Npcs, bosses and mounts go through `getFigure`, which returns a row or throws; halos, tracks and
 * rings go through `findOr` and may return null. These lookups also change the default sprite of
 * `TextureManager`, while those for states and skill steps leave it alone.
 */
#include "app/common/ModelUrls.h"

#include "app/gamedefine/client/ModelSkeleton.h"
#include "engine/draw/TextureManager.h"

namespace MapDefines::ModelUrls {
namespace {

const Model* find(std::string_view set, std::int64_t modelId) {
  const Model* model = modelResReader::getModelConfig(modelId);
  // A row from another set counts as missing, so a boss id finds no npc.
  return model && model->set == set ? model : nullptr;
}

const Model* findOr(std::string_view set, std::int64_t modelId, std::optional<std::int64_t> defaultId) {
  const Model* model = find(set, modelId);
  // The default must belong to the same set, or the result is still null.
  return model || !defaultId ? model : find(set, *defaultId);
}

void setPlaceholder(const Model* model) {
  // For a missing model or one of another kind, the earlier placeholder stays.
  if (model && model->kind == ModelSkeleton::MODEL_RES_FRAME) TextureManager::setDefaultSPXSprite(model->src);
}

const Model& getFigure(std::string_view set, std::int64_t modelId, std::int64_t defaultId) {
  // The default is checked first, so a missing one throws even when `modelId` is known. Its set is
  // not compared.
  const Model* fallback = modelResReader::getModelConfig(defaultId);
  if (!fallback) throw pv::Error(std::string(Model::FILE) + " lacks " + std::to_string(defaultId));
  setPlaceholder(fallback);
  const Model* model = find(set, modelId);
  return model ? *model : *fallback;
}

}  // namespace

const Model& getNpcModelInfo(std::int64_t modelId) { return getFigure("npc", modelId, 410001); }
const Model& getBossModelInfo(std::int64_t modelId) { return getFigure("boss", modelId, 514001); }
const Model& getMountModelInfo(std::int64_t modelId) { return getFigure("mount", modelId, 200001); }

const Model* getHaloModelInfo(std::int64_t modelId, std::optional<std::int64_t> defaultId) {
  // The placeholder falls back to `DEFAULT_HALO`, but the result does not: without `defaultId` an
  // unknown model gives null.
  setPlaceholder(find("halo", defaultId.value_or(DEFAULT_HALO)));
  return findOr("halo", modelId, defaultId);
}

const Model* getTrackModelInfo(std::int64_t modelId, std::optional<std::int64_t> defaultId) {
  setPlaceholder(find("track", defaultId.value_or(DEFAULT_TRACK)));
  return findOr("track", modelId, defaultId);
}

const Model* getFootRingModelInfo(std::int64_t modelId, std::optional<std::int64_t> defaultId) {
  TextureManager::getDefaultSPXSprite();  // clears the placeholder
  return findOr("ring", modelId, defaultId);
}

const Model* getStateModelInfo(std::int64_t stateModelId) { return find("state", stateModelId); }

const Model* getSkillStepModelInfo(int effectId, SkillSteps step) {
  const int number = static_cast<int>(step);
  // The step is both part of the set's name and the last digit of the id: effect 1203 with step 2
  // is row 12032 in "skill2". The product is 64 bits wide, so large effect ids do not overflow.
  return find("skill" + std::to_string(number), std::int64_t{effectId} * 10 + number);
}

std::vector<const Model*> getSkillStepModels(int effectId, SkillSteps step) {
  const Model* first = getSkillStepModelInfo(effectId, step);
  if (!first) return {};
  std::vector<const Model*> rows{first};
  // Companions must be in the first row's set; others are skipped. Their own `alsoPlays` are not
  // followed.
  for (const int modelId : first->alsoPlays)
    if (const Model* row = find(first->set, modelId)) rows.push_back(row);
  return rows;
}

}  // namespace MapDefines::ModelUrls

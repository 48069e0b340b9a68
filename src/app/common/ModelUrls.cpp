#include "app/common/ModelUrls.h"

#include "app/gamedefine/client/ModelSkeleton.h"
#include "engine/draw/TextureManager.h"

namespace MapDefines::ModelUrls {

static const Model& find(std::string_view set, std::int64_t modelId, std::int64_t usualId) {
  const Model* usual = modelResReader::getModelConfig(usualId);
  if (!usual) throw pv::Error(std::string(Model::FILE) + " lacks " + std::to_string(usualId));
  if (usual->kind == ModelSkeleton::MODEL_RES_FRAME) TextureManager::setDefaultSPXSprite(usual->src);
  const Model* model = modelResReader::getModelConfig(modelId);
  return model && model->set == set ? *model : *usual;
}

const Model& getBossModelInfo(std::int64_t modelId) { return find("boss", modelId, 514001); }
const Model& getMountModelInfo(std::int64_t modelId) { return find("mount", modelId, 200001); }
const Model& getTrackModelInfo(std::int64_t modelId) { return find("track", modelId, 720001); }
const Model& getFootRingModelInfo(std::int64_t modelId) { return find("ring", modelId, 751001); }

}  // namespace MapDefines::ModelUrls

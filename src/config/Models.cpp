#include "config/Models.h"

#include "config/Table.h"

static void readFields(config::Fields& field, Model& row) {
  field("id", row.id);
  field("set", row.set);
  field("kind", row.kind);
  field("src", row.src);
  field("uiScale", row.uiScale, pv::Limit::scale);
  field("skins", row.skins);
}

namespace modelResReader {

const Model* getModelConfig(std::int64_t modelId) { return config::table<Model>().find(modelId); }

Files getModelFileName(std::int64_t modelId, int face) {
  const Model* model = getModelConfig(modelId);
  if (!model || model->kind != 0) return {};
  const std::string path = "EntityModel/" + model->src;
  return {path + "_" + std::to_string(face) + ".json", path + "/"};
}

std::string getModelChangeFile(std::int64_t modelId, int, std::string_view key, int index) {
  const Model* model = getModelConfig(modelId);
  if (!model) return {};
  const auto looks = model->skins.find(std::string(key));
  if (looks == model->skins.end() || index < 1 || index > looks->second) return {};
  return "EntityModel/" + model->src + "_" + looks->first + std::to_string(index) + ".json";
}

double getModelUIScale(std::int64_t modelId) {
  const Model* model = getModelConfig(modelId);
  return model ? model->uiScale : 1;
}

}  // namespace modelResReader

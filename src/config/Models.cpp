/*
 * Finds models by id and builds the paths of their files from the row. A carriage with players in
 * it has an id of its own without a row: withRiders appends two digits to the row's id,
 * getModelConfig drops them again to find the row, and getPicture decodes them into the painted
 * file's name. These three must agree on the digits. The functions for files and scales all look
 * their row up through getModelConfig.
 */
#include "config/Models.h"

#include "config/Table.h"

static void readFields(config::Fields& field, ModelTouch& touch) {
  field("width", touch.width, pv::Limit::number);
  field("height", touch.height, pv::Limit::number);
  field("pixX", touch.pixX, pv::Limit::number);
  field("pixY", touch.pixY, pv::Limit::number);
}

static void readFields(config::Fields& field, Model& row) {
  field("id", row.id);
  field("set", row.set);
  field("kind", row.kind);
  field("src", row.src);
  field("uiScale", row.uiScale, pv::Limit::scale);
  field("methodScale", row.methodScale, pv::Limit::scale);
  field("skins", row.skins);
  field("scale", row.scale, pv::Limit::scale);
  field("touch", row.touch);
  field("frameName", row.frameName);
  field("frameCount", row.frameCount, {0, 1000});
  field("faces", row.faces);
  field("runSpeed", row.runSpeed, {1, 10000});
  field("onGround", row.onGround);
  field("action", row.action);
  field("addPlace", row.addPlace, {1, 8});
  field("hitPlace", row.hitPlace);
  field("repeatCount", row.repeatCount, {0, 1000});
  field("target", row.target);
  field("adjustDir", row.adjustDir);
  field("knifeLight", row.knifeLight);
  field("hideBody", row.hideBody);
  field("blinkTarget", row.blinkTarget);
  field("shakeScreen", row.shakeScreen);
  field("delay", row.delay);
  field("alsoPlays", row.alsoPlays);
  field("throwKind", row.throwKind);
  field("fromKey", row.fromKey);
  field("toKey", row.toKey);
}

namespace modelResReader {
namespace {

// Two riders take two decimal digits, hence 100. Splitting a digit at 5 leaves hairs 0 to 4 for
// either sex.
constexpr int RIDERS = 100, WOMAN = 5;  // a digit for each rider: the hair, and more for a woman

}  // namespace

const Model* getModelConfig(std::int64_t modelId) {
  const auto& models = config::table<Model>();
  // An exact row wins, so the id is read as a carriage with riders only when no row has it. The
  // check of the set below keeps other unknown ids from matching some unrelated row.
  if (const Model* model = models.find(modelId)) return model;
  const Model* carriage = models.find(modelId / RIDERS);
  return carriage && carriage->set == "ride" ? carriage : nullptr;
}

int withRiders(int modelId, const std::array<Rider, 2>& riders) {
  // The first rider ends up in the tens, the second in the units. Row 12 with a man of hair 3 and
  // a woman of hair 2 becomes 123, then 1237. A hair outside 1 to 4 counts as 0, so that it cannot
  // spill into the sex or the next digit.
  for (const auto& [isWoman, hair] : riders)
    modelId = modelId * 10 + (isWoman ? WOMAN : 0) + (hair > 0 && hair < WOMAN ? hair : 0);
  return modelId;
}

std::string getPicture(std::int64_t modelId) {
  const Model* model = getModelConfig(modelId);
  // Past this line the id differs from the row's, so its last two digits are riders.
  if (!model || model->id == modelId) return model ? model->src : "";
  std::string path = model->src.substr(0, model->src.rfind('.'));
  // For 1237 and a source "cart.png" the digits 3 and 7 give "cart boy_hair3 girl_hair2.png".
  for (const std::int64_t rider : {modelId / 10 % 10, modelId % 10})
    path += (rider < WOMAN ? " boy_hair" : " girl_hair") + std::to_string(rider % WOMAN);
  return path + ".png";
}

std::vector<const Model*> getFigures() {
  std::vector<const Model*> figures;
  for (const Model& model : config::table<Model>())
    if (model.kind == 0 || model.set == "boss") figures.push_back(&model);
  return figures;
}

Files getModelFileName(std::int64_t modelId, int face) {
  const Model* model = getModelConfig(modelId);
  if (!model || model->kind != 0) return {};
  // An empty list of faces lets every face through.
  if (!model->faces.empty() && std::ranges::count(model->faces, face) == 0) return {};
  const std::string path = "EntityModel/" + model->src;
  return {path + "_" + std::to_string(face) + ".json", path + "/"};
}

std::string getModelChangeFile(std::int64_t modelId, int, std::string_view key, int index) {
  const Model* model = getModelConfig(modelId);
  if (!model) return {};
  const auto looks = model->skins.find(std::string(key));
  // Looks count from 1, so with 3 looks the indices 1 to 3 pass, and 0 and 4 give an empty name.
  if (looks == model->skins.end() || index < 1 || index > looks->second) return {};
  return "EntityModel/" + model->src + "_" + looks->first + std::to_string(index) + ".json";
}

double getModelUIScale(std::int64_t modelId) {
  const Model* model = getModelConfig(modelId);
  return model ? model->uiScale : 1;
}

double getMethodModelScale(std::int64_t modelId) {
  const Model* model = getModelConfig(modelId);
  // The fallback comes from a fresh Model, so it follows the default in the header.
  return model ? model->methodScale : Model().methodScale;
}

}  // namespace modelResReader

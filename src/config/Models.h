// Animated models: their files, sizes and skins.
#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>

struct Model {
  static constexpr const char* FILE = "tables/models.json";

  int id = 0;
  std::string set;                   // the category: body, npc, mount, boss
  int kind = 0;                      // 0 a skeleton, 1 frames
  std::string src;                   // of a skeleton "EntityModel/<src>_<face>.json", of frames their file
  double uiScale = 1;                // scale in windows
  std::map<std::string, int> skins;  // how many looks each body part has, counted from 1
};

namespace modelResReader {

/// Null for ids without a row.
const Model* getModelConfig(std::int64_t modelId);

struct Files {
  std::string skeleton, sheet;
};
/// Both empty for a model that has no skeleton.
Files getModelFileName(std::int64_t modelId, int face);
/// The skin file for look `index` of the body part `key`; empty when there is no such look.
std::string getModelChangeFile(std::int64_t modelId, int face, std::string_view key, int index);
double getModelUIScale(std::int64_t modelId);

}  // namespace modelResReader

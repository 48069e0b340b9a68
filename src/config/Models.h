// The figures that move: where their skeletons lie, how large they are, and what they can wear.
#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>

struct Model {
  static constexpr const char* FILE = "tables/models.json";

  int id = 0;
  std::string set;                   // whose it is: body, npc, mount, boss
  int kind = 0;                      // 0 a skeleton, 1 frames
  std::string src;                   // of a skeleton "EntityModel/<src>_<face>.json", of frames their file
  double uiScale = 1;                // on screens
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
/// What dresses the body part `key` in that look; empty when there is no such look.
std::string getModelChangeFile(std::int64_t modelId, int face, std::string_view key, int index);
double getModelUIScale(std::int64_t modelId);

}  // namespace modelResReader

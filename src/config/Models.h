// The figures that move: where their skeletons lie, how large they are, and what they can wear.
#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>

struct Model {
  static constexpr const char* FILE = "tables/models.json";

  int id = 0;
  std::string src;                   // "EntityModel/<src>_<face>.json"
  double uiScale = 1;                // on screens
  std::map<std::string, int> skins;  // how many looks each body part has, counted from 1
};

namespace modelResReader {

struct Files {
  std::string skeleton, sheet;
};
/// Both empty for a model that does not exist.
Files getModelFileName(std::int64_t modelId, int face);
/// What dresses the body part `key` in that look; empty when there is no such look.
std::string getModelChangeFile(std::int64_t modelId, int face, std::string_view key, int index);
double getModelUIScale(std::int64_t modelId);

}  // namespace modelResReader

#include "config/Packages.h"

#include "config/Scenes.h"
#include "config/Table.h"
#include "engine/files/EngineUtil.h"

namespace {

struct Feature {
  static constexpr const char* FILE = "tables/features.json";
  std::string module;
  int package = 1;
};

void readFields(config::Fields& field, Feature& row) {
  field("module", row.module);
  field("package", row.package);
}

}  // namespace

int PackageMaps::packageOf(int mapId) {
  const SceneRow* scene = scenesReader::getSceneConfig(mapId);
  return scene ? std::max(scene->package, 1) : 1;
}

int PackageModules::packageOf(std::string_view module) {
  struct Kept {
    std::vector<Feature> rows;
    Kept() {
      if (!EngineUtil::tableFiles(Feature::FILE).empty()) config::readFile(Feature::FILE, rows);
    }
  };
  int package = 1;
  for (const Feature& row : config::cached<Kept>().rows)
    if (row.module == module) package = std::max(package, row.package);
  return package;
}

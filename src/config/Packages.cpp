#include "config/Packages.h"

#include "config/Scenes.h"
#include "config/Table.h"
#include "engine/files/EngineUtil.h"

namespace {

/// The resource package that a module needs. Modules without a row need package 1. The app itself ships no
/// such table.
struct ModulePackage {
  static constexpr const char* FILE = "tables/modulePackages.json";
  std::string module;
  int package = 1;
};

void readFields(config::Fields& field, ModulePackage& row) {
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
    std::vector<ModulePackage> rows;
    Kept() {
      if (!EngineUtil::tableFiles(ModulePackage::FILE).empty()) config::readFile(ModulePackage::FILE, rows);
    }
  };
  int package = 1;
  for (const ModulePackage& row : config::cached<Kept>().rows)
    if (row.module == module) package = std::max(package, row.package);
  return package;
}

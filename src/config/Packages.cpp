#include "config/Packages.h"

#include <algorithm>

#include "config/Features.h"
#include "config/Scenes.h"

int PackageMaps::packageOf(int mapId) {
  const SceneRow* scene = scenesReader::getSceneConfig(mapId);
  return scene ? std::max(scene->package, 1) : 1;
}

int PackageModules::packageOf(std::string_view module) {
  int package = 1;
  for (const auto& [name, feature] : GuideConfig::getGuideItems())
    if (feature.module == module) package = std::max(package, feature.package);
  return package;
}

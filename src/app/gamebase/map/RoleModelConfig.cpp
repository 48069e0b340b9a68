/*
 * Turns a model key and a career into animation paths using the role model table. One lookup finds
 * the paths, and the public functions differ in which default they fall back on and whether they
 * register it with the texture manager.
 */
#include "app/gamebase/map/RoleModelConfig.h"

#include "app/common/StringUtil.h"
#include "config/RoleModels.h"
#include "engine/draw/TextureManager.h"

namespace MapDefines::RoleModelConfig {
namespace {

Paths findPaths(const std::string& key, int career) {
  const auto& models = roleModels().models;
  const auto entry = models.find(key);
  // An empty key means no model, even if the table had an entry for it.
  if (key.empty() || entry == models.end()) return {};
  const auto& [path, divCareer, variants] = entry->second;
  // Models that do not differ by career keep their names under 0, so career 3 reads entry 3 only
  // if `divCareer` is set.
  const auto names = variants.find(divCareer ? career : 0);
  if (names == variants.end()) return {};
  Paths paths;
  for (const std::string& name : names->second) paths.push_back(formatText(path, name));
  return paths;
}

Paths findOrDefault(const std::string& key, int career, const std::string& defaultKey) {
  const Paths fallback = findPaths(defaultKey, career);
  // Registered on every call, even when the wanted model exists, because that model may still be
  // loading. Only the first path of the default is used.
  if (!fallback.empty()) TextureManager::setDefaultSPXSprite(fallback.front());
  const Paths paths = findPaths(key, career);
  return paths.empty() ? fallback : paths;
}

}  // namespace

RoleModel getRoleModel(const std::string& modelId, int career) {
  // Unlike the weapon and wing lookups, this registers no default sprite; it hands the default
  // clothes to the caller beside the model.
  const Paths fallback = findPaths(roleModels().defaultClothes, career);
  const Paths paths = findPaths(modelId, career);
  return {.model = paths.empty() ? fallback : paths, .defaultClothes = fallback};
}

Paths getWeaponModel(const std::string& modelId, int career) {
  return findOrDefault(modelId, career, roleModels().defaultWeapon);
}

Paths getWingModel(const std::string& modelId, int career) {
  return findOrDefault(modelId, career, roleModels().defaultWing);
}

Paths getFashionModel(const std::string& modelId, int career, PlayerQueries::FashionType fashionType) {
  using enum PlayerQueries::FashionType;
  if (fashionType == weapon) return getWeaponModel(modelId, career);
  if (fashionType == wing) return getWingModel(modelId, career);
  if (fashionType == fashion) return findOrDefault(modelId, career, roleModels().defaultClothes);
  // Other fashion types have no default, so an unknown key gives an empty list.
  return findPaths(modelId, career);
}

}  // namespace MapDefines::RoleModelConfig

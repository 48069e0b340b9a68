// The frame animations of what a player wears, by model key and career.
#pragma once

#include <string>
#include <vector>

#include "app/gamebase/queries/PlayerQueries.h"

namespace MapDefines::RoleModelConfig {

/// Several for clothes with streamers; empty for no model.
using Paths = std::vector<std::string>;

struct RoleModel {
  Paths model;  // the default clothes if the key has none
  Paths defaultClothes;
};
RoleModel getRoleModel(const std::string& modelId, int career);

// These fall back on the default of their kind, which also shows while the model is being downloaded.
Paths getWeaponModel(const std::string& modelId, int career);
Paths getWingModel(const std::string& modelId, int career);
Paths getFashionModel(const std::string& modelId, int career, PlayerQueries::FashionType fashionType);

}  // namespace MapDefines::RoleModelConfig

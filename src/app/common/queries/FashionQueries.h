#pragma once

#include <optional>

#include "app/common/FeatureQueries.h"
#include "app/common/queries/DrugInfo.h"

class ItemData;

/// The player's looks: clothes, wings, halos and the like.
struct FashionQueries {
  /// For the look that this upgrade drug raises.
  Query<DrugInfo(const ItemData& drug)> getDrugInfo;
  /// The page of the fashion window that consumes a material.
  Query<std::string(int materialType)> getFashionTypeKeyByMaterial;

  static FashionQueries sample();
};

#pragma once

#include <memory>

#include "app/gamebase/queries/FeatureQueries.h"

struct CopyResultData;

/// What the result screens ask of the material dungeon, which the game does not have.
struct MaterialCopyQueries {
  Query<std::shared_ptr<const CopyResultData>()> getCopyResultViewData;
};

#pragma once

#include <optional>

#include "app/gamebase/queries/FeatureQueries.h"

/// The album of pictures that the player collects in dungeons.
struct PictureQueries {
  /// The kind of dungeon whose page shows the picture of that item.
  Query<std::optional<int>(int itemCode)> getCopyTypeByItemCode;
};

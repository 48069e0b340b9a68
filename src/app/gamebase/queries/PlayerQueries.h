#pragma once

#include <functional>
#include <vector>

#include "app/gamebase/queries/FeatureQueries.h"

class ItemData;

/// What the player's updates and menus ask of other features, and tell them.
struct PlayerQueries {
  enum class FashionType { fashion = 11, wing = 13, weapon = 14, track = 16, halo = 17, light = 18 };

  std::function<void(FashionType, bool hidden)> setFashionShowState = [](FashionType, bool) {};
  std::function<void(bool shown)> setShowLocation = [](bool) {};
  /// Offers to put on the better ones of these new items.
  std::function<void(const std::vector<ItemData>&)> showEquipGetTip = [](const std::vector<ItemData>&) {};
};

// What items ask of features that this game does not have. The defaults answer "none".
#pragma once

#include <functional>
#include <string>

class ItemData;

/// About the equipment of mounts, pet lights and fashion.
struct ComponentEquipQueries {
  /// The stage that the wearer needs for a piece of that stage.
  std::function<int(int stage)> getLightLevelCanEquip = [](int) { return 0; };
  /// What wears the piece, such as the mount.
  std::function<std::string(const ItemData&)> getComponentEquipName = [](const ItemData&) { return ""; };
  std::function<bool(const ItemData&)> isCanDress = [](const ItemData&) { return false; };
  /// Whether the piece beats the one that is worn.
  std::function<bool(const ItemData&)> isHighPowerWithCur = [](const ItemData&) { return false; };
};

ComponentEquipQueries& componentEquipQueries();

#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <vector>

/// What a drug gives to the mount, pet or look that takes it, and how often it may be taken.
struct DrugInfo {
  struct Gain {
    std::string keyName;
    std::int64_t value = 0;
  };

  std::int64_t power = 0;
  int todayLeftNum = 0, todayCanUseNum = 0;
  int totalUseNum = 0, useNum = 0;
  int minStage = 0;  // the first stage that may take it
  std::vector<Gain> value = {};

  /// False while nothing counts the uses.
  bool isLimited() const { return todayCanUseNum > 0; }

  static DrugInfo sample();
};

class ItemData;

/// What the cells of a panel that feeds a mount, a pet or a look tell the tooltips of their drugs.
struct FeedingPanel {
  std::function<std::optional<DrugInfo>(const ItemData& drug)> getDrugInfo = {};
  // How many "use all" feeds: to a look or the pet, and to the mount.
  std::function<std::optional<int>(const ItemData& drug)> getDrugCanUseNum = {};
  std::optional<int> canUseNum = {};
};

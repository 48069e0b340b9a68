#pragma once

#include <optional>

#include "app/gamebase/item/ItemData.h"
#include "app/gamebase/queries/FeatureQueries.h"
#include "engine/draw/TextStyle.h"

/// Component equipment: the pieces that mounts, looks and the pet light wear.
struct ComponentEquipQueries {
  struct Attribute {
    std::string keyName, value;
    pv::TextStyle style = {};
  };
  struct Tips {
    std::int64_t power = 0;
    std::vector<Attribute> base = {};
    std::optional<std::vector<Attribute>> extra = {};
    bool isRecommendation = false;                  // `extra` tells what the piece may get, not what it has
    std::function<void()> equip = {}, donate = {};  // each gets a button
  };

  Query<std::optional<ItemData>(const ItemData& piece)> getWornPiece;  // in the place where it would go
  Query<Tips(const ItemData& piece)> getTipsDataPorvider;
  Query<std::string(const ItemData& piece)> getComponentEquipName;  // of what wears it
  Query<bool(const ItemData& piece)> isCanDress;
  Query<bool(const ItemData& piece)> isHighPowerWithCur;  // it beats the piece that is worn

  /// Answers the questions that the item table can answer.
  ComponentEquipQueries();
  static ComponentEquipQueries sample();
};

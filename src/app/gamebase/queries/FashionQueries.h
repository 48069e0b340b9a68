#pragma once

#include <optional>

#include "app/gamebase/item/ItemData.h"
#include "app/gamebase/queries/DrugInfo.h"
#include "app/gamebase/queries/FeatureQueries.h"

/// What a cell of the screen that lists all looks tells the tooltip of its look.
struct FashionOffer {
  enum class Obtain { recharge, none, quickShop, vip, activity };

  bool isHideBtn = false;
  bool canActive = false, canEnchantment = false;
  bool hasActived = false, isOverTime = false;
  Obtain btnType = Obtain::none;
};

/// The player's looks: clothes, wings, halos and the like. A `fashionType` is the `type` of such an item.
struct FashionQueries {
  struct Look {
    std::vector<AttrValue> attrs = {};
    int maxSwallon = 0;  // how often it can be enchanted
  };
  /// A look that the player owns.
  struct Illusion {
    int level = 0;
    int swallowNum = 0;         // how often it has been enchanted
    std::int64_t leftTime = 0;  // below 0: for good
  };
  struct Upgrade {
    std::string fashionTypeKey = {};          // its page in the fashion window
    std::optional<std::string> itemUid = {};  // of the item that takes the drugs
  };

  Query<Look(const ItemData& look)> getFashionAttrByModelId;
  Query<std::vector<AttrValue>(int fashionType, int level)> getUpgradeInfoByLv;
  Query<int()> getHightestUpgradeLv;
  Query<std::optional<Illusion>(int fashionType, int modelId)> getIllusionByModelId;
  Query<std::optional<int>(int fashionType)> getUsingModel;

  // The equipment slots of a fashion type
  Query<std::vector<ItemData>(int fashionType, int position)> getReplaceEquipItem;
  Query<bool(int fashionType, int position)> canDressPosition;

  Query<int(int drugType)> getFashionTypeByDrug;
  Query<std::string(int fashionType)> fashionName;
  Query<std::optional<Upgrade>(int fashionType)> getUpgradeInfoByType;
  /// What an upgrade drug gives to the look that it raises.
  Query<DrugInfo(const ItemData& drug)> getDrugInfo;
  /// The page of the fashion window that consumes a material.
  Query<std::string(int materialType)> getFashionTypeKeyByMaterial;

  /// Answers the questions that the item table can answer.
  FashionQueries();
  static FashionQueries sample();
};

#pragma once

#include <array>
#include <optional>

#include "app/gamebase/queries/DrugInfo.h"
#include "app/gamebase/queries/FeatureQueries.h"

class ItemData;

/// The player's pet and its halo, the pet light.
struct PetQueries {
  struct Pet {
    std::string uid;
    int lightCode = 0;  // the halo that it stands on
  };
  struct Light {
    std::string name;
    int modelId = 0;
  };
  struct LightEquip {
    struct Attribute {
      std::string key;
      std::int64_t value = 0, fmValue = 0;  // its own, and what enchanting has added
    };
    std::array<Attribute, 2> attributes = {};
    std::int64_t combat = 0;
    int stage = 0;
  };
  struct LightState {
    bool isOpen = false;
    int level = 0;  // at which it opens
  };

  Query<std::optional<Pet>()> getPetInfo;
  Query<int()> getUsingIllusion;  // the code of its look
  Query<bool(int skill)> hasLearnSkill;

  /// How often a pet drug may be eaten (`todayCanUseNum`), and how often it was (`useNum`).
  Query<DrugInfo(const ItemData& drug)> getDrugInfo;
  Query<DrugInfo(const ItemData& drug)> getUpgradeDrugInfo;
  Query<int(int drugType)> getNeiDanCanEat;

  Query<Light(int lightCode)> getLightInfo;
  Query<LightState()> isPetLightOpen;
  Query<int(int stage)> getLightLevelCanEquip;
  Query<LightEquip(const ItemData& piece)> getLightEquipTipInfo;
  Query<bool(const ItemData& piece)> isHaloEquipHigher;  // than the piece that is worn

  /// Answers the questions that the item table can answer.
  PetQueries();
  static PetQueries sample();
};

#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

#include "app/gamebase/item/StackList.h"
#include "app/gamedefine/server/SystemParamDef.h"
#include "app/managers/Cache.h"
#include "config/LifeSkills.h"

/// One of the nine life skills.
struct HandArt {
  int id = 0;
  std::string name;
  int lvMax = 1;
};

/// The life skills and faces that the role has learned, its fish bag, and the tackle that it wears.
class HandArtCache {
 public:
  using FishItem = StackList::Stack;

  /// Where a skill stands on the way to its next level.
  struct Progress {
    int level = 0;  // 0: not learned
    std::int64_t exp = 0, need = 0;
    bool isTop = false;

    double percent() const;
  };

  HandArtCache();

  // Skills

  const std::vector<HandArt>& getAllHandArt() const { return allHandArt_; }
  std::vector<HandArt> getWeaponMastery() const;
  /// Skills that are not in the list stay.
  void setLifeSkillInfo(const std::vector<Protos::CommLifeSkillData>& skills);
  /// Null unless it is learned.
  const Protos::CommLifeSkillData* getLifeSkillInfoById(int id) const;
  Progress getProgress(int id) const;

  // Faces, by the id of their NPC

  /// Faces that are not in the list stay.
  void setChangeFaceInfo(const std::vector<Protos::CommChangeFaceData>& faces);
  bool hasFace(int id) const { return changeFaceData_.contains(id); }
  /// The faces that an NPC teaches.
  std::vector<const FaceRow*> getChangeSkillsByNpcid(int npcId) const;

  // The fish bag. Each change refreshes its view.

  /// Replaces the content.
  void initFishBag(const std::vector<FishItem>& items);
  /// A stack that comes again keeps its place.
  void addFishBagItem(const FishItem& item);
  /// Guid 0 with result 1 and move type 1 empties the bag.
  void deleteFishBagItem(std::int64_t guid, int result = 0, int moveType = 0);
  void setFishBagItemNumChange(std::int64_t guid, std::uint16_t count);
  /// The first stack of that item, or null.
  const FishItem* getFishBagItemInfo(int itemId) const;
  /// The content of the fish bag, in the order of the cells.
  const std::vector<FishItem>& getAllFishItems() const { return fishBag_.all(); }

  void setFishEquips(std::vector<Protos::CommFishingEquipData> tackle) { fishEquips_ = std::move(tackle); }
  /// The item worn as `itFishRod` or `itFishBasket`; 0 for none.
  std::int64_t getFishEquip(Define::ETIMETYPE part) const;

 private:
  std::vector<HandArt> allHandArt_;
  std::map<std::int64_t, Protos::CommLifeSkillData> lifeSkillInfo_;
  std::set<std::int64_t> changeFaceData_;
  StackList fishBag_;
  std::vector<Protos::CommFishingEquipData> fishEquips_;
};

namespace Cache {
inline HandArtCache& handArtCache() { return ofRole<HandArtCache>(); }
}  // namespace Cache

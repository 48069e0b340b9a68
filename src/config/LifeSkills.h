// The crafts: their levels, the faces that can be learned, fishing, and what taking equipment apart yields.
#pragma once

#include <cstdint>
#include <vector>

#include "config/Cond.h"
#include "config/Cost.h"

struct ItemRow;

/// Ids of life skills. The weapon masteries have those of `EWeaponType`.
namespace LifeSkill {
inline constexpr int FIRST_MASTERY = 1, LAST_MASTERY = 5;
inline constexpr int REPAIR = 1001, DECOMPOSE = 1002, CHANGE_FACE = 1003, FISHING = 1004;

constexpr bool isMastery(int id) { return id >= FIRST_MASTERY && id <= LAST_MASTERY; }
}  // namespace LifeSkill

struct LifeSkillRow {
  std::vector<int> expArray;  // what each level, from 1, needs to rise

  int maxLevel() const { return static_cast<int>(expArray.size()) + 1; }
  /// Level 0 needs as much as level 1; the top level needs 0.
  int expToRise(int level) const;
};

struct FaceRow {
  int npcId = 0;  // whose face it is; also the face's id
  std::vector<Cond> conds;
  std::vector<Cost> consumes;
  int value = 0;  // what putting it on trains

  /// The value of the condition of that `ECondType`; 0 without one.
  std::int64_t required(int cond) const;
};

namespace lifeskillconfig {
/// Null for unknown ids.
const LifeSkillRow* find(int id);
/// The player level that opens the weapon masteries.
int weaponLimit();
}  // namespace lifeskillconfig

namespace changefaceconfig {
/// How long it takes to put on a face, in seconds.
inline constexpr double CHANGE_TIME = 5;
const std::vector<FaceRow>& facesInfo();
/// Null for unknown ids.
const FaceRow* find(std::int64_t npcId);
}  // namespace changefaceconfig

namespace fishingconfig {
inline constexpr int BAIT = 27003;

/// The tiles within `reach` of (x, y).
struct Spot {
  int scene = 0, x = 0, y = 0, reach = 0;
};
struct Catch {
  int itemId = 0;
  int weight = 1;
  int level = 0;  // of fishing, from which it bites
};

/// Seconds from the cast to the bite.
double fishTime();
const std::vector<Spot>& spots();
const std::vector<Catch>& catches();
}  // namespace fishingconfig

namespace resolveitems {
/// Whether that level of decomposition can take the item apart.
bool accepts(const ItemRow& item, int level);
/// The wash points that taking the item apart yields.
std::int64_t yieldOf(const ItemRow& item, int level);
}  // namespace resolveitems

/*
 * Reads the rules of all crafts from one file into a single LifeSkillRules record, which the
 * accessors of the namespaces below share through rules(). Skills are found by key in a map, faces
 * by a linear search. The resolveitems functions stand apart: they work on the ItemRow they are
 * given and touch no table.
 */
#include "config/LifeSkills.h"

#include <cmath>

#include "config/Items.h"
#include "config/Table.h"

static void readFields(config::Fields& field, LifeSkillRow& row) { field("expArray", row.expArray); }

static void readFields(config::Fields& field, FaceRow& row) {
  field("id", row.npcId);
  field("conds", row.conds);
  field("consumes", row.consumes);
  field("value", row.value);
}

namespace fishingconfig {

static void readFields(config::Fields& field, Spot& row) {
  field("scene", row.scene);
  field("x", row.x);
  field("y", row.y);
  field("reach", row.reach);
}

static void readFields(config::Fields& field, Catch& row) {
  field("itemId", row.itemId);
  // With a weight of at least 1, every catch keeps a share in a weighted draw.
  field("weight", row.weight, {1, 1000});
  field("level", row.level);
}

}  // namespace fishingconfig

namespace {

struct LifeSkillRules {
  static constexpr const char* FILE = "tables/lifeskills.json";
  std::map<int, LifeSkillRow> skills;
  int weaponLimit = 0;
  std::vector<FaceRow> faces;
  double fishTime = 1;
  std::vector<fishingconfig::Spot> fishingSpots;
  std::vector<fishingconfig::Catch> catches;
};

void readFields(config::Fields& field, LifeSkillRules& row) {
  field("skills", row.skills);
  field("weaponLimit", row.weaponLimit);
  field("faces", row.faces);
  field("fishTime", row.fishTime, {1, 600});
  field("fishingSpots", row.fishingSpots);
  field("catches", row.catches);
}

const LifeSkillRules& rules() { return config::record<LifeSkillRules>(); }

}  // namespace

int LifeSkillRow::expToRise(int level) const {
  // Raising level 0 to 1 also keeps the index below from turning negative.
  level = std::max(level, 1);
  // Two entries {10, 20} make three levels: level 1 needs 10, level 2 needs 20, and level 3, the
  // top one, has no entry and gives 0.
  return level < maxLevel() ? expArray[static_cast<std::size_t>(level - 1)] : 0;
}

std::int64_t FaceRow::required(int cond) const {
  const auto found = std::ranges::find(conds, cond, &Cond::cond);
  return found == conds.end() ? 0 : found->value;
}

const LifeSkillRow* lifeskillconfig::find(int id) {
  const auto found = rules().skills.find(id);
  return found == rules().skills.end() ? nullptr : &found->second;
}

int lifeskillconfig::weaponLimit() { return rules().weaponLimit; }

const std::vector<FaceRow>& changefaceconfig::facesInfo() { return rules().faces; }

const FaceRow* changefaceconfig::find(std::int64_t npcId) {
  const auto found = std::ranges::find(facesInfo(), npcId, &FaceRow::npcId);
  return found == facesInfo().end() ? nullptr : &*found;
}

double fishingconfig::fishTime() { return rules().fishTime; }

const std::vector<fishingconfig::Spot>& fishingconfig::spots() { return rules().fishingSpots; }

const std::vector<fishingconfig::Catch>& fishingconfig::catches() { return rules().catches; }

bool resolveitems::accepts(const ItemRow& item, int level) {
  // A resolve value of 0 marks an item that cannot be taken apart at any level.
  return item.resolve.value > 0 && item.resolve.levelLimit <= level;
}

std::int64_t resolveitems::yieldOf(const ItemRow& item, int level) {
  // The yield grows by divisor times the base value with each level, rounded down: value 25,
  // divisor 0.5 and level 1 give 37.5, so 37.
  const double yield = std::floor((1 + level * item.resolve.divisor) * item.resolve.value);
  // The clamp comes before the cast, because casting a double that the integer type cannot hold is
  // undefined.
  return static_cast<std::int64_t>(std::clamp<double>(yield, 0, INT32_MAX));
}

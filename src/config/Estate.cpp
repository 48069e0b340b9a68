/*
 * Loads the estate's buildings and its settings, and computes prices, durations and mission
 * chances from them. Buildings form a table by kind, whereas slots, missions and crafts lie
 * together in one shared record that the look-ups search. Numbers used as divisors are given a
 * range above zero when they are read. The methods only read the configuration, so the caller
 * supplies the current level, count or time left.
 */
#include "config/Estate.h"

#include <cmath>

#include "config/EntryAt.h"
#include "config/Knights.h"

static void readFields(config::Fields& field, BuildingRow::Shop::Goods& goods) {
  field("moneyCount", goods.moneyCount, {0, 1e9});
  field("giveCount", goods.giveCount, {1, 9999});
}

static void readFields(config::Fields& field, BuildingRow::Shop& shop) {
  field("refreshCount", shop.refreshCount);
  field("refreshConsume", shop.refreshConsume);
  field("items", shop.items);
}

static void readFields(config::Fields& field, BuildingRow::SmithyItem& item) {
  field("levelLimit", item.levelLimit);
  field("consume", item.consume);
}

static void readFields(config::Fields& field, BuildingRow::Produce& produce) {
  field("itemId", produce.itemId);
  field("seconds", produce.seconds, {1, 1e6});
  field("most", produce.most, {0, 9999});
}

static void readFields(config::Fields& field, BuildingRow& row) {
  field("id", row.id);
  field("type", row.type, {1, BuildingRow::CATEGORIES});
  field("name", row.name);
  field("modelId", row.modelId);
  field("scale", row.scale, {1, 1000});
  field("hobby", row.hobby);
  field("levelUpConsumes", row.levelUpConsumes);
  field("levelDuration", row.levelDuration);
  field("openLimit", row.openLimit);
  field("desc", row.desc);
  field("addDesc", row.addDesc);
  field("enterDesc", row.enterDesc);
  field("enterCount", row.enterCount);
  field("maxBuildCount", row.maxBuildCount);
  field("copper", row.copper);
  field("gold", row.gold);
  field("items", row.items);
  field("produce", row.produce);
}

static void readFields(config::Fields& field, EstateConfig::Slot& slot) {
  field("slotPosX", slot.slotPosX);
  field("slotPosY", slot.slotPosY);
}

static void readFields(config::Fields& field, EstateConfig::LevelParam& param) {
  field("f1", param.f1, {0.01, 1e6});  // a divisor
  field("f2", param.f2);
  field("f3", param.f3);
  field("f4", param.f4);
}

static void readFields(config::Fields& field, EstateConfig::Target& target) {
  field("targetIcon", target.targetIcon);
  field("targetName", target.targetName);
  field("craftNeeded", target.craftNeeded);
}

static void readFields(config::Fields& field, EstateConfig::Mission& mission) {
  field("id", mission.id);
  field("missionName", mission.missionName);
  field("missionLvl", mission.missionLvl);
  field("missionType", mission.missionType);
  field("missionTime", mission.missionTime, {0, 1e7});
  field("missionBaseSuc", mission.missionBaseSuc);
  field("missionPeople", mission.missionPeople, {1, 100});  // a divisor
  field("missionSource", mission.missionSource);
  field("awardEXPKnight", mission.awardEXPKnight);
  field("craftsNeeded", mission.craftsNeeded);
  field("targets", mission.targets);
  field("awards", mission.awards);
}

static void readFields(config::Fields& field, EstateConfig::Craft& craft) {
  field("id", craft.id);
  field("craftName", craft.craftName);
  field("craftDes", craft.craftDes);
  field("craftAction", craft.craftAction);
  field("icon", craft.icon);
}

static void readFields(config::Fields& field, EstateConfig& estate) {
  field("slotsConfig", estate.slotsConfig);
  field("levelParam", estate.levelParam);
  field("count", estate.count, {0, 1e6});
  field("missions", estate.missions);
  field("crafts", estate.crafts);
}

// `count` refreshes are already done, so the next one is number `count + 1` and its price has the
// index `count`. A negative count gives null, as does a list that is too short.
const Cost* BuildingRow::Shop::refreshPrice(int count) const {
  const int next = count + 1;
  const bool isOffered = next >= 1 && next < refreshCount && next <= std::ssize(refreshConsume);
  return isOffered ? &refreshConsume[static_cast<std::size_t>(count)] : nullptr;
}

// Level 0, a building not yet constructed, uses the first entry. Levels past the end of the list
// take 0 seconds.
int BuildingRow::secondsAt(int level) const { return config::valueAt(levelDuration, std::max(level, 1)); }

int BuildingRow::enterCountAt(int level) const { return config::valueAt(enterCount, level); }

std::vector<Cost> BuildingRow::upgradePrice() const {
  std::vector<Cost> price;
  // Both sizes are tested before the access, because the list or its first slot may be empty. Only
  // the first cost of the slot is used.
  if (!levelUpConsumes.empty() && !levelUpConsumes[0].empty()) price.push_back(levelUpConsumes[0][0]);
  if (levelUpConsumes.size() > 1 && levelUpConsumes.back().size() > 1) price.push_back(levelUpConsumes[1][0]);
  return price;
}

// Rounds up to whole minutes and charges for at least one: 61 seconds cost two minutes, 60 seconds
// one, and 0 seconds still one.
std::int64_t EstateConfig::speedUpPrice(std::int64_t secondsLeft) const {
  return count * std::max<std::int64_t>((secondsLeft + 59) / 60, 1);
}

// Adds up hundredths of a percent and converts to percent only at the end. A knight without a
// matching skill leaves just the mission's base chance, since every other part is a multiple of
// the matches.
std::int64_t EstateConfig::chanceOf(const Mission& mission, const KnightRow& knight, int level,
                                    std::int64_t friendly) const {
  const KnightRow::MissionCraft known = knight.craftsAt(friendly);

  // Counts the skills of all targets, repeated ones included.
  std::size_t needed = 0;
  for (const Target& target : mission.targets) needed += target.craftNeeded.size();
  std::int64_t matches = 0;
  for (const int skill : mission.craftsNeeded) matches += std::ranges::count(known.skillId, skill);

  // The added 1 keeps the divisor above zero for a mission whose targets need no skills. With 4
  // needed and 2 matched, this is 10000 / 5 * 2 = 4000; for a mission of two people `share` is
  // then 2000.
  const double bySkills = 10000.0 / static_cast<double>(needed + 1) * static_cast<double>(matches);
  const double share = bySkills / mission.missionPeople;
  double byCrafts = 0;
  for (const int id : known.strong) {
    const Craft* craft = villaCraftsReader::getCraftsConfig(id);
    // Unknown crafts are passed over, and so are those that only raise the reward, whose large
    // `craftAction` would swamp the sum. An action of 0.5 adds 1000 to a share of 2000.
    if (craft && !craft->bringsMore()) byCrafts += craft->craftAction * share;
  }
  // A knight below the mission's level gets a negative part. Five levels above it with `f1` = 10
  // give half the share, here 1000, as long as `f3` and `f4`, the lower and upper limits in
  // shares, allow it.
  double byLevel = share * ((level - mission.missionLvl) / levelParam.f1);
  if (byLevel <= levelParam.f3 * share)
    byLevel = levelParam.f3 * share;
  else if (byLevel >= levelParam.f4 * share)
    byLevel = levelParam.f4 * share;
  // With a base of 500 the example gives 500 + 4000 + 2000 + 1000 + 1000 = 8500, thus 85 percent.
  // Fractions are rounded down.
  return static_cast<std::int64_t>(
      std::floor((mission.missionBaseSuc + bySkills + share + byCrafts + byLevel) / 100));
}

const EstateConfig& villaconfig::get() { return config::record<EstateConfig>(); }

const EstateConfig::Slot* villaconfig::findSlot(int slotId) {
  const auto& slots = get().slotsConfig;
  const auto found = slots.find(slotId);
  return found == slots.end() ? nullptr : &found->second;
}

const config::Table<BuildingRow>& villaconfig::buildings() { return config::table<BuildingRow>(); }

const BuildingRow* villaconfig::findBuilding(std::int64_t kind) { return buildings().find(kind); }

// Searches from the front, so the first of several rows with the same id is found. The pointer
// leads into the list passed in, which has to outlive it.
template <class Row>
static const Row* findById(const std::vector<Row>& rows, std::int64_t id) {
  const auto found = std::ranges::find(rows, id, &Row::id);
  return found == rows.end() ? nullptr : &*found;
}

const EstateConfig::Mission* missionsReader::getMissionsConfig(std::int64_t id) {
  return findById(villaconfig::get().missions, id);
}

const EstateConfig::Craft* villaCraftsReader::getCraftsConfig(std::int64_t id) {
  return findById(villaconfig::get().crafts, id);
}

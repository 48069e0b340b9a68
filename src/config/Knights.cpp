/*
 * Reads the knights and the rules of their training, and computes what depends on friendliness and
 * level. Rows of knights form a table searched by id, while the shared rules are a single record.
 * Points of friendliness are a running total: `friendshipOf` turns them into a level and a
 * remainder, and `craftsAt` compares the total itself with its ranges.
 */
#include "config/Knights.h"

#include "config/EntryAt.h"
#include "config/Items.h"
#include "config/Levels.h"

static void readFields(config::Fields& field, KnightRow::MissionCraft& craft) {
  field("range", craft.range);
  field("skillId", craft.skillId);
  field("strong", craft.strong);
  // `craftsAt` reads both ends by index, so a range of any other length is refused on loading.
  if (craft.range.size() != 2) throw pv::Error("a range of friendliness has two ends");
}

static void readFields(config::Fields& field, KnightRow::Preference& preference) {
  field("gifts", preference.gifts);
  field("friendlyBase", preference.friendlyBase, {0, 10000});
  field("correctionValue", preference.correctionValue, {0, 10000});
}

static void readFields(config::Fields& field, KnightRow::LikedItem& item) {
  field("addFriendly", item.addFriendly, {0, 10000});
}

static void readFields(config::Fields& field, KnightRow::QualityStep& step) {
  // The attribute is read from the same object as `desc`, not from a nested one, so its keys stand
  // beside it.
  readFields(field, step.attr);
  field("desc", step.desc);
}

static void readFields(config::Fields& field, KnightRow& row) {
  field("id", row.id);
  // Has to follow the id and precede the field `icon`, which may replace the default. No field is
  // read into `modelId`, so that one stays equal to the id.
  row.modelId = row.icon = row.id;
  field("name", row.name);
  field("grade", row.grade, {1, KnightRow::GRADES});
  field("icon", row.icon);
  field("type", row.type);
  field("attackSpeed", row.attackSpeed);
  field("maxQuality", row.maxQuality, {0, 100});
  field("friendly", row.friendly, {0, 1e6});
  field("skills", row.skills);
  field("karmas", row.karmas);
  field("conds", row.conds);
  field("dimension", row.dimension);
  // Makes sure that there is a value for each dimension; missing ones are 0.
  row.dimension.resize(KnightRow::DIMENSIONS);
  field("speciality", row.speciality);
  field("missionCraft", row.missionCraft);
  field("DegreeOfPreference", row.DegreeOfPreference);
  field("likeItemTypes", row.likeItemTypes);
  field("qualityAttr", row.qualityAttr);
  field("meetLevel", row.meetLevel);
  field("level", row.level, {1, 1000});
  field("xinfa", row.xinfa);
}

static void readFields(config::Fields& field, KnightConfig::Ratio& ratio) {
  field("ptype", ratio.ptype);
  field("addRatio", ratio.addRatio);
}

static void readFields(config::Fields& field, KnightConfig::FriendLevel& level) {
  field("needFriendly", level.needFriendly, {0, 1e6});
  field("name", level.name);
  field("ratios", level.ratios);
}

static void readFields(config::Fields& field, KnightConfig::Karma& karma) {
  field("name", karma.name);
  field("keGroup", karma.keGroup);
  field("friendIdAttr", karma.friendIdAttr);
}

static void readFields(config::Fields& field, KnightConfig::LevelItem& item) {
  field("addExp", item.addExp, {0, 1e6});
}

static void readFields(config::Fields& field, KnightConfig::BreakThrough& price) {
  field("count", price.count);
  field("money", price.money);
}

static void readFields(config::Fields& field, KnightConfig& table) {
  field("friendlys", table.friendlys);
  field("karmasInfos", table.karmasInfos);
  field("upLevelItems", table.upLevelItems);
  field("breakThroughItem", table.breakThroughItem);
}

// An item liked by its id goes before its gift type, unless its entry adds nothing. Otherwise the
// type decides: a base of 10 and a correction of 5 make a gift of colour 3 worth 25. If several
// preferences list the type, the last one counts, and if none does, the result is 0.
int KnightRow::giftValue(const ItemRow& gift) const {
  const auto liked = likeItemTypes.find(gift.id);
  if (liked != likeItemTypes.end() && liked->second.addFriendly > 0) return liked->second.addFriendly;
  int value = 0;
  for (const Preference& degree : DegreeOfPreference)
    if (std::ranges::count(degree.gifts, gift.giftType) > 0)
      value = degree.friendlyBase + degree.correctionValue * gift.color;
  return value;
}

// Both ends belong to the range. Where ranges overlap, the last one that fits is taken.
KnightRow::MissionCraft KnightRow::craftsAt(std::int64_t points) const {
  MissionCraft crafts;
  for (const MissionCraft& bracket : missionCraft)
    if (bracket.range.size() == 2 && points >= bracket.range[0] && points <= bracket.range[1])
      crafts = bracket;
  return crafts;
}

const KnightConfig::FriendLevel* KnightConfig::friendLevel(int level) const {
  return config::entryAt(friendlys, level);
}

KnightConfig::BreakThrough KnightConfig::breakThroughTo(int quality) const {
  return config::valueAt(breakThroughItem, quality);
}

namespace knighterrantconfig {

const config::Table<KnightRow>& knightErrants() { return config::table<KnightRow>(); }

const KnightRow* find(std::int64_t id) { return knightErrants().find(id); }

const KnightConfig& get() { return config::record<KnightConfig>(); }

// Pays for the levels in order until the remainder is too small for the next. If the levels need
// 100, 200 and 300, then 350 points reach level 2 with 50 left, and exactly 100 reach level 1 with
// 0 left. Beyond the last level the remainder just keeps growing.
Friendship friendshipOf(std::int64_t points) {
  Friendship reached{.progress = points};
  for (const KnightConfig::FriendLevel& level : get().friendlys) {
    if (level.needFriendly > reached.progress) break;
    reached.progress -= level.needFriendly;
    ++reached.level;
  }
  return reached;
}

double experienceNeeded(int level) {
  // At the top level the last row is used again, as there is no next one. Dividing as a double
  // keeps the half of an odd number: 25 gives 12.5.
  return static_cast<double>(levelupexps::get(std::min(level + 1, levelupexps::size()))) / 2;
}

}  // namespace knighterrantconfig

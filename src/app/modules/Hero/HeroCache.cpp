/*
 * Stores the knights that the server reports and answers the screens' questions about them. Both
 * the full list and single updates go through knightInfoDataChange, which turns away ids without a
 * config row; that is why the other methods use row without a check. Queries by id share getKnight
 * and give an empty result, zero or nothing for an unknown knight. The team and grade lists are
 * filtered copies, so the stored order stays that of arrival. The static helpers work from their
 * arguments and the config or text tables alone.
 */
#include "app/modules/Hero/HeroCache.h"

#include <algorithm>

#include "app/common/Lang.h"
#include "app/gamedefine/server/PropertyIdDef.h"
#include "app/managers/Cache.h"
#include "app/modules/Player/PlayerCache.h"
#include "engine/core/Log.h"

namespace {

using enum Define::PropertyIndex;

/// The outer attack takes the player's only slot of attack, and the armour-break rate that of parrying.
constexpr std::pair<Define::PropertyIndex, PropertSlot> SLOTS[] = {
    {P_MAXHP, PropertSlot::hp},
    {P_MP, PropertSlot::mp},
    {P_ATTACK_SPEED, PropertSlot::attackSpeed},
    {P_OUT_ATTACK, PropertSlot::attack},
    {P_IN_DEFENCE, PropertSlot::inDefence},
    {P_OUT_DEFENCE, PropertSlot::outDefence},
    {P_CRITRATE, PropertSlot::critRate},
    {P_HITRATE, PropertSlot::hitRate},
    {P_DODGERATE, PropertSlot::dodgeRate},
    {P_DEFCRITRATE, PropertSlot::defCritRate},
    {P_CRIT, PropertSlot::crit},
    {P_ARMORRATE, PropertSlot::resistRate},
};

}  // namespace

// Clearing first drops knights that the new list no longer names. An id that occurs twice in the
// list updates its one entry instead of adding a second.
void HeroCache::setKnightInfoData(const std::vector<Protos::CommKEData>& list) {
  knights_.clear();
  for (const Protos::CommKEData& knight : list) knightInfoDataChange(knight);
}

void HeroCache::knightInfoDataChange(const Protos::CommKEData& pushed) {
  const KnightRow* row = knighterrantconfig::find(pushed.id);
  if (!row) return pv::Log::line("skipped the unknown knight " + std::to_string(pushed.id));
  auto knight = std::ranges::find(knights_, row->id, &Knight::id);
  // Only a new knight takes friendId and row; later updates leave both alone. Inserting may move
  // the whole vector, so the iterator is taken anew from the result and earlier pointers to
  // knights become invalid.
  if (knight == knights_.end())
    knight = knights_.insert(knight, {.id = row->id, .friendId = pushed.friendId, .row = row});
  // The fields from here on are overwritten without comparison, so a message has to carry the
  // knight's full state, not just what changed.
  knight->quality = pushed.quality;
  knight->level = pushed.level;
  knight->levelExp = pushed.levelExp;
  knight->friendly = pushed.friendly;
  knight->fightValue = pushed.fightValue;
  knight->inTeam = static_cast<KnightStatus>(pushed.keStatus);
  knight->xinfaSkillId = static_cast<int>(pushed.xinfaSkillId);
  knight->xinfaLevel = pushed.xinfaLevel;
  knight->xinfaLayer = pushed.xinfaLayer;
  knight->props = pushed.props;
}

const Knight* HeroCache::getKnight(std::int64_t id) const {
  // The 64-bit id is compared without narrowing, so one beyond the range of int matches no knight
  // instead of wrapping round to another.
  const auto knight = std::ranges::find(knights_, id, &Knight::id);
  return knight == knights_.end() ? nullptr : &*knight;
}

std::vector<Knight> HeroCache::getTeamHeroData() const {
  std::vector<Knight> team = knights_;
  std::erase_if(team, [](const Knight& knight) { return knight.inTeam != KnightStatus::inTeam; });
  // Negating the level puts the higher one first: grade 1 at level 20, then grade 1 at level 10,
  // then grade 2 at level 90. The id settles ties, so the order doesn't depend on arrival, and the
  // selector's row numbers rely on it.
  std::ranges::sort(
      team, {}, [](const Knight& knight) { return std::tuple(knight.row->grade, -knight.level, knight.id); });
  return team;
}

std::vector<Knight> HeroCache::getKngihtByGrade(int grade) const {
  std::vector<Knight> list = knights_;
  std::erase_if(list, [grade](const Knight& knight) { return knight.row->grade != grade; });
  return list;
}

std::int64_t HeroCache::getKnightFightValue() const {
  std::int64_t sum = 0;
  for (const Knight& knight : knights_) sum += knight.fightValue;
  return sum;
}

std::int64_t HeroCache::getTeamFightValue() const {
  return Cache::playerCache().getFightValue() + getKnightFightValue();
}

PropertList HeroCache::getKnightProperyList(std::int64_t id) const {
  const Knight* knight = getKnight(id);
  if (!knight) return {};
  PropertList list;
  // Properties that SLOTS doesn't name are passed over, and slots that no property fills keep
  // their initial value. If an id is repeated, the last value wins.
  for (const Protos::CommPropData& prop : knight->props)
    for (const auto& [property, slot] : SLOTS)
      if (Define::PropertyIndex{prop.propId} == property) list[slot] = prop.propValue;
  return list;
}

std::optional<int> HeroCache::getAttackSpeed(std::int64_t id) const {
  const Knight* knight = getKnight(id);
  return knight ? std::optional(knight->row->attackSpeed) : std::nullopt;
}

// A known knight gives its stored id even if that is 0; only an unknown knight gives nullopt.
std::optional<int> HeroCache::getKnightXinFaId(std::int64_t id) const {
  const Knight* knight = getKnight(id);
  return knight ? std::optional(knight->xinfaSkillId) : std::nullopt;
}

LearnedSkill HeroCache::getKnightXinFaData(std::int64_t id) const {
  const Knight* knight = getKnight(id);
  if (!knight) return {};
  LearnedSkill art{.uid = knight->xinfaSkillId, .stage = knight->xinfaLayer, .level = knight->xinfaLevel};
  // Takes no arguments, so the skill, layer and level are put into the object before the call.
  art.readConfig();
  return art;
}

std::int64_t HeroCache::getKnigheFriendlyByUis(std::int64_t id) const {
  const Knight* knight = getKnight(id);
  return knight ? knight->friendly : 0;
}

// With four levels in the config, points that pay for level 3 give 4, and points that pay for
// level 4 give 0, because there is no level 5 to find.
int HeroCache::getKnightFriendLevel(std::int64_t points) {
  const int next = knighterrantconfig::friendshipOf(points).level + 1;
  return knighterrantconfig::get().friendLevel(next) ? next : 0;
}

const KnightConfig::FriendLevel* HeroCache::getKnightFriendLy(std::int64_t points) {
  return knighterrantconfig::get().friendLevel(knighterrantconfig::friendshipOf(points).level);
}

std::optional<std::string> HeroCache::getKnightLoveItemName(int giftType) {
  static constexpr const char* keys[] = {"hero_gift_qin", "hero_gift_qi",  "hero_gift_shu", "hero_gift_hua",
                                         "hero_gift_shi", "hero_gift_jiu", "hero_gift_cha", "hero_gift_fan",
                                         "hero_gift_bu",  "hero_gift_fa"};
  // Kinds count from 1: 1 reads keys[0] and 10 reads keys[9], while 0 and 11 give nothing. The
  // upper bound follows the array, so a key added at the end is accepted at once.
  if (giftType < 1 || giftType > std::ssize(keys)) return std::nullopt;
  return Lang::ClientTexts(keys[giftType - 1]);
}

std::string HeroCache::getKnightNameById(std::int64_t id) {
  const KnightRow* row = knighterrantconfig::find(id);
  return row ? row->name : "";
}

std::string HeroCache::gerKnightNameByIdList(const std::vector<int>& ids) {
  std::string names;
  for (const int id : ids) {
    // Puts a separator before each name but the first, so three ids give two. An id without a row
    // still adds its markup around an empty name, and so still counts as an entry.
    if (!names.empty()) names += "<font style={color='#9F7744'}>、</font>";
    names += formatText("<font style={color='#3f9818'}>%s</font>", getKnightNameById(id));
  }
  return names;
}

HeroCache& Cache::heroCache() { return ofRole<HeroCache>(); }

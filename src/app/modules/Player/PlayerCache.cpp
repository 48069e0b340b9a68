/*
 * Holds the player's own state and turns server reports into stored values and events.
 * `setLoginGameReturn` fills the entity record and the attribute list at the entry into the game,
 * and `setProperty` then applies single changes. Both rely on the tables below, which tie a
 * property to a field of the record and, where needed, to a list slot or a currency unit. What the
 * record has no field for lives in `role_`. Setters store a value before they raise its event, so
 * listeners already read the new state.
 */
#include "app/modules/Player/PlayerCache.h"

#include <algorithm>
#include <climits>
#include <optional>

#include "app/common/GameDefConfig.h"
#include "app/common/ModelUtil.h"
#include "app/gamebase/map/EntityUtil.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamedefine/client/ModuleType.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/globalvar/Settings.h"
#include "app/modules/GameGuide/GuideEvents.h"
#include "app/modules/Player/Cache/KingEntity.h"
#include "app/modules/Player/Cache/MoneyEvents.h"
#include "config/Levels.h"
#include "engine/core/Runtime.h"
#include "schema/binary/default.h"
#include "schema/remote/gamedef.h"

using Define::number;
using Define::PropertyIndex;
using EventDispatcher::dispatchEvent;
using Proto::BroadCast::SEntityInfo;
using Proto::Public::EEntityAttribute;
using Proto::Public::EPriceUnit;
using Proto::Public::SFightAttribute;
using enum PropertyIndex;
using enum EPriceUnit;

PlayerCache& Cache::playerCache() { return pv::moduleState<PlayerCache>(); }

namespace {

constexpr int DEFAULT_CAREER = 1;
constexpr int FIRST_LEVEL_WITH_EXP_ADDITION = 45;

/// A number of the record, and the slot that shows it in the attribute list. Both attacks share one, which
/// begins with the inner attack and then shows what has changed last.
struct Stat {
  PropertyIndex property;
  int SEntityInfo::*field;
  // Without a slot the number is kept in the record but doesn't appear in the attribute list.
  std::optional<PropertSlot> slot = {};
};

// The order matters for a shared slot: `listAttributes` keeps the first row it meets, so
// `P_IN_ATTACK` has to stand before `P_OUT_ATTACK`. A property belongs in one table only, because
// `setProperty` stops at the first table that knows it.
constexpr Stat STATS[] = {
    {P_HP, &SEntityInfo::hp, PropertSlot::hp},
    {P_MP, &SEntityInfo::mp, PropertSlot::mp},
    {P_MAXHP, &SEntityInfo::maxHp},
    {P_MAXMP, &SEntityInfo::maxMp},
    {P_SPEED, &SEntityInfo::speed},
    {P_ATTACK_SPEED, &SEntityInfo::attackSpeed, PropertSlot::attackSpeed},
    {P_IN_ATTACK, &SEntityInfo::inAttack, PropertSlot::attack},
    {P_OUT_ATTACK, &SEntityInfo::outAttack, PropertSlot::attack},
    {P_IN_DEFENCE, &SEntityInfo::inDefence, PropertSlot::inDefence},
    {P_OUT_DEFENCE, &SEntityInfo::outDefence, PropertSlot::outDefence},
    {P_CRIT, &SEntityInfo::crit, PropertSlot::crit},
    {P_DEFCRIT, &SEntityInfo::defCrit},
    {P_CRITRATE, &SEntityInfo::critRate, PropertSlot::critRate},
    {P_DEFCRITRATE, &SEntityInfo::defCritRate, PropertSlot::defCritRate},
    {P_HITRATE, &SEntityInfo::hitRate, PropertSlot::hitRate},
    {P_DODGERATE, &SEntityInfo::dodgeRate, PropertSlot::dodgeRate},
    {P_RESISTRATE, &SEntityInfo::resistRate, PropertSlot::resistRate},
    {P_ARMORRATE, &SEntityInfo::armorRate, PropertSlot::armorRate},
    {P_IN_ARMORRATE, &SEntityInfo::inArmorRate, PropertSlot::inArmorRate},
    {P_ARMOR, &SEntityInfo::armor, PropertSlot::armor},
    {P_IN_ARMOR, &SEntityInfo::inArmor, PropertSlot::inArmor},
    {P_CRIT_VALUE, &SEntityInfo::critValue, PropertSlot::critValue},
    {P_DEFCRIT_VALUE, &SEntityInfo::defCritValue, PropertSlot::defCritValue},
    {P_HIT_VALUE, &SEntityInfo::hitValue, PropertSlot::hitValue},
    {P_DODGE_VALUE, &SEntityInfo::dodgeValue, PropertSlot::dodgeValue},
    {P_STAND_POINT, &SEntityInfo::standPoint},
    {P_JOB, &SEntityInfo::job},
    {P_VIP_LEVEL, &SEntityInfo::vipLevel},
};

/// A 64-bit number of the record.
struct Amount {
  PropertyIndex property;
  std::int64_t SEntityInfo::*field;
};

// `setProperty` stores these without clamping and without an event. `exp` and `maxExp` are the
// high halves of the two experience numbers, `expex` and `maxExpEx` the low ones.
constexpr Amount AMOUNTS[] = {
    {P_EXP, &SEntityInfo::exp},          {P_EXP_EX, &SEntityInfo::expex},
    {P_MAX_EXP, &SEntityInfo::maxExp},   {P_MAX_EXP_EX, &SEntityInfo::maxExpEx},
    {P_RENOWN, &SEntityInfo::renown},    {P_LILIAN, &SEntityInfo::lilian},
    {P_ROOT_EXP, &SEntityInfo::rootExp}, {P_GUILD_ID, &SEntityInfo::guildId},
};

/// A balance that the record holds.
struct Currency {
  PropertyIndex property;
  EPriceUnit unit;
  std::int64_t SEntityInfo::*field;
};

// The table is searched in two ways: by property when the server reports a change, and by unit in
// `getMoneyByUnit` and `setMoney`. A unit without a row here is kept in `role_.balances`.
constexpr Currency CURRENCIES[] = {
    {P_COIN, EPriceUnitGoldBind, &SEntityInfo::coin},
    {P_YB, EPriceUnitDiamond, &SEntityInfo::YB},
    {P_BIND_YB, EPriceUnitDiamondBind, &SEntityInfo::bindYB},
    {P_HONOR, EPriceUnitHonour, &SEntityInfo::honor},
};

constexpr PropertyIndex LOOKS[] = {P_EYES, P_CLOTHES, P_HAIR, P_MOUTH, P_WEAPON, P_CHANGE_MODEL};

struct FightAttribute {
  const char* name;
  int SFightAttribute::*field;
};

// `setFightAttribute` walks through this table, so an attribute without a row is neither stored
// nor shown as a change. The name is the key for the text that floats over the player.
constexpr FightAttribute USING_FIGHT_ATTRIBUTES[] = {
    {"maxLife", &SFightAttribute::maxLife},
    {"physicalAttack", &SFightAttribute::physicalAttack},
    {"physicalDefense", &SFightAttribute::physicalDefense},
    {"physicalCrit", &SFightAttribute::physicalCrit},
    {"toughness", &SFightAttribute::toughness},
    {"hit", &SFightAttribute::hit},
    {"jouk", &SFightAttribute::jouk},
    {"armor", &SFightAttribute::armor},
    {"vHurt", &SFightAttribute::vHurt},
    {"hurt", &SFightAttribute::hurt},
    {"relief", &SFightAttribute::relief},
    {"speed", &SFightAttribute::speed},
    {"hurtRelief", &SFightAttribute::hurtRelief},
};

/// Null if no row has that value in that column.
template <class Row, std::size_t COUNT, class Key>
const Row* findRow(const Row (&rows)[COUNT], Key Row::*column, Key key) {
  const Row* const row = std::ranges::find(rows, key, column);
  return row == std::end(rows) ? nullptr : row;
}

// A plain cast could turn a large number negative. Here 3000000000 becomes 2147483647.
int clampToInt(std::int64_t value) {
  return static_cast<int>(std::clamp<std::int64_t>(value, INT_MIN, INT_MAX));
}

/// Both halves are unsigned 32-bit numbers, also when they were sent with a sign.
std::int64_t joinHalves(std::int64_t high, std::int64_t low) {
  // Each half is cut to 32 unsigned bits before it is widened. Otherwise a low half of -1 would
  // fill the high half with ones as well; this way it counts as 4294967295. For example, high 1
  // and low 5 give 4294967296 + 5 = 4294967301.
  const std::uint64_t whole =
      std::uint64_t{static_cast<std::uint32_t>(high)} << 32 | static_cast<std::uint32_t>(low);
  // A high half with its top bit set would make the signed result negative, so the number stops at
  // `INT64_MAX`.
  return static_cast<std::int64_t>(std::min<std::uint64_t>(whole, INT64_MAX));
}

void checkGuide(int level) {
  dispatchEvent(EventType::GAME_GUIDE_CHECK, {Define::GAME_GUIDE_TRIGGER_TYPE::LEVEL, level});
}

SEntityInfo offlineCharacter() {
  return {.handle = 100011111111,
          .entityName = "王中王",
          .actorId = 50000,
          .hp = 1000,
          .maxHp = 100,
          .career = DEFAULT_CAREER,
          .level = 10,
          .speed = 225,
          .dir = static_cast<int>(MapDefines::ModelFaces::FACE_FL),
          .weapons = {{number(EEntityAttribute::EAttributeClothes), 110001}},
          .x = 945,
          .y = 945};
}

/// Copies all but the balances, the fight value and the looks, which raise events.
void copyActor(const Protos::ServerCreateMainActor& actor, SEntityInfo& record) {
  record.entityName = actor.actorName;
  // The message's own position goes into `posx` and `posy`. The map position in `x` and `y` starts
  // again at 0, so none is left over from an earlier entry, until `setEntityPosition` sets it.
  record.sceneId = 0;
  record.x = 0;
  record.y = 0;
  record.dir = static_cast<int>(MapDefines::ModelFaces::FACE_FL);
  record.career = DEFAULT_CAREER;
  record.status = 0;  // a meditation ends with the connection, and no message says so

// The cast allows the message and the record to use different number types for the same field.
#define COPY(field) record.field = static_cast<decltype(record.field)>(actor.field)
  COPY(handle);
  COPY(serverId);
  COPY(actorId);
  COPY(level);
  COPY(posx);
  COPY(posy);
  COPY(speed);
  COPY(sex);
  COPY(modelId);
  COPY(icon);
  COPY(job);
  COPY(jingjieTitle);
  COPY(standPoint);
  COPY(hp);
  COPY(maxHp);
  COPY(mp);
  COPY(maxMp);
  COPY(exp);
  COPY(expex);
  COPY(maxExp);
  COPY(maxExpEx);
  COPY(rootExp);
  COPY(lilian);
  COPY(renown);
  COPY(strength);
  COPY(agility);
  COPY(savvy);
  COPY(humble);
  COPY(veins);
  COPY(talent);
  COPY(attackSpeed);
  COPY(inAttack);
  COPY(outAttack);
  COPY(inDefence);
  COPY(outDefence);
  COPY(hitRate);
  COPY(dodgeRate);
  COPY(critRate);
  COPY(defCritRate);
  COPY(resistRate);
  COPY(armorRate);
  COPY(inArmorRate);
  COPY(crit);
  COPY(defCrit);
  COPY(armor);
  COPY(inArmor);
  COPY(critValue);
  COPY(hitValue);
  COPY(dodgeValue);
  COPY(defCritValue);
  COPY(antitoxic);
  COPY(damageAppend);
  COPY(damageDerate);
  COPY(guildId);
  COPY(guildExp);
  COPY(guildFbScore);
#undef COPY
}

PropertList listAttributes(const SEntityInfo& record) {
  // These six change only at the next entry into the game.
  PropertList list{{PropertSlot::strength, record.strength}, {PropertSlot::agility, record.agility},
                   {PropertSlot::savvy, record.savvy},       {PropertSlot::humble, record.humble},
                   {PropertSlot::veins, record.veins},       {PropertSlot::talent, record.talent}};
  // `try_emplace` leaves an existing entry alone. With an inner attack of 120 and an outer attack
  // of 90, the shared slot starts at 120.
  for (const Stat& stat : STATS)
    if (stat.slot) list.try_emplace(*stat.slot, record.*stat.field);
  return list;
}

}  // namespace

PlayerCache::PlayerCache() {
  // This fills the record that the member initializer has already made, instead of replacing it.
  if (settings().IGONRE_LOGIN) *entityInfo_ = offlineCharacter();
}

void PlayerCache::clear() {
  clearAchieves();
  stopTitleTicker();
  // A new object is made instead of emptying the old one. Whoever still shares the old record can
  // go on reading it, but no longer sees updates and has to fetch the new one.
  entityInfo_ = std::make_shared<SEntityInfo>();
  role_ = {};
}

void PlayerCache::setEntityInfo(std::shared_ptr<SEntityInfo> value) {
  if (!value) throw pv::Error("[PlayerCache] setEntityInfo param 'value' can't be a nil value!");
  // Both old values have to be read before the record is replaced, because the getters read
  // whatever record is current.
  const bool wasDead = getHp() <= 0;
  const int oldFightMode = getFightMode();
  entityInfo_ = std::move(value);
  // The entity on the map has to share the new record, and gets it before the events below, so
  // that listeners don't meet an entity with old data.
  if (const auto king = getKingEntity()) king->setData(entityInfo_);
  // Hit points that go from 0 to 350 count as a revival; from 200 to 350 they don't.
  if (wasDead && getHp() > 0) dispatchEvent(EventType::MAP_KING_REVIVAL_SUCCESS);
  if (getFightMode() != oldFightMode) dispatchEvent(EventType::PLAYER_FIGHT_MODE_UPDATED, {getFightMode()});
}

void PlayerCache::setLoginGameReturn(const Protos::ServerCreateMainActor& actorInfo) {
  // The record comes first, since the attribute list is built from it. The `setProperty` calls
  // follow for the values that `copyActor` leaves out.
  copyActor(actorInfo, *entityInfo_);
  propertList_ = listAttributes(*entityInfo_);
  // The HUD is open before this message arrives, so its widgets need the events.
  setProperty(P_COIN, actorInfo.coin);
  setProperty(P_YB, actorInfo.YB);
  setProperty(P_BIND_YB, actorInfo.bindYB);
  setProperty(P_HONOR, actorInfo.honor);
  // This also sets the combat power, which the message doesn't fill separately.
  setProperty(P_FIGHT_VALUE, actorInfo.fightValue);
  setProperty(P_EYES, actorInfo.eyes);
  setProperty(P_CLOTHES, actorInfo.clothes);
  setProperty(P_HAIR, actorInfo.hair);
  setProperty(P_MOUTH, actorInfo.mouth);
  setProperty(P_WEAPON, actorInfo.weapon);
  setProperty(P_CHANGE_MODEL, 0);  // a changed face ends with the connection
  // The level was copied straight into the record, past `setLevel`, so the guide check has to be
  // made here.
  checkGuide(getLevel());
}

void PlayerCache::setProperty(PropertyIndex property, std::int64_t value) {
  if (const Stat* stat = findRow(STATS, &Stat::property, property)) {
    getEntityInfo().*stat->field = clampToInt(value);
    // An entry is changed but never added here. Before the first entry into the game the list
    // therefore stays empty instead of holding a few stray values. For the attack slot, the attack
    // reported last wins.
    if (stat->slot && propertList_.contains(*stat->slot))
      propertList_[*stat->slot] = getEntityInfo().*stat->field;
  } else if (const Amount* amount = findRow(AMOUNTS, &Amount::property, property)) {
    getEntityInfo().*amount->field = value;
  } else if (const Currency* currency = findRow(CURRENCIES, &Currency::property, property)) {
    setMoney(currency->unit, value);
  } else if (std::ranges::count(LOOKS, property) > 0) {
    setLook(property, clampToInt(value));
  } else if (property == P_LEVEL) {
    // The old level is needed for the comparison and for the event. A repeated report of the same
    // level raises no `PLAYER_LEVEL_UPDATED`, though `setLevel` still runs the guide check.
    const int oldLevel = getLevel();
    setLevel(clampToInt(value));
    if (getLevel() != oldLevel) dispatchEvent(EventType::PLAYER_LEVEL_UPDATED, {getLevel(), oldLevel});
  } else if (property == P_FIGHT_VALUE) {
    setFightValue(value);
  }
}

PlayerCache::SEntityId PlayerCache::getEntityId() const {
  return MapDefines::EntityUtil::getEntityId(*entityInfo_);
}

std::string PlayerCache::getHeadPath() const { return ResDefine::getHeadPath(getModelId(), getPlayerHear()); }

std::map<Define::PropActor, int> PlayerCache::getPlayerModuleList() const {
  std::map<Define::PropActor, int> looks;
  for (const auto& [part, look] : entityInfo_->weapons) looks[Define::PropActor{part}] = look;
  return looks;
}

void PlayerCache::setLook(Define::PropActor part, int look) {
  if (part == P_HAIR) entityInfo_->hair = look;  // it also chooses the head picture
  // `exchange` stores the new look and returns the old one, so the event is raised only for a real
  // change. A part not seen before starts at 0; giving it look 0 raises nothing, while 110001
  // does.
  if (std::exchange(entityInfo_->weapons[number(part)], look) != look)
    dispatchEvent(EventType::PLAYER_EQUIP_UPDATED, {part, look});
}

std::string PlayerCache::getTitleCode() const {
  // The main title in the record goes first. Without one, the equipped hero title is used as text,
  // so 305 gives "305", and 0 means that none is equipped.
  const auto title = entityInfo_->titles.find(number(EEntityAttribute::EAttributeTitleMain));
  if (title != entityInfo_->titles.end()) return title->second;
  return getHeroTitleEquip() == 0 ? "" : std::to_string(getHeroTitleEquip());
}

void PlayerCache::setEntityPosition(int x, int y) {
  entityInfo_->x = x;
  entityInfo_->y = y;
}

// Raises no `PLAYER_LEVEL_UPDATED`; that is left to `setProperty`, which knows the old level.
void PlayerCache::setLevel(int level) {
  entityInfo_->level = level;
  updateExpAddition();
  checkGuide(level);
}

std::int64_t PlayerCache::getPlayerExp() const { return joinHalves(entityInfo_->exp, entityInfo_->expex); }

std::int64_t PlayerCache::getPlayerMaxExp() const {
  return joinHalves(entityInfo_->maxExp, entityInfo_->maxExpEx);
}

void PlayerCache::setWorldLevel(int level) {
  role_.otherInfo.world_level = level;
  // The bonus depends on both the world level and the player's level, so each of the two setters
  // has to work it out again.
  updateExpAddition();
}

void PlayerCache::updateExpAddition() {
  OtherInfo& info = role_.otherInfo;
  // At level 50 and world level 53 the bonus is looked up for a distance of 3. It is 0 at level
  // 44, which is below the threshold, and also when the world level is 50, because the distance
  // must be positive.
  const bool applies = getLevel() >= FIRST_LEVEL_WITH_EXP_ADDITION && info.world_level > getLevel();
  info.exp_addition = applies ? WorldLevelConfig::getExpByLevelDistance(info.world_level - getLevel()) : 0;
}

void PlayerCache::setFightValue(std::int64_t value) {
  entityInfo_->fightValue = value;
  entityInfo_->power = clampToInt(value);
  dispatchEvent(EventType::PLAYER_COMBAT_UPDATED, {getCombat()});
}

void PlayerCache::setFightAttribute(const SFightAttribute& value, bool needFlyText) {
  const auto king = getKingEntity();
  for (const auto& [name, field] : USING_FIGHT_ATTRIBUTES) {
    // The difference is taken in 64 bits, since two ints far apart could overflow an int. It has
    // to be computed before the stored value is overwritten below.
    const std::int64_t change = std::int64_t{value.*field} - role_.fightAttribute.*field;
    if (change == 0) continue;
    const bool isPercent = field == &SFightAttribute::hurtRelief;
    if (king && needFlyText)
      king->playKingAttrChangeEffect(GameDefConfig::getFightAttrName(name), change, isPercent);
    // The value is stored even without an entity on the map or floating text, so the next call
    // compares with the right number.
    role_.fightAttribute.*field = value.*field;
    // A changed speed is also handed to the entity on the map, whether or not the text floats.
    if (king && field == &SFightAttribute::speed) king->updateProperty(P_SPEED, value.speed);
  }
}

bool PlayerCache::isEntityInCanFightBackDict(const SEntityId& entityId) const {
  return std::ranges::count(role_.canFightBack, entityId) > 0;
}

std::int64_t PlayerCache::getMoneyByUnit(EPriceUnit unit) const {
  if (const Currency* currency = findRow(CURRENCIES, &Currency::unit, unit))
    return (*entityInfo_).*currency->field;
  // `find` is used because a lookup with brackets would add an entry for the unit, which a const
  // method can't do.
  const auto balance = role_.balances.find(unit);
  return balance == role_.balances.end() ? 0 : balance->second;
}

std::int64_t PlayerCache::setMoney(EPriceUnit unit, std::int64_t balance, const std::string& codeName) {
  const Currency* currency = findRow(CURRENCIES, &Currency::unit, unit);
  // For a unit outside the record, the brackets create a balance of 0 at its first report, so the
  // whole first amount counts as change.
  std::int64_t& stored = currency ? getEntityInfo().*currency->field : role_.balances[unit];
  balance = std::max<std::int64_t>(balance, 0);
  // With 500 stored, a new balance of 300 gives a change of -200. A balance of -5 is first raised
  // to 0 and gives -500. An unchanged balance is still announced, with a change of 0.
  const std::int64_t change = balance - std::exchange(stored, balance);
  MoneyUpdater::announce(unit, {balance, change, codeName});
  return change;
}

void PlayerCache::setIsFirstLogin(bool first) {
  // After `setIsSetFirst` the flag keeps its last value for the rest of the run; `clear` doesn't
  // lift this lock.
  if (!isSetFirst_) isFirstLogin_ = first;
}

void PlayerCache::setOpenTime(int day, std::int64_t time) {
  openDay_ = day;
  openTime_ = time;
}

std::string PlayerCache::getTarbarRedDotKeyByKey(const std::string& key) {
  // The module name and the key are joined with nothing between them, so whoever sets or reads the
  // prompt has to build its type the same way.
  return std::string(moduleName(ModuleType::PLAYER)) + key;
}

/*
 * Reads and writes the numbers of a role by property id and keeps the client in step with them.
 * Changes end in `setProperties`, which writes the fields, sends one message and then notifies the
 * listeners; `addAttributes`, `strengthen` and `exchangeGrants` work out new values and pass them
 * on to it. Experience is settled into levels, and a new level brings growth from `NATURE`. The
 * saved states `Growth`, `CountedPoints` and `Talents` remember what a role has already been
 * given, so that the entry can add what is missing without adding it twice.
 */
#include "rules/Properties.h"

#include <variant>

#include "Rules.h"
#include "config/Levels.h"
#include "schema/binary/common.h"
#include "schema/remote/command.h"
#include "schema/remote/entityupdate.h"

namespace standin {
namespace {

using enum PropertyIndex;
using Proto::Public::EEntityAttribute;
using Actor = ServerCreateMainActor;
using Member = std::variant<std::uint8_t Actor::*, std::uint16_t Actor::*, std::int32_t Actor::*,
                            std::uint32_t Actor::*>;

// Finds the field of a property, or null if it has none. The variant keeps the width of the field,
// so that reading and writing go through its own type. The map is static, so the pointer stays
// valid.
const Member* memberOf(PropertyIndex id) {
  static const std::map<PropertyIndex, Member> members{{P_POS_X, &Actor::posx},
                                                       {P_POS_Y, &Actor::posy},
                                                       {P_MODELID, &Actor::modelId},
                                                       {P_ICON, &Actor::icon},
                                                       {P_LEVEL, &Actor::level},
                                                       {P_HP, &Actor::hp},
                                                       {P_MP, &Actor::mp},
                                                       {P_MAXHP, &Actor::maxHp},
                                                       {P_MAXMP, &Actor::maxMp},
                                                       {P_SPEED, &Actor::speed},
                                                       {P_ATTACK_SPEED, &Actor::attackSpeed},
                                                       {P_IN_ATTACK, &Actor::inAttack},
                                                       {P_IN_DEFENCE, &Actor::inDefence},
                                                       {P_OUT_ATTACK, &Actor::outAttack},
                                                       {P_OUT_DEFENCE, &Actor::outDefence},
                                                       {P_CRIT, &Actor::crit},
                                                       {P_DEFCRIT, &Actor::defCrit},
                                                       {P_CRITRATE, &Actor::critRate},
                                                       {P_DEFCRITRATE, &Actor::defCritRate},
                                                       {P_HITRATE, &Actor::hitRate},
                                                       {P_DODGERATE, &Actor::dodgeRate},
                                                       {P_RESISTRATE, &Actor::resistRate},
                                                       {P_ARMORRATE, &Actor::armorRate},
                                                       {P_IN_ARMORRATE, &Actor::inArmorRate},
                                                       {P_ARMOR, &Actor::armor},
                                                       {P_IN_ARMOR, &Actor::inArmor},
                                                       {P_ANTITOXIC, &Actor::antitoxic},
                                                       {P_DAMAGE_APPEND, &Actor::damageAppend},
                                                       {P_DAMAGE_DERATE, &Actor::damageDerate},
                                                       {P_CRIT_VALUE, &Actor::critValue},
                                                       {P_DEFCRIT_VALUE, &Actor::defCritValue},
                                                       {P_HIT_VALUE, &Actor::hitValue},
                                                       {P_DODGE_VALUE, &Actor::dodgeValue},
                                                       {P_STRENGTH, &Actor::strength},
                                                       {P_AGILITY, &Actor::agility},
                                                       {P_SAVVY, &Actor::savvy},
                                                       {P_HUMBLE, &Actor::humble},
                                                       {P_VEINS, &Actor::veins},
                                                       {P_TALENT, &Actor::talent},
                                                       {P_STAND_POINT, &Actor::standPoint},
                                                       {P_SEX, &Actor::sex},
                                                       {P_JOB, &Actor::job},
                                                       {P_HAIR, &Actor::hair},
                                                       {P_EYES, &Actor::eyes},
                                                       {P_MOUTH, &Actor::mouth},
                                                       {P_CLOTHES, &Actor::clothes},
                                                       {P_WEAPON, &Actor::weapon},
                                                       {P_COIN, &Actor::coin},
                                                       {P_BIND_YB, &Actor::bindYB},
                                                       {P_YB, &Actor::YB},
                                                       {P_FIGHT_VALUE, &Actor::fightValue},
                                                       {P_EXP, &Actor::exp},
                                                       {P_EXP_EX, &Actor::expex},
                                                       {P_MAX_EXP, &Actor::maxExp},
                                                       {P_MAX_EXP_EX, &Actor::maxExpEx},
                                                       {P_RENOWN, &Actor::renown},
                                                       {P_LILIAN, &Actor::lilian},
                                                       {P_HONOR, &Actor::honor},
                                                       {P_ROOT_EXP, &Actor::rootExp},
                                                       {P_JINGJIE_TITLE, &Actor::jingjieTitle},
                                                       {P_GUILD_ID, &Actor::guildId},
                                                       {P_GUILD_EXP, &Actor::guildExp},
                                                       {P_GUILDFB_SCORE, &Actor::guildFbScore}};
  const auto found = members.find(id);
  return found == members.end() ? nullptr : &found->second;
}

// Experience travels in two halves of 32 bits.
std::int64_t highHalf(std::int64_t value) { return value >> 32; }
// For example, 5000000000 travels as a high half of 1 and a low half of 705032704.
std::int64_t lowHalf(std::int64_t value) { return value & 0xffffffff; }

/// What a role has by nature. The power rises by the sum of the gains, as it does for a piece of equipment.
constexpr struct {
  PropertyIndex id;
  // `base` is given once, with the first growth, and `perLevel` for each level. A new role of
  // level 1 thus gets 36 + 14 = 50 inner attack, and one that grows from level 3 to 5 gets 28
  // more.
  int base, perLevel;
} NATURE[] = {{P_MAXHP, 0, 20},      {P_HP, 0, 20},          {P_IN_DEFENCE, 0, 7},   {P_OUT_DEFENCE, 0, 7},
              {P_IN_ATTACK, 36, 14}, {P_OUT_ATTACK, 36, 14}, {P_CRITRATE, 1200, 0},  {P_HITRATE, 9500, 0},
              {P_DODGERATE, 600, 0}, {P_RESISTRATE, 600, 0}, {P_FIGHT_VALUE, 0, 62}, {P_MAXMP, 0, 5},
              {P_MP, 0, 5}};

/// The level up to which a role's attributes have grown. Roles of older saves catch up.
struct Growth {
  // 0 means that nothing has been given yet, so that the base is still due.
  int level = 0;
  // Kept apart so that a save with a level but without this value still gets its mana for all its
  // levels.
  int forceLevel = 0;  // the same for inner force
  SAVED(Growth, level, forceLevel);
};

// Notes the new level at once but only returns the changes: the caller has to pass them to
// `setProperties`, or they are lost. A second call with the same level finds no gain and returns
// nothing.
std::vector<Property> growTo(Role& role, int level) {
  const Growth grown = std::exchange(role.state<Growth>(), {level, level});
  std::vector<Property> changes;
  for (const auto& [id, base, perLevel] : NATURE) {
    // Mana is measured by its own level, the other properties by the common one.
    const int before = id == P_MAXMP || id == P_MP ? grown.forceLevel : grown.level;
    const int gain = (before == 0 ? base : 0) + perLevel * (level - before);
    // A role without life is left as it is, since growth must not bring it back.
    const bool revives = id == P_HP && role.actor.hp <= 0;
    // A new level heals, or newcomers would carry wounds that they have not noticed from fight to fight.
    const PropertyIndex from = id == P_HP ? P_MAXHP : id == P_MP ? P_MAXMP : id;
    // The fields still hold the old values here. Life is therefore the old maximum plus the same
    // gain that the maximum gets: with a maximum of 200 and a gain of 20, both become 220,
    // whatever life was left.
    if (gain != 0 && !revives) changes.push_back({id, getProperty(role, from) + gain});
  }
  return changes;
}

/// The points that are in a role's rates, by `PropertyIndex`. Roles of older saves catch up.
struct CountedPoints {
  // With the points that were counted last, `addAttributes` can raise a rate by the difference
  // alone.
  std::map<int, std::int64_t> byProperty;
  SAVED(CountedPoints, byProperty);
};

/// Whether the role has its talents. Roles of older saves get theirs at the next entry.
struct Talents {
  bool areGiven = false;
  SAVED(Talents, areGiven);
};

/// Gives the six talents that the bag's details show. Equipment adds to them, and nothing uses them.
void giveTalents(Role& role) {
  // `exchange` sets the flag and returns what it was, so the talents are added only once.
  if (std::exchange(role.state<Talents>().areGiven, true)) return;
  // The id is the seed, so the draw depends on the role and not on the moment.
  Dice dice(static_cast<std::uint64_t>(role.id()));
  for (const auto talent :
       {&Actor::strength, &Actor::agility, &Actor::savvy, &Actor::humble, &Actor::veins, &Actor::talent})
    role.actor.*talent += dice.between(10, 20);
}

/// The experience that fills a level. The last one has no next, and shows a full bar of its own size.
std::int64_t sizeOfLevel(int level) { return levelupexps::get(std::min(level + 1, levelupexps::size())); }

struct Progress {
  int level = 0;
  std::int64_t experience = 0;  // within that level
};

/// Raises the level as often as the experience allows.
Progress settled(Progress progress) {
  // `amount` counts from the start of `level`. If level 1 took 100 and level 2 took 150, an amount
  // of 300 at level 1 would end at level 3 with 50 left.
  auto [level, amount] = progress;
  while (level < levelupexps::size() && amount >= sizeOfLevel(level)) amount -= sizeOfLevel(level++);
  // Below the last level the loop has already left less than a full bar, so the limit matters only
  // at the last one.
  return {level, std::min(amount, sizeOfLevel(level))};
}

/// The client has one place for both attacks, and shows the one that came last there. Blows are dealt with
/// the stronger one.
void putStrongerAttackLast(const Role& role, std::vector<CommPropData>& changes) {
  const auto is = [](PropertyIndex id) {
    return [id](const CommPropData& change) { return change.propId == number(id); };
  };
  // A message without an attack stays as it is. With one, the stronger attack is sent too, even if
  // only the weaker one changed.
  if (std::ranges::none_of(changes, is(P_IN_ATTACK)) && std::ranges::none_of(changes, is(P_OUT_ATTACK)))
    return;
  // With equal attacks the outer one goes last.
  const PropertyIndex stronger = role.actor.inAttack > role.actor.outAttack ? P_IN_ATTACK : P_OUT_ATTACK;
  // An earlier entry is removed first, so that the property is not in the list twice. The new one
  // takes its value from the field, which must already be written.
  std::erase_if(changes, is(stronger));
  changes.push_back(
      {.propId = static_cast<std::uint16_t>(stronger), .propValue = getProperty(role, stronger)});
}

}  // namespace

// Widens each field to 64 bits, so that callers can add and compare without regard to its type.
std::int64_t getProperty(const Role& role, PropertyIndex id) {
  const Member* member = memberOf(id);
  return member ? std::visit([&](auto field) -> std::int64_t { return role.actor.*field; }, *member) : 0;
}

void setProperties(Role& role, const std::vector<Property>& properties) {
  // Without changes there is neither a message nor a notification, so callers may pass an empty
  // list.
  if (properties.empty()) return;
  ServerActorPropertyChange change;
  for (const Property& property : properties) {
    // The client shows a change of power only if it is pushed, and before it knows the new value.
    if (property.id == P_FIGHT_VALUE && property.value != role.actor.fightValue)
      pushAttribute(role, {EEntityAttribute::EAttributeCombatCapabilities, static_cast<int>(property.value)});
    // One template serves the field types of the variant. The value is cast to the type of the
    // field, so limits such as those of `addAttributes` must be applied before.
    const auto assign = [&]<class T>(T Actor::*field) { role.actor.*field = static_cast<T>(property.value); };
    if (const Member* member = memberOf(property.id)) std::visit(assign, *member);
    change.propertyList.push_back(
        {.propId = static_cast<std::uint16_t>(property.id), .propValue = property.value});
  }
  // Has to follow the loop, since it compares the attacks in the fields that the loop has written.
  putStrongerAttackLast(role, change.propertyList);
  role.send(change);
  // Listeners find the new values in `role.actor`. The event only refers to the list, so it must
  // not be kept beyond the call.
  role.notify(PropertiesChanged{properties});
}

// Gathers the new values in a map before it writes any, so that several entries of one type add
// up, the limits apply to the final sums and the client gets one message. Even an empty list is of
// use: it still brings the rates up to the points.
void addAttributes(Role& role, const std::vector<AttrValue>& attrs, int times) {
  std::map<PropertyIndex, std::int64_t> values;
  // Takes the present value at the first use of a property and the gathered one after that.
  // References into a map stay valid when others are inserted, so two calls may stand in one
  // expression.
  const auto valueOf = [&](PropertyIndex id) -> std::int64_t& {
    return values.try_emplace(id, getProperty(role, id)).first->second;
  };
  for (const AttrValue& attr : attrs) valueOf(PropertyIndex{attr.type}) += std::int64_t{attr.value} * times;
  for (const auto& [points, rate] : RATED_POINTS) {
    // A save without this entry begins at 0, so all the points of the role are counted at the
    // first call.
    std::int64_t& counted = role.state<CountedPoints>().byProperty[number(points)];
    const std::int64_t now = valueOf(points);
    // If 10 points were counted and there are now 14, the rate rises by 5 * 4 = 20, which is 0.2
    // percent. Taking the 4 points away lowers it by the same 20.
    valueOf(rate) += RATE_PER_POINT * (now - std::exchange(counted, now));
  }
  // Comes after the maxima have changed. If a piece with 50 life is taken off at 300 of 300, the
  // maximum falls to 250 and life follows it.
  valueOf(P_HP) = std::min(valueOf(P_HP), valueOf(P_MAXHP));
  valueOf(P_MP) = std::min(valueOf(P_MP), valueOf(P_MAXMP));

  std::vector<Property> changes;
  // Only what differs is passed on, and nothing falls below 0.
  for (const auto& [id, value] : values)
    if (value != getProperty(role, id)) changes.push_back({id, std::max<std::int64_t>(0, value)});
  setProperties(role, changes);
}

// The power of one copy is added as one more attribute, so `times` multiplies it as well and -1
// takes it back.
void strengthen(Role& role, const std::vector<AttrValue>& attrs, int times) {
  std::vector<AttrValue> changes = attrs;
  changes.push_back({number(P_FIGHT_VALUE), static_cast<int>(propCfgsReader::getPower(attrs))});
  addAttributes(role, changes, times);
}

// New and old grants go into one call. A change from 100 to 120 maximum life becomes +20, while
// taking the old ones away first would cut life to the lower maximum in between. Afterwards
// `before` holds what is granted now.
void exchangeGrants(Role& role, Grants& before, Grants now) {
  std::vector<AttrValue> changes;
  for (const auto& [type, value] : now) changes.push_back({type, value});
  for (const auto& [type, value] : std::exchange(before, std::move(now))) changes.push_back({type, -value});
  addAttributes(role, changes);
}

void pushAttribute(Role& role, const Proto::Public::SAttributeUpdate& update) {
  role.push(Proto::Command::EGateCommand::ECmdGateRoleUpdate,
            Proto::Public::SSeqAttributeUpdate{.updates = {update}});
}

void pushBalance(const Role& role, EEntityAttribute kind, int balance, bool isNews) {
  constexpr int LOGIN_CODE = 6;  // of consts.json
  // The code tells the client whether the balance is a gain to show or only the state at login.
  role.push(
      Proto::Command::EGateCommand::ECmdGateMoneyUpdate,
      Proto::Public::SSeqAttributeUpdate{.code = isNews ? 0 : LOGIN_CODE, .updates = {{kind, balance}}});
}

// Puts the halves together again. The high one is widened before the shift, which would otherwise
// push it out of 32 bits.
std::int64_t experienceOf(const Role& role) { return std::int64_t{role.actor.exp} << 32 | role.actor.expex; }

// `amount` is counted from the start of the present level and replaces the experience there; it is
// not added to it.
void setExperience(Role& role, std::int64_t amount) {
  const int before = role.actor.level;
  const auto [level, rest] = settled({before, amount});
  const std::int64_t size = sizeOfLevel(level);

  std::vector<Property> changes{{P_EXP, highHalf(rest)}, {P_EXP_EX, lowHalf(rest)}};
  if (level != before) {
    // The level and the size of its bar stand before the experience that is measured by them.
    changes.insert(changes.begin(),
                   {{P_LEVEL, level}, {P_MAX_EXP, highHalf(size)}, {P_MAX_EXP_EX, lowHalf(size)}});
    // The attributes go into the same message, since the level-up view compares them with those before it.
    std::ranges::copy(growTo(role, level), std::back_inserter(changes));
  }
  // `growTo` reads the old maxima, so the fields may only be written now that it has run.
  setProperties(role, changes);
  // From level 9 to 11 this notifies 10 and then 11. The attributes of the final level are already
  // in place for the first of them.
  for (int reached = before + 1; reached <= level; ++reached) role.notify(LevelReached{reached});
}

void announceLevelUp(Role& role, std::int64_t gain) {
  // Settles the sum on trial and changes nothing.
  const int level = settled({role.actor.level, experienceOf(role) + gain}).level;
  if (level > role.actor.level) pushAttribute(role, {EEntityAttribute::EAttributeLevel, level});
}

void raiseToLevel(Role& role, int level) {
  // Adds up the full levels in between and leaves out what the role already has. It therefore
  // arrives with an empty bar, and a level that is not above its own changes nothing.
  std::int64_t amount = 0;
  for (int each = role.actor.level; each < level; ++each) amount += sizeOfLevel(each);
  if (amount > 0) setExperience(role, amount);
}

/// The button beside the map, not the meditation of Meditation.cpp. The protocol has no answer to it, so it
/// heals at once.
static void meditate(Role& role, const ClientStartMeditation&) {
  // Refused only when both life and mana are full.
  require(role.actor.hp < role.actor.maxHp || role.actor.mp < role.actor.maxMp, "气息充盈，无需打坐");
  setProperties(role, {{P_HP, role.actor.maxHp}, {P_MP, role.actor.maxMp}});
  role.tip("打坐调息，气血与内力已恢复");
}

void addPropertyRules(GameServer& server) {
  server.on(meditate);
  // Growth starts from 0 here, so a new role gets the bases and the gains of its starting level.
  server.listen([](Role& role, const RoleCreated&) {
    const std::int64_t size = sizeOfLevel(role.actor.level);
    setProperties(role, {{P_MAX_EXP, highHalf(size)}, {P_MAX_EXP_EX, lowHalf(size)}});
    setProperties(role, growTo(role, role.actor.level));
  });
  // The order matters: the talents must be in the fields before the whole actor is sent, and what
  // older saves lack follows as changes to it.
  server.onEntry(Entry::actor, [](Role& role) {
    giveTalents(role);  // the client takes them from this message alone
    role.send(role.actor);
    setProperties(role, growTo(role, role.actor.level));
    // The empty list adds nothing by itself, but lets the points of older saves raise their rates.
    addAttributes(role, {});
    // The value stays the same. Sending it makes `putStrongerAttackLast` append the stronger
    // attack, so that the client ends with that one.
    setProperty(role, P_OUT_ATTACK, role.actor.outAttack);  // the client begins with the inner attack
  });
}

}  // namespace standin

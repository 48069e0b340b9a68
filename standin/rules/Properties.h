// The numbers of a role that the client knows as properties: level, life, attack, balances, looks.
#pragma once

#include <vector>

#include "Role.h"
#include "app/gamedefine/server/PropertyIdDef.h"
#include "app/gamedefine/server/RoleDef.h"
#include "config/Attrs.h"

namespace Proto::Public {
enum class EEntityAttribute : std::int16_t;
struct SAttributeUpdate;
}  // namespace Proto::Public

namespace standin {

struct Property {
  Define::PropertyIndex id;
  std::int64_t value = 0;
};

/// 0 for properties that `role.actor` has no field for.
std::int64_t getProperty(const Role& role, Define::PropertyIndex id);
/// Writes the fields of `role.actor` and tells the client, in one message. A property without a field is only
/// sent. Money and experience are changed with `give` and `take`, which check them.
void setProperties(Role& role, const std::vector<Property>& properties);
inline void setProperty(Role& role, Define::PropertyIndex id, std::int64_t value) {
  setProperties(role, {{id, value}});
}
/// Adds the attributes of an item or a title `times` over; -1 takes them away. Life and mana stay within
/// their maxima.
void addAttributes(Role& role, const std::vector<AttrValue>& attrs, int times = 1);
/// The same for what makes a role stronger for good, such as a pill. Its power rises by the sum.
void strengthen(Role& role, const std::vector<AttrValue>& attrs, int times = 1);
/// Attributes by `PropertyIndex`, with the power that they add to a role.
using Grants = std::map<int, int>;
/// Adds what somebody's equipment or arts grant now, and takes away what they granted before. Features save
/// that, since the tables may have changed in between.
void exchangeGrants(Role& role, Grants& before, Grants now);

/// Points, such as those of critical hits, raise the rate that goes with them.
struct RatedPoints {
  Define::PropertyIndex points, rate;
};
inline constexpr int RATE_PER_POINT = 5;  // hundredths of a percent
inline constexpr RatedPoints RATED_POINTS[] = {
    {Define::PropertyIndex::P_CRIT_VALUE, Define::PropertyIndex::P_CRITRATE},
    {Define::PropertyIndex::P_DEFCRIT_VALUE, Define::PropertyIndex::P_DEFCRITRATE},
    {Define::PropertyIndex::P_HIT_VALUE, Define::PropertyIndex::P_HITRATE},
    {Define::PropertyIndex::P_DODGE_VALUE, Define::PropertyIndex::P_DODGERATE}};

/// Tells the client of one attribute by a remote push, which is how it learns of those that are no property.
void pushAttribute(Role& role, const Proto::Public::SAttributeUpdate& update);

/// The school whose rewards and items suit the role.
inline int careerOf(const Role& role) { return Define::careerOf(role.actor.job); }

/// The experience within the current level.
std::int64_t experienceOf(const Role& role);
/// Raises the level as often as the amount allows. At the last level the rest is cut off.
void setExperience(Role& role, std::int64_t amount);
/// Call it before `gain` is given. If that fills the level, the client plays the level-up effect on the map
/// instead of opening the level-up window.
void announceLevelUp(Role& role, std::int64_t gain);
/// Gives the experience that is missing to that level.
void raiseToLevel(Role& role, int level);

/// Sends a balance that is no property, such as credit. `isNews` is false at the entry, where it is no gain.
void pushBalance(const Role& role, Proto::Public::EEntityAttribute kind, int balance, bool isNews = true);

struct PropertiesChanged {
  const std::vector<Property>& properties;
};
/// Notified once for each new level, also when several are gained at once.
struct LevelReached {
  int level = 0;
};

}  // namespace standin

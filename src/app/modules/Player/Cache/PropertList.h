// The attributes that the role screen lists, for the player or for a companion.
#pragma once

#include <cstdint>
#include <map>

/// Rates are in hundredths of a percent.
enum class PropertSlot {
  strength = 1,
  agility,
  savvy,
  humble,  // fortune
  veins,   // meridians
  talent,  // root
  hp,
  mp,
  attackSpeed,
  attack,  // inner or outer, whichever changed last
  inDefence,
  outDefence,
  critRate,
  hitRate,
  dodgeRate,
  defCritRate,
  crit,        // critical damage multiplier
  resistRate,  // parry
  armor,       // armour break
  armorRate,
  inArmor,  // insight
  inArmorRate,
  critValue,
  hitValue,
  dodgeValue,
  defCritValue,
};

using PropertList = std::map<PropertSlot, std::int64_t>;

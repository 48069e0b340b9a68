// The properties of entities, as the server numbers them in its change messages.
#pragma once

#include <string>

#include "app/gamedefine/server/Number.h"

namespace Define {

/// Monsters and players continue the numbers of all creatures, so the same index means one thing for a
/// monster and another for a player.
enum class PropertyIndex {
  // Every entity
  P_ID,       // entity id
  P_POS_X,    // position x
  P_POS_Y,    // position y
  P_MODELID,  // model id
  P_ICON,     // portrait id
  P_DIR,      // facing
  P_MAX_ENTITY,

  // Every creature
  P_LEVEL = P_MAX_ENTITY,
  P_HP,             // current HP
  P_MP,             // current MP
  P_MAXHP,          // maximum HP (life)
  P_MAXMP,          // maximum MP (inner force)
  P_SPEED,          // movement speed, pixels per second
  P_ATTACK_SPEED,   // attack speed; for a turn-based monster, its acting speed
  P_IN_ATTACK,      // inner attack
  P_IN_DEFENCE,     // inner defence
  P_OUT_ATTACK,     // outer attack
  P_OUT_DEFENCE,    // outer defence
  P_CRIT,           // critical damage multiplier
  P_DEFCRIT,        // resistance to the critical damage multiplier
  P_CRITRATE,       // critical rate
  P_DEFCRITRATE,    // critical resistance rate
  P_HITRATE,        // hit rate
  P_DODGERATE,      // dodge rate
  P_RESISTRATE,     // parry rate
  P_ARMORRATE,      // armour-break rate
  P_IN_ARMORRATE,   // heart-strike rate
  P_ARMOR,          // armour-break value
  P_IN_ARMOR,       // heart-strike value
  P_ANTITOXIC,      // poison resistance
  P_SHIELD,         // shield value
  P_DAMAGE_APPEND,  // added damage
  P_DAMAGE_DERATE,  // damage reduction
  P_HP_RENEW,       // HP regeneration
  P_MP_RENEW,       // MP regeneration
  P_CRIT_VALUE,     // critical value (goes with the critical rate)
  P_DEFCRIT_VALUE,  // critical resistance value (goes with its rate)
  P_HIT_VALUE,      // hit value (goes with the hit rate)
  P_DODGE_VALUE,    // dodge value (goes with the dodge rate)
  P_STRENGTH,
  P_AGILITY,
  P_SAVVY,
  P_HUMBLE,            // fortune
  P_VEINS,             // meridians
  P_TALENT,            // bone (root) talent
  P_STATE,             // creature state (dead, meditating and so on)
  P_STAND_POINT,       // stand; two creatures whose stands are both non-zero and differ may attack each other
  P_POS_IDX,           // standing position in a turn-based fight, 1 to 9
  P_ATTACK_FREQUENCY,  // acting frequency of a turn-based monster
  P_RESEVS0,           // reserved
  P_RESEVS1,           // reserved
  P_RESEVS2,           // reserved
  P_RESEVS3,           // reserved
  P_MAX_CREATURE,

  // Monsters and pets
  P_BORNPOINT = P_MAX_CREATURE,  // spawn point
  P_PET_TITLE,  // pet titles (grade title and beast-grade title); 0 when the monster is no pet
  P_PET_COLOR,  // pet colour
  P_PET_RANK_TITLE,
  P_MAX_MONSTER,

  // Players
  P_SEX = P_MAX_CREATURE,
  P_JOB,  // job (school)
  P_HAIR,
  P_EYES,
  P_MOUTH,
  P_CLOTHES,
  P_BIND_COIN,  // bound money
  P_COIN,       // unbound money
  P_BIND_YB,    // bound ingots
  P_YB,         // unbound ingots
  P_GIVE_YB,    // ingots received as gifts
  P_RECHARGE,   // total amount recharged
  P_VIP_LEVEL,
  P_HP_STORE,      // stored HP
  P_MP_STORE,      // stored MP
  P_PK_MOD,        // PK mode
  P_BAG_GRID,      // number of bag cells
  P_DEPOT_GRID,    // number of opened warehouse cells
  P_CHANGE_MODEL,  // model while transformed
  P_ACTOR_STATE,   // player state
  P_OPEN_SYS,      // which game systems are open
  P_OPEN_SYS_EX,   // which game systems are open, continued
  P_FIGHT_VALUE,   // fighting power (cultivation)
  P_EXP,           // experience, high 32 bits
  P_EXP_EX,        // experience, low 32 bits
  P_MAX_EXP,       // experience of a full level, high 32 bits
  P_MAX_EXP_EX,    // experience of a full level, low 32 bits
  P_RENOWN,
  P_LILIAN,    // training points
  P_ANGER,     // rage
  P_PK_VALUE,  // slaughter (PK) value
  P_CHARM,
  P_WEEK_CHARM,         // charm of the week
  P_HONOR,              // honour
  P_QING_YUAN,          // affinity
  P_ROOT_EXP,           // spirit value
  P_LUCKY,              // luck
  P_PROFICIENCY_1,      // proficiency with sabres
  P_PROFICIENCY_2,      // proficiency with swords
  P_PROFICIENCY_3,      // proficiency with fists
  P_PROFICIENCY_4,      // proficiency with staves
  P_PROFICIENCY_5,      // proficiency with special weapons
  P_TOTAL_FIGHT_VALUE,  // total fighting power
  P_EXP_RATE,           // experience gain factor, a real number, 1 by default
  P_JINGJIE_TITLE,      // realm title
  P_WEAPON,             // weapon appearance
  P_MOUNT,              // mount appearance
  P_WING,               // wing appearance
  P_SPIRIT,             // spirit appearance
  P_WING_ID,            // item id of the wings
  P_WING_SCORE,
  P_PET_SCORE,
  P_TEAM_ID,
  P_SOCIAL,  // social-relation bit mask: bits of `ESocialMask`
  P_GUILD_ID,
  P_GUILD_EXP,      // guild contribution
  P_GUILDFB_SCORE,  // guild dungeon score
  P_FOOT_EFFECT,    // footprint effect
  P_STRONG_EFFECT,  // enhancement effect
  P_STAGE_EFFECT,   // quality effect
  P_ACHIEVEPOINT,   // number of completed achievements (for rankings)
  P_MAX_ACTOR,
};

using PropEntity = PropertyIndex;
using PropCreature = PropertyIndex;
using PropMonster = PropertyIndex;
using PropActor = PropertyIndex;

/// Stands for the entity's name in the same changes.
inline constexpr PropertyIndex ENTITY_NAME{999};

/// The property's name for the player; empty for those that have none.
std::string enplayerName(PropertyIndex property);

}  // namespace Define

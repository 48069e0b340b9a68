// The real-time fight on the map: whom a skill hits, how an attack is shown, and the playback of the server's
// reports. See docs/skills.md.
#pragma once

#include <functional>
#include <map>
#include <optional>
#include <vector>

#include "app/modules/Map/EntityData/MoveableEntityData.h"

namespace MapDefines::FightUtil {

// Searching: FightTargets.cpp

/// The kinds of entities to find; empty: all. For monsters, the list holds the `EBossType`s, or none for all.
using EntityTypes = std::map<Define::EEntityType, std::vector<int>>;

struct Search {
  EntityTypes entityTypes = {};
  std::optional<double> pixelRange = {};  // default: no limit
  bool needSort = true;                   // nearest first
  bool playerFirst = false;               // pets come last
};
struct Found {
  EntityData::Ptr entity;
  double distance = 0;
};
/// The living entities around a point.
std::vector<Found> getEntitiesInRange(const MapPoint& center, const Search& search);
/// The first `num` around the player that pass the filter, without the player.
std::vector<EntityData::Ptr> getNearbyEntities(const Search& search, std::size_t num = 1,
                                               const std::function<bool(const EntityData&)>& filter = {});

/// Whether a player of that force may attack the entity on the storm battlefield.
bool isStormFieldEnemy(const MoveableEntityData& entity, int ownForce);
/// The angle in degrees between two points; where they coincide, that of the attacker's facing.
double directionTo(const EntityData& attacker, const MapPoint& from, const MapPoint& to);

// Firing: FightTargets.cpp

struct Fire {
  const Skill* skillInfo = nullptr;
  EntityData::Ptr target = {};
  bool canRefind = false;     // another target may be picked
  bool showErrorMsg = false;  // refusals show their tips
};
/// Checks the skill and the target. Fires at once if the skill needs no walk, else orders the walk.
void kingFire(const Fire& fire);
/// Strikes from where the player stands, and sends the request. `target` may be null.
void findEntitiesAndFire(const Skill& skillInfo, const EntityData::Ptr& target);

// The three steps of an attack: FightSteps.cpp

void playReadyStepEffect(MoveableEntityData& attacker, const AttackParams& attack);
/// Always leads to the hit step. Throws `Error` after that step if the skill's throw is misconfigured.
void playThrowStepEffect(MoveableEntityData& attacker, const AttackParams& attack);
/// Plays the hit, and the reports that the attacker holds.
void playHitStepEffect(MoveableEntityData& attacker, const AttackParams& attack);

// The server's reports: FightReports.cpp

void playSBeginFight(const Proto::BroadCast::SBeginFight& report);
/// Applies the life at once. The rest of each result waits for its attacker's hit.
void playSDoFights(const Proto::BroadCast::SDoFights& reports);
/// The floating number, the knock-back and the death of one result.
void playSDoFight(const Proto::BroadCast::SDoFight& report, int mapId);

/// The owner of the timers of all of these. They outlive entities and scenes, and end when the player leaves
/// the game.
pv::Owner& timers();

}  // namespace MapDefines::FightUtil

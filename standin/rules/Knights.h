// The knights that a role has met, recruited and trained.
#pragma once

#include <vector>

#include "Role.h"
#include "app/gamedefine/server/PropertyIdDef.h"
#include "config/Knights.h"

namespace standin {

/// A knight of a role, as the client gets it. Its name and skills are in `knighterrantconfig::find(id)`.
using KnightData = Protos::CommKEData;

/// Null if the role has not met that knight.
const KnightData* findKnight(Role& role, std::int64_t id);
bool isRecruited(Role& role, std::int64_t id);
/// Refuses unless that knight is recruited.
const KnightData& recruitedKnight(Role& role, std::int64_t id);
/// The ids of the knights that may stand in a formation.
std::vector<int> teamOf(Role& role);
/// The power that the role's screen shows: its own, and that of all knights that it has met.
std::int64_t wholePowerOf(Role& role);
/// An attribute with all that level, aptitude, friendship, bonds, arts and worn pieces add; 0 for one
/// that knights lack.
std::int64_t attributeOf(const KnightData& knight, Define::PropertyIndex attribute);

/// Meets the knight if need be, and takes it into the team. Checks no conditions.
void recruitKnight(Role& role, int id);
/// Raises the level as far as the amount and the role's own level allow, and keeps the rest.
void addKnightExperience(Role& role, int id, std::int64_t amount);
/// Works out its attributes again and tells the client, after a change to what it wears.
void refreshKnight(Role& role, int id);

/// Notified when a knight that the player recruited has found room in the team.
struct KnightRecruited {
  int id = 0;
};

/// Notified before the client is told.
struct KnightLeftTeam {
  int id = 0;
};

}  // namespace standin

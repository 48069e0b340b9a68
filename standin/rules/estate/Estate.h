// A role's estate. Everything goes on by the clock, also while the role is away.
#pragma once

#include "Rules.h"
#include "config/Estate.h"
#include "schema/binary/villa.h"

namespace standin {

struct Estate {
  std::uint8_t lobbyLevel = 1;
  std::uint32_t lobbyUpTime = 0;  // short time; 0: no upgrade
  /// The buildings as the client gets them, with residents, produce and the knights on the practice stage.
  std::vector<CommVillageBuildData> buildings;
  std::map<int, std::uint32_t> producedUntil;  // short time, by kind of building
  std::vector<CommVillageTaskInfo> quests;     // nobody is on those that are on offer
  SAVED(Estate, lobbyLevel, lobbyUpTime, buildings, producedUntil, quests);
};

/// The role's estate, brought up to date: what was due by now has been finished and produced.
Estate& estateOf(Role& role);
/// The finished building of that kind. Refuses if there is none in that slot.
CommVillageBuildData& buildingOf(Role& role, EVILLAHOUSETYPE kind, int slotId);
bool hasResident(Role& role, EVILLAHOUSETYPE kind);
/// Sends the whole estate, and so refreshes everything that the client shows of it.
void sendEstate(Role& role);

/// Whether the knight is on a quest of the estate that still goes on.
bool isAway(Role& role, std::int64_t knightId);
/// Refuses unless the knight is recruited, lives in no building, and is on no quest of the estate.
void requireKnightAtHand(Role& role, std::int64_t knightId);
/// The same, and also refuses a knight that stands in the line-up for attack.
void requireFreeKnight(Role& role, std::int64_t knightId);
/// Refuses if that many more knights are more than the lobby has room for.
void requireRoomForKnights(Role& role, int more);
/// Gives the knights on the practice stage what they have learned until now. Call it before anything that
/// changes who learns there, or how fast.
void creditPractice(Role& role);
/// The same for one building, up to a short time: an upgrade that has ended meanwhile was no help before.
void creditPracticeUntil(Role& role, const CommVillageBuildData& building, std::uint32_t until);
/// Takes a knight off the practice stage, for another task. One who practises counts as free.
void leavePracticeStage(Role& role, std::int64_t knightId);

}  // namespace standin

// A role's stay in a dungeon, and what the kinds of dungeon share.
#pragma once

#include <functional>

#include "Rules.h"
#include "config/Dungeons.h"
#include "schema/binary/fuben.h"

namespace standin {

inline constexpr pv::Point MILL_YARD{12, 20};

/// A role's visit of a dungeon. It ends when the role leaves the dungeon or the game. Friends who join it
/// share the floor and the goal, and each gets his own rewards.
struct Visit {
  const DungeonRow* dungeon = nullptr;  // null outside
  int floor = 0;
  double began = 0;  // steady milliseconds
  Timers::Id timer = 0;
  bool hasJustDoneErrand = false;  // by coming to this floor
  /// Called after each fight that the role has won there.
  std::function<void(Role&)> onVictory;
  std::function<void(Role&)> next;           // what comes after the pause
  Protos::ServerSendAdventurePassInfo goal;  // as the role sees it
};

/// The visit has ended, and the role is back in the world.
struct DungeonLeft {
  const DungeonRow& dungeon;
};

/// Refuses a role that is fighting, dead, in a dungeon already, or below its level.
void requireEntry(Role& role, const DungeonRow& dungeon);
/// Begins a visit, or goes on to another floor with all of the party.
void enterDungeon(Role& role, const DungeonRow& dungeon, int floor, std::function<void(Role&)> onVictory);
/// Takes the role to a friend who plays that dungeon, or a later floor of the same run. Returns whether there
/// is one.
bool joinFriend(Role& role, const DungeonRow& dungeon, int floor);
/// The role and those who play the dungeon with it.
std::vector<Role*> partyOf(Role& role);
/// Calls `next` for one of the party after a short pause, as soon as nobody fights. Those who wait are told
/// for whom.
void afterPause(Role& role, const std::function<void(Role&)>& next);

/// Names what is to be done, for as long as it is the visit's goal. `goal` has a `stage` and a `desc`.
void showGoal(Role& role, const DungeonRow& goal, int needed, int reached);

/// Replaces the scene's monsters and gatherables. Foes are NPCs, since a tap on a monster starts no fight.
void placeFoes(Role& role, const std::vector<int>& foes, pv::Point tile = MILL_YARD);
/// How many foes and gatherables are left.
int countFoes(Role& role);
int secondsOfVisit(Role& role);

/// Hands out the awards. Items that do not fit into the bag go to the temporary one, or else to the ground.
void reward(Role& role, const std::vector<Cost>& awards);
/// "code,amount#code,amount" of the items among the awards.
std::string rewardText(const std::vector<Cost>& awards);
/// Hands out the dungeon's rewards, with those of a first clear, and sends the result. Then it is time to
/// leave.
void scoreRun(Role& role, bool isFirst);

/// Plays a stage in the party's scene, and calls `onPassed` for one of them once its goal is reached. Its
/// foes are placed near the tile.
void beginStage(Role& role, const DungeonRow& stage, std::function<void(Role&)> onPassed,
                pv::Point tile = MILL_YARD);
/// Whether a goal is still to be reached.
bool hasGoal(Role& role);
/// Lets the role play for the goal of a friend in its scene.
void shareGoal(Role& role, Role& host);
/// Counts a won fight towards the stage's goal.
void countVictory(Role& role);

void addVisitRules(GameServer& server);
void addStageRules(GameServer& server);
void addGoldAndVipRules(GameServer& server);

}  // namespace standin

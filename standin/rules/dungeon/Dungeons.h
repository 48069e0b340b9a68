// What other rules and tests need to know of a role's dungeons.
#pragma once

namespace standin {

class Role;

/// Every fifth floor of a cavern or of the adventure ends a run.
inline constexpr int FLOORS_OF_A_RUN = 5;

/// The highest floor that the role has passed in a cavern, or the number of stages of a completed plot
/// dungeon; 0 if it has passed none.
int maxPassFloor(Role& role, int dungeonId);
/// For samples and tests: notes the floors up to that one as passed, without their rewards.
void passFloors(Role& role, int dungeonId, int floor);
bool isInDungeon(Role& role);
int vipLevelOf(Role& role);
/// For samples and tests. Nothing in the game raises the VIP level; the demo role has level 4.
void setVipLevel(Role& role, int level);

/// A cavern's run or a plot dungeon (floor 0) is cleared for the first time. Notified before the result is
/// sent, whose window shows the new hang-up rates.
struct FirstCleared {
  int dungeonId = 0;
  int floor = 0;
};

}  // namespace standin

// Notices of the device that call the player back to the game.
#pragma once

#include <string>

namespace PushNotificationManager {

/// From now on the device hears of logins.
void init();
void logout();

/// An activity that begins at the same time each day.
struct Activity {
  std::string word;      // what the notice says
  std::string week;      // weekdays, "1,3,5", 1 is Sunday; empty: every day
  int startTimeNum = 0;  // seconds after midnight
  int limitLevel = 0;
  bool canJoin = true;
  bool isPushEnable = true;  // the player wants to be told
};
/// Announces it a minute before it starts, if it takes place today and concerns this player.
void announce(const Activity& activity);

}  // namespace PushNotificationManager

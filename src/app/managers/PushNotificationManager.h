// Local notifications that call the player back to the game.
#pragma once

#include <string>

namespace PushNotificationManager {

/// Starts reporting logins to the device's notification centre.
void init();
void logout();

/// An activity that begins at the same time each day.
struct Activity {
  std::string word;      // the text of the notification
  std::string week;      // weekdays, "1,3,5", 1 is Sunday; empty: every day
  int startTimeNum = 0;  // seconds after midnight
  int limitLevel = 0;
  bool canJoin = true;
  bool isPushEnable = true;  // the player has enabled the notification
};
/// Schedules a notification a minute before the start, if the activity is today and the player can join.
void announce(const Activity& activity);

}  // namespace PushNotificationManager

// When the activities run. Their files name days, from which the calendar makes dates, and each activity
// begins anew every week. `activitiesOf` and `activityFiles` are defined here, too.
#pragma once

#include "rules/activity/Activities.h"

namespace standin {

/// Notified to every player's role, online or not, when an activity begins anew.
struct ActivityRenewed {
  const Activity& activity;
};

/// Notified to all who are online when any activity has begun or ended.
struct ActivitiesChanged {
  std::vector<const Activity*> begun, ended;
};

/// Makes up for the days without a server, and follows the time from then on.
void addActivityCalendar(GameServer& server);

}  // namespace standin

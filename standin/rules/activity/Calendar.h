// The activities of the server, read from standin/data/activities, and when they run. Their files name days,
// from which the calendar makes dates, and each activity begins anew every week.
#pragma once

#include <string>
#include <vector>

#include "Rules.h"
#include "schema/remote/activedef.h"

namespace standin {

using Proto::Public::EActiveTemplate;
using Proto::Public::EActiveType;

struct Activity {
  std::string file;  // without ".json"
  std::int64_t id = 0;
  EActiveType code = {};
  std::string name;
  std::int64_t startDt = 0, endDt = 0;  // seconds since 1970
  pv::Json showContent, progress;       // as the client gets them; the progress is that of a new role
  std::string counts;       // "level", "power" or "spending" unlocks its rewards; else the progress does
  pv::Json daily;           // the progress with which each further day begins; null if it goes on
  pv::Json::List keeps;     // the keys of the progress that last when it begins anew
  bool isForDemo = false;   // it needs what the game lacks, such as mounts
  int firstDay = 0;         // from which the days of its file count
  std::int64_t turnDt = 0;  // when it began anew, with the other copies of its file

  const pv::Json& viewData() const { return showContent["viewData"]; }
  EActiveTemplate activeTemplate() const;
  bool isRunning() const;
  /// The activity's day among the seven after the opening of the server; 0 for other activities.
  int dayOfSeven() const;
  /// The progress of a role that has done nothing yet.
  const pv::Json& firstProgress() const;
};

/// The names of all files, for tests that go through them.
std::vector<std::string> activityFiles();
/// All activities of this server. A test may change them before the role enters.
std::vector<Activity>& activitiesOf(GameServer& server);
/// Refuses if none of that code is running.
Activity& runningActivity(GameServer& server, EActiveType code);

/// Notified to every player's role, online or not, when an activity has ended, before its progress begins
/// anew: pay what is owed.
struct ActivityEnded {
  const Activity& activity;
};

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

#include "ActivityTest.h"

#include "app/modules/Activity/ActivityEvents.h"
#include "app/modules/Public/ViewEvents.h"

standin::Activity& ActivityTest::activity(int code) {
  standin::Activity* found = nullptr;
  for (standin::Activity& each : standin::activitiesOf(server()))
    if (each.code == static_cast<EActiveType>(code) && (!found || each.isRunning())) found = &each;
  if (found) return *found;
  throw pv::Error("no sample activity has the code " + std::to_string(code));
}

void ActivityTest::openActivity(int code) {
  const auto found = Cache::activityCache().getActivityById(activity(code).id);
  if (!found) throw pv::Error("the client has not got the activity " + std::to_string(code));
  openActivity(*found);
}

void ActivityTest::openActivity(const ActivityInfo& activity) {
  const ActivityOpening opening{activity.activityType, std::to_string(activity.id)};
  EventDispatcher::dispatchEvent(EventType::PUBLIC_OPEN_MODULE,
                                 {.moduleType = ModuleType::ACTIVITY, .opening = {.values = opening}});
  wait();
}

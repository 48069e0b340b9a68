/*
 * Passes logins and logouts to the device's notification centre, and schedules activity reminders
 * there. `announce` moves the start a minute ahead, shifts the weekdays if that crosses midnight,
 * and schedules only what is due today.
 */
#include "app/managers/PushNotificationManager.h"

#include "app/common/CountDownUtil.h"
#include "app/common/StringUtil.h"
#include "app/gamebase/mvc/Listener.h"
#include "app/gamedefine/client/EventType.h"
#include "app/modules/Player/PlayerCache.h"
#include "engine/core/Clock.h"
#include "engine/core/Runtime.h"
#include "engine/device/PVPushNotificationCenter.h"

namespace PushNotificationManager {
namespace {

constexpr int DAY = 24 * 3600;

struct State : Listener {
  void login() { PVPushNotificationCenter::getInstance().excuteNotificationHandle(false); }
};

}  // namespace

void init() { pv::moduleState<State>().listen(EventType::LOGIN_LOGIN_GAME_SERVER_SUCCESS, &State::login); }

void logout() { PVPushNotificationCenter::getInstance().excuteNotificationHandle(true); }

void announce(const Activity& activity) {
  if (!activity.isPushEnable || !activity.canJoin) return;
  if (Cache::playerCache().getEntityInfo().level < activity.limitLevel) return;
  // What starts right after midnight is announced on the day before.
  const int time = activity.startTimeNum - 60;
  // A start at second 30 gives -30: the notice belongs to the day before, and `second` below wraps
  // to 86370.
  const int daysBefore = time < 0 ? 1 : 0;
  std::string week;
  // Without weekdays the activity takes place daily, so it is due from the outset.
  bool due = activity.week.empty();
  const int today = pv::Clock::calendar(pv::Clock::now()).wday;
  for (const auto& part : StringUtil::split(activity.week, ",")) {
    const auto day = StringUtil::toNumber(part);
    if (!day) continue;
    // Keeps days within 1 to 7 while shifting them. Day 1 stays 1 without a shift, (1 + 6) % 7 +
    // 1, and becomes 7 with one, (1 + 5) % 7 + 1.
    const auto noticeDay = (*day + 6 - daysBefore) % 7 + 1;
    due |= noticeDay == today;
    week += (week.empty() ? "" : ",") + std::to_string(noticeDay);
  }
  if (!due) return;
  const int second = (time + DAY) % DAY;
  PVPushNotificationCenter::getInstance().addLocalNotificationAtNextTime(
      CountDownUtil::formatTime(second * 1000, "h:mm:ss"), activity.word, week);
}

}  // namespace PushNotificationManager

/*
 * Decides whether an activity may alert now, by matching the server's time of day against the
 * windows of a daily target and against the window starts saved under `key_`. The saved value is
 * read once and then kept in `value_`; `setAlertThisTime` changes that copy and writes it back as
 * JSON. The saved day is judged by the device's clock, the window by the server's.
 */
#include "app/modules/MainUI/Components/ActivityAlertRecord.h"

#include <algorithm>

#include "app/common/Date.h"
#include "app/gamedefine/client/FileDataType.h"
#include "app/managers/FileCacheManager.h"
#include "app/modules/Public/Cache/ServerTimeCache.h"
#include "config/Targets.h"
#include "engine/files/Json.h"

using namespace pv;

ActivityAlertRecord::ActivityAlertRecord(int targetId, const std::string& suffix)
    : targetId_(targetId), key_(FileDataType::ACTIVITY_ICON + suffix) {}

ActivityAlertRecord::Value& ActivityAlertRecord::getValue() {
  if (value_) return *value_;
  const Json stored = jsonDecode(FileCacheManager::getStringForKey(key_, "")).value_or(Json());
  Value& value = value_.emplace(Value{.time = {}, .todayTime = stored["todayTime"].toInteger()});
  for (const Json& start : stored["time"].list()) value.time.push_back(start.toInteger());
  return value;
}

std::optional<ActivityAlertRecord::Window> ActivityAlertRecord::getCurActivityTime() const {
  const DailyTarget* target = DailyTargetConfig::getTargetPriorityInfo(targetId_);
  if (!target) return {};
  const std::int64_t now = Cache::serverTimeCache().todayTime();
  const auto& bounds = target->timeNums;
  // The bounds lie in pairs of start and end, and an unpaired last one is ignored. With 36000,
  // 37800, 68400, 70200 and a time of 68400, `i` = 2 yields the second window.
  for (std::size_t i = 0; i + 1 < bounds.size(); i += 2)
    if (bounds[i] <= now && now <= bounds[i + 1]) return Window{bounds[i], bounds[i + 1]};
  return {};
}

bool ActivityAlertRecord::isTodayAlert() {
  const std::int64_t stored = getValue().todayTime;
  return stored != 0 && createDate(stored).asString("YYYY-MM-DD") == createDate().asString("YYYY-MM-DD");
}

bool ActivityAlertRecord::hasAlertThisTime() {
  const auto window = getCurActivityTime();
  if (!window) return true;
  const auto isInside = [&](std::int64_t time) { return window->start <= time && time <= window->end; };
  return isTodayAlert() && std::ranges::any_of(getValue().time, isInside);
}

void ActivityAlertRecord::setAlertThisTime() {
  Value& value = getValue();
  // Starts are times of day without a date, so those of an earlier day would pass for alerts of
  // today.
  if (!isTodayAlert()) value.time.clear();
  const auto window = getCurActivityTime();
  if (!window) return;
  value.time.push_back(window->start);
  value.todayTime = Clock::now();
  const Json stored =
      Json().set("time", Json::List(value.time.begin(), value.time.end())).set("todayTime", value.todayTime);
  FileCacheManager::setStringForKey(key_, stored.print());
}

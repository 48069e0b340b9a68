#include "rules/activity/Calendar.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <filesystem>

#include "engine/core/Clock.h"
#include "engine/files/EngineUtil.h"
#include "rules/Login.h"

using pv::Json;

namespace standin {
namespace {

constexpr double SECONDS_A_DAY = 86400;
constexpr int ROUND = 7;            // days from one beginning of an activity to the next
constexpr int LONGEST_BREAK = 100;  // days without a server that are made up for

/// The day up to which the activities have been followed. The servers end with the last game, but what falls
/// due meanwhile is paid all the same.
struct ActivityCalendar {
  int day = today();
  SAVED(ActivityCalendar, day);
};

struct File {
  std::string name;
  Json content;
};

File readFile(const std::filesystem::path& path) {
  std::string why;
  if (const auto json = pv::jsonDecode(pv::EngineUtil::read(path.string()), &why, pv::DuplicateKeys::Refused))
    return {path.stem().string(), *json};
  throw pv::Error(path.filename().string() + ": " + why);
}

/// The files of all activities. They never change while the program runs.
const std::vector<File>& files() {
  static const std::vector<File> all = [] {
    std::vector<File> read;
    for (const auto& entry :
         std::filesystem::directory_iterator(pv::EngineUtil::assetFolder() + "../standin/data/activities"))
      if (entry.path().extension() == ".json") read.push_back(readFile(entry.path()));
    std::ranges::sort(read, {}, &File::name);
    return read;
  }();
  return all;
}

/// "{day+0.5}" becomes the date of noon on that day.
Json withDates(const Json& content, int day) {
  static constexpr std::string_view MARK = "{day";
  std::string text = content.print();
  for (std::size_t at = 0; (at = text.find(MARK, at)) != std::string::npos;) {
    const std::size_t end = text.find('}', at);
    const double days = std::atof(text.substr(at + MARK.size(), end - at - MARK.size()).c_str());
    const double whole = std::floor(days);
    const auto date = pv::Clock::calendar(midnight(day + static_cast<int>(whole)) +
                                          static_cast<std::int64_t>((days - whole) * SECONDS_A_DAY));
    std::array<char, 32> written{};
    std::snprintf(written.data(), written.size(), "%04d-%02d-%02d %02d:%02d:%02d", date.year, date.month,
                  date.day, date.hour, date.min, date.sec);
    text.replace(at, end - at + 1, written.data());
  }
  return pv::jsonDecode(text).value();
}

/// The same record with some values replaced.
Json merged(Json record, const Json& changes) {
  if (!changes.isRecord()) return changes;
  for (const auto& [key, value] : changes.record()) record.set(key, merged(record[key], value));
  return record;
}

Json::List activitiesIn(const Json& file) {
  if (!file["copies"].isList()) return {file};
  Json::List all;
  for (const Json& copy : file["copies"].list()) all.push_back(merged(file, copy));
  return all;
}

Activity newActivity(const std::string& name, const Json& file) {
  return {.file = name,
          .id = file["id"].toInteger(file["code"].toInteger()),
          .code = static_cast<EActiveType>(file["code"].toInteger()),
          .name = file["name"].toText(),
          .progress = file["progress"],
          .counts = file["counts"].toText(),
          .daily = file["daily"],
          .keeps = file["keeps"].list(),
          .isForDemo = file["demo"].toInteger() == 1};
}

/// What a file says about its dates, in days from the one on which the server opened.
struct Schedule {
  int turn = 0;  // the earliest start among the copies of the file, which begin anew together
  int start = 0, end = 0;
  Json showContent;
};

struct Activities {
  std::vector<Activity> all;
  std::vector<Schedule> schedules;  // of the activities that have a file, in the same order

  Activities() {
    for (const auto& [name, content] : files()) {
      const Json::List copies = activitiesIn(content);
      const auto dayIn = [](const Json& copy, std::size_t place) {
        return static_cast<int>(copy["days"].at(place).toInteger());
      };
      int turn = dayIn(copies.front(), 0);
      for (const Json& copy : copies) turn = std::min(turn, dayIn(copy, 0));
      for (const Json& copy : copies) {
        all.push_back(newActivity(name, copy));
        schedules.push_back({turn, dayIn(copy, 0), dayIn(copy, 1), copy["showContent"]});
      }
    }
  }

  /// Gives the activities their dates on a day, and returns those that begin anew. All do so every week.
  std::vector<const Activity*> turnTo(int day, int openingDay) {
    std::vector<const Activity*> turned;
    auto next = all.begin();
    for (const auto& [turn, start, end, showContent] : schedules) {
      Activity& activity = *next++;
      const int firstDay = openingDay + (day - openingDay - turn) / ROUND * ROUND;
      if (std::exchange(activity.firstDay, firstDay) == firstDay) continue;
      activity.turnDt = midnight(firstDay + turn);
      activity.startDt = midnight(firstDay + start);
      activity.endDt = midnight(firstDay + end);
      activity.showContent = withDates(showContent, firstDay);
      if (firstDay != openingDay && !activity.daily.isNull()) activity.progress = activity.daily;
      turned.push_back(&activity);
    }
    return turned;
  }
};

std::vector<Role*> playersOf(World& world) {
  std::vector<Role*> players = world.roles();
  std::erase_if(players, [](const Role* role) { return role->account.empty(); });
  return players;
}

/// Goes on to today, one day after the other, as if the server had run on.
void followCalendar(GameServer& server) {
  auto& activities = server.transient<Activities>();
  int& day = server.world.state<ActivityCalendar>().day;
  const int now = today(), firstDay = openingDay(server.world);
  if (day > now + ROUND) day = now;  // the clock was far ahead
  day = std::max(day, now - LONGEST_BREAK);
  activities.turnTo(std::min(day, now), firstDay);
  while (day < now) {
    const std::int64_t midnight = standin::midnight(++day);
    for (const Activity& activity : activities.all)
      if (activity.endDt == midnight)
        for (Role* player : playersOf(server.world)) player->notify(ActivityEnded{activity});
    for (const Activity* activity : activities.turnTo(day, firstDay))
      for (Role* player : playersOf(server.world)) player->notify(ActivityRenewed{*activity});
  }
}

/// Tells all who are online what has begun and ended between two moments.
void announceChanges(GameServer& server, std::int64_t since, std::int64_t now) {
  const auto isNews = [&](std::int64_t time) { return since < time && time <= now; };
  ActivitiesChanged news;
  for (const Activity& activity : activitiesOf(server)) {
    // The windows of the seven days also show those that are over or to come.
    const bool isShown = activity.isRunning() || activity.dayOfSeven() > 0;
    if (isShown && (isNews(activity.startDt) || isNews(activity.turnDt)))
      news.begun.push_back(&activity);
    else if (isNews(activity.endDt))
      news.ended.push_back(&activity);
  }
  if (news.begun.empty() && news.ended.empty()) return;
  for (Role* role : server.world.onlineRoles()) role->notify(news);
}

}  // namespace

EActiveTemplate Activity::activeTemplate() const {
  return static_cast<EActiveTemplate>(showContent["template"].toInteger());
}

int Activity::dayOfSeven() const { return static_cast<int>(showContent["svn_day_which_day"].toInteger()); }

const Json& Activity::firstProgress() const {
  return daily.isNull() || today() == firstDay ? progress : daily;
}

bool Activity::isRunning() const {
  const std::int64_t now = pv::Clock::now();
  return startDt <= now && now < endDt;
}

std::vector<std::string> activityFiles() {
  std::vector<std::string> names;
  for (const File& file : files()) names.push_back(file.name);
  return names;
}

std::vector<Activity>& activitiesOf(GameServer& server) { return server.transient<Activities>().all; }

Activity& runningActivity(GameServer& server, EActiveType code) {
  const auto found = std::ranges::find_if(activitiesOf(server), [&](const Activity& activity) {
    return activity.code == code && activity.isRunning();
  });
  require(found != activitiesOf(server).end(), "活动已结束");
  return *found;
}

void addActivityCalendar(GameServer& server) {
  followCalendar(server);                                  // for a new world
  server.after(0, [&server] { followCalendar(server); });  // by then a saved one has been read
  server.every(1, [&server, last = pv::Clock::now()]() mutable {
    followCalendar(server);
    const std::int64_t now = pv::Clock::now() - 1;  // by then the players' clocks have got there, too
    announceChanges(server, std::exchange(last, now), now);
  });
}

}  // namespace standin

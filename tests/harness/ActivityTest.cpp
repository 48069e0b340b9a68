#include "ActivityTest.h"

#include "ScreenCheck.h"
#include "app/modules/Activity/ActivityEvents.h"
#include "app/modules/Public/ViewEvents.h"

// Too small a text is reported but doesn't stop the test, so the picture is taken either way.
void SampleActivities::shoot(const std::string& name) {
  EXPECT_EQ(pv::ScreenCheck::smallTexts(), std::vector<std::string>{}) << name;
  GameTest::shoot(name);
}

// Progress by activity code, in the form each kind uses: "hadGet" alone may be a list, an object
// or a number. Each code needs a sample activity, or the constructor throws, and each text must be
// valid JSON, as it is used without a check.
static constexpr std::pair<int, const char*> PROGRESS[] = {
    {2001, R"({"num": 620, "hadGet": [100]})"},
    {2005, R"({"2": 12500, "4": 58, "5": 50, "6": 2, "8": 9, "18": 1, "hadGet": {}})"},
    {2008, R"({"num": 12, "hadGet": 14, "consume": 2600, "canTurn": 1})"},
    {2009, R"({"drawNum": 3, "totalNum": 30, "inNum": 3000, "canTurn": 1})"},
    {2011, R"({"cost": 328, "num": 0, "hadGet": [{"num": 50, "hadGet": [0]}]})"},
    {2012, R"({"num": 0, "data": [{"type": 4, "num": 60}]})"},
    {2015, R"({"cost": 850, "num": 0, "data": 10, "hadGet": [3]})"},
    {2019, R"({"condt": 200, "maxCondt": 200, "drawNum": 0, "num": 0})"},
    {2020, R"({"lk_ft": 0, "stars": 1, "rewards": ["1,1,1,1", "2,2,1,0", "3,3,1,0"], "hrc_get": 1})"},
    {2022, R"({"canGet": [980]})"},
    {2028, R"({"condt": 350, "drawNum": 0, "num": 0})"},
    {2032, R"({"exCondt": ["1#1#3", "3#1#2", "4#3#4", "5#1#1", "5#1#3", "6#1#1"],
               "canGet": ["1#1#3", "4#2#4"], "hadGet": ["5#1#1", "6#1#1"]})"},
    {2036, R"({"grid_data": "********************************", "free_time": 0, "gold_time": 0})"},
    {2038, R"({"num": 320})"},
    {3130, R"({"num": 2, "canTurn": 1, "data": [{"type": 1, "num": 125}]})"},
    {3144, R"({"lk_ft": 0, "credit": 80, "canTurn": 1})"},
    {3150, R"({"num": 3, "get_day": 1})"},
    {3182, R"({"hrc_get": 1})"},
    {3210, R"({"condt": 7, "canTurn": 1})"},
    {3401, R"({"canGet": [60]})"},
    {4057, R"({"num": 880})"},
    {4058, R"({"num": 1200})"},
    {4084, R"({"canGet": ["60#3", "300#2"], "hadGet": ["60#2"]})"},
    {4085, R"({"num": 320, "canGet": [300], "hadGet": [60]})"},
    {4091, R"({"hadGet": []})"},
};

ActivityTest::ActivityTest() {
  for (const auto& [code, progress] : PROGRESS) activity(code).progress = *pv::jsonDecode(progress);
  for (standin::Activity& each : standin::activitiesOf(server())) each.isForDemo = false;
}

// Picks the last running activity with this code, or the first one if none is running. With
// stopped A, running B and stopped C it goes from A to B and stays there. The result is a
// reference into the server's list, so changes to it reach the server.
standin::Activity& SampleActivities::activity(int code) {
  standin::Activity* found = nullptr;
  for (standin::Activity& each : standin::activitiesOf(server()))
    if (each.code == static_cast<EActiveType>(code) && (!found || each.isRunning())) found = &each;
  if (found) return *found;
  throw pv::Error("no sample activity has the code " + std::to_string(code));
}

void SampleActivities::openActivity(int code) {
  // The server's id is looked up on the client's side, which throws if the client doesn't know
  // that activity.
  const auto found = Cache::activityCache().getActivityById(activity(code).id);
  if (!found) throw pv::Error("the client has not got the activity " + std::to_string(code));
  openActivity(*found);
}

void SampleActivities::openActivity(const ActivityInfo& activity) {
  // The id travels as text beside the type, so one of several activities of the same type can be
  // meant.
  const ActivityOpening opening{activity.activityType, std::to_string(activity.id)};
  EventDispatcher::dispatchEvent(EventType::PUBLIC_OPEN_MODULE,
                                 {.moduleType = ModuleType::ACTIVITY, .opening = {.values = opening}});
  wait();
}

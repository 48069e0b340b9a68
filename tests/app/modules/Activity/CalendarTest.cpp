// Players stay online while activities end and begin anew.
#include <regex>

#include "ActivityTest.h"
#include "Strain.h"
#include "app/managers/LayerManager.h"
#include "app/managers/ModuleManager.h"
#include "app/modules/MainUI/MainUICache.h"
#include "app/modules/Public/Cache/PromptCache.h"
#include "engine/core/Clock.h"
#include "engine/scene/Scene.h"
#include "schema/remote/command.h"
#include "schema/remote/publicrecords.h"

namespace {

constexpr std::int64_t A_DAY = 86400;

struct ActivityCalendar : ActivityTest {
  /// All activities run from now until midnight.
  void beginAnew() {
    const std::int64_t now = pv::Clock::now();
    for (standin::Activity& each : standin::activitiesOf(server())) {
      if (each.file.empty()) continue;  // the free meal
      each.startDt = now;
      each.endDt = now + A_DAY - now % A_DAY;
      standin::pushActivity(role(), each);
      standin::pushProgress(role(), each);
    }
    wait(0.1);
  }
  /// This server never ends the seven days for good, but others do.
  void hideSevenDays() {
    for (const standin::Activity& each : standin::activitiesOf(server()))
      if (each.dayOfSeven() > 0)
        role().push(Proto::Command::EGateCommand::ECmdGateActiveMsg,
                    Proto::Public::SActiveMsg{.activeId = each.id, .extendJson = R"({"hide":1})"});
    wait(1);
  }
  /// All that can be read in the window, with its red dots.
  static std::vector<std::string> captions() {
    std::vector<std::string> found;
    std::vector<pv::Node::Ptr> nodes = {LayerManager::layers().windowLayer};
    for (std::size_t at = 0; at < nodes.size(); ++at) {
      if (!nodes[at]->isVisible()) continue;
      for (const auto& child : nodes[at]->branch()) nodes.push_back(child);
      if (nodes[at]->getName() == "warning") found.emplace_back("a red dot");
      if (const std::string caption = nodes[at]->caption(); !caption.empty()) found.push_back(caption);
    }
    return found;
  }
};

}  // namespace

/// Lets midnight pass, and looks for dots that call to what is over: in a few windows, with `STRAIN=1` in
/// all, and with `STRAIN=2` on every page.
TEST_F(ActivityCalendar, NothingThatIsOverIsPromised) {
  enterGame(demoRole());
  beginAnew();
  std::vector<ActivityInfo> opened;
  std::size_t window = 0;
  for (const auto& [type, activities] : Cache::activityCache().getActivityInfo()) {
    if (window++ % 7 == 0 || strain())
      for (const ActivityPtr& activity : activities)
        if (activity == activities.front() || strain() > 1) opened.push_back(*activity);
  }
  for (const ActivityInfo& activity : opened) {
    SCOPED_TRACE(activity.activityType + ": " + activity.name);
    openActivity(activity);
    EXPECT_TRUE(ModuleManager::isOpened(ModuleType::ACTIVITY));
    skipTime(static_cast<double>(A_DAY - pv::Clock::now() % A_DAY));
    wait(2);
    hideSevenDays();
    EXPECT_EQ(std::ranges::count(captions(), "a red dot"), 0);
    for (const auto& [type, activities] : Cache::activityCache().getActivityInfo())
      EXPECT_FALSE(Cache::promptCache().isPromptByKey(MainUICache::getActivityPromptType(type))) << type;
    ModuleManager::close(ModuleType::ACTIVITY);
    skipTime(6 * A_DAY);  // to a day on which nothing begins by itself
    wait(2);
    beginAnew();
  }
}

/// An activity begins anew while its window is open, which must then show what it would show if it had just
/// been opened: in a few windows, with `STRAIN=1` in all.
TEST_F(ActivityCalendar, AnOpenWindowShowsWhatBeginsAnew) {
  const auto texts = [] {
    std::vector<std::string> found = captions();
    for (std::string& text : found)
      text =
          std::regex_replace(text, std::regex(R"((\d\d:\d\d:)\d\d|\d+秒)"), "$1");  // time passes meanwhile
    std::ranges::sort(found);
    return found;
  };
  enterGame(demoRole());
  for (const std::string& file : standin::activityFiles()) {
    // These keep the day that the player looks at, or show a random number.
    const bool isOwn = file.starts_with("seven_day") || file == "lucky_draw";
    const bool isSample =
        file == "opening" || file == "flash_sale" || file == "promotion_looks" || file == "upgrade_welfare";
    if (isOwn || !(isSample || strain())) continue;
    SCOPED_TRACE(file);
    const auto sample = std::ranges::find(standin::activitiesOf(server()), file, &standin::Activity::file);
    skipTime(static_cast<double>(sample->turnDt + 7 * A_DAY - 5 - pv::Clock::now()));
    wait(2);
    const auto known = Cache::activityCache().getActivityById(sample->id);
    if (!known || known->isNotWork) continue;  // it pauses
    openActivity(*known);
    wait(10);
    const std::vector<std::string> seen = texts();
    ModuleManager::close(ModuleType::ACTIVITY);
    wait();
    openActivity(*known);
    wait(1);
    EXPECT_EQ(seen, texts());
    ModuleManager::close(ModuleType::ACTIVITY);
  }
}

/// These pages show more than the progress. That of the bosses shows its news when it is opened again.
TEST_F(ActivityCalendar, ANewWeekBringsNewOffersAndToplists) {
  constexpr int SALE = 2024, SPENDING = 4058, KILLS = 2016;
  struct Case {
    int code;
    const char *progress, *before, *after;
  };
  const Case cases[] = {{SALE, R"({"bought": {"30430003": 5}})", "限购：15", "限购：20"},
                        {SPENDING, R"({"num": 5000})", "我已消费：5000元宝", "我已消费：1200元宝"},
                        {KILLS, R"({"num": 30})", "我的击杀：30个", "我的击杀：0个"}};
  for (const auto& [code, progress, before, after] : cases) {
    saveProgress(role(), activity(code), *pv::jsonDecode(progress));
    enterGame();
    openActivity(code);
    EXPECT_TRUE(has(before));
    skipTime(static_cast<double>(activity(code).endDt - pv::Clock::now()));
    wait(3);
    if (code == KILLS) openActivity(code);
    EXPECT_TRUE(has(after)) << before;
    start();
  }
}

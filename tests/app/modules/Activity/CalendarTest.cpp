// Players stay online while activities end.
#include "ActivityTest.h"
#include "Strain.h"
#include "app/managers/LayerManager.h"
#include "app/managers/ModuleManager.h"
#include "app/modules/MainUI/MainUICache.h"
#include "app/modules/Public/Cache/PromptCache.h"
#include "engine/core/Clock.h"
#include "engine/scene/Scene.h"

namespace {

constexpr std::int64_t A_DAY = 86400;

struct ActivityCalendar : ActivityTest {
  static constexpr const char* PROMISES[] = {"领取", "剩余", "前往", "抽取", "购买"};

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
  /// What still invites the player inside the window.
  static std::vector<std::string> promises() {
    std::vector<std::string> found;
    std::vector<pv::Node::Ptr> nodes = {LayerManager::layers().windowLayer};
    for (std::size_t at = 0; at < nodes.size(); ++at) {
      if (!nodes[at]->isVisible()) continue;
      for (const auto& child : nodes[at]->branch()) nodes.push_back(child);
      if (nodes[at]->getName() == "warning") found.emplace_back("a red dot");
      const std::string caption = nodes[at]->caption();
      for (const char* promise : PROMISES)
        if (caption.find(promise) != std::string::npos && !caption.starts_with("已"))
          found.push_back(caption);
    }
    return found;
  }
};

}  // namespace

/// Lets midnight pass, and looks for dots, clocks and buttons that promise what is over: in a few windows,
/// with `STRAIN=1` in all, and with `STRAIN=2` on every page.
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
    EXPECT_EQ(promises(), std::vector<std::string>());
    for (const auto& [type, activities] : Cache::activityCache().getActivityInfo())
      EXPECT_FALSE(Cache::promptCache().isPromptByKey(MainUICache::getActivityPromptType(type))) << type;
    ModuleManager::close(ModuleType::ACTIVITY);
    wait(0.1);
    beginAnew();
  }
}

// The first window of the seven days: a tab for each day, and on it the toplist, the stages and the welfare.
#include "app/common/GlobalUtil.h"
#include "app/common/langReader.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamebase/pvui/public/GameLabel.h"
#include "app/gamebase/pvui/public/RedDot.h"
#include "app/gamedefine/client/UIType.h"
#include "app/modules/Activity/ActivityCache.h"
#include "app/modules/Activity/ActivityComs.h"
#include "app/modules/Activity/KaiFuSevenDay/KaiFuSevenDayCache.h"
#include "app/modules/Activity/KaiFuSevenDay/SevenDayPages.h"
#include "app/modules/Activity/Kit/ActivityPage.h"
#include "app/modules/Activity/Kit/ActivityPanel.h"
#include "app/modules/Public/Cache/ServerTimeCache.h"
#include "schema/remote/command.h"

using ActivityComs::picture;
using Cache::sevenDayCache;
using langReader::getString;

namespace {

// The names of the seven days have consecutive numbers, so day 3 uses 2071002.
constexpr int FIRST_DAY_TEXT = 2071000;
// These count from 1, as the selected index of the tabs and the layers does. getItem() counts from
// 0, hence the subtraction in mark().
enum InnerTab { toplistTab = 1, upgradeTab, welfareTab };

/// Whether something can be claimed now.
struct Claimable {
  bool upgrade = false, welfare = false;

  // Takes a snapshot when it is constructed, so each user makes a new one instead of keeping it.
  // Every activity of the type other than the welfare counts as `upgrade`. Nothing tells which day
  // a reward belongs to, so users have to check the day themselves.
  Claimable() {
    for (const ActivityPtr& activity : Cache::activityCache().getActivityInfoByType(SevenDayPages::TYPE)) {
      if (activity->isNotWork || !activity->canGet()) continue;
      (activity->code == EActiveType::EActiveTypeAccumulateForSevenDay ? welfare : upgrade) = true;
    }
  }
};

// The page of one day, with a clock above three inner pages. entered() sets the starting state,
// and tick() then looks each second whether the day has begun or ended.
class DayPage : public Component {
 public:
  explicit DayPage(int day) : Component("0_UIEdit/seven_day.layout"), day_(day) {}

 private:
  void setUp() override {
    ui.setText("caption", getString(2071073));  // until the day ends
    // ranking; advancement
    pages_ = PVUI::newLayerStack(
        {.layers = {
             {.data = getString(2071010), .creator = [day = day_] { return SevenDayPages::newToplist(day); }},
             {.data = getString(2071011), .creator = [day = day_] { return SevenDayPages::newUpgrade(day); }},
             {.data = getString(2071012),  // welfare
              .creator = [day = day_] { return SevenDayPages::newWelfare(day); }}}});
    ui.setChild("pages", pages_);
    const auto face = [](const char* font, const char* skin) {
      return PVUI::FaceStyle{.artFont = UIPublic::artFont(font), .skin = PVUI::uiSkin(UIType::TAB_BAR, skin)};
    };
    tabs_ = PVUI::newTabBar({.anchorPoint = PVUI::POINT_LEFT_BOTTOM,
                             .dataProvider = pages_->toDataProvider(),
                             .itemWidth = 150,
                             .itemHeight = 51,
                             .itemGap = -5,
                             .style = {.normal = face("active_tab_normal", "tab_sp_normal5"),
                                       .pressed = face("active_tab_sel", "tab_sp_sel5")},
                             .onChange = [pages = pages_](PVUI::TabBar&, int index, auto&&...) {
                               // The bar and the layers share their order, so the index is passed
                               // on unchanged.
                               pages->setSelectedIndex(index);
                             }});
    ui.setChild("tabs", tabs_);
  }

  void entered() override {
    const std::string contest = Contests::ofDay(day_).name();
    // no contest on this day; contest: %s
    ui.setText("title", contest.empty() ? getString(2071072) : getString(2071009, contest));
    listen(EventType::ACTIVITY_KAI_FU_SEVEN_DAY_WANRNING_MAIN, &DayPage::markTabs);
    markTabs();
    // Set before the first tick(), which then sees no change and doesn't put the pages in again
    // needlessly.
    state_ = Contests::getActiveState(day_);
    schedule([this] { tick(); }, 1);
    tick();
    const Claimable now;
    // Only the current day jumps to a tab with something to claim; the others keep their selected
    // tab. The stages go before the welfare if both have something.
    if (!Contests::isCurDay(day_)) return;
    if (now.upgrade || now.welfare) tabs_->setSelectedIndex(now.upgrade ? upgradeTab : welfareTab);
  }
  void exited() override { cancelAll(); }

  void tick() {
    const Contests::EActiveState state = Contests::getActiveState(day_);
    // The exchange stores the new state and compares the old one with it, so this block runs once
    // for each change and not every second.
    if (std::exchange(state_, state) != state) {
      markTabs();
      // What the pages offer depends on the day. They read it when they appear.
      pages_->removeFromParent(/*cleanup=*/false);
      // Putting the stack back makes its pages appear anew. pages_ keeps it alive between removal
      // and return.
      ui.setChild("pages", pages_);
    }
    ui.setVisible("clock", state == Contests::EOpenning);
    ui.setVisible("notOpen", state == Contests::ENotOpen);
    if (state != Contests::EOpenning) return;
    // 86400 is the number of seconds in a day. With 82800 of them gone, 3600 are left, which shows
    // as 1 hour, 0 minutes and 0 seconds.
    const auto left = GlobalUtil::getTime(86400 - Cache::serverTimeCache().todayTime());
    ui.setText("left", getString(2071008, left.hours, left.min, left.sec));  // hours, minutes, seconds
  }

  // The snapshot covers all days, so the marks of any day but the current one are cleared here.
  void markTabs() {
    const bool isToday = Contests::isCurDay(day_);
    const Claimable now;
    mark(upgradeTab, isToday && now.upgrade);
    mark(welfareTab, isToday && now.welfare);
  }
  void mark(InnerTab tab, bool isShown) { UIPublic::markTab(*tabs_->getItem(tab - 1), isShown, {18, 11}); }

  int day_;
  Contests::EActiveState state_ = {};
  std::shared_ptr<PVUI::LayerStack> pages_;
  std::shared_ptr<PVUI::TabBar> tabs_;
};

/// The pages of all days. Other days than the current one are fetched first.
class Days : public Component {
 public:
  // Has to be set before a fetch can fail, since calling an empty function throws.
  std::function<void(int day)> markTab;  // selects a tab without a tap

  void select(int day) {
    const int current = Contests::getDayCanClick(SevenDayPages::TYPE);
    // Before the contests are dealt out there is an eighth day, so the current day can be 8, which
    // has no page. Nothing is selected then.
    if (current < 1 || current > Contests::DAYS) return;
    // Noted even for a day that is shown at once, so that the late answer for an earlier tap can't
    // replace it.
    wanted_ = day;
    // The current day never waits for a fetch here, and neither does the day already on show nor
    // one fetched today.
    if (day == current || day == shown_ || !sevenDayCache().isOutdated(day)) return show(day);
    // If day 5 is tapped and then day 6, the answer for 5 is kept in the cache but leaves the page
    // alone.
    const auto onFetched = [this, day] {
      if (day == wanted_) show(day);
    };
    // While nothing has been shown yet, shown_ is 0 and there is no tab to return to.
    const auto onFailed = [this, day](int, const std::string&) {
      if (day == wanted_ && shown_ > 0) markTab(shown_);  // so that a second tap asks again
    };
    sevenDayCache().fetch(day, Contests::ofDay(day), owned(onFetched), owned(onFailed));
  }

 private:
  void setUp() override {
    std::vector<PVUI::LayerData> layers;
    for (int day = 1; day <= Contests::DAYS; ++day)
      layers.push_back(
          {.data = getString(FIRST_DAY_TEXT + day - 1), .creator = [day] { return pv::make<DayPage>(day); }});
    pages_ = PVUI::newLayerStack({.layers = layers});
    addChild(pages_);
  }
  void show(int day) {
    shown_ = day;
    pages_->setSelectedIndex(day);
  }

  std::shared_ptr<PVUI::LayerStack> pages_;
  int shown_ = 0;
  int wanted_ = 0;  // the day tapped last; an earlier answer may come late
};

/// Marks the tabs of days that are over, and today's while something can be claimed.
class DayMarks : public Component {
 public:
  explicit DayMarks(std::shared_ptr<PVUI::TabBar> tabs) : tabs_(std::move(tabs)) {}

 private:
  // The stamps are added in the order of the days, so that mark() finds that of day k at k - 1.
  void setUp() override {
    for (int day = 1; day <= Contests::DAYS; ++day) {
      const auto tab = tabOf(day);
      const pv::Size size = tab->getContentSize();
      stamps_.push_back(PVUI::newSprite(
          {.x = -6, .y = size.height + 4, .anchorPoint = PVUI::POINT_LEFT_TOP, .src = picture("over_img")}));
      tab->addChild(stamps_.back(), 1);
    }
  }
  void entered() override {
    listen(EventType::ACTIVITY_KAI_FU_SEVEN_DAY_WANRNING_MAIN, &DayMarks::mark);
    listen(Proto::Command::EPublicCommand::ECmdPublicActiveListToClient, &DayMarks::mark);
    mark();
    // Days also change without any message, so the marks are checked each second as well.
    schedule([this] { mark(); }, 1);  // the new day's list may come before its first second
  }
  void exited() override { cancelAll(); }
  void mark() {
    // One snapshot serves all seven tabs. It has an effect only on the open day, whose mark stands
    // for stages and welfare alike.
    const Claimable now;
    for (int day = 1; day <= Contests::DAYS; ++day) {
      const Contests::EActiveState state = Contests::getActiveState(day);
      stamps_[static_cast<std::size_t>(day - 1)]->setVisible(state == Contests::EClosed);
      UIPublic::markTab(*tabOf(day), state == Contests::EOpenning && (now.upgrade || now.welfare), {20, 10});
    }
  }
  Ptr tabOf(int day) const { return tabs_->getItem(static_cast<std::size_t>(day - 1)); }

  std::shared_ptr<PVUI::TabBar> tabs_;
  std::vector<Ptr> stamps_;
};

pv::Node::Ptr newSevenDayWindow(const ActivityOpening& opening) {
  const int today = Contests::getDayCanClick(opening.activityType);
  std::vector<UIPublic::TabSource> tabs;
  for (int day = 1; day <= Contests::DAYS; ++day)
    tabs.push_back({.name = getString(FIRST_DAY_TEXT + day - 1)});
  const auto days = pv::make<Days>();
  const auto window =
      newActivityPanel({.title = Cache::activityCache().getActivityTitleByType(opening.activityType),
                        .tabs = tabs,
                        .pageHeights = std::vector<double>(tabs.size(), ActivityComs::listHeight),
                        .pages = days,
                        .onChange = [days](const UIPublic::TabChange& tab) { days->select(tab.place()); }});
  // The panel needs `days` before its tab bar exists, so this link is added afterwards. The
  // panel's onChange already holds `days`; a shared pointer back to the bar could keep both alive
  // for good, hence the plain one.
  days->markTab = [tabs = window->getTabBar().get()](int day) { tabs->setSelectedIndex(day); };
  window->addChild(pv::make<DayMarks>(window->getTabBar()));
  // Comes last, when the pages can already answer the selection and markTab is set.
  window->getTabBar()->setSelectedIndex(today);
  return window;
}

ACTIVITY_WINDOW(newSevenDayWindow, {.activityType = SevenDayPages::TYPE});

}  // namespace

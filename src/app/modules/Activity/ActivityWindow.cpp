/*
 * Picks the window for a type of activities: one of its own if the type has it, else a panel with
 * tabs. For the panel, each working activity is paired with its page, and the pairs become tab
 * captions, page heights and layers, all in the same order and tied by the same keys. A change of
 * tab first asks for the progress and then brings up the layer. A child of the window keeps the
 * reward marks of the tabs up to date.
 */
#include "app/modules/Activity/ActivityWindow.h"

#include <algorithm>

#include "app/gamebase/pvui/basic/LayerStack.h"
#include "app/gamedefine/client/TipIconType.h"
#include "app/modules/Activity/ActivityCache.h"
#include "app/modules/Activity/Kit/ActivityPage.h"
#include "app/modules/Activity/Kit/ActivityPanel.h"
#include "app/modules/MainUI/TipIconEvents.h"
#include "app/modules/Public/WindowEvents.h"
#include "schema/remote/command.h"

using ActivityPages::Page;
using Cache::activityCache;
using EventDispatcher::dispatchEvent;

namespace {

struct Tab {
  ActivityPtr activity;
  // Not owned. The closures that newPanel makes hold on to it, so the page entry has to outlive
  // the window.
  const Page* page;

  // The same text names the tab in the tab bar and the layer in the stack, and `index` of an
  // opening is compared with it.
  std::string key() const { return std::to_string(activity->id); }
};

std::vector<Tab> tabsOf(const std::string& activityType) {
  std::vector<Tab> tabs;
  // Activities that do not work or have no page are left out, and positions count only what
  // remains: if the second of three is dropped, the third gets position 2.
  for (const ActivityPtr& activity : activityCache().getActivityInfoByType(activityType))
    if (const Page* page = activity->isNotWork ? nullptr : ActivityPages::find(*activity))
      tabs.push_back({activity, page});
  return tabs;
}

void askProgress(const Tab& tab) {
  // A page that asks for no progress skips the codes in `alsoAsks` as well.
  if (!tab.page->kind.asksProgress) return;
  dispatchEvent(EventType::ACTIVITY_MSG_RES, {.activeCode = tab.activity->code});
  for (const EActiveType code : tab.page->kind.alsoAsks)
    dispatchEvent(EventType::ACTIVITY_MSG_RES, {.activeCode = code});
}

/// Tells that the tab at that position, from 1, has a reward to claim, or has none.
void markTab(const std::vector<Tab>& tabs, std::size_t position) {
  const bool canGet = activityCache().isActivityCanGet(tabs[position - 1].activity->id);
  dispatchEvent(EventType::PUBLIC_WINDOW_TAB_WARNING,
                {.moduleType = ModuleType::ACTIVITY, .index = static_cast<int>(position), .isShow = canGet});
}

/// Marks the tabs of an open window.
class TabMarks : public Component {
 public:
  explicit TabMarks(std::vector<Tab> tabs) : tabs_(std::move(tabs)) {}

 private:
  void setUp() override {}
  void entered() override {
    // Every tab is marked once on entry, because onProgress later touches only the tab that its
    // message is about.
    for (std::size_t position = 1; position <= tabs_.size(); ++position) markTab(tabs_, position);
    activityCache().checkSecKillRedDot();
    listen(Proto::Command::EGateCommand::ECmdGateActiveMsg, &TabMarks::onProgress);
  }
  void exited() override { cancelAll(); }
  void onProgress(const Proto::Public::SActiveMsg& message) {
    const auto tab =
        std::ranges::find(tabs_, message.activeId, [](const Tab& each) { return each.activity->id; });
    // Messages also come for activities without a tab here; those are ignored. The first tab is at
    // offset 0, which is position 1.
    if (tab != tabs_.end()) markTab(tabs_, static_cast<std::size_t>(tab - tabs_.begin()) + 1);
  }

  std::vector<Tab> tabs_;
};

/// The tab that was asked for, else the first with a reward to claim, else the first.
PVUI::Key firstTab(const std::vector<Tab>& tabs, const std::string& index) {
  const auto asked = std::ranges::find(tabs, index, &Tab::key);
  const auto canGet = std::ranges::find_if(tabs, [](const Tab& tab) { return tab.activity->canGet(); });
  // Needs at least one tab, as it dereferences begin() when nothing else fits. newPanel checks
  // that before the call.
  return (asked != tabs.end() ? asked : canGet != tabs.end() ? canGet : tabs.begin())->key();
}

pv::Node::Ptr newPanel(const ActivityOpening& opening) {
  const std::vector<Tab> tabs = tabsOf(opening.activityType);
  std::vector<UIPublic::TabSource> sources;
  std::vector<PVUI::LayerData> layers;
  std::vector<double> heights;
  for (const Tab& tab : tabs) {
    sources.push_back({.name = tab.activity->name,
                       .key = tab.key(),
                       .redDotKey = activityCache().getRedDotKeyById(tab.activity->id)});
    heights.push_back(tab.page->kind.height);
    layers.push_back({.data = tab.activity->name,
                      .creator = [tab] { return tab.page->create(tab.activity); },
                      .layerKey = tab.key()});
  }
  const auto pages = PVUI::newLayerStack({.layers = layers});
  // Runs long after newPanel has returned, so it holds its own copies of the tabs and of the
  // pointer to the pages. `place()` counts from 1, the vector from 0.
  const auto showTab = [tabs, pages](const UIPublic::TabChange& change) {
    const Tab& tab = tabs[static_cast<std::size_t>(change.place() - 1)];
    askProgress(tab);
    pages->setSelectedIndexByKey(tab.key());
  };
  const auto window = newActivityPanel({.title = activityCache().getActivityTitleByType(opening.activityType),
                                        .tabs = sources,
                                        .pageHeights = heights,
                                        .pages = pages,
                                        .onChange = showTab});
  window->_getLayerStack = [pages] { return pages; };
  window->addChild(pv::make<TabMarks>(tabs));
  // Without tabs the window stays empty, and nothing is selected.
  if (!tabs.empty()) window->getTabBar()->setSelectedIndex(firstTab(tabs, opening.index), /*force=*/true);
  return window;
}

}  // namespace

std::shared_ptr<pv::Node> ActivityWindow::create(const ActivityOpening& opening) {
  // Settled before any window is looked up, so this type gets the panel in every case, and its
  // opening also stops the blinking of the activity icon.
  if (opening.activityType == "recharge_back") {
    dispatchEvent(EventType::TIP_ICON_BLINK, {.blink = false, .iconType = TipIconType::ACTIVITY});
    return newPanel(opening);
  }
  const auto activities = activityCache().getActivityInfoByType(opening.activityType);
  const auto createWindow = ActivityPages::findWindow(opening.activityType, activities);
  return createWindow ? createWindow(opening) : newPanel(opening);
}

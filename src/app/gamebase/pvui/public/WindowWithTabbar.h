// The window of features with several pages: a column of tabs down its left side.
#pragma once

#include "app/gamebase/pvui/basic/Window.h"
#include "app/gamebase/pvui/other/ModuleTabBar.h"
#include "app/gamedefine/client/ModuleType.h"

namespace UIPublic {

class AccordingTarBar;

/// The column of tabs; see `TabBarParams` and `RoleTabs`.
struct WindowTabsParams {
  double x = 17;
  std::optional<double> y = {};  // default: right below the window's title bar
  std::optional<double> width = {};
  double height = 571;
  pv::Point anchorPoint = PVUI::POINT_LEFT_TOP;
  std::vector<TabSource> tabarSrc = {};
  std::vector<PVUI::Text> dataProvider = {};
  std::vector<PVUI::Text> dataProviderTitle = {};  // window titles for the tabs beyond `tabarSrc`
  std::vector<PVUI::Key> tabBarKey = {};
  PVUI::TabBarDirection direction = PVUI::TABBAR_DIRECTION_VL;
  std::optional<double> itemWidth = {}, itemHeight = {};
  double itemGap = -4;
  std::size_t perRow = 0;
  int selectedIndex = 1;
  bool ignoreAutoSelect = false;
  bool isPlaySound = true;
  PVUI::TabBarStyle style = {};
  std::optional<pv::Point> redDotPos = {};
  // Uses an `AccordingTarBar`, which starts folded and takes only position, size, `tabarSrc` and these
  // fields.
  bool isAccordingTabBar = false;
  double gap = 0;
  bool onChangeHead = false;
};

struct TabChange {
  pv::Node& target;  // the bar
  /// Positions from 1; for an accordion these are keys.
  PVUI::Key curIndex;
  std::optional<PVUI::Key> lastIndex;
  PVUI::Key key;

  int place() const { return static_cast<int>(std::get<std::int64_t>(curIndex)); }
};

struct WindowWithTabbarParams {
  PVUI::WindowParams winParams = {};  // the title icon defaults to the one for its title
  // These override `winParams`.
  bool blackScreen = true, isInnerBorderFrame = true;
  bool isOrangeStyle = false;  // the look of activities, for the tabs too
  double tabarOffsetY = 0;
  WindowTabsParams tabbarParams = {};
  std::optional<ModuleType> moduleType = {};       // for `PUBLIC_WINDOW_DEL_TAB` and `PUBLIC_WINDOW_TAB_JUMP`
  PVUI::Callback<const TabChange&> onChange = {};  // the first call comes before the factory returns
};

/// The caller adds the pages and turns them:
///
///     auto window = UIPublic::newWindowWithTabbar(
///         {.winParams = {.title = langReader::getString(110350), .onClose = [this] { close(); }},
///          .tabbarParams = {.tabarSrc = {{"基础"}, {"屏蔽"}}},
///          .onChange = [pages](const UIPublic::TabChange& tab) { pages->setSelectedIndex(tab.place()); }});
///     window->addChild(pages);
class WindowWithTabbar : public PVUI::Window {
 public:
  explicit WindowWithTabbar(WindowWithTabbarParams params);
  void build() override;

  // One of the two is null.
  const std::shared_ptr<PVUI::TabBar>& getTabBar() const { return tabBar_; }
  const std::shared_ptr<AccordingTarBar>& getAccordion() const { return accordion_; }

  /// Set it to return the pages, which are hidden when no tab is left. Tabs can be removed only if it is set,
  /// and never from an accordion.
  std::function<pv::Node::Ptr()> _getLayerStack;

 private:
  void addTabBar(double y);
  void addAccordion(double y);
  void showTitleOf(int place);
  void followTabEvents(ModuleType moduleType);

  const WindowWithTabbarParams params_;
  std::shared_ptr<PVUI::TabBar> tabBar_;
  std::shared_ptr<AccordingTarBar> accordion_;
};
std::shared_ptr<WindowWithTabbar> newWindowWithTabbar(const WindowWithTabbarParams& params);

}  // namespace UIPublic

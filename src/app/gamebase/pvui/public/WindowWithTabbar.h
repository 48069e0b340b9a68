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
  std::optional<double> y = {};  // right below the head of the window
  std::optional<double> width = {};
  double height = 571;
  pv::Point anchorPoint = PVUI::POINT_LEFT_TOP;
  std::vector<TabSource> tabarSrc = {};
  std::vector<PVUI::Text> dataProvider = {};
  std::vector<PVUI::Text> dataProviderTitle = {};  // of the window, for the places beyond `tabarSrc`
  std::vector<PVUI::Key> tabBarKey = {};
  PVUI::TabBarDirection direction = PVUI::TABBAR_DIRECTION_VL;
  std::optional<double> itemWidth = {}, itemHeight = {};
  double itemGap = -4;
  int selectedIndex = 1;
  bool ignoreAutoSelect = false;
  bool isPlaySound = true;
  PVUI::TabBarStyle style = {};
  std::optional<pv::Point> redDotPos = {};
  // An `AccordingTarBar` instead. It takes place, size, `tabarSrc` and these, and starts folded.
  bool isAccordingTabBar = false;
  double gap = 0;
  bool onChangeHead = false;
};

struct TabChange {
  pv::Node& target;  // the bar
  /// Places from 1; an accordion tells keys here.
  PVUI::Key curIndex;
  std::optional<PVUI::Key> lastIndex;
  PVUI::Key key;

  int place() const { return static_cast<int>(std::get<std::int64_t>(curIndex)); }
};

struct WindowWithTabbarParams {
  PVUI::WindowParams winParams = {};  // without a title icon it gets the one of its title
  // These hold over `winParams`.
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

  /// Gives the pages, which are hidden when no tab is left. Without them no tab can be removed, nor ever from
  /// an accordion.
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

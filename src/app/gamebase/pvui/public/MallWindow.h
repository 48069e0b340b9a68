// The window of a shop, with a column of picture tabs: one for each kind of goods.
#pragma once

#include "app/gamebase/pvui/basic/TabBar.h"
#include "app/gamebase/pvui/basic/Window.h"

namespace UIPublic {

struct MallTab {
  std::variant<std::string, std::function<pv::Node::Ptr()>> icon = {};  // a path, or a factory for a new node
  std::string iconName = {};                                            // the picture of its caption
  std::string redDotKey = {};
  std::optional<pv::Point> redDotPos = {};
};

struct MallWindowParams {
  /// As in `TabBarParams`.
  struct Tabs {
    std::optional<double> x = {}, y = {}, width = {}, height = {};  // by default it fills the left side
    pv::Point anchorPoint = PVUI::POINT_LEFT_TOP;
    PVUI::TabBarDirection direction = PVUI::TABBAR_DIRECTION_VL;
    std::optional<double> itemWidth = {}, itemHeight = {};  // by default those of the window's parameters
    double itemGap = 0;
    int selectedIndex = 1;
    bool ignoreAutoSelect = false;
    std::vector<PVUI::Key> tabBarKey = {};
    PVUI::TabBarStyle style = {};
    bool isPlaySound = true;
    decltype(PVUI::TabBarParams::onChange) onChange = {};
  };
  std::vector<MallTab> tabbarSrc = {};
  double itemWidth = 112, itemHeight = 110;
  std::optional<double> scalePer = {};  // of the icons
  PVUI::WindowParams winParams = {};    // without a title icon it gets the usual one
  bool isInnerBorderFrame = true;       // overrides `winParams`
  Tabs tabbarParams = {};
};

struct MallWindow {
  std::shared_ptr<PVUI::Window> window;
  std::shared_ptr<PVUI::TabBar> tabBar;
};
MallWindow newMallWindow(const MallWindowParams& params = {});

}  // namespace UIPublic

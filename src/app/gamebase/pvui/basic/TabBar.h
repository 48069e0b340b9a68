// A strip of tabs, one of which is selected.
#pragma once

#include "app/gamebase/pvui/basic/BaseButton.h"
#include "engine/widgets/ListView.h"

namespace PVUI {

// The pictures of tabs: HT at the top, HB at the bottom, VL at a side. Other controls use them too.
SkinStyle TABBAR_DEFAULT_HT_NORMAL_SKIN();
SkinStyle TABBAR_DEFAULT_HT_SELECTED_SKIN();
SkinStyle TABBAR_DEFAULT_HT_DISABLED_SKIN();
SkinStyle TABBAR_DEFAULT_HB_NORMAL_SKIN();
SkinStyle TABBAR_DEFAULT_HB_SELECTED_SKIN();
SkinStyle TABBAR_DEFAULT_HB_DISABLED_SKIN();
SkinStyle TABBAR_DEFAULT_VL_NORMAL_SKIN();
SkinStyle TABBAR_DEFAULT_VL_SELECTED_SKIN();
SkinStyle TABBAR_DEFAULT_VL_DISABLED_SKIN();

/// The side of a panel at which the strip stands.
enum TabBarDirection {
  TABBAR_DIRECTION_HT = 1,  // top
  TABBAR_DIRECTION_HB,      // bottom
  TABBAR_DIRECTION_VL,      // left
  TABBAR_DIRECTION_VR       // right
};

class TabBar;

struct TabBarStyle {
  double x = 0, y = 0;                                 // of the captions, from the middle of their tabs
  FaceStyle normal = {}, pressed = {}, disabled = {};  // pressed: the selected tab
};

struct TabBarParams {
  /// Pictures that the caller made for one tab; the shared one shows in every state.
  struct Nodes {
    pv::Node::Ptr normalNode = {}, selectedNode = {}, disabledNode = {}, sharedNode = {};
  };
  double x = 0, y = 0;
  std::optional<double> width = {}, height = {};  // of the viewport; the strip scrolls if it is longer
  pv::Point anchorPoint = POINT_CENTER;
  std::vector<Text> dataProvider = {};  // captions
  TabBarDirection direction = TABBAR_DIRECTION_HT;
  std::optional<double> itemWidth = {}, itemHeight = {};  // default: fit the captions
  double itemGap = 6;
  std::size_t perRow = 0;  // breaks a strip at the top into rows of that many tabs, which must be of one size
  int selectedIndex = 1;
  bool ignoreAutoSelect = false;    // starts with no tab selected
  std::vector<Key> tabBarKey = {};  // by position; the default key is the position
  std::vector<Nodes> barNode = {};  // by position
  TabBarStyle style = {};
  bool isPlaySound = false;
  /// Gets the new tab, the previous one if any, and the key. The first call comes before the factory returns.
  Callback<TabBar&, int, std::optional<int>, const Key&> onChange = {};
};

/// Positions count from 1. The inherited `getItem` counts from 0 and returns the tab, e.g. to add a red dot.
class TabBar : public pv::ListView {
 public:
  class Tab : public SelectedButton {
   public:
    using SelectedButton::SelectedButton;
    Key tabBarItemKey;
  };

  explicit TabBar(TabBarParams params) : params_(std::move(params)) {}
  void build() override;

  /// A number is a position, a text is a key; an unknown one is ignored. `force` calls `onChange` even if the
  /// tab is already selected.
  void setSelectedIndex(const Key& value, bool force = false);
  std::optional<int> getSelectedIndex() const;
  void setSelectedIndexByKey(const Key& key, bool force = false);
  /// Removes a tab, then selects `defaultIndex` and calls `onChange`.
  void removeItemByIndex(const Text& index, const Key& defaultIndex = 1);
  void removeSelectedIndex(const Key& defaultIndex = 1);

 protected:
  void layOut() override;

 private:
  std::shared_ptr<Tab> newTab(std::size_t place);
  void select(std::size_t place, bool force);
  void showTab(std::size_t place);

  TabBarParams params_;
  std::weak_ptr<Tab> current_;
};
std::shared_ptr<TabBar> newTabBar(const TabBarParams& params);

}  // namespace PVUI

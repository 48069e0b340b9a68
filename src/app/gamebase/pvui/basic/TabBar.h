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
  std::optional<double> width = {}, height = {};  // of what is seen along the strip; shorter: it scrolls
  pv::Point anchorPoint = POINT_CENTER;
  std::vector<Text> dataProvider = {};  // captions
  TabBarDirection direction = TABBAR_DIRECTION_HT;
  std::optional<double> itemWidth = {}, itemHeight = {};  // as the captions need
  double itemGap = 6;
  int selectedIndex = 1;
  bool ignoreAutoSelect = false;    // at first no tab is selected
  std::vector<Key> tabBarKey = {};  // by place; a tab without one has its place as key
  std::vector<Nodes> barNode = {};  // by place
  TabBarStyle style = {};
  bool isPlaySound = false;
  /// With the tab selected now, the one before or none, and the key. The first call comes before the factory
  /// returns.
  Callback<TabBar&, int, std::optional<int>, const Key&> onChange = {};
};

/// Places count from 1. `getItem` of the list counts from 0 and gives the tab itself, to put marks on it.
class TabBar : public pv::ListView {
 public:
  class Tab : public SelectedButton {
   public:
    using SelectedButton::SelectedButton;
    Key tabBarItemKey;
  };

  explicit TabBar(TabBarParams params) : params_(std::move(params)) {}
  void build() override;

  /// A number is a place, a text is a key; one that no tab has changes nothing. `force` reports the tab that
  /// is selected already once more.
  void setSelectedIndex(const Key& value, bool force = false);
  std::optional<int> getSelectedIndex() const;
  void setSelectedIndexByKey(const Key& key, bool force = false);
  /// Then selects `defaultIndex` and reports it.
  void removeItemByIndex(const Text& index, const Key& defaultIndex = 1);
  void removeSelectedIndex(const Key& defaultIndex = 1);

 private:
  std::shared_ptr<Tab> newTab(std::size_t place);
  void select(std::size_t place, bool force);
  void showTab(std::size_t place);

  TabBarParams params_;
  std::weak_ptr<Tab> current_;
};
std::shared_ptr<TabBar> newTabBar(const TabBarParams& params);

}  // namespace PVUI

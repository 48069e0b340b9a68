// A small menu beside what was tapped.
#pragma once

#include <any>

#include "app/gamebase/pvui/Style.h"
#include "app/managers/TopTipManager.h"

namespace PVUI::ContextMenu {

struct MenuItemData {
  Text caption = "";
  std::function<pv::Node::Ptr(const MenuItemData&)> face = {};  // a custom node instead of the caption
  Callback<const MenuItemData&> onSelect = {};                  // called after the menu has closed
  std::any exData = {};
};

struct Params {
  std::vector<MenuItemData> items = {};
  pv::Node::Ptr referNode = {};
  std::optional<pv::Point> curPos = {};  // screen position, used without a refer node
  TopTipManager::Id tipId = {};
  bool miniPlayer = false;  // the narrow look of menus about a player
  /// Return true to keep the menu open on a tap of the refer node, which then closes it itself.
  std::function<bool(TopTipManager::Phase)> onShow = {};
};
void show(const Params& params);

inline bool isShow(const TopTipManager::Id& tipId) { return TopTipManager::isShow(tipId); }
inline void hide() { TopTipManager::hide(); }
inline void hide(const TopTipManager::Id& tipId) { TopTipManager::hide(tipId); }

}  // namespace PVUI::ContextMenu

// A small menu beside what was tapped.
#pragma once

#include <any>

#include "app/gamebase/pvui/Style.h"
#include "app/managers/TopTipManager.h"

namespace PVUI::ContextMenu {

struct MenuItemData {
  Text caption = "";
  std::function<pv::Node::Ptr(const MenuItemData&)> face = {};  // drawn by the caller, instead of a caption
  Callback<const MenuItemData&> onSelect = {};                  // the menu is closed by then
  std::any exData = {};
};

struct Params {
  std::vector<MenuItemData> items = {};
  pv::Node::Ptr referNode = {};
  std::optional<pv::Point> curPos = {};  // on the screen, without a refer node
  TopTipManager::Id tipId = {};
  bool miniPlayer = false;  // the narrow look of menus about a player
  /// Whether a tap on the refer node leaves the menu open, so that the node can close it.
  std::function<bool(TopTipManager::Phase)> onShow = {};
};
void show(const Params& params);

inline bool isShow(const TopTipManager::Id& tipId) { return TopTipManager::isShow(tipId); }
inline void hide() { TopTipManager::hide(); }
inline void hide(const TopTipManager::Id& tipId) { TopTipManager::hide(tipId); }

}  // namespace PVUI::ContextMenu

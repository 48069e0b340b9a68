// The tabs down the side of a feature's window: pictures with a caption and a red dot.
#pragma once

#include "app/gamebase/pvui/basic/TabBar.h"

namespace UIPublic {

/// A row below a head of the accordion tab bar.
struct SubTab {
  std::string name = {};
  std::optional<PVUI::Key> key = {};  // default: its position among all rows
  std::string redDotKey = {};
  bool operator==(const SubTab&) const = default;
};

/// A tab, or a head of the accordion tab bar.
struct TabSource {
  std::string name = {};
  std::optional<PVUI::Key> key = {};  // default: its position
  std::string redDotKey = {};
  // For tabs only:
  std::function<pv::Node::Ptr(pv::Node& face)> getCustomNode = {};  // called once for each of the two faces
  std::string activityTipKey = {};  // the tab is marked while this is the current upgrade
  // For heads only:
  std::optional<pv::Point> redDotPos = {};
  std::vector<SubTab> content = {};
};

struct RoleTabs {
  std::vector<TabSource> tabarSrc = {};
  bool isOrangeStyle = false;  // of the selected caption
  std::optional<pv::Point> redDotPos = {};
};

/// The pictures of the tabs are the skins of `params.style`; a normal label there replaces the usual one
/// altogether.
///
///     newRoleTabBar({.direction = PVUI::TABBAR_DIRECTION_VL}, {.tabarSrc = {{"基础"}, {"屏蔽"}}});
std::shared_ptr<PVUI::TabBar> newRoleTabBar(PVUI::TabBarParams params = {}, const RoleTabs& tabs = {});

/// The letter spacing that spreads out a short tab caption.
double tabKerning(std::string_view caption);
/// The caption style of an unselected tab.
PVUI::TextStyle tabCaptionStyle(std::string_view caption);

}  // namespace UIPublic

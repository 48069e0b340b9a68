#pragma once

#include "app/gamebase/pvui/basic/TabBar.h"

/// A strip of tabs for the skill windows, on its first tab. `onChosen` gets the position, from 1, of each tab
/// that the player taps, also of the selected one.
inline pv::Node::Ptr newSkillTabs(std::vector<PVUI::Text> captions, double tabWidth,
                                  const std::function<void(int)>& onChosen) {
  const auto bar =
      PVUI::newTabBar({.anchorPoint = {0, 0},
                       .dataProvider = std::move(captions),
                       .itemWidth = tabWidth,
                       .itemHeight = 54,
                       .style = {.normal = {.label = {.size = 24, .color = pv::Color{0xc9, 0xb9, 0x8f}}},
                                 .pressed = {.label = {.size = 24, .color = PVUI::COLOR_WHITE}}}});
  for (int index = 1; const pv::Node::Ptr& tab : bar->getItems())
    static_cast<pv::Widget&>(*tab).onClick([onChosen, index = index++](pv::Widget&) { onChosen(index); });
  return bar;
}

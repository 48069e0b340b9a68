#pragma once

#include "app/gamebase/pvui/basic/TabBar.h"

/// A strip of tabs for the skill windows, on its first tab. `onChosen` gets the position, from 1, of each tab
/// that the player chooses.
inline pv::Node::Ptr newSkillTabs(std::vector<PVUI::Text> captions, double tabWidth,
                                  std::function<void(int)> onChosen) {
  const auto onChange = [onChosen = std::move(onChosen)](PVUI::TabBar&, int index,
                                                         std::optional<int> previous, const PVUI::Key&) {
    if (previous) onChosen(index);
  };
  return PVUI::newTabBar({.anchorPoint = {0, 0},
                          .dataProvider = std::move(captions),
                          .itemWidth = tabWidth,
                          .itemHeight = 54,
                          .style = {.normal = {.label = {.size = 24, .color = pv::Color{0xc9, 0xb9, 0x8f}}},
                                    .pressed = {.label = {.size = 24, .color = PVUI::COLOR_WHITE}}},
                          .onChange = onChange});
}

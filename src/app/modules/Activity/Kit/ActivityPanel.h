// The usual window of activities: a column of tabs, and a framed page beside them.
#pragma once

#include <string>
#include <vector>

#include "app/gamebase/pvui/public/WindowWithTabbar.h"

struct ActivityPanelParams {
  std::string title = {};
  std::vector<UIPublic::TabSource> tabs = {};
  pv::Node::Ptr pages = {};                                  // placed inside the frame
  PVUI::Callback<const UIPublic::TabChange&> onChange = {};  // first called when the caller selects a tab
};

inline constexpr pv::Rect ACTIVITY_PAGE_RECT{168, 16, 729, 569};

/// Its close button closes the module. No tab is selected yet.
std::shared_ptr<UIPublic::WindowWithTabbar> newActivityPanel(const ActivityPanelParams& params);

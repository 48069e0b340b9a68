// The usual window of activities: tabs, and a framed page below them.
#pragma once

#include <string>
#include <vector>

#include "app/gamebase/pvui/basic/Image.h"
#include "app/gamebase/pvui/public/WindowWithTabbar.h"

struct ActivityPanelParams {
  std::string title = {};
  std::vector<UIPublic::TabSource> tabs = {};
  std::vector<double> pageHeights = {};                      // by tab
  pv::Node::Ptr pages = {};                                  // placed inside the frame
  PVUI::Callback<const UIPublic::TabChange&> onChange = {};  // first called when the caller selects a tab
};

/// As wide as a phone's screen, and as high as the page: its upper edge stays where it is.
class ActivityPanel : public UIPublic::WindowWithTabbar {
 public:
  static constexpr double PAGE_WIDTH = 729;

  explicit ActivityPanel(const ActivityPanelParams& params);
  void build() override;

 private:
  void turn(const UIPublic::TabChange& change);
  void fit(double pageHeight);

  ActivityPanelParams params_;
  double above_;  // what the title and the tabs take
  std::shared_ptr<PVUI::Image> ground_;
  Ptr border_;
};

/// Makes the window, whose close button closes the module. No tab is selected yet.
std::shared_ptr<ActivityPanel> newActivityPanel(const ActivityPanelParams& params);

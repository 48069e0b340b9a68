// A single choice among many, as a grid of buttons that scrolls sideways.
#pragma once

#include "app/gamebase/pvui/Style.h"
#include "engine/scene/Node.h"

namespace RadioGroupComponent {

struct Params {
  struct Entry {
    std::string labelName = {};
    std::string iconImg = {};
  };
  struct Style {
    std::string normalStyle = {}, selectedStyle = {};  // pictures; empty: the defaults
  };
  std::vector<Entry> data = {};
  double xoffset = 8, yoffset = 5;  // between the buttons
  double btnWidth = 108, btnHeight = 48;
  Style style = {};
  PVUI::Callback<int> itemOnTap = {};  // gets the position, from 1
};
/// Five rows, filled from the left column to the right.
pv::Node::Ptr create(const Params& params);

}  // namespace RadioGroupComponent

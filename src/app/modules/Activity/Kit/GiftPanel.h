// The panel with which pages show what an activity gives.
#pragma once

#include "app/gamebase/pvui/basic/Box.h"
#include "config/GiftBags.h"

/// What a reward holds for the player's career; a reward that is no gift bag holds itself.
std::vector<Reward> contentsOf(const Reward& reward);
/// The same for several, one after the other.
std::vector<Reward> contentsOf(const std::vector<Reward>& rewards);

/// The lake at night behind a page that shows little else. By default it fills what the banner leaves
/// free.
pv::Node::Ptr newGiftGround(double top = 427, double height = 427);

/// A caption between two ornaments.
pv::Node::Ptr newGiftCaption(const std::string& text, pv::Point middle);

struct GiftPanelParams {
  double x = 0, y = 0;  // of its middle
  pv::Size size{586, 180};
  std::vector<Reward> items = {};
};
/// Up to five cells stand in one row, more in two.
pv::Node::Ptr newGiftPanel(const GiftPanelParams& params);

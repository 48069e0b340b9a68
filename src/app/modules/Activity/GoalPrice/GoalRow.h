#pragma once

#include "app/gamebase/mvc/Component.h"
#include "app/gamebase/pvui/basic/richText/RichText.h"
#include "app/modules/Activity/Kit/RewardButton.h"
#include "config/GiftBags.h"

/// What the player's equipment should reach, and how far it is.
struct Goal {
  std::string desc;
  std::string progress;  // markup
  std::vector<Reward> rewards;
  RewardState state = RewardState::inProgress;
  pv::Json condt;
  int equipmentTab = 0;  // where to work on it

  bool operator==(const Goal&) const = default;
  friend bool isSameEntry(const Goal& a, const Goal& b) { return a.condt == b.condt; }
};

class GoalRow : public Component {
 public:
  GoalRow() : Component("0_UIEdit/activity_goal_row.layout") {}
  void setState(const Goal& goal);

 private:
  void setUp() override;
  void onTap() const;

  Goal goal_;
  std::shared_ptr<PVUI::RichText> progress_;
  std::shared_ptr<RewardButton> button_;
};

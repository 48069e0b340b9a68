// The stages of a contest, as the second and third seven-day window list them.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "app/gamebase/mvc/Component.h"
#include "app/modules/Activity/KaiFuSevenDay/Contests.h"
#include "app/modules/Activity/Kit/RewardButton.h"

struct StageReward {
  std::string desc;     // what it takes
  std::string caption;  // of the button
  RewardState btnState = RewardState::inProgress;
  std::vector<Reward> rewards;
  EActiveType opCode = {};
  pv::Json condt;

  bool operator==(const StageReward&) const = default;
  friend bool isSameEntry(const StageReward& a, const StageReward& b) { return a.condt == b.condt; }
};

/// Where the player stands on the way to a stage.
struct StageProgress {
  std::string kind, current, target;
  bool isReached = false;
};
StageProgress progressTo(const ActivityInfo::Tier& tier, const Contest& contest);
/// The row of that stage in the second window.
StageReward stageRewardOf(const ActivityInfo::Tier& tier, const ActivityInfo& stages, const Contest& contest);

/// The reward of a stage, and the button that claims it or leads on.
class StageRow : public Component {
 public:
  static constexpr double HEIGHT = 120;
  /// `onGo` is called for a stage that the player has not reached.
  StageRow(double width, std::function<void()> onGo)
      : Component("0_UIEdit/seven_day_stage_row.layout"), width_(width), onGo_(std::move(onGo)) {}

  void setState(const StageReward& value);

 private:
  void setUp() override;
  void onTap() const;

  double width_;
  std::function<void()> onGo_;
  StageReward value_;
  std::shared_ptr<RewardButton> button_;
};

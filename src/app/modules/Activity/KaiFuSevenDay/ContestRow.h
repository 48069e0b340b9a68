#pragma once

#include "app/gamebase/item/ItemCellReward.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/modules/Activity/Kit/RewardButton.h"
#include "schema/remote/activedef.h"

/// A stage that a contest rewards.
struct ContestReward {
  int kind = 0;   // of the contest
  int index = 0;  // its position in the configuration
  RewardState btnState = RewardState::inProgress;
  int level = 0, star = 0;
  std::vector<Reward> rewards;
  Proto::Public::EActiveType code = {};
  pv::Json condt;
  bool isInPlay = true;  // else it has no button, since its day has not come or is over

  bool operator==(const ContestReward&) const = default;
};

/// The row of such a stage, for lists that recycle their rows.
class ContestRow : public pv::Node {
 public:
  static constexpr pv::Size SIZE{721, 116};

  void build() override;
  void setState(const ContestReward& value);

 private:
  static constexpr int CELLS = 4;
  void onTap();

  ContestReward value_;
  std::shared_ptr<PVUI::Label> condition_;
  std::vector<std::shared_ptr<ItemCellReward>> cells_;
  std::shared_ptr<RewardButton> button_;
};

#pragma once

#include "app/gamebase/pvui/basic/Button.h"
#include "app/managers/AlertManager.h"
#include "engine/files/Json.h"

enum class RewardState { claimed = 1, inProgress = 2, claimable = 3 };

/// What the progress of an activity says about the reward with that condition. Claimable wins over claimed.
RewardState rewardStateOf(std::int64_t activityId, const pv::Json& condt);

struct RewardButtonParams {
  double x = 0, y = 0, width = 145, height = 60;
  pv::Point anchorPoint = PVUI::POINT_CENTER;
  PVUI::Callback<> onClick = {};
  bool isBlueInProgress = false;  // orange only once it can be claimed
};

/// The button of a reward: running sparks invite to claim it, and a stamp takes its place afterwards.
class RewardButton : public pv::Node {
 public:
  explicit RewardButton(const RewardButtonParams& params) : params_(params) {}
  void build() override;

  void setState(RewardState state, const std::string& caption);
  RewardState getState() const { return state_; }

 private:
  RewardButtonParams params_;
  RewardState state_ = RewardState::inProgress;
  std::shared_ptr<PVUI::Button> button_;
  Ptr stamp_;
};
std::shared_ptr<RewardButton> newRewardButton(const RewardButtonParams& params);

/// A button whose caption is white on the blue skin, too.
std::shared_ptr<PVUI::Button> newRowButton(PVUI::ButtonParams params);

/// Asks before something is spent, with a box "don't ask again today". Once the question was silenced,
/// `onYes` runs at once.
void askOnceADay(AlertManager::Question question, const pv::OwnedCallback<>& onYes);

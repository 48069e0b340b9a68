/*
 * Turns the progress of an activity into one of three reward states and shows that state on a
 * button with a stamp over the same middle. A page passes the state and a caption to setState, and
 * can read the state back when a tap arrives. Two helpers stand apart from this: one makes a plain
 * button, the other asks before something is spent.
 */
#include "app/modules/Activity/Kit/RewardButton.h"

#include <utility>

#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"
#include "app/modules/Activity/ActivityCache.h"

RewardState rewardStateOf(std::int64_t activityId, const pv::Json& condt) {
  const ActivityCache& cache = Cache::activityCache();
  if (cache.isRewardCanGet(activityId, condt)) return RewardState::claimable;
  return cache.isRewardHasGet(activityId, condt) ? RewardState::claimed : RewardState::inProgress;
}

void RewardButton::build() {
  setContentSize({params_.width, params_.height});
  const pv::Point middle{params_.width / 2, params_.height / 2};
  button_ = PVUI::newButton({.x = middle.x,
                             .y = middle.y,
                             .width = params_.width,
                             .height = params_.height,
                             .isOrangeStyle = true,
                             .onClick = [onClick = params_.onClick] { onClick(); }});
  stamp_ = PVUI::newSprite(
      {.x = middle.x, .y = middle.y, .src = ResManager::getRes(ResType::PUBLIC, "text_word_claimed")});
  addChild(button_);
  addChild(stamp_);
  // Must come after both children are made, since setState dereferences them. The initial
  // inProgress keeps the stamp hidden until a page reports the real state.
  setState(state_, "");
}

void RewardButton::setState(RewardState state, const std::string& caption) {
  state_ = state;
  stamp_->setVisible(state == RewardState::claimed);
  button_->setVisible(state != RewardState::claimed);
  // Blue needs both isBlueInProgress and a state other than claimable.
  button_->setSkinStyle(/*isOrangeStyle=*/!params_.isBlueInProgress || state == RewardState::claimable);
  button_->setText(caption);
  button_->showButtonEffect(/*isHide=*/state != RewardState::claimable);
}

std::shared_ptr<RewardButton> newRewardButton(const RewardButtonParams& params) {
  return PVUI::newControl<RewardButton>(params);
}

std::shared_ptr<PVUI::Button> newRowButton(PVUI::ButtonParams params) {
  // Takes the wanted skin out and builds the button orange; the skin is changed on the finished
  // button. The caller's params stay untouched, as this is a copy.
  const bool isOrange = std::exchange(params.isOrangeStyle, true);
  const auto button = PVUI::newButton(params);
  button->setSkinStyle(isOrange);
  return button;
}

void askOnceADay(AlertManager::Question question, const pv::OwnedCallback<>& onYes) {
  if (!AlertManager::shouldTodayAlert(question.alertType)) return onYes();
  question.onYes = onYes;
  AlertManager::showAgainDefault(question);
}

/*
 * Keeps one button a little to the right of the screen's centre; offer sets its bait text and
 * action, then passes through showAs, which sets the state label and makes it visible.
 */
#include "app/modules/HandArt/Components/FishingButton.h"

#include "engine/scene/Scene.h"

void FishingButton::setUp() {
  setName("fishing_button");
  setAnchorPoint({0.5, 0.5});
  setPosition(pv::winSize().width / 2 + 100, pv::winSize().height / 2);
  setVisible(false);
}

void FishingButton::offer(const std::string& state, const std::string& bait, std::function<void()> action) {
  ui.setText("txt_bait", bait);
  ui.onTap("btn_fish", std::move(action));
  showAs(state);
}

void FishingButton::showAs(const std::string& state) {
  ui.setText("txt_state", state);
  setVisible(true);
}

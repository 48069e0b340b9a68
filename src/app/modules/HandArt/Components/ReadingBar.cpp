/*
 * Runs a ring from 0 to 100 percent over the time that fishing or changing a face takes. start
 * sets the look and duration and begins a repeating timer, tick advances the ring, and stop ends
 * the timer and hides the bar. isReading follows the timer, so it turns false at the end as well
 * as on an early stop.
 */
#include "app/modules/HandArt/Components/ReadingBar.h"

#include "app/common/Lang.h"
#include "app/gamebase/pvui/public/CoolDown.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/MainUI/MainUI.h"
#include "config/LifeSkills.h"
#include "engine/scene/Scene.h"

static constexpr double TICK = 0.1;

void ReadingBar::setUp() {
  setName("reading_bar");
  setPositionX(pv::winSize().width / 2);
  ring_ = UIPublic::newCircleCoolDownBar(
      {.source = ResDefine::COMMON_COLLECT_TIMER, .isFrame = true, .color = PVUI::COLOR_WHITE});
  ring_->setName("reading_progress");
  ui.setChild("ring", ring_);
}

// Called on every tick too, so that the bar follows when the ring height of the main UI changes.
// Without a main UI it stays where it is.
void ReadingBar::standOnChat() {
  if (const MainUI* mainUI = MainUI::shown()) setPositionY(mainUI->getRingHeight());
}

void ReadingBar::start(Reading type) {
  standOnChat();
  const bool isFishing = type == Reading::fishing;
  type_ = type;
  elapsed_ = 0;
  duration_ = isFishing ? fishingconfig::fishTime() : changefaceconfig::CHANGE_TIME;
  ui.setText("txt_reading", Lang::ClientTexts(isFishing ? "hand_art_fishing" : "hand_art_facing"));
  ui.setPicture("img_bg", isFishing ? ResDefine::HAND_ART_FISHING_IMG : ResDefine::COMMON_COLLECT_BG);
  ui.setVisible("img_hand", !isFishing);
  ring_->setScale(isFishing ? 1.1 : 1);
  ring_->setPercentage(0);
  setVisible(true);
  timer_ = schedule([this] { tick(); }, TICK);
}

void ReadingBar::tick() {
  elapsed_ += TICK;
  // At the full time the bar hides instead of showing 100. With a duration of 5, an elapsed 1.5
  // gives 30 percent.
  if (elapsed_ >= duration_) return stop();
  ring_->setPercentage(elapsed_ / duration_ * 100);
  standOnChat();
}

void ReadingBar::stop() {
  timer_.stop();
  setVisible(false);
}

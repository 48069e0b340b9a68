/*
 * Draws the notice button with its count and hides it by two separate switches. The button inside
 * is shown or hidden by the number of notices and by `TIP_INFO_VISIBLE`, while the whole icon
 * depends on the player's level and the cruise flag. The player sees the button only when both are
 * on.
 */
#include "app/modules/InfoTip/InfoTipIcon.h"

#include "app/gamebase/mvc/OnStage.h"
#include "app/gamebase/pvui/basic/ControlButton.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/LayerManager.h"
#include "app/managers/ResManager.h"
#include "app/modules/Date/DateCache.h"
#include "app/modules/InfoTip/InfoTipCache.h"
#include "app/modules/MainUI/Unlocks.h"
#include "engine/scene/Scene.h"

using namespace pv;
using ResManager::getRes;

void InfoTipIcon::setUp() {
  const auto toggleList = [this](Node& button) { list_.toggle(button, LayerManager::layers().navbarLayer); };
  button_ = PVUI::newCtrlButton({.anchorPoint = PVUI::POINT_LEFT_BOTTOM,
                                 .src = getRes(ResType::MAIN_UI, "icon_info_btn"),
                                 .onClick = toggleList});
  button_->setName("infoTipIcon");
  addChild(button_);
  const Size size = button_->getContentSize();
  // Without `x_`, a button 60 wide on a screen 1000 wide starts at 930, which leaves 10 at the
  // right edge.
  setPosition(x_.value_or(winSize().width - size.width - 10), winSize().height / 2 - 15);

  const Point badge{size.width - 8, size.height - 8};
  button_->addChild(
      PVUI::newSprite({.x = badge.x, .y = badge.y, .src = getRes(ResType::MAIN_UI, "icon_info_num_back")}));
  count_ = PVUI::newLabel({.x = badge.x,
                           .y = badge.y,
                           .anchorPoint = PVUI::POINT_CENTER,
                           .style = {.size = 16, .color = PVUI::COLOR_WHITE, .outline = 1}});
  button_->addChild(count_);

  OnStage::follow(*this, EventType::TIP_UPDATE_NUMBER, [this] { showCount(); });
  OnStage::listen(*this, EventType::TIP_INFO_VISIBLE,
                  [this](const EventType::TipInfoVisible& event) { showButton(event.shown); });
}

void InfoTipIcon::showCount() {
  const int count = Cache::infoTipCache().getInfoLength();
  count_->setText(count);
  // This overrides an earlier `TIP_INFO_VISIBLE`: a button hidden by that event comes back when a
  // notice arrives.
  showButton(count != 0);
  update();
}

void InfoTipIcon::showButton(bool shown) {
  // A request to show is ignored while there are no notices, so the button doesn't come up with a
  // 0.
  if (shown && Cache::infoTipCache().getInfoLength() == 0) return;
  button_->setVisible(shown);
}

void InfoTipIcon::update() {
  // Sets the whole icon and leaves the button's own state alone, so that state still holds when
  // the icon returns.
  setVisible(Unlocks::hasLevel(Unlocks::find("pushTips")) && !Cache::dateCache().inCurise);
}

void InfoTipIcon::onEnterMode(MainUIModes) { update(); }

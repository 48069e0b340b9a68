/*
 * Puts a leave button on the main UI layer and moves it with the mode of the main screen. Two
 * things decide whether it is seen: the mode slides the whole box in or out, and the activity
 * panel hides just the button within it. A tap does not leave the dungeon but sends
 * COPY_SHOW_EXIT_ALERT, so that the player is asked first.
 */
#include "app/modules/Copy/CopyModule/CopyModule.h"

#include "app/common/GlobalUtil.h"
#include "app/common/Lang.h"
#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamedefine/client/UIType.h"
#include "app/managers/LayerManager.h"
#include "app/modules/Copy/CopyEvents.h"
#include "app/modules/MainUI/MainUICache.h"
#include "app/modules/MainUI/MainUIEvents.h"
#include "app/modules/MainUI/MultiModeContainer.h"

namespace {

/// Slides in from above the screen, to the place where other dungeons have their exit button. Like that one
/// it gives way to the activity panel.
class LeaveBox : public MultiModeContainer {
  static pv::Point home() {
    // Worked out from the window size at each call. On a screen of 1280 by 720 with an extra of 40
    // this is x = 1220 and y = 720 - 206 - 20 = 494.
    return {pv::winSize().width - 60, pv::winSize().height - 206 - GlobalUtil::checkGameWinsize().extra / 2};
  }
  // Shares its x with home, so the box moves straight up and down.
  static pv::Point away() { return {home().x, pv::winSize().height + 68}; }

  void setUp() override {
    setPosition(away());
    const PVUI::StateStyle look{.skin = PVUI::uiSkin(UIType::BUTTON, "btn_exit1")};
    button_ = PVUI::newButton({.style = {look, look, look}, .onClick = [] {
                                 EventDispatcher::dispatchEvent(EventType::COPY_SHOW_EXIT_ALERT);
                               }});
    button_->setName("leaveButton");
    button_->addChild(PVUI::newLabel({.x = button_->getContentSize().width / 2,
                                      .anchorPoint = PVUI::POINT_CENTER,
                                      .text = Lang::ClientTexts("main_exit_copy"),
                                      .style = {.size = 22,
                                                .color = pv::Color{255, 240, 200},
                                                .outline = 2,
                                                .outlineColor = pv::Color{36, 24, 12}}}));
    addChild(button_);
    // The event tells only of later changes, so the present state is read once here. The button
    // must exist by now.
    giveWay();
    listen(EventType::SHOWACTIVEBG, &LeaveBox::giveWay);
    listen(EventType::MAIN_SCREEN_SWITCH_MODE, &LeaveBox::onSwitchMode);
  }
  // Acts on the button and not on the box, so the box can go on sliding meanwhile and is in the
  // right place when the button returns.
  void giveWay() { button_->setVisible(!Cache::mainUICache().getActivityViewIsShow()); }
  void onSwitchMode(const EventType::MainScreenSwitchMode& change) { setMode(change.mode); }
  void onEnterMode(MainUIModes mode) override {
    // A task dialog matches neither branch and leaves the box where it is, so talking during a run
    // does not send the button away. Other modes move it up and hide it once it has arrived.
    if (mode == MainUIModes::FIGHT_COPY)
      moveTo(home());
    else if (mode != MainUIModes::TASK_DIALOG)
      moveTo(away(), {.hideOnFinish = true});
  }

  std::shared_ptr<PVUI::Button> button_;
};

}  // namespace

CopyModule::CopyModule() { setLayer(LayerManager::layers().mainUILayer); }

pv::Node::Ptr CopyModule::_initRealView(const std::any&) {
  const auto root = pv::make<pv::Node>();
  root->addChild(pv::make<LeaveBox>());
  return root;
}

EmptyCopyModule::EmptyCopyModule() { setLayer(LayerManager::layers().mainUILayer); }

/*
 * Shows the messages that float over the screen, the waiting display, windows and notifications,
 * each behind a button. Every frame holds one row, built by addRow from captions and the functions
 * they run. Short calls stand in the rows themselves, while waiting, pop-ups and the notification
 * have helpers above, as they take more than one step.
 */
#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/basic/Tips.h"
#include "app/gamebase/pvui/basic/Waiting.h"
#include "app/gamebase/pvui/basic/Window.h"
#include "app/managers/LayerManager.h"
#include "app/managers/PopUpManager.h"
#include "app/managers/PushNotificationManager.h"
#include "app/managers/ResManager.h"
#include "app/modules/Test/UITests/UITests.h"
#include "engine/core/Clock.h"

using namespace pv;

namespace UITests {
namespace {

// The unnamed namespace keeps this type apart from the other UITests::Sample, which the galleries
// of lists use.
struct Sample {
  const char* caption;
  std::function<void()> show;
};

void addRow(const Node::Ptr& frame, const std::vector<Sample>& samples) {
  // Places are worked out for four columns, so a row has room for up to four samples. Each button
  // copies its function, because the vector is a temporary that is gone before the first click.
  for (std::size_t i = 0; i < samples.size(); ++i)
    frame->addChild(
        PVUI::newButton({.x = Gallery::column(static_cast<int>(i), 4),
                         .y = 30,
                         .width = 150,
                         .text = samples[i].caption,
                         .onClick = [show = samples[i].show](PVUI::Button&, std::string_view) { show(); }}));
}

void wait(const char* text) {
  // The key has to be the same in both calls, or the display would not be the one that gets
  // closed. The timer belongs to the loading layer, so closing does not depend on the gallery
  // still being there.
  PVUI::showWaiting("gallery", text);
  LayerManager::layers().loadingLayer->scheduleOnce(2, [] { PVUI::closeWaiting("gallery"); });
}

void popUp(bool modal) {
  // Removes the window's parent and the window with it. Taking away the window alone would leave
  // behind whatever it was put into.
  const auto close = [](PVUI::Window& window) { window.getParent()->removeFromParent(); };
  PopUpManager::addPopUp(
      PVUI::newWindow({.width = 400, .height = 300, .title = modal ? "模态弹窗" : "弹窗", .onClose = close}),
      nullptr, modal);
}

/// A notification comes a minute before the start: in three seconds.
void announce() {
  // The start is given in seconds since midnight. At 12:00:00 it is 43200 + 63 = 43263, which is
  // 12:01:03, and a minute before that is three seconds from now.
  const auto now = Clock::calendar(Clock::now());
  PushNotificationManager::announce(
      {.word = "帮会宴席就要开席了", .startTimeNum = now.hour * 3600 + now.min * 60 + now.sec + 63});
}

}  // namespace

Node::Ptr TipsTest() {
  auto gallery = make<Gallery>();
  const std::string coin = ResManager::getMoneyIcon(1), bag = ResManager::getItemIcon(11121);
  addRow(
      gallery->frame("tipsFlutterFontShow", 60),
      {{"获得", [] { PVUI::tipsFlutterFontShow({.text = "获得粗布包"}); }},
       {"图标",
        [coin] {
          PVUI::tipsFlutterFontShow({.text = "+1280", .icon = coin, .iconTType = PVUI::TextureType::Local});
        }},
       {"警告", [] { PVUI::tipsFlutterFontShow({.text = "元宝不足", .tipType = PVUI::TipType::Warning}); }},
       {"连续三条", [] {
          for (const char* text : {"渡口来客", "菜畦灰獾", "一捆芦苇送到村头杜守田家的院子里"})
            PVUI::tipsFlutterFontShow({.text = text});
        }}});
  addRow(
      gallery->frame("tipsFlutterFontShow2", 60),
      {{"等级不足", [] { PVUI::tipsFlutterFontShow2({.text = "10级后开放"}); }},
       {"图标", [bag] {
          PVUI::tipsFlutterFontShow2({.text = "粗布包", .icon = bag, .iconTType = PVUI::TextureType::Local});
        }}});
  const auto items = gallery->frame("showFlutterItem, showLeftItemTips", 60);
  // The handler keeps a bare pointer to the frame. A shared one would close a ring, as the frame
  // owns the button and the button its handler, and none of them would be freed. The button is a
  // child of the frame, so the frame is there when it is clicked. The item starts at column 0 and
  // height 30, the place of this same button.
  addRow(items, {{"物品升起",
                  [bag, items = items.get()] {
                    PVUI::showFlutterItem(bag, Gallery::column(0, 4), 30, items->shared_from_this());
                  }},
                 {"物品卡", [bag] { PVUI::showLeftItemTips("粗布包", bag); }}});
  addRow(gallery->frame("showWaiting", 60),
         {{"等待", [] { wait(""); }}, {"等待文字", [] { wait("退出战斗..."); }}});
  addRow(
      gallery->frame("tipsWindowShow, tipHeroRecruit", 60),
      {{"一个按钮", [] { PVUI::tipsWindowShow({.text = "名字太长了。"}); }},
       {"两个按钮",
        [] { PVUI::tipsWindowShow({.text = "解散帮会以后，所有人都会离开。真的要解散吗？", .btnNum = 2}); }},
       {"招募", [] { PVUI::tipHeroRecruit({.text = "愿与你同行！", .name = "沈鸥生"}); }}});
  // `announce` needs no lambda around it, since it already takes no arguments and returns nothing.
  addRow(gallery->frame("PopUpManager::addPopUp, PushNotificationManager::announce", 60),
         {{"弹窗", [] { popUp(false); }}, {"模态弹窗", [] { popUp(true); }}, {"活动通知", announce}});
  return gallery;
}

}  // namespace UITests

/*
 * Checks floating tips, item cards, waiting screens and message boxes by counting the children of
 * their layers and looking for captions while simulated time passes. Tips wait in a queue, and the
 * next one comes about 0.6 s after the one before; tipsFlutterFontShow2 feeds a second queue that
 * runs beside it. Waiting screens are kept by key in the loading layer, while message boxes share
 * the message layer with the tips. The fixture sets up the layers first, because the tests count
 * and add to them from the start.
 */
#include "Toolkit.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamebase/mvc/GameController.h"
#include "app/gamebase/pvui/basic/Tips.h"
#include "app/gamebase/pvui/basic/Waiting.h"
#include "app/gamebase/pvui/basic/Widget.h"
#include "app/managers/LayerManager.h"
#include "app/managers/MsgManager.h"
#include "engine/scene/Touch.h"
#include "schema/remote/command.h"
#include "schema/remote/gamepublic.h"

using namespace pv;

namespace {

struct Tips : Toolkit {
  Tips() { LayerManager::init(); }
  std::size_t shown() const { return LayerManager::layers().messageLayer->getChildrenCount(); }
};

}  // namespace

TEST_F(Tips, ABurstFloatsUpOneByOne) {
  for (const char* text : {"一", "二", "三"}) MsgManager::showRollTipsMsg(text);
  PVUI::tipsFlutterFontShow2({.text = "另一"});
  const auto after = [&](double seconds) {
    app.run(seconds);
    return shown();
  };
  // The first tip of either queue shows without delay.
  EXPECT_EQ(shown(), 2U);
  EXPECT_EQ(after(0.55), 2U);
  EXPECT_EQ(after(0.1), 3U);  // 0.65 s: the second tip
  EXPECT_EQ(after(0.6), 4U);  // 1.25 s: the third, while the first still fades
  EXPECT_EQ(after(0.1), 3U);
  EXPECT_EQ(after(0.3), 2U);  // 1.65 s: the other queue's is gone
  EXPECT_EQ(after(1), 0U);
}

TEST_F(Tips, NoneCoversAnother) {
  MsgManager::showRollTipsMsg("慢");
  // Longer than the spacing, so the second tip starts at once while the first is still on its way.
  // The bottom of the older one has to be no lower than the top of the newer.
  app.run(0.7);
  MsgManager::showRollTipsMsg("快");
  app.run(0.25);
  EXPECT_GE(app.find("慢")->screenRect().y, app.find("快")->screenRect().top());
}

TEST_F(Tips, OfTwentyLettersTakenAtOnceEachTellsWhatItHeld) {
  const auto letter = [](int i) { return "第" + std::to_string(i) + "封"; };
  for (int i = 1; i <= 20; ++i) MsgManager::showRollTipsMsg(letter(i));
  // At the i-th look 0.6 * i seconds have passed, about one spacing per letter, so a dropped or
  // late tip would be missing here.
  for (int i = 1; i <= 20; ++i) {
    app.run(0.6);
    EXPECT_TRUE(app.has(letter(i)));
  }
}

TEST_F(Tips, ErrorsOfTheServerAreShownAsTheyAre) {
  // Has to come before the dispatch, or nobody would listen for the message.
  GameController::init();
  EventDispatcher::dispatchEvent(Proto::Command::EPublicCommand::ECmdPublicErrorMsg,
                                 Proto::Public::SErrorMsg{.code = 7, .message = "<行囊已满>"});
  // The angle brackets must appear as letters and not be read as markup.
  EXPECT_TRUE(app.has("<行囊已满>"));
}

TEST_F(Tips, ClearedLayersDoNotStopTheQueue) {
  for (const char* text : {"一", "二"}) PVUI::tipsFlutterFontShow({.text = text});
  // Takes the first tip away before it has ended. The second must then come within 0.1 s, and once
  // both are over the queue must be ready to show a new tip at once.
  LayerManager::init();
  app.run(0.1);
  EXPECT_TRUE(app.has("二"));
  app.run(2);
  PVUI::tipsFlutterFontShow({.text = "三"});
  EXPECT_TRUE(app.has("三"));
}

TEST_F(Tips, GroundsGrowWithTheText) {
  struct Case {
    std::string text;
    double width;
  };
  const std::string han = "渡";
  const auto times = [&](int count) {
    std::string text;
    while (count-- > 0) text += han;
    return text;
  };
  // Two more letters widen the ground by 40. At that rate forty letters would need 420 + 30 * 20 =
  // 1020, but the ground stops at 750, the width of the screen.
  for (const auto& [text, width] : {Case{times(8), 380}, Case{times(10), 420}, Case{times(40), 750}}) {
    PVUI::tipsFlutterFontShow({.text = text});
    app.run(0.3);
    EXPECT_EQ(app.find("Tips_img_get")->getContentSize().width, width) << text;
    EXPECT_EQ(app.problems(), std::vector<std::string>{});
    // Lets the tip go, so that the next search by name finds the new ground.
    app.run(4);
  }

  PVUI::tipsFlutterFontShow({.text = times(40), .icon = "Icon/Item/11121.png"});
  app.run(0.3);
  const auto ground = app.find("Tips_img_get");
  for (const auto& part : ground->getChildren()) {
    EXPECT_GE(part->screenRect().x, ground->screenRect().x);
    EXPECT_LE(part->screenRect().right(), ground->screenRect().right());
  }
}

TEST_F(Tips, TheItemCardLeavesWhenItIsTouched) {
  int beneath = 0;
  LayerManager::add2WindowLayer(PVUI::newWidget(
      {.x = 375, .y = 667, .width = 50, .height = 50, .touchEnabled = true, .onClick = [&] { ++beneath; }}));
  // Moves on in steps of 0.1 s, taps once at the given time and returns how long the card stayed.
  // The time is compared with a tolerance, since repeated adding of 0.1 is not exact.
  const auto lasts = [&](double touchedAt) {
    PVUI::showLeftItemTips("粗布包", "Icon/Item/11121.png");
    double time = 0;
    for (; shown() > 0; time += 0.1) {
      if (std::abs(time - touchedAt) < 0.01) app.tap(Point{375, 667});
      app.run(0.1);
    }
    return time;
  };
  // The touch at 0.1 s does not send the card away, while the one at 0.8 s ends it about 0.25 s
  // later. Both are kept from the widget beneath.
  EXPECT_NEAR(lasts(0.1), 1.95, 0.11);  // still coming in
  EXPECT_NEAR(lasts(0.8), 1.05, 0.11);
  EXPECT_EQ(beneath, 0);
}

TEST_F(Tips, WaitingEndsWithItsAnswer) {
  PVUI::showWaiting(7, "离开中");
  // The key is taken, so the first text stays; once 7 is closed, it can bring the new text.
  // Numbers and strings both serve as keys, and closing the unknown 8 changes nothing.
  PVUI::showWaiting(7, "又来");
  PVUI::showWaiting("role");
  EXPECT_TRUE(app.has("离开中"));
  EXPECT_FALSE(app.has("又来"));
  const auto layer = LayerManager::layers().loadingLayer;
  EXPECT_EQ(layer->getChildrenCount(), 2U);
  PVUI::closeWaiting(7);
  PVUI::closeWaiting(8);
  EXPECT_EQ(layer->getChildrenCount(), 1U);
  PVUI::showWaiting(7, "又来");
  EXPECT_TRUE(app.has("又来"));
  PVUI::closeAllWaiting();
  EXPECT_EQ(layer->getChildrenCount(), 0U);
}

TEST_F(Tips, WhoeverWaitsTapsNothingWithAnotherFinger) {
  const Point button{375, 667};
  int clicks = 0;
  LayerManager::add2WindowLayer(PVUI::newWidget(
      {.x = button.x, .y = button.y, .width = 50, .height = 50, .touchEnabled = true, .onClick = [&] {
         ++clicks;
       }}));
  // This finger is already down when the waiting screen comes. Its lifting must not count as a
  // click, nor may a fresh tap before the answer.
  app.input([&] { TouchDispatch::down(1, button); });
  PVUI::showWaiting("order");
  app.input([&] { TouchDispatch::up(1, button); });
  app.tap(button);
  EXPECT_EQ(clicks, 0);
  PVUI::closeWaiting("order");
  app.tap(button);
  EXPECT_EQ(clicks, 1);
}

TEST_F(Tips, ThoseWhoWaitInVainTogetherTellItOnce) {
  PVUI::showWaiting(7, "离开中");
  PVUI::showWaiting("role");
  // Tips of one queue are about 0.6 s apart, so the time is chosen to leave room for a second one
  // after both waits have run out.
  app.run(10.7);  // a second tip would show by now
  EXPECT_EQ(LayerManager::layers().loadingLayer->getChildrenCount(), 0U);
  EXPECT_EQ(shown(), 1U);
}

TEST_F(Tips, MessageBoxesAnswerForThemselves) {
  std::string told;
  Owner asker;
  const auto box = [&](std::string name, bool notClose = false) {
    return PVUI::tipsWindowShow({.text = name,
                                 .btnNum = 2,
                                 .callfunc = asker.owned([&told, name] { told += name + "+ "; }),
                                 .cancelfunc = asker.owned([&told, name] { told += name + "- "; }),
                                 .notClose = notClose,
                                 .rightText = "好的" + name});
  };
  box("一");
  box("二", true);
  app.tap("好的二");
  EXPECT_EQ(shown(), 2U);
  // Both boxes have a noBtn, so the search starts two levels above the caption of the second.
  // notClose keeps a box open after its right button; the left one still closes it.
  app.tap(app.find("好的二")->getParent()->getParent()->findByName("noBtn")->screenRect().corners()[0] +
          Point{9, 9});
  EXPECT_EQ(shown(), 1U);
  app.tap("好的一");
  EXPECT_EQ(shown(), 0U);
  EXPECT_EQ(told, "二+ 二- 一+ ");

  PVUI::tipsWindowShow({.text = "只有一个"});
  EXPECT_FALSE(app.has("noBtn"));
  EXPECT_EQ(app.find("yesBtn")->screenRect().x, 375 - 70);
}

TEST_F(Tips, LongCaptionsKeepTheButtonsApartAndInTheBox) {
  for (const std::string caption :
       {"回城", "回到长安城里再复活", "花费二十个元宝在原地立即复活并恢复全部气血"}) {
    const auto box =
        PVUI::tipsWindowShow({.text = "胜败乃常事", .btnNum = 2, .leftText = caption, .rightText = caption});
    const auto place = [&](const char* name) { return app.find(name)->screenRect(); };
    EXPECT_LT(place("threeTipBg").x, place("noBtn").x) << caption;
    EXPECT_LT(place("noBtn").right(), place("yesBtn").x) << caption;
    EXPECT_LT(place("yesText").right(), place("yesBtn").right()) << caption;
    EXPECT_LT(place("yesBtn").right(), place("threeTipBg").right()) << caption;
    // The places are looked up by name, so this box must be gone before the next caption is
    // measured.
    box->removeFromParent();
  }
}

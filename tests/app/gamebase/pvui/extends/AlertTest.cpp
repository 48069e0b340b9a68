/*
 * Opens dialogs, answers them by tapping their texts, and checks what the callbacks hear and which
 * dialogs remain. The fixture sets up the layers first, since dialogs are added to them. Callbacks
 * mostly write to told and are made by asker, an owner whose cancelAll() also takes away the
 * dialogs that were waiting for it. Further tests cover the measurements, silencing for a day and
 * one dialog per id.
 */
#include "Toolkit.h"
#include "app/gamebase/pvui/basic/Waiting.h"
#include "app/gamebase/pvui/basic/Widget.h"
#include "app/gamebase/pvui/public/ActivityAlertWindow.h"
#include "app/managers/AlertManager.h"
#include "app/managers/FileCacheManager.h"
#include "app/managers/LayerManager.h"
#include "app/modules/Date/DateUtil.h"
#include "engine/core/Clock.h"

using namespace pv;

namespace {

struct Alerts : Toolkit {
  Alerts() { LayerManager::init(); }
  // Looks the layer up at each call, because a callback in the first test sets the layers up anew.
  std::size_t open() const { return LayerManager::layers().topLayer->getChildrenCount(); }
  std::string told;
  // Declared last and so destroyed first, while the string that its callbacks write to still
  // exists.
  Owner asker;
};

}  // namespace

TEST_F(Alerts, EachButtonClosesItAndTellsItsName) {
  struct Case {
    const char* tap;
    const char* told;
  };
  for (const auto& [tap, expected] :
       {Case{"是", "yes"}, Case{"否", "no"}, Case{"取消", "cancel"}, Case{"close", "close"}}) {
    auto dialog = Alert::show({.contentText = "去？",
                               .cancel = true,
                               .yes_no = true,
                               .mask = true,
                               .onClose = asker.owned([&](const Alert::Event& event) {
                                 // Has to come before LayerManager::init(), since told decides
                                 // whether the layers are replaced while the dialog is still
                                 // closing.
                                 told = event.detail;
                                 EXPECT_FALSE(event.no_again);
                                 // The scene may go at once.
                                 if (told == "cancel") LayerManager::init();
                               })});
    app.tap(tap);
    EXPECT_EQ(told, expected);
    EXPECT_EQ(open(), 0U);
  }
  auto dialog = Alert::show({.yes = true,
                             .onClose = asker.owned([&](const Alert::Event& event) { told = event.detail; }),
                             .noClose = true});
  app.tap("是");
  // The "?" left behind shows that closeAlert() below calls onClose once more, with an empty
  // detail; without it an unchanged empty string would pass as well.
  EXPECT_EQ(std::exchange(told, "?"), "yes");
  EXPECT_EQ(open(), 1U);
  dialog->closeAlert();
  EXPECT_EQ(told, "");
}

TEST_F(Alerts, ItIsAsLargeAsItsPartsNeed) {
  const auto body = PVUI::newWidget({.width = 500, .height = 40});
  const auto dialog = Alert::show({.content = body, .yes_no = true, .mask = true});
  const Size yes = dialog->getYesBtn()->getContentSize();
  // The title counts as at least 48 high: one of 30 would still give 48 + 30 = 78.
  const double head = std::max(48.0, dialog->getTitle()->getContentSize().height) + 30;
  EXPECT_EQ(dialog->getContentSize(), (Size{630, 40 + 25 + yes.height + 31 + 24 + head}));
  // Centred on 375: 375 - 500 / 2 = 125.
  EXPECT_EQ(body->screenRect().x, 125);
  // No left of yes, 87 apart, both in the middle.
  EXPECT_EQ(dialog->getNoBtn()->screenRect().x, 375 - 87 / 2.0 - 132);
  // Half of the gap of 87 right of the middle, which is 418.5.
  EXPECT_EQ(dialog->getYesBtn()->screenRect().x, 375 + 87 / 2.0);
  EXPECT_EQ(dialog->getYesBtn()->screenRect().y, dialog->screenRect().y + 31);
}

TEST_F(Alerts, QuestionsAreSilencedForTheRestOfTheDay) {
  const auto ask = [&] {
    return AlertManager::showAgainDefault({.contentText = "花费10元宝？",
                                           .alertType = "draw",
                                           .onYes = asker.owned([&] { told += "yes "; }),
                                           .onNo = asker.owned([&] { told += "no "; })});
  };
  // A yes without the tick, so the question must come back in the loop.
  ASSERT_TRUE(ask());
  app.tap("确定");
  for (const char* answer : {"取消", "close", "确定"}) {
    ASSERT_TRUE(ask()) << "only a yes silences it";
    app.tap("今日不再提示");
    app.tap(answer);
  }
  // The first yes, the no from cancel, and the last yes. Closing by "close" calls neither onYes
  // nor onNo.
  EXPECT_EQ(told, "yes no yes ");
  EXPECT_FALSE(ask());
  // Silence holds for one alertType: "draw" is quiet, "exchange" still asks.
  EXPECT_TRUE(AlertManager::shouldTodayAlert("exchange"));

  // Sets the clock by hand and asks whether "draw" may be shown at that time.
  const auto at = [](const char* time) {
    Clock::setByHand(time, "UTC");
    return AlertManager::shouldTodayAlert("draw");
  };
  EXPECT_FALSE(at("2020-01-01 23:59:59"));
  EXPECT_TRUE(at("2020-01-02 00:00:00"));
  // An earlier day asks again too, and the same day a year later does as well, so the whole date
  // has to be equal and not merely later or alike in day and month.
  EXPECT_TRUE(at("2019-12-31 12:00:00"));
  EXPECT_TRUE(at("2021-01-01 12:00:00"));
}

TEST_F(Alerts, WhoeverHearsEachAnswerHearsItOnce) {
  AlertManager::showDefault({.onClose = asker.owned([&](const Alert::Event& event) { told += event.detail; }),
                             .onYes = asker.owned([&] { told += " again"; })});
  app.tap("确定");
  // With both callbacks given, onClose hears the answer and onYes is left out, or " again" would
  // follow.
  EXPECT_EQ(told, "yes");
}

TEST_F(Alerts, AQuestionGoesWithTheOwnerOfItsCallback) {
  // Makes a new callback at each call, all with the same owner, so one cancelAll() reaches four
  // dialogs of different kinds.
  const auto answer = [&] { return asker.owned([] {}); };
  AlertManager::showDefault({.onYes = answer()});
  PVUI::tipsWindowShow({.btnNum = 2, .cancelfunc = answer()});
  DateUtil::showAlert({.onYes = answer()});
  LayerManager::add2WindowLayer(UIPublic::newActivityAlertWindow({.onYes = answer()}));
  AlertManager::showDefault({.onYes = [] {}});
  const auto& layers = LayerManager::layers();
  // These dialogs go to different layers, so three of them are added up.
  const auto count = [&] {
    return layers.topLayer->getChildrenCount() + layers.messageLayer->getChildrenCount() +
           layers.windowLayer->getChildrenCount();
  };
  app.step();
  EXPECT_EQ(count(), 5u);
  asker.cancelAll();
  app.step();
  EXPECT_EQ(count(), 1u) << "the last one has no owner";
}

TEST_F(Alerts, OneDialogForEachId) {
  const auto first = AlertManager::show({.yes = true}, "leave");
  ASSERT_TRUE(first);
  // Refused while the first dialog with this id is open. Another id is not affected, and closing
  // the first sets "leave" free again.
  EXPECT_FALSE(AlertManager::show({.yes = true}, "leave"));
  EXPECT_TRUE(AlertManager::show({.yes = true}, "other"));
  first->closeAlert();
  EXPECT_TRUE(AlertManager::show({.yes = true}, "leave"));
}

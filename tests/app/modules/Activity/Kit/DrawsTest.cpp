// Whoever draws on a slow line and looks at something else hears what he has won all the same.
#include "ActivityTest.h"
#include "Tampering.h"
#include "app/gamedefine/client/AlertType.h"
#include "app/managers/AlertManager.h"
#include "app/managers/ModuleManager.h"
#include "engine/core/Clock.h"
#include "rules/activity/Credit.h"

namespace {

// The button is a caption or the path of a node, won is the message expected with high dice, and
// otherTab is the tab to switch to meanwhile.
struct Draw {
  int activity;
  const char *button, *won, *otherTab;
};
constexpr Draw DRAWS[] = {{2020, "抽一次", "获得芦花酿×2", "淘金"},
                          {2021, "抽一次", "获得凝神香×2", "淘金"},
                          {3144, "抽一次", "获得金创药×3", "幸运星"},
                          {2008, "转动", "获得熟铁×5", "方格寻宝"},
                          {2019, "area/button", "获得188绑定元宝", "荒庭寻宝"},
                          {2028, "draw", "恭喜获得100元宝", "每日返利"}};

struct Draws : ActivityTest, testing::WithParamInterface<Draw> {
  // Credit pays for the draws, and today's alert is switched off so that no question comes between
  // the press and the draw. High dice make the prizes in the table certain.
  Draws() {
    standin::changeCredit(role(), 1000);
    enterGame();
    AlertManager::setTodayNoAlert(AlertType::ACTIVITY_LUCKYSTAREX_LOTTERY);
    server().dice.alwaysHigh();
    openActivity(GetParam().activity);
  }
  void drawOnASlowLine() {
    // Each message takes 1.5 seconds, so the window is closed or the tab changed before the result
    // arrives.
    server().transient<standin::Tampering>().delayOf = [](pv::RecordRef) { return 1.5; };
    press(GetParam().button);
  }
};

}  // namespace

TEST_P(Draws, TellWhatWasWonAfterTheWindowHasClosed) {
  drawOnASlowLine();
  ModuleManager::close(ModuleType::ACTIVITY);
  waitFor(GetParam().won);
}

TEST_P(Draws, TellWhatWasWonWhileAnotherTabIsSelected) {
  drawOnASlowLine();
  tap(GetParam().otherTab);
  waitFor(GetParam().won);
}

TEST_P(Draws, TellWhatWasWonThoughTheActivityEndsMeanwhile) {
  press(GetParam().button);
  standin::Activity& ending = activity(GetParam().activity);
  // The activity ends right after the press, and the push tells the client so while the result is
  // still to be announced.
  ending.endDt = pv::Clock::now();
  standin::pushActivity(role(), ending);
  waitFor(GetParam().won);
}

INSTANTIATE_TEST_SUITE_P(AllWheels, Draws, testing::ValuesIn(DRAWS));

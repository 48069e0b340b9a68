/*
 * Covers the rounding of growth shares on its own, then the welfare window built on them:
 * claiming, the countdown and the way to the pet module. Progress and end time are set before the
 * role enters, while a later change is sent to the running client.
 */
#include "ActivityTest.h"
#include "Heard.h"
#include "app/gamebase/queries/ActivityQueries.h"
#include "app/modules/Public/ViewEvents.h"
#include "config/Growth.h"
#include "engine/core/Clock.h"

using UpgradeWelfare = ActivityTest;
using UpgradeWelfareScreens = ActivityTest;

static constexpr int WELFARE = 3182, FEED = 28205;

TEST(GrowthShares, AreRoundedUp) {
  const GrowthRow row{.id = 1, .itemCode = FEED, .amounts = {3, 100}};
  const struct {
    int stage;
    double percent;
    std::int64_t amount;
  } cases[] = {{1, 50, 2},  {2, 7, 7},     {2, 0.5, 1}, {2, 0, 0},
               {2, -50, 0}, {2, 1e300, 0}, {0, 50, 0},  {3, 50, 0}};
  // Half of 3 is 1.5 and becomes 2. Seven percent of 100 must stay 7 although 0.07 * 100 comes out
  // slightly above it in floating point. Stages count from 1, so 0 and 3 have no share.
  for (const auto& [stage, percent, amount] : cases) {
    const auto share = growthReader::getShare(row, stage, percent);
    EXPECT_EQ(share ? share->amount : 0, amount) << stage << ", " << percent;
  }
}

TEST_F(UpgradeWelfare, PaysTheShareOfTheNextStepOnce) {
  enterGame();
  openActivity(WELFARE);
  tap("领取");
  wait();
  EXPECT_EQ(standin::bagOf(role()).count(FEED), 8);
  EXPECT_FALSE(has("领取"));
  EXPECT_FALSE(has("前往"));
  standin::setProgress(role(), activity(WELFARE), pv::Json().set("hrc_get", 1).set("hide", 1));
  wait();
  EXPECT_FALSE(has("领取")) << "what is claimed stays so";
}

TEST_F(UpgradeWelfare, CountsMoreThanADayInHours) {
  // The 15 spare seconds leave time to log in and open the window before the countdown reaches
  // 30:00:00.
  activity(WELFARE).endDt = pv::Clock::now() + 30 * 3600 + 15;
  enterGame();
  openActivity(WELFARE);
  waitFor("30:00:00");
}

TEST_F(UpgradeWelfareScreens, InProgress) {
  activity(WELFARE).progress.set("hrc_get", 0);
  enterGame(demoRole());
  openActivity(WELFARE);
  shoot("activity/upgrade_welfare_waiting");
  Heard opened(EventType::PUBLIC_OPEN_MODULE);
  tap("前往");
  ASSERT_EQ(opened.size(), 1u);
  EXPECT_EQ(opened[0].moduleType, ModuleType::PET);
}

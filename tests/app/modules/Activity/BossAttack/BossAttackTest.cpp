#include "ActivityTest.h"
#include "app/modules/Public/Cache/ServerTimeCache.h"
#include "schema/remote/cdlpublic.h"
#include "schema/remote/command.h"

using BossRaid = ActivityTest;
using BossRaidScreens = ActivityTest;
using Proto::Command::EGateCommand;

static constexpr int RAID = 2004;

TEST_F(BossRaid, CountsDownToTheNextTimeOfTheDay) {
  activity(RAID).showContent.set(
      "viewData", *pv::jsonDecode(R"({"drop": [1], "refresh_dt": ["10:00:00", "9:00:00", 5, "x"]})"));
  enterGame();
  const auto goTo = [&](int hour) {
    const std::int64_t now = Cache::serverTimeCache().todayTime();
    skipTime(static_cast<double>((hour * 3600 - now + 86400) % 86400));
    wait(1);
  };
  goTo(8);
  openActivity(RAID);
  EXPECT_TRUE(has("首领将在59分58秒后出没") || has("首领将在59分59秒后出没") ||
              has("首领将在59分57秒后出没"));
  role().push(EGateCommand::ECmdGateBossRaidExsitInfo, Proto::Public::SInteger{.v = 0});
  waitFor("首领正在村外游荡，快去讨伐！");
}

TEST_F(BossRaidScreens, BossesAreOut) {
  enterGame(demoRole());
  openActivity(RAID);
  role().push(EGateCommand::ECmdGateBossRaidExsitInfo, Proto::Public::SInteger{.v = 0});
  wait(2);
  shoot("activity/boss_raid_out");
}

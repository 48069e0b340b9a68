/*
 * Watches the raid page switch between a countdown and the news that the boss is out. The first
 * test and the screenshot push the boss's state by hand, with 1 for slain and 0 for out. The other
 * lets a second player slay the boss on its hill, so that the state comes from the server's own
 * stage.
 */
#include "ActivityTest.h"
#include "app/modules/Public/Cache/ServerTimeCache.h"
#include "rules/scene/Stage.h"
#include "schema/binary/turnbase.h"
#include "schema/remote/cdlpublic.h"
#include "schema/remote/command.h"

using BossRaid = ActivityTest;
using BossRaidScreens = ActivityTest;
using Proto::Command::EGateCommand;

static constexpr int RAID = 2004, HILL = 1100001, RHINO = 637;
static const char* const OUT = "首领正在村外游荡，快去讨伐！";

TEST_F(BossRaid, CountsDownToTheNextTimeOfTheDay) {
  // The times are out of order and mixed with values that are no times; 9:00 must still be found
  // as the next.
  activity(RAID).showContent.set(
      "viewData", *pv::jsonDecode(R"({"drop": [1], "refresh_dt": ["10:00:00", "9:00:00", 5, "x"]})"));
  enterGame();
  const auto goTo = [&](int hour) {
    const std::int64_t now = Cache::serverTimeCache().todayTime();
    // Adding a day keeps the skip from being negative: from 10:00 to 8:00 it is 28800 - 36000 +
    // 86400 = 79200 seconds.
    skipTime(static_cast<double>((hour * 3600 - now + 86400) % 86400));
    wait(1);
  };
  goTo(8);
  openActivity(RAID);
  role().push(EGateCommand::ECmdGateBossRaidExsitInfo, Proto::Public::SInteger{.v = 1});
  wait(1);
  EXPECT_TRUE(has("首领将在59分58秒后出没") || has("首领将在59分56秒后出没") ||
              has("首领将在59分59秒后出没") || has("首领将在59分57秒后出没"));
  role().push(EGateCommand::ECmdGateBossRaidExsitInfo, Proto::Public::SInteger{.v = 0});
  waitFor(OUT);
}

TEST_F(BossRaid, ItsBossWalksOnTheHillUntilSomebodySlaysIt) {
  OtherPlayer& stone = join("石头");
  standin::Role& hunter = stone.role();
  hunter.actor.outAttack = 100'000;
  standin::moveToScene(hunter, HILL, {40, 23});
  enterGame();
  openActivity(RAID);
  waitFor(OUT);
  const auto boss = std::ranges::find(standin::stageOf(hunter).entities(), RHINO, [](const auto& entry) {
    return static_cast<int>(entry.second.entityId);
  });
  // The stage keys its entities by handle, and the fight is requested with that handle, not with
  // the entity's id.
  stone.send(Protos::ClientReqEnterTurnBase{.handle = boss->first});
  waitUntil([&] { return !has(OUT); }, 60);
  skipTime(3600);
  waitFor(OUT);
}

TEST_F(BossRaidScreens, BossesAreSlain) {
  enterGame(demoRole());
  openActivity(RAID);
  role().push(EGateCommand::ECmdGateBossRaidExsitInfo, Proto::Public::SInteger{.v = 1});
  wait(2);
  shoot("activity/boss_raid_slain");
}

/*
 * Plays a daily activity from its icon through the claim to its return the next day. The fixture
 * records icon events as they are dispatched, so its two counts run over a whole test and are
 * compared with earlier values instead of being reset. Most tests open the window, press its
 * button and look at the claim that reached the simulated server, at the role and at the screen.
 * The later tests push activity messages straight from the server and read the icon count or the
 * cache.
 */
#include "ActivityTest.h"
#include "Heard.h"
#include "Refusal.h"
#include "app/managers/ModuleManager.h"
#include "app/modules/BigMeal/BigMealCache.h"
#include "app/modules/MainUI/ActivityIconEvents.h"
#include "app/modules/Public/ViewEvents.h"
#include "schema/remote/command.h"
#include "schema/remote/player.h"

using namespace standin;
using Proto::Game::IPlayerProxy;

namespace {

constexpr int MEAL = 2014;

struct BigMeal : ActivityTest {
  Heard<EventType::ActivityIconAdd> added{EventType::ACTIVITY_ICON_ADD};
  Heard<EventType::ActivityIconRemove> removed{EventType::ACTIVITY_ICON_REMOVE};

  std::size_t iconsAdded() const {
    return std::ranges::count(added, "big_meal", &EventType::ActivityIconAdd::iconType);
  }
  std::size_t iconsRemoved() const {
    return std::ranges::count(removed, "big_meal", &EventType::ActivityIconRemove::iconType);
  }
};
using BigMealScreens = BigMeal;

}  // namespace

TEST_F(BigMeal, IsEatenOnceADay) {
  enterGame();
  ASSERT_EQ(iconsAdded(), 1);
  // The count asserted above guarantees a match, so the iterator can be dereferenced without a
  // check for the end.
  const auto icon = std::ranges::find(added, "big_meal", &EventType::ActivityIconAdd::iconType);
  EXPECT_TRUE(icon->data.isActive);
  icon->data.onClick();
  wait();
  // Both values are lowered after the window opens, so full ones can only come from the meal.
  setProperties(role(), {{PropertyIndex::P_HP, 1}, {PropertyIndex::P_MP, 0}});
  tap("开饭");
  wait();
  EXPECT_EQ(role().actor.hp, role().actor.maxHp);
  EXPECT_EQ(role().actor.mp, role().actor.maxMp);
  const auto claim = server().last<IPlayerProxy::getActiveReward>();
  EXPECT_EQ(claim.activeCode, MEAL);
  EXPECT_EQ(claim.jsonStr, "");
  waitFor("吃饱了，体力增加，气血内力全满");
  EXPECT_TRUE(has("claimed"));
  EXPECT_FALSE(has("开饭"));
  EXPECT_EQ(iconsRemoved(), 1);

  // One day is 86400 seconds. The count covers the whole test, so 2 below means one new icon.
  skipTime(86400);
  wait(61);
  EXPECT_TRUE(has("开饭"));
  EXPECT_EQ(iconsAdded(), 2);
}

TEST_F(BigMeal, ARefusedOneSaysWhy) {
  enterGame();
  ModuleManager::open(ModuleType::BIG_MEAL);
  wait();
  // Replaces the server's handler for the claim. The refusal must reach the player as text, and
  // the button must stay, since nothing was eaten.
  server().replace([](Role&, const IPlayerProxy::getActiveReward&) { refuse("厨子还没起床"); });
  press("开饭");
  EXPECT_TRUE(has("厨子还没起床"));
  EXPECT_TRUE(has("开饭"));
}

TEST_F(BigMeal, IsOnOfferAgainAfterANightWithoutALine) {
  enterGame();
  ModuleManager::open(ModuleType::BIG_MEAL);
  wait();
  press("开饭");
  EXPECT_EQ(iconsAdded(), 1);
  // The day passes while the connection is down, so the second icon is expected only after the
  // reconnect.
  server().drop();
  wait();
  skipTime(86400);
  press("快速重连", 6);
  EXPECT_EQ(iconsAdded(), 2);
}

TEST_F(BigMeal, IsOnOfferWhenTheServerRenewsIt) {
  enterGame();
  const Activity& meal = activity(MEAL);
  // With the cache emptied, the first push merely fills it again and adds no icon. The same push
  // once more counts as a renewal and adds exactly one.
  Cache::bigMealCache().clear();
  const std::size_t before = iconsAdded();
  pushActivity(role(), meal);
  wait(0.1);
  EXPECT_EQ(iconsAdded(), before) << "a server may list it all day";
  pushActivity(role(), meal);
  wait(0.1);
  EXPECT_EQ(iconsAdded(), before + 1);
}

TEST_F(BigMeal, HeedsOnlyItsOwnProgress) {
  enterGame();
  struct Case {
    std::int64_t id;
    const char* progress;
    bool isCanReward;
  };
  // The order matters because the cache carries its value from case to case. The message for id 1
  // would allow the reward, yet the false left by the first case must stand. A missing key and
  // broken JSON both give true, while 1 counts as taken just like true.
  for (const auto& [id, progress, isCanReward] : {Case{MEAL, R"({"hadGet": true})", false},
                                                  {1, R"({"hadGet": false})", false},
                                                  {MEAL, "{}", true},
                                                  {MEAL, R"({"hadGet": 1})", false},
                                                  {MEAL, "[", true}}) {
    role().push(Proto::Command::EGateCommand::ECmdGateActiveMsg,
                Proto::Public::SActiveMsg{.activeId = id, .extendJson = progress});
    wait(0.1);
    EXPECT_EQ(Cache::bigMealCache().getIsCanReward(), isCanReward) << progress;
  }
}

TEST_F(BigMealScreens, BeforeAndAfter) {
  enterGame(demoRole());
  EventDispatcher::dispatchEvent(EventType::PUBLIC_OPEN_MODULE, {.moduleType = ModuleType::BIG_MEAL});
  wait(1);
  shoot("bigMeal/offer");
  tap("开饭");
  wait(4);
  shoot("bigMeal/eaten");
}

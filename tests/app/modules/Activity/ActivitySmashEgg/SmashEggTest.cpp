/*
 * Smashes the eggs of activity 3141 through the page and compares three things: the claim the
 * client sends, the prizes in the bag and the cells that fly over the effect layer. The caption of
 * the button depends on how many single smashes came before, so the order of calls to smash()
 * matters. Fixed dice make the prizes known in advance.
 */
#include "ActivityTest.h"
#include "app/managers/LayerManager.h"
#include "schema/remote/command.h"
#include "schema/remote/gamemsg.h"
#include "schema/remote/player.h"

using namespace standin;
using SmashEggScreens = ActivityTest;
using Proto::Game::IPlayerProxy;

namespace {

constexpr int EGGS = 3141, JADE = 20049, POTION = 30000401, EGG_PRIZES = 1704, OTHER_PRIZES = 1699;

struct SmashEgg : ActivityTest {
  /// Returns what the client claimed.
  std::string smash(const char* caption) {
    tap(caption);
    wait();
    return server().last<IPlayerProxy::getActiveReward>().jsonStr;
  }
  /// How many cells fly when these prizes come.
  std::size_t flightsFor(int itemCode, int amount, int updateCode = EGG_PRIZES) {
    // Pushed by hand, so no egg is needed and the bag is not what is tested.
    const Proto::Game::SPlayerItemUpdate prize{
        .fromPosType = 14, .updateAmount = amount, .playerItem = {.itemCode = itemCode}};
    role().push(Proto::Command::EGateCommand::ECmdGatePlayerItemUpdate,
                Proto::Game::SSeqPlayerItemUpdate{.code = updateCode, .playerItemUpdates = {prize}});
    wait(0.1);
    const std::size_t flights = LayerManager::layers().effectLayer->getChildren().size();
    // Lets the cells land and vanish; otherwise they would be counted in the next call.
    wait(4);
    return flights;
  }
};

}  // namespace

TEST_F(SmashEgg, AfterThreeSingleEggsTheHammerTakesManyAtOnce) {
  activity(EGGS).progress.set("num", 30);
  server().dice.alwaysHigh();  // the last prize
  enterGame();
  openActivity(EGGS);
  for (int egg = 1; egg <= 3; ++egg) EXPECT_EQ(smash("抡锤砸蛋"), R"({"num":1})");
  EXPECT_EQ(bagOf(role()).count(POTION), 30);
  // 30 - 3 = 27 eggs are left. One blow takes 20 at most, so the next one takes the remaining 7.
  // At ten potions an egg, 200 come here and 300 in all.
  EXPECT_EQ(smash("一起砸开"), R"({"num":20})");
  EXPECT_TRUE(has("获得清露饮×200"));
  EXPECT_EQ(smash("一起砸开"), R"({"num":7})");
  EXPECT_EQ(bagOf(role()).count(POTION), 300);
  EXPECT_TRUE(has("金蛋：0枚"));
  EXPECT_TRUE(has("去消费"));

  // The ingots are given only to be spent: spending is what earns eggs.
  give(role(), {ingots(100)});
  take(role(), {ingots(100)});
  wait();
  EXPECT_TRUE(has("金蛋：5枚")) << "spending earns more";
  EXPECT_EQ(smash("抡锤砸蛋"), R"({"num":1})") << "the count has begun anew";
}

TEST_F(SmashEgg, ALuckySmashWithoutRarePrizesWinsACommonOne) {
  // The list holds a single common prize. Low dice make the smash a lucky one, which then finds
  // nothing rare to pick from and must fall back on this prize.
  const auto prizes = pv::jsonDecode(R"([{"code": 20049, "num": 5}])");
  activity(EGGS).showContent.set("viewData", pv::Json().set("rewards", *prizes));
  activity(EGGS).progress.set("num", 1);
  server().dice.alwaysLow();
  enterGame();
  openActivity(EGGS);
  smash("抡锤砸蛋");
  EXPECT_EQ(bagOf(role()).count(JADE), 5);
}

TEST_F(SmashEgg, PrizesFlyToTheHeadIcon) {
  // A prize of 0 is there on purpose: the number of cells depends on the size of a prize, and this
  // one must not lead to a division by zero.
  const auto prizes = pv::jsonDecode(R"([{"code": 20049, "num": 5}, {"code": 30000401, "num": 0}])");
  activity(EGGS).showContent.set("viewData", pv::Json().set("rewards", *prizes));
  enterGame();
  openActivity(EGGS);
  // 7 jade at 5 a prize make two cells, the second for the rest of 2.
  EXPECT_EQ(flightsFor(JADE, 7), 2u);
  EXPECT_EQ(flightsFor(JADE, 7, OTHER_PRIZES), 0u);
  EXPECT_EQ(flightsFor(/*no prize*/ 20123, 7), 0u);
  // However many arrive, 20 cells are the limit.
  EXPECT_EQ(flightsFor(POTION, INT32_MAX), 20u);
}

TEST_F(SmashEggScreens, Cracking) {
  enterGame(demoRole());
  openActivity(EGGS);
  tap("抡锤砸蛋");
  wait(0.12);
  shoot("activity/smash_egg_struck");
  // 0.12 + 0.25 seconds after the tap, when the egg has burst.
  wait(0.25);
  shoot("activity/smash_egg_open");
  wait(2);
  setProgress(role(), activity(EGGS), pv::Json().set("num", 0).set("consume", 7));
  wait();
  shoot("activity/smash_egg_none");
}

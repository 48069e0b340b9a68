/*
 * Checks the widgets that show money, power and vip levels. Those that follow the player read the
 * cache when they come on stage, listen while they are there and keep their last text when they
 * are taken off. Widgets given a fixed value must ignore all of that. Power numbers can also count
 * up over time, which the tests follow by running the clock.
 */
#include "Toolkit.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamebase/pvui/public/MoneyText.h"
#include "app/gamebase/pvui/public/PowerInfo.h"
#include "app/gamebase/pvui/public/VipNode.h"
#include "app/gamebase/queries/GodShipQueries.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Player/PlayerEvents.h"
#include "schema/binary/default.h"

using namespace pv;
using namespace UIPublic;
using enum Proto::Public::EPriceUnit;

TEST_F(Toolkit, BalancesAreFollowedOnStageAndReadAgainOnReturn) {
  auto& player = Cache::playerCache();
  const auto coins = newMoneyText({.isConvert = true, .autoUpdate = true});
  const auto ingots = newDiamondNode({.type = EPriceUnitDiamond});
  const auto contribution = put(newDiamondNode({.type = EPriceUnitGuildContribution, .value = 7}));
  // The coins and ingots are not on stage yet and read these balances on arrival; the contribution
  // keeps the value it was given.
  player.setLoginGameReturn({.coin = 123456, .YB = 80, .bindYB = 5});
  // 123456 / 10000 = 12.3456, shown with one decimal.
  EXPECT_EQ(put(coins)->getString(), "12.3万");
  EXPECT_EQ(put(ingots)->getValue(), 80);
  EXPECT_EQ(contribution->getValue(), 7);

  player.setMoney(EPriceUnitDiamond, 60);
  EXPECT_TRUE(app.has("60"));

  coins->removeFromParent();
  player.setMoney(EPriceUnitGoldBind, 0);
  EXPECT_EQ(coins->getString(), "12.3万");
  EXPECT_EQ(put(coins)->getString(), "0");
}

TEST_F(Toolkit, AStruckPriceIsStruckWholeButNotThroughWhatCoversIt) {
  const auto red = [&](int x) {
    const Pixels screen = app.pixels();
    // Pixel rows count from the top and scene heights from the bottom, so this row lies 114 above
    // the lower edge.
    const auto* pixel = screen.at(x, 1334 - 114);
    return pixel[0] > 240 && pixel[1] < 30;
  };
  const auto price = put(newMoneyText({.x = 100, .y = 100, .price = 1, .isRedLine = true}));
  // The text grows from one digit to six, and the line has to grow with it; the probe near the new
  // end would otherwise miss it.
  price->updateByInfo({.price = 888888});
  const int end = static_cast<int>(app.find("888888")->screenRect().right());
  EXPECT_TRUE(red(102) && red(end - 6));
  // Added later and so drawn above the price: the line must be covered too.
  put(make<ColorLayer>(PVUI::COLOR_BLACK))->setContentSize({750, 1334});
  EXPECT_FALSE(red(end - 6));
}

TEST_F(Toolkit, TheCoinsOfARewardStayInTheirPlace) {
  const auto rewards = put(createExpCoin());
  rewards->updateByInfo({.exp = 1234567, .money = 86});
  // The experience has seven digits, yet the coins do not move.
  EXPECT_EQ(app.find("86")->getParent()->screenRect().x, 141);
  EXPECT_TRUE(app.has("1234567"));
}

TEST_F(Toolkit, PowerIsFollowedOnStage) {
  featureQueries<GodShipQueries>().getGodShipAllFight.answer(77);
  auto& player = Cache::playerCache().getEntityInfo();
  player.power = 900;
  const auto own = newPowerInfo({.text = 5});
  EXPECT_EQ(own->number()->getText(), "5");
  const auto flying = put(newFlyPowerInfo());
  const auto fixed = put(newPowerInfo({.text = 12, .ignoreAutoUpdate = true}));
  EXPECT_EQ(put(own)->number()->getText(), "900");
  EXPECT_EQ(put(newGodShipPowerInfo())->number()->getText(), "77");

  // Writing the field tells nobody; the event makes the numbers read it.
  player.power = 85;
  EventDispatcher::dispatchEvent(EventType::PLAYER_COMBAT_UPDATED);
  EXPECT_EQ(own->number()->getText(), "85");
  EXPECT_EQ(fixed->number()->getText(), "12");
  // Title and number together stay centred on 0: the title begins as far to the left as the number
  // ends to the right.
  EXPECT_NEAR(flying->title()->screenRect().x, -flying->number()->screenRect().right(), 1e-9);
}

TEST_F(Toolkit, PowerCountsUpwardsOnly) {
  const auto power = put(newLostPowerInfo({.text = 100}));
  const auto shown = [&] { return power->number()->getText(); };
  power->setString(250, true);
  app.run(0.25);
  // The count takes about half a second, so halfway it stands at 100 + 150 / 2 = 175.
  EXPECT_NEAR(std::stoi(shown()), 175, 6);
  app.run(0.3);
  EXPECT_EQ(shown(), "250");
  // A lower value and a text without a number are both ignored when counting is asked for.
  power->setString(80, true);
  power->setString("abc", true);
  app.run(1);
  EXPECT_EQ(shown(), "250");
  power->setString(900, true);
  // Setting the text directly stops the count towards 900 and may go down.
  power->setText(80);
  app.run(1);
  EXPECT_EQ(shown(), "80");
}

TEST_F(Toolkit, AVipLevelIsSpelledInPictures) {
  const auto vip = newMainUIVipLabelNode({.text = 12, .isNotNeedZero = true});
  const auto pictures = vip->getChildren();
  EXPECT_EQ(pictures.size(), 3u);
  vip->setString("12");
  // The same level keeps the very same nodes, as the lists compare by pointer.
  EXPECT_EQ(vip->getChildren(), pictures);
  vip->setString("none");
  EXPECT_EQ(vip->getString(), "0");
  EXPECT_EQ(vip->getChildrenCount(), 0u);
  EXPECT_EQ(newMainUIVipLabelNode()->getChildrenCount(), 2u);
}

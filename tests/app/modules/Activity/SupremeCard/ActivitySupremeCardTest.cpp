/*
 * Checks that the card's button sends one claim a day, with a second tap on the same day sending
 * nothing, and that without any progress it raises the recharge event instead.
 */
#include "ActivityTest.h"
#include "Heard.h"
#include "app/managers/ModuleManager.h"
#include "schema/remote/player.h"

using SupremeCard = ActivityTest;
using SupremeCardScreens = ActivityTest;

static constexpr int CARD = 3183;

TEST_F(SupremeCard, PaysOnceADay) {
  enterGame();
  openActivity(CARD);
  const auto claims = [&] {
    return server().received.all<Proto::Game::IPlayerProxy::getActiveReward>().size();
  };
  tap("button");
  wait();
  EXPECT_EQ(claims(), 1u);
  tap("button");
  wait();
  EXPECT_EQ(claims(), 1u) << "it is grey until tomorrow";

  ModuleManager::close(ModuleType::ACTIVITY);
  skipTime(86400);
  openActivity(CARD);
  tap("button");
  wait();
  EXPECT_EQ(claims(), 2u);
}

TEST_F(SupremeCardScreens, NotOpenYet) {
  activity(CARD).progress = {};
  enterGame(demoRole());
  openActivity(CARD);
  shoot("activity/lifetime_card_closed");
  // The listener has to exist before the tap, or the event would pass unheard.
  HeardNames recharges(EventType::MALL_RECHARGE);
  tap("button");
  EXPECT_EQ(recharges.take().size(), 1u);
}

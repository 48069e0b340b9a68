/*
 * Claims rewards on the group recharge page, where a tier opens once enough players have paid.
 * Requests, the bag and the tabs' dots show what a tap or a message from the server has changed.
 */
#include "ActivityTest.h"
#include "Heard.h"
#include "app/modules/Public/ViewEvents.h"
#include "schema/remote/cdlpublic.h"
#include "schema/remote/command.h"
#include "schema/remote/player.h"

using namespace standin;
using Proto::Command::EPublicCommand;
using Proto::Game::IPlayerProxy;

namespace {

constexpr int GROUP = 2011, JADE = 20049;

/// 128 players have recharged, and the role 328 ingots.
using FirstChargeGroupPage = ActivityTest;
using FirstChargeGroupScreens = ActivityTest;

}  // namespace

TEST_F(FirstChargeGroupPage, AReachedRewardIsClaimedOnce) {
  enterGame();
  openActivity(GROUP);
  EXPECT_TRUE(has("已充值元宝：328"));
  tap("领取[1]");
  // Sent before the first answer arrives; 10 jade in the bag below show that only one claim was
  // paid.
  tap("领取[1]");
  wait();
  EXPECT_EQ(server().last<IPlayerProxy::getActiveReward>().jsonStr, R"({"cost":1,"num":50})");
  EXPECT_EQ(bagOf(role()).count(JADE), 10);
  EXPECT_TRUE(has("claimed[2]"));
}

TEST_F(FirstChargeGroupPage, ItsTabsKeepTheirDotsWhenTheServerRenewsIt) {
  enterGame();
  openActivity(GROUP);
  EXPECT_TRUE(has("满50人/../../warning"));
  // Sends the same record again, which must not wipe the dot.
  pushActivity(role(), activity(GROUP));
  wait();
  EXPECT_TRUE(has("满50人/../../warning"));
}

TEST_F(FirstChargeGroupPage, WhatIsOutOfReachLeadsToTheRecharge) {
  enterGame();
  openActivity(GROUP);
  const Heard opened(EventType::PUBLIC_OPEN_MODULE);
  tap("满300人");
  wait();
  EXPECT_FALSE(has("领取"));
  tap("去充值[1]");
  ASSERT_EQ(opened.size(), 1);
  EXPECT_EQ(opened[0].moduleType, ModuleType::RECHARGE);
  EXPECT_FALSE(opened[0].opening.closeOthers) << "the page stays open";
  role().push(EPublicCommand::ECmdPublicFirstGroupChargePlayerNum, Proto::Public::SInteger{.v = 300});
  wait();
  // The count now meets this tier's 300 exactly; going to another tab and back shows the tier with
  // the new number.
  tap("满50人");
  tap("满300人");
  EXPECT_TRUE(has("领取[2]")) << "enough players have come";
}

TEST_F(FirstChargeGroupScreens, Tiers) {
  enterGame(demoRole());
  openActivity(GROUP);
  tap("满500人");
  wait(1);
  shoot("activity/first_recharge_group_closed");
}

// Worship, played by taps against the stand-in's rules.
#include "StoryTest.h"
#include "Tampering.h"
#include "app/managers/FlowManager.h"
#include "app/modules/FeteSky/FeteSkyCache.h"
#include "app/modules/Public/ViewEvents.h"
#include "config/Scenes.h"
#include "engine/widgets/LoadingBar.h"
#include "rules/Quests.h"
#include "rules/scene/Stage.h"

using namespace Protos;
using namespace standin;

namespace {

constexpr int KEEPER = 619;

// Each test plays one role through the client's window and compares three things: what the window
// shows, what requests the server got, and what the role owns on the server.
class Worship : public StoryTest {
 protected:
  // The offering is found by its label, and "/.." steps up to the node around it, which takes the
  // tap. The question that follows is confirmed, so the role must be able to pay or the server
  // refuses.
  void worship(const std::string& kind) {
    press(kind + "/..");
    press("确定");
    wait();
  }
  // Refused offerings count too, as the request has been sent by then.
  std::size_t sent() { return server().received.all<ClientReqWorship>().size(); }
};
using WorshipScreens = Worship;

}  // namespace

TEST_F(WorshipScreens, ThreeTimesADayMoneyBecomesRenown) {
  const NpcRow& keeper = *scenesReader::findNpcInfo(KEEPER);
  moveToScene(role(), keeper.scene, keeper.tile() + pv::Point{1, 2});
  skipQuest(role(), 1);
  give(role(), {coins(11500)});
  enterGame();
  wait(2.5);
  tapNpc(KEEPER);
  waitFor("npc_dialog");
  wait(3);
  shoot("worship/keeper");
  press("headerNode/祭拜/..");
  wait(1);
  EXPECT_TRUE(has("3/3") && has("0/50000"));
  shoot("worship/open");

  // Cancelling the question must cost nothing, so no request may leave before the confirmation.
  press("河灯/..");
  shoot("worship/question");
  press("取消");
  EXPECT_EQ(sent(), 0u);
  worship("河灯");
  EXPECT_EQ(server().last<ClientReqWorship>().type, 1);
  EXPECT_TRUE(has("2/3") && has("100/50000"));
  EXPECT_EQ(role().actor.renown, 100u);
  worship("天灯");  // no ingots
  EXPECT_TRUE(has("元宝不足") && has("2/3") && has("100/50000"));
  // 100 renown from the first offering and 300 from each of these two make 700. All three together
  // cost 11000 of the 11500 coins.
  worship("铜铃");
  worship("铜铃");
  EXPECT_TRUE(has("0/3") && has("700/50000"));
  EXPECT_EQ(role().actor.coin, 500u);
  // 700 of 50000 is 1.4 percent.
  EXPECT_NEAR(find<pv::LoadingBar>("bar_renown")->getPercent(), 1.4, 0.01);
  press("河灯/..");
  EXPECT_TRUE(has("今天的祭拜次数用完了"));
  // Three accepted offerings and the refused one. The last press found no turns left and sent
  // nothing.
  EXPECT_EQ(sent(), 4u);
  wait(4);
  shoot("worship/done");

  skipTime(24 * 60 * 60);
  wait(2);
  EXPECT_TRUE(has("3/3") && has("700/50000")) << "the window is still open";
}

TEST_F(Worship, WhatWasRefusedIsNotShownAsRenownOnTheNextDay) {
  enterGame();
  openDimmedView(UIMap::FETE_SKY_VIEW);
  wait(1);
  worship("天灯");
  EXPECT_TRUE(has("元宝不足"));
  // The refused offering must not turn up in the renown when the new day refreshes the open
  // window.
  skipTime(24 * 60 * 60);
  wait(2);
  EXPECT_TRUE(has("0/50000"));
}

TEST_F(Worship, RenownWhoseNewsIsLostWithTheLineIsNotAddedAgain) {
  give(role(), {coins(1000)});
  role().createtime -= 24 * 60 * 60;  // the server sends such a role the news of the day
  enterGame();
  openDimmedView(UIMap::FETE_SKY_VIEW);
  wait(1);
  loseAnswerTo([&] { worship("河灯"); });
  // The server has carried out the offering although its answer was lost. The client must take
  // over the 100 and not add its own 100 on top.
  EXPECT_EQ(role().actor.renown, 100U);
  EXPECT_FALSE(has("200/50000"));
}

TEST_F(Worship, OneBeforeTheFirstAnswerCounts) {
  give(role(), {coins(1000)});
  enterGame();
  // Each message of the server takes 2.5 seconds, so the offering is made while the window still
  // waits for its first data.
  server().transient<Tampering>().delayOf = [](pv::RecordRef) { return 2.5; };
  openDimmedView(UIMap::FETE_SKY_VIEW);
  wait(0.5);
  worship("河灯");
  wait(4);
  ASSERT_EQ(role().actor.renown, 100U);
  EXPECT_TRUE(has("100/50000"));
}

TEST_F(Worship, AnotherRoleDoesNotInheritTheCount) {
  start();
  FlowManager::enterGameScene({.server = 20, .id = 5});
  // The count is put straight into the cache, which outlives the role. Both roles are on the same
  // server, so it is the change of id that must clear it.
  Cache::feteSkyCache().setFeteInfo({.count = 3});
  FlowManager::backToLogin();
  FlowManager::enterGameScene({.server = 20, .id = 6});
  EXPECT_EQ(Cache::feteSkyCache().getFeteInfo().count, 0);
}

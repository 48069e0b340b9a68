// What the player hears of a remote call that fails.
#include "ByTap.h"
#include "GameTest.h"
#include "Refusal.h"
#include "Tampering.h"
#include "app/gamebase/mvc/Proxy.h"
#include "app/managers/LayerManager.h"
#include "engine/net/CPimCdeOutgoing.h"
#include "schema/binary/remotecall.h"
#include "schema/remote/role.h"

using Proto::Game::IRoleProxy;
using FailedCalls = GameTest;

// The silent call comes first, because the message of the other one could still be on the screen
// and spoil the check that nothing is shown.
TEST_F(FailedCalls, SayWhyUnlessTheyAreSilent) {
  enterGame();
  server().replace([](standin::Role&, const IRoleProxy::learnSkill&) { standin::refuse("师父不在"); });
  Proxy::invoke(IRoleProxy::learnSkill{}, {.isSilent = true});
  wait();
  EXPECT_FALSE(has("师父不在"));
  Proxy::invoke(IRoleProxy::learnSkill{});
  wait();
  EXPECT_TRUE(has("师父不在"));

  // From here the server leaves remote calls unanswered, so the failure comes from waiting for
  // PATIENCE and not from a refusal.
  server().ignore<Protos::ClientRemoteCall>();
  Proxy::invoke(IRoleProxy::learnSkill{});
  run(pv::CPimCdeOutgoing::PATIENCE);
  waitFor("网络异常");
}

// A call made by a tap has the waiting layer over it, which reports the missing answer itself. The
// call must not add its own network message on top.
TEST_F(FailedCalls, LeaveAnOrderWithoutAnAnswerToTheWaitingLayer) {
  enterGame();
  server().ignore<Protos::ClientRemoteCall>();
  server().transient<standin::Tampering>().delayOf = [](pv::RecordRef) { return 12; };
  byTap(*this, [] { Proxy::invoke(IRoleProxy::learnSkill{}); });
  waitFor("服务器没有回应，请稍后再试", 11);
  run(0.8);
  EXPECT_FALSE(has("网络异常"));
}

// The line drops while a call is still open. The dialog alone tells the player, and the open call
// adds nothing to the message layer.
TEST_F(FailedCalls, LeaveALostLineToItsDialog) {
  enterGame();
  server().ignore<Protos::ClientRemoteCall>();
  Proxy::invoke(IRoleProxy::learnSkill{});
  wait();
  server().drop();
  wait();
  EXPECT_TRUE(has("LinkBackLayer"));
  EXPECT_EQ(LayerManager::layers().messageLayer->getChildrenCount(), 0U);
}

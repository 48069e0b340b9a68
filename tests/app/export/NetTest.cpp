// The client's side of the game socket, against a server in the same process.
#include <chrono>
#include <thread>

#include "ByTap.h"
#include "GameTest.h"
#include "RMIEngine/RemoteCalls.h"
#include "Tampering.h"
#include "app/export/PimNetEngine.h"
#include "app/gamebase/mvc/Listener.h"
#include "app/gamebase/mvc/Proxy.h"
#include "app/gamedefine/client/EventType.h"
#include "app/managers/FlowManager.h"
#include "engine/core/Clock.h"
#include "engine/net/CPimCdeSerializestream.h"
#include "engine/net/Link.h"
#include "schema/binary/bag.h"
#include "schema/binary/common.h"
#include "schema/binary/equip.h"
#include "schema/binary/hangup.h"
#include "schema/binary/knighterrant.h"
#include "schema/binary/login.h"
#include "schema/binary/remotecall.h"
#include "schema/binary/store.h"
#include "schema/remote/bag.h"
#include "schema/remote/command.h"
#include "schema/remote/gamepublic.h"

using Protos::ServerSendServerTime;
using openCopyBox = Proto::Game::IBagProxy::openCopyBox;

namespace {

ServerSendServerTime at(std::uint32_t time) { return {.current_time = time}; }

struct Net : GameTest, Listener {
  std::string told;
  std::function<void()> then;

  void onTime(const ServerSendServerTime& message) {
    told += std::to_string(message.current_time) + " ";
    if (then) then();
  }
  void onSuccess() { told += "ready "; }
  void onFailed() { told += "failed "; }
  void onError(const Proto::Public::SErrorMsg& error) { told += error.message + " "; }
  void onHeartbeat() { told += "beat "; }

  Net() {
    start();
    listen(&Net::onTime);
    listen(EventType::SESSION_CONNECT_SUCCESS, &Net::onSuccess);
    listen(EventType::SESSION_CONNECT_FAILED, &Net::onFailed);
    listen(EventType::SESSION_CONNECT_HEARTBEAT, &Net::onHeartbeat);
  }
  void connect() {
    PimNetEngine::connect(given.LOGIN_IP, given.LOGIN_PORT);
    run(0.1);
  }
  /// How often a tap really sends the request.
  template <class Request>
  std::size_t sentByTap(const Request& request) {
    server().received.clear();
    byTap(*this, [&] { PimNetEngine::sendProto(request); });
    return server().received.all<Request>().size();
  }
};

std::string frame(const ServerSendServerTime& message) {
  pv::NetPacket packet(message.KEY.system, message.KEY.id);
  pv::Record::write(packet, message);
  return pv::Frames::write(packet);
}

Protos::ServerRemotePush pushOf(const Proto::Public::SErrorMsg& error) {
  pv::CPimCdeSerializestream frame;
  frame.writeInt(error.UID);
  pv::Record::write(frame, error);
  frame.writeByte(0);
  return {20020, {frame.bytes().data()}};
}

}  // namespace

TEST_F(Net, MessagesGoBothWays) {
  EXPECT_FALSE(PimNetEngine::sendProto(Protos::ClientGetServerTime{}));
  connect();
  EXPECT_TRUE(PimNetEngine::sendProto(Protos::ClientGetServerTime{}));
  step();
  EXPECT_EQ(server().last<Protos::ClientGetServerTime>(), Protos::ClientGetServerTime{});
  run(0.1);
  EXPECT_EQ(told, "ready " + std::to_string(standin::shortTime()) + " ");
}

TEST_F(Net, ALostLineIsToldOnceAndOneThatWeCloseNotAtAll) {
  connect();
  server().push(at(1));
  server().drop();
  run(0.1);
  EXPECT_EQ(told, "ready 1 failed ");
  connect();
  server().push(at(2));
  PimNetEngine::connect(given.LOGIN_IP, given.LOGIN_PORT);
  run(0.1);
  server().push(at(3));
  run(0.1);
  EXPECT_EQ(told, "ready 1 failed ready ready 3 ") << "nothing of an old connection reaches the next";
  PimNetEngine::close();
  run(0.1);
  EXPECT_FALSE(server().hasClient());
  told.clear();
  PimNetEngine::connect(given.LOGIN_IP, 9999);
  run(0.1);
  settle();
  EXPECT_EQ(told, "failed ");
}

TEST_F(Net, WhatComesBeforeTheGreetingIsHeardFirst) {
  std::unique_ptr<pv::Link> guest;
  pv::LinkServer hasty(9100, true, [&](std::unique_ptr<pv::Link> link) { guest = std::move(link); });
  PimNetEngine::connect("127.0.0.1", 9100);
  run(0.1);
  guest->send(frame(at(1)) + frame(at(2)));
  run(0.1);
  EXPECT_EQ(told, "");

  then = [] { pv::Clock::advance(0.03); };  // so slow that a frame has time for one
  pv::NetPacket greeting(0, 0);
  greeting.writeUInt(1);
  guest->send(pv::Frames::write(greeting) + frame(at(3)));
  run(0.1);
  EXPECT_EQ(told, "1 ready 2 3 ");
}

TEST_F(Net, ATapDoesNotRepeatARequestBeforeItsAnswer) {
  using Protos::ClientReqBuyItem;
  connect();
  enum { itsSystem, tip, push, nothing } answer = nothing;
  server().replace([&](standin::Connection& client, const ClientReqBuyItem&) {
    if (answer == itsSystem) client.send(Protos::ServerRepBuyItem{});
    if (answer == tip) client.tip("sold out");
    if (answer == push) client.send(pushOf({}));
  });
  const auto buy = [&](std::uint32_t goods) { return sentByTap(ClientReqBuyItem{.shopId = goods}); };
  EXPECT_EQ(buy(1), 1U);
  EXPECT_EQ(buy(1), 0U);
  EXPECT_EQ(buy(2), 1U);
  EXPECT_EQ(buy(1), 0U) << "the first is still under way";
  run(3.1);
  for (const auto answered : {itsSystem, tip, push, nothing}) {
    answer = answered;
    EXPECT_EQ(buy(1), 1U) << answered;
  }
  EXPECT_EQ(buy(1), 0U);
}

TEST_F(Net, ATapThatChoosesAnotherAmountWaitsForTheFirst) {
  connect();
  server().ignore<Protos::ClientBatchUse>();
  EXPECT_EQ(sentByTap(Protos::ClientBatchUse{.guid = 1, .count = 4}), 1U);
  EXPECT_EQ(sentByTap(Protos::ClientBatchUse{.guid = 1, .count = 5}), 0U) << "its price has changed by now";
  EXPECT_EQ(sentByTap(Protos::ClientBatchUse{.guid = 2, .count = 5}), 1U);

  using addBagCapacity = Proto::Game::IBagProxy::addBagCapacity;
  std::vector<int> enlarged;
  server().replace(
      [&](standin::Connection&, const addBagCapacity& call) { enlarged.push_back(call.amount); });
  std::string ends;
  server().transient<standin::Tampering>().delayOf = [](pv::RecordRef) { return 1; };
  for (const int amount : {1, 2, 1})
    byTap(*this, [&] {
      Proxy::invoke(
          addBagCapacity{.amount = amount},
          {.onSuccess = owned([&, amount] { ends += "done " + std::to_string(amount) + " "; }),
           .onFailed = owned([&](int code, const std::string&) { ends += std::to_string(code) + " "; })});
    });
  run(2);
  EXPECT_EQ(enlarged, std::vector{1});
  EXPECT_EQ(ends, "20004 done 1 ") << "an equal call shares the answer, another one has failed";
  server().transient<standin::Tampering>() = {};
}

TEST_F(Net, OfAlternativesOnlyTheFirstIsPaid) {
  using Protos::ClientHungUpSpeedUp, Protos::ClientKeSkillUpLevel;
  connect();
  server().ignore<ClientHungUpSpeedUp>();
  server().ignore<ClientKeSkillUpLevel>();
  EXPECT_EQ(sentByTap(ClientHungUpSpeedUp{.id = 1}) + sentByTap(ClientHungUpSpeedUp{.id = 2}), 1U);
  EXPECT_EQ(sentByTap(ClientKeSkillUpLevel{.id = 1, .skillId = 1}), 1U);
  EXPECT_EQ(sentByTap(ClientKeSkillUpLevel{.id = 1, .skillId = 2}), 0U) << "it would replace the first";
  EXPECT_EQ(sentByTap(ClientKeSkillUpLevel{.id = 2, .skillId = 2}), 1U);
}

TEST_F(Net, EachChangeOfASettingIsSent) {
  connect();
  server().ignore<Protos::ClientTakeOnEquip>();
  server().ignore<Protos::ClientTakeOffEquip>();
  const Protos::ClientTakeOnEquip on{.guid = 1};
  const Protos::ClientTakeOffEquip off{.guid = 1};
  EXPECT_EQ(sentByTap(on) + sentByTap(off) + sentByTap(on), 3U);
  EXPECT_EQ(sentByTap(on), 0U);
}

TEST_F(Net, HoweverSlowTheLineImpatienceBuysOnce) {
  using Protos::ClientReqBuyItem;
  connect();
  int bought = 0;
  server().replace([&](standin::Connection& client, const ClientReqBuyItem&) {
    ++bought;
    client.send(Protos::ServerRepBuyItem{});
  });
  server().transient<standin::Tampering>().delayOf = [](pv::RecordRef message) {
    return message.get<Protos::ServerRemotePush>() ? 0 : 8;
  };
  for (int second = 0; second < 7; ++second) {
    byTap(*this, [&] { PimNetEngine::sendProto(ClientReqBuyItem{.shopId = 1}); });
    server().push(pushOf({}));  // about something else
    run(0.6);
  }
  EXPECT_EQ(bought, 1);
  run(2);
  byTap(*this, [&] { PimNetEngine::sendProto(ClientReqBuyItem{.shopId = 1}); });
  EXPECT_EQ(bought, 2) << "the first has been answered";
  server().transient<standin::Tampering>() = {};
}

TEST_F(Net, ACallThatHasTimedOutIsNotPaidAgainWhileItIsUnderWay) {
  using addBagCapacity = Proto::Game::IBagProxy::addBagCapacity;
  connect();
  int paid = 0;
  server().replace([&](standin::Connection&, const addBagCapacity&) { ++paid; });
  server().transient<standin::Tampering>().delayOf = [](pv::RecordRef) { return 12; };
  std::string ends;
  const auto enlarge = [&] {
    byTap(*this, [&] {
      Proxy::invoke(
          addBagCapacity{.amount = 1},
          {.onFailed = owned([&](int code, const std::string&) { ends += std::to_string(code) + " "; })});
    });
    run(0.1);
  };
  enlarge();
  run(10);
  enlarge();
  EXPECT_EQ(ends, "20003 20004 ");
  EXPECT_EQ(paid, 1);
  run(12);
  enlarge();
  EXPECT_EQ(paid, 2) << "the server has dealt with the first";
  server().transient<standin::Tampering>() = {};
}

TEST_F(Net, OneListenersErrorHoldsUpNobody) {
  connect();
  then = [] { throw pv::Error("the first one fails"); };
  server().push(at(1));
  server().push(at(2));
  run(0.1);
  EXPECT_EQ(told, "ready 1 2 ");
  expectedErrors = {"the first one fails", "the first one fails"};
}

TEST_F(Net, RemoteCallsAndPushesGoTheSameWay) {
  connect();
  server().replace([](standin::Connection&, const openCopyBox&) -> openCopyBox::Results {
    standin::refuse("not yet", 38072);
  });
  int refused = 0;
  Proxy::invoke(openCopyBox{.uid = "box"},
                {.onFailed = owned([&](int code, const std::string&) { refused = code; })});
  run(0.1);
  EXPECT_EQ(refused, 38072);

  listen(Proto::Command::EPublicCommand::ECmdPublicErrorMsg, &Net::onError);
  server().push(pushOf({.code = 1, .message = "full"}));
  run(0.1);
  EXPECT_EQ(told, "ready ") << "it waits for the game";
  FlowManager::enterGameScene();
  EXPECT_EQ(told, "ready full ");
}

TEST_F(Net, ARealConnectionDoesTheSame) {
  standin::GameServer real({});
  PimNetEngine::connect("127.0.0.1", real.port());
  for (int i = 0; i < 5000 && told.empty(); ++i) {
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
    step(0);
  }
  real.push(at(1));
  for (int i = 0; i < 5000 && !told.ends_with("1 "); ++i) {
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
    step(0);
  }
  EXPECT_EQ(told, "ready 1 ");
}

TEST_F(Net, AHeartbeatComesEachMinute) {
  connect();
  PimNetEngine::sendProto(Protos::ClientLoginAuth{});  // the server closes silent connections
  told.clear();
  run(59.5);
  EXPECT_EQ(told, "");
  run(61);
  EXPECT_EQ(told, "beat beat ");
}

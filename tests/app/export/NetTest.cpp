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

using Proto::Game::IBagProxy;
using Protos::ServerSendServerTime;
using openCopyBox = IBagProxy::openCopyBox;
using addBagCapacity = IBagProxy::addBagCapacity;

namespace {

// The time serves as a mark that tells one message from another in `told`.
ServerSendServerTime at(std::uint32_t time) { return {.current_time = time}; }

// A client that writes down what reaches it. Each listener adds one word to `told`, so comparing
// that text checks which events came, how often and in what order. The constructor listens before
// anything connects, so that not even the first event is missed.
struct Net : GameTest, Listener {
  std::string told;
  // Runs inside the listener after the message is noted, so a test can make the listener slow or
  // let it throw.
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
  void answerAfter(double seconds) {
    server().transient<standin::Tampering>().delayOf = [=](pv::RecordRef) { return seconds; };
  }
  // Writes "done" on success and the code on failure. In the tests below 20003 is an order that
  // got no answer in time, and 20004 one held back because its like is still under way.
  void enlargeBag() {
    Proxy::invoke(
        addBagCapacity{.amount = 1},
        {.onSuccess = owned([this] { told += "done "; }),
         .onFailed = owned([this](int code, const std::string&) { told += std::to_string(code) + " "; })});
  }
  /// How often a tap really sends the request.
  template <class Request>
  std::size_t sentByTap(const Request& request) {
    // Counts from nothing, so that requests of earlier taps are not included.
    server().received.clear();
    byTap(*this, [&] { PimNetEngine::sendProto(request); });
    return server().received.all<Request>().size();
  }
};

// Packs a message by hand, for a server that is a bare Link and knows only bytes.
std::string frame(const ServerSendServerTime& message) {
  pv::NetPacket packet(message.KEY.system, message.KEY.id);
  pv::Record::write(packet, message);
  return pv::Frames::write(packet);
}

// A push is a message within a message: the UID, then the fields, then a closing byte, all carried
// as the bytes of one ServerRemotePush.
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
  // One step is enough for the question to arrive; the answer is looked for only after the run
  // below.
  EXPECT_EQ(server().last<Protos::ClientGetServerTime>(), Protos::ClientGetServerTime{});
  run(0.1);
  EXPECT_EQ(told, "ready " + std::to_string(standin::shortTime()) + " ");
}

TEST_F(Net, ALostLineIsToldOnceAndOneThatWeCloseNotAtAll) {
  connect();
  server().push(at(1));
  // The message sent just before the line breaks must still be heard, and before the failure.
  server().drop();
  run(0.1);
  EXPECT_EQ(told, "ready 1 failed ");
  connect();
  server().push(at(2));
  // Connects again while message 2 is still on its way. It belongs to the old line and must
  // vanish, and the replaced line must not report a failure either.
  PimNetEngine::connect(given.LOGIN_IP, given.LOGIN_PORT);
  run(0.1);
  server().push(at(3));
  run(0.1);
  EXPECT_EQ(told, "ready 1 failed ready ready 3 ") << "nothing of an old connection reaches the next";
  PimNetEngine::close();
  run(0.1);
  EXPECT_FALSE(server().hasClient());
  told.clear();
  // Nobody listens on this port, so the attempt itself must end in the one failure.
  PimNetEngine::connect(given.LOGIN_IP, 9999);
  run(0.1);
  settle();
  EXPECT_EQ(told, "failed ");
}

TEST_F(Net, WhatComesBeforeTheGreetingIsHeardFirst) {
  // Declared before the server, whose callback writes to it, so it is destroyed after it.
  std::unique_ptr<pv::Link> guest;
  pv::LinkServer hasty(9100, true, [&](std::unique_ptr<pv::Link> link) { guest = std::move(link); });
  PimNetEngine::connect("127.0.0.1", 9100);
  run(0.1);
  // Sent before the greeting, these two are kept back but not lost.
  guest->send(frame(at(1)) + frame(at(2)));
  run(0.1);
  EXPECT_EQ(told, "");

  // Each message now uses up a frame's time, so they are heard one to a frame. The "ready" falls
  // between the first and the second, but the messages keep the order in which they were sent.
  then = [] { pv::Clock::advance(0.03); };  // so slow that a frame has time for one
  pv::NetPacket greeting(0, 0);
  greeting.writeUInt(1);
  guest->send(pv::Frames::write(greeting) + frame(at(3)));
  run(0.1);
  EXPECT_EQ(told, "1 ready 2 3 ");
}

// Two orders from one tap both go out and then wait together. While they do, another tap's item is
// not sent and its bag order fails with 20004. The item gets no answer of its own; the answer to
// the order sent after it is what frees both.
TEST_F(Net, TheOrdersOfOneTapWaitTogetherAndThoseOfOthersAreNotSent) {
  using Protos::ClientUseItem;
  connect();
  server().ignore<ClientUseItem>();
  server().replace([](standin::Connection&, const addBagCapacity&) {});
  answerAfter(1);
  byTap(*this, [&] {
    PimNetEngine::sendProto(ClientUseItem{.guid = 1});
    enlargeBag();
  });
  EXPECT_EQ(sentByTap(ClientUseItem{.guid = 2}), 0U);
  byTap(*this, [&] { enlargeBag(); });
  EXPECT_EQ(told, "ready 20004 ");
  run(0.3);
  EXPECT_EQ(told, "ready 20004 done ");
  EXPECT_EQ(sentByTap(ClientUseItem{.guid = 2}), 1U) << "the server has dealt with the first";
}

TEST_F(Net, AnOrderThatHasTimedOutIsNotPaidAgainWhileItIsUnderWay) {
  connect();
  int paid = 0;
  server().replace([&](standin::Connection&, const addBagCapacity&) { ++paid; });
  // Longer than the client waits. The first order fails with 20003 after ten seconds, but its
  // answer is still due after twelve. The second order falls into that gap and must be refused
  // with 20004, or the player would pay twice. Two seconds later the answer is in, and the third
  // order is carried out.
  answerAfter(12);
  const auto order = [&] {
    byTap(*this, [&] { enlargeBag(); });
    run(0.1);
  };
  order();
  run(10);
  order();
  EXPECT_EQ(told, "ready 20003 20004 ");
  EXPECT_EQ(paid, 1);
  run(2);
  order();
  EXPECT_EQ(paid, 2);
}

TEST_F(Net, ALineOnWhichTheTimeIsNotToldAnyMoreIsLost) {
  connect();
  PimNetEngine::whenDealtWith([] {});
  run(0.1);
  // From here on the question for the time stays unanswered, though the line itself is open. The
  // client bears it through the run of 29 seconds and gives the line up within the next three.
  server().ignore<Protos::ClientGetServerTime>();
  byTap(*this, [] { PimNetEngine::sendProto(Protos::ClientUseItem{.guid = 1}); });
  run(29);
  EXPECT_EQ(told, "ready ");
  run(3);
  EXPECT_EQ(told, "ready failed ");
}

TEST_F(Net, EachChangeOfASettingIsSent) {
  connect();
  server().ignore<Protos::ClientTakeOnEquip>();
  server().ignore<Protos::ClientTakeOffEquip>();
  answerAfter(5);
  const Protos::ClientTakeOnEquip on{.guid = 1};
  const Protos::ClientTakeOffEquip off{.guid = 1};
  // On, off and on again are three different wishes, and each must go out although no answer has
  // come yet. Only a repetition of the last one, with nothing in between, is held back.
  EXPECT_EQ(sentByTap(on) + sentByTap(off) + sentByTap(on), 3U);
  EXPECT_EQ(sentByTap(on), 0U);
}

TEST_F(Net, OneListenersErrorHoldsUpNobody) {
  connect();
  // Throws on both messages, after each has been noted. The second must arrive all the same, and
  // the error is expected twice.
  then = [] { throw pv::Error("the first one fails"); };
  server().push(at(1));
  server().push(at(2));
  run(0.1);
  EXPECT_EQ(told, "ready 1 2 ");
  expectedErrors = {"the first one fails", "the first one fails"};
}

TEST_F(Net, RemoteCallsAndPushesGoTheSameWay) {
  connect();
  // The refusal's code must come back through onFailed as it left the server.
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
  // The push was held until now and is delivered inside this call, without another frame.
  FlowManager::enterGameScene();
  EXPECT_EQ(told, "ready full ");
}

TEST_F(Net, ARealConnectionDoesTheSame) {
  standin::GameServer real({});
  PimNetEngine::connect("127.0.0.1", real.port());
  // Real sockets need real time, so this sleeps between steps that add no game time. The limit of
  // 5000 rounds makes a failure end the test and not hang it.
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
  told.clear();
  run(59.5);
  EXPECT_EQ(told, "");
  // Brings the total to 120.5 seconds, just past the second minute.
  run(61);
  EXPECT_EQ(told, "beat beat ");
}

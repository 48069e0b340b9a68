/*
 * Tests remote calls and pushes from the proxy down to the bytes and back, with no network. The
 * fixture installs a carrier whose sender files calls in `calls`; a test then plays the server by
 * handing the carrier an answer, a refusal, a lost connection or a push, and looks at what the
 * callbacks heard. Pushes go on through the message manager, which holds them until it is told to
 * start. The tests without the fixture check how enums, lists and records are written, read and
 * shown as text.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "ByTap.h"
#include "RMIEngine/MessageManager.h"
#include "RMIEngine/RMIInfo.h"
#include "RMIEngine/RemoteCarrier.h"
#include "app/gamebase/mvc/Listener.h"
#include "app/gamebase/mvc/Proxy.h"
#include "app/managers/MessageHandler.h"
#include "engine/core/Clock.h"
#include "engine/net/CPimCdeOutgoing.h"
#include "engine/net/CPimCdeSerializestream.h"
#include "engine/net/RecordType.h"
#include "schema/remote/arena.h"
#include "schema/remote/bag.h"
#include "schema/remote/command.h"
#include "schema/remote/friendblesspublic.h"
#include "schema/remote/gamedef.h"
#include "schema/remote/gamemsgex.h"
#include "schema/remote/logingame.h"
#include "schema/remote/player.h"
#include "schema/remote/publicrecords.h"

using namespace pv;
using namespace Proto::Public;
using namespace Proto::Game;
using namespace Proto::Command;

namespace {

// These are the bytes of the fields alone: the uid of the type is not among them, so `push` writes
// it in front.
std::string bytesOf(RecordRef record) {
  CPimCdeSerializestream stream;
  Record::write(stream, record);
  return stream.bytes().data();
}

/// The far end of the wire: keeps the calls that reach it and answers by hand.
struct RemoteTest : testing::Test, pv::Owner {
  Headless app;
  std::vector<Protos::ClientRemoteCall> calls;
  bool connected = true;

  RemoteTest() {
    const auto send = [this](RecordRef message) {
      if (connected) calls.push_back(*message.get<Protos::ClientRemoteCall>());
      return connected;
    };
    RemoteCalls::install(std::make_unique<RemoteCarrier>(send, [](const std::function<void()>&) {}));
  }
  // Lays a push out as the uid of its type, its fields, and `end`. A single zero there means that
  // no extension follows; a 1 stands before the bytes of one.
  void push(int command, RecordRef message, const std::string& end = std::string(1, '\0')) {
    CPimCdeSerializestream frame;
    frame.writeInt(message.type().uid);
    RemoteCarrier::onPush(
        {static_cast<std::uint32_t>(command), {frame.bytes().data() + bytesOf(message) + end}});
  }
};

}  // namespace

TEST_F(RemoteTest, ACallTravelsAndItsResultsComeBack) {
  std::map<int, int> opened;
  Proxy::invoke(IBagProxy::openCopyBox{.uid = "box", .open = false},
                {.onSuccess = owned(
                     [&](const IBagProxy::openCopyBox::Results& results) { opened = results.outOpenDict; })});
  ASSERT_EQ(calls.size(), 1u);
  EXPECT_EQ(calls[0].operation, 30312u);
  // Four bytes for the length 3, the three letters, and one byte for the false of `open`. The size
  // is given because the literal holds zeros.
  EXPECT_EQ(calls[0].arguments.bytes, std::string("\3\0\0\0box\0", 8));
  EXPECT_STREQ(RMIInfo::find(30312)->name, "openCopyBox");
  EXPECT_STREQ(RMIInfo::find(1111)->interface, "Iteam");
  EXPECT_FALSE(RMIInfo::find(4));

  RemoteCarrier::onAnswer(
      {calls[0].callId, {bytesOf(IBagProxy::openCopyBox::Results{.outOpenDict = {{30310006, 2}}})}});
  EXPECT_EQ(opened, (std::map<int, int>{{30310006, 2}}));
}

// Ends each call in another way. `expect` wants exactly one entry in `ends`, then clears it for
// the next call.
TEST_F(RemoteTest, EveryCallHasExactlyOneEnd) {
  using Call = IBagProxy::openCopyBox;
  std::vector<std::string> ends;
  const auto call = [&] {
    Proxy::invoke(
        Call{.uid = "box"},
        {.onSuccess = owned([&](const Call::Results&) { ends.push_back("done"); }),
         .onFailed = owned([&](int code, const std::string&) { ends.push_back(std::to_string(code)); }),
         .isSilent = true});  // there is no screen
  };
  const auto expect = [&](const std::string& end) {
    EXPECT_EQ(ends, std::vector{end});
    ends.clear();
  };
  call();
  RemoteCarrier::onRefusal({calls[0].callId, 38072, "not yet"});
  // Four zero bytes would do as an empty dictionary, so `ends` would gain a "done" if the refusal
  // had not already closed the call.
  RemoteCarrier::onAnswer({calls[0].callId, {std::string(4, '\0')}});  // too late
  expect("38072");

  call();
  // The dictionary begins with a count of four bytes, and one byte is too few for it.
  RemoteCarrier::onAnswer({calls.back().callId, {"\1"}});  // cut off
  expect(std::to_string(CPimCdeOutgoing::BAD_ANSWER));

  call();
  // Brackets the time limit: nothing has happened after 9.9 seconds, and by 10.1 the call has
  // ended with 20003.
  app.run(9.9);
  EXPECT_TRUE(ends.empty());
  app.run(0.2);
  expect("20003");

  call();
  RemoteCarrier::onDisconnected();
  expect(std::to_string(CPimCdeOutgoing::NO_CONNECTION));

  // Now the sender itself turns the call down. The failure still waits for the next frame, so the
  // callback does not run before `invoke` has returned.
  connected = false;
  call();
  EXPECT_TRUE(ends.empty()) << "never inside the call";
  app.step();
  expect(std::to_string(CPimCdeOutgoing::NO_CONNECTION));
}

// A tap's question is compared with the last call only. `b` repeats the pending `a`, so nothing is
// sent and its callbacks replace those of `a`. `c` has another uid and is sent. `d` equals `b`,
// but `c` lies between, so it is sent too. The three calls are refused in order: b, c, d.
TEST_F(RemoteTest, ATapDoesNotRepeatAPendingQuestionAndItsCallbacksGetTheAnswer) {
  std::string heard;
  const auto call = [&](const std::string& uid, const std::string& asker) {
    Proxy::invoke(IBagProxy::move{.uid = uid},
                  {.onFailed = owned([&heard, asker](int, const std::string&) { heard += asker + " "; }),
                   .isSilent = true});
  };
  const auto refuseAll = [&] {
    for (const auto& each : std::exchange(calls, {})) RemoteCarrier::onRefusal({each.callId, 1, "no"});
    return std::exchange(heard, "");
  };
  byTap(app, [&] { call("box", "a"); });
  byTap(app, [&] { call("box", "b"); });
  EXPECT_EQ(calls.size(), 1U);
  byTap(app, [&] { call("chest", "c"); });
  byTap(app, [&] { call("box", "d"); });
  EXPECT_EQ(refuseAll(), "b c d ") << "the last one counts";
  // `e` and `f` come from one and the same tap, so both are sent; `g` comes from no tap, and is
  // sent as well.
  byTap(app, [&] {
    call("box", "e");
    call("box", "f");
  });
  call("box", "g");
  EXPECT_EQ(refuseAll(), "e f g ") << "two parts of a screen may ask the same";
}

// Pushes 1 and 2 wait at first. The handler stops the drain at 1, so 2 stays, 3 lines up behind
// it, and a frame moves neither. The second start delivers both at once.
TEST_F(RemoteTest, AHandlerMayStopTheDrain) {
  std::vector<int> heard;
  MQ::MessageManager::setOnMessageCallback([&](int command, const AnyRecord&) {
    heard.push_back(command);
    if (command == 1) MQ::MessageManager::stopReceiveCommand();
  });
  push(1, SIntType{});
  push(2, SIntType{});
  MQ::MessageManager::startReceiveCommand();
  push(3, SIntType{});
  app.step();
  EXPECT_EQ(heard, std::vector{1});
  MQ::MessageManager::startReceiveCommand();
  EXPECT_EQ(heard, (std::vector{1, 2, 3}));
}

TEST_F(RemoteTest, HeldPushesAreLimited) {
  int heard = 0;
  MQ::MessageManager::setOnMessageCallback([&](int, const AnyRecord&) { ++heard; });
  // Four more than the queue holds, so four are lost.
  for (int i = 0; i < 4100; ++i) push(1, SIntType{});
  MQ::MessageManager::startReceiveCommand();
  EXPECT_EQ(heard, 4096);
}

TEST_F(RemoteTest, PushesWaitUntilTheGameCanTakeThem) {
  std::vector<std::string> heard;
  MQ::MessageManager::setOnMessageCallback([&](int command, const AnyRecord& message) {
    const auto* extension = MQ::MessageManager::extension();
    heard.push_back(std::to_string(command) + " " + (message ? Record::text(*message) : "unknown") +
                    (extension ? " " + std::to_string(extension->ex1) : ""));
    if (command == 20041) Clock::advance(0.05);  // a slow one ends the frame's share
  });
  push(20020, SErrorMsg{.code = 7, .message = "full"});
  push(20041, SLoginInfoShow{}, std::string("\1\x2A\0\0\0\0\0\0\0", 9));
  // This uid belongs to no known type. The push still keeps its place in the queue, and the
  // handler gets an empty record.
  RemoteCarrier::onPush({12501, {std::string(4, '\xFF')}});
  EXPECT_TRUE(heard.empty());
  // This command does not wait: it overtakes the three that are held, before receiving has
  // started.
  push(static_cast<int>(ECmdCoreCommand::ECmdCoreKillUser), SIntType{});
  EXPECT_EQ(heard, std::vector<std::string>{"11021 SIntType{}"});

  heard.clear();
  MQ::MessageManager::startReceiveCommand();
  // The handler of 20041 lets 0.05 seconds pass, so 12501 stays for the next frame. The 42 comes
  // from the extension, which counts for its own push only: the later ones show none.
  EXPECT_EQ(heard, (std::vector<std::string>{"20020 SErrorMsg{.code = 7, .message = \"full\"}",
                                             "20041 SLoginInfoShow{} 42"}));
  push(20020, SErrorMsg{.code = 8});  // goes behind those that wait
  app.step();
  ASSERT_EQ(heard.size(), 4u);
  EXPECT_EQ(heard[2], "12501 unknown");
  EXPECT_EQ(heard[3], "20020 SErrorMsg{.code = 8}");
  // With nothing left waiting, a push is delivered at once, without a frame between.
  push(20020, SErrorMsg{.code = 9});
  EXPECT_EQ(heard.size(), 5u);
}

TEST_F(RemoteTest, APushedRecordReachesThoseWhoListenForIt) {
  // A handler with a parameter hears only records of that type; one without hears the command
  // whatever it carries.
  struct Ear : Listener {
    int code = 0, calls = 0;
    void onError(const SErrorMsg& error) {
      code = error.code;
      ++calls;
    }
    void onAny() { ++calls; }
  } ear;
  ear.listen(EPublicCommand::ECmdPublicErrorMsg, &Ear::onError);
  ear.listen(EGateCommand::ECmdGateAttachItemMailNum, &Ear::onAny);
  MQ::MessageManager::setOnMessageCallback(MessageHandler::onMessage);
  MQ::MessageManager::startReceiveCommand();

  push(20020, SErrorMsg{.code = 7});
  EXPECT_EQ(ear.code, 7);
  push(20020, SLoginInfoShow{});  // not what this command carries
  push(12501, SErrorMsg{});
  EXPECT_EQ(ear.calls, 2);
  EventDispatcher::dispatchEvent(EPublicCommand::ECmdPublicErrorMsg, SErrorMsg{.code = 8});
  EXPECT_EQ(ear.code, 8);
  ear.unlisten(EPublicCommand::ECmdPublicErrorMsg, &Ear::onError);
  push(20020, SErrorMsg{.code = 9});
  EXPECT_EQ(ear.code, 8);
}

TEST(Remote, EnumsKeepToTheirMembers) {
  // As wide as the largest member needs.
  EXPECT_EQ(sizeof(ECmdBroadCast), 1u);  // 39
  // 129 no longer fits a signed byte, which ends at 127, just as 32,768 is one past a signed
  // short.
  EXPECT_EQ(sizeof(ECopyCode), 2u);      // 129
  EXPECT_EQ(sizeof(EShowArea), 4u);      // 32,768

  SArenaMatch match;
  EXPECT_EQ(match.mode, EArenaMode::EArenaOneVsMulti) << "the first member, which is not 0";
  EXPECT_EQ(Record::valueOf<EArenaMode>("EArenaOneVsOne"), EArenaMode::EArenaOneVsOne);
  EXPECT_THROW(Record::valueOf<EArenaMode>("EArenaOneVsTwo"), Error);

  const std::string refused = "CDL Error! The enum:nil, 12 is not in this enum table!";
  // An enum is checked both ways: 12 is no member, so it can be neither written nor read. In the
  // bytes below it is the 0C.
  match.mode = static_cast<EArenaMode>(12);
  EXPECT_THAT([&] { bytesOf(match); }, testing::ThrowsMessage<Error>(refused));
  CPimCdeSerializestream stream(std::string("\1\0\0\0\x0C\0\0\0\0", 9));
  EXPECT_THAT([&] { Record::read<SArenaMatch>(stream); }, testing::ThrowsMessage<Error>(refused));
}

TEST(Remote, OnlyRunsOfPlainElementsSwitchTheBitMark) {
  struct Watched : CPimCdeSerializestream {
    std::string heard;
    // Notes each switch with the number of bytes written so far. For {1, 2} the mark goes off at
    // 4, behind the count, and on at 12, behind two ints of four bytes. An empty list, a
    // dictionary and a list of records leave it alone.
    void setUseBitMark(bool on) override {
      heard += (on ? "on " : "off ") + std::to_string(bytes().data().size()) + " ";
    }
  };
  const auto heard = [](RecordRef record) {
    Watched stream;
    Record::write(stream, record);
    return stream.heard;
  };
  EXPECT_EQ(heard(SSeqInt{.intSeq = {1, 2}}), "off 4 on 12 ");
  EXPECT_EQ(heard(SSeqBool{.boolSeq = {true}}), "off 4 on 5 ");
  EXPECT_EQ(heard(SSeqInt{}), "");
  EXPECT_EQ(heard(SDictIntInt{.intIntDict = {{1, 2}}}), "");
  EXPECT_EQ(heard(SFightTo{.entityIds = {{.id = 1}}}), "");
}

TEST(Remote, RecordsKeepAndSendWhatTheyShould) {
  EXPECT_TRUE(SPublicMiniPlayer{}.isFollow) << "truth values start true";
  EXPECT_FALSE(SPublicMiniPlayer{}.hook);
  EXPECT_EQ(SRaceSkillDrop{}.updateType, 1);
  // `updateType` is set to 2, yet the eight bytes hold only a zero and the 7: the record keeps
  // this field without sending it.
  EXPECT_EQ(bytesOf(SRaceSkillDrop{.itemCode = 7, .updateType = 2}), std::string("\0\0\0\0\7\0\0\0", 8));
  EXPECT_EQ(Record::text(SSessionKey{.id = 1, .key = "open sesame"}), "SSessionKey{.id = 1, .key = ***}");
  EXPECT_EQ(Record::text(SPublicMiniPlayer{.latitude = 1, .longitude = 2, .location = "渡口"}),
            "SPublicMiniPlayer{.latitude = ***, .longitude = ***, .location = ***}");
  EXPECT_THAT(Record::text(SOneKeyMakeFriendsInfo{.latitude = 1, .longitude = 2, .location = "渡口"}),
              testing::HasSubstr(".latitude = ***, .longitude = ***, .location = ***"));
  for (const std::string& text : {Record::text(ILoginGameProxy::loginGame{.macAddress = "00:11"}),
                                  Record::text(IPlayerProxy::setLockStatus{.macAddress = "00:11"})})
    EXPECT_THAT(text, testing::HasSubstr(".macAddress = ***"));

  // A record is a key by its fields, and a later entry takes the place of an earlier one.
  MapSCopyGroupInfo groups;
  groups[{.type = 2, .id = 1}];
  groups[{.type = 2, .id = 1}];
  EXPECT_EQ(groups.size(), 1u);
  // A count of 2, then 1 with 5 and 1 with 6: the 6 stays.
  CPimCdeSerializestream twice(
      std::string("\2\0\0\0"
                  "\1\0\0\0\5\0\0\0"
                  "\1\0\0\0\6\0\0\0",
                  20));
  EXPECT_EQ(Record::read<SDictIntInt>(twice), (SDictIntInt{.intIntDict = {{1, 6}}}));

  // The count has all its bits set, but a single number follows.
  CPimCdeSerializestream boastful(std::string("\xFF\xFF\xFF\xFF\1\0\0\0", 8));
  EXPECT_THROW(Record::read<SSeqInt>(boastful), Error);

  const Raw items = toRaw(DictStrInt{{"sword", 1}});
  EXPECT_EQ(fromRaw<DictStrInt>(items), (DictStrInt{{"sword", 1}}));
}

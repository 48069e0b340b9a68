// Nothing of one role, account or connection reaches the next.
#include <gmock/gmock.h>

#include "LoginTest.h"
#include "Tampering.h"
#include "app/gamebase/mvc/Proxy.h"
#include "app/gamebase/pvui/basic/Waiting.h"
#include "app/managers/FlowManager.h"
#include "app/managers/LayerManager.h"
#include "app/managers/MsgManager.h"
#include "app/managers/ToolTipManager.h"
#include "app/modules/Login/LoginEvents.h"
#include "app/modules/Public/Cache/ServerTimeCache.h"
#include "engine/core/Clock.h"
#include "engine/net/CPimCdeOutgoing.h"
#include "engine/net/CPimCdeSerializestream.h"
#include "engine/net/RecordType.h"
#include "schema/binary/default.h"
#include "schema/binary/login.h"
#include "schema/binary/remotecall.h"
#include "schema/remote/bag.h"
#include "schema/remote/command.h"
#include "schema/remote/gamedef.h"
#include "schema/remote/publicrecords.h"

using namespace Protos;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// The constructor starts the client and lets it settle, so each test begins before any login and
// chooses its own account and moment to cut the line.
struct Session : Login {
  Session() {
    start();
    wait();
  }
  // An ASSERT that fails in here leaves only this helper; the calling test runs on, marked as
  // failed.
  void play() {
    logIn("demo");
    tap("btn_state_game");
    wait();
    ASSERT_TRUE(has("king"));
  }
  /// The client shows the text as a tip.
  void pushError(const std::string& text) {
    using Proto::Public::SErrorMsg;
    // The order matters: the uid of the type, then the record, then a zero byte. The finished
    // bytes travel inside a ServerRemotePush under the command for error messages.
    pv::CPimCdeSerializestream frame;
    frame.writeInt(SErrorMsg::TYPE.uid);
    pv::Record::write(frame, SErrorMsg{.message = text});
    frame.writeByte(0);
    server().push(
        ServerRemotePush{static_cast<std::uint32_t>(Proto::Command::EPublicCommand::ECmdPublicErrorMsg),
                         {frame.bytes().data()}});
    // Short, because callers count the tip while it still floats.
    wait(0.1);
  }
  // Counts every child of the message layer, whatever put it there.
  static std::size_t floatingTips() { return LayerManager::layers().messageLayer->getChildrenCount(); }
};

}  // namespace

TEST_F(Session, TheFormHasNoConnection) {
  play();
  FlowManager::backToLogin();
  wait();
  EXPECT_FALSE(server().hasClient());

  logIn("demo");
  tap("close");
  wait();
  EXPECT_FALSE(server().hasClient());
  EXPECT_FALSE(has("与江湖的联系中断了")) << "the client closed it itself";
}

// The first push comes while no role is in the game. It must be dropped with its connection, not
// kept for the next one. The second push shows that tips do appear, so the zero before it means
// something.
TEST_F(Session, AHeldPushEndsWithItsConnection) {
  logIn("fresh");
  pushError("for the other account");
  tap("close");
  wait();
  play();
  waitUntil([this] { return !has("scene_loading"); });
  EXPECT_EQ(floatingTips(), 0U);
  pushError("for this role");
  EXPECT_EQ(floatingTips(), 1U);
}

// A call without an answer can end in two ways: the role leaves, which gives 20001, or the
// patience runs out, which gives 20003.
TEST_F(Session, RemoteCallsEndWithTheirRole) {
  server().ignore<ClientRemoteCall>();  // never answers
  std::vector<std::string> ends;
  // Declared after ends and therefore destroyed first: the callbacks owned here write to ends by
  // reference.
  pv::Owner owner;
  const auto call = [&](const std::string& role) {
    Proxy::invoke(Proto::Game::IBagProxy::openCopyBox{.uid = role},
                  {.onFailed = owner.owned([&ends, role](int code, const std::string&) {
                    ends.push_back(role + " " + std::to_string(code));
                  })});
    wait(0.1);
  };
  play();
  call("A");
  FlowManager::backToLogin();
  wait();
  EXPECT_THAT(ends, ElementsAre("A 20001"));
  EXPECT_EQ(floatingTips(), 0U);
  play();
  call("B");
  run(pv::CPimCdeOutgoing::PATIENCE);
  // The list is compared as a whole, so a second ending for A would fail here too.
  EXPECT_THAT(ends, ElementsAre("A 20001", "B 20003"));
}

TEST_F(Session, ALostLineEndsTheWaiting) {
  play();
  // Nobody hides this waiting view, so only the loss of the line can take it away.
  PVUI::showWaiting(1, "请稍候");
  server().drop();
  wait();
  tap("快速重连");
  wait();
  EXPECT_TRUE(has("king"));
  EXPECT_FALSE(has("请稍候"));
}

TEST_F(Session, QueuedTipsAreLimitedAndStayInTheGame) {
  play();
  const auto flood = [] {
    for (int i = 0; i < 1000; ++i) MsgManager::showRollTipsMsg("tip " + std::to_string(i));
  };
  flood();
  // A thousand tips in 35 seconds would leave 0.035 seconds for each. The layer is empty by now
  // because the queue keeps only some of them.
  run(35);
  EXPECT_EQ(floatingTips(), 0U);

  // This time the role leaves while tips are still queued. The tip at the form then shows that the
  // layer still works there.
  flood();
  FlowManager::backToLogin();
  run(0.1);
  EXPECT_EQ(floatingTips(), 0U);
  MsgManager::showRollTipsMsg("at the form");
  EXPECT_EQ(floatingTips(), 1U);
}

TEST_F(Session, ALateReplyOfTheBackEndLeavesTheAccountAlone) {
  play();
  backEnd.answer("login_info", [](const BackEnd::Question&) { return "1,:stranger,:135790"; });
  EventDispatcher::dispatchEvent(EventType::LOGIN_HTTP_UPDATE_LOGIN_INFO);  // follows each entrance reply
  wait();
  // The reconnect makes the client send ClientLoginAuth again, which reveals the account name that
  // it holds after the late reply.
  server().drop();
  wait();
  tap("快速重连");
  wait();
  EXPECT_EQ(server().last<ClientLoginAuth>().accountName, "demo");
  EXPECT_FALSE(has("LinkBackLayer"));
}

TEST_F(Session, NoToolTipOfARewardCoversTheWayBack) {
  play();
  // The tip hangs in the loading layer, so the cut line has to clear that layer as well.
  ToolTipManager::show({.data = std::string("赤砂石"),
                        .rect = find("btn_bag")->screenRect(),
                        .father = LayerManager::layers().loadingLayer});
  ASSERT_TRUE(has("赤砂石"));
  server().drop();
  wait();
  EXPECT_FALSE(has("赤砂石"));
  tap("返回登录");
}

TEST_F(Session, AnswersThatNobodyAskedForAreIgnored) {
  const auto pushAll = [this](std::vector<pv::AnyRecord> messages) {
    // Emptied first, so that whatever is found after the pushes was sent because of them.
    server().received.clear();
    for (const auto& message : messages) server().push(*message);
    wait();
    EXPECT_THAT(server().received, IsEmpty());
    EXPECT_FALSE(has("yesBtn"));
  };
  const std::vector<pv::AnyRecord> answers = {ServerReqEnterGame{},
                                              ServerReqEnterGame{.result = 5},
                                              ServerLoginAuth{},
                                              ServerSelectActorList{.actorList = {{.actorId = 1}}},
                                              ServerCreateActor{.actorId = 1},
                                              ServerDeleteActor{}};
  logIn("demo");
  pushAll(answers);
  // Pushed only before the role has entered: with firstLogin set it could start the prologue over
  // the login.
  pushAll({ServerActorEnterScene{.sceneId = 1, .firstLogin = 1}});
  EXPECT_FALSE(has("colorLayer")) << "no prologue over the login";
  tap("btn_state_game");
  wait();
  pushAll(answers);
  EXPECT_TRUE(has("king"));
}

TEST_F(Session, AfterACutLineTheRoleSelectionLeadsToTheForm) {
  logIn("demo");
  auto& tampering = server().transient<standin::Tampering>();
  tampering.delayOf = [](pv::RecordRef) -> std::optional<double> { return std::nullopt; };
  tap("btn_state_game");
  server().drop();  // before the answer
  // Takes the tampering away again, so that the login in play() is answered as usual.
  tampering = {};
  wait(4);
  tap("btn_state_game");
  wait();
  EXPECT_TRUE(has("与江湖的联系中断了"));
  play();
}

TEST_F(Session, TheServersTimeIgnoresTheDevicesClock) {
  auto& clock = Cache::serverTimeCache();
  clock.startClock(1000);
  const auto begin = clock.getServerTime();
  // One jump goes ahead and one goes back, so a clock that follows the device would fail in either
  // direction.
  for (const char* time : {"2031-01-01 00:00:00", "2011-01-01 00:00:00"}) {
    pv::Clock::setByHand(time, "UTC");
    // Two runs of 2.01 seconds make 4.02, which counts as 4 whole seconds; the extra hundredth
    // keeps each run clear of the edge of a second.
    run(2.01);
  }
  EXPECT_EQ(clock.getServerTime(), begin + 4);
}

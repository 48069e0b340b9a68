/*
 * Plays a person at the client, from the login form over server and role into the world and back,
 * while a simulated back end and game server answer. Widgets are addressed by node name or by the
 * text they show. Results are read from the screen, from the last record of a kind that the server
 * received, or from the login cache. Settings and faults have to be in place before the step that
 * meets them, and time has to run before an answer is checked.
 */
#include "LoginTest.h"

#include "app/common/LeakDetection.h"
#include "app/managers/FlowManager.h"
#include "app/modules/Login/LoginCache.h"
#include "app/modules/Login/LoginEvents.h"
#include "engine/scene/Keyboard.h"
#include "schema/binary/default.h"
#include "schema/binary/login.h"

using LoginScreens = Login;

// The alias names the same fixture, but gives the drawn screens a suite name of their own by which
// they can be filtered.
TEST_F(LoginScreens, AreDrawn) {
  start();
  wait(2);
  shoot("login/form");
  typeInto("accout_TextField", "demo");
  typePassword("246810");
  tap("toServerBtn");
  wait();
  shoot("login/servers");
  tap("server_20");
  wait();
  logIn("demo");
  tap("role_hand_bg_2/btn_roleAdd");  // the first role would hear the prologue
  tap("btn_state_game");
  wait(3);  // the loading view
  shoot("login/world");
  join(demoRole());  // the longest reason
  wait();
  shoot("login/lost");
  // With the auth record left unanswered the reconnect cannot finish, so the waiting state is
  // still there one second later.
  server().ignore<Protos::ClientLoginAuth>();
  tap("快速重连");
  wait(1);
  shoot("login/reconnecting");
}

TEST_F(Login, ALostLineLeadsBackIntoTheGameOrToTheForm) {
  enterGame(demoRole());  // the account has another one
  EXPECT_TRUE(has("king"));
  server().drop();
  wait();
  tap("快速重连");
  wait();
  EXPECT_FALSE(has("LinkBackLayer"));
  EXPECT_TRUE(has("king"));
  EXPECT_TRUE(demoRole().isOnline());
  run(6);  // back in the game, nobody is thrown out
  EXPECT_TRUE(has("king"));
  server().drop();
  wait();
  tap("返回登录");
  wait();
  EXPECT_TRUE(has("loginBtn"));
  EXPECT_FALSE(has("LinkBackLayer"));
  EXPECT_FALSE(has("king"));
}

TEST_F(Login, WhoIsThrownOutLearnsWhyAndAPlainLossTellsNothing) {
  enterGame();
  join(role());
  wait();
  EXPECT_TRUE(has("与江湖的联系中断了\n      (账号已在别处登录)"));
  // The reconnect must also forget the reason; otherwise the plain drop below would repeat that
  // the account is used elsewhere.
  tap("快速重连");
  wait();
  server().drop();
  wait();
  EXPECT_TRUE(has("与江湖的联系中断了"));
}

TEST_F(Login, AfterAChangedPasswordALostLineLeadsToTheForm) {
  enterGame();
  server().accounts.setPassword(role().account, "changed");
  server().drop();
  wait();
  tap("快速重连");
  wait();
  EXPECT_TRUE(has("loginBtn"));
  EXPECT_TRUE(has("账号或密码不正确"));
}

TEST_F(Login, FromTheFormToTheRoles) {
  start();
  wait();
  tap("accout_TextField");
  type("lusheng");
  // Tab moves the focus from the account to the password field, so the next typing lands there
  // without a tap.
  pv::Keyboard::tab();
  type("secret");
  tap("toServerBtn");
  wait();
  tap("server_21");
  wait();
  EXPECT_EQ(find<pv::Node>("curServerName")->caption(), "21\u3000白石二区");
  tap("loginBtn");
  wait();
  // The server tapped as 21 goes out as serverId 20, while the caption and the cache keep 21; the
  // two numbers are not interchangeable.
  EXPECT_EQ(server().last<Protos::ClientLoginAuth>(),
            (Protos::ClientLoginAuth{.serverId = 20, .accountName = "lusheng", .accountPwd = "secret"}));
  // Needs no expectation around it: last throws pv::Error if no such record came, so the call
  // itself checks that the roles were asked for.
  server().last<Protos::ClientSelectActorList>();
  start();  // the next start knows the account and the server, but no password
  wait();
  EXPECT_EQ(find<pv::TextField>("accout_TextField")->getString(), "lusheng");
  EXPECT_EQ(find<pv::TextField>("passport_TextField")->getString(), "");
  EXPECT_EQ(Cache::loginCache().getCurSelectServerId(), 21);
  given.DEFAULT_PASSWORD = "for all";
  start();
  wait();
  logIn("lusheng");
  EXPECT_EQ(server().last<Protos::ClientLoginAuth>().accountPwd, "for all");
}

TEST_F(Login, ReturnAfterThePasswordLogsIn) {
  start();
  wait();
  typeInto("accout_TextField", "lusheng");
  tap("passport_TextField");
  type("secret\n");
  wait();
  EXPECT_EQ(server().last<Protos::ClientLoginAuth>().accountPwd, "secret");
}

TEST_F(Login, ABackEndThatWasAwayForAMomentIsAskedAgain) {
  backEnd.misbehave("entrance_list", {.times = 1, .status = 503});
  start();
  wait(5);  // the tip about that failure has gone
  EXPECT_FALSE(has("获取服务器信息失败，请检查网络"));
  // The single 503 was used up at the start. This attempt still lacks the entrance data and shows
  // the tip, but leads to a new request, so the second attempt gets in.
  logIn("demo");
  EXPECT_TRUE(has("获取服务器信息失败，请检查网络"));
  logIn("demo");
  EXPECT_TRUE(has("btn_state_game"));
}

TEST_F(Login, ASlowBackEndIsWaitedForVisibly) {
  start();
  wait();
  backEnd.misbehave("login_info", {.times = 1, .delay = 0.3});
  typeInto("accout_TextField", "demo");
  typePassword("246810");
  tap("loginBtn");
  step();
  EXPECT_TRUE(has("spinner"));
  wait();
  EXPECT_TRUE(has("btn_state_game"));
  EXPECT_FALSE(has("spinner"));
}

TEST_F(Login, EndlessListsOfServersAndNoticesAreCut) {
  std::string list = "[0";
  for (int i = 0; i < 100'000; ++i) list += ",{}";
  // The only notice with is_new stands behind 100,000 empty ones, so it can be in front only if
  // sorting comes before the cut to 30.
  setNotices(list + R"(,{"is_new": 1}])");
  list += "]";
  backEnd.answer("server_list",
                 [=](const BackEnd::Question&) { return R"({"ret": 1, "srvlist": )" + list + "}"; });
  start();
  wait();
  EXPECT_EQ(Cache::loginCache().getNoticeData().size(), 30u);
  EXPECT_EQ(Cache::loginCache().getNoticeData().front().is_new, 1)
      << "the first are kept, not those sent first";
  EventDispatcher::dispatchEvent(EventType::LOGIN_HTTP_SERVERLIST, {});
  settle();
  EXPECT_EQ(Cache::loginCache().getServerList().serverList.front().size(), 999u);
}

TEST_F(Login, ASceneWithoutAMapLeavesThePlayerInTheOldOne) {
  start();
  wait();
  logIn("demo");
  tap("btn_state_game");
  wait();
  server().push(Protos::ServerActorEnterScene{.sceneId = 404});
  wait();
  EXPECT_TRUE(has("king"));
  expectedErrors = {"SceneInfo error! sceneId:404"};
}

TEST_F(Login, AHundredEntriesAndReturnsLeaveNothingBehind) {
  start();
  wait();
  const auto playAndReturn = [&](int times) {
    for (int i = 0; i < times; ++i) {
      logIn("demo");
      tap("btn_state_game");
      wait(0.1);
      // Inside the lambda a failed ASSERT leaves only the lambda, which therefore has to return
      // void; the test itself goes on.
      ASSERT_TRUE(has("king"));
      FlowManager::backToLogin();
      wait(0.1);
      ASSERT_TRUE(has("loginBtn"));
    }
  };
  // Three rounds first let whatever is created once and kept come into being, so that the next
  // hundred must add nothing.
  playAndReturn(3);
  const auto before = snapShot();
  playAndReturn(100);
  EXPECT_EQ(snapShot(), before);
}

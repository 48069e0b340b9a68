/*
 * Plays the login from the form to the world with a back end and a game server run by the test.
 * The fixture points the client at the back end before any test calls start(). Its helpers then
 * fill in the form, wait for answers and enter with a role, and the tests check the screens, the
 * messages received and the login cache.
 */
#include "BackEnd.h"
#include "GameTest.h"
#include "app/gamebase/mvc/GameProxy.h"
#include "app/modules/Login/LoginCache.h"
#include "app/modules/Login/LoginProxy.h"
#include "engine/widgets/TextField.h"
#include "schema/binary/login.h"

namespace {

/// The whole client with its back end and its game server.
class Login : public GameTest {
 protected:
  Login() {
    given.ENTRY_URL = backEnd.address() + "base/entrance_list?";
    answer("http://127.0.0.1:" + std::to_string(backEnd.port()), nullptr);
  }

  /// Until the back end has answered and the screens have moved.
  void wait(double seconds = 0.5) {
    settle();
    run(seconds);
    // Takes in the answers to what the screens asked for while they moved.
    settle();
  }
  void typeInto(const char* field, std::string_view text) {
    // The field may hold a remembered account. Typing names no field, so the tap must come before
    // it.
    find<pv::TextField>(field)->setString("");
    tap(field);
    type(text);
    type("\n");
  }

  /// As the screens of the roles do.
  void enterAs(const std::string& account) {
    typeInto("accout_TextField", account);
    typeInto("passport_TextField", "246810");
    tap("loginBtn");
    wait();
    const auto& roles = Cache::loginCache().getActorList();
    // A failure leaves only this helper, and the calling test goes on.
    ASSERT_FALSE(roles.empty());
    // Skips the role screen and asks for the first role directly. The cast to a reference throws
    // if the proxy is of another type.
    dynamic_cast<LoginProxy&>(*GameProxy::getProxy(ModuleType::LOGIN)).reqEnterGame(roles[0].actorId);
    wait();
  }

  // As a member it exists before the constructor's body, which needs its address and port.
  BackEnd backEnd;
};

// Overrides TestBody itself, so that a plain object can play the fixture's scenario outside
// TEST_F.
struct LoginShots : Login {
  void shoot(const std::string& name) {
    EXPECT_EQ(problems(), std::vector<std::string>{}) << name;
    picture("login/" + name + ".png");
  }
  void TestBody() override {
    start();
    wait(2);
    shoot("form");
    typeInto("accout_TextField", "demo");
    typeInto("passport_TextField", "246810");
    tap("toServerBtn");
    wait();
    shoot("servers");
    tap("server_20");
    wait();
    enterAs("demo");
    shoot("world");
    server().drop();
    wait();
    shoot("lost");
  }
};

}  // namespace

// TEST_F would name the suite after the fixture, while this belongs to Screens.
TEST(Screens, Login) { LoginShots().TestBody(); }

TEST_F(Login, ALostLineLeadsBackIntoTheGameOrToTheForm) {
  start();
  wait();
  enterAs("demo");
  EXPECT_TRUE(has("role_name"));
  server().drop();
  wait();
  // The first way out of the dialog reconnects. The second, further down, leads back to the form.
  tap("快速重连");
  wait();
  EXPECT_FALSE(has("LinkBackLayer"));
  EXPECT_TRUE(has("role_name"));
  run(6);  // back in the game, nobody is thrown out
  EXPECT_TRUE(has("role_name"));
  server().drop();
  wait();
  tap("返回登录");
  wait();
  EXPECT_TRUE(has("loginBtn"));
  EXPECT_FALSE(has("LinkBackLayer"));
  EXPECT_FALSE(has("role_name"));
}

TEST_F(Login, FromTheFormToTheRoles) {
  start();
  wait();
  typeInto("accout_TextField", "lusheng");
  typeInto("passport_TextField", "246810");
  tap("toServerBtn");
  wait();
  tap("server_21");
  wait();
  EXPECT_EQ(find<pv::Node>("curServerName")->caption(), "21\u3000白石二区");
  tap("loginBtn");
  wait();
  // The entry chosen as 21 goes out with the server id 20, so the number in the list is not the id
  // on the wire.
  EXPECT_EQ(server().last<Protos::ClientLoginAuth>(),
            (Protos::ClientLoginAuth{.serverId = 20, .accountName = "lusheng", .accountPwd = "246810"}));
  // Throws if no such message has arrived, so the call is itself the check.
  server().last<Protos::ClientSelectActorList>();
  start();  // the next start knows the account and the server, but no password
  wait();
  EXPECT_EQ(find<pv::TextField>("accout_TextField")->getString(), "lusheng");
  EXPECT_EQ(find<pv::TextField>("passport_TextField")->getString(), "");
  // What is remembered is the number in the list, not the id that was sent.
  EXPECT_EQ(Cache::loginCache().getCurSelectServerId(), 21);
}

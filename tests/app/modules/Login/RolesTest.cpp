/*
 * Follows the roles of an account from creation over selection to deletion, including the story
 * that a new role hears on entering. Accounts behave differently: fresh has no role and lands on
 * the creation form, while demo has roles and lands on the selection. Several tests slow down or
 * cut the line to the server, because double taps and lost answers matter only while a reply is
 * under way.
 */
#include "Heard.h"
#include "LoginTest.h"
#include "Tampering.h"
#include "app/gamedefine/client/EventType.h"
#include "schema/binary/login.h"

namespace {

// This logIn hides the one of the base and starts the client anew, so it works from any screen.
// Where the form is already open, Login::logIn is called instead.
struct Roles : Login {
  void logIn(const std::string& account) {
    start();
    wait();
    Login::logIn(account);
  }
};

/// The place of a role on the selection screen, counted from 1.
pv::Point slot(int place) { return {105.0 + 180 * (place - 1), 270}; }

}  // namespace

TEST_F(Roles, FromTheFormThroughCreationIntoTheGame) {
  logIn("fresh");
  tap("btn_woman");
  tap("right_btn_1");  // hair 3
  tap("right_btn_2");
  tap("right_btn_2");  // eyes 1, after the last
  tap("btn_white");
  wait();
  const std::string found = find<pv::TextField>("TextField")->getString();
  EXPECT_NE(found, "") << "the server finds a name";
  typeInto("TextField", "柳三");
  tap("btn_start");
  wait();
  EXPECT_EQ(server().last<Protos::ClientCreateActor>(),
            (Protos::ClientCreateActor{.actorName = "柳三",
                                       .sex = 2,
                                       .hair = 3,
                                       .eyes = 1,
                                       .mouth = 2,
                                       .clothes = 3,
                                       .platfrom = "noplatfrom"}));

  EXPECT_TRUE(has("scene_loading"));
  wait(2.5);
  EXPECT_TRUE(has("柳汀渡口")) << "a new role hears the story";
  tap({375, 667});
  EXPECT_TRUE(has("船靠了岸，天也快亮了。"));
  tap({375, 667});
  run(0.3);
  tap({375, 667});
  run(0.3);
  EXPECT_FALSE(has("colorLayer"));
  EXPECT_TRUE(has("king/柳三"));
}

TEST_F(Roles, ASlowLineDelaysTheStoryButDoesNotLoseIt) {
  logIn("fresh");
  server().transient<standin::Tampering>().delayOf = [isAccepted = false](pv::RecordRef message) mutable {
    // The flag is read before it is updated, so the acceptance itself arrives at once and only the
    // messages after it are 3.5 s late. The lambda is mutable because it keeps the flag between
    // calls.
    const bool isLate = isAccepted;
    isAccepted |= message.get<Protos::ServerReqEnterGame>() != nullptr;
    return std::optional(isLate ? 3.5 : 0);
  };
  tap("btn_start");
  wait(3);
  EXPECT_TRUE(has("scene_loading")) << "there is no scene to be seen";
  waitFor("柳汀渡口", 5);
  server().transient<standin::Tampering>() = {};
}

TEST_F(Roles, ALostLineDoesNotCutTheStoryShort) {
  logIn("fresh");
  tap("btn_start");
  waitFor("柳汀渡口");
  server().drop();
  wait();
  // Listens only from here on, so the completed scene of the first entry is not counted. After the
  // reconnect the event is held back while the story is shown, and comes exactly once when it
  // ends.
  HeardNames scene(EventType::LOAD_SCENE_COMPLETE);
  press("快速重连", 4);
  EXPECT_FALSE(has("scene_loading"));
  EXPECT_TRUE(has("柳汀渡口")) << "nobody tells it again";
  EXPECT_TRUE(scene.take().empty()) << "the guides would begin behind it";
  tap({375, 667});
  wait();
  tap({375, 667});
  wait(1);
  EXPECT_FALSE(has("柳汀渡口"));
  EXPECT_EQ(scene.take().size(), 1U);
}

TEST_F(Roles, ADoubleTapOnASlowLineMakesEntersOrDeletesOne) {
  const auto beSlow = [this](double seconds) {
    server().transient<standin::Tampering>().delayOf = [seconds](pv::RecordRef) { return seconds; };
  };
  logIn("fresh");
  beSlow(0.8);
  const std::string name = text("TextField");
  // The place is looked up in advance, so the tap falls as soon as the new name appears, before
  // anyone could have read it.
  const pv::Point begin = middleOf("btn_start");
  tap("btn_dowm_randow");
  waitUntil([&] { return text("TextField") != name; });
  tap(begin);
  wait();
  EXPECT_EQ(server().received.all<Protos::ClientCreateActor>().size(), 0U) << "nobody has read that name";
  typeInto("TextField", "柳三");
  // The second tap comes 0.6 s after the first, but an answer takes at least 0.8 s, so it meets a
  // creation that is still under way.
  for (int i = 0; i < 3; ++i) {  // the last time while he enters
    tap("btn_start");
    wait(0.6);
  }
  wait(4);
  EXPECT_EQ(server().received.all<Protos::ClientCreateActor>().size(), 1U);
  EXPECT_TRUE(has("柳汀渡口")) << "a second entry would have used up the story";

  beSlow(0);
  logIn("demo");
  beSlow(0.3);
  // Forgets the entries made so far, so that the count below covers the two taps alone.
  server().received.clear();
  tap("btn_state_game");
  tap("btn_state_game");
  wait(1);
  EXPECT_EQ(server().received.all<Protos::ClientReqEnterGame>().size(), 1U);

  beSlow(0);
  logIn("fresh");
  beSlow(0.3);
  tap("btn_remove");
  typeInto("TextField", find("delet_role_name")->caption());
  tap("btn_confirm");
  tap("btn_confirm");
  wait(1);
  EXPECT_TRUE(has("角色已删除"));
  // A second request would find the role already gone and bring up this message.
  EXPECT_FALSE(has("找不到这个角色"));
}

TEST_F(Roles, TheStoryEndsByItself) {
  logIn("fresh");
  tap("btn_start");
  wait(0);
  run(2.5 + 18.2);  // the loading view comes first
  EXPECT_TRUE(has("continue"));
  // Story time is now 18.2 + 6 = 24.2 s and the layer is still there; at 24.9 s it must be gone,
  // so the end lies between the two.
  run(6);
  EXPECT_TRUE(has("colorLayer"));
  run(0.7);
  EXPECT_FALSE(has("colorLayer"));
}

TEST_F(Roles, OneIsChosen) {
  logIn("demo");
  EXPECT_EQ(find("role_name_text")->caption(), "汀上客") << "the one that has come furthest";
  EXPECT_EQ(find("role_level_text")->caption(), "40");
  tap(slot(1));
  EXPECT_EQ(find("role_name_text")->caption(), "阿舟");
  tap("btn_state_game");
  wait();
  EXPECT_TRUE(has("king/阿舟"));

  logIn("demo");
  EXPECT_EQ(find("role_name_text")->caption(), "阿舟") << "the one that was played last";
}

TEST_F(Roles, AnEmptyPlaceLeadsToANewOneAndBack) {
  logIn("demo");
  // slot(3) is x = 105 + 180 * 2 = 465, the first place behind the two roles of this account.
  tap(slot(3));
  EXPECT_TRUE(has("btn_start"));
  tap("close");
  EXPECT_EQ(find("role_name_text")->caption(), "汀上客");
}

TEST_F(Roles, OneIsDeletedByItsName) {
  for (const char* name : {"卢生", "卢二"}) server().world.createRole({.account = "lusheng", .name = name});
  logIn("lusheng");
  const auto remove = [&](const std::string& typed) {
    typeInto("TextField", typed);
    tap("btn_confirm");
    wait();
  };
  tap("btn_remove");
  // Neither an empty name nor one with a trailing space passes: the comparison is exact. Both are
  // stopped in the client, as the missing delete record below shows.
  for (const auto& [typed, told] :
       {std::pair("", "请输入角色的名字"), {"卢生 ", "名字不对，请输入要删除的角色的名字"}}) {
    remove(typed);
    EXPECT_TRUE(has(told)) << typed;
    tap("yesBtn");
  }
  EXPECT_THROW(server().last<Protos::ClientDeleteActor>(), pv::Error);
  remove("卢生");
  EXPECT_TRUE(has("角色已删除"));
  tap("yesBtn");
  wait();
  EXPECT_EQ(find("role_name_text")->caption(), "卢二");
  tap("btn_remove");
  remove("卢二");
  tap("yesBtn");
  wait();
  // Deleting the last role leads straight to creation, and closing that leads to the login form,
  // since there is no selection to return to.
  EXPECT_TRUE(has("btn_start")) << "no role is left";
  tap("close");
  EXPECT_TRUE(has("loginBtn"));

  Login::logIn("demo");
  tap("btn_remove");
  remove("汀上客");
  EXPECT_TRUE(has("大家共用的角色不能删除"));
}

TEST_F(Roles, RefusedNamesStayOnTheScreen) {
  logIn("fresh");
  const struct {
    const char *name, *told;
  } cases[] = {{"阿舟", "这个名字已有人用了"}, {"阿舟 ", "名字里有不能使用的字"}, {"", "请为角色取个名字"}};
  for (const auto& [name, told] : cases) {
    typeInto("TextField", name);
    tap("btn_start");
    wait();
    EXPECT_TRUE(has(told)) << name;
    // The refused name stays in the field, so the player can correct it instead of typing it
    // again.
    EXPECT_EQ(find<pv::TextField>("TextField")->getString(), name);
  }
  typeInto("TextField", "一二三四五六七");
  EXPECT_TRUE(has("名字最多六个字！"));
  tap("yesBtn");
  tap("TextField");
  // The backspace removes the seventh character and Return ends the input. The remaining six are
  // within the limit, so no new message may appear and this name is sent.
  type("\b\n");
  EXPECT_FALSE(has("yesBtn")) << "nothing keeps the player from shortening the name";
  tap("btn_start");
  wait();
  EXPECT_EQ(server().last<Protos::ClientCreateActor>().actorName, "一二三四五六");
}

using RoleScreens = Roles;

TEST_F(RoleScreens, AreDrawn) {
  logIn("demo");
  shoot("login/roles");
  tap("btn_remove");
  wait();
  shoot("login/delete role");

  logIn("fresh");
  shoot("login/create boy");
  tap("btn_woman");
  tap("right_btn_1");
  tap("btn_white");
  wait();
  shoot("login/create girl");
  typeInto("TextField", "一二三四五六七");
  wait();
  shoot("login/message");
  tap("yesBtn");
  typeInto("TextField", "柳三");
  tap("btn_start");
  // Covers the loading view of about 2.5 s and then some twelve seconds of the story, so the
  // picture is taken in its midst.
  wait(14.5);
  shoot("login/prologue");
  tap({375, 667});
  run(1);
  shoot("login/end of the prologue");
}

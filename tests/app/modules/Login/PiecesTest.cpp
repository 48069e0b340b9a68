// The login's host, and the pieces that only the test window or a channel's build shows.
#include <gmock/gmock.h>

#include "LoginTest.h"
#include "app/gamebase/mvc/Controller.h"
#include "app/gamebase/mvc/Feature.h"
#include "app/gamebase/mvc/GameController.h"
#include "app/gamebase/mvc/GameProxy.h"
#include "app/managers/LayerManager.h"
#include "app/modules/Login/Components/MainRoleList.h"
#include "app/modules/Login/Components/ServerWidgets.h"
#include "app/modules/Login/Config.h"
#include "app/modules/Login/LoginCache.h"
#include "app/modules/Login/LoginModule.h"
#include "app/modules/Login/LoginProxy.h"
#include "engine/device/UserSystemManager.h"
#include "schema/binary/login.h"

using pv::Json;
using testing::ElementsAre;

namespace {

// Tests call open() first and then work on the running client: through host() on the login view
// itself, or through openRow() on a piece that has a row in the test window.
struct LoginPieces : Login {
  void open() {
    start();
    wait();
    wait();
  }
  // The cast is unchecked and the view is dereferenced at once, so the client must have been
  // started and the login controller must have its view.
  static LoginModule& host() {
    return static_cast<LoginModule&>(*GameController::getCtrl(ModuleType::LOGIN)->getView());
  }
  void openRow(const std::string& caption) {
    // The caption has to match a registered row exactly, because the found position is used
    // without a comparison with the end.
    std::ranges::find(Features::all().testRows, caption, &Features::TestRow::caption)->open();
    wait();
  }
  /// All texts that the player sees.
  static std::string texts(const pv::Node& node) {
    // A hidden node ends the descent, so its children count as unseen even if they are visible
    // themselves. Otherwise a node's own caption comes before those of its children.
    if (!node.isVisible()) return "";
    std::string all = node.caption();
    for (const auto& child : node.getChildren()) all += texts(*child);
    return all;
  }
};

using LoginPieceScreens = LoginPieces;

}  // namespace

TEST_F(LoginPieceScreens, All) {
  open();
  enterGame(demoRole());
  const Json role = Json().set("career", 3);
  Cache::loginCache().setLoginServerInfo(
      {Json().set("serverid", 20).set("servername", "汀上一区").set("roleInfo", role)});
  openRow("分区选服");
  tap("24区 望川");
  wait();
  shoot("login/regions");
  tap("关闭");
  openRow("主角色");
  tap("main_roles/汀上客");
  wait();
  shoot("login/main role question");
  tap("是");
  wait();
  shoot("login/main role confirmation");
  openRow("选择职业");
  shoot("login/career");
}

TEST_F(LoginPieces, TheFormShowsTheServerThatItWillUse) {
  open();
  EXPECT_EQ(find("curServerName")->caption(), "20\u3000汀上一区");
  press("第三方登录");
  EXPECT_TRUE(has("这台机器上没有第三方账号，请直接输入账号和密码"));

  given.agent.realAgent = "reed";
  open();
  EXPECT_TRUE(has("请选择服务器")) << "on other channels the player chooses";
}

TEST_F(LoginPieces, TheNoticesAndTheBottomLineBelongToTheForm) {
  setNotices(R"([{"title": "渡口开张", "content": "开张了。"}])");
  open();
  press("btn_notice");
  // Entering the login view again must leave the open notices alone; only the change to the server
  // view further down takes them and the bottom line away.
  Config::enter(LoginView::module_login_view);
  wait();
  EXPECT_TRUE(has("渡口开张"));
  EXPECT_TRUE(has("bottom_tips"));
  Config::enter(LoginView::module_server_view);
  wait();
  EXPECT_FALSE(has("渡口开张"));
  EXPECT_FALSE(has("bottom_tips"));
}

TEST_F(LoginPieces, TheCareerFormOfTheTestWindowIsTheRealOne) {
  enterGame(demoRole());
  openRow("选择职业");
  EXPECT_TRUE(has("kzsBtn"));
  EXPECT_NE(find<pv::TextField>("TextField")->getString(), "");
  tap("close");
  EXPECT_TRUE(has("btn_state_game"));
}

TEST_F(LoginPieces, TheSpinnerEndsTenSecondsAfterItFirstAppeared) {
  open();
  host().showCircleLockScreen(true);
  run(9);
  // A repeated request must not restart the clock. The spinner appeared at 0 s and is asked for
  // again at 9 s; at 10.1 s it has to be gone, whereas a restarted clock would keep it until 19 s.
  host().showCircleLockScreen(true);
  EXPECT_TRUE(has("spinner"));
  run(1.1);
  EXPECT_FALSE(has("spinner"));
}

TEST_F(LoginPieces, ARefusedEntryClosesThePreloadLayer) {
  open();
  logIn("demo");
  host().showLoading(true);
  EXPECT_TRUE(has("preload"));
  // The server refuses this entry. Nothing here hides the preload layer, so its disappearance
  // shows that the refusal itself closes it.
  GameProxy::getProxy<LoginProxy>(ModuleType::LOGIN)->reqEnterGame(999);
  wait();
  EXPECT_FALSE(has("preload"));
  EXPECT_TRUE(has("server_bg"));
}

TEST_F(LoginPieces, AnUnplayedLogoComesBeforeTheForm) {
  open();
  openRow("启动标志");
  // A single child means that the logo stands alone and the form is not yet built behind it; the
  // form follows by itself within three seconds.
  EXPECT_EQ(host().getRealView()->getChildrenCount(), 1U);
  EXPECT_FALSE(has("loginBtn"));
  wait(3);
  EXPECT_TRUE(has("loginBtn"));
}

TEST_F(LoginPieces, ARegisteredAccountFitsTheForm) {
  open();
  tap("register_text");
  // Both texts are longer than their fields allow: 18 characters are cut to 15 for the account,
  // and 40 to 32 for the password.
  typeInto("账号", "abcdefghijklmnopqr");
  typeInto("密码", std::string(40, 'x'));
  EXPECT_EQ(find<pv::TextField>("账号")->getString(), "abcdefghijklmno");
  EXPECT_EQ(find<pv::TextField>("密码")->getString().size(), 32U);
}

TEST_F(LoginPieces, TheEntranceTellsOfUpdates) {
  const struct {
    Json mark;
    bool open;
  } cases[] = {{1, true}, {"1", true}, {"0", false}, {Json(), false}};
  // The mark may come as a number or as text: 1 and "1" both open the update, while "0" and null
  // do not.
  for (const auto& [mark, expected] : cases) {
    const Json reply = Json()
                           .set("ret", 1)
                           .set("update_list_url", "list")
                           .set("update_pack_url", "pack")
                           .set("open_update", mark);
    // The reply is captured by value, since the back end calls this function only later, while
    // open() runs.
    backEnd.answer("entrance_list", [text = reply.print()](const BackEnd::Question&) { return text; });
    open();
    const auto& entrance = GameProxy::getProxy<LoginProxy>(ModuleType::LOGIN)->entrance();
    EXPECT_EQ(entrance.updateListURL + entrance.updatePackURL, "listpack");
    EXPECT_EQ(entrance.openUpdate, expected) << mark.print();
  }
}

TEST_F(LoginPieces, AnSdkAnswerWithoutARecordIsReported) {
  given.SDK_LOGIN = true;
  // The text null is valid JSON but holds no record, which is the case to be reported. The script
  // has to be set before open(), where the login takes place.
  pv::UserSystemManager::getInstance().setScript([](auto&, auto&) { return "null"; });
  open();
  std::string reports;
  // The values of all fields are joined, so the check does not depend on which field of the report
  // carries the message.
  for (const auto& question : backEnd.questions())
    if (question.name == "report_bug")
      for (const auto& [key, value] : question.fields) reports += value;
  EXPECT_THAT(reports, testing::HasSubstr("SDK登录失败，返回的dict为空！"));
}

TEST_F(LoginPieces, ANameIsMarkedWhileItsServerIsRecommended) {
  given.SDK_LOGIN = true;
  pv::UserSystemManager::getInstance().setInited(false);
  open();
  auto& cache = Cache::loginCache();
  cache.setUserName("lusheng");
  // Goes frame by frame because the pending state is short and a longer wait could miss it. After
  // 30 frames without it the test stops, as changing the name would then prove nothing.
  for (int frame = 0; frame < 30 && !cache.isRecommendPending("lusheng"); ++frame) step();
  ASSERT_TRUE(cache.isRecommendPending("lusheng"));
  cache.setUserName("other");
  wait(0.1);
  EXPECT_FALSE(cache.isRecommendPending("lusheng"));
  EXPECT_FALSE(cache.getLoginServerInfo()) << "that server was meant for the old name";
}

TEST_F(LoginPieces, AServerRowShowsItsRecord) {
  open();
  const auto row = ServerWidgets::serverItemTemplate();
  const auto shown = [&](const Json& record, bool selected) {
    // The same row is filled again each time, so the second call also proves that the marks of the
    // first one are taken back.
    row.setState({record}, 1, selected);
    std::vector<std::string> parts;
    for (const char* part : {"state", "head", "selected"})
      if (row.node->findByName(part)->isVisible()) parts.push_back(part);
    return parts;
  };
  const Json server = Json().set("serverid", 20).set("servername", "汀上");
  // The copy keeps the shared record unchanged. Status "4", a role and the selection light all
  // three parts, listed in the order of the loop above.
  EXPECT_THAT(shown(Json(server).set("status", "4").set("roleInfo", Json().set("name", "阿舟")), true),
              ElementsAre("state", "head", "selected"));
  EXPECT_THAT(shown(Json(server).set("status", 9), false), ElementsAre());
  EXPECT_EQ(texts(*row.node), "20区 汀上");
}

TEST_F(LoginPieces, TheServerInfoButtonShowsAStatusUntilAServerIsChosen) {
  open();
  const auto face = ServerWidgets::newServerInfoFace();
  face->updateStatus(101085);
  EXPECT_EQ(texts(*face), "正在获取服务器列表…");
  face->updateServerInfo();
  // The expected text is the server's caption directly followed by the label of the switch button,
  // as texts() puts nothing between nodes.
  EXPECT_EQ(texts(*face), "20\u3000汀上一区切换");
  EXPECT_FALSE(face->findByName("server_photo")->isVisible()) << "the player has no role there";
}

TEST_F(LoginPieces, AMainRoleIsChosenByTwoQuestions) {
  open();
  logIn("demo");
  tap("btn_remove");  // a screen that does not show the roles' levels itself
  const auto showRows = [](bool hasMainRole) {
    const auto list = newMainRoleList({.x = 375, .y = 667, .hasMainRole = hasMainRole});
    host().getRealView()->addChild(list);
    return list;
  };
  const auto list = showRows(true);
  tap("Lv.40");
  EXPECT_FALSE(has("是")) << "with a main role a tap only selects";
  // The first list has to go before the second one comes, or a tap on Lv.40 could hit a row of the
  // old list.
  list->removeFromParent();

  showRows(false);
  // The first yes leads to a second question, whose wording depends on whether the role is the
  // furthest one. Answering no there must leave the player outside the game.
  for (const auto& [row, told] : {std::pair("Lv.1", "该角色不是目前"), {"Lv.40", "该角色是目前"}}) {
    tap(row);
    tap("是");
    EXPECT_THAT(texts(*host().getRealView()), testing::HasSubstr(told));
    tap("否");
  }
  EXPECT_FALSE(has("king"));
  tap("Lv.40");
  tap("是");
  tap("是");
  wait();
  EXPECT_FALSE(has("king")) << "a double tap answers the first question alone";
  tap("是");
  wait();
  EXPECT_TRUE(has("king/汀上客"));
}

TEST_F(LoginPieces, ARoleIsCreatedByCareer) {
  open();
  logIn("fresh");
  Config::enter(LoginView::module_career_role_view);
  wait();
  EXPECT_FALSE(has("btn_woman"));
  EXPECT_EQ(find("player")->getPosition(), (pv::Point{-12, -73}));
  // The name is emptied so that the start below can succeed only with one that the chosen career
  // supplies.
  typeInto("TextField", "");
  tap("kzsBtn");
  wait();
  EXPECT_EQ(find("player")->getPosition(), (pv::Point{35, -51}));
  EXPECT_TRUE(has("kzsInfo"));
  EXPECT_FALSE(has("mdsInfo"));
  tap("btn_start");  // the career has brought a name
  wait();
  EXPECT_EQ(server().last<Protos::ClientCreateActor>().sex, 1);
}

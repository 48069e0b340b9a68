/*
 * Shows the notices on demand and lets one explain a closed server; the fixture sets them before
 * start(), so the client finds them when it asks.
 */
#include "LoginTest.h"
#include "app/modules/Login/LoginCache.h"

namespace {

// The last notice ended in 2021, so it must stay hidden while the undated ones show.
constexpr const char* notices = R"([
  {"title": "渡口开张", "content": "芦苇荡里的渡口重新开张了。石老橹说，只要付得起船钱，哪里都肯去；付不起的，帮他捞回那口铜钟也成。", "is_new": 3},
  {"title": "夜里少往磨坊去", "content": "近来旧磨坊夜里常有灯火。\n村长请各位大侠结伴而行，天黑之后不要独自上山。", "is_new": 2},
  {"title": "芦汀三区停服", "content": "今夜修堤，明早辰时开服。", "status": 9, "is_new": 1},
  {"title": "明年的灯会", "content": "还早。", "starttime": "2021-01-01 00:00:00", "endtime": "2021-02-01 00:00:00"}
])";

struct NoticeScreens : Login {
  NoticeScreens() {
    given.IGONRE_REQ_LOGIN_LIST = false;
    setNotices(notices);
  }
};

}  // namespace

TEST_F(NoticeScreens, OpenWhenAskedFor) {
  start();
  wait(1);
  EXPECT_FALSE(has("渡口开张"));
  press("btn_notice");
  EXPECT_TRUE(has("渡口开张"));
  EXPECT_FALSE(has("明年的灯会"));
  shoot("login/notices");
}

TEST_F(NoticeScreens, AServerUnderMaintenanceTellsWhy) {
  start();
  wait(1);
  typeInto("accout_TextField", "demo");
  typePassword("246810");
  // Replaces the chosen server just before the login: status 4 must stop it in the client with the
  // fixed tip, before a single record is sent.
  Cache::loginCache().setLoginServerInfo(
      {pv::Json().set("serverid", 22).set("servername", "芦汀三区").set("status", "4")});
  Cache::loginCache().setFixedTip(LoginCache::Notice{.content = "今夜修堤，明早辰时开服。"});
  tap("loginBtn");
  wait();
  EXPECT_TRUE(has("今夜修堤，明早辰时开服。"));
  shoot("login/maintenance");
  tap("确定");
  EXPECT_FALSE(has("今夜修堤，明早辰时开服。"));
  EXPECT_TRUE(server().received.empty());
}

// What the back end answers, a line for each request.
#include "Accounts.h"
#include "BackEnd.h"
#include "engine/files/Json.h"

namespace {

using Question = BackEnd::Question;

pv::Json server(int id, const char* name, const char* state) {
  return pv::Json()
      .set("serverid", id)
      .set("servername", name)
      .set("ip", "127.0.0.1")
      .set("port", 9001)
      .set("state", state)
      .set("status", id == 22 ? 4 : 2);
}

/// Every login of a channel's SDK is good, and opens the account that is open to everybody.
void addChannels(BackEnd& backEnd) {
  for (const char* channel : {"dravik", "dv_appstore", "hobrin_appstore", "pelt_appstore", "sorvo_appstore",
                              "mn_appstore", "quillo_appstore", "zq_appstore"})
    backEnd.answer(channel, [](const Question&) {
      return pv::Json().set("user_id", standin::DEMO_ACCOUNT).set("access_token", "session").print();
    });
  backEnd.answer("get_recommend_server", [](const Question&) {
    return pv::Json().set("server", server(20, "汀上一区", "1")).print();
  });
}

}  // namespace

void addRequests(BackEnd& backEnd) {
  addChannels(backEnd);
  addPhotoService(backEnd, "");

  // Reports are only taken note of.
  for (const char* report : {"report_step", "report_bug", "package_log", "update_player"})
    backEnd.answer(report, [](const Question&) { return "{}"; });

  // No emergency: the client goes on as it is.
  backEnd.answer("start_check", [](const Question&) { return "-2"; });

  // The way in: where the other lists are asked for.
  backEnd.answer("entrance_list", [&backEnd](const Question&) {
    const std::string base = backEnd.address() + "base/";
    return pv::Json()
        .set("ret", 1)
        .set("server_list_url", base + "server_list?")
        .set("login_url", base + "login_info?")
        .set("notice_url", base + "notices?")
        .set("open_update", 1)
        .print();
  });
  backEnd.answer("server_list", [](const Question&) {
    pv::Json servers;
    servers.add(server(20, "汀上一区", "1"))
        .add(server(21, "白石二区", "2"))
        .add(server(22, "芦汀三区", "3"));
    return pv::Json().set("ret", 1).set("srvlist", servers).print();
  });
  // The answer names no other account than the one that was typed.
  backEnd.answer("login_info", [](const Question&) { return "0"; });
  backEnd.answer("notices", [](const Question&) {
    pv::Json notices;
    notices.add(pv::Json()
                    .set("title", "渡口开张")
                    .set("content",
                         "芦苇荡里的渡口重新开张了。石老橹说，只要付得起船钱，哪里都肯去；付不起的，帮他找回"
                         "那口铜钟也成。")
                    .set("is_new", 3));
    notices.add(pv::Json()
                    .set("title", "夜里少往磨坊去")
                    .set("content", "近来旧磨坊夜里常有灯火。村长请各位大侠备足伤药，天黑之后不要上山。")
                    .set("is_new", 2));
    notices.add(pv::Json()
                    .set("title", "新客上岸")
                    .set("content",
                         "账号随意取，头一回用的密码便是日后的密码。想先看看江湖风光，用账号 demo 登岸，"
                         "密码随便填，那里有大家共用的角色。")
                    .set("is_new", 1));
    return pv::Json().set("ret", 1).set("result", notices).print();
  });
}

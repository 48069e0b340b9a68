// What the back end answers, a line for each request.
#include "BackEnd.h"
#include "engine/files/Json.h"

void addRequests(BackEnd& backEnd) {
  using Question = BackEnd::Question;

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
    const struct {
      int id;
      const char *name, *state;
    } rows[] = {{20, "汀上一区", "1"}, {21, "白石二区", "2"}, {22, "芦汀三区", "3"}};
    for (const auto& row : rows)
      servers.add(pv::Json()
                      .set("serverid", row.id)
                      .set("servername", row.name)
                      .set("ip", "127.0.0.1")
                      .set("port", 9001)
                      .set("state", row.state)
                      .set("status", row.id == 22 ? 4 : 2));
    return pv::Json().set("ret", 1).set("srvlist", servers).print();
  });
  // It knows no other account than the one that was typed.
  backEnd.answer("login_info", [](const Question&) { return "0"; });
  backEnd.answer("notices", [](const Question&) {
    pv::Json notices;
    notices.add(pv::Json()
                    .set("title", "渡口开张")
                    .set("content", "芦苇荡里的渡口重新开张了。石老橹说，只要付得起船钱，哪里都肯去；付不起的，帮他捞回那口铜钟也成。")
                    .set("is_new", 2));
    notices.add(pv::Json()
                    .set("title", "夜里少往磨坊去")
                    .set("content", "近来旧磨坊夜里常有灯火。村长请各位大侠结伴而行，天黑之后不要独自上山。")
                    .set("is_new", 1));
    return pv::Json().set("ret", 1).set("result", notices).print();
  });
}

// What the back end answers, a line for each request.
#include <algorithm>

#include "Accounts.h"
#include "BackEnd.h"
#include "app/gamedefine/server/RuleDef.h"
#include "art/painter/Grounds.h"
#include "art/painter/People.h"
#include "engine/files/Json.h"

namespace {

using standin::Account;
using standin::Password;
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

std::string refuse(const char* reason) { return pv::Json().set("code", 1).set("reason", reason).print(); }
std::string result(const std::string& text) { return pv::Json().set("result", text).print(); }

constexpr const char* phoneCode = "135790";

/// The game's own accounts.
void addAccounts(BackEnd& backEnd, std::map<std::string, Account>* accounts) {
  const auto find = [accounts](const Question& question) {
    const auto found = accounts->find(question.field("userName"));
    return found == accounts->end() ? nullptr : &found->second;
  };
  const auto open = [find](const Question& question) {
    Account* const account = find(question);
    return account && account->password.matches(question.field("password")) ? account : nullptr;
  };

  backEnd.answer("user_check", [find](const Question& question) {
    const Account* const account = find(question);
    if (question.field("step") == "phone") return result(account ? account->phone : "");
    return result(account ? "taken" : "");
  });
  backEnd.answer("register", [accounts](const Question& question) {
    const std::string name = question.field("userName"), password = question.field("password");
    if (name.empty() || password.empty()) return refuse("请输入账号和密码");
    if (!standin::isValidAccountName(name)) return refuse("账号太长");
    if (!accounts->emplace(name, Account{.password = Password::of(password), .phone = {}}).second)
      return refuse("账号已被注册");
    return result("");
  });
  backEnd.answer("user_phone", [open](const Question& question) {
    Account* const account = open(question);
    const std::string step = question.field("step");
    if (!account) return refuse("账号或密码不对");
    if (step == "bind_code") return result(phoneCode);
    if (step == "unbind_code") return result("");  // comes by telephone
    if (question.field("auth_code") != phoneCode) return refuse("验证码不对");
    account->phone = step == "bind" ? question.field("phoneNum") : "";
    return result("");
  });
  backEnd.answer("user_password", [find, open](const Question& question) {
    const std::string step = question.field("step");
    Account* const account = step == "change" ? open(question) : find(question);
    if (!account) return refuse("账号或密码不对");
    if (step == "find_code") return account->phone.empty() ? refuse("账号没有绑定手机") : result("");
    if (step == "find" && (account->phone.empty() || question.field("auth_code") != phoneCode))
      return refuse("验证码不对");
    account->password = Password::of(question.field("newPassword"));
    return result("");
  });
}

/// Every login of a channel's SDK is good.
void addChannels(BackEnd& backEnd) {
  for (const char* channel : {"dravik", "dv_appstore", "hobrin_appstore", "pelt_appstore", "sorvo_appstore",
                              "mn_appstore", "quillo_appstore", "zq_appstore"})
    backEnd.answer(channel, [](const Question&) {
      return pv::Json().set("user_id", "demo").set("access_token", "session").print();
    });
  backEnd.answer("get_recommend_server", [](const Question&) {
    return pv::Json().set("server", server(20, "汀上一区", "1")).print();
  });
}

/// Paints a photo of somebody before a landscape.
std::string paintPhoto(const char* person, const char* hour, int side) {
  pv::art::Sheet photo(side, side), sitter(side, side * 5 / 4);
  pv::art::landscape(photo, hour);
  pv::art::bust(sitter, person);
  photo.lay(sitter);
  return pv::encodePng(photo.finish());
}

/// Every player has the sample photos 1 to 6. Of uploads, each player's last one is kept until the back end
/// ends.
void addPhotos(BackEnd& backEnd) {
  struct Upload {
    std::string number, bytes;
  };
  const auto uploads = std::make_shared<std::map<std::string, Upload>>();  // by role id

  backEnd.answer("upload_photo", [uploads](const Question& question) {
    constexpr std::size_t MAX_BYTES = 2 << 20, MAX_UPLOADS = 100;
    const auto answer = [](int code) { return pv::Json().set("code", code); };
    if (question.field("actorId").empty()) return answer(Define::PHOTO_INCOMPLETE).print();
    if (question.body.empty()) return answer(Define::PHOTO_MISSING).print();
    if (question.body.size() > MAX_BYTES) return answer(Define::PHOTO_TOO_LARGE).print();
    const std::string number = std::to_string(std::time(nullptr));
    if (uploads->size() >= MAX_UPLOADS)
      uploads->erase(std::ranges::min_element(
          *uploads, {}, [](const auto& upload) -> const std::string& { return upload.second.number; }));
    (*uploads)[question.field("actorId")] = {number, question.body};
    return answer(Define::PHOTO_SAVED).set("lastSavedTime", number).print();
  });

  backEnd.offer("photo", [uploads](const Question& question) -> BackEnd::File {
    if (const auto upload = uploads->find(question.field("actorId"));
        upload != uploads->end() && upload->second.number == question.field("photo"))
      return {"image/png", upload->second.bytes};
    static const std::map<std::string, std::pair<const char*, const char*>> samples = {
        {"1", {"girl_1", "dawn"}},  {"2", {"man_2", "night"}}, {"3", {"old_3", "mist"}},
        {"4", {"girl_4", "night"}}, {"5", {"boy_5", "mist"}},  {"6", {"man_6", "dusk"}}};
    const auto found = samples.find(question.field("photo"));
    if (found == samples.end()) return {"application/json", pv::Json().set("code", 0).print()};
    const auto [person, hour] = found->second;
    return {"image/png", paintPhoto(person, hour, question.field("size") == "2" ? 350 : 144)};
  });
}

}  // namespace

void addRequests(BackEnd& backEnd, standin::Accounts& accounts) {
  addAccounts(backEnd, &accounts.byName);
  addChannels(backEnd);
  addPhotos(backEnd);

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
                    .set("content", "近来旧磨坊夜里常有灯火。村长请各位大侠结伴而行，天黑之后不要独自上山。")
                    .set("is_new", 2));
    notices.add(pv::Json()
                    .set("title", "新客上岸")
                    .set("content",
                         "账号随意取，头一回用的密码便是日后的密码。想先看看江湖风光，用账号 demo 登岸，"
                         "那里有现成的角色。")
                    .set("is_new", 1));
    return pv::Json().set("ret", 1).set("result", notices).print();
  });
}

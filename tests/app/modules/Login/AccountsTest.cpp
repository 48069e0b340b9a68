/*
 * Plays the account forms and the channel logins of the login screen and compares three sides:
 * what is on the screen, which questions the back end was asked, and what the game server
 * received. Most cases call open(), type into fields by name and press buttons. Some dispatch the
 * LOGIN_HTTP events themselves, which goes around the forms and their checks. Accounts outlive a
 * second open() within a case, and many cases build on that. The settings in given and a channel's
 * script are in place before open() wherever the start of the login depends on them.
 */
#include "Heard.h"
#include "LoginTest.h"
#include "app/managers/LayerManager.h"
#include "app/modules/Login/AgentLogin.h"
#include "app/modules/Login/Components/SmallComponent.h"
#include "app/modules/Login/Config.h"
#include "app/modules/Login/LoginCache.h"
#include "engine/device/UserSystemManager.h"
#include "schema/binary/login.h"

namespace {

using Sdk = pv::UserSystemManager;

struct Accounts : Login {
  void open() {
    start();
    wait();
  }
  // Gives one string for each question of that name, oldest first, so size() counts the questions
  // and back() is the latest. The fields action, sign and time are dropped and the others joined
  // as they are, without escaping. An empty value keeps its key: a registration reads
  // "password=P&step=&userName=N".
  std::vector<std::string> asked(const std::string& name) {
    std::vector<std::string> found;
    for (const auto& question : backEnd.questions()) {
      if (question.name != name) continue;
      std::string& text = found.emplace_back();
      for (const auto& [key, value] : question.fields)
        if (key != "action" && key != "sign" && key != "time")
          text += (text.empty() ? "" : "&") + key + "=" + value;
    }
    return found;
  }
};

}  // namespace

using AccountScreens = Accounts;

// The alias gives the pictures a suite name of their own, so that a filter can run or skip them
// apart from the other cases. Each return_text brings back the page from which the next button is
// tapped, so the steps can't be reordered freely.
TEST_F(AccountScreens, AreDrawn) {
  open();
  tap("register_text");
  wait();
  shoot("login/register");
  tap("return_text");
  typeInto("accout_TextField", "lusheng");
  tap("account_safe_text");
  wait();
  shoot("login/safety");
  for (const auto& [button, name] :
       {std::pair("绑定手机", "bind"), {"修改密码", "change"}, {"找回密码", "find"}}) {
    tap(button);
    wait();
    shoot(std::string("login/") + name);
    tap("return_text");
  }
  // The account has to exist with this password before a code is asked for, since a wrong password
  // gets none. Logging in at the server makes it without leaving the page.
  server().accounts.logIn("lusheng", PASSWORD);
  tap("绑定手机");
  typeInto("密码", PASSWORD);
  typeInto("手机号", "13800000000");
  tap("获取验证码");
  wait();
  shoot("login/code");
  tap("return_text");
  // With hasBind set, the same button leads to the form that unbinds the phone.
  Cache::loginCache().setLoginAccountInfo({.userName = "lusheng", .hasBind = true});
  tap("绑定手机");
  wait();
  shoot("login/unbind");

  given.SDK_LOGIN = true;
  given.agent.customService = true;
  given.AGENT_CODE = "tesmor_appstore";
  open();
  shoot("login/panel");
  tap("close");
  run(8);
  shoot("login/sdk");
  Sdk::getInstance().setScript([](auto&, auto&) { return R"({"us_type": "dravik"})"; });
  given.AGENT_CODE = "noplatform";
  open();
  shoot("login/sdk_failed");
}

// Logging in with an unknown name makes the account, and the password given then is kept. After a
// refusal the form stays open, so the right password can follow without another open().
TEST_F(Accounts, TheFirstPasswordIsTheOnlyOneFromThenOn) {
  open();
  logIn("lusheng", "secret1");
  EXPECT_TRUE(has("btn_start")) << "a new account has no role yet";
  open();
  logIn("lusheng", "secret2");
  EXPECT_TRUE(has("账号或密码不正确"));
  EXPECT_TRUE(has("loginBtn"));
  logIn("lusheng", "secret1");
  EXPECT_TRUE(has("btn_start"));
}

// The form proposes a name and a password, and the proposed password is readable until the player
// edits it.
TEST_F(Accounts, ANewOneIsMadeAndPlays) {
  open();
  tap("register_text");
  wait();
  const std::string name = find<pv::TextField>("账号")->getString();
  const std::string password = find<pv::TextField>("密码")->getString();
  EXPECT_EQ(find<pv::TextField>("密码")->caption(), password) << "the player has to read it";
  tap("密码");
  type("x");
  EXPECT_EQ(find<pv::TextField>("密码")->caption().find(password), std::string::npos);
  // Takes the x away again. Otherwise the request checked below would carry one character more
  // than the proposed password.
  type("\b\n");
  tap("yes_text");
  wait();
  EXPECT_EQ(asked("register"), std::vector{"password=" + password + "&step=&userName=" + name});
  EXPECT_EQ(server().last<Protos::ClientLoginAuth>().accountName, name);

  open();
  tap("register_text");
  wait();
  // The form has been opened anew, so the name that is now taken must be typed in to provoke the
  // refusal.
  typeInto("账号", name);
  wait();
  tap("yes_text");
  wait();
  EXPECT_TRUE(has("账号已被注册"));
}

TEST_F(Accounts, NobodyLeavesTheFormBeforeTheAnswer) {
  open();
  press("register_text");
  // Set only once the form is open, so that the single failure meets the request of yes_text. The
  // delay leaves time to see the spinner before the answer removes it.
  backEnd.misbehave("center", {.times = 1, .status = 500, .delay = 0.1});
  tap("yes_text");
  EXPECT_TRUE(has("spinner"));
  wait();
  EXPECT_FALSE(has("spinner"));

  // Here the answer is held back instead of failing. The lock has to end by itself, and an answer
  // that comes after return_text must not lead to a login.
  backEnd.misbehave("center", {.delay = 1});
  tap("yes_text");
  EXPECT_TRUE(has("spinner"));
  run(10);
  EXPECT_FALSE(has("spinner")) << "ten seconds are enough";
  tap("return_text");
  wait();
  EXPECT_TRUE(server().received.empty()) << "who has left the form isn't logged in";
}

TEST_F(Accounts, NoLoginBeginsOnTheWayToTheAccountsSafety) {
  open();
  typeInto("accout_TextField", "lusheng");
  // The one failure is used up by the first tap: the spinner goes and the page stays. The second
  // press then gets through to the page with the password button.
  backEnd.misbehave("center", {.times = 1, .status = 500, .delay = 0.1});
  tap("account_safe_text");
  EXPECT_TRUE(has("spinner"));
  wait();
  EXPECT_FALSE(has("spinner"));
  press("account_safe_text");
  EXPECT_FALSE(has("spinner"));
  EXPECT_TRUE(has("修改密码"));
}

// Typing two names in a row sends off two checks. Once both are done, the first is answered again
// by hand, as if its answer had been overtaken. The mark must still be the one for "free", the
// name now in the field.
TEST_F(Accounts, ALateAnswerAboutOneNameMarksNoOther) {
  open();
  press("register_text");
  // Has to listen before the names are typed, so that front() is the check of "taken".
  const Heard checks(EventType::LOGIN_HTTP_CHECK_ACCOUNT_VALID);
  for (const char* name : {"taken", "free"}) typeInto("账号", name);
  wait();
  checks.front().onSuccess("taken");
  EXPECT_TRUE(find<SmallComponent::LoginInputBox>("账号/..")->getFlag().value());
}

TEST_F(Accounts, AreChangedAndRecoveredByTheirOwnersAlone) {
  // Starts from a new login screen each time, so nothing typed in an earlier form is left. The map
  // compares the pointers, not the texts, so the fields are filled in no fixed order and no step
  // may rely on one.
  const auto fill = [this](const char* button, const std::map<const char*, std::string>& fields) {
    open();
    typeInto("accout_TextField", "lusheng");
    press("account_safe_text");
    press(button);
    for (const auto& [field, text] : fields) typeInto(field, text);
  };
  const auto changePassword = [&](const std::string& from, const std::string& to) {
    fill("修改密码", {{"旧密码", from}, {"新密码", to}, {"确认密码", to}});
    press("yes_text");
  };
  // Asks for no old password: the code sent to the phone takes its place.
  const auto recover = [&](const std::string& code, const std::string& to) {
    fill("找回密码", {{"验证码", code}, {"新密码", to}, {"确认密码", to}});
    press("yes_text");
  };
  open();
  logIn("lusheng", "secret1");

  // Three ways in for a stranger: a guessed old password, a guessed code while no phone is bound,
  // and binding a phone of his own with a guessed password. The last must leave the code field
  // empty.
  changePassword("guess1", "stolen");
  EXPECT_TRUE(has("账号或密码不对"));
  recover("135790", "stolen");
  EXPECT_TRUE(has("账号没有绑定手机"));
  fill("绑定手机", {{"密码", "guess2"}, {"手机号", "13900000000"}});
  press("获取验证码");
  EXPECT_EQ(find<pv::TextField>("验证码")->getString(), "");

  typeInto("密码", "secret1");
  press("获取验证码");
  const std::string code = find<pv::TextField>("验证码")->getString();
  EXPECT_EQ(code.size(), 6U) << "it fills itself in";
  EXPECT_TRUE(has("请记下验证码，找回密码、解绑手机都要用"));
  press("yes_text");
  // Differs from the real code whatever was drawn: if that is 135790, the guess becomes 135791.
  const std::string other = code == "135790" ? "135791" : "135790";
  recover(other, "stolen");
  EXPECT_TRUE(has("验证码不对"));
  // The right password alone doesn't unbind the phone, the code has to be right as well.
  fill("解绑手机", {{"密码", "secret1"}, {"验证码", other}});
  press("yes_text");
  EXPECT_TRUE(has("验证码不对"));

  // "short" has five characters and six are the least, so the form itself refuses it and the
  // number of questions stays the same.
  const auto sent = asked("user_password").size();
  recover(code, "short");
  EXPECT_EQ(asked("user_password").size(), sent);
  // The code from binding the phone still works here, after the wrong guesses in between.
  recover(code, "secret2");
  press("loginBtn");
  EXPECT_TRUE(has("btn_start")) << "the form has the new password";
  changePassword("secret2", "secret3");
  press("loginBtn");
  EXPECT_TRUE(has("btn_start"));
  open();
  logIn("lusheng", "secret2");
  EXPECT_TRUE(has("账号或密码不正确"));
  logIn("lusheng", "secret3");
  EXPECT_TRUE(has("btn_start"));
}

// The answer to the first tap is held back until the lock has ended, so the second tap does reach
// the form. Still only one question may go out.
TEST_F(Accounts, ImpatientTapsChangeThePasswordOnce) {
  open();
  logIn("lusheng", "secret1");
  open();
  typeInto("accout_TextField", "lusheng");
  press("account_safe_text");
  press("修改密码");
  typeInto("旧密码", "secret1");
  for (const char* field : {"新密码", "确认密码"}) typeInto(field, "secret2");
  backEnd.misbehave("", {.delay = 1});
  tap("yes_text");
  run(10);  // the screen is locked no longer
  tap("yes_text");
  // The login button comes back once the change has succeeded. The further wait gives a second
  // answer, if there were one, time to show its message.
  waitFor("loginBtn");
  wait();
  EXPECT_EQ(asked("user_password").size(), 1U);
  EXPECT_FALSE(has("账号或密码不对")) << "it has changed, and the second request had the old one";
}

TEST_F(Accounts, GuessesEndSoonWhateverTheWayIn) {
  open();
  logIn("lusheng", "secret1");
  for (int i = 0; i < 3; ++i) {
    open();
    logIn("lusheng", "guess");
  }
  // Wrong old passwords count together with wrong logins: three of each make six, though neither
  // way alone has had more than three.
  for (int i = 0; i < 3; ++i) {
    EventDispatcher::dispatchEvent(EventType::LOGIN_HTTP_CHANGE_PASSWORD,
                                   {{.userName = "lusheng", .password = "guess", .newPassword = "stolen"}});
    settle();
  }
  EXPECT_TRUE(has("密码输错太多次了，请稍等片刻再试"));
  open();
  logIn("lusheng", "secret1");
  EXPECT_TRUE(has("密码输错太多次了，请稍等片刻再试")) << "or a guess would show itself";
  // After this time the right password is accepted again, so the lock doesn't last.
  skipTime(standin::Accounts::SECONDS_PER_PASSWORD);
  logIn("lusheng", "secret1");
  EXPECT_TRUE(has("btn_start"));

  open();
  auto& accounts = server().accounts;
  // Code and phone are set at the server, which spares the way through the form. The guess "1" is
  // sent as an event because the form's check wants six digits.
  const std::string code = accounts.drawPhoneCode("lusheng");
  accounts.setPhone("lusheng", "13800000000");
  for (int i = 0; i < 6; ++i) {
    EventDispatcher::dispatchEvent(EventType::LOGIN_HTTP_FIND_PASSWORD,
                                   {{.userName = "lusheng", .newPassword = "stolen", .validationCode = "1"}});
    settle();
  }
  EXPECT_TRUE(has("验证码输错太多次了，请过十分钟再试"));
  skipTime(standin::Accounts::SECONDS_PER_CODE);
  // The wrong guesses only block the code for a while. They neither use it up nor replace it.
  EXPECT_EQ(accounts.checkPhoneCode("lusheng", code), standin::Accounts::Answer::right);
}

// Sent as an event, so the refusal doesn't depend on the checks of the form.
TEST_F(Accounts, ANameThatIsTooLongIsRefused) {
  open();
  EventDispatcher::dispatchEvent(EventType::LOGIN_HTTP_REGISTER,
                                 {{.userName = std::string(97, 'a'), .password = PASSWORD}});
  wait();
  EXPECT_TRUE(has("账号太长"));
}

// Neither registering nor changing the password may take hold, so afterwards two different
// passwords must both log in.
TEST_F(Accounts, TheDemoIsOpenToEverybodyAndStaysSo) {
  open();
  EventDispatcher::dispatchEvent(EventType::LOGIN_HTTP_REGISTER,
                                 {{.userName = "demo", .password = "mine12"}});
  wait();
  EXPECT_TRUE(has("账号已被注册"));
  EventDispatcher::dispatchEvent(EventType::LOGIN_HTTP_CHANGE_PASSWORD,
                                 {{.userName = "demo", .password = "mine12", .newPassword = "mine34"}});
  wait();
  EXPECT_TRUE(has("demo 人人可用，不能改动"));
  for (const char* password : {"mine12", "other1"}) {
    open();
    logIn("demo", password);
    EXPECT_TRUE(has("btn_state_game"));
  }
}

TEST_F(Accounts, InputsAreChecked) {
  given.DEBUG = false;
  open();
  const auto password = [](const std::string& text) { return Config::checkPassword(text); };
  // No tips means that the value is accepted. Lengths are tried at the edge: six characters pass,
  // five don't. A wrong character is reported without a remark on the length, as with "12a". The
  // second argument of checkPassword is the repeated password, and an empty one counts as
  // different, so "密a" gets two tips.
  const struct {
    bool (*check)(const std::string&);
    const char* value;
    std::vector<const char*> tips;
  } cases[] = {
      {Config::checkAccount, "lu_sheng9", {}},
      {Config::checkAccount, "abc", {"账号太短了"}},
      {Config::checkAccount, "a<b", {"账号中含有不能使用的字符: <"}},
      {Config::checkPhoneNum, "", {}},
      {Config::checkPhoneNum, "010-1234", {}},
      {Config::checkPhoneNum, "+86", {"手机号只能由数字组成"}},
      {Config::checkValidationCode, "123456", {}},
      {Config::checkValidationCode, "12345", {"验证码应为6位数字"}},
      {Config::checkValidationCode, "12a", {"验证码只能由数字组成:a"}},
      {password, "123456", {}},
      {password, "12345", {"密码长度应为6到32位"}},
      {[](const std::string& text) { return Config::checkPassword(text, "123456"); },
       "123457",
       {"两次输入的密码不一致"}},
      {[](const std::string& text) { return Config::checkPassword(text, ""); },
       "密a",
       {"密码中含有不能使用的字符: 密", "两次输入的密码不一致"}},
  };
  for (const auto& [check, value, tips] : cases) {
    EXPECT_EQ(check(value), tips.empty()) << value;
    for (const char* tip : tips) {
      EXPECT_TRUE(has(tip)) << tip;
      run(0.65);  // until the next one comes
    }
    // Lets the last tip vanish. One left over could be found by the next case and pass for its
    // own.
    run(3);
    EXPECT_EQ(LayerManager::layers().messageLayer->getChildrenCount(), 0U) << value;
  }
}

// Until the SDK reports that it is ready, the back end must not be asked. After that the question
// goes out without a tap, and the button only enters the game.
TEST_F(Accounts, AChannelsSdkLogsIn) {
  given.SDK_LOGIN = true;
  Sdk::getInstance().setInited(false);
  open();
  EXPECT_EQ(asked("dravik").size(), 0U);
  Sdk::getInstance().report(Sdk::Event::Inited);
  wait(1);
  EXPECT_EQ(asked("dravik"),
            std::vector<std::string>{"channel_id=1&game_id=1&platform=test&session_id=sample&uid=sample"});
  tap("enter_game_text");
  wait();
  EXPECT_EQ(server().last<Protos::ClientLoginAuth>().accountName, "demo");
  EXPECT_FALSE(Cache::loginCache().getActorList().empty());
}

TEST_F(Accounts, ACanceledSdkLoginCanBeTriedAgain) {
  given.SDK_LOGIN = true;
  int logins = 0;
  // Counts the login calls, as the comparison adds 1 for these and 0 for others. The empty reply
  // leaves the login pending.
  Sdk::getInstance().setScript([&](const std::string& call, const std::string&) {
    logins += call == "login";
    return "";
  });
  open();
  EXPECT_EQ(logins, 1);
  // Taps the button's place on the screen while the first login is pending, which must not start a
  // second one.
  tap(find("enter_game_text")->toScreen().apply(pv::Point{20, 20}));
  EXPECT_EQ(logins, 1);
  Sdk::getInstance().report(Sdk::Event::LoginCanceled);
  run(0.1);
  tap("enter_game_text");
  EXPECT_EQ(logins, 2);
  run(8.1);  // silence counts as well
  tap("enter_game_text");
  EXPECT_EQ(logins, 3);
}

TEST_F(Accounts, EachChannelIsVerifiedInItsWay) {
  open();
  const std::string version = "&version=" + Settings::SCRIPT_VERSION();
  // Each row has the channel's type, the action it asks, the fields sent, the reply, and the token
  // and notice that must result. Most channels decode the token key, so "a%2Bb+c" is sent as "a+b
  // c", while zq_appstore sends it unchanged. Likewise "u%31" becomes "u1" for quillo_appstore
  // only. If the reply has no access_token, ios_marnet and zq_appstore fall back on the token they
  // sent, and others report an empty one.
  const struct {
    const char *type, *action;
    std::string params;
    const char *reply, *token, *notice;
  } cases[] = {
      {"jail_break", "dravik", "channel_id=1&game_id=g&platform=noplatform&session_id=a+b c&uid=ac",
       R"({"user_id": "u", "access_token": "t"})", "t", R"({"code":0,"loginInfo":{"token":"t","uid":"u"}})"},
      {"dravik", "dravik", "channel_id=1&game_channel_id=7&game_id=g&platform=test&session_id=a+b c&uid=ac",
       R"({"user_id": "u"})", "none", ""},
      {"tesmor2_appstore", "dv_appstore", "platform=noplatform&session_id=a+b c",
       R"({"user_id": "u", "access_token": "t", "jsonInfo": "info"})", "t", "info"},
      {"appstore", "dv_appstore", "platform=noplatform&session_id=a+b c", R"({"user_id": "u"})", "", ""},
      {"hobrinx_appstore", "hobrin_appstore", "platform=noplatform&session_id=a+b c&uid=u%31",
       R"({"user_id": "u"})", "", ""},
      {"pelt_appstore", "pelt_appstore", "platform=noplatform&session_id=a+b c&uid=u%31",
       R"({"user_id": "u", "access_token": "t"})", "t", ""},
      {"sorvo_appstore", "noplatform", "platform=noplatform&session_id=a+b c&uid=o" + version,
       R"({"user_id": "u"})", "", ""},
      {"ios_marnet", "mn_appstore", "platform=noplatform&session_id=a+b c" + version, R"({"user_id": "u"})",
       "a+b c", R"({"code":0,"loginInfo":{"token":"a+b c","uid":"u"}})"},
      {"quillo_appstore", "quillo_appstore", "platform=noplatform&userid=u1&usertoken=a+b c",
       R"({"user_id": "u", "access_token": "t"})", "t", R"({"code":0,"loginInfo":{"token":"t","uid":"u"}})"},
      {"zq_appstore", "zq_appstore", "login_account=acc&session_id=a%2Bb+c&user_id=acc",
       R"({"user_id": "u"})", "a%2Bb+c", ""},
  };
  for (const auto& [type, action, params, reply, expected, expectedNotice] : cases) {
    backEnd.answer(action, [text = std::string(reply)](const BackEnd::Question&) { return text; });
    // "none" stays if the callback isn't called, as in the second row, which differs from a
    // callback with an empty token.
    std::string token = "none", notice;
    Sdk::getInstance().setScript([&](const std::string&, const std::string& text) {
      notice = text;
      return "";
    });
    auto data = *jsonDecode(
        R"({"tokenKey": "a%2Bb+c", "channel_id": 1, "game_id": "g", "acode": "ac", "uid": "u%31", "openId": "o",
            "account": "acc", "game_channel_id": "7"})");
    AgentLogin::getUserInfo(data.set("us_type", type),
                            [&](const AgentLogin::User& user) { token = user.token; }, {});
    wait(0);
    // Several rows share an action, so only the latest question belongs to this row.
    EXPECT_EQ(asked(action).back(), params) << type;
    EXPECT_EQ(token, expected) << type;
    EXPECT_EQ(notice, expectedNotice) << type;
  }
}

// The game shows its own form for name and password and hands both to the SDK.
TEST_F(Accounts, AChannelWithoutAWindowGetsOurs) {
  given.SDK_LOGIN = true;
  given.AGENT_CODE = "tesmor_appstore";
  std::string said;
  Sdk::getInstance().setScript([&](const std::string& call, const std::string& text) {
    said = call + text;
    return R"({"us_type": "tesmor_appstore", "tokenKey": "k"})";
  });
  open();
  typeInto("acount_text", "lusheng");
  tap("loginAccount");
  // Still empty, so neither opening the screen nor a tap without a password has called the SDK.
  EXPECT_EQ(said, "");
  typeInto("passport_text", "246810");
  tap("loginAccount");
  wait(1);
  EXPECT_EQ(said, R"(loginAccount{"password":"246810","username":"lusheng"})");
  EXPECT_FALSE(has("acount_text"));
  // The account played is not the name typed into the form, which was lusheng.
  EXPECT_EQ(Cache::loginCache().getUserName(), "demo");

  Sdk::getInstance().setScript({});
  open();
  // The form remembers the name for the next time, but not the password.
  EXPECT_EQ(find<pv::TextField>("acount_text")->getString(), "lusheng");
  EXPECT_EQ(find<pv::TextField>("passport_text")->getString(), "");
}

// The back end's requests about the game's own accounts.
#include "Accounts.h"
#include "BackEnd.h"
#include "Refusal.h"

using namespace standin;
using Question = BackEnd::Question;

namespace {

constexpr std::size_t LONGEST_NUMBER = 20;  // of a phone

void requireOwn(const std::string& name) { require(name != DEMO_ACCOUNT, "demo 人人可用，不能改动"); }

// Asking has effects: a wrong password uses up a try, and an account that has none yet takes this
// one. An unknown name gets the same refusal as a wrong password.
void requirePassword(Accounts& accounts, const Question& question) {
  const auto answer = accounts.checkPassword(question.field("userName"), question.field("password"));
  require(answer != Accounts::Answer::tooManyWrong, "密码输错太多次了，请稍等片刻再试");
  require(answer == Accounts::Answer::right, "账号或密码不对");
}

void requirePhoneCode(Accounts& accounts, const Question& question) {
  const auto answer = accounts.checkPhoneCode(question.field("userName"), question.field("auth_code"));
  require(answer != Accounts::Answer::tooManyWrong, "验证码输错太多次了，请过十分钟再试");
  require(answer == Accounts::Answer::right, "验证码不对");
}

/// There are no text messages here. The player gets the code when he binds his phone, and is told to note it.
[[noreturn]] void refuseToSendCode() { refuse("这里收不到短信，请填绑定手机时记下的验证码"); }

// What these return is the "result" of the answer.

std::string check(Accounts& accounts, const Question& question) {
  const std::string name = question.field("userName");
  if (question.field("step") == "phone") return accounts.hasPhone(name) ? "bound" : "";
  return accounts.exists(name) ? "taken" : "";
}

std::string enroll(Accounts& accounts, const Question& question) {
  const std::string name = question.field("userName"), password = question.field("password");
  require(!name.empty() && !password.empty(), "请输入账号和密码");
  require(Accounts::isValidName(name), "账号太长");
  require(!accounts.exists(name), "账号已被注册");
  require(accounts.add(name), "账号已被注册");  // by somebody else, at this very moment
  requirePassword(accounts, question);          // which is the first one, and counts from now on
  return "";
}

std::string changePhone(Accounts& accounts, const Question& question) {
  const std::string name = question.field("userName"), step = question.field("step");
  requireOwn(name);
  // Every step needs the password, even the one that only draws a code. A right one also proves
  // that the account exists; `drawPhoneCode` and `setPhone` throw for an unknown name.
  requirePassword(accounts, question);
  if (step == "bind_code") {
    require(!accounts.hasPhone(name), "账号已绑定手机，请先解绑");
    return accounts.drawPhoneCode(name);
  }
  if (step == "unbind_code") refuseToSendCode();
  // Any step left but "bind" keeps the number empty, which unbinds the phone.
  const std::string number = step == "bind" ? question.field("phoneNum") : "";
  require(step != "bind" || !number.empty(), "请输入手机号");
  require(number.size() <= LONGEST_NUMBER, "手机号太长");
  // The code comes last, since a wrong one uses up a try: a missing or overlong number costs none.
  requirePhoneCode(accounts, question);
  accounts.setPhone(name, number);
  return "";
}

std::string changePassword(Accounts& accounts, const Question& question) {
  const std::string name = question.field("userName"), step = question.field("step");
  const std::string password = question.field("newPassword");
  requireOwn(name);
  if (step == "change") {
    require(!password.empty(), "请输入新密码");
    requirePassword(accounts, question);
  } else {
    // Unbinding clears only the number and leaves the hash of the code. Without this check the old
    // code could still set a password, and so could one drawn for a phone that was never bound.
    require(accounts.hasPhone(name), "账号没有绑定手机");
    if (step == "find_code") refuseToSendCode();
    require(!password.empty(), "请输入新密码");
    requirePhoneCode(accounts, question);
  }
  // Both ways have proved by now that the account exists, as `setPassword` needs.
  accounts.setPassword(name, password);
  return "";
}

}  // namespace

void addAccountRequests(BackEnd& backEnd, Accounts& accounts) {
  const auto answer = [&](const char* request, auto result) {
    // The handler runs after this call has ended, so it keeps its own copy of `result`, but only a
    // reference to the accounts.
    backEnd.answer(request, [&accounts, result](const Question& question) {
      try {
        return pv::Json().set("result", result(accounts, question)).print();
      } catch (const Refusal& refusal) {
        // A refusal is answered with code 1 and the text for the player, without a "result". Other
        // exceptions pass through to the web server.
        return pv::Json().set("code", 1).set("reason", refusal.what()).print();
      }
    });
  };
  answer("user_check", check);
  answer("register", enroll);
  answer("user_phone", changePhone);
  answer("user_password", changePassword);
}

// The back end's requests about the game's own accounts.
#include <chrono>
#include <condition_variable>
#include <memory>
#include <mutex>
#include <set>

#include "Accounts.h"
#include "BackEnd.h"
#include "Refusal.h"

using namespace standin;
using Question = BackEnd::Question;

namespace {

constexpr std::size_t LONGEST_NUMBER = 20;  // of a phone

/// A crowd of requests that compute the hash of a password would take all processors, and all connections. So
/// there are a few places for them, and an account has one at most.
class Places {
 public:
  /// Waits for a while until there is one.
  bool take(const std::string& account) {
    std::unique_lock lock(mutex_);
    const auto isFree = [&] { return accounts_.size() < MOST && !accounts_.contains(account); };
    if (!left_.wait_for(lock, std::chrono::seconds(2), isFree)) return false;
    accounts_.insert(account);
    return true;
  }
  void leave(const std::string& account) {
    const std::lock_guard lock(mutex_);
    accounts_.erase(account);
    left_.notify_all();
  }

 private:
  static constexpr std::size_t MOST = 4;

  std::mutex mutex_;
  std::condition_variable left_;
  std::set<std::string> accounts_;  // of those who have one
};

void requireOwn(const std::string& name) { require(name != DEMO_ACCOUNT, "demo 人人可用，不能改动"); }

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
  require(accounts.admitNewcomer(), "新来的人太多了，请改天再试");
  require(accounts.add(name), "账号已被注册");  // by somebody else, at this very moment
  requirePassword(accounts, question);          // which is the first one, and counts from now on
  return "";
}

std::string changePhone(Accounts& accounts, const Question& question) {
  const std::string name = question.field("userName"), step = question.field("step");
  requireOwn(name);
  requirePassword(accounts, question);
  if (step == "bind_code") {
    require(!accounts.hasPhone(name), "账号已绑定手机，请先解绑");
    return accounts.drawPhoneCode(name);
  }
  if (step == "unbind_code") refuseToSendCode();
  const std::string number = step == "bind" ? question.field("phoneNum") : "";
  require(step != "bind" || !number.empty(), "请输入手机号");
  require(number.size() <= LONGEST_NUMBER, "手机号太长");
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
    require(accounts.hasPhone(name), "账号没有绑定手机");
    if (step == "find_code") refuseToSendCode();
    require(!password.empty(), "请输入新密码");
    requirePhoneCode(accounts, question);
  }
  accounts.setPassword(name, password);
  return "";
}

}  // namespace

void addAccountRequests(BackEnd& backEnd, Accounts& accounts) {
  const auto answer = [&](const char* request, auto result) {
    backEnd.answer(request, [&accounts, result](const Question& question) {
      try {
        return pv::Json().set("result", result(accounts, question)).print();
      } catch (const Refusal& refusal) {
        return pv::Json().set("code", 1).set("reason", refusal.what()).print();
      }
    });
  };
  const auto answerInTurn = [&, places = std::make_shared<Places>()](const char* request, auto result) {
    answer(request, [places, result](Accounts& all, const Question& question) {
      const std::string account = question.field("userName");
      require(places->take(account), "服务器繁忙，请稍后再试");
      const std::shared_ptr<void> place(nullptr, [&](void*) { places->leave(account); });
      return result(all, question);
    });
  };
  answer("user_check", check);
  answerInTurn("register", enroll);
  answerInTurn("user_phone", changePhone);
  answerInTurn("user_password", changePassword);
}

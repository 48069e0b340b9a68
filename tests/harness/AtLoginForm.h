#pragma once

#include "BackEnd.h"
#include "GameTest.h"
#include "engine/widgets/TextField.h"

/// Adds a real back end to a fixture, so that a test can begin at the login form.
template <class Game>
class AtLoginForm : public Game {
 protected:
  AtLoginForm() {
    Settings& addresses = this->given;
    addresses.ENTRY_URL = backEnd.address() + "base/entrance_list?";
    addresses.agent.centerURL = addresses.agent.loginURL = backEnd.address() + "center";
    this->answer("http://127.0.0.1:" + std::to_string(backEnd.port()), nullptr);
    addAccountRequests(backEnd, this->server().accounts);
    setNotices("[]");
  }

  /// Sets the notices, a list in JSON.
  void setNotices(const std::string& list) {
    backEnd.answer("notices",
                   [list](const BackEnd::Question&) { return R"({"ret": 1, "result": )" + list + "}"; });
  }

  /// Logs in as far as the roles of an account. A name that nobody has used makes a new account.
  void logIn(const std::string& account, const std::string& password = Game::PASSWORD) {
    this->typeInto("accout_TextField", account);
    typePassword(password);
    this->tap("loginBtn");
    this->wait();
  }

  /// Without return, which would log in.
  void typePassword(const std::string& password) {
    this->template find<pv::TextField>("passport_TextField")->setString("");
    this->tap("passport_TextField");
    this->type(password);
  }

  BackEnd backEnd;
};

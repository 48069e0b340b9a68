// The whole client with its back end and its game server, at the login form.
#pragma once

#include "BackEnd.h"
#include "GameTest.h"
#include "engine/widgets/TextField.h"

class Login : public GameTest {
 protected:
  Login() {
    given.ENTRY_URL = backEnd.address() + "base/entrance_list?";
    given.agent.centerURL = given.agent.loginURL = backEnd.address() + "center";
    answer("http://127.0.0.1:" + std::to_string(backEnd.port()), nullptr);
    setNotices("[]");
  }

  /// A list in JSON; the window with them opens by itself, unless there are none.
  void setNotices(const std::string& list) {
    backEnd.answer("notices",
                   [list](const BackEnd::Question&) { return R"({"ret": 1, "result": )" + list + "}"; });
  }

  /// To the roles of an account; a name that nobody has used is a fresh one.
  void logIn(const std::string& account) {
    typeInto("accout_TextField", account);
    typeInto("passport_TextField", "246810");
    tap("loginBtn");
    wait();
  }

  BackEnd backEnd;
};

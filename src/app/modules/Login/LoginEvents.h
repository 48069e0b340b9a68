// What the login's screens tell one another, and what others may ask of the login.
#pragma once

#include <functional>
#include <string>

#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamedefine/client/EventType.h"

enum class LoginCommand {
  login,           // connects and logs in with the account that is known
  serverListView,  // once the account and the password are known
  noticeView,      // shows the notices over the screen, or takes them away
  loginView,
  registerAccountInfo,
};

struct EventType::LoginCommon {
  LoginCommand command = LoginCommand::login;
  bool isVisible = true;  // of the notices
};

/// A tip of the login, shown at its top.
struct EventType::LoginShowTips {
  std::string text;
};

/// The screens that the login shows one at a time.
enum class LoginView {
  module_login_view,
  module_server_view,
  module_select_role_view,
  module_create_role_view,
  module_delete_role_view,
  module_register_account_view,
  module_account_safe_view,
  module_change_code_view,
  module_find_code_view,
  module_account_bind_view,
};
struct EventType::LoginEnterView {
  LoginView id = LoginView::module_login_view;
};

/// Requests to the back end, and what is called when they are answered.
struct LoginRequest {
  std::function<void()> onSuccess = {}, onFailed = {};
};
struct EventType::LoginHttpGetEntranceInfo : LoginRequest {};
struct EventType::LoginHttpServerlist : LoginRequest {};
struct EventType::LoginHttpUpdateLoginInfo : LoginRequest {};
struct EventType::LoginHttpNotice : LoginRequest {};

/// What `UIMap::PROLOGUE_LAYER` opens with.
struct Prologue {
  std::function<void()> endCallback = {};  // the story has been told
};

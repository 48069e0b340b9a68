// The payloads of the login's events.
#pragma once

#include <functional>
#include <string>

#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamedefine/client/EventType.h"
#include "app/gamedefine/client/HttpActionType.h"
#include "engine/core/Owner.h"

enum class LoginCommand {
  login,           // connects and logs in with the account in the cache
  serverListView,  // opens the server list, if account and password are typed
  noticeView,      // shows or hides the notices
  loginView,
  lockScreen,  // shows or hides a turning circle that keeps taps away
};

struct EventType::LoginCommon {
  LoginCommand command = LoginCommand::login;
  bool isVisible = true;  // the notices or the circle
};

/// Shows a line of text at the top of the login screen.
struct EventType::LoginShowTips {
  std::string text;
};

/// The screens that the login shows one at a time.
enum class LoginView {
  module_login_view,
  module_server_view,
  module_select_role_view,
  module_create_role_view,
  module_career_role_view,  // creation by career instead of by looks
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

/// The callbacks of a request to the back end.
struct LoginRequest {
  pv::OwnedCallback<> onSuccess = {}, onFailed = {};
};
struct EventType::LoginHttpGetEntranceInfo : LoginRequest {};
struct EventType::LoginHttpServerlist : LoginRequest {};
struct EventType::LoginHttpUpdateLoginInfo : LoginRequest {};
struct EventType::LoginHttpNotice : LoginRequest {};
struct EventType::LoginHttpRecommendSrv : LoginRequest {};

/// The opening values of `UIMap::PROLOGUE_LAYER`.
struct Prologue {
  std::function<void()> endCallback = {};  // called after the view has closed
};

/// A request about one of the game's own accounts. Unused fields stay empty.
struct AccountRequest {
  std::string userName = {}, password = {}, newPassword = {}, phoneNum = {}, validationCode = {};
  /// Also called after the form has closed, since the account has changed: wrap in `owned(…)` what touches
  /// the form.
  std::function<void(const std::string& result)> onSuccess = {};
  pv::OwnedCallback<> onFailed = {};  // the reason shows as a tip in any case
};

// `STEP` tells requests of one action apart.

/// The result is empty for a free name.
struct EventType::LoginHttpCheckAccountValid : AccountRequest {
  static constexpr const char *ACTION = HttpActionType::USER_CHECK, *STEP = "name";
};
/// The result is empty when no phone is bound.
struct EventType::LoginHttpCheckBind : AccountRequest {
  static constexpr const char *ACTION = HttpActionType::USER_CHECK, *STEP = "phone";
};
struct EventType::LoginHttpRegister : AccountRequest {
  static constexpr const char *ACTION = HttpActionType::REGISTER, *STEP = "";
};
/// The result is the code.
struct EventType::LoginHttpPhoneBindCode : AccountRequest {
  static constexpr const char *ACTION = HttpActionType::PHONE, *STEP = "bind_code";
};
struct EventType::LoginHttpPhoneBind : AccountRequest {
  static constexpr const char *ACTION = HttpActionType::PHONE, *STEP = "bind";
};
struct EventType::LoginHttpPhoneUnbindCode : AccountRequest {
  static constexpr const char *ACTION = HttpActionType::PHONE, *STEP = "unbind_code";
};
struct EventType::LoginHttpPhoneUnbind : AccountRequest {
  static constexpr const char *ACTION = HttpActionType::PHONE, *STEP = "unbind";
};
struct EventType::LoginHttpChangePassword : AccountRequest {
  static constexpr const char *ACTION = HttpActionType::PASSWORD, *STEP = "change";
};
struct EventType::LoginHttpFindPasswordCode : AccountRequest {
  static constexpr const char *ACTION = HttpActionType::PASSWORD, *STEP = "find_code";
};
struct EventType::LoginHttpFindPassword : AccountRequest {
  static constexpr const char *ACTION = HttpActionType::PASSWORD, *STEP = "find";
};

/// Tells the registration view whether the typed name is free.
struct EventType::LoginRegisterCommon {
  bool value = false;
};
/// Hands the verification code to the view that binds a phone.
struct EventType::LoginBindCodeCommon {
  std::string code;
};

#include "app/modules/Login/Config.h"

#include "app/common/langReader.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/globalvar/Settings.h"
#include "app/managers/MsgManager.h"

namespace Config {
namespace {

constexpr std::string_view digits = "0123456789";

void tip(int text, const std::string& more = {}) {
  MsgManager::showRollTipsMsg(langReader::getString(text) + literal(more));
}

/// The first characters in a row that are neither digits nor, with `letters`, ASCII letters nor in `others`.
std::string badRun(std::string_view value, bool letters, std::string_view others) {
  const auto good = [&](char c) {
    return digits.find(c) != digits.npos || others.find(c) != others.npos ||
           (letters && ((c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z')));
  };
  const auto from = std::find_if_not(value.begin(), value.end(), good);
  return {from, std::find_if(from, value.end(), good)};
}

}  // namespace

void enter(LoginView id) { EventDispatcher::dispatchEvent(EventType::LOGIN_ENTER_VIEW, {id}); }
void lockScreen(bool locked) {
  EventDispatcher::dispatchEvent(EventType::LOGIN_COMMON, {LoginCommand::lockScreen, locked});
}

double font_width() {
  // confirm the password
  return PVUI::newLabel({.text = langReader::getString(101014), .style = {.size = 24}})
      ->getContentSize()
      .width;
}

std::size_t getAccountValidLen() { return settings().DEBUG ? 1 : 4; }

bool checkAccount(const std::string& value) {
  const std::string bad = badRun(value, true, "_");
  if (!bad.empty()) {
    tip(101036, ": " + bad);  // the account has forbidden characters
    return false;
  }
  if (value.size() < getAccountValidLen()) {
    tip(101037);  // the account is too short
    return false;
  }
  return true;
}

bool checkPassword(const std::string& value, const std::optional<std::string>& newPassword) {
  const std::string bad = badRun(value, true, "_@!#$%^*.~");
  if (!bad.empty()) {
    tip(101035, ": " + bad);  // the password has forbidden characters
  } else if (value.size() < 6 || value.size() > password_max_len) {
    tip(101038);  // a password has 6 to 32 characters
    return false;
  }
  if (newPassword && *newPassword != value) {
    tip(101039);  // the passwords differ
    return false;
  }
  return bad.empty();
}

bool checkPhoneNum(const std::string& value) {
  if (!badRun(value, false, "-").empty()) {
    tip(101034);  // phone numbers have digits only
    return false;
  }
  return true;
}

bool checkValidationCode(const std::string& value) {
  const std::string bad = badRun(value, false, "");
  if (!bad.empty()) {
    tip(101040, ":" + bad);  // the code has digits only
    return false;
  }
  if (value.size() != validationCodeLen) {
    tip(101041);  // the code has 6 digits
    return false;
  }
  return true;
}

}  // namespace Config

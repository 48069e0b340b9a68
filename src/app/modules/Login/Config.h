// What the login's screens share: the way from one to another, and what they accept as an account, a password
// or a code.
#pragma once

#include <optional>
#include <string>

#include "app/modules/Login/LoginEvents.h"

namespace Config {

inline constexpr int account_max_len = 15;
inline constexpr std::size_t validationCodeLen = 6;

void enter(LoginView id);

/// Of the caption that all others before an input are spread to.
double font_width();

// False, and a tip that says why, for a text that can't be used.
bool checkAccount(const std::string& value);
/// With `newPassword`, the one typed again, both must be the same.
bool checkPassword(const std::string& value, const std::optional<std::string>& newPassword = {});
bool checkPhoneNum(const std::string& value);
bool checkValidationCode(const std::string& value);

std::size_t getAccountValidLen();

}  // namespace Config

// Helpers of the login's screens: switching between them, and validating their input.
#pragma once

#include <optional>
#include <string>

#include "app/modules/Login/LoginEvents.h"

namespace Config {

inline constexpr int account_max_len = 15;
inline constexpr int password_max_len = 32;
inline constexpr std::size_t validationCodeLen = 6;

void enter(LoginView id);
/// Keeps taps away, with a turning circle, for ten seconds at most.
void lockScreen(bool locked);

/// The width to which the captions of the inputs are spread.
double font_width();

// For an invalid text these show a tip with the reason and return false.
bool checkAccount(const std::string& value);
/// `newPassword` is the repeated input, which must be equal.
bool checkPassword(const std::string& value, const std::optional<std::string>& newPassword = {});
bool checkPhoneNum(const std::string& value);
bool checkValidationCode(const std::string& value);

std::size_t getAccountValidLen();

}  // namespace Config

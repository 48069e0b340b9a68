// The players' accounts: one store for the game server and the back end.
#pragma once

#include <map>
#include <mutex>
#include <optional>
#include <string>

#include "Password.h"

namespace standin {

/// Everybody's account, to try the game with. Any password opens it, and nobody can change it.
inline constexpr const char* DEMO_ACCOUNT = "demo";

/// Both servers ask from threads of their own. The lock is never held while a hash is computed, since all
/// players would wait for it.
class Accounts {
 public:
  enum class Answer { right, wrong, tooManyWrong };

  /// A new name makes an account.
  Answer logIn(const std::string& name, const std::string& password);

  /// Whether an account can have this name.
  static bool isValidName(const std::string& name);
  bool exists(const std::string& name) const;
  /// Adds an account that has no password yet. False if the name is taken or not valid.
  bool add(const std::string& name);
  /// An account without a password takes this one.
  Answer checkPassword(const std::string& name, const std::string& password);
  void setPassword(const std::string& name, const std::string& password);

  /// The code proves later whose phone it is. It is kept as a hash, like a password.
  std::string drawPhoneCode(const std::string& name);
  Answer checkPhoneCode(const std::string& name, const std::string& code);
  bool hasPhone(const std::string& name) const;
  /// An empty number unbinds the phone.
  void setPhone(const std::string& name, const std::string& number);

  // Whoever guesses is held up, and the owner with him. So this takes no more than a moment for passwords;
  // codes are short, and seldom needed.
  static constexpr int WRONG_IN_A_ROW = 5;
  static constexpr double SECONDS_PER_PASSWORD = 10, SECONDS_PER_CODE = 600;
  /// Called at these intervals: each account may be tried once more.
  void allowOnePassword();
  void allowOneCode();

  /// For a `SaveFile`. Restoring returns what it had to drop. It throws `pv::Error`, and changes nothing, if
  /// the accounts can't be read.
  pv::Json save() const;
  saved::Dropped restore(const pv::Json& json);

 private:
  struct Account {
    Password password;
    std::string phone;
    Password phoneCode;
    SAVED(Account, password, phone, phoneCode);
  };
  using Tries = std::map<std::string, int>;  // wrong ones in a row, by account

  std::optional<Account> find(const std::string& name) const;
  /// False if the account has a password already.
  bool setFirstPassword(const std::string& name, const Password& password);
  Answer check(const std::string& name, Password Account::*secret, const std::string& text, Tries& wrong);

  mutable std::mutex mutex_;
  std::map<std::string, Account> byName_;
  Tries wrongPasswords_, wrongCodes_;
};

}  // namespace standin

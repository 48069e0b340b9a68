#pragma once

#include <map>
#include <string>

#include "Password.h"

namespace standin {

/// Names fill the save file, so they have a limit: some 32 characters.
inline bool isValidAccountName(const std::string& name) { return !name.empty() && name.size() <= 96; }

/// An account that was registered with the back end.
struct Account {
  Password password;
  std::string phone;
  SAVED(Account, password, phone);
};

struct Accounts {
  std::map<std::string, Account> byName;
  SAVED(Accounts, byName);
};

}  // namespace standin

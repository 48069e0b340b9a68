#pragma once

#include <map>
#include <string>

#include "Password.h"

namespace standin {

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

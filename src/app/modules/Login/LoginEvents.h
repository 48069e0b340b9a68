// What others may ask of the login.
#pragma once

#include "app/gamedefine/client/EventType.h"

enum class LoginCommand {
  login,  // connects and logs in with the account that is known
};

struct EventType::LoginCommon {
  LoginCommand command;
};

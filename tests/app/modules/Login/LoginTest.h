// The whole client with its back end and its game server, at the login form.
#pragma once

#include "AtLoginForm.h"
#include "engine/widgets/TextField.h"

using Login = AtLoginForm<GameTest>;

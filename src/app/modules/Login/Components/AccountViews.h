// The screens for the game's own accounts: registration, password and phone.
#pragma once

#include "engine/scene/Node.h"

pv::Node::Ptr newRegisterAccountView();
/// The menu for the account's security, which opens the next three views.
pv::Node::Ptr newAccountSafeView();
pv::Node::Ptr newAccountBindView();  // binds or unbinds a phone
pv::Node::Ptr newChangeCodeView();
pv::Node::Ptr newFindCodeView();

// The screens on which players look after the game's own accounts.
#pragma once

#include "engine/scene/Node.h"

pv::Node::Ptr newRegisterAccountView();
/// The way to the next three.
pv::Node::Ptr newAccountSafeView();
pv::Node::Ptr newAccountBindView();  // to a phone, or away from it
pv::Node::Ptr newChangeCodeView();
pv::Node::Ptr newFindCodeView();

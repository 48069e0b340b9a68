// The form in which the player types account and password, and chooses a server.
#pragma once

#include "engine/scene/Node.h"

pv::Node::Ptr newLoginView();

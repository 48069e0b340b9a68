// The roles of an account in four places: one enters the game, an empty place leads to a new role.
#pragma once

#include "engine/scene/Node.h"

pv::Node::Ptr newSelectRoleView();

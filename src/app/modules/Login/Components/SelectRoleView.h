// The role selection: four slots with the account's roles. An empty slot opens the role creation.
#pragma once

#include "engine/scene/Node.h"

pv::Node::Ptr newSelectRoleView();

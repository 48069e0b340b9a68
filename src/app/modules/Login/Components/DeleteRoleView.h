// Deletes a role once its name has been typed.
#pragma once

#include "engine/scene/Node.h"

pv::Node::Ptr newDeleteRoleView();

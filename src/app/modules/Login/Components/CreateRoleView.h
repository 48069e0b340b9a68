// Makes a new role: sex, hair, eyes, mouth, clothes and a name.
#pragma once

#include "engine/scene/Node.h"

pv::Node::Ptr newCreateRoleView();

// Makes a new role: sex, hair, eyes, mouth, clothes and a name.
#pragma once

#include "engine/scene/Node.h"

pv::Node::Ptr newCreateRoleView();
/// The same screen with a choice of three careers in place of the looks.
pv::Node::Ptr newCareerRoleView();

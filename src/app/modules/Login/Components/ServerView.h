// The list of servers. A tap chooses one and leads back to the form.
#pragma once

#include "engine/scene/Node.h"

pv::Node::Ptr newServerView();

// The page of the test window that plays the effects of `tables/effectTest.json`.
#pragma once

#include "engine/scene/Node.h"

pv::Node::Ptr newEffectsPage();

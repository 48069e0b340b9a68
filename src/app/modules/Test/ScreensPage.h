// The page "界面" of the test window: a button for each row that features add with `Feature::testRow`.
#pragma once

#include "engine/scene/Node.h"

pv::Node::Ptr newScreensPage();

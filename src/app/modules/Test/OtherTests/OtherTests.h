// The pages of the test window for services that all screens share, a file each.
#pragma once

#include "app/modules/Test/UITests/UITests.h"

namespace OtherTests {

pv::Node::Ptr DragManagerTest();
pv::Node::Ptr TopTipManagerTest();
pv::Node::Ptr ContextMenuTest();

}  // namespace OtherTests

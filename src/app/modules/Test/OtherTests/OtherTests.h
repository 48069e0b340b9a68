// The pages of the test window for services that all screens share, a file each.
#pragma once

#include "app/modules/Test/UITests/UITests.h"

namespace OtherTests {

pv::Node::Ptr SoundManagerTest();
pv::Node::Ptr DragManagerTest();
pv::Node::Ptr ClassTest();
pv::Node::Ptr TopTipManagerTest();
pv::Node::Ptr MapEntityTest();
pv::Node::Ptr ContextMenuTest();
pv::Node::Ptr ParticleTest();

pv::Node::Ptr ShaderTest();
pv::Node::Ptr JumpTest();
pv::Node::Ptr GravityTest();
pv::Node::Ptr FntEditor();

}  // namespace OtherTests

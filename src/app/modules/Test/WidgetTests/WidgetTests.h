// The galleries of the game's own widgets, a file each.
#pragma once

#include "app/modules/Test/UITests/UITests.h"

namespace WidgetTests {

using UITests::Gallery;

// Small widgets
pv::Node::Ptr GameLabelTest();
pv::Node::Ptr MoneyTest();
pv::Node::Ptr CounterTest();
pv::Node::Ptr PlateTest();
pv::Node::Ptr GameButtonTest();
pv::Node::Ptr ResultTitleTest();

// Windows and what they hold
pv::Node::Ptr RedDotTest();
pv::Node::Ptr ShopTest();
pv::Node::Ptr TabsTest();
pv::Node::Ptr TabWindowTest();
pv::Node::Ptr PhotoTest();
pv::Node::Ptr HeadTest();

// Effects
pv::Node::Ptr RollEffectTest();
pv::Node::Ptr EffectTest();
pv::Node::Ptr SkillEffectTest();

// Figures
pv::Node::Ptr ShowEntityTest();
pv::Node::Ptr PersonTest();
pv::Node::Ptr BeastTest();

}  // namespace WidgetTests

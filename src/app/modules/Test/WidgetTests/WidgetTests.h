// The galleries of the game's own widgets.
#pragma once

#include "app/modules/Test/UITests/UITests.h"

namespace WidgetTests {

using UITests::Gallery;

pv::Node::Ptr GameLabelTest();
pv::Node::Ptr MoneyTest();
pv::Node::Ptr CounterTest();
pv::Node::Ptr PlateTest();
pv::Node::Ptr GameButtonTest();

pv::Node::Ptr ItemCellTest();
pv::Node::Ptr ItemVariantTest();

// TabsTest has its widgets in place, while TabWindowTest also opens whole windows from buttons.
pv::Node::Ptr TabsTest();
pv::Node::Ptr TabWindowTest();
// The gallery is returned without a parent, so the caller has to add it. Windows opened from it
// become its children and go when it goes.
pv::Node::Ptr ShopTest();
pv::Node::Ptr ResultTitleTest();

pv::Node::Ptr EffectTest();
pv::Node::Ptr SkillEffectTest();
pv::Node::Ptr RollEffectTest();

pv::Node::Ptr PersonTest();
pv::Node::Ptr BeastTest();
pv::Node::Ptr ShowEntityTest();
pv::Node::Ptr PhotoTest();
pv::Node::Ptr HeadTest();

}  // namespace WidgetTests

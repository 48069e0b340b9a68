/*
 * Shows radio groups in a gallery: a zigzag column, a zigzag row and a group of plates. One helper
 * works out the entries of the column and the row from a start, a step and a shift for odd
 * entries. A pick in the row is passed on to the column, so the column has to be built first.
 */
#include "app/gamebase/pvui/basic/RadioButton.h"
#include "app/gamebase/pvui/custom/RadioGroupComponent.h"
#include "app/modules/Test/UITests/UITests.h"

using namespace pv;

namespace UITests {

Node::Ptr RadioButtonTest() {
  auto gallery = make<Gallery>();
  const char* const options[] = {"aa", "bb", "cc", "dd", "ee"};
  const auto entries = [&](double x, double y, double byX, double byY, double zigX, double zigY) {
    std::vector<PVUI::RadioGroupParams::Entry> all;
    // Odd entries get the zig on top of the step. The column's numbers give (0, 300), (50, 250),
    // (0, 200), (50, 150) and (0, 100).
    for (int i = 0; i < 5; ++i)
      all.push_back({x + byX * i + zigX * (i % 2), y + byY * i + zigY * (i % 2), options[i]});
    return all;
  };

  const auto column = PVUI::newRadioGroup({.x = 40,
                                           .y = -70,
                                           .dataProvider = entries(0, 300, 0, -50, 50, 0),
                                           .enabled = false,
                                           .allowedNoSelection = true});
  gallery->frame("newRadioGroup: enabled, allowedNoSelection", 260)->addChild(column);
  gallery->frame("newRadioGroup", 100)
      ->addChild(PVUI::newRadioGroup({.x = -60,
                                      .y = 25,
                                      .dataProvider = entries(100, 0, 100, 0, 0, 50),
                                      .onChange = [column](PVUI::RadioButton&, int index, PVUI::RadioEvent) {
                                        // The index goes over unchanged, which fits because both
                                        // groups are built from the same five options in the same
                                        // order.
                                        column->setSelectedButtonIndex(index);
                                      }}));

  std::vector<RadioGroupComponent::Params::Entry> plates;
  for (const char* name : {"金", "木", "水", "火", "土", "风", "雷", "山", "泽", "天"})
    plates.push_back({name});
  gallery->frame("RadioGroupComponent", 270)->addChild(RadioGroupComponent::create({.data = plates}));
  return gallery;
}

}  // namespace UITests

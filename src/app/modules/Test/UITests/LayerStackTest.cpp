/*
 * Shows a stack of five coloured layers that a tab bar switches. Each layer is described by a
 * caption and a function that creates its node. The stack turns that list into the data for the
 * tabs, and a change of tab passes its index back to the stack. The stack must exist before the
 * tab bar, which needs both its data and its pointer.
 */
#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/basic/LayerStack.h"
#include "app/gamebase/pvui/basic/Node.h"
#include "app/gamebase/pvui/basic/TabBar.h"
#include "app/modules/Test/UITests/UITests.h"

using namespace pv;

namespace UITests {

Node::Ptr LayerStackTest() {
  auto gallery = make<Gallery>();
  auto frame = gallery->frame("newLayerStack", 500);
  struct Sample {
    const char* caption;
    Color color;
    Size size;
  };
  std::vector<PVUI::LayerData> layers;
  for (const auto& [caption, color, size] : {Sample{"Layer1", PVUI::COLOR_RED, {100, 100}},
                                             {"Layer2", PVUI::COLOR_GREEN, {100, 150}},
                                             {"Layer3", PVUI::COLOR_BLUE, {200, 100}},
                                             {"Layer4", PVUI::COLOR_BLACK, {100, 200}},
                                             {"Layer5", PVUI::COLOR_WHITE, {300, 300}}})
    layers.push_back({caption, [color, size] {
                        // Drawn when the function runs, not when the list is filled. The tallest
                        // layer is 300 high and starts at 100 at most, so it ends at 400, below
                        // the tabs at 470.
                        return PVUI::newLayerColor({.x = static_cast<double>(randomNumber(0, 335)),
                                                    .y = static_cast<double>(randomNumber(80, 100)),
                                                    .width = size.width,
                                                    .height = size.height,
                                                    .color = color});
                      }});
  const auto stack = PVUI::newLayerStack({.layers = layers});
  const auto tabs = PVUI::newTabBar(
      {.x = Gallery::WIDTH / 2,
       .y = 470,
       .dataProvider = stack->toDataProvider(),
       .onChange = [stack = stack.get()](PVUI::TabBar&, int index, std::optional<int>, const PVUI::Key&) {
         stack->setSelectedIndex(index);
       }});
  frame->addChild(stack);
  frame->addChild(tabs);
  frame->addChild(
      PVUI::newButton({.x = Gallery::WIDTH / 2, .y = 30, .text = "clear", .onClick = [stack, tabs] {
                         tabs->removeFromParent();
                         stack->removeFromParent();
                       }}));
  return gallery;
}

}  // namespace UITests

/*
 * Shows one sample at a time in the lower of two frames. The buttons of the upper frame each
 * create a sample afresh and put it in place of the last, and the button under the sample changes
 * its content. Both sides share one `Sample` on the heap, which pairs the visible node with the
 * function that updates it.
 */
#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/other/VBoxLabel.h"
#include "app/gamebase/pvui/public/DropDown.h"
#include "app/modules/Test/UITests/UITests.h"

using namespace pv;
using namespace UIPublic;

namespace UITests {
namespace {

struct Sample {
  Node::Ptr node;
  // Does nothing by default, so the update button can be tapped before a sample is chosen, or with
  // one that has no update. Calling an empty `std::function` would throw.
  std::function<void()> update = [] {};
};

KeyValueStyle style(Color key, Color value) { return {.key = {{.color = key}}, .value = {{.color = value}}}; }
const KeyValueStyle plain = style(PVUI::COLOR_YELLOW, PVUI::COLOR_GREEN_A4);

using Rows = std::vector<KeyValueRow>;

/// Four rows with colours of their own.
Rows colored(Rows rows) {
  // The rows are indexed without a check, so the caller must pass at least four. They come in by
  // value, and the caller's own rows keep their style.
  rows[0].style = style(PVUI::COLOR_RED, PVUI::COLOR_GREEN_A4);
  rows[1].style = style(PVUI::COLOR_GREEN_A4, PVUI::COLOR_GRAY_3);
  rows[2].style = style(PVUI::COLOR_RED, PVUI::COLOR_GREEN_A4);
  rows[3].style = style(PVUI::COLOR_BLUE, PVUI::COLOR_GREEN_A4);
  return rows;
}

VBoxLabelParams column(Rows rows, double keyWidth) {
  return {.margin = 0,
          .minWidth = 200,
          .dataProvider = std::move(rows),
          .labelParams = {.keyTail = ":", .minWidth = keyWidth, .style = plain}};
}

Sample keyValueLabel() {
  const auto label =
      newKeyValueLabel({.key = "属性", .value = "100", .keyTail = ":", .minWidth = 100, .style = plain});
  return {label, [label] {
            label->setString("200", "更新");
            label->updateStyle(style(PVUI::COLOR_GRAY_3, PVUI::COLOR_RED));
          }};
}

Sample vBoxLabel() {
  const Rows rows = {{"攻击", "100"}, {"防御", "100"}, {"闪避", "100"}, {"物防", "100"}};
  const auto box = newVBoxLabel(column(rows, 100));
  // The closure keeps the uncoloured rows and hands `colored` a copy at each tap, so repeated
  // updates give the same result.
  return {box, [box, rows] { box->updateDataProvider(colored(rows)); }};
}

Sample vBoxLabelContainer() {
  const auto container = newVBoxLabelContainer(
      {.dataProvider = {
           column({{"攻击", "100"}, {"防御", "10023"}, {"闪避", "10012"}, {"物防", "100123"}}, 150),
           column({{"超级攻击", "100"}, {"防御", "100"}, {"闪避", "100"}, {"物防", "100"}}, 150)}});
  return {
      container, [container] {
        container->updateDataProvider(
            {colored({{"攻击", "1001"}, {"防御", "1002"}, {"闪避", "1002"}, {"物防", "1003"}}),
             colored({{"超级攻击", "1001123"}, {"防御", "100232"}, {"闪避", "100232"}, {"物防", "100323"}})});
      }};
}

Sample dropDown() { return {newDropDown({.width = 200, .height = 46, .dataProvider = {"123", "321"}})}; }

}  // namespace

Node::Ptr UIPublicTest() {
  auto gallery = make<Gallery>();
  const auto choices = gallery->frame("", 130), stage = gallery->frame("", 300);
  const auto shown = std::make_shared<Sample>();
  const auto button = [](double x, double y, const char* text, std::function<void()> onClick) {
    return PVUI::newButton(
        {.x = x, .y = y, .width = 300, .height = 50, .text = text, .onClick = std::move(onClick)});
  };
  const auto add = [&](int row, int place, const char* name, Sample (*create)()) {
    // The handler outlives this function, so it holds `shown` by shared pointer and the stage by
    // plain pointer. That pointer is good as long as the gallery keeps both frames.
    choices->addChild(
        button(Gallery::column(place, 2), row == 1 ? 100 : 30, name, [shown, create, stage = stage.get()] {
          // There is no node before the first choice. The old one must leave the stage before the
          // assignment, which replaces node and update together and drops the way to reach it.
          if (shown->node) shown->node->removeFromParent();
          *shown = create();
          shown->node->setAnchorPoint(PVUI::POINT_CENTER);
          shown->node->setPosition(Gallery::WIDTH / 2, 180);
          stage->addChild(shown->node);
        }));
  };
  add(1, 0, "newKeyValueLabel", keyValueLabel);
  add(1, 1, "newVBoxLabel", vBoxLabel);
  add(2, 0, "newVBoxLabelContainer", vBoxLabelContainer);
  add(2, 1, "newDropDown", dropDown);
  // The update is looked up in `shown` at the tap. Capturing the function itself would tie the
  // button to the default that is there now.
  stage->addChild(button(Gallery::WIDTH / 2, 30, "更新", [shown] { shown->update(); }));
  return gallery;
}

}  // namespace UITests

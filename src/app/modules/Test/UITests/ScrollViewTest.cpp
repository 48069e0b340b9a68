/*
 * Shows three scroll views, one for each direction, and below them a layer that reports quick
 * slides. `filled` builds views with a 300 by 300 inside, larger than the view in at least one
 * direction, so that there is something to scroll. The second view is built by hand because it
 * holds another scroll view, which shows how nested dragging behaves. The gesture layer's four
 * callbacks write to one shared label.
 */
#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/ScrollView.h"
#include "app/gamebase/pvui/basic/TouchLayer.h"
#include "app/gamedefine/client/UIType.h"
#include "app/modules/Test/UITests/UITests.h"

using namespace pv;

namespace UITests {
namespace {

/// A large text at the height `y`, and a button.
std::shared_ptr<ScrollView> filled(PVUI::ScrollViewParams params, double y = 150) {
  // This overrides an inner size given by the caller. `params` is a copy, so the caller's own
  // values stay as they are.
  params.innerWidth = params.innerHeight = 300;
  auto view = PVUI::newScrollView(params);
  view->addChild(PVUI::newLabel(
      {.x = 10, .y = y, .text = "这是第二个文本", .style = {.size = 50, .color = PVUI::COLOR_RED}}));
  view->addChild(PVUI::newButton({.x = 75, .y = 270, .text = "Button"}));
  return view;
}

void addText(ScrollView& view) {
  view.addChild(PVUI::newLabel({.x = 10, .y = 10, .text = "这是第一个文本"}));
}

}  // namespace

Node::Ptr ScrollViewTest() {
  auto gallery = make<Gallery>();
  gallery->title("这是ScrollView测试");
  auto frame = gallery->frame("newScrollView: Both, Vertical, Horizontal", 320);
  const auto first = filled(
      {.x = Gallery::column(0, 3), .y = 160, .width = 150, .height = 150, .anchorPoint = PVUI::POINT_CENTER});
  addText(*first);
  addFramed(*frame, first);

  // The height of 200 over an inner 300 leaves 100 to scroll. The inside is also wider than the
  // view, but the direction is Vertical.
  const auto second = PVUI::newScrollView({.x = Gallery::column(1, 3),
                                           .y = 160,
                                           .width = 200,
                                           .height = 200,
                                           .anchorPoint = PVUI::POINT_CENTER,
                                           .innerWidth = 300,
                                           .innerHeight = 300,
                                           .direction = ScrollView::Vertical,
                                           .bounceEnabled = false,
                                           .style = {.bgColor = PVUI::COLOR_BLACK}});
  addText(*second);
  second->addChild(PVUI::newButton({.x = 75, .y = 270, .text = "Button"}));
  // A drag in the inner one moves that alone.
  addFramed(*second, filled({.x = 50,
                             .y = 125,
                             .width = 100,
                             .height = 100,
                             .bounceEnabled = false,
                             .propagateTouchEvents = false,
                             .style = {.bgColor = PVUI::COLOR_WHITE}},
                            190));
  addFramed(*frame, second);

  // The view is as high as its inside, 300, and half as wide, so the hidden part lies to the side,
  // in the direction it scrolls.
  const auto third =
      filled({.x = Gallery::column(2, 3),
              .y = 160,
              .width = 150,
              .height = 300,
              .anchorPoint = PVUI::POINT_CENTER,
              .direction = ScrollView::Horizontal,
              .style = {.bgColor = PVUI::COLOR_WHITE,
                        .bgSkin = PVUI::uiSkin(UIType::ACCORDION, "accord_sel1", {15, 15, 15, 15})}});
  addText(*third);
  addFramed(*frame, third);

  // From here on `frame` is the gesture frame, so whatever belongs with the scroll views has to be
  // added above this line.
  frame = gallery->frame("newLayerGesture", 200);
  const auto last = PVUI::newLabel(
      {.x = Gallery::WIDTH / 2, .y = 100, .anchorPoint = PVUI::POINT_CENTER, .text = "在这里快速滑动"});
  // Makes one callback for each direction. It keeps the bare pointer `way`, which is fine for the
  // string literals passed below, as they live as long as the program; text from a temporary
  // string would be gone by the time of the slide.
  const auto tell = [last](const char* way) { return [last, way] { last->setText(way); }; };
  frame->addChild(PVUI::newLayerGesture({.width = Gallery::WIDTH,
                                         .height = 200,
                                         .showColor = true,
                                         .slideLeft = tell("向左"),
                                         .slideRight = tell("向右"),
                                         .slideUp = tell("向上"),
                                         .slideDown = tell("向下")}));
  frame->addChild(last);
  return gallery;
}

}  // namespace UITests

#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/ScrollView.h"
#include "app/gamedefine/client/UIType.h"
#include "app/modules/Test/UITests/UITests.h"

using namespace pv;

namespace UITests {
namespace {

/// Two texts and a button; `place` of the second text.
std::shared_ptr<ScrollView> filled(PVUI::ScrollViewParams params, Point place, double size) {
  params.innerWidth = params.innerHeight = 300;
  auto view = PVUI::newScrollView(params);
  view->addChild(PVUI::newLabel({.x = 10, .y = 10, .text = "这是第一个文本"}));
  view->addChild(PVUI::newLabel({.x = place.x,
                                 .y = place.y,
                                 .text = "这是第二个文本",
                                 .style = {.size = size, .color = PVUI::getColorType("text_title1")}}));
  view->addChild(PVUI::newButton({.x = 75, .y = 270, .text = "Button"}));
  return view;
}

}  // namespace

Node::Ptr ScrollViewTest() {
  auto gallery = make<Gallery>();
  gallery->title("这是ScrollView测试");
  auto frame = gallery->frame("newScrollView: Both, Vertical, Horizontal", 320);
  addFramed(*frame, filled({.x = Gallery::column(0, 3),
                            .y = 160,
                            .width = 150,
                            .height = 150,
                            .anchorPoint = PVUI::POINT_CENTER},
                           {10, 170}, 50));

  const auto outer = filled({.x = Gallery::column(1, 3),
                             .y = 160,
                             .width = 200,
                             .height = 200,
                             .anchorPoint = PVUI::POINT_CENTER,
                             .direction = ScrollView::Vertical,
                             .bounceEnabled = false},
                            {10, 215}, 20);
  // A drag in the inner one moves that alone.
  addFramed(*outer, filled({.x = 90,
                            .y = 105,
                            .width = 100,
                            .height = 100,
                            .bounceEnabled = false,
                            .propagateTouchEvents = false},
                           {10, 190}, 50));
  addFramed(*frame, outer);

  addFramed(*frame,
            filled({.x = Gallery::column(2, 3),
                    .y = 160,
                    .width = 150,
                    .height = 300,
                    .anchorPoint = PVUI::POINT_CENTER,
                    .direction = ScrollView::Horizontal,
                    .style = {.bgSkin = PVUI::uiSkin(UIType::ACCORDION, "accord_sel1", {15, 15, 15, 15})}},
                   {10, 150}, 50));
  return gallery;
}

}  // namespace UITests

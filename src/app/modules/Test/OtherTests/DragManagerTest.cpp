/*
 * Tries dragging between scroll views. The first and third views hold a button that starts a drag
 * with its name as the data, and the second and third take drops through `accept`. The handler
 * lights a view while something hangs above it and adds a line for each drop. A button below
 * removes the second view's handler and puts it back, to show that drops depend on it.
 */
#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/basic/ControlButton.h"
#include "app/gamebase/pvui/basic/Image.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/ScrollView.h"
#include "app/gamedefine/client/UIType.h"
#include "app/managers/DragManager.h"
#include "app/modules/Test/OtherTests/OtherTests.h"

using namespace pv;

namespace OtherTests {
namespace {

using View = std::shared_ptr<ScrollView>;

/// Takes what is dropped on it as a line of text, and lights up while something hangs above it.
void accept(const View& view, Color plain, Color lit) {
  // The handler holds a plain pointer, so it doesn't keep the view alive by itself. `line` belongs
  // to this handler, which is why the lambda is mutable: drops land at 0, 30, 60 and so on.
  DragManager::acceptDrag(view,
                          [view = view.get(), plain, lit, line = 0](const DragManager::Event& event) mutable {
                            // Every kind but `Enter` brings the plain colour back, a drop
                            // included, so the view doesn't stay lit after it.
                            view->setBackgroundColor(event.kind == DragManager::Event::Enter ? lit : plain);
                            // `any_cast` wants the exact type and throws for any other, so what is
                            // dragged here must carry a `std::string`, not a literal.
                            if (event.kind == DragManager::Event::Drop)
                              view->addChild(PVUI::newLabel({.x = 8,
                                                             .y = 30.0 * line++,
                                                             .text = std::any_cast<std::string>(event.data),
                                                             .style = {.color = PVUI::COLOR_RED}}));
                          });
}

// Makes a new face at each call, because a node can have just one parent: the button keeps one and
// the drag gets another.
Node::Ptr newFace() {
  auto face = PVUI::newImage({.width = 50, .height = 50, .style = PVUI::uiSkin(UIType::IMAGE, "default")});
  face->addChild(PVUI::newLabel(
      {.x = 25, .y = 25, .anchorPoint = PVUI::POINT_CENTER, .text = "Button1", .style = {.size = 12}}));
  return face;
}

}  // namespace

Node::Ptr DragManagerTest() {
  auto gallery = make<UITests::Gallery>();
  gallery->title("这是DragManager测试");
  DragManager::startListener();

  const auto frame = gallery->frame("acceptDrag, doDrag", 480);
  const auto view = [&](int column, PVUI::ScrollViewParams params, Color ground) {
    // Place and colour are set here over whatever the caller passed; size and direction stay as
    // given.
    params.x = UITests::Gallery::column(column, 3);
    params.y = 270;
    params.anchorPoint = PVUI::POINT_CENTER;
    params.style.bgColor = ground;
    auto made = PVUI::newScrollView(params);
    UITests::addFramed(*frame, made);
    return made;
  };
  const auto first =
      view(0, {.width = 150, .height = 150, .innerWidth = 300, .innerHeight = 300}, PVUI::COLOR_BLACK);
  const auto second =
      view(1, {.width = 200, .height = 400, .direction = ScrollView::Vertical}, PVUI::COLOR_BLACK);
  const auto third = view(2,
                          {.width = 150,
                           .height = 300,
                           .innerWidth = 300,
                           .innerHeight = 300,
                           .direction = ScrollView::Horizontal},
                          PVUI::COLOR_WHITE);

  // A long press takes the first one, a mere touch the other.
  first->addChild(PVUI::newControlButton(
      {.x = 80, .y = 250, .curFaceNode = newFace(), .onLongClick = [](PVUI::ControlButton& button) {
         DragManager::doDrag(button.shared_from_this(), std::string("Button1"), {}, newFace());
       }}));
  third->addChild(PVUI::newButton(
      {.x = 75, .y = 270, .text = "Button4", .onTouch = [](TouchPhase phase, PVUI::Button& button) {
         // The callback gets the other phases of a touch as well; without this test each of them
         // would start a drag.
         if (phase == TouchPhase::Began)
           DragManager::doDrag(button.shared_from_this(), std::string("Button4"));
       }}));
  // Kept as a function because the button below registers the same handler again. It holds the
  // view by a shared pointer.
  const auto open = [second] { accept(second, PVUI::COLOR_BLACK, PVUI::COLOR_WHITE); };
  open();
  accept(third, PVUI::COLOR_WHITE, PVUI::COLOR_BLACK);

  // `isOpen` starts as true because `open` has already run. The flag is shared, since a lambda
  // that isn't mutable can't change its own copies, and any copies of the callback then agree on
  // it.
  frame->addChild(PVUI::newButton({.x = UITests::Gallery::column(1, 3),
                                   .y = 26,
                                   .width = 160,
                                   .text = "移除接收器",
                                   .onClick = [open, second, isOpen = std::make_shared<bool>(true)](
                                                  PVUI::Button& button, std::string_view) {
                                     *isOpen = !*isOpen;
                                     if (*isOpen)
                                       open();
                                     else
                                       DragManager::removeAcceptDrag(second);
                                     // The caption names what the next tap will do, not the
                                     // present state.
                                     button.setText(*isOpen ? "移除接收器" : "添加接收器");
                                   }}));
  return gallery;
}

}  // namespace OtherTests

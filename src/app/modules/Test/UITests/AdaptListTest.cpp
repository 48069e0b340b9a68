/*
 * Shows an adaptive list twice. The first sample takes icons from a timer that a button starts,
 * and labels at the top when it is pulled past its boundary; the second lays out a dialogue of
 * framed lines to the left, right and centre. The callbacks outlive `AdaptListTest`, so they share
 * the list, a flag and a count of pulls through pointers held by value.
 */
#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/Node.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamebase/pvui/extends/AdaptList.h"
#include "app/gamedefine/client/UIType.h"
#include "app/managers/ResManager.h"
#include "app/modules/Test/UITests/UITests.h"
#include "engine/core/Runtime.h"

using namespace pv;

namespace UITests {
namespace {

Node::Ptr newLine(const std::string& text) {
  // The size is in bytes, and a Chinese character takes three in UTF-8. The short lines of the
  // dialogue, 30 bytes at most, get width 0; the long one, 99 bytes, gets 330.
  const auto label = PVUI::newLabel({.x = 14, .y = 10, .width = text.size() > 60 ? 330.0 : 0, .text = text});
  const Size size = label->getContentSize();
  const auto ground =
      PVUI::newScale9Sprite({.x = 8,
                             .y = 4,
                             .width = size.width + 28,
                             .height = size.height + 20,
                             .anchorPoint = PVUI::POINT_LEFT_BOTTOM,
                             .style = {.src = ResManager::getUIRes(UIType::WINDOW, "border_frame2"),
                                       .scale9Rect = {10, 10, 10, 10}}});
  ground->addChild(label);
  // The frame is set in by 8 at the sides and by 4 above and below. A label of 100 × 20 gives a
  // frame of 128 × 40 and a line of 144 × 48.
  auto line = PVUI::newNode({.width = size.width + 44, .height = size.height + 28});
  line->addChild(ground);
  return line;
}

/// Numbers the items that are made, in all windows.
struct Counter {
  int made = 1000;
};

/// Each pull brings one item more than the last.
void insertAtTop(PVUI::AdaptList& list, int count) {
  for (int i = 1; i <= count; ++i) {
    const auto label = PVUI::newLabel(
        {.width = 50,
         .text = "insert" + std::to_string(++moduleState<Counter>().made),
         .style = {.size = 10, .color = PVUI::COLOR_YELLOW, .outline = 2, .outlineColor = PVUI::COLOR_BLUE}});
    // Odd numbers go to the right: the third pull brings right, left, right.
    i % 2 ? list.insertItemToTopRight(label) : list.insertItemToTopLeft(label);
  }
}

}  // namespace

Node::Ptr AdaptListTest() {
  auto gallery = make<Gallery>();
  auto frame = gallery->frame("newAdaptList", 270);
  struct Pulls {
    // Weak, because the list owns the callback and the callback owns this struct; a strong pointer
    // would keep the list alive for good. It is set once the list exists.
    std::weak_ptr<PVUI::AdaptList> list;
    int count = 0;
  };
  const auto pulls = std::make_shared<Pulls>();
  const auto list = PVUI::newAdaptList({.x = 80,
                                        .y = 10,
                                        .style = {.bgColor = PVUI::COLOR_WHITE},
                                        .autoSize = true,
                                        .onBounceBoundary = [pulls] {
                                          if (const auto pulled = pulls->list.lock())
                                            insertAtTop(*pulled, ++pulls->count);
                                        }});
  pulls->list = list;
  addFramed(*frame, list);
  const auto add = [list] {
    ++moduleState<Counter>().made;
    const auto icon = PVUI::newSprite({.src = "Icon/icon.png"});
    randomNumber(0, 1) ? list->addItemToLeft(icon) : list->addItemToRight(icon);
  };
  for (int i = 0; i < 6; ++i) add();
  const auto broadcasts = std::make_shared<bool>(false);
  gallery->setUpdate([list, add, broadcasts, passed = 0.0](double seconds) mutable {
    passed += seconds;
    // The time goes on adding up while the flag is off, so the first icon comes in the next frame.
    // At 60 frames a second, about 0.017 each, every frame brings one.
    if (!*broadcasts || passed < 0.01) return;
    passed = 0;
    add();
    list->jumpToPos(2);
  });
  struct Command {
    const char* caption;
    std::function<void()> run;
  };
  // `std::max` keeps the range of the random position valid when the list is empty: 1 to 1 rather
  // than 1 to 0.
  const Command commands[] = {
      {"广播", [=] { *broadcasts = true; }},
      {"停止广播", [=] { *broadcasts = false; }},
      {"全部删除", [=] { list->deletePos(randomNumber(1, std::max(list->getItemNum(), 1))); }},
      {"跳转", [=] { list->jumpToPos(randomNumber(1, std::max(list->getItemNum(), 1))); }}};
  double y = 225;
  for (const auto& [caption, run] : commands) {
    frame->addChild(PVUI::newButton({.x = 460, .y = y, .width = 100, .text = caption, .onClick = run}));
    y -= 60;
  }

  frame = gallery->frame("newAdaptList: addItemToLeft, addItemToRight, addItemToCenter", 560);
  const auto talk = PVUI::newAdaptList({.y = 560, .width = 640, .height = 560});
  talk->addItemToCenter(newLine("第一章 渡口"));
  for (int i = 0; i < 4; ++i) {
    talk->addItemToLeft(newLine("船家，今夜还走不走？"));
    talk->addItemToRight(newLine("风大，明早再说。"));
    talk->addItemToLeft(newLine("我有急事。北岸的茶棚里有人等我，天亮之前见不到人，这一趟就白跑了。"));
    talk->addItemToRight(newLine("那你得加钱。"));
  }
  frame->addChild(talk);
  return gallery;
}

}  // namespace UITests

/*
 * Shows two accordions side by side. The first holds fifty plain items and a scroll view, and its
 * callback `changed` resizes, adds and deletes items while the list is in use. The second has
 * `isCanCancel` off and begins with an item selected.
 */
#include "app/gamebase/pvui/basic/Accordion.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamedefine/client/UIType.h"
#include "app/managers/ResManager.h"
#include "app/modules/Test/UITests/UITests.h"

using namespace pv;

namespace UITests {
namespace {

Node::Ptr newContent(const std::string& text = {}) {
  auto content = PVUI::newScale9Sprite({.width = 200,
                                        .height = 100,
                                        .style = {.src = ResManager::getUIRes(UIType::WINDOW, "bg_no_title"),
                                                  .scale9Rect = {20, 20, 20, 20}}});
  content->addChild(PVUI::newLabel({.x = 100, .y = 50, .anchorPoint = PVUI::POINT_CENTER, .text = text}));
  return content;
}

void insert(PVUI::Accordion& list, const std::string& caption, std::optional<int> position = {}) {
  list.insertItem(PVUI::ACCORDION_DEFAULT_HEAD_TEMPLATE(caption, 200), newContent(), position);
}

/// Gives the item that has opened a new height; near the end others come and go.
void changed(const PVUI::AccordionChange& change) {
  PVUI::Accordion& list = change.target;
  // Taken before the list changes, so that at most one of the cases near the end applies. With 51
  // items, opening number 51 appends one, 50 or 49 is deleted, and 48 gets a new item inserted at
  // its own position.
  const int position = change.position, fromEnd = list.getItemNum() - position;
  // Folding changes nothing, and position 1 is left alone: the scroll view is put there, and it
  // keeps its height.
  if (change.isFolded || position == 1) return;
  list.setContentLen(position, randomNumber(0, 200));
  if (fromEnd == 0) insert(list, "insertEnd");
  if (fromEnd == 1 || fromEnd == 2) list.deleteItem(position);
  if (fromEnd == 3) insert(list, "insert" + std::to_string(position), position);
}

}  // namespace

Node::Ptr AccordionTest() {
  auto gallery = make<Gallery>();
  auto frame = gallery->frame("newAccordion: isCanCancel true, false", 400);
  const auto list = PVUI::newAccordion({.x = 80, .y = 400, .width = 200, .height = 400, .onChange = changed});
  for (int i = 1; i <= 50; ++i) insert(*list, "item" + std::to_string(i));
  const auto view = PVUI::newScrollView(
      {.width = 200, .height = 150, .innerWidth = 300, .innerHeight = 300, .propagateTouchEvents = false});
  view->addChild(PVUI::newLabel({.x = 10, .y = 10, .text = "这是第一个文本"}));
  view->addChild(PVUI::newLabel(
      {.x = 10, .y = 150, .text = "这是第二个文本", .style = {.size = 50, .color = PVUI::COLOR_RED}}));
  // Inserted after the loop at position 1, which moves "item1" to 2 and makes 51 items.
  list->insertItem(PVUI::ACCORDION_DEFAULT_HEAD_TEMPLATE("ScrollViewItem", 200, 40), view, 1);
  frame->addChild(list);

  const auto teams =
      PVUI::newAccordion({.x = 390, .y = 400, .width = 200, .height = 400, .isCanCancel = false});
  for (const char* name : {"少林", "武当", "峨眉", "丐帮"})
    teams->insertItem(PVUI::ACCORDION_TEAM_HEAD_TEMPLATE(name, 200), newContent(std::string(name) + "弟子"));
  // Positions count from 1, so this selects "武当".
  teams->setSelectedIndex(2);
  frame->addChild(teams);
  return gallery;
}

}  // namespace UITests

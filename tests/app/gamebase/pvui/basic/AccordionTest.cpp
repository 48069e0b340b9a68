/*
 * Drives a folding list through taps and direct calls, and compares its reports and the places of
 * its heads with worked-out numbers. The fixture fills the list with heads of 50 over contents of
 * 100 and writes each change into one string. Folding takes time, so the tests let the app run
 * before they measure a settled layout. Reports come at once and are compared at the end.
 */
#include "Toolkit.h"
#include "app/gamebase/pvui/basic/Accordion.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/Widget.h"

using namespace pv;

namespace {

struct Accordions : Toolkit {
  std::string told;
  std::shared_ptr<PVUI::Accordion> list;

  /// Heads "1", "2" … of 50 over contents "in 1" … of 100.
  void fill(int count, bool isCanCancel = true, double height = 400) {
    list = put(PVUI::newAccordion({.y = 500,
                                   .width = 200,
                                   .height = height,
                                   .isCanCancel = isCanCancel,
                                   .onChange = [&](const PVUI::AccordionChange& change) {
                                     // Reads as position, plus for opened or minus for folded,
                                     // then the position open before. "3+1 " means that 3 opened
                                     // in place of 1, and a 0 that none was open.
                                     told += std::to_string(change.position) + (change.isFolded ? "-" : "+") +
                                             std::to_string(change.lastPosition) + " ";
                                   }}));
    for (int i = 1; i <= count; ++i) add(std::to_string(i));
  }
  // Without a position the item goes to the end. Its key, "key " and the name, can be used for
  // selecting it.
  void add(const std::string& name, std::optional<int> position = {}) {
    auto content = PVUI::newWidget({.width = 200, .height = 100, .anchorPoint = PVUI::POINT_LEFT_BOTTOM});
    content->addChild(PVUI::newLabel({.x = 20, .y = 40, .text = "in " + name}));
    list->insertItem(PVUI::ACCORDION_TEAM_HEAD_TEMPLATE(name, 200, 50), content, position, "key " + name);
  }
  double top(int position) { return list->getHead(position)->screenRect().top(); }
};

}  // namespace

// A head takes 54, its own 50 and a gap of 4. With item 1 open, head 2 ends at 500 - 54 - 100 =
// 346, and halfway at about 396.
TEST_F(Accordions, OneItemIsOpenAtATime) {
  fill(4);
  app.tap("1");
  app.run(0.15);
  EXPECT_NEAR(top(2), 500 - 54 - 50, 10) << "half open";
  app.run(0.2);
  EXPECT_EQ(top(2), 500 - 54 - 100);
  EXPECT_TRUE(app.has("in 1"));
  app.tap("3");
  app.run(0.4);
  EXPECT_FALSE(app.has("in 1"));
  EXPECT_EQ(top(4), 500 - 3 * 54 - 100);
  list->setSelectedIndex("key 2");
  // Holds at once, without running the app: item 3 folds as item 2 unfolds, both above head 4, so
  // their heights still add up to 100.
  EXPECT_EQ(top(4), 500 - 3 * 54 - 100);
  // Item 2 is open already, so nothing is reported. An unknown key is ignored as well, whereas
  // position 0 is an error.
  list->setSelectedIndex(2);
  list->setSelectedIndex("nobody");
  EXPECT_THROW(list->setSelectedIndex(0), Error);
  app.tap("2");
  EXPECT_EQ(told, "1+0 3+1 2+3 2-0 ");
  EXPECT_EQ(list->getSelectedIndex(), std::nullopt);
}

TEST_F(Accordions, TheOpenOneMayHaveToStay) {
  fill(2, false);
  app.tap("1");
  app.run(0.4);
  app.tap("1");
  EXPECT_EQ(told, "1+0 ");
}

// The selection follows its item: an insertion before it turns 10 into 11, and a deletion turns it
// back. None of this is reported, nor is deleting the open item.
TEST_F(Accordions, ItemsComeAndGoWhileOneIsOpen) {
  fill(10, true, 200);
  list->setSelectedIndex(10);
  list->scrolltoBottom();
  app.run(0.4);
  EXPECT_EQ(list->getContent(10)->screenRect().y, 304);
  EXPECT_FALSE(app.has("1"));
  add("new", 1);
  EXPECT_EQ(list->getSelectedIndex(), 11);
  list->deleteItem(1);
  list->setContentLen(10, 30);
  app.run(0.4);
  // Ten items of 54 and the open content, now 30, make 570. With no items left the container falls
  // back to the view's height of 200.
  EXPECT_EQ(list->getInnerContainerSize().height, 10 * 54 + 30);
  list->deleteItem(10);
  EXPECT_EQ(list->getSelectedIndex(), std::nullopt);
  list->deleteAllItem();
  EXPECT_EQ(list->getInnerContainerSize().height, 200);
  EXPECT_EQ(told, "10+0 ");
}

// The quest panel and the heavenly book.
#include "GameTest.h"
#include "Heard.h"
#include "app/modules/Quest/QuestEvents.h"
#include "rules/Quests.h"
#include "schema/binary/quest.h"

using namespace EventType;
using namespace standin;

namespace {

class QuestWindow : public GameTest {
 protected:
  void openBook() { openBook(demoRole()); }
  // The first tap turns the tracker to the book's tab, the second opens the book.
  void openBook(Role& reader) {
    enterGame(reader);
    tap("quest_btn_1");
    tap("quest_btn_1");
  }
  double xOf(const char* kind) { return find(kind)->getPositionX(); }
  /// Drags along the carousel.
  void swipe(double from, double to) {
    // The carousel glides on after the finger has left, and a position read before it rests would
    // be a chance value.
    drag({from, 1050}, {to, 1050});
    wait(1);
  }
};
using QuestWindowScreens = QuestWindow;

}  // namespace

TEST_F(QuestWindow, ThePanelFollowsItsTabAndLeadsToTheGiver) {
  enterGame(demoRole());
  tap("quest_btn_2");
  EXPECT_TRUE(has("task_2/交付"));
  EXPECT_TRUE(has("task_6/前往"));
  // The open panel must follow: the button of quest 6 turns from going there into handing in.
  meetQuestTargets(demoRole(), 6);
  waitFor("task_6/交付");

  tap("task_btn_viable");
  // Accepted while the tab of acceptable quests is open, so 8 has to leave it.
  acceptQuest(demoRole(), 8);
  wait();
  EXPECT_FALSE(has("task_8"));
  EXPECT_FALSE(has("task_103"));  // of the book
  EXPECT_FALSE(has("task_7/awardNode4"));

  Heard talks(TASK_TALK_TO_NPC);
  // The button closes the panel and sends the king to the giver, whose dialog opens on arrival.
  tap("task_7/前往");
  EXPECT_FALSE(has("taskNode"));
  waitUntil([&] { return !talks.empty(); });
  EXPECT_EQ(talks[0].npcId, 612);
}

TEST_F(QuestWindow, AFingerLeadsToTheQuestThatItMeans) {
  enterGame(demoRole());
  tap("quest_btn_2");
  // The point is kept while quest 8 moves in above. The check before the tap proves that the
  // finger now hits the button of 8, which the player did not mean; as that button would close the
  // panel, task_8 still being there shows that nothing was set off.
  const pv::Point first = middleOf("task_2/交付");
  acceptQuest(demoRole(), 8);  // comes before the others
  waitFor("task_8");
  ASSERT_TRUE(find("task_8/前往")->hitTest(first));
  tap(first);
  wait();
  EXPECT_TRUE(has("task_8"));

  // This time the list changes between press and release. The release still belongs to quest 2,
  // which is handed in and disappears.
  const pv::Point pressed = middleOf("task_2/交付");
  pv::TouchDispatch::down(0, pressed);
  meetQuestTargets(demoRole(), 6);
  waitFor("task_6/交付");
  pv::TouchDispatch::up(0, pressed);
  wait();
  EXPECT_FALSE(has("task_2"));
}

TEST_F(QuestWindow, AnEmptyTabTellsOfTheOtherAsItIsNow) {
  // Without quest 1 the new role has no quest at all, so the tab shows its text for an empty list.
  skipQuest(role(), 1);
  enterGame();
  tap("quest_btn_2");
  const std::string before = find("taskNode/no_quests")->caption();
  server().push(Protos::ServerCanAcceptList{.qid_list = {2}});
  settle();
  EXPECT_NE(find("taskNode/no_quests")->caption(), before);
}

TEST_F(QuestWindow, OnlyTheBooksCurrentChapterLeadsAnywhere) {
  openBook();
  // Chapter 1 is done, so the tap brings a tip and no walk.
  tap("chapter_1/tianshu_img_fontBg");
  waitFor("当前任务已经完成");
  tap("kind_3/touchPanel");
  EXPECT_TRUE(has("kind_3/selectBg"));
  EXPECT_FALSE(has("kind_2/selectBg"));
  EXPECT_FALSE(has("第一章"));

  tap("kind_2/touchPanel");
  Heard talks(TASK_TALK_TO_NPC);
  // Chapter 3 is the one under way: the book closes and the king walks to its NPC.
  tap("chapter_3/tianshu_img_fontBg");
  EXPECT_FALSE(has("第三章"));
  waitUntil([&] { return !talks.empty(); });
  EXPECT_EQ(talks[0].npcId, 606);
}

TEST_F(QuestWindow, ABookKeepsItsChaptersWhenAllAreDone) {
  openBook(role());
  // A new role has no chapter yet, which reads differently from a kind for which none exist, as at
  // the end of this test.
  EXPECT_TRUE(has("机缘未到，此卷尚无一字"));

  skipQuest(demoRole(), 103);
  openBook();
  tap("chapter_3/tianshu_img_fontBg");
  waitFor("当前任务已经完成");
  tap("kind_3/touchPanel");
  EXPECT_TRUE(has("写书人还没动笔，此卷尚未写成"));
}

TEST_F(QuestWindow, TheCarouselStopsAtItsEndsAndCentresWithoutChoosing) {
  openBook();
  // Dragging further right at the first kind must leave it where it is.
  swipe(150, 400);
  EXPECT_EQ(xOf("kind_1"), 150);
  // Seven drags of 160 each are more than enough to reach the last kind, which stops in the
  // middle. The chapters shown are still those of the kind chosen before.
  for (int i = 0; i < 7; ++i) swipe(600, 440);
  EXPECT_EQ(xOf("kind_7"), 375);
  EXPECT_TRUE(has("第三章"));

  drag({300, 1050}, {380, 1050});
  tap("tianshu_btn_close");  // while it glides
  // Outlasts the glide, so that a step of it that still reached for the closed book would show.
  wait(1);
}

TEST_F(QuestWindowScreens, Panel) {
  acceptQuest(demoRole(), 8);
  enterGame(demoRole());
  tap("quest_btn_2");
  shoot("quest/panel");
  tap("task_btn_viable");
  shoot("quest/panel_acceptable");
}

TEST_F(QuestWindowScreens, Book) {
  openBook();
  shoot("quest/book");
  tap("chapter_2/itemBtn");
  waitFor("点水剑谱残页");
  wait();
  shoot("quest/book_reward");
  tap(pv::Point{375, 70});
  for (int i = 0; i < 3; ++i) swipe(600, 440);
  tap("kind_5/touchPanel");
  shoot("quest/book_empty");
}

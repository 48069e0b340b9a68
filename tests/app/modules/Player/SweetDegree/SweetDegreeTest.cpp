/*
 * Checks where the sweet-degree window leads: to the lover's task while that is unfinished, and to
 * the giving of flowers once it is done.
 */
#include "GameTest.h"
#include "Heard.h"
#include "app/gamebase/queries/MarryQueries.h"
#include "app/modules/Player/SweetDegree/SweetDegressNotEnoughView.h"
#include "app/modules/Quest/QuestEvents.h"
#include "app/modules/ToolTip/ToolTipEvents.h"

using SweetDegreeScreens = GameTest;

TEST_F(SweetDegreeScreens, TheTaskComesFirstUntilItIsDone) {
  enterGame();
  auto& marriage = featureQueries<MarryQueries>();
  marriage.getLoverHeartTaskId.answer(77);
  Heard tasks(EventType::TASK_TRACE_CLICK);
  Heard flowers(EventType::FLOWER_OPEN_GIVE_EVENT);
  SweetDegressNotEnoughView::show();
  // A second call must not open a second window: one tap below leaves none on the screen.
  SweetDegressNotEnoughView::show();
  wait();
  tap("sweet_degree/前往[1]");
  ASSERT_EQ(tasks.size(), 1u);
  EXPECT_EQ(tasks[0].taskId, 77);
  EXPECT_FALSE(has("sweet_degree"));

  marriage.isTaskHadCompleted.answer(true);
  SweetDegressNotEnoughView::show();
  wait();
  shoot("life/sweet_degree");
  tap("sweet_degree/前往");
  ASSERT_EQ(flowers.size(), 1u);
  // Flowers are opened without a chosen receiver.
  EXPECT_FALSE(flowers[0].miniPlayer);
}

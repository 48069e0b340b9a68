/*
 * Checks when scheduled calls run, when their entries disappear and which of them a general
 * clean-up leaves alone. The frames of a Headless drive the scheduler.
 */
#include <gtest/gtest.h>

#include "Headless.h"
#include "app/common/Scheduler.h"

TEST(Scheduler, CountsItsCallsAndHasEndedInTheLast) {
  pv::Headless app;
  int calls = 0;
  // Begins at 99, so that the 0 at the end can only come from inside the callback.
  std::size_t during = 99;
  Scheduler::Id id = 0;
  id = Scheduler::schedule(
      [&] {
        ++calls;
        during = Scheduler::size();
        if (calls == 3) Scheduler::unschedule(id);  // changes nothing any more
      },
      0.1, 3);
  app.run(1);
  EXPECT_EQ(calls, 3);
  EXPECT_EQ(during, 0U);

  calls = 0;
  Scheduler::scheduleOnce(0, [&] { ++calls; });
  // Even a delay of 0 waits for a frame and does not call from within scheduleOnce().
  EXPECT_EQ(calls, 0);
  app.run(1);
  EXPECT_EQ(calls, 1);
}

TEST(Scheduler, TheCleanUpSparesTheUnmarked) {
  pv::Headless app;
  int kept = 0, dropped = 0;
  // The last argument, false, exempts the call from unscheduleAll(). A count of 0 sets no limit:
  // the entry is still there after its call.
  Scheduler::schedule([&] { ++kept; }, 0, 0, false, false);
  Scheduler::schedule([&] { ++dropped; }, 0);
  Scheduler::unscheduleAll();
  Scheduler::unschedule(0);
  app.step();
  EXPECT_EQ(kept, 1);
  EXPECT_EQ(dropped, 0);
  EXPECT_EQ(Scheduler::size(), 1U);
}

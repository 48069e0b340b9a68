/*
 * Registers a page that only counts its calls and checks that an activity page is shown, refreshed
 * and ticked only while its tab is selected. Pushes for its own and for another activity show
 * which of them reach it.
 */
#include "ActivityTest.h"
#include "app/modules/Activity/Kit/ActivityPage.h"

namespace {

// The window creates the page, so the test cannot hold it and reads this shared counter, which it
// has to reset first.
struct Calls {
  int shown = 0, refreshed = 0, ticks = 0;
  bool operator==(const Calls&) const = default;
} calls;

/// For a template without a page of its own.
class CountingPage : public ActivityPage {
 public:
  using ActivityPage::ActivityPage;

 private:
  void setUp() override {}
  void shown() override {
    ++calls.shown;
    schedule([] { ++calls.ticks; }, 0.1);
  }
  void refresh() override { ++calls.refreshed; }
};

ACTIVITY_PAGE(CountingPage, {.activeTemplate = EActiveTemplate::EActiveTemplateSetShopCode});

using ActivityPageTest = ActivityTest;

}  // namespace

TEST_F(ActivityPageTest, IsOnlyCalledWhileItsTabIsSelected) {
  calls = {};
  standin::Activity& counted = activity(3001);
  counted.showContent.set("template", 19);
  counted.progress.set("num", 1);
  enterGame();
  openActivity(3001);
  EXPECT_EQ(calls.shown, 1);
  const int before = calls.refreshed;
  standin::pushProgress(role(), counted);
  standin::pushProgress(role(), activity(2023));
  wait();
  EXPECT_EQ(calls.refreshed, before + 1) << "not for another activity";
  EXPECT_GT(calls.ticks, 0);

  tap("累计消费");
  const Calls hidden = calls;
  standin::pushProgress(role(), counted);
  wait();
  // Comparing all three counts also proves that the timer started in shown() stands still while
  // the tab is hidden.
  EXPECT_EQ(calls, hidden);
  tap(counted.name);
  EXPECT_EQ(calls.shown, 2);
  EXPECT_GT(calls.refreshed, hidden.refreshed);
}

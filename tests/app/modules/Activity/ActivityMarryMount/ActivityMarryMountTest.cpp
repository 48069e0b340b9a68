/*
 * Pushes changed discounts to the client and reads both captions, again and again with the window
 * closed in between.
 */
#include "ActivityTest.h"

using MarryMount = ActivityTest;

static constexpr int MOUNTS = 3181;

TEST_F(MarryMount, NamesBothDiscountsOrNone) {
  enterGame();
  const struct {
    pv::Json discount;
    const char *booking, *shop;
  } cases[] = {
      {"50#60", "5折", "6折"}, {"75#80", "7.5折", "8折"}, {"50", "", ""}, {"50#x", "", ""}, {50, "", ""}};
  for (const auto& [discount, booking, shop] : cases) {
    SCOPED_TRACE(discount.print());
    standin::Activity changed = activity(MOUNTS);
    changed.showContent.set("viewData", pv::Json().set("data", pv::Json().set("discount", discount)));
    standin::pushActivity(role(), changed);
    wait(0.1);
    openActivity(MOUNTS);
    EXPECT_EQ(find("booking")->caption(), booking);
    EXPECT_EQ(find("shop")->caption(), shop);
    tap("前往");
    wait();
    EXPECT_FALSE(has("booking")) << "the whole window closes";
  }
}

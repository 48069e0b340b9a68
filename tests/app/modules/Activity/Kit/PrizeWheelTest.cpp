/*
 * Spins the prize wheel frame by frame and checks where its pointer rests, that it never turns
 * back and that each spin reports its end exactly once. A spin may end by itself, be replaced by
 * another or lose its wheel, and its callback has to run in each case.
 */
#include <cmath>

#include "Toolkit.h"
#include "app/modules/Activity/Kit/PrizeWheel.h"

namespace {

constexpr double LONGEST_SPIN = 4.6;

struct PrizeWheelTest : Toolkit {
  double angle() const { return app.find("pointer")->getRotation(); }
};

}  // namespace

TEST_F(PrizeWheelTest, RestsOnEachSlotAndAlwaysTurnsClockwise) {
  const PrizeWheelParams wheels[] = {
      {.x = 375, .y = 600}, {.x = 375, .y = 600, .src = "turntable", .slotCount = 6, .firstAngle = -30}};
  for (const PrizeWheelParams& params : wheels) {
    const auto wheel = put(newPrizeWheel(params));
    // Going down through the slots asks for the one just behind the pointer, so turning back would
    // be the shorter way.
    for (int slot = params.slotCount; slot > 0; --slot) {
      int stops = 0;
      wheel->spinTo(slot, [&] { ++stops; });
      double before = angle();
      for (int frame = 0; frame < 60 * LONGEST_SPIN; ++frame) {
        app.step();
        EXPECT_GE(angle(), before);
        before = angle();
      }
      EXPECT_EQ(stops, 1);
      EXPECT_FALSE(wheel->isSpinning());
      const pv::Point prize = wheel->slot(slot)->getPosition();
      // Rotation is clockwise from the top, hence sine for x and cosine for y: 90 degrees points
      // to (radius, 0).
      const double turn = angle() * std::numbers::pi / 180;
      EXPECT_NEAR(prize.x, params.radius * std::sin(turn), 1e-6) << slot;
      EXPECT_NEAR(prize.y, params.radius * std::cos(turn), 1e-6) << slot;
    }
    wheel->removeFromParent();
  }
}

TEST_F(PrizeWheelTest, ReportsEachSpinOnceAlsoWhenItIsCutShort) {
  const auto wheel = put(newPrizeWheel());
  std::string stops;
  wheel->spinTo(3, [&] { stops += "3"; });
  app.run(1);
  wheel->spinTo(5, [&] { stops += "5"; });
  EXPECT_EQ(stops, "3");
  app.run(1);
  // Removal ends the running spin at once. Without cleanup the wheel can be used again below.
  wheel->removeFromParent(/*cleanup=*/false);
  EXPECT_EQ(stops, "35");
  wheel->spinTo(1, [&] { stops += "1"; });
  EXPECT_EQ(stops, "351") << "nobody sees it turn";
  put(wheel);
  app.run(LONGEST_SPIN);
  // Returning to the screen must not repeat the report of a spin that is already over.
  EXPECT_EQ(stops, "351");
}

/*
 * Builds border frames and a corner ornament from records and checks where they land on the screen
 * and what settings they took over.
 */
#include "Toolkit.h"
#include "app/gamebase/pvui/custom/BorderFrame.h"

using namespace pv;

TEST_F(Toolkit, BorderFramesStandWhereTheirRecordsSay) {
  using Type = BorderFrame::Type;
  const auto line =
      put(PVUI::newBorderFrame({{.x = 20, .y = 230, .w = 250, .h = 3, .type = 2, .style = 12}}));
  EXPECT_EQ(line->screenRect(), (Rect{20, 230, 250, 3}));
  // A single record gives the piece itself. Two records, as below, give a node with one child for
  // each, in their order.
  EXPECT_EQ(line->getChildrenCount(), 0U);

  const auto frames = put(PVUI::newBorderFrame(
      {{.x = 320, .y = 25, .h = 300, .type = Type::VerticalLine, .style = 3, .insetRect = {.left = 15}},
       {.x = 400, .y = 100, .w = 100, .h = 80, .tag = 7, .ex = 5, .anchorPoint = PVUI::POINT_CENTER}}));
  const auto pieces = frames->getChildren();
  const Rect upright = pieces.at(0)->screenRect();
  EXPECT_NEAR(upright.x, 320, 1e-9);
  EXPECT_NEAR(upright.top(), 325, 1e-9);
  EXPECT_NEAR(upright.height, 300, 1e-9);
  EXPECT_EQ(std::static_pointer_cast<PVUI::Frame>(pieces[0])->insets(), (Insets{15, 8, 0, 0}));
  // Anchored at its centre, so the corner is half the size away: 400 - 50 = 350 and 100 - 40 = 60.
  EXPECT_EQ(pieces.at(1)->screenRect(), (Rect{350, 60, 100, 80}));
  EXPECT_EQ(pieces[1]->getTag(), 7);

  const auto corner = put(PVUI::newCornerAdorn(PVUI::CORNER_ADORN_LEFT_BOTTOM));
  EXPECT_EQ(corner->screenRect().x, 0);
  // The left bottom corner is the picture mirrored both ways.
  EXPECT_TRUE(corner->isFlippedX() && corner->isFlippedY());
  EXPECT_THROW(PVUI::newBorderFrame({{.type = 9}}), Error);
}

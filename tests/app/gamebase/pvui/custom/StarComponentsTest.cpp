/*
 * Examines rows of stars in still and in moving states: width and places, number of lit stars,
 * colours, stars that pop in, and an arc that flickers. lookOf turns a row into a string of '*'
 * and '-' that the tests compare, and the timed tests let frames pass between two such strings.
 */
#include "Toolkit.h"
#include "app/gamebase/pvui/custom/StarComponents.h"

using namespace pv;
using namespace StarComponents;
using Stars = Toolkit;

namespace {

// Judges by the path of the picture, with upper and lower case kept apart. The cast is unchecked,
// so the children of a row given to lookOf have to be sprites.
bool isLit(const Node::Ptr& star) {
  const std::string& src = static_cast<PVUI::Sprite&>(*star).texture()->path();
  return src.find("bright") != src.npos || src.find("Light") != src.npos;
}

/// "**-": lit and grey stars from the left.
std::string lookOf(const Node& row) {
  // The map sorts by x, so the order of the children does not matter; two stars with the same x
  // would count as one.
  std::map<double, char> byX;
  for (const auto& star : row.getChildren()) byX[star->getPosition().x] = isLit(star) ? '*' : '-';
  std::string look;
  for (const auto& [x, mark] : byX) look += mark;
  return look;
}

}  // namespace

TEST_F(Stars, ARowIsAsWideAsItsStarsAndLightsTheFirstOnes) {
  const auto row = put(creteTipsStar({.totalNum = 6, .brightNum = 4, .xGap = 2}));
  EXPECT_EQ(row->getContentSize(), (Size{6 * 30 + 5 * 2, 30}));
  // The second star's middle: 30 for the first, a gap of 2, and half of 30 make 47.
  EXPECT_EQ(row->getChildren()[1]->getPosition(), (Point{47, 15}));
  EXPECT_EQ(lookOf(*row), "****--");
  // Numbers out of range are held to the row: 10 lights all six stars and -1 none.
  const std::pair<int, const char*> steps[] = {{2, "**----"}, {10, "******"}, {-1, "------"}, {4, "****--"}};
  for (const auto& [bright, look] : steps) {
    row->update(bright);
    EXPECT_EQ(lookOf(*row), look) << bright;
  }
  EXPECT_EQ(creteTipsStar({.brightNum = 3})->getContentSize(), Size{});
}

TEST_F(Stars, AColourRowGoesRoundAgainInAnotherColour) {
  constexpr Color red = {255, 0, 0}, blue = {0, 0, 255}, gold = {250, 215, 11}, white = {255, 255, 255};
  const auto row = put(createColorStar({.totalNum = 3, .brightNum = 1}));
  const auto colors = [&] {
    std::vector<Color> all;
    for (const auto& star : row->getChildren()) all.push_back(star->getColor());
    return all;
  };
  row->update(2);
  EXPECT_EQ(colors(), (std::vector{gold, gold, white}));
  // One star gets the first colour and the rest are lit in blue. Without the second colour, as
  // below, the rest go grey and white.
  row->updateColor(1, StarColor{blue}, {red});
  EXPECT_EQ(lookOf(*row), "***");
  EXPECT_EQ(colors(), (std::vector{red, blue, blue}));
  row->updateColor(1, {}, {red});
  EXPECT_EQ(lookOf(*row), "*--");
  EXPECT_EQ(colors(), (std::vector{red, white, white}));
}

TEST_F(Stars, PopInOneByOneUntilTheNextUpdate) {
  const auto row = put(create({.isJump = true}));
  row->updateStar(3);
  EXPECT_EQ(row->getChildren().back()->getScaleX(), 7);
  // Shifts the looks to 0.25, 0.75, 1.25 and 1.75 seconds, between the half-second beats at which
  // stars appear.
  app.run(0.25);
  for (const char* look : {"*----", "**---", "***--", "***--"}) {
    EXPECT_EQ(lookOf(*row), look);
    app.run(0.5);
  }
  EXPECT_EQ(row->getChildren().back()->getScaleX(), 1);

  row->updateStar(5);
  // Comes while five stars are still due; none of them may pop in afterwards.
  row->updateStar(0);
  app.run(1);
  EXPECT_EQ(lookOf(*row), "-----");

  const auto plain = put(create({.num = 2, .isWeaponCopy = true}));
  // One more than num, and yet all three stars are there and lit.
  plain->updateStar(3);
  EXPECT_EQ(lookOf(*plain), "***");
  EXPECT_EQ(plain->getChildren().back()->getPosition(), (Point{86, 0}));
}

TEST_F(Stars, AnArcFansOutAndFlickers) {
  const Point first = createArc({.num = 3})->getChildren().front()->getPosition();
  // 30 degrees left of upright on a radius of 50: -50 * sin 30 = -25 and 50 * cos 30 = 43.3.
  EXPECT_NEAR(first.x, -25, 0.01);
  EXPECT_NEAR(first.y, 43.3, 0.01);

  const auto arc = put(createArc());
  arc->updateStar(4);
  arc->playStarFlicker();
  std::vector<std::string> looks;
  for (int frame = 0; frame < 120; ++frame) {
    // Notes a look just when it differs from the one before, so the list does not depend on how
    // many frames each lasts.
    if (looks.empty() || looks.back() != lookOf(*arc)) looks.push_back(lookOf(*arc));
    app.step();
  }
  EXPECT_EQ(looks, (std::vector<std::string>{"*----", "**---", "-**--", "--**-", "---**", "----*", "-----",
                                             "*****", "-----", "*****", "-----"}));
}

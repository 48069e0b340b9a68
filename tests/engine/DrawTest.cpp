/*
 * Draws small scenes and compares single pixels with values worked out by hand, then checks how
 * pictures are packed, batched, fetched and named. Most pixel tests use a stage whose ground has a
 * predictable colour at each place, so a pixel that was moved, mirrored or stretched gives away
 * its origin. Scenes count y from the bottom and pixels from the top, which is why rows are so
 * often turned around.
 */
#include <gtest/gtest.h>

#include <random>

#include "Headless.h"
#include "Showcase.h"
#include "art/Painter.h"
#include "engine/draw/GeneratedPictures.h"
#include "engine/draw/SheetCache.h"
#include "engine/draw/Stats.h"
#include "engine/draw/TextureManager.h"
#include "engine/files/EngineUtil.h"
#include "engine/nodes/ClippingNode.h"
#include "engine/nodes/ColorLayer.h"
#include "engine/nodes/DrawNode.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/ProgressTimer.h"
#include "engine/scene/Scene.h"
#include "engine/widgets/ListView.h"

using namespace pv;

namespace {

/// A screen of 200 × 200 over a chequered ground, on which every pixel tells where it comes from.
struct Stage : Headless {
  std::shared_ptr<Scene> scene;

  Stage() : Headless({.size = {200, 200}}) {
    // Every name below ground/ gets this same picture. A test can so lay a second one over the
    // ground and know each of its pixels.
    GeneratedPictures::provide("ground/", [](const std::string&) {
      return GeneratedPictures::Work{{200, 200}, [] {
                                       Pixels pixels(200, 200);
                                       for (int y = 0; y < 200; ++y)
                                         for (int x = 0; x < 200; ++x) {
                                           std::uint8_t* p = pixels.at(x, y);
                                           // Red holds the column and green the row. Blue changes
                                           // every 3 pixels, which shows blurring at once, and it
                                           // is never 0, so no ground pixel is pure black.
                                           p[0] = static_cast<std::uint8_t>(x);
                                           p[1] = static_cast<std::uint8_t>(y);
                                           p[2] = (x / 3 + y / 3) % 2 ? 200 : 40;
                                           p[3] = 255;
                                         }
                                       return pixels;
                                     }};
    });
    Scene::run(scene = make<Scene>());
    auto ground = make<Sprite>("ground/a.png");
    ground->setAnchorPoint({0, 0});
    scene->addChild(ground);
  }
};

Color at(const Pixels& pixels, int x, int y) {
  const std::uint8_t* p = pixels.at(x, y);
  return {p[0], p[1], p[2], p[3]};
}

std::shared_ptr<Node> hole(const Rect& rect) {
  auto stencil = make<DrawNode>();
  stencil->drawSolidRect(rect, {});
  return stencil;
}

}  // namespace

TEST(Draw, ThroughAHoleEverythingLooksAsWithoutTheMask) {
  for (const double angle : {0.0, 30.0, 90.0}) {
    Stage app;
    // Taken before the mask is added, as the picture that the hole has to show unchanged.
    const Pixels plain = app.pixels();
    auto turned = make<Node>();
    turned->setPosition(100, 100);
    turned->setRotation(angle);
    // With true the mask is turned around: its content is drawn outside the shape and left out
    // within.
    auto mask = make<ClippingNode>(hole({-40, -20, 80, 40}), true);
    // The layer reaches 200 from the middle in each direction. The screen's corners are about 141
    // away, so they are covered at any angle.
    auto dark = make<ColorLayer>(Color{0, 0, 0, 255}, Size{400, 400});
    dark->setPosition(-200, -200);
    mask->addChild(dark);
    turned->addChild(mask);
    app.scene->addChild(turned);
    const Pixels masked = app.pixels();
    int inside = 0;
    for (int y = 0; y < 200; ++y) {
      for (int x = 0; x < 200; ++x) {
        // The middle of the pixel is taken, with its row counted from the bottom: row 0 is at
        // 199.5.
        const Point p = turned->convertToNodeSpace({x + 0.5, 199.5 - y});
        // This is the distance to the nearest edge of the hole, positive inside and negative
        // outside.
        const double depth = std::min(40 - std::abs(p.x), 20 - std::abs(p.y));
        if (std::abs(depth) < 1) continue;  // the smooth rim
        const Color expected = depth > 0 ? at(plain, x, y) : Color{0, 0, 0};
        ASSERT_TRUE(at(masked, x, y) == expected) << angle << ": " << x << ", " << y;
        inside += depth > 0;
      }
    }
    // The hole has 80 * 40 = 3200 pixels, of which the rim takes some. The count makes sure that
    // the loop really compared an inside.
    EXPECT_GT(inside, 2500);
    // For touches too the hole is what is cut off here, as the mask's content isn't drawn there.
    EXPECT_TRUE(mask->cutsOff({100, 100}));
    EXPECT_FALSE(mask->cutsOff({5, 5}));
  }
}

TEST(Draw, ClipsCutExactlyAlsoInsideEachOther) {
  Stage app;
  const Pixels ground = app.pixels();
  auto outer = make<ClippingRectangleNode>(), inner = make<ClippingRectangleNode>();
  outer->setClippingRegion({20, 20, 100, 100});
  // Only what both regions share may show: x from 60 to 120 and y from 20 to 60, which is the
  // rectangle tested below.
  inner->setClippingRegion({60, 10, 100, 50});
  auto upsideDown = make<Sprite>("ground/b.png");
  upsideDown->setPosition(100, 100);
  upsideDown->setFlippedY(true);
  inner->addChild(upsideDown);
  outer->addChild(inner);
  app.scene->addChild(outer);
  const Pixels seen = app.pixels();
  for (int y = 0; y < 200; ++y) {
    for (int x = 0; x < 200; ++x) {
      const bool inside = Rect{60, 20, 60, 40}.contains({x + 0.5, 199.5 - y});
      // The upper sprite is the ground upside down, so inside the clip row y has to show row 199 -
      // y, and everywhere else the ground stays.
      ASSERT_TRUE(at(seen, x, y) == at(ground, x, inside ? 199 - y : y)) << x << ", " << y;
    }
  }
  EXPECT_TRUE(outer->cutsOff({15, 50}));
  // The point lies within the inner region but outside the outer one. Each node answers for its
  // own region only, so a caller has to ask the parents as well.
  EXPECT_FALSE(inner->cutsOff({130, 50}));
}

TEST(Draw, BordersKeepTheirWidthWhenAPictureIsStretched) {
  Stage app;
  const Pixels ground = app.pixels();
  auto panel = make<Sprite>("ground/b.png");
  panel->setTextureRect({100, 40, 30, 30});
  // The middle starts at (9, 6) and measures 12 by 18 of 30 by 30. That leaves borders of 9 left
  // and right and of 6 above and below.
  panel->setCapInsets({9, 6, 12, 18});
  panel->setContentSize({120, 90});
  panel->setAnchorPoint({0, 1});
  // Anchored at its upper left corner, the panel starts 10 pixels from the left and from the top
  // of the picture.
  panel->setPosition(10, 190);
  app.scene->addChild(panel);
  const Pixels seen = app.pixels();
  const struct {
    int x, y, fromX, fromY;  // from the panel's corner and in the picture
  } cases[] = {{0, 0, 100, 40}, {8, 5, 108, 45}, {111, 0, 121, 40}, {119, 89, 129, 69}, {0, 84, 100, 64}};
  for (const auto& c : cases)
    EXPECT_TRUE(at(seen, 10 + c.x, 10 + c.y) == at(ground, c.fromX, c.fromY)) << c.x << ", " << c.y;
}

TEST(Draw, AGreyParentMakesItsWholeBranchGrey) {
  Stage app;
  app.scene->setDiscolored(true);
  const Pixels seen = app.pixels();
  for (int i = 0; i < 200; i += 7)
    EXPECT_TRUE(at(seen, i, i).r == at(seen, i, i).g && at(seen, i, i).g == at(seen, i, i).b);
  app.scene->setDiscolored(false);
  // Both 30 / 3 and 60 / 3 are even, so blue is 40 here. The colours come back once the switch is
  // off.
  EXPECT_TRUE(at(app.pixels(), 30, 60) == (Color{30, 60, 40}));
}

TEST(Draw, ProgressOpensClockwiseFromTheTop) {
  Stage app;
  auto timer = make<ProgressTimer>("ground/b.png");
  // Tinted black, the timer can't be mistaken for the ground.
  timer->setColor({0, 0, 0});
  timer->setPosition(100, 100);
  app.scene->addChild(timer);
  // The middles of the quarters lie at 45, 135, 225 and 315 degrees. 30 percent opens 108 degrees
  // and reaches the first only, and 60 percent opens 216 and reaches two. In reverse it opens from
  // the other side, so 60 percent shows the last two.
  const struct {
    double percent;
    bool reverse;
    std::string shown;  // which of the middles of the quarters, clockwise from the upper right
  } cases[] = {{0, false, ""},   {30, false, "0"},  {60, false, "01"},
               {60, true, "23"}, {75, true, "123"}, {100, false, "0123"}};
  for (const auto& c : cases) {
    timer->setPercentage(c.percent);
    timer->setReverseDirection(c.reverse);
    const Pixels seen = app.pixels();
    std::string shown;
    const std::pair<int, int> quarters[] = {{150, 50}, {150, 150}, {50, 150}, {50, 50}};
    for (int i = 0; i < 4; ++i)
      if (at(seen, quarters[i].first, quarters[i].second) == Color{0, 0, 0}) shown += std::to_string(i);
    EXPECT_EQ(shown, c.shown) << c.percent;
  }
}

TEST(Draw, PlacesOnPagesAreUsedAgainAndNeverShared) {
  Headless app;
  // A fixed seed makes each run the same, so a failure can be repeated.
  std::mt19937 random(7);
  std::vector<std::pair<RegionPtr, Pixels>> held;
  for (int i = 0; i < 1500; ++i) {
    Pixels pixels(1 + static_cast<int>(random() % 120), 1 + static_cast<int>(random() % 120));
    // The bytes run from 1 to 254 and neighbours in time differ, so a place given out twice or
    // written over its edge shows in the comparison.
    for (auto& byte : pixels.rgba) byte = static_cast<std::uint8_t>(i % 254 + 1);
    held.emplace_back(Atlas::add(pixels), pixels);
    if (held.size() <= 400) continue;
    // From here on one region is let go for each new one. Its place is free once nobody holds it,
    // and the sweep collects it.
    held.erase(held.begin() + static_cast<std::ptrdiff_t>(random() % held.size()));
    Atlas::sweep();
  }
  for (const auto& [region, pixels] : held) ASSERT_EQ(Atlas::read(*region), pixels);
  // If places weren't used again, the pages would keep growing with the 1500 pictures.
  EXPECT_LE(Atlas::pages(), 2u);
}

TEST(Draw, ListsOfPicturesAndTextsTakeFewBatches) {
  Headless app;
  GeneratedPictures::provide("icon/", [](const std::string&) {
    return GeneratedPictures::Work{{92, 92}, [] { return Pixels(92, 92); }};
  });
  const auto scene = make<Scene>();
  Scene::run(scene);
  for (int column = 0; column < 3; ++column) {
    const auto list = make<ListView>();
    // One hundred items of height 13 fill the list exactly, so all are in view and have to be
    // drawn.
    list->setContentSize({240, 1300});
    list->setPosition(column * 250, 0);
    for (int i = 0; i < 100; ++i) {
      const auto item = make<Widget>();
      item->setContentSize({240, 13});
      // Each item has a picture and a text of its own, so batches can be joined only if these lie
      // on common pages.
      const std::string name = std::to_string(column * 100 + i);
      item->addChild(make<Sprite>("icon/" + name + ".png"));
      if (i % 3 != 2) item->addChild(make<Label>(name));
      list->pushBackCustomItem(item);
    }
    scene->addChild(list);
  }
  app.step();
  app.pixels();
  // There are 300 items, 300 pictures and 201 texts, 801 nodes before the lists are counted. This
  // shows that the low number of batches isn't due to nodes left out.
  EXPECT_GT(stats().nodes, 800u);
  EXPECT_LE(stats().batches, 12);
}

TEST(Textures, AMissingPictureIsAskedForOnceAndShowsWhenItCame) {
  Stage app;
  std::vector<std::string> asked;
  TextureManager::addDownloadResEventHandler([&](const std::string& name) { asked.push_back(name); });
  TextureManager::setDefaultLoadingImage("ground/wait.png");
  auto sprite = make<Sprite>("icon/late.png"), again = make<Sprite>("icon/late.png");
  // Asking for the placeholder also ends its use: the next missing picture is 64 by 64 and no
  // longer 200 by 200.
  TextureManager::getDefaultLoadingImage();
  EXPECT_EQ(sprite->getContentSize(), (Size{200, 200}));  // the placeholder's
  EXPECT_EQ(make<Sprite>("icon/other.png")->getContentSize(), (Size{64, 64}));
  // Nothing is asked for while the sprites are made. The step gathers the names, so two sprites
  // with the same picture cause one request.
  EXPECT_TRUE(asked.empty());
  app.step();
  EXPECT_EQ(asked, (std::vector<std::string>{"icon/late.png", "icon/other.png"}));

  sprite->setPosition(100, 100);
  app.scene->addChild(sprite);
  EXPECT_TRUE(at(app.pixels(), 100, 100) == (Color{100, 100, 40}));
  Pixels red(40, 40);
  // Each pixel has four bytes, of which the first is red and the last is opacity.
  for (std::size_t i = 0; i < red.rgba.size(); i += 4) red.rgba[i] = red.rgba[i + 3] = 255;
  EngineUtil::makeFolder("update/icon");
  ASSERT_TRUE(writePng(red, EngineUtil::updateFolder() + "icon/late.png"));
  // The sprite already on the stage has to change as well, without being made anew.
  TextureManager::reload("icon/late.png");
  const Pixels seen = app.pixels();
  EXPECT_TRUE(at(seen, 100, 100) == (Color{255, 0, 0}));
  // The sprite is now 40 wide and covers 80 to 120, so the ground shows again at 70.
  EXPECT_TRUE(at(seen, 70, 100) == (Color{70, 100, 40}));  // the node has taken the new size

  // The signature is right but no picture follows, so the damage is found only on decoding.
  EngineUtil::write("update/icon/late.png", "\x89PNG\r\n\x1a\nno picture");
  TextureManager::reload("icon/late.png");
  app.pixels();
  app.step();
  EXPECT_EQ(asked.size(), 3u);  // a damaged one is fetched anew
  EXPECT_TRUE(app.errors().empty());
}

TEST(Textures, FramesAreFoundOnceTheirSheetIsLoaded) {
  Headless app;
  Painter::add("Frame/skill/leap.png", {"icon", {30, 20}});
  // The short name means nothing until the sheet is loaded, although the picture itself is there.
  EXPECT_EQ(SheetCache::frame("leap.png"), nullptr);
  SheetCache::load("res/Frame/skill.plist");
  const auto whole = TextureManager::load("Frame/skill/leap.png");
  for (const char* name : {"leap.png", "Frame/skill/leap.png", "res/Frame/skill/leap.png"}) {
    // The same region is expected, not just an equal picture, so the three spellings share one
    // place.
    EXPECT_EQ(SheetCache::frame(name), whole) << name;
    EXPECT_EQ(TextureManager::load(name), whole) << name;
  }
  EXPECT_EQ(SheetCache::frame("other.png"), nullptr);
}

TEST(Screens, Showcase) {
  Headless app{{.startup = [] { Scene::run(makeShowcase()); }}};
  app.run(2.7);
  // Comparing with an empty list prints the problems themselves when there are some.
  EXPECT_EQ(app.problems(), std::vector<std::string>{});
  app.picture("showcase.png");
}

/*
 * Renders scenes within the test process and judges them by their pixels. The first test keeps the
 * picture of a bare ground, lays a black layer with a hole over it and compares the two pictures
 * at three angles. The second runs the showcase for a while, expects no reported problems and then
 * takes its picture.
 */
#include <gtest/gtest.h>

#include "app/Showcase.h"
#include "engine/draw/Painter.h"
#include "engine/nodes/ClippingNode.h"
#include "engine/nodes/ColorLayer.h"
#include "engine/nodes/DrawNode.h"
#include "engine/nodes/ProgressTimer.h"
#include "engine/scene/Scene.h"
#include "engine/test/Headless.h"

using namespace pv;

namespace {

/// A screen of 200 × 200 over a chequered ground, on which every pixel tells where it comes from.
struct Stage : Headless {
  std::shared_ptr<Scene> scene;

  Stage() : Headless({.size = {200, 200}}) {
    // Must come before the sprite below names a picture under this prefix. The file name is
    // ignored, so any name would give the same ground.
    Painter::provide("ground/", [](const std::string&) {
      return Painter::Work{{200, 200}, [] {
                             Pixels pixels(200, 200);
                             for (int y = 0; y < 200; ++y)
                               for (int x = 0; x < 200; ++x) {
                                 std::uint8_t* p = pixels.at(x, y);
                                 // Red holds the column and green the row, both below 200 and so
                                 // within a byte. Pixel (4, 0) becomes 4, 0, 200, since 4 / 3 + 0
                                 // is odd.
                                 p[0] = static_cast<std::uint8_t>(x), p[1] = static_cast<std::uint8_t>(y);
                                 p[2] = (x / 3 + y / 3) % 2 ? 200 : 40, p[3] = 255;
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

std::shared_ptr<Node> hole(const Rect& rect) {
  auto stencil = make<DrawNode>();
  stencil->drawSolidRect(rect, {});
  return stencil;
}

}  // namespace

TEST(Draw, ThroughAHoleEverythingLooksAsWithoutTheMask) {
  for (const double angle : {0.0, 30.0, 90.0}) {
    Stage app;
    // Taken before the mask joins the scene, as it is the reference for what must show through the
    // hole.
    const Pixels plain = app.pixels();
    auto turned = make<Node>();
    turned->setPosition(100, 100);
    turned->setRotation(angle);
    auto mask = make<ClippingNode>(hole({-40, -20, 80, 40}), true);
    // Reaches 200 to each side of the turning point. The screen's corners are about 141 away, so
    // the layer covers them at any angle.
    auto dark = make<ColorLayer>(Color{0, 0, 0, 255}, Size{400, 400});
    dark->setPosition(-200, -200);
    mask->addChild(dark);
    turned->addChild(mask);
    app.scene->addChild(turned);
    const Pixels masked = app.pixels();
    int inside = 0;
    for (int y = 0; y < 200; ++y) {
      for (int x = 0; x < 200; ++x) {
        // The centre of the pixel. Rows count from the top but points from the bottom, so row 0
        // lies at 199.5.
        const Point p = turned->convertToNodeSpace({x + 0.5, 199.5 - y});
        // Distance to the nearest edge of the hole, negative outside: (35, 0) gives min(5, 20) = 5
        // and (50, 0) gives -10.
        const double depth = std::min(40 - std::abs(p.x), 20 - std::abs(p.y));
        if (std::abs(depth) < 1) continue;  // the smooth rim
        const Color seen{masked.at(x, y)[0], masked.at(x, y)[1], masked.at(x, y)[2]};
        const Color beneath{plain.at(x, y)[0], plain.at(x, y)[1], plain.at(x, y)[2]};
        ASSERT_EQ(seen == (depth > 0 ? beneath : Color{0, 0, 0}), true) << angle << ": " << x << ", " << y;
        inside += depth > 0;
      }
    }
    // The hole has 80 × 40 = 3200 pixels, less the skipped rim. The bound proves that the loop did
    // compare its inside.
    EXPECT_GT(inside, 2500);
    // The mask is inverted, so the middle of the stencil is what it cuts off, while a far corner
    // stays.
    EXPECT_TRUE(mask->cutsOff({100, 100}));
    EXPECT_FALSE(mask->cutsOff({5, 5}));
  }
}

TEST(Screens, Showcase) {
  Headless app{{.startup = [] { Scene::run(makeShowcase()); }}};
  app.run(1);
  EXPECT_EQ(app.problems(), std::vector<std::string>{});
  app.picture("showcase.png");
}

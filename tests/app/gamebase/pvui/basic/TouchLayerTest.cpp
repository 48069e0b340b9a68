/*
 * Sends a finger along a list of points and compares what touch layers and a gesture layer report.
 * The layer added last gets the touch and keeps it from the one beneath, with or without a
 * callback.
 */
#include <gtest/gtest.h>

#include "Headless.h"
#include "app/gamebase/pvui/basic/TouchLayer.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Touch.h"

using namespace pv;
using PVUI::LayerTouch;

namespace {

class TouchLayers : public testing::Test {
 protected:
  TouchLayers() { Scene::run(scene); }
  // The first point gets both the press and a move. That move goes nowhere and is not told, so two
  // points give three reports.
  void touch(std::initializer_list<Point> way) {
    TouchDispatch::down(0, *way.begin());
    for (const Point point : way) TouchDispatch::move(0, point);
    TouchDispatch::up(0, *(way.end() - 1));
  }

  // Declared before scene, so it exists when the scene is made and outlives it.
  Headless app;
  std::shared_ptr<Scene> scene = make<Scene>();
};

}  // namespace

TEST_F(TouchLayers, TellWhereTheFingerIsAndBlockWhatLiesBeneath) {
  std::vector<LayerTouch> told;
  const auto tell = [&](Point, LayerTouch phase) { told.push_back(phase); };
  const auto beneath = PVUI::newTouchLayer({.width = 750, .height = 1334, .onTouch = tell});
  scene->addChild(beneath);
  const auto layer = PVUI::newTouchLayer({.onTouch = tell});
  scene->addChild(layer);

  using enum LayerTouch;
  touch({{0, 0}, {150, 50}});
  EXPECT_EQ(std::exchange(told, {}), (std::vector{Began, OutBound, OutBound}));
  beneath->setVisible(false);
  touch({{100, 50}});
  EXPECT_TRUE(told.empty()) << "the right edge lies outside";
  layer->setContentSizeEx(Size{200, 50});
  layer->setScale(0.5);
  // At half scale the layer looks 100 wide, yet 150 and 170 are inside, because its content size
  // of 200 decides.
  touch({{150, 20}, {170, 20}});
  EXPECT_EQ(std::exchange(told, {}), (std::vector{Began, Moved, Ended})) << "the scale does not count";
  beneath->setVisible(true);
  layer->setTouchFunc(nullptr);
  touch({{10, 10}});
  EXPECT_TRUE(told.empty()) << "it blocks without a callback";
}

TEST_F(TouchLayers, ASwipeIsOneQuickStep) {
  std::string swipes;
  scene->addChild(PVUI::newLayerGesture({.slideLeft = [&] { swipes += "l"; },
                                         .slideRight = [&] { swipes += "r"; },
                                         .slideUp = [&] { swipes += "u"; },
                                         .slideDown = [&] { swipes += "d"; }}));
  touch({{10, 10}, {14, 10}, {30, 10}, {50, 10}, {70, 10}, {90, 10}});
  EXPECT_EQ(swipes, "") << "a slow way";
  // One step of 30 is enough, while the steps of up to 20 above are not. The diagonal of 30 by 30
  // below counts as up.
  touch({{10, 10}, {40, 10}});
  touch({{90, 10}, {40, 20}, {30, 20}});
  touch({{10, 10}, {40, 40}});
  touch({{50, 90}, {50, 10}});
  EXPECT_EQ(swipes, "rlud");
}

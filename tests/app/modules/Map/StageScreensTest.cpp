/*
 * Brings the map into set scenes and hands each to shoot or picture under a file name. The fixture
 * enters the game with a demo role and turns the joystick on, and the tests wait for the view to
 * come to rest before the picture.
 */
#include "StageTest.h"
#include "app/managers/LayerManager.h"
#include "app/modules/Map/Joystick.h"
#include "engine/scene/Touch.h"

using MapDefines::Joystick;

namespace {

class StageScreens : public StageTest {
 protected:
  void SetUp() override {
    enterGame(demoRole());
    Joystick::getInstance()->setIsShow(true);
  }
};

}  // namespace

TEST_F(StageScreens, TheEdgeOfTheVillage) {
  view().kingCanMove(scene().pixel2TilePos(beside(128, 64)));
  wait();
  shoot("map/entry");
}

TEST_F(StageScreens, MarksAndJoystick) {
  const pv::Point elder = scene().getNpcInfo(ELDER)->tile();
  // The tile position is scaled to pixels, which enter expects.
  enter(VILLAGE, (elder + pv::Point{-2.5, 0.5}) * scene().getTileWidth());
  cache().updateViewRectNpc();
  wait(1.5);
  view().updateSelectedEntity(cache().getSpecifiedEntitiesWithID(ELDER, EEntityType::enNpc));
  view().showDragonProgressBar({.duration = 2, .descSrc = "采集中"});
  wait();
  pv::TouchDispatch::down(0, Joystick::baseCenter());
  pv::TouchDispatch::move(0, Joystick::baseCenter() + pv::Point{20, -50});
  wait(0.3);
  // This comes last, with no wait, because the blocked mark soon vanishes.
  view().kingCanMove({VILLAGE, elder.x + 2, elder.y - 2});  // his house
  picture("map/marks.png");
}

TEST_F(StageScreens, TheCornerOfTheCavern) {
  enter(CAVERN, {300, 300});
  wait();
  shoot("map/cavern_corner");
}

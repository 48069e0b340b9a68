/*
 * Tests how the camera follows the player or a spectator's target, and how the joystick turns
 * touches into directions for either of them. Touches are sent at chosen points around the stick's
 * centre, and a frame is run after a movement so that the stick and the camera can act on it.
 * Distances are checked against speed times time. Events show when a direction begins and ends and
 * which touches are left for the map. Removing the player's entity switches the camera to the
 * spectator, and adding it again switches back.
 */
#include "StageTest.h"
#include "app/gamebase/pvui/basic/Waiting.h"
#include "app/managers/LayerManager.h"
#include "app/modules/Map/Joystick.h"
#include "engine/scene/Touch.h"

using namespace EventType;
using namespace pv;
using MapDefines::Joystick;
using testing::ElementsAre;
using testing::IsEmpty;

using MapCameraTest = StageTest;

TEST_F(MapCameraTest, EasesAfterThePlayerAndThenRests) {
  EXPECT_NEAR(onScreen(king().getPixelPos()).y, 667 - 80 * 0.8, 1e-6);
  Heard moves(MAP_UPDATE_CAMERA_POSITION);
  const double start = MapCamera::getCameraViewRect().x;
  // A gap of 0.9 pixels is left alone, so the camera can come to rest. The gap of 9.1 below is
  // closed by one pixel in a single frame.
  king().setPixelPos(beside(0.9, 0));
  step();
  EXPECT_THAT(moves, IsEmpty());
  king().setPixelPos(beside(9.1, 0));
  step();
  EXPECT_NEAR(MapCamera::getCameraViewRect().x, start + 1, 1e-6);

  const MapPoint goal = beside(225, 0);
  cache().moveEntity(king().getUniqueKey(), {.points = {goal}});
  run(0.5);
  EXPECT_NEAR(king().getPixelPos().x, goal.x - 112.5, 4);
  // The player walks 225 pixels in a second and has arrived after half of this time. The rest lets
  // the camera catch up, after which it must send no more moves.
  run(2);
  EXPECT_NEAR(onScreen(goal).x, 375, 1);
  moves.clear();
  run(0.2);
  EXPECT_THAT(moves, IsEmpty());
}

TEST_F(MapCameraTest, ASpectatorTakesOverWhileThePlayerHasNoEntity) {
  const Point start = king().getPixelPos().point();
  cache().removeEntity(king().getUniqueKey());
  ASSERT_TRUE(MapCamera::getInSpectatorMode());
  EXPECT_FALSE(has("king"));
  MapCamera::updateCameraTargetPos(start + Point{300, 0});
  step(0.5);
  // Half a second brings the spectator 200 pixels along, which is 400 a second. The second half
  // would carry it to 400, but it stops at the target, 300 away.
  EXPECT_NEAR(MapCamera::getCameraFocusPos().x, start.x + 200, 1e-6);
  step(0.5);
  EXPECT_NEAR(MapCamera::getCameraFocusPos().x, start.x + 300, 1e-6);

  MapCamera::setSpectatorSpeed(1e6);
  // The target lies beyond the left and the upper edge. The view stops at both edges, while a
  // target that is not a number is refused altogether.
  MapCamera::updateCameraTargetPos({-5000, 1e5});
  run(2);
  EXPECT_NEAR(MapCamera::getCameraViewRect().x, 0, 1);
  EXPECT_NEAR(MapCamera::getCameraViewRect().top(), scene().getRealHeight(), 1);
  EXPECT_THROW(MapCamera::updateCameraTargetPos({NAN, 0}), Error);

  cache().addEntity(Cache::playerCache().shareEntityInfo());
  EXPECT_FALSE(MapCamera::getInSpectatorMode());
  EXPECT_EQ(MapCamera::getCameraFocusPos(), start);

  MapCamera::moveByAngle(king(), 0.2, 90);
  // 0.2 seconds at 225 pixels a second are 45 pixels, straight up at 90 degrees.
  EXPECT_NEAR(king().getPixelPos().y, start.y + 45, 1e-6);
  EXPECT_TRUE(king().getIsMoving());
}

namespace {

class JoystickTest : public StageTest {
 protected:
  void SetUp() override {
    StageTest::SetUp();
    Joystick::getInstance()->setIsShow(true);
  }
  static Joystick& stick() { return *Joystick::getInstance(); }
  // Degrees count anticlockwise from the right, as y grows upwards.
  static Point at(double distance, double degrees) {
    const double radians = degrees * std::numbers::pi / 180;
    return Joystick::baseCenter() + Point{std::cos(radians), std::sin(radians)} * distance;
  }
  Point knob() { return stick().convertToWorldSpace(find("joystick")->getPosition()); }
  void hold(Point point) {
    TouchDispatch::move(0, point);
    step();
  }
};

}  // namespace

TEST_F(JoystickTest, SnapsToSixteenDirectionsAndKeepsItsTouchFromTheMap) {
  HeardNames heard(JOYSTICK_MOVE_BEGAN, JOYSTICK_MOVE_END, MAP_GROUND_GESTURE);
  TouchDispatch::down(0, Joystick::baseCenter());
  // Sixteen directions lie 22.5 degrees apart, so the border between the first two is at 11.25: 11
  // snaps to 0 and 12 to 22.5. An angle of -90 is given as 270.
  for (const auto& [dragged, snapped] :
       {std::pair{180.0, 180.0}, {-90, 270}, {11, 0}, {12, 22.5}, {90, 90}}) {
    hold(at(60, dragged));
    EXPECT_EQ(stick().getAngle(), snapped);
  }
  hold(at(300, 90));
  run(0.5);
  // However far the finger goes, the knob stays within 90 pixels of the centre.
  EXPECT_NEAR(Point::distance(knob(), at(90, 90)), 0, 0.01);
  EXPECT_THAT(heard.take(), ElementsAre("JOYSTICK_MOVE_BEGAN"));

  // So close to the centre a finger gives no direction. The old one is held for a moment, still
  // there after 0.1 seconds and gone after 0.25, and dragging out again begins a new one.
  hold(at(10, 0));
  run(0.1);
  EXPECT_EQ(stick().getAngle(), 90);
  run(0.15);
  EXPECT_FALSE(stick().getAngle());
  hold(at(300, 90));
  TouchDispatch::up(0, at(300, 90));  // a swipe, had the stick not taken it
  EXPECT_THAT(heard.take(), ElementsAre("JOYSTICK_MOVE_END", "JOYSTICK_MOVE_BEGAN", "JOYSTICK_MOVE_END"));
  run(0.3);
  EXPECT_EQ(knob(), Joystick::baseCenter());

  tap(Joystick::baseCenter());
  drag(at(141, 0), at(141, 0) + Point{0, 300});
  stick().setIsShow(false);
  tap(Joystick::baseCenter());
  // The three gestures are a tap on the stick without a drag, a drag that starts 141 pixels from
  // its centre, and a tap where the hidden stick was.
  EXPECT_EQ(heard.take(), std::vector<std::string>(3, "MAP_GROUND_GESTURE"));
}

TEST_F(JoystickTest, AnInterruptedDragEndsTheDirection) {
  const std::function<void()> interruptions[] = {TouchDispatch::cancelAll, [] { stick().setIsShow(false); },
                                                 [] { stick().removeFromParent(); }};
  for (const auto& interrupt : interruptions) {
    stick().setIsShow(true);
    HeardNames ends(JOYSTICK_MOVE_END);
    TouchDispatch::down(0, at(0, 0));
    hold(at(60, 0));
    ASSERT_TRUE(stick().getAngle());
    interrupt();
    // The finger is still down and moves on, but the interrupted touch must not give a direction
    // again, nor may its release announce a second end.
    hold(at(70, 0));
    EXPECT_FALSE(stick().getAngle());
    TouchDispatch::up(0, at(70, 0));
    EXPECT_EQ(ends.take().size(), 1u);
  }
}

TEST_F(JoystickTest, GoesOnWhileThePlayerWaits) {
  TouchDispatch::down(0, at(0, 0));
  hold(at(60, 0));
  // The waiting screen comes up during the drag, and the stick keeps the touch that it already
  // holds.
  PVUI::showWaiting("order");
  hold(at(60, 90));
  EXPECT_EQ(stick().getAngle(), 90);
  TouchDispatch::up(0, at(60, 90));
  EXPECT_FALSE(stick().getAngle());
}

TEST_F(JoystickTest, SteersThePlayerOrTheSpectator) {
  enter(VILLAGE, Point{7.5, 25.5} * scene().getTileWidth());
  const Point start = MapCamera::getCameraFocusPos();
  TouchDispatch::down(0, at(0, 0));
  hold(at(60, 90));
  king().startAngleMove();
  run(0.4);
  EXPECT_GT(king().getPixelPos().y, start.y + 20);

  cache().removeEntity(king().getUniqueKey());
  step();
  const double y = MapCamera::getCameraFocusPos().y;
  step(0.25);
  // Without the player's entity the same held stick moves the spectator, by 400 pixels a second
  // times 0.25.
  EXPECT_NEAR(MapCamera::getCameraFocusPos().y, y + 100, 1e-6);
}

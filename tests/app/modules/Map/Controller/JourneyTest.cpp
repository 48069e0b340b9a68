/*
 * Plays through the map as a user would, with taps, a held or dragged joystick and the map's
 * walking events, and compares the client's picture with the test server's. A test enters a scene,
 * starts a movement, waits for it to end or interrupts it, and then looks at the player's tile,
 * the role's position on the server or the messages a second client has received. Scene pixels and
 * message coordinates differ, so positions pass through pixel2PixelPosEx before they are compared
 * with the server's. Journey adds helpers for long ways, while the WorldScreens tests at the end
 * also take pictures.
 */
#include "WorldTest.h"
#include "app/gamebase/mvc/Feature.h"
#include "app/managers/LayerManager.h"
#include "app/modules/Map/Joystick.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Quest/QuestEvents.h"
#include "engine/files/EngineUtil.h"
#include "engine/scene/Keyboard.h"
#include "engine/scene/Touch.h"
#include "rules/fight/Fights.h"

using Define::EEntityType;
using MapDefines::Joystick;
using namespace Protos;
using testing::IsEmpty;

namespace {

class Journey : public WorldTest {
 protected:
  static void showJoystick() { Joystick::getInstance()->setIsShow(true); }

  /// Taps ahead on the way until the target is a few steps off.
  void approachByTaps(const MapPoint& target) {
    // Each tap may cover just a part of the way, so the path is searched anew every time. The
    // limit of 40 turns a walk that makes no progress into a failure instead of an endless loop.
    for (int taps = 0; taps < 40; ++taps) {
      const auto path = scene().findPath(king().getTilePos(), target);
      // A fatal assertion leaves this helper but not the calling test, which goes on with its next
      // line.
      ASSERT_FALSE(path.empty());
      // The path leaves out the tile the player stands on, so this stops one to five steps before
      // the target and leaves the last tap to the caller.
      if (path.size() <= 5) return;
      // Starting at the second step is within bounds, since the path has at least six here.
      const auto ahead = std::find_if(path.begin() + 1, path.end(), isBareGround);
      if (ahead == path.end()) return;
      tapTile(*ahead);
      finishWalk();
      // The next path starts from the player's tile, so the walk must really have ended where the
      // tap was.
      ASSERT_EQ(king().getTilePos(), *ahead);
    }
    FAIL() << "the taps lead nowhere";
  }

  /// Pushes the stick towards the next tile of the way, until the scene changes.
  void steerInto(const MapPoint& target) {
    // The loop ends as soon as the player is on another map. Running out of pushes is no failure
    // here; the caller notices it by waiting for the new scene.
    for (int pushes = 0; pushes < 200 && scene().getMapId() == target.mapId; ++pushes) {
      const MapPoint next = scene().tile2PixelPos(scene().findPath(king().getTilePos(), target).at(0));
      const pv::Point way = next.point() - king().getPixelPos().point();
      // The lower bound of 1 avoids a division by zero when the player already stands on the spot.
      // For a way of (30, 40) the length is 50 and the factor 80 / 50 = 1.6, so the stick moves by
      // (48, 64), which is 80 long.
      const double length = std::max(1.0, pv::Point::distance({}, way));
      drag(Joystick::baseCenter(), Joystick::baseCenter() + way * (80 / length), 0.1);
      settle();
    }
  }
};

}  // namespace

TEST_F(Journey, ToTheHillByTapsAndBackByJoystick) {
  enterGame();
  wait(2);
  showJoystick();

  // A reed, and the coins under it.
  const auto reed = nearest(EEntityType::enGatherMonster);
  // The approach ends a few steps short, and the tap on the reed has to bring the player the rest
  // of the way before he gathers.
  approachByTaps(reed->getTilePos());
  tapEntity(reed);
  waitFor("采集成功");
  const auto gather = server().last<ClientChangeGather>();
  EXPECT_EQ(gather.handle, handleOf(reed));
  // The gather request carries tile coordinates, not pixels.
  EXPECT_EQ(standin::pointOf(gather), reed->getTilePos().point());
  EXPECT_FALSE(entity(handleOf(reed)));
  wait(1.5);
  // Read before the tap, so that the check below measures the gain and not a fixed purse.
  const auto coins = Cache::playerCache().getPlayerCoin();
  tapEntity(nearest(EEntityType::enDropBag));
  waitFor("+5");
  EXPECT_EQ(server().last<ClientLootItem>().indepot, 0);
  EXPECT_EQ(Cache::playerCache().getPlayerCoin(), coins + 5);

  // Somebody walks by, and sees the player walk on.
  standin::Role& other = newRole("石头");
  // The role is placed in the village before its client joins, so it appears near the player from
  // the start.
  standin::moveToScene(other, VILLAGE, openTile(3).point());
  OtherPlayer& stone = join(other);
  waitFor("石头");
  // This is where the player stands now. It is compared again after the other's walk, which must
  // not move him.
  const MapPoint goal = king().getPixelPos();
  // The first tile on the other's way to the player, so the walk is a single step.
  const MapPoint next = scene().findPath(entity(other.actor.handle)->getTilePos(), king().getTilePos()).at(0);
  // Messages use other coordinates than the scene, so the target is converted before it is sent.
  const MapPoint target = scene().pixel2PixelPosEx(scene().tile2PixelPos(next));
  const auto figure = controller().getEntityByUniqueKey(other.actor.handle);
  const pv::Point start = figure->getPosition();
  stone.send(
      ClientStartMove{other.place.x, other.place.y, static_cast<int>(target.x), static_cast<int>(target.y)});
  // A moment later the figure must be neither at its start nor at its target, which shows that it
  // glides and is not simply set down.
  wait(0.1);
  EXPECT_NE(figure->getPosition(), start);
  EXPECT_NE(figure->getPosition(), scene().tile2PixelPos(next).point());
  wait();
  EXPECT_EQ(figure->getPosition(), scene().tile2PixelPos(next).point());
  EXPECT_EQ(king().getPixelPos(), goal);

  approachByTaps(teleport(TO_THE_HILL).tile);
  // The horizontal coordinate is the same in messages and in the scene, so it is compared without
  // conversion.
  EXPECT_EQ(stone.last<ServerBroadCastEntityMove>().targetx, king().getPixelPos().x);
  tapEntity(nearest(EEntityType::enTeleport));
  waitForScene(HILL);
  EXPECT_FALSE(has("石头"));
  // The client left behind in the village is told that the player is gone.
  EXPECT_EQ(stone.last<ServerEntityDisappear>().handle, role().actor.handle);

  const MapPoint lookout = openTile(4);
  tapTile(lookout);
  finishWalk();
  EXPECT_EQ(king().getTilePos(), lookout);
  // The gate back is looked up after the change of scene, and the stick has to lead into it
  // without any tap.
  steerInto(teleport(TO_THE_VILLAGE).tile);
  waitForScene(VILLAGE);
  waitFor("石头");
  EXPECT_THAT(stone.received.all<ServerRapidMove>(), IsEmpty());  // the server has refused no move
}

TEST_F(Journey, AWalkKeepsItsPaceAroundCornersAndTheCameraNeverJumps) {
  enterGame();
  wait(2);
  const auto figure = find("king");
  EventDispatcher::dispatchEvent(EventType::MAP_GOTO_AND_TALK, {npc(BOATMAN)});
  // One frame lets the walk begin, so that the first measured frame already moves at full pace.
  step();
  // Speed is in pixels a second and a step is a sixtieth of one: a speed of 200 gives about 3.33
  // pixels a frame.
  const double pace = king().getSpeedLength() / 60;
  for (int frame = 0; frame < 240; ++frame) {
    // The second value tells where a fixed point of the ground lies on the screen, so its shift is
    // the camera's movement.
    const pv::Point before = figure->getPosition(), ground = onScreen({});
    step();
    const pv::Point moved = figure->getPosition() - before;
    // The sum of both axes stays equal to the pace even in a frame that turns a corner: 2 pixels
    // across and 1.33 down still make 3.33. A frame that lost the rest of its step at the corner
    // would fall short.
    ASSERT_NEAR(std::abs(moved.x) + std::abs(moved.y), pace, 0.01) << frame;
    // The camera may lag or stand still, but it may not shift further in a frame than the player
    // walks.
    ASSERT_LE(pv::Point::distance(onScreen({}), ground), pace) << frame;
    ASSERT_TRUE(king().getIsMoving()) << frame;
  }
}

TEST_F(Journey, TheServerHearsOfAWalkThatReplacesAnother) {
  enterGame();
  wait(2);
  const MapPoint home = king().getTilePos();
  EventDispatcher::dispatchEvent(EventType::MAP_GOTO_AND_STAY, {openTile(6)});
  // Long enough for the first walk to be under way, so that the second order replaces it instead
  // of starting from rest.
  wait(0.6);
  EventDispatcher::dispatchEvent(EventType::MAP_GOTO_AND_STAY, {home});
  finishWalk();
  // The server's role ends at home only if it was told of the second walk too. With the first
  // message alone it would be on its way to the other tile.
  EXPECT_EQ(standin::positionOf(role()), scene().pixel2PixelPosEx(scene().tile2PixelPos(home)).point());
}

TEST_F(Journey, TheOthersSeeAPlayerStopWhereHeStops) {
  enterGame();
  wait(2);
  standin::Role& other = newRole("石头");
  standin::moveToScene(other, VILLAGE, openTile(3).point());
  OtherPlayer& stone = join(other);
  const auto reed = nearest(EEntityType::enGatherMonster);
  // The second errand starts where the first one ended, so both a gathering and a talk are checked
  // for where they stop.
  for (const bool isTalk : {false, true}) {
    if (isTalk)
      EventDispatcher::dispatchEvent(EventType::MAP_GOTO_AND_TALK, {npc(BOATMAN)});
    else
      EventDispatcher::dispatchEvent(EventType::MAP_GOTO_AND_COLLECT, {reed});
    finishWalk();
    const pv::Point stop = scene().pixel2PixelPosEx(king().getPixelPos()).point();
    // Two pixels of difference are allowed, as the server counts on its own and messages carry
    // whole numbers.
    EXPECT_LE(pv::Point::distance(standin::positionOf(role()), stop), 2) << isTalk;
    const auto seen = stone.last<ServerBroadCastEntityMove>();
    // Multiplying by 1.0 makes doubles of the integers, which braces would otherwise refuse as a
    // narrowing conversion.
    EXPECT_LE(pv::Point::distance({seen.targetx * 1.0, seen.targety * 1.0}, stop), 2) << isTalk;
  }
}

TEST_F(Journey, NobodyIsTakenAlongWhoHasStoppedBeforeAGateOrWalksAlongTheBrook) {
  const MapPoint gate = teleport(TO_THE_HILL).tile;
  enterAt({VILLAGE, gate.x, gate.y + 5});
  showJoystick();
  // Scene pixels grow upwards while tile rows grow downwards, so a push of +80 leads from row
  // gate.y + 5 towards the gate. It is let go after a tenth of a second, well before the gate.
  drag(Joystick::baseCenter(), Joystick::baseCenter() + pv::Point{0, 80}, 0.1);
  const MapPoint stop = king().getPixelPos();
  // Time enough for a wrongly continued walk to reach the gate and change the scene.
  wait(5);
  EXPECT_EQ(scene().getSceneId(), VILLAGE);
  EXPECT_EQ(king().getPixelPos(), stop);
  EXPECT_EQ(standin::positionOf(role()), scene().pixel2PixelPosEx(stop).point());

  standin::moveToScene(role(), HILL, {22, 29});
  waitForScene(HILL);
  tapTile({HILL, 22, 21});
  finishWalk();
  // The player has arrived; the extra seconds would reveal a jump that sets in late.
  wait(3);
  EXPECT_EQ(king().getTilePos(), (MapPoint{HILL, 22, 21}));
}

TEST_F(Journey, WhoOwnsARaftCrossesTheBrookStraightPastTheJumpPoint) {
  // The raft is given before the role enters, so the client has it when it looks for a way.
  standin::give(role(), {standin::item(RAFT)});
  const MapPoint bank{HILL, 22, 25}, farBank{HILL, 28, 25};
  enterAt(bank);
  // From column 22 to column 28 are six steps, as the starting tile is not counted. A detour would
  // make the path longer.
  EXPECT_THAT(scene().findPath(bank, farBank), testing::SizeIs(6));
  tapTile(farBank);
  finishWalk();
  EXPECT_EQ(king().getTilePos(), farBank);
}

TEST_F(Journey, AFightIsNotLeftThroughTheGateThatThePlayerWasWalkingTo) {
  const MapPoint gate = teleport(TO_THE_HILL).tile;
  enterAt({VILLAGE, gate.x, gate.y + 5});
  showJoystick();
  // The finger goes down and moves but is not lifted, so the stick keeps pushing towards the gate
  // when the fight begins.
  pv::TouchDispatch::down(0, Joystick::baseCenter());
  pv::TouchDispatch::move(0, Joystick::baseCenter() + pv::Point{0, 80});
  wait(0.2);
  standin::startFight(role(), {.monsterIds = {BADGER}});
  wait(5);
  EXPECT_EQ(role().place.sceneId, VILLAGE);
}

TEST_F(Journey, ATalkTakesTheStickFromTheFinger) {
  enterNear(npc(ELDER));
  showJoystick();
  pv::TouchDispatch::down(0, Joystick::baseCenter());
  pv::TouchDispatch::move(0, Joystick::baseCenter() + pv::Point{0, -80});
  wait(0.2);
  EXPECT_TRUE(king().getIsMoving());
  EventDispatcher::dispatchEvent(EventType::TASK_TALK_TO_NPC, {ELDER, handleOf(liveNpc(ELDER))});
  waitFor("npc_dialog");
  // The finger still holds the stick while the dialog is open, so any movement in the next second
  // would come from it.
  const MapPoint stop = king().getPixelPos();
  wait(1);
  EXPECT_EQ(king().getPixelPos(), stop);
  EXPECT_EQ(standin::positionOf(role()), scene().pixel2PixelPosEx(stop).point());
}

TEST_F(Journey, AnErrandGoesOnBehindAJumpOverTheBrook) {
  const MapPoint point = teleport(OVER_THE_BROOK).tile;
  // One tile before the jump point, so the way to the ruffian soon leads into the jump.
  enterAt({HILL, point.x - 1, point.y});
  tapEntity(liveNpc(RUFFIAN));
  waitUntil([] { return king().getIsJumping(); });
  // The tap is not repeated after the landing: the errand itself has to survive the jump and end
  // in the fight.
  waitFor("combat", 60);
}

TEST_F(Journey, WhatLiesAtTheJumpPointIsNotLookedForFromTheFarBank) {
  const MapPoint point = teleport(OVER_THE_BROOK).tile;
  enterAt({HILL, point.x - 3, point.y});
  // The goal is the jump point itself, which carries the player away on arrival. Were the goal
  // kept, he would try to walk back to it from the far bank.
  EventDispatcher::dispatchEvent(EventType::MAP_GOTO_AND_STAY, {.tile = point, .onReach = [] {}});
  // The start is awaited first, because the wait for the end would otherwise succeed before the
  // jump has begun.
  waitUntil([] { return king().getIsJumping(); });
  waitUntil([] { return !king().getIsJumping(); });
  wait(3);
  EXPECT_FALSE(king().remainMovingPoint());
}

TEST_F(Journey, AChangeOfSceneInMidJumpLeavesThePlayerFreeToWalk) {
  const MapPoint point = teleport(OVER_THE_BROOK).tile;
  enterAt({HILL, point.x - 3, point.y});
  EventDispatcher::dispatchEvent(EventType::MAP_GOTO_AND_STAY, {point});
  waitUntil([] { return king().getIsJumping(); });
  standin::moveToScene(role(), VILLAGE, {7, 25});
  waitForScene(VILLAGE);
  // The tap must wait until the player may be steered again. If the broken jump kept the control,
  // this wait would not end well.
  waitUntil([] { return king().getCtrlMoveable(); });
  const MapPoint goal = openTile(2);
  tapTile(goal);
  finishWalk();
  EXPECT_EQ(king().getTilePos(), goal);
}

TEST_F(Journey, AStickHeldThroughATeleportStillTurnsThePlayerAtOnce) {
  enterGame();
  showJoystick();
  const pv::Point centre = Joystick::baseCenter();
  pv::TouchDispatch::down(0, centre);
  pv::TouchDispatch::move(0, centre + pv::Point{0, 80});
  wait(0.1);
  standin::moveToScene(role(), ESTATE, {20, 33});
  // Nothing touches the stick in between, so the walk has to resume by itself after the arrival.
  waitUntil([] { return scene().getSceneId() == ESTATE && king().getIsMoving(); });

  const double x = king().getPixelPos().x;
  pv::TouchDispatch::move(0, centre + pv::Point{80, 0});
  run(0.3);
  // The finger turned from up to right, so the horizontal position must grow soon after, without a
  // new touch.
  EXPECT_GT(king().getPixelPos().x, x + 20);
}

TEST_F(Journey, ATeleportThatTakesThePlayerEarlyIsNotWalkedBackTo) {
  enterNear(npc(ELDER));
  EventDispatcher::dispatchEvent(EventType::MAP_GOTO_AND_PASS, {teleport(TO_THE_HILL)});
  wait();
  standin::moveToScene(role(), HILL, {12, 20});
  waitForScene(HILL);
  // The server has already brought the player to where the gate leads, so the walk to it is
  // settled and dropped.
  EXPECT_FALSE(king().remainMovingPoint());

  // One that lies in another scene is still sought there.
  Heard entries(EventType::MAP_ENTER_MAP);
  EventDispatcher::dispatchEvent(EventType::MAP_GOTO_AND_PASS, {teleport(TO_THE_HILL)});
  // The gate lies in the village, so the player enters the village first and the hill second,
  // which makes two entries.
  waitUntil([&] { return entries.size() == 2; }, 60);
  EXPECT_EQ(scene().getSceneId(), HILL);
}

TEST_F(Journey, NoTapPassesTheLoadingView) {
  enterGame();
  standin::moveToScene(role(), HILL, {12, 20});
  waitFor("scene_loading");
  // Listening starts once the loading view is up, so earlier gestures are not counted.
  Heard gestures(EventType::MAP_GROUND_GESTURE);
  tapTile(openTile(2));
  EXPECT_THAT(gestures, IsEmpty());
}

TEST_F(Journey, ASceneWhoseMapCannotBeReadCanStillBeWalked) {
  constexpr int PLAIN = 9201, DUG = 9202;
  writeTable("scenes/test.json", R"([{"id": 9201}, {"id": 9202, "maptype": 2}])");
  for (const int sceneId : {PLAIN, DUG}) {
    // An empty file cannot be parsed as a map, and the error this raises is announced next. Both
    // must be in place before the start.
    EngineUtil::write("update/" + scenesReader::getMapFile(sceneId), "");
    expectedErrors.push_back(scenesReader::getMapFile(sceneId) + ", line 1: No document element found");
  }
  given.IGONRE_LOGIN = true;
  start();
  for (const int sceneId : {PLAIN, DUG}) {
    // The entry goes straight to the cache, as no server takes part. The dug scene brings its own
    // tiles: a size of 6,6 and 36 marks, one for each tile, so the goal 4,4 lies inside.
    Cache::mapCache().enterMap({.sceneId = sceneId,
                                .x = 160,
                                .y = 160,
                                .tiles = sceneId == DUG ? "6,6:" + std::string(36, '1') : ""});
    waitForScene(sceneId);
    const MapPoint goal{sceneId, 4, 4};
    tapTile(goal);
    finishWalk();
    EXPECT_EQ(king().getTilePos(), goal);
  }
}

TEST_F(Journey, TheOfflineCharacterWalksWithoutAServer) {
  given.IGONRE_LOGIN = true;
  start();
  waitForScene(VILLAGE);
  const MapPoint goal = openTile(2);
  tapTile(goal);
  finishWalk();
  EXPECT_EQ(king().getTilePos(), goal);
}

using WorldScreens = WorldTest;

TEST_F(WorldScreens, TheRowsOfTheTestWindowLeadToTheOtherScenes) {
  enterGame(demoRole());
  const auto rows = Features::describe("Map").testRows;
  for (const auto& [caption, sceneId] :
       {std::pair{"去回声洞", CAVERN}, {"去旧磨坊", 1103001}, {"去竹下庄", ESTATE}, {"回柳汀村", VILLAGE}}) {
    const auto row = std::ranges::find(rows, caption, &Features::TestRow::caption);
    // Stops the test before a missing caption leads to the use of an end iterator.
    ASSERT_NE(row, rows.end());
    row->open();
    waitForScene(sceneId);
    tapTile(openTile(3));
    wait(0.3);
    // Being on the move shortly after the tap shows that the new scene accepts walking, without
    // waiting for the arrival.
    EXPECT_TRUE(king().getIsMoving()) << caption;
    picture("map/arrival_" + std::to_string(sceneId) + ".png");
  }
}

TEST_F(WorldScreens, TheJumpPointFliesThePlayerOverTheBrook) {
  const MapPoint point = teleport(OVER_THE_BROOK).tile, farBank{HILL, 27, 25};
  enterAt({HILL, point.x - 3, point.y});
  waitForScene(HILL);
  OtherPlayer& watcher = join("石头");
  // The watcher has to be in the same scene to receive the broadcasts of the jump.
  standin::moveToScene(watcher.role(), HILL, {20, 20});
  tapEntity(nearest(EEntityType::enTeleport));
  waitUntil([] { return king().getIsJumping(); });
  wait(1.5);
  // In the middle of the flight the player is over a tile nobody can walk on, so he really flies
  // and does not go around.
  EXPECT_FALSE(scene().isCanMove(king().getTilePos())) << "above the water";
  picture("map/jump.png");
  tapTile({HILL, point.x - 1, point.y});  // no steering in the air

  waitUntil([] { return !king().getIsJumping(); });
  wait(3);
  // He lands on the centre of the far tile, unaffected by the tap made during the flight.
  EXPECT_EQ(king().getPixelPos(), scene().tile2PixelPos(farBank));
  EXPECT_EQ(watcher.last<ServerBroadCastEntityMove>().targetx, king().getPixelPos().x);
  const MapPoint onwards = openTile(2);
  tapTile(onwards);
  finishWalk();
  EXPECT_EQ(king().getTilePos(), onwards);
}

TEST_F(WorldScreens, WhoOwnsARaftCrossesTheLakeByTapsAndByStick) {
  standin::give(role(), {standin::item(RAFT)});
  const MapPoint shore{VILLAGE, 28, 22}, lake{VILLAGE, 31, 24};
  // The node is looked up anew on each call, so the width is that of whatever is shown at the
  // moment.
  const auto widthUnderFeet = [this] { return find("king/shadow")->getContentSize().width; };
  enterAt(shore);
  const double shadow = widthUnderFeet();
  tapTile(lake);
  finishWalk();
  EXPECT_EQ(king().getTilePos(), lake);
  EXPECT_GT(widthUnderFeet(), shadow) << "a raft";
  shoot("map/raft");
  tapTile(shore);
  finishWalk();
  EXPECT_EQ(king().getTilePos(), shore);
  // Back on land the width must be the first one again, so the raft is taken away as well as put
  // on.
  EXPECT_EQ(widthUnderFeet(), shadow);

  Joystick::getInstance()->setIsShow(true);
  drag(Joystick::baseCenter(), Joystick::baseCenter() + pv::Point{0, -80}, 2);
  settle();
  // A push downwards raises the row: from 22 on the shore to beyond 25 out on the lake.
  EXPECT_GT(king().getTilePos().y, 25);
  EXPECT_EQ(standin::positionOf(role()), scene().pixel2PixelPosEx(king().getPixelPos()).point());
}

TEST_F(WorldScreens, TheGridAndTheObstacles) {
  enterNear(npc(ELDER));
  for (const pv::Key key : {pv::Key::F2, pv::Key::F3}) {
    pv::Keyboard::key(key, /*down=*/true);
    pv::Keyboard::key(key, /*down=*/false);
  }
  tapTile(openTile(1));  // the grid is built when the camera moves
  finishWalk();
  tapTile(openTile(6));
  // The picture is taken during the walk, after the first tap has moved the camera.
  wait(0.2);
  EXPECT_TRUE(has("grid") && has("obstacle"));
  picture("map/grid_and_obstacles.png");
}

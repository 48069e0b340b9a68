/*
 * Drives the running map module through its view, cache and touch dispatcher, and checks the
 * nodes, pixels and events that come out. A typical test puts entities into the cache at places
 * given by beside(), relative to the player, lets frames pass with step, run, wait or settle, then
 * looks nodes up by name or unique key. Those frames matter: fades, shakes, marks and names change
 * with time, so a check made sooner or later can give another answer. Events are caught by Heard
 * objects, which have to exist before the action they observe.
 */
#include "StageTest.h"
#include "app/gamebase/map/TmxTileMap.h"
#include "app/managers/FlowManager.h"
#include "app/managers/SoundManager.h"
#include "app/modules/FirendSystem/FirendSystemCache.h"
#include "app/modules/MainUI/MainUIEvents.h"
#include "app/modules/Map/Components/Headwear/HeadwearBase.h"
#include "app/modules/Map/EntityClass/BaseEntity.h"
#include "app/modules/Map/EntityData/StaticEntityData.h"
#include "engine/draw/TextureManager.h"
#include "engine/scene/Touch.h"

using namespace EventType;
using namespace MapDefines;
using namespace pv;
using testing::ElementsAre;

namespace {

class MapModuleTest : public StageTest {
 protected:
  /// The first tile of the scene that is, or is not, walkable.
  static MapPoint firstTile(bool walkable) {
    // The row loop has no end of its own, so the scene must contain a tile of the requested kind.
    // The search goes row by row from the top left corner of the grid.
    for (double y = 0;; ++y)
      for (double x = 0; x < scene().getNumTileCol(); ++x)
        if (scene().isCanMove({HILL, x, y}) == walkable) return {HILL, x, y};
  }
  static HeadwearBase& headwearOf(const MapCache::Entity& entity) {
    // The entity must already have its node in the view, because the lookup is dereferenced
    // unchecked.
    return view().getEntityByUniqueKey(entity->getUniqueKey())->nameHeadwear();
  }
  // Any opacity above zero counts, so a name that is still fading out is readable here. Tests let
  // time pass before asking.
  static bool isReadable(const MapCache::Entity& entity) { return headwearOf(entity).getOpacity() > 0; }
};

}  // namespace

TEST_F(MapModuleTest, NoFrameWaitsForAFigureAndAWalkerIsPaintedBeforeHeTurns) {
  const auto screen = [this] { return pixels(0.2); };
  screen();
  App::current().setWatched(true);
  const auto walker = std::static_pointer_cast<MoveableEntityData>(addPlayer(1));
  add(2, EEntityType::enNpc, ELDER);
  step();
  step(0.3);
  walker->updateProperty(Define::PropActor::P_CLOTHES, 3);
  for (int frame = 0; frame < 30; ++frame) step();
  screen();
  EXPECT_FALSE(TextureManager::finishReading(10));
  settle();

  // For each turn, the picture one step later must equal the one after everything has settled. A
  // difference would mean that part of the figure arrived late.
  for (const double angle : {90, 0, 270}) {
    walker->setSpeedAngle(angle);
    step();
    const Pixels atOnce = screen();
    settle();
    EXPECT_TRUE(screen() == atOnce) << angle;
  }
  // The loop uses EXPECT, which does not leave the test, so this reset is reached even after a
  // failed comparison.
  App::current().setWatched(false);
}

TEST_F(MapModuleTest, InACrowdNoNameCoversAMoreImportantOneOrThePlayersHead) {
  // The id needs more than 32 bits. Cut to 32 bits it would be 4, and the entity would no longer
  // match the entry in the friend list.
  constexpr std::int64_t FRIEND = 4 + (1LL << 40);
  Cache::firendSystemCache().addFirendInfo({.actorId = FRIEND});
  // Three clusters follow: a player 20 pixels left of the elder, another 10 pixels from the
  // friend, and a player and a plant close to the own figure. In each, the names compete for the
  // same room.
  const auto elder = add(1, EEntityType::enNpc, ELDER, beside(-150, 0));
  const auto besideElder = addPlayer(2, beside(-170, 10));
  const auto inFront = addPlayer(3, beside(10, -60));
  const auto friendOf = addPlayer(FRIEND, beside(200, 0));
  const auto besideFriend = addPlayer(5, beside(190, 5));
  const auto plant = cache().addEntity(
      Protos::ServerEntityAppear{.entityType = static_cast<std::uint8_t>(EEntityType::enGatherMonster),
                                 .handle = 6,
                                 .entityId = REED,
                                 .entityName = "芦苇"},
      beside(-5, 5));
  const MapCache::Entity own = cache().kingEntityData;
  wait(1.5);
  for (const auto& entity : {elder, friendOf, own}) EXPECT_TRUE(isReadable(entity)) << entity->getName();
  for (const auto& entity : {besideElder, inFront, besideFriend, plant})
    EXPECT_FALSE(isReadable(entity)) << entity->getName();

  // The player leaves the elder's name free by standing 150 pixels below him, so his own name has
  // to come back. The friend moves to 15 pixels above the player, where his name would hang over
  // the player's head.
  besideElder->setPixelPos(beside(-150, -150));
  friendOf->setPixelPos(beside(0, 15));
  // With the own name gone, only the head is left to keep the friend's name away, so this shows
  // that the head counts by itself.
  own->setHeadwearVisible(false);  // as during a talk
  wait(1);
  EXPECT_TRUE(isReadable(besideElder));
  EXPECT_FALSE(isReadable(friendOf)) << "the player would seem to bear the friend's name";
}

TEST_F(MapModuleTest, TouchesBecomeTapsAndSwipes) {
  // The rows sit on both sides of the limits. The same 50 by 50 offset is a tap after 0.15 s but
  // nothing after 0.25 s. A finger that strays 90 pixels and returns is no tap, although it ends
  // where it began. A swipe of 200 pixels survives a sideways wobble of 95 but not one of 120.
  const struct {
    double seconds;
    std::vector<Point> way;  // map pixels from the start
    std::optional<GestureTypes> gesture;
  } cases[] = {
      {0.15, {{50, 50}}, GestureTypes::TAP},
      {0.25, {{50, 50}}, {}},
      {0.1, {{90, 0}, {0, 0}}, {}},
      {1, {{0, 0}}, {}},
      {0.3, {{-95, -50}, {95, -100}, {0, -200}}, GestureTypes::MOVE_DOWN},
      {0.1, {{0, 200}}, GestureTypes::MOVE_UP},
      {0.3, {{120, 100}, {0, 200}}, {}},
  };
  for (const auto& [seconds, way, gesture] : cases) {
    enter(HILL);
    Heard gestures(MAP_GROUND_GESTURE);
    // The touch starts 200 pixels right of the player, so the offset {50, 50} ends at beside(250,
    // 50). A tap has to report this map position, not the screen position of the finger.
    const MapPoint end = beside(200 + way.back().x, way.back().y);
    TouchDispatch::down(0, onScreen(beside(200, 0)));
    step(seconds);
    for (const Point offset : way) TouchDispatch::move(0, onScreen(beside(200 + offset.x, offset.y)));
    TouchDispatch::up(0, onScreen(end));
    ASSERT_EQ(gestures.size(), gesture ? 1u : 0u) << seconds;
    // Without a gesture there is no element 0 to look at.
    if (!gesture) continue;
    EXPECT_EQ(gestures[0].type, gesture);
    if (gesture == GestureTypes::TAP) {
      EXPECT_NEAR(Point::distance(gestures[0].point, end.point()), 0, 1e-6);
    }
  }

  // The map moves under a finger that rests.
  Heard gestures(MAP_GROUND_GESTURE);
  // The finger stays at one screen point while the map slides 300 pixels down, which shifts the
  // map point under it by 300. Measured in map pixels alone, that would look like a swipe.
  TouchDispatch::down(0, {600, 700});
  step(0.5);
  find("map")->setPosition(find("map")->getPosition() - Point{0, 300});
  TouchDispatch::up(0, {600, 700});
  EXPECT_TRUE(gestures.empty());

  view().setShowGestureEffect(true);
  drag({600, 900}, {600, 500});
  EXPECT_EQ(find("map_ui")->getChildrenCount(), 1u);
  run(2);
  EXPECT_EQ(find("map_ui")->getChildrenCount(), 0u);
}

TEST_F(MapModuleTest, ATappedTileIsMarkedAsWalkableOrBlocked) {
  const MapPoint open = firstTile(true);
  const MapPoint blocked = firstTile(false);
  SoundManager::setSoundVolume(20);
  // Each tile is tapped twice because find throws when several nodes match: a repeated tap must
  // not leave a second mark.
  for (int i = 0; i < 2; ++i) EXPECT_TRUE(view().kingCanMove(open));
  EXPECT_EQ(find("walk_mark")->getPosition(), scene().tile2PixelPos(open).point());
  EXPECT_EQ(SoundManager::getSoundVolume(), 20) << "it is the player's";
  for (int i = 0; i < 2; ++i) EXPECT_FALSE(view().kingCanMove(blocked));
  // The refused tap takes the walking mark away at once, before any frame passes. The blocked mark
  // is still there after 0.5 s and gone after 0.7 s.
  EXPECT_FALSE(has("walk_mark"));
  run(0.5);
  EXPECT_EQ(find("blocked_mark")->getPosition(), scene().tile2PixelPos(blocked).point());
  run(0.2);
  EXPECT_FALSE(has("blocked_mark"));

  view().kingCanMove(open);
  view().updateTapPointSign(true);
  EXPECT_TRUE(has("walk_mark"));
  view().updateTapPointSign(false);
  EXPECT_FALSE(has("walk_mark"));
}

TEST_F(MapModuleTest, EntitiesAreSortedByDepthAboveTeleportsAndMayFade) {
  // The teleport stands lowest on the screen, where depth alone would draw it in front of
  // everyone. It must still get the lowest order, so its kind outweighs its position.
  add(1, EEntityType::enTeleport, 0, beside(0, -200));
  addPlayer(2, beside(0, -50));
  // Only 20 pixels below the player, this one shares his tile, and the player wins the tie. The
  // one 50 pixels below is on another tile and is drawn in front of him.
  addPlayer(4, beside(5, -20));
  run(0.3);
  cache().addEntity({.handle = 3, .entityId = ELDER, .pos = beside(0, 50)}, EEntityType::enNpc,
                    MapCache::Appear::fadeIn);
  const Node::Ptr elder = view().getEntityByUniqueKey(3);
  // The declared return type turns the entity pointer into a Node::Ptr, so the list given to the
  // matcher has a single element type.
  const auto nodeOf = [](int handle) -> Node::Ptr { return view().getEntityByUniqueKey(handle); };
  EXPECT_THAT(find("map_entities")->getChildren(),
              testing::IsSupersetOf({nodeOf(1), elder, find("king"), nodeOf(2)}));
  EXPECT_LT(nodeOf(1)->getLocalZOrder(), elder->getLocalZOrder());
  EXPECT_LT(elder->getLocalZOrder(), find("king")->getLocalZOrder());
  EXPECT_LT(find("king")->getLocalZOrder(), nodeOf(2)->getLocalZOrder());
  EXPECT_LT(nodeOf(4)->getLocalZOrder(), find("king")->getLocalZOrder()) << "on the same tile";
  EXPECT_EQ(elder->getOpacity(), 0);
  run(0.9);
  EXPECT_EQ(elder->getOpacity(), 255);

  // The node is kept before the removal so that it can still be asked afterwards, when its key is
  // no longer in the cache.
  const Node::Ptr player = nodeOf(2);
  // Both leave with fadeOut, but only the elder lingers to fade. The other player's node stops at
  // once.
  for (const int handle : {2, 3}) cache().removeEntity(handle, {}, MapCache::Leave::fadeOut);
  EXPECT_FALSE(player->isRunning());
  EXPECT_TRUE(elder->isRunning());
  run(0.6);
  EXPECT_FALSE(elder->isRunning());
}

TEST_F(MapModuleTest, ThePlayerIsNotHiddenByWhoeverStandsOnTheSameSpot) {
  const auto friendsData = addPlayer(2, beside(0, 50));
  run(0.3);
  const Node::Ptr other = view().getEntityByUniqueKey(2);
  const auto isInFront = [&] {
    // Position in the child list decides here: the later of two siblings is the one in front.
    const auto& drawn = find("map_entities")->getChildren();
    return std::ranges::find(drawn, find("king")) > std::ranges::find(drawn, other);
  };
  // Stepping away and back makes the friend arrive once from a lower and once from a higher depth,
  // so the result cannot depend on the order of arrival.
  for (const double from : {50, -50}) {  // from above and from below
    friendsData->setPixelPos(beside(0, from));
    friendsData->setPixelPos(beside(0, 0));
    EXPECT_TRUE(isInFront()) << "the friend came from " << from;
  }
  for (const double from : {50, -50}) {
    const MapPoint spot = king().getPixelPos();
    king().setPixelPos(beside(0, from));
    king().setPixelPos(spot);
    EXPECT_TRUE(isInFront()) << "the player came from " << from;
  }
}

TEST_F(MapModuleTest, NodesGoToTheirLayers) {
  for (const auto& [layer, name] : {std::pair{MapLayers::GROUND, "map_ground"},
                                    {MapLayers::ENTITY, "map_entities"},
                                    {MapLayers::TEXT, "map_texts"},
                                    {MapLayers::UI, "map_ui"},
                                    {MapLayers::ENTITY_FRONT, "map_effects"},
                                    {MapLayers::GROUND_EFFECT, "map_effects"}}) {
    const auto node = make<Node>();
    node->setPosition(beside(30, 40).point());
    EventDispatcher::dispatchEvent(MAP_ADD_NODE_TO_MAP, {node, layer});
    EXPECT_EQ(node->getParent()->getName(), name);
    // The node was placed in map pixels, so whichever layer receives it must show it at the same
    // screen point.
    EXPECT_NEAR(Point::distance(node->convertToWorldSpace({}), onScreen(beside(30, 40))), 0, 1e-6);
  }
  // ENTITY_FRONT shares map_effects with GROUND_EFFECT, so hiding it must not hide that node.
  // Hiding ENTITY does take the player away.
  for (const MapLayers layer : {MapLayers::ENTITY_FRONT, MapLayers::ENTITY})
    EventDispatcher::dispatchEvent(MAP_SET_LAYER_VISIBLE_TO_MAP, {layer, false});
  EXPECT_FALSE(has("king"));
  EXPECT_TRUE(has("map_effects"));
}

TEST_F(MapModuleTest, SceneEffectsExistOnlyNearTheCamera) {
  using enum MapModule::SceneEffect::FileType;
  const Point here = beside(0, 0).point();
  const std::string picture = "UI/map/flow_light.png";
  view().setSceneEffects(
      {{.id = 1, .src = picture, .position = here},
       {.id = 2, .src = "mist.sprite", .fileType = sprite, .position = here},
       {.id = 3, .src = "mist.effect", .fileType = effect, .position = here},
       {.id = 4, .src = "", .position = here},
       {.id = 5, .src = "mist.json", .fileType = plist, .position = here + Point{1000, 0}, .isInAir = true}});
  const auto counts = [this] {
    return std::pair<int, int>(find("map_groundEffects")->getChildrenCount(),
                               find("map_airEffects")->getChildrenCount());
  };
  // Effect 5 lies 1000 pixels to the right and has no node yet. Entering the same scene further
  // right swaps the groups, giving (0, 1), while another scene drops the effects altogether.
  EXPECT_EQ(counts(), std::pair(3, 0));
  enter(HILL, {2000, 1000});
  EXPECT_EQ(counts(), std::pair(0, 1));
  enter(VILLAGE, {2000, 1000});
  EXPECT_EQ(counts(), std::pair(0, 0));
}

TEST_F(MapModuleTest, EachSceneShowsTheLoadingViewAndTheEstateHidesTheTracker) {
  Heard tracker(MAIN_UI_UPDATE_VISIBLE);
  HeardNames heard(VILLA_HOUSE_INFO, LOAD_SCENE_COMPLETE);
  // The cache is told directly, so the loading view is still up for the next check. That leaves a
  // single LOAD_SCENE_COMPLETE for the two entries.
  cache().enterMap({.sceneId = 2000});
  EXPECT_TRUE(has("scene_loading"));
  enter(VILLAGE);
  EXPECT_THAT(heard.take(), ElementsAre("VILLA_HOUSE_INFO", "LOAD_SCENE_COMPLETE"));
  ASSERT_EQ(tracker.size(), 2u);
  EXPECT_FALSE(tracker[0].visible);
  EXPECT_TRUE(tracker[1].visible);
}

TEST_F(MapModuleTest, AReconnectionLeavesOneDebugPanelAndOneInterfaceLayer) {
  // The debug panel is absent while HIDE_TEST is set, and find would then throw for that reason.
  settings().HIDE_TEST = false;
  for (int entries = 0; entries < 2; ++entries) FlowManager::enterGameScene();
  EXPECT_NO_THROW(find("map_debug"));  // throws for none and for several
  EXPECT_NO_THROW(find("map_ui"));
}

TEST_F(MapModuleTest, TheGroundShakesAndComesHome) {
  const Node::Ptr ground = scene().getTmxMap();
  const Node::Ptr entities = find("map_entities");
  view().shakeGround({.time = 0.5, .ratio = 1});
  run(0.1);
  EXPECT_NEAR(ground->getPositionY(), 45, 0.01);
  // The entities move half as far as the ground: 22.5 against 45.
  EXPECT_NEAR(entities->getPositionY(), 22.5, 0.01);
  // Neither call may prolong the shake in progress. It lasts 0.5 s, and after 0.1 + 0.45 s both
  // nodes must be back at zero.
  view().shakeGround({.time = 5});
  view().shakeGroundByStrength(1);
  run(0.45);
  EXPECT_EQ(ground->getPosition(), Point{});
  EXPECT_EQ(entities->getPosition(), Point{});

  view().shakeGroundByStrength(0.02);
  EXPECT_EQ(entities->getPositionY(), 15);
  enter(HILL, {1000, scene().getRealHeight() - 100});  // the camera looks beyond the lower edge
  for (const double strength : {0.02, 0.0}) {
    view().shakeGroundByStrength(strength);
    EXPECT_EQ(ground->getPositionY(), 0);
  }
}

TEST_F(MapModuleTest, ZoomKeepsTheLayersAndTheCameraInStep) {
  view().mapZoom({.scale = 1});
  step();
  EXPECT_EQ(find("map")->getScale(), 1);
  view().mapZoom({.scale = 0.8, .duration = 60});
  run(2);
  // The scale reached differs from the requested 0.8, so the cache has to agree with the node and
  // not with the request. The player stays at x 375, which shows that the camera follows.
  EXPECT_NEAR(find("map")->getScale(), 0.7778, 1e-4);
  EXPECT_EQ(cache().getMapScale(), find("map")->getScale());
  EXPECT_NEAR(onScreen(king().getPixelPos()).x, 375, 1);
  enter(VILLAGE);
  EXPECT_EQ(cache().getMapScale(), 0.8);
}

TEST_F(MapModuleTest, AHiddenProgressBarDoesNotComplete) {
  int completed = 0;
  const MapShowDragonProgressBar bar{.duration = 1, .onComplete = [&] { ++completed; }};
  // Hiding with no bar on show has to be harmless.
  view().hideDragonProgressBar();
  view().showDragonProgressBar(bar);
  run(0.5);
  view().hideDragonProgressBar();
  // This runs beyond the second the bar would have needed, so a timer that survived the hiding
  // would be noticed.
  run(1);
  EXPECT_EQ(completed, 0);
  view().showDragonProgressBar(bar);
  run(1.1);
  EXPECT_EQ(completed, 1);
  // Two showings leave one node, so a bar must not pile up on the one before.
  EXPECT_EQ(find("map_ui")->getChildrenCount(), 1u);
}

/*
 * Tests the cache that holds the current scene's entities, together with the view that shows them
 * and the camera that follows the player. Entities are added, moved and removed through the cache,
 * and the frames run by step(), run() or settle() let queues and timers act on them. The results
 * are read from events, from the cache's lookups and from the nodes on the stage. Several tests
 * depend on the moment between two frames, because some work is done at once and some waits in a
 * queue. The last one travels through many scenes and compares snapshots to find anything left
 * behind.
 */
#include "StageTest.h"
#include "app/common/LeakDetection.h"
#include "app/gamebase/map/MapConfig.h"
#include "app/gamebase/map/TmxTileMap.h"
#include "app/modules/AutoFight/AutoFightCache.h"
#include "app/modules/Map/EntityClass/BaseEntity.h"
#include "app/modules/Quest/QuestEvents.h"
#include "app/modules/Setting/SettingCache.h"
#include "engine/draw/TextureManager.h"
#include "engine/nodes/Sprite.h"
#include "schema/remote/command.h"
#include "schema/remote/gamedef.h"
#include "schema/remote/gamemsgex.h"

using namespace EventType;
using Proto::Command::ECmdBroadCast;
using Proto::Game::EUpdatePositionReason;
using Proto::Public::ELeftEntityReasonType;
using testing::Contains;
using testing::ElementsAre;

namespace {

class MapCacheTest : public StageTest {
 protected:
  static int shownPlayers() {
    return static_cast<int>(std::ranges::count_if(
        cache().getSpecifiedEntities(EEntityType::enActor),
        [](auto& player) { return !player->getIsKing() && !player->getBodyShielded(); }));
  }
};

// Walks the whole branch and skips sprites without a texture. The pointers are weak, so that
// collecting a texture does not keep it alive and its release can be checked later.
void collectTextures(const pv::Node& node, std::vector<std::weak_ptr<pv::Texture>>& textures) {
  if (const auto* sprite = dynamic_cast<const pv::Sprite*>(&node); sprite && sprite->texture())
    textures.push_back(sprite->texture());
  for (const auto& child : node.branch()) collectTextures(*child, textures);
}

}  // namespace

TEST_F(MapCacheTest, ANewSceneReplacesTheOldAndTheSameSceneOnlyMovesThePlayer) {
  int reruns = 0;
  cache().setAI({.rerun = [&] { ++reruns; }});
  const auto stranger = addPlayer(7);
  HeardNames heard(MAP_CLEAR_ALL, MAP_ENTER_MAP, AUTO_FIGHT_UPDATE_RANGE_CENTER, MAP_KING_POSITION_UPDATED);

  // The player is sent walking first, to show that an arrival in the same scene drops the path.
  cache().moveEntity(king().getUniqueKey(), {.points = {beside(500, 0)}});
  cache().enterMap({.sceneId = HILL, .x = 640, .y = 320});
  EXPECT_THAT(heard.take(), ElementsAre("AUTO_FIGHT_UPDATE_RANGE_CENTER", "MAP_KING_POSITION_UPDATED"));
  // enterMap() counts y from the top of the scene and entities count it from the bottom, so 320
  // becomes the scene's height less 320.
  EXPECT_EQ(king().getPixelPos(), (MapPoint{HILL, 640, scene().getRealHeight() - 320}));
  EXPECT_FALSE(king().remainMovingPoint());
  EXPECT_NEAR(onScreen(king().getPixelPos()).x, 375, 1e-6);
  EXPECT_EQ(cache().getEntityDataByUniqueKey(7), stranger);
  EXPECT_THAT(cache().getAliveEntities(), Contains(stranger));
  // With this reason the player is still placed anew, but the centre of the hang-up range is left
  // alone.
  cache().enterMap({.sceneId = HILL, .reason = EUpdatePositionReason::EUpdatePositionReasonError});
  EXPECT_THAT(heard.take(), ElementsAre("MAP_KING_POSITION_UPDATED"));

  enter(VILLAGE);
  EXPECT_THAT(heard.take(), ElementsAre("MAP_CLEAR_ALL", "MAP_ENTER_MAP", "MAP_KING_POSITION_UPDATED"));
  EXPECT_TRUE(stranger->isDestroyed());
  EXPECT_THAT(cache().getAliveEntities(), ElementsAre(cache().kingEntityData));
  EXPECT_EQ(find("map_entities")->getChildrenCount(), 1u);
  EXPECT_EQ(reruns, 3);

  // An unknown scene is refused with an exception, and the player's node is still on the stage
  // afterwards.
  EXPECT_THROW(cache().enterMap({.sceneId = 404}), pv::Error);
  EXPECT_TRUE(has("king"));

  cache().setTutorList({ELDER});
  EXPECT_TRUE(cache().isKingTutor(ELDER));
  cache().enterMap({.sceneId = VILLAGE});
  // The clearing follows the arrival before a frame has run. The rerun that belongs to this
  // arrival must not come any more, even three seconds later.
  cache().clear();
  EXPECT_FALSE(MapDefines::MapConfig::curSceneInfo());
  EXPECT_EQ(cache().getCurMapID(), 0);
  run(3);
  EXPECT_EQ(reruns, 3);
  EXPECT_FALSE(cache().isKingTutor(ELDER));
  // Without a scene the cache takes no entities.
  EXPECT_FALSE(add(8, EEntityType::enNpc, ELDER, {}));
  // The rerun callback refers to a local counter, so it has to be taken out before the test
  // returns.
  cache().setAI({});
}

TEST_F(MapCacheTest, ARunningHangUpFollowsTheScene) {
  Cache::autoFightCache().setHangupType(HangupType::RANGE);
  HeardNames heard(AUTO_FIGHT_STOP, AUTO_FIGHT_START, AUTO_FIGHT_UPDATE_RANGE_CENTER);
  enter(VILLAGE);
  // The hang-up goes on in the new scene without a stop and a start; only the centre of its range
  // moves.
  EXPECT_THAT(heard.take(), ElementsAre("AUTO_FIGHT_UPDATE_RANGE_CENTER"));
  enter(2000);  // the estate allows none
  EXPECT_THAT(heard.take(), ElementsAre("AUTO_FIGHT_STOP"));
}

TEST_F(MapCacheTest, AMissingPushIsReportedOnlyIfSomebodyWaitsForIt) {
  // Counts the requests logged after an arrival whose expected push never comes. The journal is
  // cleared after the arrival, so that its own requests do not count, and the step of 16 seconds
  // lets the waiting time run out.
  const auto reportsAfter = [&](int sceneId, const std::function<void()>& meanwhile) {
    cache().enterMap({.sceneId = sceneId});
    meanwhile();
    journal().clear();
    step();
    step(16);
    settle();
    return std::ranges::count(journal(), "request", &pv::Log::Entry::kind);
  };
  EXPECT_EQ(reportsAfter(VILLAGE, [] {}), 0);
  // The listener stays for the rest of the test. The last case therefore reports nothing because
  // its timer was cleared, not because nobody waits.
  EventDispatcher::bus().add(EventDispatcher::keyOf(ECmdBroadCast::ECmdBroadcaseEntityInfoToMySelf),
                             [](const void*) {});
  EXPECT_EQ(reportsAfter(HILL, [] {}), 1);
  EXPECT_EQ(reportsAfter(VILLAGE, [] { cache().clearErrorTimer(); }), 0);
}

TEST_F(MapCacheTest, NodesAreCreatedTwoAtATimeAndDropsAtOnce) {
  // Lets the nodes of the start be created before anyone listens, so that only the new ones are
  // counted.
  run(0.3);
  Heard created(MAP_CREATE_ENTITY);
  for (int handle = 1; handle <= 6; ++handle) addPlayer(handle);
  // Three additions are refused: a handle that is already there, the player's own record a second
  // time, and a pet.
  EXPECT_FALSE(addPlayer(2));
  EXPECT_FALSE(cache().addEntity(Cache::playerCache().shareEntityInfo()));
  EXPECT_FALSE(add(7, EEntityType::enPet));
  // Player 3 is still queued and must never get a node. Removing an unknown handle has no effect.
  cache().removeEntity(3);
  cache().removeEntity(404);
  EXPECT_EQ(created.size(), 1u);
  run(0.12);
  EXPECT_EQ(created.size(), 3u);
  add(8, EEntityType::enDropBag);
  run(0.12);

  std::vector<EntityKey> keys;
  for (const auto& event : created) keys.push_back(event.entity->getUniqueKey());
  // Player 1 is created at once, then 2 and 4 as a pair, as 3 has left the queue. The drop bag 8
  // overtakes 5 and 6, which follow as the next pair.
  EXPECT_EQ(keys, (std::vector<EntityKey>{1, 2, 4, 8, 5, 6}));
  EXPECT_TRUE(view().getEntityByUniqueKey(6));
  EXPECT_FALSE(view().getEntityByUniqueKey(3));
}

TEST_F(MapCacheTest, AKilledMonsterLingersAndThenBursts) {
  const auto badger = add(5, EEntityType::enMonster, BADGER);
  run(0.2);
  EXPECT_EQ(cache().getSpecifiedEntitiesWithID(BADGER, EEntityType::enMonster), badger);
  EventDispatcher::dispatchEvent(MAP_CHANGE_SELECTED_ENTITY, {badger});
  // The badger is both the selected and the attacked entity, so its death has to release it in
  // both places.
  Cache::autoFightCache().attackingEntity = badger;
  Heard lostTargets(MAP_REMOVE_ATTACKING_ENTITY);

  cache().removeEntity(5, ELeftEntityReasonType::ELeftEntityReasonTypeKilled);
  // Together with the 0.2 seconds below, this encloses the three seconds that a killed monster
  // lingers. Until then the lookup of the living no longer finds it, but getEntityAliveOrDead()
  // and the view still do.
  run(2.9);
  EXPECT_EQ(lostTargets.size(), 1u);
  EXPECT_FALSE(cache().getEntityDataByUniqueKey(5));
  EXPECT_EQ(cache().getEntityAliveOrDead(5), badger);
  EXPECT_FALSE(badger->getTouchable());
  EXPECT_TRUE(view().getEntityByUniqueKey(5));
  run(0.2);
  EXPECT_FALSE(view().getEntityByUniqueKey(5));
  EXPECT_FALSE(cache().selectedEntityData);
  EXPECT_EQ(find("map_entities")->getChildrenCount(), 2u);  // the king and the burst
  run(2);
  EXPECT_EQ(find("map_entities")->getChildrenCount(), 1u);
}

TEST_F(MapCacheTest, AnNpcInTheCavernBlocksItsTileUntilItLeaves) {
  enter(CAVERN);
  MapPoint tile{CAVERN, 0, 0};
  // Takes the first walkable tile in row order. The loop has no other end, so the scene must have
  // such a tile.
  for (int i = 0; !scene().isCanMove(tile); ++i)
    tile = {CAVERN, static_cast<double>(i % scene().getNumTileCol()),
            static_cast<double>(i / scene().getNumTileCol())};
  add(5, EEntityType::enNpc, ELDER, scene().tile2PixelPos(tile));
  EXPECT_FALSE(scene().isCanMove(tile));
  cache().removeEntity(5);
  EXPECT_TRUE(scene().isCanMove(tile));
}

TEST_F(MapCacheTest, AnArrivalMayRemoveEntitiesInTheMiddleOfAFrame) {
  // Any of the four may arrive first and remove them all, itself included, while the frame is
  // still moving the others. Later arrivals may ask for handles that are already gone.
  const auto removeAll = [](bool) {
    for (int handle = 1; handle <= 4; ++handle) cache().removeEntity(handle);
  };
  for (int handle = 1; handle <= 4; ++handle) {
    addPlayer(handle);
    cache().moveEntity(handle, {.points = {beside(110, 0)}, .onArrivePoint = removeAll});
  }
  run(0.5);
  EXPECT_EQ(cache().getAllEntities().size(), 1u);
}

TEST_F(MapCacheTest, OnlyAsManyPlayersAreShownAsTheSettingsAllow) {
  SettingData& settings = Cache::settingCache().server;
  settings.showPlayerNum = 2;
  const auto first = addPlayer(1);
  for (int handle = 2; handle <= 4; ++handle) addPlayer(handle);
  EXPECT_EQ(shownPlayers(), 2);
  EXPECT_FALSE(first->getBodyShielded());
  // Of four players two were shown. When the first leaves, one of the hidden ones takes the free
  // place and the count is two again.
  cache().removeEntity(1);
  EXPECT_EQ(shownPlayers(), 2);

  for (const int limit : {0, 10, 1}) {
    settings.showPlayerNum = limit;
    cache().updateShieldSetting({{"showPlayerNum"}});
    // Three players are left, so a limit of 10 shows three, while 0 and 1 show exactly that many.
    EXPECT_EQ(shownPlayers(), std::min(limit, 3));
  }
  const auto other = cache().getEntityDataByUniqueKey(2);
  // The two switches below hide friends and enemies. A player who was neither would stay visible
  // and make the last count meaningless.
  ASSERT_TRUE(king().isFriend(other.get()) || king().isEnemy(other.get()));
  settings.hideFriendPlayerPet = true;
  settings.hideEnemyPlayerPet = true;
  int refreshed = 0;
  const auto listener = other->events().add(EventDispatcher::keyOf(MAP_UPDATE_ENTITY_PROPERTY),
                                            [&](const void*) { ++refreshed; });
  // Both hiding switches are already on, but the update acts on the settings it is given by name.
  // These two refresh the player once each and hide nobody; the call after them names the switches
  // and hides the last one.
  cache().updateShieldSetting({{"hideWing", "hideHalo"}});
  EXPECT_EQ(refreshed, 2);
  EXPECT_EQ(shownPlayers(), 1);
  cache().updateShieldSetting({{"hideFriendPlayerPet", "hideEnemyPlayerPet"}});
  EXPECT_EQ(shownPlayers(), 0);
  EXPECT_FALSE(king().getBodyShielded());
  // The listener refers to a local counter and must not outlive it.
  Dispatcher::remove(listener);
}

TEST_F(MapCacheTest, ConfiguredNpcsAndTeleportsComeAndGoWithTheCamera) {
  enter(VILLAGE);
  // The checks below rely on these two callbacks to bring and remove the configured entities when
  // the camera's view changes.
  MapCamera::regUpdateViewFuncList([] {
    cache().updateViewRectNpc();
    cache().updateViewRectTeleport();
  });
  const auto jumpTo = [&](pv::Point tile) { enter(VILLAGE, tile * scene().getTileWidth()); };
  const pv::Point farAway{-100, -100};
  const TeleportRow& gate = scene().getTeleports().front();
  const auto gateEntity = [&] {
    return cache().getSpecifiedEntitiesWithID(gate.id, EEntityType::enTeleport);
  };

  // Starting from far outside makes the elder's surroundings come into view as a change.
  jumpTo(farAway);
  jumpTo(scene().getNpcInfo(ELDER)->tile());
  EXPECT_TRUE(view().getEntityByUniqueKey("n_601"));
  Heard talks(TASK_TALK_TO_NPC);
  EventDispatcher::dispatchEvent(MAP_TAP_ENTITY, {cache().getEntityDataByUniqueKey("n_601")});
  waitUntil([&] { return !talks.empty(); });
  jumpTo(gate.tile());
  EXPECT_TRUE(gateEntity()->getVisible());
  // The result tells whether anything changed, so the same call is false the second time.
  EXPECT_TRUE(cache().setTeleportsVisible(false, {gate.id}));
  EXPECT_FALSE(cache().setTeleportsVisible(false, {gate.id}));
  EXPECT_FALSE(gateEntity()->getVisible());

  const auto standIn = pv::make<pv::Node>();
  view().addNodeToMap({standIn});
  // The node is tied to the teleport as its effect, and has to leave the stage together with it.
  cache().setEntityEffect(gateEntity()->getUniqueKey(), standIn);
  jumpTo(farAway);
  EXPECT_FALSE(gateEntity());
  EXPECT_FALSE(cache().getEntityDataByUniqueKey("n_601"));
  EXPECT_FALSE(standIn->isRunning());

  add(5, EEntityType::enNpc, ELDER);
  jumpTo(scene().getNpcInfo(ELDER)->tile());
  EXPECT_FALSE(cache().getEntityDataByUniqueKey("n_601"));  // the server has announced him
  jumpTo(gate.tile());
  // The teleport was removed and created again in between. That it must stay hidden is remembered
  // apart from the entity.
  EXPECT_FALSE(gateEntity()->getVisible());
}

TEST_F(MapCacheTest, AHundredSceneChangesLeaveNothingBehind) {
  std::vector<std::weak_ptr<pv::Texture>> grounds;
  // Fills a scene with many kinds of entities and leaves it in the middle of things: a player
  // still walking, a killed monster still lingering, and a progress bar and a shaking that would
  // last a minute. Whatever the next arrival fails to end shows up in the snapshot.
  const auto visit = [&](int sceneId) {
    enter(sceneId);
    addPlayer(1);
    add(2, EEntityType::enMonster, BADGER);
    const auto elder = add(3, EEntityType::enNpc, ELDER);
    add(4, EEntityType::enGatherMonster, REED);
    add(5, EEntityType::enTeleport);
    add(6, EEntityType::enDropBag);
    step();
    step(0.3);
    cache().moveEntity(1, {.points = {beside(900, 0)}});
    cache().removeEntity(2, ELeftEntityReasonType::ELeftEntityReasonTypeKilled);
    view().kingCanMove(king().getTilePos());
    view().updateSelectedEntity(elder);
    view().showDragonProgressBar({.duration = 60});
    view().shakeGround({.time = 60});
    addPlayer(7);  // still queued when the scene ends
    settle();
    step();
    collectTextures(*scene().getTmxMap(), grounds);
  };
  const auto travelAndRest = [&](int changes) {
    for (int i = 0; i < changes; ++i)
      visit(std::array{VILLAGE, CAVERN, HILL, 2000}[static_cast<std::size_t>(i % 4)]);
    // Each journey ends in the same further scene, so that the snapshots can be compared however
    // many changes came before.
    enter(1103001);
    settle();
    run(0.1);
    return snapShot();
  };
  travelAndRest(0);
  const std::size_t textures = TextureManager::count();
  // The first four changes visit each scene once, so that anything kept from a first visit is
  // already in this snapshot. The hundred that follow may add nothing. The count of textures is
  // stricter, since it was taken before the first visit.
  const auto before = travelAndRest(4);
  EXPECT_EQ(travelAndRest(100), before);
  EXPECT_EQ(TextureManager::count(), textures);
  // Without this check an empty collection would pass as if all ground textures had been released.
  EXPECT_FALSE(grounds.empty());
  std::erase_if(grounds, [](const auto& texture) { return texture.expired(); });
  EXPECT_EQ(grounds.size(), 0u);
}

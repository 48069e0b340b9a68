/*
 * Plays the rules of a scene from the side of its clients: who sees whom, where a role may walk,
 * what teleports, plants, chests, loot and bosses do, and what of it outlasts a server. Players
 * join and send the messages of a client, time passes through wait, settle or skipTime, and then
 * the messages received and the state of the roles are checked. Messages name an entity by its
 * handle, so a test first looks that up by the entityId. The last two tests run two servers of
 * their own, one after the other, on one save file.
 */
#include "Demo.h"
#include "GameTest.h"
#include "Rules.h"
#include "config/Scenes.h"
#include "rules/Quests.h"
#include "rules/fight/Fights.h"
#include "rules/scene/People.h"
#include "rules/scene/Riding.h"
#include "rules/scene/Stage.h"
#include "schema/binary/common.h"
#include "schema/binary/fuben.h"
#include "schema/binary/move.h"
#include "schema/binary/quest.h"
#include "schema/remote/gamedef.h"
#include "schema/remote/gamepublic.h"

using namespace standin;
using pv::Point;

namespace {

// TO_THE_HILL leads to another scene, while OVER_THE_BROOK lands in the scene where it starts.
constexpr int VILLAGE = 1, ESTATE = 2000, HILL = 1100001, CAVERN = 1102001, TO_THE_HILL = 104001,
              OVER_THE_BROOK = 104004, REED = 480001, CHEST = 480003, QUEST_OF_THE_CHEST = 102, BOAT = 28131;

class SceneRules : public GameTest {
 protected:
  // Messages carry whole numbers, so the casts cut off fractions. The start is only what the
  // client claims, which lets a test claim a wrong one.
  static ClientStartMove leg(Point from, Point to) {
    return {static_cast<int>(from.x), static_cast<int>(from.y), static_cast<int>(to.x),
            static_cast<int>(to.y)};
  }
  // Returns a copy, so that handle and position can still be used once the entity has left the
  // stage. An unknown id throws, which ends the test here and not at some later comparison.
  static ServerEntityAppear entityOf(Role& who, std::int64_t entityId) {
    for (const auto& [handle, entity] : stageOf(who).entities())
      if (entity.entityId == entityId) return entity;
    throw pv::Error("no such entity");
  }
  /// An open tile with a neighbour to its right for which `fits` holds.
  static Point tileLeftOf(const Terrain& terrain, const std::function<bool(Point)>& fits) {
    // Only the tile itself is sure to be open. Its neighbour is judged by `fits` alone and may be
    // closed to walkers, as water is.
    for (const Point tile : terrain.openTilesNear({20, 16}, 16))
      if (fits(tile + Point{1, 0})) return tile;
    throw pv::Error("no such tile");
  }
};

}  // namespace

TEST_F(SceneRules, PlayersSeeEachOtherComeWalkChangeAndGo) {
  OtherPlayer& first = join("甲");
  OtherPlayer& second = join("乙");
  EXPECT_EQ(first.last<ServerOtherActorAppear>().actorName, "乙");
  EXPECT_EQ(second.last<ServerOtherActorAppear>().actorName, "甲");
  const std::int64_t handle = second.role().actor.handle;

  const Point start = positionOf(second.role());
  second.send(leg(start, start + Point{20, 0}));
  EXPECT_EQ(first.last<ServerBroadCastEntityMove>().targetx, start.x + 20);
  // Only the others are told of a step; the one who takes it hears nothing of it.
  EXPECT_TRUE(second.received.all<ServerBroadCastEntityMove>().empty());

  // Both changes come before the count below, so the one message allowed there is that of the
  // weapon; a second would give away the coins.
  give(second.role(), {coins(5)});
  setProperty(second.role(), PropertyIndex::P_WEAPON, 2);
  settle();
  ASSERT_EQ(first.received.all<ServerEntityPropertyChange>().size(), 1) << "money is private";

  second.leave();
  EXPECT_EQ(first.last<ServerEntityDisappear>().handle, handle);
}

TEST_F(SceneRules, AnImpossibleMovePutsTheRoleBack) {
  OtherPlayer& walker = join("甲");
  const Terrain& terrain = stageOf(walker.role()).terrain;
  // Closed to one on foot but open when the second argument is true. Asking both leaves out tiles
  // that are closed either way, which a boat wouldn't open.
  const auto isWater = [&](Point tile) { return !terrain.isOpen(tile) && terrain.isOpen(tile, true); };
  moveToScene(walker.role(), VILLAGE, tileLeftOf(terrain, isWater));
  const Point shore = positionOf(walker.role()), water = shore + Point{terrain.tileWidth(), 0};
  const Point far = terrain.centreOf({7, 25});
  // Guards the second move below: it claims to start at `far`, which is a false claim only while
  // that is well away from the shore.
  ASSERT_GT(Point::distance(shore, far), 300);

  // In turn: a step onto water without a boat, a start where he doesn't stand, a target beyond the
  // left edge, and extreme numbers, whose differences don't fit into an int.
  const ClientStartMove moves[] = {
      leg(shore, water), leg(far, far), leg(shore, {-70, shore.y}), {INT_MAX, INT_MIN, INT_MIN, INT_MAX}};
  // The count rises by exactly one with each move, from 1 to 4, so a refusal can neither be
  // missing nor be sent twice. Each one leaves him on the shore, where the next move finds him.
  for (std::size_t refused = 0; const auto& move : moves) {
    walker.send(move);
    ASSERT_EQ(walker.received.all<ServerResetActorPos>().size(), ++refused) << move;
    EXPECT_EQ(pointOf(walker.last<ServerResetActorPos>()), shore);
  }

  give(walker.role(), {item(BOAT)});
  // The first of the refused legs again. Now it passes, so it was the missing boat that stopped
  // it.
  walker.send(leg(shore, water));
  EXPECT_EQ(positionOf(walker.role()), water);
}

TEST_F(SceneRules, WhoLosesHisBoatOnTheWaterIsPutAshore) {
  Role& role = newRole("甲");
  const Terrain& terrain = stageOf(role).terrain;
  const Point lake = terrain.centreOf({34, 27});
  // Asks without the second argument, so water doesn't count as ashore even while he has the boat.
  const auto isAshore = [&] { return terrain.isOpen(terrain.tileOf(positionOf(role))); };
  give(role, {item(BOAT)});
  setPosition(role, lake);
  {
    OtherPlayer& player = join(role);
    EXPECT_EQ(positionOf(role), lake) << "who left the game there comes back there";
    take(role, {item(BOAT)});
    settle();
    EXPECT_TRUE(isAshore());
    EXPECT_EQ(pointOf(player.last<ServerRapidMove>()), positionOf(role));
    player.leave();
  }
  setPosition(role, lake);  // as an older save has it
  // Here the boat is gone before he joins. So joining has to put him ashore, not the loss of the
  // item as above.
  join(role);
  EXPECT_TRUE(isAshore());
}

TEST_F(SceneRules, NobodyOutrunsHisSpeed) {
  OtherPlayer& runner = join("甲");
  const Point a = positionOf(runner.role()), b = a + Point{30, 0};
  // Walks 30 to and fro 80 times and returns all refusals so far, not just those of this call. The
  // number of legs is even, so he ends at `a`, where the next call starts.
  const auto pace = [&](double seconds) {
    for (int i = 0; i < 80; ++i) {
      runner.send(i % 2 ? leg(b, a) : leg(a, b));
      wait(seconds);
    }
    return runner.received.all<ServerResetActorPos>().size();
  };
  // The time that a leg of 30 takes at his speed, so the honest pace must never be refused.
  EXPECT_EQ(pace(30.0 / runner.role().actor.speed), 0);
  setProperty(runner.role(), PropertyIndex::P_SPEED, 10);
  // 80 legs without a pause claim a way of 2400 in no time. The test asks for some refusal, not
  // for 80, and so leaves open how much haste is forgiven.
  EXPECT_GT(pace(0), 0);
}

TEST_F(SceneRules, ALegThatComesNearATeleportLeadsToItsScene) {
  OtherPlayer& watcher = join("甲");
  OtherPlayer& walker = join("乙");
  const Terrain& terrain = stageOf(walker.role()).terrain;
  const Point gate = scenesReader::findTelpetortInfo(TO_THE_HILL)->tile();
  // He starts two rows from the gate and his leg ends one row from it, so coming near is enough;
  // he needn't step on its tile.
  moveToScene(walker.role(), VILLAGE, gate + Point{0, 2});
  walker.send(leg(positionOf(walker.role()), terrain.centreOf(gate + Point{0, 1})));
  wait(1);
  EXPECT_EQ(walker.last<ServerActorEnterScene>().sceneId, HILL);
  EXPECT_EQ(watcher.last<ServerEntityDisappear>().handle, walker.role().actor.handle);
  // He must still be there after a while, so the arrival itself may not send him on.
  wait(5);
  EXPECT_EQ(walker.role().place.sceneId, HILL);
}

TEST_F(SceneRules, WhoCrossesTheBrookByBoatJumpsOnlyFromWhereHeStops) {
  OtherPlayer& walker = join("甲");
  give(walker.role(), {item(BOAT)});
  const TeleportRow& jump = *scenesReader::findTelpetortInfo(OVER_THE_BROOK);
  const auto centre = [&](Point tile) { return stageOf(walker.role()).terrain.centreOf(tile); };
  // A jump within the scene is told with the same message as a refused move. So a count of 0 also
  // shows that no leg was refused.
  const auto jumps = [&] { return walker.received.all<ServerResetActorPos>().size(); };
  moveToScene(walker.role(), HILL, jump.tile() + Point{4, 0});
  const Point east = positionOf(walker.role()), west = centre(jump.tile() - Point{4, 0});
  walker.send(leg(east, centre(jump.tile())));  // he turns there
  // Lasts just as long as the first leg, so the second one arrives when he reaches the tile of the
  // jump and he doesn't stop on it.
  wait(Point::distance(east, centre(jump.tile())) / walker.role().actor.speed);
  walker.send(leg(centre(jump.tile()), west));
  wait(3);
  EXPECT_EQ(positionOf(walker.role()), west);
  EXPECT_EQ(jumps(), 0);

  // The same tile, but now the leg ends there and no other follows, so he is taken across.
  walker.send(leg(west, centre(jump.tile())));
  wait(5);
  EXPECT_EQ(positionOf(walker.role()), centre(pointOf(jump.passTo.front())));
  EXPECT_GT(jumps(), 0);
}

TEST_F(SceneRules, AStepThatArrivesDuringAFightLeadsThroughNoGate) {
  Role& role = newRole("甲");
  const Point gate = scenesReader::findTelpetortInfo(TO_THE_HILL)->tile();
  moveToScene(role, VILLAGE, gate + Point{0, 4});
  OtherPlayer& player = join(role);
  startFight(role, {.monsterIds = {401010002}});
  // Ends where the leg of the walker in the test of the teleport does, one row from the gate; only
  // the fight makes the difference.
  player.send(leg(positionOf(role), stageOf(role).terrain.centreOf(gate + Point{0, 1})));
  wait(3);
  // Were the fight over by now, the scene would prove nothing about steps during a fight.
  EXPECT_TRUE(isFighting(role));
  EXPECT_EQ(stageOf(role).scene.id, VILLAGE);
}

TEST_F(SceneRules, ARandomDungeonIsTheRolesOwnAndOnlyForThoseWhoMayGo) {
  OtherPlayer& stranger = join("甲");
  stranger.send(ClientTeleportScene{.sceneId = CAVERN});
  EXPECT_EQ(stranger.role().place.sceneId, VILLAGE);

  OtherPlayer& tester = join("乙");
  tester.role().tester = true;
  // The place asked for lies far outside the map; he must be put on an open tile all the same, as
  // is checked below.
  tester.send(ClientTeleportScene{.sceneId = CAVERN, .x = INT_MAX});
  // Brings the stranger to the same scene id by way of the server. With both there, having no
  // neighbours shows that each has a dungeon to himself.
  moveToScene(stranger.role(), CAVERN, {});
  EXPECT_NE(tester.last<ServerActorEnterScene>().tiles, "");
  EXPECT_TRUE(tester.role().neighbours().empty());
  const Stage& stage = stageOf(tester.role());
  EXPECT_TRUE(stage.terrain.isOpen(stage.terrain.tileOf(positionOf(tester.role()))));
  for (const auto& [handle, monster] : stage.entities())
    EXPECT_TRUE(stage.terrain.isOpen(stage.terrain.tileOf(pointOf(monster))));
}

TEST_F(SceneRules, TheEstateIsTheRolesOwnAlsoForOneWhoWasSavedInTheSharedOne) {
  OtherPlayer& first = join("甲");
  Role& second = newRole("乙");
  moveToScene(first.role(), ESTATE, {20, 33});
  moveToScene(second, ESTATE, {20, 33});
  // 0 stands for the shared estate. Joining must replace it, or the two would meet there.
  second.instance = 0;
  for (Role* role : {&first.role(), &join(second).role()}) {
    EXPECT_TRUE(role->neighbours().empty());
    EXPECT_NE(role->instance, 0);
  }
}

TEST_F(SceneRules, WhoeverGathersAPlantWithAFriendGetsHisShareAndItGrowsAgain) {
  OtherPlayer& quick = join("甲");
  OtherPlayer& slow = join("乙");
  const ServerEntityAppear reed = entityOf(quick.role(), REED);
  const ClientChangeGather ask{.handle = reed.handle};
  quick.send(ask);
  EXPECT_EQ(quick.last<ServerChangeGather>(), (ServerChangeGather{1, 0})) << "too far away";

  // Both begin before either can finish, so one plant serves two at once.
  for (OtherPlayer* player : {&quick, &slow}) {
    moveToScene(player->role(), VILLAGE, stageOf(player->role()).terrain.tileOf(pointOf(reed)));
    player->send(ask);
  }
  wait(3);
  for (const OtherPlayer* player : {&quick, &slow}) EXPECT_EQ(player->last<ServerChangeGather>().status, 0);
  const auto drops = quick.received.all<ServerDropBagAppear>();
  ASSERT_EQ(drops.size(), 1u) << "nobody sees another's loot";
  const ServerDropBagAppear& drop = drops.front();
  EXPECT_NE(pointOf(drop), pointOf(reed)) << "the next reed would hide it";
  const ClientLootItem loot{.handle = drop.handle};
  // The stranger tries first, while the bag still lies there. The owner then taps twice but gets
  // the 5 coins once.
  slow.send(loot);
  quick.send(loot);
  quick.send(loot);
  EXPECT_EQ(slow.role().actor.coin, 0);
  EXPECT_EQ(quick.role().actor.coin, 5);

  skipTime(30);
  settle();
  EXPECT_EQ(pointOf(slow.last<ServerEntityAppear>()), pointOf(reed));
  // It grows in the same place under a new handle, so a request with the old one can't mean the
  // new plant.
  EXPECT_NE(slow.last<ServerEntityAppear>().handle, reed.handle);
}

TEST_F(SceneRules, WhateverComesNextEndsTheGathering) {
  Role& role = newRole("甲");
  raiseToLevel(role, 20);
  OtherPlayer &gatherer = join(role), &driver = join("乙");
  const ServerEntityAppear reed = entityOf(role, REED);
  const Point place = stageOf(role).terrain.tileOf(pointOf(reed));
  const Point start = stageOf(role).terrain.centreOf(place);
  const ClientStartMove step = leg(start, start - Point{20, 0});
  // The fight comes last, since nothing in the loop ends it; a carriage is left by alight. No
  // gathering is finished, so the handle of the reed holds for all rounds.
  const std::pair<const char*, std::function<void()>> changes[] = {
      {"a step", [&] { gatherer.send(step); }},
      {"another place", [&] { moveToScene(role, HILL, place); }},
      {"a carriage", [&] { board(role, driver.role()); }},
      {"a fight", [&] { startFight(role, {.monsterIds = {401010002}}); }}};
  for (const auto& [name, change] : changes) {
    moveToScene(role, VILLAGE, place);
    gatherer.send(ClientChangeGather{.handle = reed.handle});
    // Makes sure that he is gathering. Otherwise the {1, 0} of the round before would still be the
    // last message and pass for the end of this one.
    ASSERT_EQ(gatherer.last<ServerChangeGather>(), (ServerChangeGather{1, 2})) << name;
    change();
    settle();
    EXPECT_EQ(gatherer.last<ServerChangeGather>(), (ServerChangeGather{1, 0})) << name;
    alight(role);
  }
}

TEST_F(SceneRules, APassengerGathersOnlyWhileTheCarriageStands) {
  OtherPlayer &driver = join("甲"), &passenger = join("乙");
  const ServerEntityAppear reed = entityOf(driver.role(), REED);
  moveToScene(driver.role(), VILLAGE, stageOf(driver.role()).terrain.tileOf(pointOf(reed)));
  drive(driver.role(), /*modelId=*/5401);
  board(passenger.role(), driver.role());
  passenger.send(ClientChangeGather{.handle = reed.handle});
  const Point place = positionOf(driver.role());
  // It is the driver who moves; the passenger sends nothing more, and still his gathering has to
  // end.
  driver.send(leg(place, place - Point{20, 0}));
  EXPECT_EQ(passenger.last<ServerChangeGather>(), (ServerChangeGather{1, 0}));
}

/// Nobody else could open it.
TEST_F(SceneRules, TheChestOfAQuestIsThereOnlyForWhomItIsMeant) {
  OtherPlayer& seeker = join("甲");
  OtherPlayer& companion = join("乙");
  // The companion meets the chest in two ways: he is there when the seeker arrives with the quest,
  // and later he enters a scene where the seeker already is.
  moveToScene(companion.role(), HILL, {20, 20});
  acceptQuest(seeker.role(), QUEST_OF_THE_CHEST);
  moveToScene(seeker.role(), HILL, {20, 20});
  moveToScene(companion.role(), VILLAGE, {20, 20});
  moveToScene(companion.role(), HILL, {20, 20});
  settle();
  const auto chestsSeenBy = [](const OtherPlayer& player) {
    return std::ranges::count(player.received.all<ServerEntityAppear>(), CHEST,
                              &ServerEntityAppear::entityId);
  };
  EXPECT_EQ(chestsSeenBy(seeker), 1);
  EXPECT_EQ(chestsSeenBy(companion), 0);
}

TEST_F(SceneRules, NobodyLosesWhatHeLeavesOnTheGround) {
  OtherPlayer& winner = join("甲");
  OtherPlayer& watcher = join("乙");
  const auto drop = [&] { stageOf(winner.role()).drop(coins(5), positionOf(winner.role()), winner.role()); };
  drop();
  // Just over the minute after which the coins go to their owner by themselves.
  skipTime(61);
  EXPECT_EQ(winner.role().actor.coin, 5) << "after a minute";
  EXPECT_EQ(winner.last<ServerLootResult>().result, 0) << "so that the player is told";
  drop();
  // Leaves at once, so it is the leaving and not the minute that brings the second 5 coins, 10 in
  // all.
  moveToScene(winner.role(), CAVERN, {});
  EXPECT_EQ(winner.role().actor.coin, 10) << "on leaving the scene";
  EXPECT_TRUE(watcher.received.all<ServerDropBagAppear>().empty());
}

TEST_F(SceneRules, OneTapPicksUpAllThatABossHasLeft) {
  OtherPlayer& winner = join("甲");
  OtherPlayer& other = join("乙");
  const auto drop = [](OtherPlayer& owner) {
    stageOf(owner.role()).drop(coins(5), positionOf(owner.role()), owner.role());
  };
  drop(other);
  for (int i = 0; i < 8; ++i) drop(winner);
  settle();
  // Names only the last of the eight bags, but all of them count: 40 coins. With the bag of the
  // other player it would be 45.
  winner.send(ClientLootItem{.handle = winner.last<ServerDropBagAppear>().handle});
  EXPECT_EQ(winner.role().actor.coin, 8 * 5);
  EXPECT_EQ(other.role().actor.coin, 0);
}

TEST_F(SceneRules, TheSamplePeopleStrollOverOpenGround) {
  ASSERT_EQ(samplePeople(server().world).size(), 20);
  startStrolling(server());
  OtherPlayer& watcher = join("甲");
  wait(20);
  const Terrain& terrain = stageOf(watcher.role()).terrain;
  std::set<std::int64_t> walkers;
  for (const auto& move : watcher.received.all<ServerBroadCastEntityMove>()) {
    walkers.insert(move.handle);
    // Checks the points along the way, not just its ends, so nobody cuts a corner through a closed
    // tile.
    for (const Point point : terrain.line(pointOf(move), {1.0 * move.targetx, 1.0 * move.targety}))
      ASSERT_TRUE(terrain.isOpen(terrain.tileOf(point))) << move;
  }
  // Handles are counted once however often they move, so this asks for six different walkers.
  EXPECT_GE(walkers.size(), 6);
  EXPECT_LE(watcher.received.all<ServerOtherActorAppear>().size(), 6)
      << "a client shows ten others, and players must be among them";
}

TEST_F(SceneRules, TheWorldHearsOfABossThoughTheWinnerLeavesTheGameInTheDungeon) {
  constexpr int RHINO = 401020009;
  Role& hunter = newRole("甲");
  raiseToLevel(hunter, 20);
  OtherPlayer &winner = join(hunter), &other = join("乙");
  const auto news = [&] { return other.received.all<Proto::Public::SPublicNotice>().size(); };
  winner.send(ClientEnterFuben{.fbid = 2, .floor = 1});
  // Reports the victory without a fight, so the test depends on no strength or luck.
  hunter.notify(FightWon{.monsterIds = {RHINO}});
  settle();
  EXPECT_EQ(news(), 0U) << "his result would cover it";
  winner.leave();
  // Exactly one: leaving must release the news that was held back, and not send it twice.
  EXPECT_EQ(news(), 1U);
}

TEST_F(SceneRules, ASlainBossStaysAwayForItsHourThoughTheServerEnds) {
  // An entityId of the scene, unlike the number of the same name in the tests around, which is a
  // monster id.
  constexpr int RHINO = 637;
  const GameServer::Options saving{.inMemory = true, .saveFile = "world.json"};
  {
    GameServer evening(saving);
    Role& hunter = standin::demoRole(evening.world);
    moveToScene(hunter, HILL, {40, 23});
    stageOf(hunter).removeBeaten(entityOf(hunter, RHINO).handle);
    evening.shutDown();
  }
  // The first server has shut down and is gone before this one starts, so what it knows of the
  // boss comes from the save.
  GameServer next(saving);
  Role& hunter = standin::demoRole(next.world);
  EXPECT_FALSE(isBossOut(next, HILL));
  EXPECT_FALSE(stageOf(hunter).hasBoss());
  skipTime(3600);
  EXPECT_TRUE(stageOf(hunter).hasBoss());
}

TEST_F(SceneRules, AKillCostsNeitherWhatLiesOnTheGroundNorTheRevival) {
  constexpr int RHINO = 401020009;
  const GameServer::Options saving{.inMemory = true, .saveFile = "world.json"};
  std::int64_t id = 0;
  {
    GameServer evening(saving);
    Role& beaten = *evening.world.createRole({.account = "lu", .name = "卢生"});
    // Kept outside the block, as the reference to the role ends with its server.
    id = beaten.id();
    join(beaten);
    stageOf(beaten).drop(coins(5), positionOf(beaten), beaten);
    startFight(beaten, {.monsterIds = {RHINO}});
    waitUntil([&] { return !isFighting(beaten); }, 120);
    EXPECT_EQ(beaten.actor.hp, 1);
    // The coins still lie on the ground, so the save has to take account of them there.
    EXPECT_EQ(beaten.actor.coin, 0U);
    // Nothing calls shutDown here, unlike in the test above. The wait gives the regular save its
    // time after the fight.
    wait(GameServer::SAVE_INTERVAL);
  }
  GameServer next(saving);
  Role& beaten = *next.world.findRole(id);
  join(beaten);
  EXPECT_GT(beaten.actor.hp, 1);
  EXPECT_EQ(beaten.actor.coin, 5U);
}

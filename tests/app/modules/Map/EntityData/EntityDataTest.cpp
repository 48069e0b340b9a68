/*
 * Drives the data side of map entities with no view attached, and checks positions, states, names
 * and the events they send. Two clocks matter: move, mostly called through runFrames, advances
 * walking, while wait advances the timers behind attacks, hurt texts, jumps and passes. Walks
 * given to updateMoveData start a path directly, whereas appendThing queues walks and status
 * changes behind what the entity is doing. Unless a record sets another speed, an entity covers
 * 100 pixels a second, so 10 in a frame of 0.1.
 */
#include "EntityTest.h"
#include "Heard.h"
#include "app/common/StringUtil.h"
#include "app/modules/Map/EntityData/CollectEntityData.h"
#include "app/modules/Map/EntityData/DropEntityData.h"
#include "app/modules/Map/EntityData/MonsterEntityData.h"
#include "app/modules/Map/EntityData/NpcEntityData.h"
#include "app/modules/Map/EntityData/PetEntityData.h"
#include "app/modules/Map/EntityData/TeleportEntityData.h"
#include "app/modules/Map/MapEvents.h"
#include "config/Monsters.h"
#include "config/Skills.h"
#include "schema/binary/default.h"

using namespace EventType;
using namespace MapDefines;
using enum Define::PropertyIndex;
using enum Proto::Public::EMoveStatus;
using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using StatusChange = MoveableEntityData::StatusChange;

namespace {

using Entities = EntityTest;

// Advances only this entity's own steps. Timers stand still meanwhile, so a test that needs both
// must also call wait.
void runFrames(EntityData& entity, int frames, double time = 0.1) {
  while (frames-- > 0) entity.move(time);
}

}  // namespace

TEST_F(Entities, AnnounceOnlyChangesAndNothingOnceDestroyed) {
  const auto player = add();
  const auto moves = hear(*player, MAP_MOVE_ENTITY);
  const auto shown = hear(*player, MAP_SET_ENTITY_VISIBLE);
  Heard selections(MAP_CHANGE_SELECTED_ENTITY);

  player->setTilePos(at(3, 4));
  // The same place given in pixels is no change, so one event covers both calls.
  player->setPixelPos(MapConfig::curSceneInfo()->tile2PixelPos(at(3, 4)));
  EXPECT_EQ(moves->size(), 1);
  // Without the sync the move is silent, yet the tile still follows: 64 pixels to the right turn
  // column 3 into 4.
  player->setSyncPos2View(false);
  player->setPixelPos(at(player->getPixelPos().x + 64, player->getPixelPos().y));
  EXPECT_EQ(moves->size(), 1);
  EXPECT_EQ(player->getTilePos(), at(4, 4));

  // Hiding an entity changes the selection only if it is the selected one, so the other entity
  // hidden next must stay unheard.
  selected = player.get();
  add()->setVisible(false);
  EXPECT_THAT(selections, IsEmpty());
  player->setVisible(false);
  // Hiding twice is one change, and after destroy even a real change is not announced.
  player->setVisible(false);
  EXPECT_EQ(selections.size(), 1);
  player->destroy();
  player->setVisible(true);
  EXPECT_EQ(shown->size(), 1);
}

TEST_F(Entities, CarryTheirTimePastCornersAndStandOneFrameAfterTheEnd) {
  const auto player = add();
  std::vector<bool> arrivals;
  player->appendThing(MoveInfo{.points = {at(30, 0), at(30, 40)},
                               .onArrivePoint = [&](bool isLast) { arrivals.push_back(isLast); }});
  // Queued behind the walk: until the entity stands, its face follows the path.
  player->updateProperty(P_DIR, Define::number(ModelFaces::FACE_L));

  player->move(0.5);
  // Half a second is worth 50 pixels: 30 to the corner, and the remaining 20 go down the next leg
  // in the same step.
  EXPECT_NEAR(pv::Point::distance(player->getPixelPos().point(), {30, 20}), 0, 1e-9);
  EXPECT_EQ(player->getFace(), ModelFaces::FACE_B);
  player->move(0.5);
  EXPECT_EQ(player->getPixelPos(), at(30, 40));
  EXPECT_THAT(arrivals, ElementsAre(false, true));
  // Arrival and standing are separate steps. The entity counts as moving for one more frame, so a
  // walk that follows directly need not flicker through STAY.
  EXPECT_TRUE(player->getIsMoving());
  player->move(0.5);
  EXPECT_EQ(player->getModelStatus(), ModelStatus::STAY);
  EXPECT_EQ(player->getFace(), ModelFaces::FACE_L);  // the turn has waited for the walk
}

TEST_F(Entities, WithoutSpeedReachOnlyThePointTheyStandOn) {
  for (const int speed : {0, -50}) {
    const auto player = add([=](SEntityInfo& record) { record.speed = speed; });
    // The first point lies at distance zero and is used up even without speed; the second stays in
    // the path, and a negative speed must not walk backwards.
    player->updateMoveData({.points = {at(0, 0), at(50, 0)}});
    runFrames(*player, 3);
    EXPECT_EQ(player->getPixelPos(), at(0, 0));
    EXPECT_THAT(player->getMovingPath(), ElementsAre(at(50, 0)));
  }
}

// Each ending leaves the entity in a different state, and none of them may block the queue for the
// next walk.
TEST_F(Entities, WalkAgainHoweverTheWalkBeforeHasEnded) {
  const std::function<void(PlayerEntityData&)> endings[] = {
      [](auto& player) { player.stopMove(); },  // before the first step
      [](auto& player) { runFrames(player, 20); },
      [](auto& player) {
        // Dies in mid-walk and is revived, so what is left of the old path must not hold up the
        // new one.
        runFrames(player, 2);
        player.updateProperty(P_HP, 0);
        player.updateProperty(P_HP, 50);
      },
      [](auto& player) {
        // Ten frames of 10 pixels make 100, but rounding may leave a remainder, so single frames
        // follow until the path is empty.
        runFrames(player, 10);  // at the end, but not yet standing
        while (player.remainMovingPoint()) runFrames(player, 1);
      },
  };
  for (const auto& end : endings) {
    const auto player = add();
    player->appendThing(MoveInfo{.points = {at(100, 0)}});
    end(*player);
    player->appendThing(MoveInfo{.points = {at(0, 100)}});
    // From (100, 0) the way is about 141 pixels, or 15 frames, so 20 are enough from any of the
    // endings.
    runFrames(*player, 20);
    // The difference of the pointers is the index of the ending that failed.
    EXPECT_EQ(player->getPixelPos(), at(0, 100)) << &end - endings;
  }
}

TEST_F(Entities, EndWhereTheLastOfManyWalksLeadsThatArriveAtOnce) {
  const auto player = add();
  // The loop after this stops in the one frame where the path is empty but the entity still counts
  // as moving.
  player->appendThing(MoveInfo{.points = {at(20, 0)}});
  while (player->remainMovingPoint() || !player->getIsMoving()) runFrames(*player, 1);
  player->appendThing(MoveInfo{.points = {at(40, 0)}});  // they wait until it stands
  player->appendThing(MoveInfo{.points = {at(30, 0)}});
  // Lets the entity stand and take up the waiting walks, so that the last one arrives while they
  // are being handled.
  runFrames(*player, 1);
  player->appendThing(MoveInfo{.points = {at(60, 0)}});
  runFrames(*player, 20);
  EXPECT_EQ(player->getPixelPos(), at(60, 0));
}

TEST_F(Entities, TheDeadArePutAtTheEndOfTheirPath) {
  const auto player = add();
  player->updateMoveData({.points = {at(100, 0)}});
  runFrames(*player, 1);
  // Written straight into the record, so no property update tells the entity; the next move has to
  // notice it.
  player->getData()->hp = 0;
  runFrames(*player, 1);
  EXPECT_EQ(player->getModelStatus(), ModelStatus::DIE);
  // Death stops the walk where it is, after one frame of 10 pixels.
  EXPECT_EQ(player->getPixelPos(), at(10, 0));

  // A walk that reaches a dead entity is not walked: one frame puts it on the last point and
  // empties the path.
  player->appendThing(MoveInfo{.points = {at(50, 0), at(50, 50)}});
  runFrames(*player, 1);
  EXPECT_EQ(player->getPixelPos(), at(50, 50));
  EXPECT_FALSE(player->remainMovingPoint());
}

TEST_F(Entities, TurnToTheirTargetAndRestartTheEndOfAnAttack) {
  const Skill skill{.timing = {.throwDelay = 0.5, .endDelay = 1}};
  const auto player = add();
  const auto target = add([](SEntityInfo& record) { record.x = -40; });

  player->attack({.skillInfo = &skill, .targets = {target}});
  // The target stands at x = -40, to the left of the attacker at 0.
  EXPECT_EQ(player->getFace(), ModelFaces::FACE_L);
  wait(0.3);
  // A fixed angle wins over the direction of the target.
  player->attack({.skillInfo = &skill, .targets = {target}, .fixedAngle = 90});
  EXPECT_EQ(player->getFace(), ModelFaces::FACE_B);
  // Now at 1.15 seconds. The first attack alone would have ended at 1.0, but the second, begun at
  // 0.3, moves the end to 1.3; the next check is at 1.45.
  wait(0.85);
  EXPECT_TRUE(player->getIsAttacking());
  wait(0.3);
  EXPECT_FALSE(player->getIsAttacking());
}

TEST_F(Entities, HurtTextsComeOneByOneWhereTheEntityStandsThen) {
  Heard texts(EventType::MAP_ADD_NODE_TO_MAP);
  const auto player = add();
  // The first text is shown at once and the others queue. Only ten may wait, so the twelfth pushes
  // out the oldest waiting one, "2", which leaves 11 to be shown.
  for (int i = 1; i <= 12; ++i) player->pushHurtEffectData({.text = std::to_string(i), .fntName = "exp"});
  player->setPixelPos(at(500, 0));
  wait(0.3);
  ASSERT_EQ(texts.size(), 2);
  // Shown before the entity moved, so it keeps the old place; the next text takes the position at
  // its own turn.
  EXPECT_EQ(texts[0].node->getPosition(), at(0, 80).point());
  EXPECT_EQ(texts[1].node->caption(), "3");  // ten may wait
  EXPECT_EQ(texts[1].node->getPosition(), at(500, 80).point());
  wait(3);
  EXPECT_EQ(texts.size(), 11);
}

TEST_F(Entities, TakePropertiesBeforeTheViewHearsOfThem) {
  const auto player = add();
  const auto added = hear(*player, MAP_ADD_BUFFER_EFFECT_TO_ENTITY);
  const auto removed = hear(*player, MAP_REMOVE_BUFFER_EFFECT_FROM_ENTITY);
  int weaponSeen = 0;
  // Keeps the first value seen, which must already be 3: the record is written before listeners
  // are called.
  player->events().add(EventDispatcher::keyOf(MAP_UPDATE_ENTITY_PROPERTY), [&](const void*) {
    if (weaponSeen == 0) weaponSeen = player->getData()->weapons[number(P_WEAPON)];
  });
  Heard teamNews(MAP_UPDATE_ENTITY_PROPERTY_FOR_TEAM_MEMBER);
  HeardNames ownTitle(PUBLIC_VIEW_UPDATE);

  player->updateProperty(P_WEAPON, 3);
  player->updateProperty(Define::ENTITY_NAME, "阿青");
  player->updateProperty(P_JINGJIE_TITLE, 2);
  EXPECT_EQ(weaponSeen, 3);
  EXPECT_EQ(player->getName(), "阿青");
  // Only one of the three updates above concerns the team.
  EXPECT_EQ(teamNews.size(), 1);
  EXPECT_EQ(player->getTitle(), EntityData::Title{2});
  EXPECT_THAT(ownTitle.take(), IsEmpty());

  // A buffer that is already there, or already gone, sends no second event.
  for (int twice = 0; twice < 2; ++twice) player->addBuffer(5);
  for (int twice = 0; twice < 2; ++twice) player->removeBuffer(5);
  EXPECT_EQ(added->size(), 1);
  EXPECT_EQ(removed->size(), 1);
}

TEST_F(Entities, PlayersJumpAtTheirOwnSpeedAndNeverWaitForEver) {
  // At 900 a second the 90 pixels would take a single frame, so standing still below can only be
  // due to the jump.
  const auto player = add([](SEntityInfo& record) { record.speed = 900; });
  player->updateMoveData({.points = {at(0, 0), at(0, 90)}});
  player->startJump();
  runFrames(*player, 3);
  EXPECT_EQ(player->getPixelPos(), at(0, 0));
  // No landing was announced; the timer alone ends the jump, and the held walk goes on.
  wait(6.1);
  runFrames(*player, 3);
  EXPECT_EQ(player->getPixelPos(), at(0, 90));

  player->appendThing(StatusChange{EMoveStatusJump, EMoveStatusNormal, "0,90#125,90"});
  runFrames(*player, 1, 0.5);
  // Half a second of flight covers 50 pixels: a flight goes at 100 a second, whatever the walking
  // speed of 900 says.
  EXPECT_EQ(player->getPixelPos(), at(50, 90));
  runFrames(*player, 2, 0.5);
  player->appendThing(StatusChange{EMoveStatusNormal, EMoveStatusJump});
  EXPECT_EQ(player->getPixelPos(), at(125, 90));
  EXPECT_FALSE(player->getIsJumping());

  // Already in the air when it appears, so the landing must work without a jump having been
  // started here.
  const auto midJump = add([](SEntityInfo& record) { record.status = Define::number(EMoveStatusJump); });
  midJump->appendThing(StatusChange{EMoveStatusNormal, EMoveStatusJump});
  EXPECT_FALSE(midJump->getIsJumping());

  // The server may never announce the landing.
  for (const char* const flight : {"0,90#125,90", ""}) {
    player->appendThing(StatusChange{EMoveStatusJump, EMoveStatusNormal, flight});
    // Eight seconds on both clocks, longer than the 6.1 that were enough above. An empty flight
    // has no path to finish and must end as well.
    for (int frames = 0; frames < 80; ++frames) {
      player->move(0.1);
      wait(0.1);
    }
    EXPECT_FALSE(player->getIsJumping()) << flight;
  }
}

TEST_F(Entities, AnEffectThatWaitedForAWalkAlsoEnds) {
  const auto player = add();
  const auto shown = hear(*player, MAP_SHOW_PASSPOWER_EFFECT);
  int hidden = 0;
  player->events().add(EventDispatcher::keyOf(MAP_HIDE_PASSPOWER_EFFECT), [&](const void*) { ++hidden; });
  player->appendThing(MoveInfo{.points = {at(30, 0)}});
  // Both states queue behind the walk and must be applied in order; if the second were lost, the
  // effect would never be hidden.
  for (const auto status : {EMoveStatusPassPower, EMoveStatusNormal})
    player->updateProperty(P_STATE, Define::number(status));
  runFrames(*player, 10);
  EXPECT_EQ(shown->size(), 1);
  EXPECT_EQ(hidden, 1);
}

TEST_F(Entities, APassHoldsThePlayerUntilItsTimeout) {
  const auto player = add();
  const auto effects = hear(*player, MAP_ENTITY_PASS_EFFECT);
  int played = 0;
  player->updateMoveData({.points = {at(100, 0)}});
  // The second call falls into the running pass and must not play its callback too.
  for (int twice = 0; twice < 2; ++twice) player->startPass(player->owned([&] { ++played; }));
  runFrames(*player, 3);
  EXPECT_EQ(player->getPixelPos(), at(0, 0));
  wait(3.1);
  EXPECT_EQ(played, 1);
  // One event for the start and one for the end, however often the pass was asked for.
  ASSERT_EQ(effects->size(), 2);
  EXPECT_FALSE(effects->back().isStart);
  runFrames(*player, 1);
  // The path was kept during the pass, so the first free frame covers the usual 10 pixels.
  EXPECT_EQ(player->getPixelPos(), at(10, 0));
}

TEST_F(Entities, ConfiguredOnesStandOnTilesAndAnnouncedOnesOnPixels) {
  const NpcRow& robber = *scenesReader::findNpcInfo(611);
  const auto npc = std::make_shared<NpcEntityData>();
  npc->setData(EntityRecord::from(robber));
  EXPECT_EQ(npc->getTilePos().point(), robber.tile());
  EXPECT_THAT(npc->getName(), AllOf(HasSubstr("#ff2222"), HasSubstr("LV.1 " + robber.name)));
  EXPECT_THAT(std::get<std::string>(npc->getTitle()), HasSubstr(robber.title));

  // The same object takes a second record, which must replace position, key and name of the first.
  npc->setData(EntityRecord::from(
      Protos::ServerEntityAppear{.handle = 9, .entityId = 404, .entityName = "<b>"}, at(12, 30)));
  EXPECT_EQ(npc->getPixelPos(), at(12, 30));
  EXPECT_EQ(npc->getUniqueKey(), EntityKey{9});
  // Names are rich text with a colour of their own, so tags in an announced name must not get
  // through as they are.
  EXPECT_THAT(npc->getName(), AllOf(HasSubstr("#f3cf00"), Not(HasSubstr("<b>"))));

  const TeleportRow& gate = *scenesReader::findTelpetortInfo(104002);
  const auto teleport = std::make_shared<TeleportEntityData>();
  teleport->setData(EntityRecord::from(gate));
  EXPECT_EQ(teleport->getTilePos().point(), gate.tile());
  EXPECT_EQ(teleport->getUniqueKey(), EntityKey{EntityUtil::teleportInfo2UniqueKey(gate)});

  const auto drop = std::make_shared<DropEntityData>();
  drop->setData(EntityRecord::from(Protos::ServerDropBagAppear{.showModel = 7, .count = 2}, at(5, 5)));
  EXPECT_EQ(drop->getModelId(), 7);
  // The sum of both flags must be false: a drop can be neither touched nor labelled.
  EXPECT_FALSE(drop->getTouchable() || drop->getHeadwearVisible());

  const auto reed = std::make_shared<CollectEntityData>();
  // The name arrives without any setData before it, so the update must work on a fresh object.
  reed->updateProperty(Define::ENTITY_NAME, "芦苇");
  EXPECT_THAT(reed->getName(), HasSubstr("芦苇"));
}

TEST_F(Entities, MonstersAndPetsAreNamedInColour) {
  const auto monster = add<MonsterEntityData>([](SEntityInfo& record) { record.force = 20; });
  EXPECT_EQ(monster->getName(), "");
  const MonsterRow row{.name = "犀牛", .level = 30, .typeExtend = 2};
  monster->setBossInfo(&row);
  EXPECT_THAT(monster->getName(), HasSubstr("【犀牛（30级）】"));
  // Nothing is called on the monster between the two checks, so getName must work out the colour
  // on each call.
  featureQueries<FightEffects>().getStormFieldForce.answer(2);
  EXPECT_THAT(monster->getName(), HasSubstr("#ffffff"));

  // Set before the pets, since whether a pet may be shielded depends on its owner being the king.
  king = add<KingPlayerEntityData>();
  const auto petOf = [&](std::int64_t owner) {
    return add<PetEntityData>([=](SEntityInfo& record) {
      record.entityType = Define::number(Define::EEntityType::enPet);
      // For a pet, actorId holds the id of its owner.
      record.actorId = owner;
      record.entityName = "<阿黄>";
    });
  };
  EXPECT_FALSE(petOf(king->getData()->actorId)->getShieldable());
  EXPECT_TRUE(petOf(404)->getShieldable());
  EXPECT_THAT(petOf(404)->getName(), HasSubstr(literal("<阿黄>")));
}

/*
 * Drives the player's own entity by hand through walking, dying, joystick steering, attacking,
 * judging others and meditating. The fixture provides the scene and the world, and most tests call
 * move() with chosen frame lengths, so that distances follow from speed times time. The results
 * are read from events on the global bus, from an entity's own bus and from getters. The king
 * shares its record with the player cache, so a write on either side shows on the other. Scene
 * rules are changed by installing a new scene, which the king's later judgements then follow.
 */
#include "EntityTest.h"
#include "app/common/langReader.h"
#include "app/managers/SoundManager.h"
#include "app/modules/MainUI/SkillBtnEvents.h"
#include "app/modules/Map/EntityData/MonsterEntityData.h"
#include "app/modules/Map/EntityData/NpcEntityData.h"
#include "app/modules/Meditate/MeditateEvents.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Public/Cache/ServerTimeCache.h"
#include "config/Monsters.h"
#include "config/Skills.h"

using namespace EventType;
using namespace MapDefines;
using enum Define::PropertyIndex;
using enum Proto::Public::EMoveStatus;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class King : public EntityTest {
 protected:
  void SetUp() override {
    EntityTest::SetUp();
    // The king gets the cache's own record rather than a fresh one, and add() overwrites its
    // handle, life, speed and level. The base's SetUp has to run first, because it installs the
    // scene and the world.
    king = add<KingPlayerEntityData>({}, Cache::playerCache().shareEntityInfo());
    king->init();
  }

  void setSceneRules(int restrictionType, int fightMode) {
    // The configured row is copied before it is changed, so the table keeps its values and a later
    // call starts from them again.
    row_ = *scenesReader::getSceneConfig(HILL);
    row_.restrictionType = restrictionType;
    row_.fightMode = fightMode;
    MapConfig::setCurSceneInfo(std::make_shared<SceneInfo>(row_));
  }

  std::shared_ptr<MonsterEntityData> addMonster() {
    return add<MonsterEntityData>(
        [](SEntityInfo& record) { record.entityType = Define::number(Define::EEntityType::enMonster); });
  }

  /// The top left tile of 7 by 7 walkable ones.
  static MapPoint findOpenGround() {
    const SceneInfo& scene = *MapConfig::curSceneInfo();
    for (int tile = 0; tile < scene.getNumTileCol() * scene.getNumTileRow(); ++tile) {
      const MapPoint corner = at(tile % scene.getNumTileCol(), tile / scene.getNumTileCol());
      // Counts walkable tiles row by row within the 7 by 7 square and stops at the first blocked
      // one. For example, free = 10 stands for column 3 of row 1. Only a count of 49 means that
      // the whole square is open.
      int free = 0;
      while (free < 49 && scene.isCanMove(at(corner.x + free % 7, corner.y + free / 7))) ++free;
      if (free == 49) return corner;
    }
    throw pv::Error("no open ground");
  }

  bool showsTip(int textId) {
    // The tip needs a moment to appear. Tests that count seconds must include these 0.2.
    wait(0.2);
    return has(langReader::getString(textId));
  }

 private:
  SceneRow row_;
};

}  // namespace

TEST_F(King, ReportsCornersAndEvery900Pixels) {
  Heard reports(MAP_START_MOVE_REQ);
  Heard ends(MAP_KING_RUN_END);
  king->setSpeedLength(300);
  king->updateMoveData({.points = {at(2000, 0), at(2000, 100)}});
  EXPECT_EQ(king->getLeftMovingDistance(), 2100);
  EXPECT_EQ(king->getLeftMovingDistance(at(2000, 0)), 2000);
  king->move(2);
  EXPECT_EQ(king->getPixelPos().x, 150);  // a long frame counts as half a second
  // 80 frames of 0.1 seconds at 300 pixels a second cover up to 2400 pixels, more than the 1950
  // that are left, so the king surely arrives.
  for (int frame = 0; frame < 80; ++frame) king->move(0.1);

  std::vector<double> from;
  for (const auto& report : reports) from.push_back(report.srcPos.x);
  // A report goes out at the start, after 900 and 1800 pixels, and at the corner at 2000. The last
  // leg of 100 pixels is too short for another.
  EXPECT_THAT(from, ElementsAre(0, 900, 1800, 2000));
  EXPECT_EQ(reports.back().destPos, at(2000, 100));
  ASSERT_EQ(ends.size(), 1);
  EXPECT_TRUE(ends[0].isArrived);
}

TEST_F(King, IsHeardWalkingAlsoAfterAllSoundsWereStopped) {
  const auto startedSounds = [this] {
    return std::ranges::count_if(journal(), [](const auto& entry) {
      return entry.kind == "sound" && entry.text.ends_with("walk.ogg");
    });
  };
  const auto walkTo = [this](const MapPoint& target) {
    king->updateMoveData({.points = {target}});
    // 15 frames at 100 pixels a second allow for 150 pixels, so a walk of 100 has ended before the
    // next begins.
    for (int frame = 0; frame < 15; ++frame) king->move(0.1);
  };
  walkTo(at(100, 0));
  walkTo(at(0, 0));
  EXPECT_EQ(startedSounds(), 1) << "the second walk resumes the first one's sound";
  SoundManager::stopSounds();  // as a guide does
  walkTo(at(100, 0));
  EXPECT_EQ(startedSounds(), 2);
}

TEST_F(King, ReportsAPathThatReplacesAnotherInMidWalk) {
  Heard reports(MAP_START_MOVE_REQ);
  for (const MapPoint& target : {at(300, 0), at(10, 300)}) {
    king->updateMoveData({.points = {target}});
    king->move(0.1);
  }
  ASSERT_EQ(reports.size(), 2);
  // One frame of 0.1 seconds has taken the king 10 pixels along the first path, and the second
  // report starts from there.
  EXPECT_EQ(reports[1].srcPos, at(10, 0));
  EXPECT_EQ(reports[1].destPos, at(10, 300));
}

TEST_F(King, ReportsAStopOnlyOnTheWayAndAlive) {
  HeardNames events(MAP_KING_RUN_END, MAP_STOP_MOVE_REQ, MAP_PASS_REQ);
  king->stopMove();
  EXPECT_THAT(events.take(), IsEmpty());

  // A point that needs a pass makes the king ask for it instead of setting off. It is therefore
  // still at (0, 0) after a frame that would otherwise have moved it 10 pixels.
  king->updateMoveData({.points = {{HILL, 100, 0, /*needPass=*/true}}});
  king->move(0.1);
  king->stopMove();
  EXPECT_EQ(king->getPixelPos(), at(0, 0));
  EXPECT_THAT(events.take(), ElementsAre("MAP_PASS_REQ", "MAP_KING_RUN_END", "MAP_STOP_MOVE_REQ"));

  king->updateMoveData({.points = {at(100, 0)}});
  // Death ends the walk without a word: neither the end of the run nor a stop is announced.
  king->updateProperty(P_HP, 0);
  EXPECT_THAT(events.take(), IsEmpty());
}

TEST_F(King, DiesAndRevivesThoughTheCacheHasWrittenTheRecordFirst) {
  PlayerCache& player = Cache::playerCache();
  for (const auto& [hp, status] : {std::pair{0, ModelStatus::DIE}, {50, ModelStatus::STAY}}) {
    // The cache writes into the shared record first, so the entity finds the new life already
    // there when it is told. It must not conclude from equal values that nothing has changed.
    player.setProperty(P_HP, hp);
    player.getKingEntity()->updateProperty(P_HP, hp);
    EXPECT_EQ(king->getModelStatus(), status);
  }
  king->destroy();
  EXPECT_EQ(player.getKingEntity(), nullptr);
}

TEST_F(King, WalksByJoystickLegAfterLegUpToAnObstacle) {
  const MapPoint corner = findOpenGround();
  MapConfig::curSceneInfo()->saveOccupiedPos("rock", at(corner.x + 6, corner.y));
  king->setTilePos(corner);
  const MapPoint start = king->getPixelPos();
  // From the middle of the corner tile to the left edge of the rock's tile, six columns on, it is
  // five and a half tiles of 64 pixels, or 352.
  const double wall = start.x + 5.5 * 64;
  const auto statuses = hear(*king, MAP_CHANGE_ENTITY_STATUS);

  king->startAngleMove();
  EXPECT_EQ(jobsCleared, 1);
  king->moveByAngle(0);
  EXPECT_THAT(king->getMovingPath(), ElementsAre(at(start.x + 300, start.y)));
  // 60 frames allow for 600 pixels, though only 351 are free. The king walks a leg of 300 and then
  // a shorter one that ends a pixel before the wall.
  for (int frame = 0; frame < 60; ++frame) {
    king->move(0.1);
    king->moveByAngle(0);
  }
  EXPECT_EQ(king->getPixelPos(), at(wall - 1, start.y));
  EXPECT_EQ(statuses->size(), 2);  // it has not stood between the legs

  // The last pixel before the wall is kept free, so a gap of 5 leaves 4 pixels to walk and a gap
  // of 6 leaves 5. Only the latter is worth a leg.
  for (const auto& [gap, walks] : {std::pair{5, false}, {6, true}}) {
    king->setPixelPos(at(wall - gap, start.y));
    king->moveByAngle(0);
    EXPECT_EQ(king->remainMovingPoint(), walks) << gap;
  }

  // A turn is not taken at once: the path still leads to the wall right after the call. The new
  // leg, 300 pixels down, has replaced it 0.15 seconds later.
  king->moveByAngle(270);
  EXPECT_THAT(king->getMovingPath(), ElementsAre(at(wall - 1, start.y)));
  wait(0.15);
  EXPECT_EQ(king->getMovingPath().at(0).y, start.y - 300);
  king->stopAngleMove();
  EXPECT_FALSE(king->remainMovingPoint());
}

TEST_F(King, AttacksWithAWeaponAndCannotMoveMeanwhile) {
  EXPECT_FALSE(king->canAttack(Tips::show));
  EXPECT_TRUE(showsTip(100823));
  Cache::playerCache().setProperty(P_WEAPON, 3);
  EXPECT_TRUE(king->canAttack());

  Heard requests(MAP_FIGHT_REQ);
  HeardNames events(SKILL_BTN_START_CD, MAP_FIGHT_REQ, MAP_KING_ATTACK_START, MAP_KING_ATTACK_END);
  king->attack({.skillInfo = skillReader::getSkillConfig(35001), .fixedAngle = -45, .needReq = true});
  EXPECT_FALSE(king->getMoveable() || king->canAttack());
  wait(1);
  EXPECT_THAT(events.take(), ElementsAre("SKILL_BTN_START_CD", "MAP_FIGHT_REQ", "MAP_KING_ATTACK_START",
                                         "MAP_KING_ATTACK_END"));
  // The fixed angle of -45 is sent as its equal between 0 and 360, which is 315.
  EXPECT_EQ(requests.at(0).angle, 315);

  // A jump leaves the king free to attack but takes the steering from the player.
  king->startJump();
  EXPECT_TRUE(king->canAttack());
  EXPECT_FALSE(king->getCtrlMoveable());
}

TEST_F(King, TellsFriendsFromEnemiesByTheSceneAndItsOwnMode) {
  // The first three columns are the scene's restriction, the scene's fight mode and the king's own
  // mode. The other three describe the other player, who is compared with a king of guild 7 and
  // force 1. A scene's fight mode of 34 or 64 decides even though the king's own mode is 0.
  const struct {
    int restriction, sceneMode, ownMode, guild, force, server;
    bool isFriend;
  } cases[] = {
      {2, 0, 1, 0, 0, 0, true},    // no fights between players here
      {0, 0, 0, 0, 0, 0, true},    // peace mode
      {0, 0, 1, 7, 0, 0, false},   // against all
      {0, 0, 2, 7, 0, 0, false},   // team mode
      {0, 0, 3, 7, 0, 0, true},    // guild mode
      {0, 0, 3, 8, 0, 0, false},   // guild mode, another guild
      {0, 34, 0, 7, 2, 0, true},   // the scene protects force and guild
      {0, 34, 0, 8, 1, 0, true},   // the same force
      {0, 34, 0, 8, 2, 0, false},  // neither
      {0, 64, 0, 0, 0, 0, true},   // the scene protects the server
      {0, 64, 0, 0, 0, 5, false},  // another server
  };
  king->getData()->guildId = 7;
  king->getData()->force = 1;
  const auto other = add();
  for (const auto& row : cases) {
    setSceneRules(row.restriction, row.sceneMode);
    king->getData()->fightMode = row.ownMode;
    other->getData()->guildId = row.guild;
    other->getData()->force = row.force;
    other->getData()->serverId = row.server;
    // The distance of the row from the start of the table is printed on failure and names the case
    // by its index.
    EXPECT_EQ(king->isFriend(other.get()), row.isFriend) << &row - cases;
    EXPECT_EQ(king->isEnemy(other.get()), !row.isFriend) << &row - cases;
  }

  setSceneRules(0, 0);
  EXPECT_FALSE(king->isEnemy(other.get(), Tips::show));
  EXPECT_TRUE(showsTip(100842));
  // The king is still in peace mode from the last row, yet a player whom it may fight back counts
  // as an enemy.
  Cache::playerCache().updateCanFightBackDict({other->getEntityId()});
  EXPECT_TRUE(king->isEnemy(other.get()));
  // This NPC has never been given a record, so it has to be judged by its kind alone.
  const NpcEntityData npc;
  EXPECT_TRUE(king->isFriend(&npc));
  EXPECT_FALSE(king->isEnemy(&npc));
}

TEST_F(King, JudgesMonstersByTheirOwnersEvenIfTheyOwnEachOther) {
  const auto first = addMonster();
  const auto second = addMonster();
  // Following the owners from one monster to the next would go round for ever here. The search has
  // to end and, having met no player, leave the monster an enemy.
  first->getData()->toEntitys = {second->getEntityId()};
  second->getData()->toEntitys = {first->getEntityId()};
  EXPECT_TRUE(king->isEnemy(first.get()));
  EXPECT_FALSE(king->isFriend(first.get()));
  EXPECT_EQ(first->getMaster(), second);

  // Now the second monster lists itself and then the king. The first one is a friend through two
  // steps, past the entry that leads back to its own holder.
  second->getData()->toEntitys = {second->getEntityId(), king->getEntityId()};
  EXPECT_TRUE(king->isFriend(first.get()));

  const auto boss = addMonster();
  boss->setBossInfo(monstersReader::getMonstersConfig(401020009));
  for (const int level : {34, 35}) {
    king->getData()->level = level;
    EXPECT_EQ(king->isEnemy(boss.get()), level == 35);
  }
}

TEST_F(King, MeditatesAfterAnIdleMinuteWhereTheSceneAllowsIt) {
  Cache::serverTimeCache().startClock(1000);
  HeardNames starts(ZAZEN_START);
  wait(30);
  // Fighting refuses meditation and also starts the idle minute anew. By the check after the next
  // 58 seconds some 89 have passed since the start without a meditation. It comes within the 4
  // seconds after that.
  king->getData()->fighting = 1;
  EXPECT_FALSE(king->startZazen());
  EXPECT_TRUE(showsTip(116214));
  wait(1);
  king->getData()->fighting = 0;
  wait(58);
  EXPECT_THAT(starts.take(), IsEmpty());
  wait(4);
  EXPECT_EQ(starts.take().size(), 1);

  Heard changes(ZAZEN_STATUS_CHANGE);
  king->setSpeedAngle(90);  // away from the viewer
  // The new status comes first and the old one second, so this pair begins a shared meditation and
  // the next one ends it.
  king->appendThing(MoveableEntityData::StatusChange{EMoveStatusDoubleZazen, EMoveStatusNormal});
  EXPECT_EQ(king->getModelStatus(), ModelStatus::REST);
  king->appendThing(MoveableEntityData::StatusChange{EMoveStatusNormal, EMoveStatusDoubleZazen});
  ASSERT_EQ(changes.size(), 2);
  EXPECT_TRUE(changes[0].isDouble && !changes[0].isEnd && changes[1].isEnd);

  king->destroy();
  // This restriction forbids meditation in the scene. The new king idles for more than a minute,
  // but neither the timer nor a direct call starts anything.
  setSceneRules(1024, 0);
  king = add<KingPlayerEntityData>();
  king->init();
  wait(62);
  EXPECT_FALSE(king->startZazen());
  EXPECT_THAT(starts.take(), IsEmpty());
}

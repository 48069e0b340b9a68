/*
 * Checks the arithmetic and the small data types behind movement without starting the app or
 * loading a map. Angles become faces, paths are merged and consumed, jumps are parsed, and routes,
 * ranges and entity keys are computed from literal values. Most cases build their objects on the
 * spot, so the tests share no state and can run in any order. Where an entity is needed, a stub
 * with a fixed tile stands in for it.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/gamebase/map/AIData.h"
#include "app/gamebase/map/EntityUtil.h"
#include "app/gamebase/map/JumpData.h"
#include "app/gamebase/map/MapLinkGraph.h"
#include "app/gamebase/map/MapUtil.h"
#include "app/gamebase/map/MoveData.h"
#include "app/gamebase/map/Speed.h"

using namespace MapDefines;
using namespace MapDefines::ModelUtil;
using enum ModelFaces;
using Define::EEntityType;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// An entity that stays on tile (10, 10) of map 1. Tests change its key, type or boss type directly
// to reach the branch they want.
struct Standing : MapEntity {
  EntityKey key = "n_1";
  EEntityType type = EEntityType::enNpc;
  int bossType = 0;

  EntityKey getUniqueKey() const override { return key; }
  EEntityType getEntityType() const override { return type; }
  MapPoint getTilePos() const override { return {1, 10, 10}; }
  std::optional<int> getMonsterType() const override { return bossType; }
};

}  // namespace

// The columns round differently. The whole angle is cut off, so 22.9 gives 22. Sixteen sectors go
// to the nearest multiple of 22.5: 260 / 22.5 is about 11.6, hence 12 * 22.5 = 270, and 349 wraps
// round to 0. With four faces, right reaches from 315 to just below 45. 360 stays as it is, but
// 720 becomes 0.
TEST(Facings, AnAngleGivesItsSector) {
  const struct {
    double angle;
    int whole;
    ModelFaces of8, of4;
    double of16;
  } cases[] = {
      {11, 11, FACE_R, FACE_R, 0},      {12, 12, FACE_R, FACE_R, 22.5},   {22.9, 22, FACE_R, FACE_R, 22.5},
      {23, 23, FACE_BR, FACE_R, 22.5},  {44, 44, FACE_BR, FACE_R, 45},    {45, 45, FACE_BR, FACE_B, 45},
      {-100, 260, FACE_F, FACE_F, 270}, {315, 315, FACE_FR, FACE_R, 315}, {348, 348, FACE_R, FACE_R, 337.5},
      {349, 349, FACE_R, FACE_R, 0},    {360, 360, FACE_R, FACE_R, 0},    {720, 0, FACE_R, FACE_R, 0},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.angle);
    EXPECT_EQ(formatAngle(c.angle), c.whole);
    EXPECT_EQ(getFaceByAngle(c.angle, FaceCount::eight), c.of8);
    EXPECT_EQ(getFaceByAngle(c.angle, FaceCount::four), c.of4);
    EXPECT_EQ(getFormatedAngle16(c.angle), c.of16);
  }
  // The angle of each of the eight faces must lead back to the same face.
  for (int value = 0; value < 8; ++value) {
    const auto face = static_cast<ModelFaces>(value);
    EXPECT_EQ(getFaceByAngle(getAngleByFace(face), FaceCount::eight), face);
  }
  // An angle exactly on a main direction has no pair of neighbours. 30 lies between right at 0 and
  // front-facing B at 90, and 320 between right and F.
  EXPECT_FALSE(getNearFacesByAngle(90));
  EXPECT_EQ(getNearFacesByAngle(30), (std::array{FACE_R, FACE_B}));
  EXPECT_EQ(getNearFacesByAngle(320), (std::array{FACE_R, FACE_F}));
  EXPECT_EQ(getHasIdAction(ModelStatus::RUN, FACE_L, 514001), "514001_move_l");
  EXPECT_EQ(getRoleAction("move", 45), "move_br");
}

TEST(Facings, AStateThatTheViewCannotShowBecomesStanding) {
  using enum ModelStatus;
  // Standing is the fallback, and the fighting faces fall back on their own kind of standing. The
  // choice depends on status and face together: ATTACK needs a fighting face, while ATTACK_2 is
  // shown with FACE_L too.
  const struct {
    ModelStatus status;
    ModelFaces face;
    ModelStatus shown;
  } cases[] = {{REST, FACE_FL, REST},       {REST, FACE_L, STAY},           {REST, FACE_FIGHT_F, FIGHT_STAY},
               {ATTACK, FACE_R, STAY},      {ATTACK, FACE_FIGHT_F, ATTACK}, {RUN, FACE_FIGHT_B, FIGHT_STAY},
               {ATTACK_2, FACE_L, ATTACK_2}};
  for (const auto& c : cases) EXPECT_EQ(getAdjustedStatus(c.status, c.face), c.shown);
}

TEST(Movement, SpeedFollowsLengthScaleAndAngle) {
  Speed speed;
  speed.setScale(2);
  speed.setLength(100);
  EXPECT_EQ(speed.getSpeedX(), 200);
  // Setting the angle must recompute both parts from the length and scale set before. Straight
  // down gives y = -100 * 2; the x part is only near zero because of floating-point rounding.
  speed.setAngle(MapUtil::getAngleBy2Pos(pv::Point{0, 0}, pv::Point{0, -5}));
  EXPECT_NEAR(speed.getSpeedX(), 0, 1e-9);
  EXPECT_DOUBLE_EQ(speed.getSpeedY(), -200);
}

TEST(Movement, PathsMergeAndACallbackMayReplaceItsOwnPath) {
  const MapPoint p{1, 1, 0}, q{1, 2, 0}, r{1, 3, 0};
  MoveData path;
  path.setMoveInfo({.points = {r}});
  // UNSHIFT puts the points in front one at a time, which turns them round: {p, q} before r
  // becomes q, p, r. APPEND then adds p at the end without removing the earlier p.
  path.setMoveInfo({.points = {p, q}, .mergeType = PointMergeTypes::UNSHIFT});
  path.setMoveInfo({.points = {p}, .mergeType = PointMergeTypes::APPEND});
  EXPECT_THAT(path.getMovingPath(), ElementsAre(q, p, r, p));

  std::vector<bool> arrivals;
  // On arriving at q the callback replaces the path, and with it the stored callback, yet still
  // uses its captures afterwards. The running function must therefore outlive the replacement. The
  // new path has no callback, so r adds no third entry.
  path.setMoveInfo({.points = {p, q}, .onArrivePoint = [&](bool isLast) {
                      if (isLast) path.setMoveInfo({.points = {r}});
                      arrivals.push_back(isLast);
                    }});
  while (path.removeHeadPoint()) path.runArrivePoint();
  EXPECT_THAT(arrivals, ElementsAre(false, true));
}

TEST(Movement, AMalformedJumpIsNoJump) {
  JumpData jump;
  // A valid jump is parsed before each bad text, so a failure has to wipe the old result. From
  // (10, 20) to (13, 24) is 3 and 4, hence 5; -1 means no jump. Extra parts and nan are refused as
  // well.
  for (const std::string text : {"", "10,20", "10,20#30", "10,20#a,b", "1,2#3,4#5", "1,2#nan,4"}) {
    ASSERT_TRUE(jump.parser("10,20#13,24"));
    EXPECT_EQ(jump.getDistance(), 5);
    EXPECT_FALSE(jump.parser(text)) << text;
    EXPECT_EQ(jump.getDistance(), -1);
  }
}

TEST(Movement, TheRouteOverTheFewestMapsIsFound) {
  MapLinkGraph graph;
  // Links go one way. Map 9 is only ever a target, so it is known but leads nowhere.
  for (const auto& [from, to] : {std::pair{1, 2}, {2, 3}, {3, 9}, {1, 5}, {5, 9}, {2, 1}})
    graph.initLink(from, to);
  // Two links by way of 5 beat three by way of 2 and 3. A known map reaches itself with a path of
  // one entry, while the unknown 7 gets an empty path even to itself.
  EXPECT_THAT(graph.findPath(1, 9), ElementsAre(1, 5, 9));
  EXPECT_THAT(graph.findPath(9, 9), ElementsAre(9));
  EXPECT_THAT(graph.findPath(9, 1), IsEmpty());
  EXPECT_THAT(graph.findPath(7, 7), IsEmpty());
}

TEST(Movement, RangesAreSquaresOnOneMap) {
  const MapPoint target{1, 10, 10};
  // A diagonal neighbour is in range, as each axis is measured by itself; two tiles along one axis
  // are too far.
  EXPECT_TRUE(MapUtil::isAInCollectRange({1, 9, 11}, target));
  EXPECT_FALSE(MapUtil::isAInCollectRange({1, 8, 10}, target));
  EXPECT_FALSE(MapUtil::isAInTeleportRange({2, 10, 10}, target));
  EXPECT_FALSE(MapUtil::isAInNpcRange({1, 9, 10}, target));
  // The place lies on the x axis before the target: 10 - 3 = 7. A distance of 25 is cut to 24,
  // giving 10 - 24 = -14. With an offset angle of 200 the target itself comes back.
  EXPECT_EQ(MapUtil::getNearUntilCanWorkPos({.dstGridPos = target, .distance = 3}), (MapPoint{1, 7, 10}));
  EXPECT_EQ(MapUtil::getNearUntilCanWorkPos({.dstGridPos = target, .distance = 25}), (MapPoint{1, -14, 10}));
  EXPECT_EQ(MapUtil::getNearUntilCanWorkPos({.dstGridPos = target, .distance = 3, .offsetAngle = 200}),
            target);
  // Fractions are cut towards zero, so -2.5 prints as -2 and not -3.
  EXPECT_EQ((MapPoint{1, 7.9, -2.5}).text(), "[MapPoint (1, 7, -2)]");
}

TEST(Jobs, KnowTheirTileAndWhetherTheyAreTheSameErrand) {
  const auto npc = std::make_shared<Standing>();
  const auto other = std::make_shared<Standing>();
  other->key = 500;
  const AIData talk({.type = AITypes::TALK_TO_NPC, .data = npc});
  const AIData talkAgain({.type = AITypes::TALK_TO_NPC, .data = npc});
  const AIData talkToOther({.type = AITypes::TALK_TO_NPC, .data = other});
  const AIData ride({.type = AITypes::DOUBLE_MOUNT, .data = npc});
  // Two jobs of one type for the same NPC are the same errand; another key makes a different one.
  // A DOUBLE_MOUNT job doesn't even equal itself.
  EXPECT_TRUE(talk.isEqual(&talkAgain));
  EXPECT_FALSE(talk.isEqual(&talkToOther));
  EXPECT_FALSE(ride.isEqual(&ride));

  // The place beside a partner is derived from the partner's tile: (10, 10) gives (11, 11), or
  // (11, 9) on the beach. Sharing that tile with a plain walk doesn't make them equal, since the
  // types differ.
  const AIData sit({.type = AITypes::ZAZEN, .data = AIData::Partner{npc}});
  const AIData onBeach({.type = AITypes::ZAZEN, .data = AIData::Partner{npc}, .isInBeach = true});
  const AIData walk({.data = MapPoint{1, 11, 11}});
  EXPECT_EQ(sit.getPoint(), walk.getPoint());
  EXPECT_FALSE(sit.isEqual(&walk));
  EXPECT_EQ(onBeach.getPoint(), (MapPoint{1, 11, 9}));

  EXPECT_TRUE(AIData({.type = AITypes::ATTACK, .data = npc}).getIsAutoRun());
  EXPECT_FALSE(AIData({.type = AITypes::ATTACK, .data = npc, .isAutoRun = false}).getIsAutoRun());
  // COLLECT without data is refused on construction.
  EXPECT_THROW(AIData({.type = AITypes::COLLECT}), pv::Error);
}

TEST(EntityKeys, RelatePetsClonesAndOwners) {
  using namespace EntityUtil;
  const Proto::Public::SEntityId player{.type = 0, .typeEx = 3, .typeEx2 = 1, .id = 7};
  const Proto::Public::SEntityId pet{.type = 4, .typeEx = 3, .typeEx2 = 1, .id = 7};
  // A key joins id, type, typeEx and typeEx2. Pet and owner differ in type alone, 4 against 0, so
  // one key follows from the other. An id of the wrong type gives an empty key.
  EXPECT_EQ(getPetKeyByPlayerEntityId(player), "e_7_4_3_1");
  EXPECT_EQ(getPlayerKeyByPetEntityId(pet), "e_7_0_3_1");
  EXPECT_EQ(getPetKeyByPlayerEntityId(pet), "");
  EXPECT_TRUE(isPetABelongToB(pet, player));
  EXPECT_FALSE(isPetABelongToB(player, pet));

  const Proto::BroadCast::SEntityInfo owner{.actorId = 7};
  // Both signs are needed: the link to the owner stays in place, but with actorId 8 instead of -1
  // it no longer counts as a clone.
  Proto::BroadCast::SEntityInfo clone{.actorId = -1, .toEntitys2 = {getEntityId(owner)}};
  EXPECT_TRUE(isAClonedFromB(clone, owner));
  clone.actorId = 8;
  EXPECT_FALSE(isAClonedFromB(clone, owner));

  Standing ore;
  // Boss type 10 counts only on a monster, and it marks a boss to collect, not one to fight.
  ore.bossType = 10;
  EXPECT_FALSE(isCollectBoss(ore));
  ore.type = EEntityType::enMonster;
  EXPECT_TRUE(isCollectBoss(ore));
  EXPECT_FALSE(isFightBoss(ore));
}

/*
 * Taps the buttons of the debug panel by their labels and checks what they do to the cache, the
 * player and the records dispatched under server commands. A Pushed object gathers the records of
 * one command, so it has to be created before the tap that causes them. Most tests start on the
 * stage with the panel enabled, while the screen test starts the game itself, once with the panel
 * and once without.
 */
#include "StageTest.h"
#include "app/modules/Map/EntityData/StaticEntityData.h"
#include "schema/remote/command.h"
#include "schema/remote/gamemsg.h"
#include "schema/remote/gamemsgex.h"

using namespace Proto::BroadCast;
using namespace Proto::Command;
using enum ECmdBroadCast;
using enum Proto::Public::EEntityAttribute;

namespace {

/// The records that are dispatched under one command.
template <class Record>
struct Pushed : std::vector<Record>, Listener {
  // The parameter is auto because the commands come from several enums.
  explicit Pushed(auto command) { listen(command, &Pushed::keep); }
  using std::vector<Record>::end;
  // The base depends on the template argument, so push_back is found only through this.
  void keep(const Record& record) { this->push_back(record); }
};

struct MapUITest : StageTest {
  // The constructor runs before SetUp, so the setting is in place before the game starts.
  MapUITest() { given.HIDE_TEST = false; }
};
using MapUIScreens = GameTest;

TEST_F(MapUIScreens, OpensByItsSwitchAndIsAbsentFromARelease) {
  given.HIDE_TEST = false;
  enterGame();
  EXPECT_FALSE(has("+玩家"));
  EXPECT_EQ(find("map_debug_switch")->getContentSize(), (pv::Size{16, 16}));
  tap("map_debug_switch");
  EXPECT_EQ(find("加Buff")->getContentSize(), (pv::Size{80, 40}));
  shoot("map/debugPanel");
  tap("map_debug_switch");
  EXPECT_FALSE(has("+玩家"));

  given.HIDE_TEST = true;
  // The changed setting is taken up by a fresh start.
  start();
  enterGame();
  EXPECT_FALSE(has("map_debug"));
}

TEST_F(MapUITest, MakesUpEntitiesNearThePlayer) {
  Pushed<SEntityInfo> infos(ECmdBroadcastEntityInfo);
  for (const char* label : {"+怪物", "+怪物", "+玩家", "+宠物"}) tap(label);
  // Each monster tap makes ten, so 10 + 10 + 1 + 1 = 22. Handles run on across the two taps, from
  // 500000 to 500019.
  ASSERT_EQ(infos.size(), 22u);
  for (int i = 0; i < 20; ++i) EXPECT_EQ(infos[i].handle, 500000 + i);
  EXPECT_EQ(infos[20].handle, 100000);
  EXPECT_EQ(infos[21].handle, 900000);
  for (const SEntityInfo& info : infos) {
    EXPECT_LE(std::abs(info.posx - king().getTilePos().x), 5);
    EXPECT_LE(std::abs(info.posy - king().getTilePos().y), 5);
  }
}

TEST_F(MapUITest, RemovesBagsItselfAndListsTheOtherWalkers) {
  Pushed<SEntityLeftArray> left(ECmdBroadcastEntityLeftInfos);
  addPlayer(7);
  add(8, EEntityType::enNpc, ELDER);
  cache().addEntity({.handle = 9, .pos = beside(0, 100)}, EEntityType::enDropBag);
  tap("删所有");
  // Only the other player is listed. The bag leaves the cache directly and the elder stays.
  ASSERT_EQ(left.at(0).entityLeftSeq.size(), 1u);
  EXPECT_EQ(left[0].entityLeftSeq[0].entityId.id, 7);
  EXPECT_TRUE(cache().getEntityDataByUniqueKey(8));
  EXPECT_FALSE(cache().getEntityDataByUniqueKey(9));
}

TEST_F(MapUITest, ActsOnThePlayer) {
  Pushed<SEntityInfo> own(ECmdBroadcaseEntityInfoToMySelf);
  Pushed<Proto::Game::SDropItemToClient> drops(EPublicCommand::ECmdDropItemToClient);
  Pushed<Proto::Game::SBufferMsg> buffs(EGateCommand::ECmdGateBuffer);
  for (const char* label : {"推主角", "测掉落", "加Buff", "清Buff", "切冥想"}) tap(label);
  // Access with at() makes a button that sent nothing fail by exception instead of reading past
  // the end.
  EXPECT_EQ(own.at(0).weapons.at(static_cast<int>(EAttributeWeapon)), 610001);
  EXPECT_EQ(drops.at(0).mapId, HILL);
  EXPECT_NE(buffs.at(0).updateType, buffs.at(1).updateType);
  EXPECT_EQ(king().getMoveStatus(), Proto::Public::EMoveStatus::EMoveStatusZazen);
  tap("切冥想");
  EXPECT_EQ(king().getMoveStatus(), Proto::Public::EMoveStatus::EMoveStatusNormal);
}

TEST_F(MapUITest, TheSelectedEntityComesAndAttacksButNeverKills) {
  Pushed<SEntityMoveInfo> moves(ECmdBroadcastEntityMoveInfo);
  Pushed<SBeginFight> begun(ECmdBroadcastEntityBeginFight);
  Pushed<SDoFights> results(ECmdBroadcastEntityDoFight);
  tap("移选中");
  tap("攻击我");
  EXPECT_TRUE(moves.empty() && begun.empty());

  cache().selectedEntityData = addPlayer(7);
  tap("移选中");
  EXPECT_EQ(moves.at(0).points.at(0).x, king().getPixelPos().x);
  king().getData()->maxHp = 1;
  // With hp already at 1 or 0, every blow that lands must still report 1 as its last value.
  for (const int hp : {1, 0}) {
    king().getData()->hp = hp;
    tap("攻击我");
    // The start of the attack is sent at once and its results follow within 0.7 s, so they lag by
    // one here.
    EXPECT_EQ(results.size() + 1, begun.size());
    run(0.7);
    ASSERT_EQ(results.size(), begun.size());
    EXPECT_EQ(results.back().doFights.size(), 6u);
    for (const SDoFight& fight : results.back().doFights) {
      EXPECT_EQ(fight.attackId, begun.back().attackId);
      // A dodge carries a single property update, so its value is not compared.
      const bool isDodge = fight.propertyUpdates.size() == 1;
      EXPECT_TRUE(isDodge || fight.propertyUpdates.back().value == 1);
    }
  }
  EXPECT_EQ(begun.back().attackId, 1000002);
}

}  // namespace

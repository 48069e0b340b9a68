/*
 * Compares the player cache with what the server holds for the role: the entity record, the
 * property list, the balances and the level. Such a test enters the game, changes the role on the
 * server's side, lets the messages arrive with settle() and then reads the cache and the events it
 * has heard. Other tests replace the record or the fight attributes directly and look at what
 * FakeKing was told in the map's stead. Listeners are created just before the change in question,
 * so that events of the entry are not counted.
 */
#include "FakeKing.h"
#include "GameTest.h"
#include "Heard.h"
#include "app/gamebase/pvui/public/MoneyText.h"
#include "app/gamebase/pvui/public/PowerInfo.h"
#include "app/managers/LayerManager.h"
#include "app/modules/GameGuide/GuideEvents.h"
#include "app/modules/Player/PlayerCache.h"
#include "schema/remote/command.h"
#include "schema/remote/gamemsgex.h"

using namespace EventType;
using namespace standin;
using Cache::playerCache;
using Proto::BroadCast::SEntityInfo;
using testing::ElementsAre;
using testing::IsEmpty;
using enum Define::PropertyIndex;
using enum Proto::Public::EPriceUnit;
using PlayerState = GameTest;

TEST_F(PlayerState, TheEntryFillsTheRecordThatTheMapHolds) {
  // The two attacks differ because the list has only one slot for both: the stronger one, 70, is
  // expected there.
  setProperties(
      role(), {{P_STRENGTH, 11}, {P_IN_ATTACK, 40}, {P_OUT_ATTACK, 70}, {P_DEFCRIT_VALUE, 9}, {P_WEAPON, 2}});
  start();
  // A single property that comes before the entry does not start the list; it stays empty until
  // the role has entered.
  playerCache().setProperty(P_HP, 100);
  EXPECT_THAT(playerCache().getPropertList(), IsEmpty());
  enterGame();

  const PropertList& list = playerCache().getPropertList();
  EXPECT_EQ(list.size(), 26u);
  EXPECT_EQ(list.at(PropertSlot::strength), role().actor.strength);
  EXPECT_EQ(list.at(PropertSlot::attack), 70);
  EXPECT_EQ(list.at(PropertSlot::defCritValue), 9);
  EXPECT_EQ(playerCache().getPlayerModuleList().at(P_WEAPON), 2);
  EXPECT_EQ(playerCache().getPlayerId(), role().id());

  // Others hold this pointer, so a second entry of the same role has to write into the same
  // record. The position set by hand is overwritten with the server's.
  const auto record = playerCache().shareEntityInfo();
  playerCache().setEntityPosition(5, 6);
  // Created after the first entry, so the one check counted below belongs to the second.
  Heard checks(GAME_GUIDE_CHECK);
  enterGame();
  EXPECT_EQ(playerCache().shareEntityInfo(), record);
  EXPECT_EQ(record->x, role().place.x);
  const auto isOfLevel = [](const auto& check) {
    return check.type == Define::GAME_GUIDE_TRIGGER_TYPE::LEVEL;
  };
  ASSERT_EQ(std::ranges::count_if(checks, isOfLevel), 1);
  EXPECT_EQ(std::ranges::find_if(checks, isOfLevel)->id, 1);
}

TEST_F(PlayerState, AnotherRoleGetsANewRecordAndNoneOfTheBalances) {
  enterGame(demoRole());
  // Holding the pointer keeps the old record alive, which shows at the end that the new role has
  // not been written into it: its level is still 40.
  const auto record = playerCache().shareEntityInfo();
  // These values are set in the cache alone. They belong to the first role and must be gone once
  // another one enters.
  playerCache().setMoney(EPriceUnitCredit, 30);
  playerCache().updateCanFightBackDict({{.id = 7}});
  EXPECT_TRUE(playerCache().isEntityInCanFightBackDict({.id = 7}));
  playerCache().setCurChannel(Define::EChannelId::ciChannelGuild);
  playerCache().setIsSetFirst();

  enterGame(newRole("新人"));
  EXPECT_NE(playerCache().shareEntityInfo(), record);
  EXPECT_EQ(record->level, 40);
  EXPECT_EQ(playerCache().getMoneyByUnit(EPriceUnitCredit), 0);
  EXPECT_EQ(playerCache().getMoney().diamond, 0);
  EXPECT_FALSE(playerCache().isEntityInCanFightBackDict({.id = 7}));
  EXPECT_EQ(playerCache().getAchieveData().at(1001).state, AchieveInfo::State::unmet);
  EXPECT_EQ(playerCache().getCurChannel(), Define::EChannelId::ciChannelAll);
  // After the call of setIsSetFirst() above, this no longer has an effect, even for another role.
  playerCache().setIsFirstLogin(true);
  EXPECT_FALSE(playerCache().getIsFirstLogin());
}

TEST_F(PlayerState, WidgetsFollowTheServersBalancesAndFightValue) {
  give(role(), {coins(300), ingots(20), boundIngots(7)});
  enterGame();
  const auto show = [](const auto& node) {
    LayerManager::add2TopLayer(node);
    return node;
  };
  const auto coinPlate = show(UIPublic::newDiamondNode({.type = EPriceUnitGoldBind}));
  const auto ingotPlate = show(UIPublic::newDiamondNode({.type = EPriceUnitDiamond}));
  const auto boundPlate = show(UIPublic::newDiamondNode({.type = EPriceUnitDiamondBind}));
  const auto power = show(UIPublic::newPowerInfo({}));
  const auto balances = [&] {
    return std::vector{coinPlate->getValue(), ingotPlate->getValue(), boundPlate->getValue()};
  };
  EXPECT_THAT(balances(), ElementsAre(300, 20, 7));

  Heard spent(MONEY_GOLD_BIND_UPDATED);
  // Coins go from 300 to 180 and bound ingots from 7 to 0. The ingots grow to 4,000,000,020,
  // beyond 32 bits, so the plates must not cut them.
  trade(role(), {.take = {coins(120), boundIngots(7)}, .give = {ingots(4'000'000'000)}});
  setProperty(role(), P_FIGHT_VALUE, 555);
  settle();
  EXPECT_THAT(balances(), ElementsAre(180, 4'000'000'020, 0));
  // Three balances change but only one event is heard, since each kind has its own. The change is
  // signed, negative for what was spent.
  ASSERT_EQ(spent.size(), 1u);
  EXPECT_EQ(spent[0].change, -120);
  EXPECT_EQ(power->number()->getText(), "555");
}

TEST_F(PlayerState, PropertyChangesReachTheRecordAndTheList) {
  enterGame();
  Heard natures(ACTOR_NATURE);
  Heard looks(PLAYER_EQUIP_UPDATED);
  // The experience comes in two halves: P_EXP is the upper and P_EXP_EX the lower 32 bits, read as
  // unsigned. So 1 and -1 make 0x1'ffff'ffff.
  setProperties(role(), {{P_OUT_ATTACK, 32},
                         {P_IN_ATTACK, 31},
                         {P_STRENGTH, 99},
                         {P_HAIR, 3},
                         {P_EYES, 0},
                         {P_EXP, 1},
                         {P_EXP_EX, -1},
                         {P_MAXHP, INT64_MAX},
                         {P_COIN, -5},
                         {Define::PropertyIndex{4321}, 1}});
  settle();
  // Each of the ten entries raises the event, also the number 4321 that the cache has no use for.
  EXPECT_EQ(natures.size(), 10u);
  EXPECT_EQ(playerCache().getPlayerInAttack(), 31);
  EXPECT_EQ(playerCache().getPropertList().at(PropertSlot::attack), 32)
      << "our server tells the stronger one last";
  EXPECT_NE(playerCache().getPropertList().at(PropertSlot::strength), 99);
  EXPECT_EQ(playerCache().getPlayerExp(), 0x1'ffff'ffff);
  // Values out of range are brought to the nearest limit: the life to INT32_MAX, the coins from -5
  // to 0.
  EXPECT_EQ(playerCache().getMaxHp(), INT32_MAX);
  EXPECT_EQ(playerCache().getPlayerCoin(), 0);
  EXPECT_EQ(playerCache().getPlayerHear(), 3);
  ASSERT_EQ(looks.size(), 1u) << "the eyes stayed as they were";
  EXPECT_EQ(looks[0].attr, EntityProperty(P_HAIR));

  // Sent by hand, as the server's own order would end with the stronger attack. The weaker one
  // alone now replaces 32 in the shared slot.
  server().push(
      Protos::ServerActorPropertyChange{{{.propId = Define::number(P_IN_ATTACK), .propValue = 31}}});
  settle();
  EXPECT_EQ(playerCache().getPropertList().at(PropertSlot::attack), 31) << "what came last";
}

TEST_F(PlayerState, ANewLevelIsAnnouncedOnce) {
  enterGame();
  Heard levels(PLAYER_LEVEL_UPDATED);
  raiseToLevel(role(), 3);
  // The server repeats the level the role already has. That must not raise a second event; the one
  // heard names the new level 3 and the former level 1.
  setProperty(role(), P_LEVEL, 3);
  settle();
  EXPECT_THAT(levels, ElementsAre(testing::FieldsAre(3, 1)));
}

TEST_F(PlayerState, TheWorldLevelBonusStartsAtLevel45) {
  raiseToLevel(role(), 44);
  enterGame();
  role().push(Proto::Command::EGateCommand::ECmdGateWorldLevel, Proto::Game::SIntType{.value = 55});
  wait();
  EXPECT_EQ(playerCache().getWorldLevelExpAddition(), 0);
  // The world level is not sent again: the bonus has to follow from the 55 kept earlier as soon as
  // the role's own level changes.
  raiseToLevel(role(), 45);
  settle();
  EXPECT_EQ(playerCache().getWorldLevelExpAddition(), 40);
}

TEST_F(PlayerState, AReplacedRecordIsHandedToTheMapAndTellsOfRevivalAndFightMode) {
  start();
  const auto king = FakeKing::install();
  HeardNames events(MAP_KING_REVIVAL_SUCCESS, PLAYER_FIGHT_MODE_UPDATED);
  const auto replace = [](SEntityInfo record) {
    playerCache().setEntityInfo(std::make_shared<SEntityInfo>(std::move(record)));
  };
  replace({.entityName = "甲", .hp = 50});
  EXPECT_THAT(events.take(), ElementsAre("MAP_KING_REVIVAL_SUCCESS"));
  // Going from 50 to 60 health is no revival, so only the new fight mode is told.
  replace({.entityName = "乙", .hp = 60, .fightMode = 2});
  EXPECT_THAT(events.take(), ElementsAre("PLAYER_FIGHT_MODE_UPDATED"));
  // The exception must come before anything is replaced: the name is still that of the second
  // record, and the map has not been handed a third.
  EXPECT_THROW(playerCache().setEntityInfo(nullptr), pv::Error);
  EXPECT_EQ(playerCache().getRoleName(), "乙");
  EXPECT_THAT(king->take(), ElementsAre("record 甲", "record 乙"));
}

TEST_F(PlayerState, OnlyTrackedFightAttributesThatChangeFloat) {
  start();
  playerCache().setFightAttribute({.maxLife = 100, .hit = 5}, true);  // without a map
  const auto king = FakeKing::install();
  // Each value is compared with the stored one: life goes from 100 to 80 and floats as -20, while
  // the unchanged hit says nothing. The speed also goes to the map as property 11. The magic
  // attack is not tracked, so it neither floats nor is stored.
  playerCache().setFightAttribute({.maxLife = 80, .hit = 5, .speed = 9, .hurtRelief = 2, .magicAttack = 7},
                                  true);
  EXPECT_THAT(king->take(), ElementsAre("气血上限 -20", "移动速度 9", "property 11 = 9", "伤害减免 2%"));
  EXPECT_EQ(playerCache().getFightAttribute().magicAttack, 0);
  // With false nothing floats, yet the map still has to learn the new speed.
  playerCache().setFightAttribute({}, false);
  EXPECT_THAT(king->take(), ElementsAre("property 11 = 0"));
}

TEST_F(PlayerState, WithoutALoginThereIsAnOfflineCharacter) {
  // Has to be set before start(), which already makes the character.
  given.IGONRE_LOGIN = true;
  start();
  EXPECT_EQ(playerCache().getRoleName(), "王中王");
  EXPECT_EQ(playerCache().getEntityInfo().handle, 100011111111);
}

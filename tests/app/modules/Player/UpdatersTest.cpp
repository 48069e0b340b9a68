/*
 * Checks what a change of the player's attributes and balances sets off. One test calls
 * KingAttributeUpdater directly against a FakeKing that notes each call; the others push gate
 * messages and read the cache, the events and the tips on screen. Calls and events are drained
 * with take() after each step, so a comparison covers one update, while the cached values carry
 * over from step to step within a test.
 */
#include "FakeKing.h"
#include "GameTest.h"
#include "Heard.h"
#include "app/modules/Activity/ActivityCache.h"
#include "app/modules/Player/Cache/KingAttributeUpdater.h"
#include "app/modules/Player/Cache/MoneyUpdater.h"
#include "schema/remote/command.h"
#include "schema/remote/gamedef.h"

using namespace EventType;
using Cache::playerCache;
using Proto::Command::EGateCommand;
using Proto::Public::SAttributeUpdate;
using Proto::Public::SSeqAttributeUpdate;
using testing::ElementsAre;
using testing::IsEmpty;
using Texts = std::vector<std::string>;
using enum Define::PropertyIndex;
using enum Proto::Public::EEntityAttribute;
using enum Proto::Public::EPriceUnit;

namespace {

class Updaters : public GameTest {
 protected:
  // Puts all updates into one gate message and lets 0.1 s pass, so that the caller can check the
  // results right away.
  void push(const std::vector<SAttributeUpdate>& updates, int code = 0) {
    role().push(EGateCommand::ECmdGateRoleUpdate, SSeqAttributeUpdate{.code = code, .updates = updates});
    wait(0.1);
  }
};

}  // namespace

TEST_F(Updaters, EachAttributeHasItsEffectsAndEvents) {
  enterGame();
  const auto king = FakeKing::install();
  // Just these events are noted, in the order they arrive. One that is missing here would go
  // unnoticed in the cases below.
  HeardNames events(MAP_KING_REVIVAL_SUCCESS, MAP_UPDATE_TAP_POINT_SIGN, PLAYER_LIFE_UPDATED,
                    PLAYER_COMBAT_UPDATED, PLAYER_LEVEL_UPDATED, GAME_GUIDE_CHECK, PLAYER_EQUIP_UPDATED,
                    PLAYER_NAME_UPDATE, PLAYER_TITLE_UPDATED, PLAYER_EXP_ADD_UPDATED,
                    PLAYER_KILL_VALUE_UPDATED);
  // The rows share one cache, so their order matters. Combat power rises from 120 to 150 in one
  // row; the next sends 150 again and must report no rise, though the attribute is still set and
  // the event still sent. Likewise level 2 plays its effect the first time and not the second.
  const struct {
    KingAttributeUpdater::Update update;
    Texts calls, events;
  } cases[] = {
      {{P_HP, 0}, {"clear jobs", "property 7 = 0"}, {"MAP_UPDATE_TAP_POINT_SIGN", "PLAYER_LIFE_UPDATED"}},
      {{P_MAXHP, 900}, {"property 9 = 900"}, {"PLAYER_LIFE_UPDATED"}},
      {{EAttributeCode, 0}, {}, {}},  // has the number of P_HP
      {{EAttributeName, 0, "听雨"}, {"property 999 = 听雨"}, {"PLAYER_NAME_UPDATE"}},
      {{EAttributeCombatCapabilities, 150},
       {"power 120 to 150", "attribute 1014 = 150"},
       {"PLAYER_COMBAT_UPDATED"}},
      {{EAttributeCombatCapabilities, 150}, {"attribute 1014 = 150"}, {"PLAYER_COMBAT_UPDATED"}},
      {{EAttributeLevel, 2}, {"level up"}, {"GAME_GUIDE_CHECK", "PLAYER_LEVEL_UPDATED"}},
      {{EAttributeLevel, 2}, {}, {"GAME_GUIDE_CHECK", "PLAYER_LEVEL_UPDATED"}},
      {{EAttributeExperienceAdd, 30, "e_7"}, {"exp 30 at e_7"}, {"PLAYER_EXP_ADD_UPDATED"}},
      {{EAttributeSpeed, 300}, {"property 11 = 300"}, {}},
      {{EAttributeWing, 4}, {"attribute 66 = 4"}, {"PLAYER_EQUIP_UPDATED"}},
      {{EAttributeTitleMain, 0, "2"}, {"attribute 60 = 0"}, {"PLAYER_TITLE_UPDATED"}},
      {{EAttributePkValue, 8}, {"attribute 1017 = 8"}, {"PLAYER_KILL_VALUE_UPDATED"}},
  };
  for (const auto& expected : cases) {
    KingAttributeUpdater::handle(expected.update, "");
    EXPECT_EQ(king->take(), expected.calls);
    EXPECT_EQ(events.take(), expected.events);
  }

  // With 0 in the cache, the 25 that follow are a revival, which is announced before the change of
  // life. Since he meditates, a text with the 25 comes before the property is set.
  playerCache().setProperty(P_HP, 0);
  king->meditates = true;
  KingAttributeUpdater::handle({P_HP, 25}, "");
  EXPECT_THAT(king->take(), ElementsAre("气血上限 25", "property 7 = 25"));
  EXPECT_THAT(events.take(), ElementsAre("MAP_KING_REVIVAL_SUCCESS", "PLAYER_LIFE_UPDATED"));
}

TEST_F(Updaters, PushedAttributesWorkWithoutAMap) {
  // Level 45 in a world of level 55 is what earns the 40% that the tip below names.
  standin::raiseToLevel(role(), 45);
  enterGame();
  playerCache().setWorldLevel(55);
  // Five billion don't fit into 32 bits, so the experience travels as text.
  push({{EAttributeExperience, 0, "5000000000"},
        {EAttributeExperienceAdd, 30},
        {EAttributeFighting, 1},
        {EAttributeFightMode, 2},
        {EAttributeCombatCapabilities, 777},
        {EAttributeSpeed, 1}});
  waitFor("获得30经验（世界等级加成40%）");
  waitFor("进入战斗");
  EXPECT_EQ(playerCache().getExp(), 5'000'000'000);
  EXPECT_EQ(playerCache().getFightMode(), 2);
  EXPECT_EQ(playerCache().getCombat(), 777);
  // A text that is no number sets the experience to 0 instead of keeping the old value.
  push({{EAttributeExperience, 0, "many"}});
  EXPECT_EQ(playerCache().getExp(), 0);
}

TEST_F(Updaters, PushedBalancesLastAndShowTheirChange) {
  standin::give(role(), {standin::coins(100)});
  enterGame();
  Heard credit(MONEY_CREDIT);
  Heard meditation(ZAZEN_COIN_ADD);
  // Credit goes from 0 to 50, to 20, and to 20 again: a gain of 50, a loss of 30, and a change of
  // 0 that shows no tip here but is still an event, hence three.
  push({{EAttributeCredit, 50},
        {EAttributeCredit, 20},
        {EAttributeCredit, 20},
        {EAttributeEquipCopyEnergy, 3}});
  // The role began with 100 coins, so 130 are a gain of 30, which this push also reports as coins
  // from meditation.
  push({{EAttributeGoldBind, 130}}, /*code=*/3);
  for (const char* tip : {"获得50信誉", "消耗30信誉", "获得3点体力", "获得30银币"}) waitFor(tip);
  ASSERT_EQ(credit.size(), 3u);
  EXPECT_EQ(credit[2].change, 0);
  ASSERT_EQ(meditation.size(), 1u);
  EXPECT_EQ(meditation[0].change, 30);
  EXPECT_EQ(playerCache().getMoneyByUnit(EPriceUnitCredit), 20);
  EXPECT_EQ(playerCache().getPlayerCoin(), 130);
}

TEST_F(Updaters, MoneyTipsCanBeHeldAndARunningDrawSilencesItsOwn) {
  enterGame();
  MoneyUpdater::holdMsg(true);
  push({{EAttributeMerit, 1}});
  // Merit stands at 1 by now. This second hold starts afresh, so the release shows 3 - 1 = 2 and
  // not the sum of both gains.
  MoneyUpdater::holdMsg(true);
  push({{EAttributeMerit, 3}});
  EXPECT_FALSE(has("获得2功勋"));
  MoneyUpdater::holdMsg(false);
  EXPECT_TRUE(has("获得2功勋")) << "and the tip held before is dropped";

  wait(2);
  Cache::activityCache().drawActionRunning = true;
  // The draw must not hold back the balance itself: the bound 5 still reach the cache, and the 6
  // in the same message still get their tip.
  push({{EAttributeDiamondBind, 5}, {EAttributeDiamond, 6}});
  EXPECT_TRUE(has("获得6元宝"));
  EXPECT_EQ(playerCache().getPlayerBindYB(), 5);
}

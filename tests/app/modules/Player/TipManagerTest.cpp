/*
 * Asks whether costs and conditions are met, with balances and a bag that the server has sent, and
 * checks the tip that each refusal floats. A cost counts all that the role owns, a condition on an
 * item only a single stack. The last test hands in a quest and tells apart what floats on the
 * screen and what the map's king is given, for which FakeKing stands.
 */
#include "FakeKing.h"
#include "GameTest.h"
#include "app/managers/KVTTipManager.h"

using namespace KVTTipManager;
using namespace standin;
using testing::ElementsAre;
using enum Define::ECondType;
using CostTips = GameTest;
using AwardTipScreens = GameTest;

static constexpr int JADE = 20049, BOAT = 28131;

TEST_F(CostTips, FollowTheServersBalancesAndBag) {
  give(role(), {ingots(100), item(JADE, Bag::MAX_STACK + 5)});
  // This property is the upper half of the experience, so 1 stands for 4,294,967,296, just the
  // amount asked for below.
  setProperty(role(), Define::PropActor::P_EXP, 1);
  enterGame();
  EXPECT_TRUE(isConsumeCountTips(ingots(100)));
  EXPECT_TRUE(isConsumeCountTips(experience(4'294'967'296)));
  EXPECT_TRUE(isConsumeCountTips(item(JADE, Bag::MAX_STACK + 5)));
  EXPECT_FALSE(getCondition({.type = ctItem, .count = Bag::MAX_STACK + 5, .id = JADE, .needTips = false}))
      << "a condition counts one stack";
  EXPECT_FALSE(isConsumeCountTips(boundIngots(0))) << "not a kind that it knows";

  // Leaves 99 ingots and one piece of jade less than a full stack, so that both costs fail by
  // exactly one.
  take(role(), {ingots(1), item(JADE, 6)});
  settle();
  // The second argument names the deed, which the tip then calls failed.
  EXPECT_FALSE(isConsumeCountTips(ingots(100), "改名"));
  EXPECT_TRUE(has("元宝不足，改名失败")) << "the first tip";
  EXPECT_FALSE(isConsumeCountTips(item(JADE, Bag::MAX_STACK), "洗炼"));
  waitFor("碎玉不足，洗炼失败");
}

TEST_F(CostTips, EachUnmetConditionHasItsTip) {
  enterGame();
  // The fields are the type, the count and, where needed, an id. A new role has level 1, so level
  // 2 is the lowest that fails.
  const std::pair<Condition, const char*> unmet[] = {{{ctLevel, 2}, "需要2级"},
                                                     {{ctFight, 121}, "修为不足"},
                                                     {{ctSex, 2}, "门派或性别不符"},
                                                     {{ctRenown, 1}, "声望不足，去找掌灯人严守灯祭拜吧"},
                                                     {{ctLilian, 1}, "历练不足"},
                                                     {{ctRootExp, 1}, "分解值不足"},
                                                     {{ctSkillLevel, 5, 35003}, "武学等级不足"},
                                                     {{ctKeFriendly, 1, 1011}, "好感度不足"},
                                                     {{ctItem, 1, JADE}, "物品数量不足"},
                                                     {{ctMoney, 1}, "银币不足"}};
  for (const auto& [condition, tip] : unmet) {
    EXPECT_FALSE(getCondition(condition)) << tip;
    waitFor(tip);
  }
  for (const Condition met : {Condition{ctLevel, 1}, {ctJob, 0}, {ctSkillLevel, 5, 1}, {ctFish, 9}})
    EXPECT_TRUE(getCondition(met));
  EXPECT_TRUE(isHeroLvTips(1));
  EXPECT_FALSE(isHeroLvTips(2));
  waitFor("等级不够，尚未开启");
}

TEST_F(AwardTipScreens, AQuestIsHandedIn) {
  enterGame();
  showAwardTips(item(JADE));  // without a map entity
  const auto king = FakeKing::install();
  showTaskStateTips(1, Define::QUEST_STATE_FINISHING);
  // An id of 0 shows nothing. The jade goes to the king as an icon, whereas the experience and the
  // boat float as text, one after the other, hence the wait.
  showTaskAwardTips({{Define::number(Define::EAwardType::qatRenown), 0, 9},
                     experience(120),
                     item(0),
                     item(JADE),
                     item(BOAT)});
  EXPECT_THAT(king->take(), ElementsAre("item Icon/Item/20049.png"));
  EXPECT_TRUE(has("提交 渡口来客"));
  wait(1.2);
  EXPECT_TRUE(has("+120"));
  EXPECT_TRUE(has("竹筏"));
  shoot("player/awards");
}

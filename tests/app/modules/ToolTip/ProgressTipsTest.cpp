/*
 * Opens the tooltips for currencies, targets, titles, galaxy stars and skills and compares their
 * texts with expected ones. A test calls enter() first, answers the queries that its tooltip
 * needs, and then calls show(). After that head(), content() and buttons() read the open tooltip,
 * with the texts joined by spaces. note() turns an event into a string, which heard() returns once
 * a tap has sent it.
 */
#include <gmock/gmock.h>

#include "ToolTipTest.h"
#include "app/gamebase/pvui/other/ArrayProgressBar.h"
#include "app/gamebase/queries/ExpeditionQueries.h"
#include "app/gamebase/queries/GalaxyQueries.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/ToolTip/Progress/CurrencyTips.h"
#include "app/modules/ToolTip/Progress/TargetTips.h"
#include "app/modules/ToolTip/Progress/ToolTipGalaxy.h"
#include "app/modules/ToolTip/Skill/SkillTips.h"
#include "app/modules/ToolTip/ToolTipEvents.h"
#include "app/modules/ToolTip/ToolTipSamples.h"
#include "config/Attrs.h"

using namespace pv;
using testing::EndsWith;
using testing::HasSubstr;
using testing::StartsWith;

using ProgressTips = ToolTipTest;

TEST_F(ProgressTips, CurrenciesAreSummedOverTheTollgatesThatCount) {
  enter();
  // Integer division puts tollgates 1 to 10 in unit 0 and 11 and 12 in unit 1, so a tooltip may
  // need two sums.
  featureQueries<ExpeditionQueries>().getExpeditionTollgateInfo = [](int id) {
    return id >= 1 && id <= 12
               ? std::optional(ExpeditionQueries::Tollgate{.rewardUnit = id / 11, .reward = id})
               : std::nullopt;
  };
  // With {12, 12} all twelve tollgates count: 1 to 10 make 55, and 11 + 12 make 23. With {12, 9}
  // those above 9 are left: 10 in one unit, 23 in the other. INT_MAX as the first number still
  // ends at tollgate 12, and as the second it leaves nothing to sum.
  const struct {
    CurrencyTip progress;
    const char *note, *sums;
  } cases[] = {{{0, 0}, "闯过第一关就有奖励", ""},
               {{12, 12}, "累计获得：", "X 55 X 23"},
               {{12, 9}, "可以领取：", "X 10 X 23"},
               {{INT_MAX, 11}, "可以领取：", "X 12"},
               {{3, INT_MAX}, "可以领取：", ""}};
  for (const auto& [progress, note, sums] : cases) {
    show(ToolTipType::CURRENCY, progress);
    EXPECT_THAT(head(), EndsWith(note));
    EXPECT_EQ(content(), sums);
  }
}

// Without an answer for tollgate 7 no tooltip opens. The expected source keeps the space that ends
// the first word, while a name without a space is taken whole.
TEST_F(ProgressTips, ACurrencyComesFromTheFirstWordOfItsTollgate) {
  enter();
  show(ToolTipType::CURRENCY_DESC, CurrencyDescTip{7});
  EXPECT_FALSE(isShown());
  for (const auto& [name, source] :
       {std::pair{"古道 第七 关", "来源：古道 各关"}, {"古道", "来源：古道各关"}}) {
    featureQueries<ExpeditionQueries>().getExpeditionTollgateInfo.answer(
        ExpeditionQueries::Tollgate{.name = name});
    show(ToolTipType::CURRENCY_DESC, CurrencyDescTip{7});
    EXPECT_THAT(content(), EndsWith(source));
  }
}

TEST_F(ProgressTips, OnlyAnActivityHasATimeAndAnUnknownTargetHasTwoStars) {
  enter();
  show(ToolTipType::DAILY_TARGET, DailyTargetTip{412, "宴席"});
  EXPECT_THAT(content(), StartsWith("宴席 25级 活动时间：12:00-13:00 18:00-19:00 活动说明：渡口"));
  show(ToolTipType::DAILY_TARGET, DailyTargetTip{305, "岩窟"});
  EXPECT_THAT(content(), StartsWith("岩窟 20级 副本说明：深入"));
  // An unknown target still opens, with level 0 and headings that have no text after them.
  show(ToolTipType::DAILY_TARGET, DailyTargetTip{120, "跑腿"});
  EXPECT_EQ(content(), "跑腿 0级 任务说明： 推荐指数： 任务奖励：");
  EXPECT_EQ(find<UIPublic::ArrayProgressBar>("stars")->getStarValue(), 2);
}

TEST_F(ProgressTips, ARewardsTooltipLeavesTheDailyTargetOpen) {
  enter();
  show(ToolTipType::DAILY_TARGET, DailyTargetTip{305, "岩窟"});
  run(0.4);
  // Measured after the 0.4 seconds, so that the tap meets the cell where it then stands. at(2)
  // throws if the target has fewer than three rewards.
  const Rect cell = find("rewards")->getChildren().at(2)->screenRect();
  tap(Point{cell.x + 30, cell.y + 30});
  wait();
  EXPECT_TRUE(has("熟铁"));
  EXPECT_TRUE(isShown());
}

TEST_F(ProgressTips, ACombatTargetShowsTheItemWithASingleButton) {
  enter();
  note(EventType::DAILY_TARGET_OPEN_STRONG_WIN, [](const auto&) { return "stronger"; });
  show(ToolTipType::COMBAT_TARGET, 21011);
  EXPECT_THAT(head(), HasSubstr("紫电剑"));
  // This button is part of the content, which is why buttons() stays empty below.
  EXPECT_THAT(content(), EndsWith("我要变强"));
  EXPECT_EQ(buttons(), "");
  tap("我要变强");
  EXPECT_THAT(heard(), EndsWith("stronger"));
  EXPECT_FALSE(isShown());
}

TEST_F(ProgressTips, ATitleItemShowsItsTitleAboveWhatAnyItemShows) {
  enter();
  const auto cell = ToolTipSamples::cell(ToolTipSamples::item(28122));
  ASSERT_EQ(cell->getTipType(), ToolTipType::ToolTipTitle);
  show(ToolTipType::ToolTipTitle, cell);
  EXPECT_THAT(content(), HasSubstr("基础属性 内功攻击: 35 外功攻击: 35 暴击率: 1.5% 说明"));
  EXPECT_THAT(buttons(), StartsWith("使用"));

  // The flag is set on the same cell that is shown again, and it takes away the buttons that the
  // first show() had.
  cell->getData()->isDisplayUseBtn = false;
  show(ToolTipType::ToolTipTitle, cell);
  EXPECT_EQ(buttons(), "");
}

TEST_F(ProgressTips, EachModeOfTheGalaxyKeepsItsOwnAttributes) {
  enter();
  constexpr int life = 9, attack = 15, defense = 16, toughness = 35, crit = 34, critDamage = 17;
  // The galaxy mode drops toughness and starSoul drops both crit values. Life moves to the front,
  // attack -2 is shown as 0, and a critDamage of 150 reads 1.5%.
  const std::vector<AttrValue> attributes = {{crit, 4},    {toughness, 3}, {attack, -2},
                                             {defense, 0}, {life, 10},     {critDamage, 150}};
  auto& stars = featureQueries<GalaxyQueries>();
  stars.getStarName.answer("天枢");
  stars.getGalaxyAttributeByLevel.answer(attributes);
  stars.getStarSoulAttributeByLevel.answer(attributes);
  // A starPower tooltip asks for the level below its own: indexLevel 26 shows 25, and 0 shows -1,
  // which is not raised to 0. The attack of 0 gets no line.
  stars.getGalaxyStepAttribute = [](int level) { return std::vector<AttrValue>{{life, level}, {attack, 0}}; };
  stars.getGalaxyItemByLevel = [](int level) {
    return level == 26 ? std::optional(GalaxyQueries::Step{500, 70}) : std::nullopt;
  };
  Cache::playerCache().setHeroTitleData({.title_active = 2, .title_list = {{1}, {2}}});
  const auto power = [](const std::vector<AttrValue>& kept) {
    return formatText(" 修为： %s", propCfgsReader::getPower(kept));
  };

  using enum GalaxyTip::Mode;
  const std::pair<GalaxyTip, std::string> cases[] = {
      {{.mode = galaxy, .level = 6, .stage = 3},
       "三 阶天枢(6/10) 气血上限： 10 外功攻击： 0 外功防御： 0 暴击伤害： 1.5% 暴击值： 4" +
           power({{life, 10}, {critDamage, 150}, {crit, 4}})},
      {{.mode = starSoul, .level = 6, .stage = 3},
       "三 阶星魂(6/12) 气血上限： 10 外功攻击： 0 外功防御： 0 抗暴值： 3" +
           power({{life, 10}, {toughness, 3}})},
      {{.mode = starPower, .stage = 1, .indexLevel = 26},
       "一 阶天枢(0/10) 点亮需要 500 70 可以提升 气血上限： 25"},
      {{.mode = starPower, .stage = 1, .indexLevel = 0}, "一 阶天枢(0/10) 可以提升 气血上限： -1"},
      {{.mode = starPower, .stage = 1, .indexLevel = 26, .isSelected = true},
       "一 阶天枢(0/10) 已经点亮 气血上限： 25"},
      {{.mode = title},
       "气血上限： 30 外功攻击： 20 外功防御： 14" + power({{life, 30}, {attack, 20}, {defense, 14}})}};
  for (const auto& [input, expected] : cases) {
    show(ToolTipType::GALAXY, input);
    EXPECT_EQ(content(), expected);
  }
}

TEST_F(ProgressTips, ASkillHasALineForEachEffect) {
  enter();
  SkillTip skill{.skillIcon = "sample",
                 .skillName = "点水剑",
                 .skillLevel = 7,
                 .skillDescription = "连刺",
                 .addCombat = 90};
  show(ToolTipType::SKILL, skill);
  EXPECT_EQ(head(), "点水剑 Lv.7");

  // A # starts a new line and the square brackets vanish. The height is 20 plus 36 for each line:
  // 56 for one, 200 for five.
  for (const auto& [effects, shown, height] :
       {std::tuple{"伤害[168%]", "伤害168%", 56}, {"甲#乙#丙#丁#[戊]", "甲 乙 丙 丁 戊", 200}}) {
    skill.effectDesc = effects;
    show(ToolTipType::SKILLEX, skill);
    EXPECT_EQ(head(), "点水剑 修为+90");
    EXPECT_EQ(content(), std::string("连刺 当前等级：7 ") + shown);
    EXPECT_EQ(find("effects")->getContentSize().height, height);
  }
}

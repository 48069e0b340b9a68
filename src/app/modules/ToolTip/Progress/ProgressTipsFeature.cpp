/*
 * Registers the tooltips on progress and supplies samples that lead them through their different
 * cases. Several types have more than one sample, because the same class shows different rows
 * depending on its input. The samples are functions, called when an input is wanted.
 */
#include "app/gamebase/mvc/Feature.h"
#include "app/modules/ToolTip/Progress/CurrencyTips.h"
#include "app/modules/ToolTip/Progress/TargetTips.h"
#include "app/modules/ToolTip/Progress/ToolTipGalaxy.h"
#include "app/modules/ToolTip/Progress/ToolTipTitle.h"
#include "app/modules/ToolTip/ToolTipSamples.h"

FEATURE(ProgressTips) {
  using enum ToolTipType;
  feature.toolTip<::ToolTipCurrency>(CURRENCY);
  feature.toolTip<::ToolTipCurrencyDesc>(CURRENCY_DESC);
  feature.toolTip<::ToolTipDailyTarget>(DAILY_TARGET);
  feature.toolTip<::ToolTipCombatTarget>(COMBAT_TARGET);
  // The enumerator ToolTipTitle, brought in by the using above, hides the class of the same name
  // here. The leading colons are needed to reach the class.
  feature.toolTip<::ToolTipTitle>(ToolTipTitle);
  feature.toolTip<::ToolTipGalaxy>(GALAXY);

  // This sample and the next two cover the cases of the range: tollgates 6 to 16 waiting, 1 to 12
  // all collected, and none passed.
  feature.toolTipSample("远征待领", CURRENCY,
                        [] { return CurrencyTip{.latestPassedId = 16, .lastestRewardId = 5}; });
  feature.toolTipSample("远征累计", CURRENCY,
                        [] { return CurrencyTip{.latestPassedId = 12, .lastestRewardId = 12}; });
  feature.toolTipSample("远征未开", CURRENCY, [] { return CurrencyTip{}; });
  feature.toolTipSample("远征货币", CURRENCY_DESC, [] { return CurrencyDescTip{.id = 8}; });

  feature.toolTipSample("每日活动", DAILY_TARGET, [] {
    return DailyTargetTip{412, "渡口宴席", "Icon/Item/28172.png"};
  });
  // Gives a reward as the icon, where its neighbours give a path.
  feature.toolTipSample("每日副本", DAILY_TARGET, [] {
    return DailyTargetTip{305, "岩窟探宝", Reward{.type = 3, .id = 28184, .amount = 1}};
  });
  feature.toolTipSample("每日任务", DAILY_TARGET, [] {
    return DailyTargetTip{103, "帮会任务", "Icon/Item/30310012.png"};
  });
  feature.toolTipSample("修为目标", COMBAT_TARGET, [] { return 21011; });
  feature.toolTipSample("称号", ToolTipTitle,
                        [] { return ToolTipSamples::cell(ToolTipSamples::item(28122)); });

  const auto galaxy = [&](const char* caption, GalaxyTip::Mode mode, bool isSelected = false) {
    // Copies the parameters, as they are gone by the time the sample is asked for.
    feature.toolTipSample(caption, GALAXY, [=] {
      return GalaxyTip{.mode = mode, .level = 6, .stage = 3, .indexLevel = 26, .isSelected = isSelected};
    });
  };
  galaxy("星图", GalaxyTip::Mode::galaxy);
  galaxy("星力", GalaxyTip::Mode::starPower);
  galaxy("星力已亮", GalaxyTip::Mode::starPower, /*isSelected=*/true);
  galaxy("星魂", GalaxyTip::Mode::starSoul);
  galaxy("称号总属性", GalaxyTip::Mode::title);
}

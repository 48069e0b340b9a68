/*
 * Fills a sample in which smelting is allowed for any item and the level is reached.
 */
#include "app/gamebase/queries/SmeltQueries.h"

SmeltQueries SmeltQueries::sample() {
  SmeltQueries smelting;
  smelting.canSmeltByCode.answer(true);
  smelting.reachSmeltLevel.answer(true);
  smelting.getSmeltInfo.answer({"装备熔炼",
                                {{"熔炉等级", "3 级"}, {"气血上限", "+450"}, {"外功攻击", "+36"}},
                                "把用不上的装备投入熔炉，熔炉升级后永久提升属性。"});
  return smelting;
}

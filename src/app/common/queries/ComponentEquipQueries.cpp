/*
 * Builds a sample set of answers with fixed texts and numbers. The `equip` and `donate` callbacks
 * are set but do nothing.
 */
#include "app/common/queries/ComponentEquipQueries.h"

ComponentEquipQueries ComponentEquipQueries::sample() {
  constexpr pv::Color blue{67, 178, 255}, purple{192, 123, 255};
  ComponentEquipQueries pieces;
  pieces.getTipsDataPorvider.answer(
      {.power = 3150,
       .base = {{"气血上限", "1200"}, {"外功防御", "86"}},
       .extra = {{{"暴击率", "+2%", {.color = blue}}, {"闪避率", "+3%", {.color = purple}}}},
       .equip = [] {},
       .donate = [] {}});
  pieces.getComponentEquipName.answer("坐骑");
  pieces.isCanDress.answer(true);
  return pieces;
}

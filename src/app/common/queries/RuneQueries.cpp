/*
 * Answers the rune item query with one fixed sample.
 */
#include "app/common/queries/RuneQueries.h"

RuneQueries RuneQueries::sample() {
  RuneQueries runes;
  runes.getEquipRuneItemInfo.answer(Info{.fv = 480, .gains = {{{1, "外功攻击", 48}, {4, "破甲值", 32}}}});
  return runes;
}

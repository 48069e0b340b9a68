/*
 * Fills a sample with the same gains for any level.
 */
#include "app/gamebase/queries/VipQueries.h"

VipQueries VipQueries::sample() {
  VipQueries vip;
  vip.getVipAttrAddInfo.answer({{"气血上限 +900", "外功攻击 +60", "外功防御 +45"}, 1425});
  return vip;
}

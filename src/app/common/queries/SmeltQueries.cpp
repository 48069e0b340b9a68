/*
 * Answers yes to both smelting checks, whatever the item code.
 */
#include "app/common/queries/SmeltQueries.h"

SmeltQueries SmeltQueries::sample() {
  SmeltQueries smelting;
  smelting.canSmeltByCode.answer(true);
  smelting.reachSmeltLevel.answer(true);
  return smelting;
}

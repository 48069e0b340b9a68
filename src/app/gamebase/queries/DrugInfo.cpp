/*
 * Supplies one fixed drug for samples; todayCanUseNum above 0 makes isLimited() true.
 */
#include "app/gamebase/queries/DrugInfo.h"

DrugInfo DrugInfo::sample() {
  return {.power = 1260,
          .todayLeftNum = 2,
          .todayCanUseNum = 5,
          .totalUseNum = 18,
          .useNum = 3,
          .minStage = 2,
          .value = {{"气血上限", 540}, {"外功攻击", 72}, {"外功防御", 36}}};
}

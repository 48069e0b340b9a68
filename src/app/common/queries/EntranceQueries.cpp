/*
 * Builds a sample set of fixed answers: the yes-or-no queries say true, the activity list holds
 * one entry, and the challenge time is 0.
 */
#include "app/common/queries/EntranceQueries.h"

EntranceQueries EntranceQueries::sample() {
  EntranceQueries entrances;
  entrances.hasMailUnReadOrAttached.answer(true);
  entrances.getActivityInfoByType.answer({{Proto::Public::EActiveTemplate::EActiveTempLateContinueLogin}});
  entrances.isActivityTypeCanGet.answer(true);
  entrances.isAnyWelfareRewardCanGet.answer(true);
  entrances.getChallengeTime.answer(0);
  entrances.hasFreeCall.answer(true);
  return entrances;
}

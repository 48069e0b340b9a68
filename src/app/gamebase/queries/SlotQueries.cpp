/*
 * Fills a sample for the main interface; the questions it leaves out, such as getGuildTreeLevel,
 * get no answer here.
 */
#include "app/gamebase/queries/SlotQueries.h"

SlotQueries SlotQueries::sample() {
  SlotQueries queries;
  queries.getDailyTask.answer({.taskName = "巡山",
                               .descText = "击退<font style={color='#a4da84'}>灰獾</font> 3/8",
                               .takenToday = 4,
                               .total = 10});
  queries.getPartyDegree.answer(450);
  queries.hasLavalBossMaxKillInfo.answer(true);
  return queries;
}

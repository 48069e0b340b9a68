/*
 * Sample answer with three buffs, each from a different point.
 */
#include "app/gamebase/queries/GuildWarQueries.h"

GuildWarQueries GuildWarQueries::sample() {
  GuildWarQueries war;
  war.getGuildBuff.answer({{"东渡口", "攻击", "10%"}, {"望火台", "防御", "15%"}, {"老粮仓", "气血", "20%"}});
  return war;
}

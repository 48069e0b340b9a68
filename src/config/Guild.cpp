#include "config/Guild.h"

#include "config/Table.h"

static void readFields(config::Fields& field, GuildRules& row) { field("partyExp", row.partyExp); }

int GuildConfig::getEnvironmentExp(int level) {
  const auto& levels = config::record<GuildRules>().partyExp;
  return level >= 1 && level <= std::ssize(levels) ? levels[static_cast<std::size_t>(level - 1)] : 0;
}

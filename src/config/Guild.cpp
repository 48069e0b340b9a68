#include "config/Guild.h"

#include <algorithm>

#include "config/Table.h"

static void readFields(config::Fields& field, GuildRules& row) {
  field("partyExp", row.partyExp);
  field("logos", row.logos);
}

int GuildConfig::getEnvironmentExp(int level) {
  const auto& levels = config::record<GuildRules>().partyExp;
  return level >= 1 && level <= std::ssize(levels) ? levels[static_cast<std::size_t>(level - 1)] : 0;
}

std::string GuildConfig::getLogo(int level) {
  const auto& logos = config::record<GuildRules>().logos;
  if (logos.empty()) return "";
  return logos[static_cast<std::size_t>(std::clamp(level, 1, static_cast<int>(logos.size())) - 1)];
}

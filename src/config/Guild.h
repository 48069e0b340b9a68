// The rules of guilds.
#pragma once

#include <string>
#include <vector>

struct GuildRules {
  static constexpr const char* FILE = "tables/guild.json";
  std::vector<int> partyExp;       // the atmosphere that each level of a party needs in all
  std::vector<std::string> logos;  // picture paths, by the guild's level
};

namespace GuildConfig {
/// The atmosphere at which a party reaches that level, from 1; 0 for a level without a row.
int getEnvironmentExp(int level);
/// A level without a logo gets the nearest.
std::string getLogo(int level);
}  // namespace GuildConfig

// The rules of guilds, their rites and their red packets.
#pragma once

#include <string>
#include <vector>

#include "config/Cost.h"

/// What a member may do. The wire also has room for 1 and 2, which nobody holds.
enum class GuildPost { member = 0, deputyLeader = 3, leader = 4 };

struct GuildLevelRow {
  int exp = 1;  // that fills the level
  int maxMember = 0;
};

struct FeteRules {
  struct Box {
    int achieveExp = 0;
    std::vector<Cost> awards;
  };
  struct Kind {
    std::string name, butName;
    int contribute = 0;  // to the member
    int exp = 0;         // to the guild's rite
    std::vector<Cost> consumes;
  };
  int maxExp = 1;
  int fixCount = 0;  // rites a day
  std::vector<Box> boxs;
  std::vector<Kind> feteType;
};

struct GuildPacketRow {
  int type = 0;  // `EMoneyType`
  int count = 0;
  int num = 1;  // shares
  std::string name;
};

struct PlayerPacketRow : GuildPacketRow {
  int vipLimit = 0;
  std::vector<Cost> consume, gain;
};

struct RedPacketRules {
  std::vector<std::vector<GuildPacketRow>> guildPacket;  // by the guild's level, from 1
  std::vector<PlayerPacketRow> playerPacket;
  int obtainCount = 0, sendCount = 0;  // a day

  /// The red packets that a guild of that level hands out; none for a level without a list.
  const std::vector<GuildPacketRow>& packetsOf(int level) const;
};

struct GuildRules {
  static constexpr const char* FILE = "tables/guild.json";
  std::vector<GuildLevelRow> guildLevel;  // from 1
  int moneyType = 0, money = 0;           // the price of founding and of renaming
  int levelLimit = 0;                     // to found one
  std::vector<int> joinLimit;             // the lowest level and power that a guild may ask for
  std::vector<int> sendTime;              // hour and minute at which the guild hands out its red packets
  int offlineTime = 0;                    // seconds until a leader can be impeached
  FeteRules fete;
  RedPacketRules packets;
  std::vector<int> partyExp;       // the atmosphere that each level of a party needs in all
  std::vector<std::string> logos;  // picture paths, by the guild's level
};

namespace GuildConfig {
const GuildRules& rules();
/// Null for a level without a row.
const GuildLevelRow* findLevel(int level);
/// The atmosphere at which a party reaches that level, from 1; 0 for a level without a row.
int getEnvironmentExp(int level);
/// The logo of a guild of that level, or of the nearest level that has one.
std::string getLogo(int level);
}  // namespace GuildConfig

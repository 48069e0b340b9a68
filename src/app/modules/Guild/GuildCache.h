#pragma once

#include <optional>
#include <string>
#include <vector>

#include "app/gamedefine/server/RuleDef.h"
#include "app/managers/Cache.h"
#include "config/Guild.h"
#include "schema/binary/guild.h"

enum class GuildMemberSort { fight = 1, contribution, online };
enum class GuildApplySort { level = 1, fight };
enum class SortDirection { descending = 1, ascending };

/// What the information window of the guild is told to show again.
enum class GuildInfoUpdate {
  info = 1,
  members,
  applications,
  log,
  memberSortComplete,
  applySortComplete,
};

using Define::GuildLogType;

/// What the server last sent about the player's guild and about those to join. The data of a guild stays
/// until that of the next one arrives, so ask `hasGuild` whether the player is still in it.
class GuildCache {
 public:
  struct Member {
    Protos::CommGuildData data;
    bool isOnline = false;
    bool operator==(const Member&) const = default;
    friend bool isSameEntry(const Member& a, const Member& b) { return a.data.actorId == b.data.actorId; }
  };
  struct PocketCount {
    int sent = 0, taken = 0;  // today
  };

  /// For a player who has lost the guild. The red packets of the day still count.
  void clear();

  // The player's guild

  bool hasGuild() const;
  /// Empty without a guild, and until the server has sent its data.
  std::string getName() const;
  /// 0 then.
  int getGuildLevel() const;
  /// The player's own record in the list of members; null until that has come.
  const Protos::CommGuildData* getMyInfo() const;
  /// What the player has contributed and can pay with.
  std::int64_t getContribution() const;

  void setGuildInfo(const Protos::ServerGuildInfo& info) { guildInfo_ = info; }
  /// Null until the server has sent it.
  const Protos::ServerGuildInfo* getGuildInfo() const { return guildInfo_ ? &*guildInfo_ : nullptr; }
  /// Null, too, while it is of the player's former guild.
  const Protos::ServerGuildInfo* getOwnGuildInfo() const;
  /// The short time of the last guild mail.
  void setEmailTime(std::int64_t time);

  void addMemberList(const std::vector<Protos::CommGuildData>& list, bool isOnline);
  void clearMemberList() { memberList_.clear(); }
  const std::vector<Member>& getMemberList() const { return memberList_; }
  /// Refreshes the information window.
  void sortMemberList(GuildMemberSort sortType, SortDirection direction);

  void setApplyList(std::vector<Protos::CommApplyData> list) { applyList_ = std::move(list); }
  void clearApplyList() { applyList_.clear(); }
  const std::vector<Protos::CommApplyData>& getAppliList() const { return applyList_; }
  /// Refreshes the information window.
  void sortApplyList(GuildApplySort sortType, SortDirection direction);

  /// The newest come first.
  void setGuildLogList(std::vector<Protos::CommGuildLogData> list);
  const std::vector<Protos::CommGuildLogData>& getGuildLogList() const { return logList_; }
  /// The text of a line of the log; empty for an unknown type.
  static std::string formatGuildStr(GuildLogType type, const std::string& a, const std::string& b = "",
                                    const std::string& c = "", const std::string& d = "");

  // The guilds to join: all of them, or those that a search has found

  void addGuildList(std::vector<Protos::CommGuildBasicData> list) { guildList_ = std::move(list); }
  const std::vector<Protos::CommGuildBasicData>& getGuildList() const { return guildList_; }

  // Rites and red packets

  void setFeteInfo(const Protos::ServerRepFeteInfo& info) { feteInfo_ = info; }
  const Protos::ServerRepFeteInfo& getFeteInfo() const { return feteInfo_; }

  void setGuildPocketInfo(std::vector<Protos::CommGuildPacketData> list) { guildPockets_ = std::move(list); }
  const std::vector<Protos::CommGuildPacketData>& getGuildPocketInfo() const { return guildPockets_; }
  void setPlayerPocketInfo(std::vector<Protos::CommGuildPlayerPacketData> list) {
    playerPockets_ = std::move(list);
  }
  const std::vector<Protos::CommGuildPlayerPacketData>& getPlayerPocketInfo() const { return playerPockets_; }
  void setPlayerRecordInfo(std::vector<Protos::CommGuildPlayerPacketLog> list) {
    pocketLog_ = std::move(list);
  }
  const std::vector<Protos::CommGuildPlayerPacketLog>& getPlayerRecordInfo() const { return pocketLog_; }
  void setPocketCount(const PocketCount& count) { pocketCount_ = count; }
  const PocketCount& getPocketCount() const { return pocketCount_; }

  // The rules

  static const GuildLevelRow* getLvConfig(int level) { return GuildConfig::findLevel(level); }
  static int getCreateGuildCost() { return GuildConfig::rules().money; }
  static const FeteRules& getFeteConf() { return GuildConfig::rules().fete; }
  static const RedPacketRules& getRedPocketConfig() { return GuildConfig::rules().packets; }

 private:
  std::optional<Protos::ServerGuildInfo> guildInfo_;
  std::vector<Member> memberList_;
  std::vector<Protos::CommApplyData> applyList_;
  std::vector<Protos::CommGuildBasicData> guildList_;
  std::vector<Protos::CommGuildLogData> logList_;
  Protos::ServerRepFeteInfo feteInfo_;
  std::vector<Protos::CommGuildPacketData> guildPockets_;
  std::vector<Protos::CommGuildPlayerPacketData> playerPockets_;
  std::vector<Protos::CommGuildPlayerPacketLog> pocketLog_;
  PocketCount pocketCount_;
};

namespace Cache {
inline GuildCache& guildCache() { return ofRole<GuildCache>(); }
}  // namespace Cache

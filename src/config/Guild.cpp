/*
 * Reads the rules of guilds from one nested record and answers questions about them by level.
 * `readFields` has an overload for each kind of row, and the one for `GuildRules` leads down to
 * the others through its fields. The lookups go through `rules()` and count levels from 1; each
 * has its own answer for a level without an entry.
 */
#include "config/Guild.h"

#include <algorithm>

#include "config/EntryAt.h"
#include "config/Table.h"

static void readFields(config::Fields& field, GuildLevelRow& row) {
  field("exp", row.exp, {1, 1'000'000'000});
  field("maxMember", row.maxMember, {1, 5000});
}

static void readFields(config::Fields& field, FeteRules::Box& row) {
  field("achieveExp", row.achieveExp);
  field("awards", row.awards);
}

static void readFields(config::Fields& field, FeteRules::Kind& row) {
  field("name", row.name);
  field("butName", row.butName);
  field("contribute", row.contribute);
  field("exp", row.exp);
  field("consumes", row.consumes);
}

static void readFields(config::Fields& field, FeteRules& row) {
  field("maxExp", row.maxExp, {1, 1'000'000'000});
  field("fixCount", row.fixCount);
  field("boxs", row.boxs);
  field("feteType", row.feteType);
}

static void readFields(config::Fields& field, GuildPacketRow& row) {
  field("type", row.type);
  field("count", row.count, {1, 1'000'000'000});
  field("num", row.num, {1, 1000});
  field("name", row.name);
}

static void readFields(config::Fields& field, PlayerPacketRow& row) {
  // The cast picks the overload for the base, which reads the fields that both kinds of packet
  // share. Without it this function would call itself without end.
  readFields(field, static_cast<GuildPacketRow&>(row));
  field("vipLimit", row.vipLimit);
  field("consume", row.consume);
  field("gain", row.gain);
}

static void readFields(config::Fields& field, RedPacketRules& row) {
  field("guildPacket", row.guildPacket);
  field("playerPacket", row.playerPacket);
  field("obtainCount", row.obtainCount);
  field("sendCount", row.sendCount);
}

static void readFields(config::Fields& field, GuildRules& row) {
  field("guildLevel", row.guildLevel);
  field("moneyType", row.moneyType);
  field("money", row.money);
  field("levelLimit", row.levelLimit);
  field("joinLimit", row.joinLimit);
  // Exactly two entries remain, so that both can be read by index: a missing one becomes 0 and
  // further ones are dropped. The same goes for `sendTime` below.
  row.joinLimit.resize(2);
  field("sendTime", row.sendTime);
  row.sendTime.resize(2);
  field("offlineTime", row.offlineTime);
  field("fete", row.fete);
  field("packets", row.packets);
  field("partyExp", row.partyExp);
  field("logos", row.logos);
}

const std::vector<GuildPacketRow>& RedPacketRules::packetsOf(int level) const {
  // Static, because the function returns a reference that must outlive the call.
  static const std::vector<GuildPacketRow> none;
  const auto* list = config::entryAt(guildPacket, level);
  return list ? *list : none;
}

const GuildRules& GuildConfig::rules() { return config::record<GuildRules>(); }

const GuildLevelRow* GuildConfig::findLevel(int level) { return config::entryAt(rules().guildLevel, level); }

int GuildConfig::getEnvironmentExp(int level) {
  const int* exp = config::entryAt(rules().partyExp, level);
  return exp ? *exp : 0;
}

std::string GuildConfig::getLogo(int level) {
  const auto& logos = rules().logos;
  // This has to come first: with no logos the upper bound below would be 0, less than the lower
  // one, which `std::clamp` does not allow.
  if (logos.empty()) return "";
  // With three logos, level 5 gives the third and level 0 the first.
  return logos[static_cast<std::size_t>(std::clamp(level, 1, static_cast<int>(logos.size())) - 1)];
}

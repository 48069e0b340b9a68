// Red packets: those that a guild hands out each day, and those that its members pay for.
#include "Rules.h"
#include "rules/dungeon/Dungeons.h"
#include "rules/guild/Guilds.h"
#include "rules/scene/People.h"

namespace standin {
namespace {

// Keeps each guild's red packets for the current packet day and draws shares from them. packetsOf
// renews a guild's packets when they are first asked for on a new day, and requests to take or
// send go through it. Packets of members also count against daily limits, which useOf renews in
// the same way. A share is drawn by drawShare, and the online members are then shown the new
// state. A timer lets sample people draw from the packets of players.
constexpr double GRAB_INTERVAL = 25;          // seconds
constexpr std::size_t PACKETS_OF_PEOPLE = 3;  // that the sample people of a guild send each day

/// A red packet: the money and the shares that are left, and who has had one.
struct Packet {
  int money = 0, shares = 0;
  // One share per role. The size is also the number of shares drawn so far, which letPersonGrab
  // compares with those left.
  std::set<std::int64_t> takers;
  SAVED(Packet, money, shares, takers);
};

struct MemberPacket {
  std::uint32_t sid = 0;
  int kind = 0;  // from 1
  std::int64_t senderId = 0;
  std::string sender;
  Packet packet;
  SAVED(MemberPacket, sid, kind, senderId, sender, packet);
};

// Replaced as a whole by packetsOf, so shares left over from the day before lapse.
struct PacketDay {
  std::int64_t day = 0;
  int level = 0;                // of the guild when it handed out its packets; 0 in older saves
  std::vector<Packet> ofGuild;  // by their kinds
  std::vector<MemberPacket> ofMembers;
  SAVED(PacketDay, day, level, ofGuild, ofMembers);
};

struct RedPackets {
  std::map<std::uint32_t, PacketDay> byGuild;
  SAVED(RedPackets, byGuild);
};

/// What a member has sent and taken.
struct PacketUse {
  std::int64_t day = 0;
  std::uint16_t sent = 0;
  std::vector<CommGuildPlayerPacketLog> taken;
  SAVED(PacketUse, day, sent, taken);
};

/// The day by which packets are counted. It changes when the guild hands out its packets.
std::int64_t packetDay() {
  const auto& time = GuildConfig::rules().sendTime;
  // Shifts the clock back by the hour and minute of sendTime. With 12 and 30 it takes off 45000
  // seconds, so 12:29 still counts as the day before.
  return dayOf(shortTime() - static_cast<std::uint32_t>(time.at(0) * 3600 + time.at(1) * 60));
}

Packet filled(const GuildPacketRow& row) { return {.money = row.count, .shares = row.num}; }

void addMemberPacket(PacketDay& day, int kind, const Role& sender) {
  const PlayerPacketRow& row =
      GuildConfig::rules().packets.playerPacket.at(static_cast<std::size_t>(kind - 1));
  day.ofMembers.push_back({.sid = static_cast<std::uint32_t>(sender.world().newId()),
                           .kind = kind,
                           .senderId = sender.id(),
                           .sender = sender.name(),
                           .packet = filled(row)});
}

PacketDay& packetsOf(Role& role) {
  const Guild& guild = guildOf(role);
  PacketDay& day = role.world().state<RedPackets>().byGuild[guild.id];
  if (!isNewDay(day.day, packetDay())) return day;
  // Erasing other entries of a std::map leaves the reference day valid, and this guild's own entry
  // stays because guildOf has just found the guild.
  forgetEndedGuilds(role.world(), role.world().state<RedPackets>().byGuild);
  day = {.day = packetDay(), .level = guild.level};
  for (const GuildPacketRow& row : GuildConfig::rules().packets.packetsOf(guild.level))
    day.ofGuild.push_back(filled(row));
  for (const GuildMember& member : guild.members) {
    const Role* person = role.world().findRole(member.roleId);
    // Members without an account send the first packets of the day. The kind follows from how many
    // are there already: 0, 1 and 2 give kinds 1, 2 and 1.
    if (person && person->account.empty() && day.ofMembers.size() < PACKETS_OF_PEOPLE)
      addMemberPacket(day, 1 + static_cast<int>(day.ofMembers.size()) % 2, *person);
  }
  return day;
}

/// What the guild has put into the packets of today. It may have risen since.
const std::vector<GuildPacketRow>& rowsOfToday(Role& role) {
  // packetsOf runs first, so the level belongs to the current day. A guild that handed out at
  // level 2 and then rose to 3 keeps the rows of level 2, which match ofGuild.
  const int level = packetsOf(role).level;
  return GuildConfig::rules().packets.packetsOf(level != 0 ? level : guildOf(role).level);
}

PacketUse& useOf(Role& role) {
  auto& use = role.state<PacketUse>();
  if (isNewDay(use.day, packetDay())) use = {.day = packetDay()};
  return use;
}

ServerRepGuildPacketInfo guildPacketsFor(Role& role) {
  ServerRepGuildPacketInfo info;
  const auto& rows = rowsOfToday(role);
  const auto& packets = packetsOf(role).ofGuild;
  // The lists can differ in length when a save lacks the level and the present one is used, so
  // only kinds found in both are shown.
  for (std::size_t i = 0; i < std::min(rows.size(), packets.size()); ++i)
    info.guildPacketList.push_back({.packetTy = static_cast<std::uint8_t>(i + 1),
                                    .flag = packets[i].takers.contains(role.id()),
                                    .num = static_cast<std::uint16_t>(packets[i].shares),
                                    .total = static_cast<std::uint32_t>(rows[i].count),
                                    .amount = static_cast<std::uint16_t>(rows[i].num)});
  return info;
}

ServerRepGuildPlayerPacketInfo memberPacketsFor(Role& role) {
  const PacketUse& use = useOf(role);
  ServerRepGuildPlayerPacketInfo info{.guildPlayerPacketLogs = use.taken,
                                      .sendCount = use.sent,
                                      .obtainCount = static_cast<std::uint16_t>(use.taken.size())};
  for (const MemberPacket& packet : packetsOf(role).ofMembers)
    info.guildPlayerPacketList.push_back(
        {.sid = packet.sid,
         .type = static_cast<std::uint8_t>(packet.kind),
         .flag = packet.packet.takers.contains(role.id()),
         .drawCount = static_cast<std::uint16_t>(packet.packet.takers.size()),
         .name = packet.sender});
  return info;
}

void showPackets(Role& role) {
  role.send(guildPacketsFor(role));
  role.send(memberPacketsFor(role));
}

void refreshMembers(Role& role) {
  for (Role* member : onlineMembers(role.world(), guildOf(role))) showPackets(*member);
}

/// A share of up to twice the average. The last one is all that is left.
int drawShare(const Role& taker, Packet& packet) {
  // Needs at least one share left, as it divides by them. With 100 left in 5 shares, most is 39
  // and the mean draw 20. Taking off 1 keeps something for the others: of 10 in 2 shares at most 9
  // go. The max covers a packet with less money than shares.
  const int most = std::max(1, 2 * packet.money / packet.shares - 1);
  const int share = packet.shares == 1 ? packet.money : taker.server().dice.between(1, most);
  packet.money -= share;
  --packet.shares;
  packet.takers.insert(taker.id());
  return share;
}

int takeShare(Role& role, Packet& packet, int moneyType) {
  require(!packet.takers.contains(role.id()), "你已经领过这个红包了");
  require(packet.shares > 0, "红包已经被抢光了");
  // Draws from a copy, so that when give refuses, the packet keeps its money and shares and the
  // role can try again.
  Packet rest = packet;
  const int share = drawShare(role, rest);
  give(role, {{moneyType, 0, share}});  // refused by a full purse
  packet = std::move(rest);
  role.send(ServerRepGuildRedPacketMoneyInfo{.type = static_cast<std::uint8_t>(moneyType),
                                             .count = static_cast<std::uint32_t>(share)});
  return share;
}

void takeFromGuild(Role& role, const ClientReqGetGuildPacket& ask) {
  auto& packets = packetsOf(role).ofGuild;
  const auto& rows = rowsOfToday(role);
  require(ask.packetTy >= 1 && ask.packetTy <= std::min(rows.size(), packets.size()), "没有这个红包");
  takeShare(role, packets[ask.packetTy - 1u], rows[ask.packetTy - 1u].type);
  refreshMembers(role);
}

void tellSender(const MemberPacket& packet, Role& taker) {
  if (const Role* const sender = taker.world().findRole(packet.senderId))
    sender->tip(taker.name() + "抢到了你的红包");
  refreshMembers(taker);
}

void grab(Role& role, const ClientReqGetGuildPlayerPacket& ask) {
  const RedPacketRules& rules = GuildConfig::rules().packets;
  auto& packets = packetsOf(role).ofMembers;
  const auto packet = std::ranges::find(packets, ask.sid, &MemberPacket::sid);
  require(packet != packets.end(), "没有这个红包");
  require(packet->senderId != role.id(), "自己发的红包，留给帮里的朋友吧");
  require(std::ssize(useOf(role).taken) < rules.obtainCount, "今天抢的红包够多了");
  const int moneyType = rules.playerPacket.at(static_cast<std::size_t>(packet->kind - 1)).type;
  const int share = takeShare(role, packet->packet, moneyType);
  // Noted only after takeShare has paid, so a refused grab does not count towards obtainCount.
  useOf(role).taken.push_back({.ty = static_cast<std::uint8_t>(packet->kind),
                               .name = packet->sender,
                               .count = static_cast<std::uint32_t>(share)});
  tellSender(*packet, role);
}

void sendPacket(Role& role, const ClientReqSendGuildPlayerPacket& ask) {
  const RedPacketRules& rules = GuildConfig::rules().packets;
  require(ask.ty >= 1 && ask.ty <= rules.playerPacket.size(), "没有这种红包");
  const PlayerPacketRow& row = rules.playerPacket[ask.ty - 1u];
  PacketDay& packets = packetsOf(role);
  require(vipLevelOf(role) >= row.vipLimit, "贵宾等级不够");
  require(useOf(role).sent < rules.sendCount, "今天发的红包够多了");
  // Settled before the count goes up and the packet is added, so a refusal here leaves both as
  // they were.
  trade(role, {.take = row.consume, .give = row.gain});
  ++useOf(role).sent;
  addMemberPacket(packets, ask.ty, role);
  for (Role* member : onlineMembers(role.world(), guildOf(role)))
    member->tip(member == &role ? "红包已发给帮里的朋友" : role.name() + "发了一个红包");
  refreshMembers(role);
}

/// A sample person of the sender's guild takes a share. At least half of the shares are left to players.
void letPersonGrab(World& world, std::uint32_t guildId, MemberPacket& packet) {
  Role* const sender = world.findRole(packet.senderId);
  const Guild* const guild = sender && !isSamplePerson(*sender) ? findGuildOf(*sender) : nullptr;
  // Of 10 shares, 4 taken and 6 left allow one more draw, 5 and 5 do not. Takers include players,
  // so the people stop sooner when players are quick. An empty packet also ends here, before
  // drawShare could divide by zero.
  if (!guild || guild->id != guildId || std::ssize(packet.packet.takers) + 1 >= packet.packet.shares) return;
  for (const GuildMember& member : guild->members) {
    Role* const person = world.findRole(member.roleId);
    if (!person || !isSamplePerson(*person) || packet.packet.takers.contains(person->id())) continue;
    // The share leaves the packet, but no money is given to the person and no daily limit applies.
    // Returning after the first one keeps it to one share per call.
    drawShare(*person, packet.packet);
    return tellSender(packet, *person);
  }
}

}  // namespace

void startGrabbing(GameServer& server) {
  server.every(GRAB_INTERVAL, [&server] {
    for (auto& [guildId, today] : server.world.state<RedPackets>().byGuild)
      for (MemberPacket& packet : today.ofMembers)
        if (today.day == packetDay()) letPersonGrab(server.world, guildId, packet);
  });
}

void addRedPacketRules(GameServer& server) {
  server.on([](Role& role, const ClientReqGuildPacketInfo&) { return guildPacketsFor(role); });
  server.on([](Role& role, const ClientReqGuildPlayerPacketInfo&) { return memberPacketsFor(role); });
  server.on(takeFromGuild);
  server.on(grab);
  server.on(sendPacket);
  server.listen([](Role& role, const GuildJoined&) { showPackets(role); });
  server.every(1, [&server, day = packetDay()]() mutable {
    // Compares the day seen at the last call with the present one. At a turn, showPackets makes
    // packetsOf renew the guilds that have somebody online; the others wait for their next
    // request.
    if (std::exchange(day, packetDay()) == packetDay()) return;
    for (Role* role : server.world.onlineRoles())  // for open windows
      if (findGuildOf(*role)) showPackets(*role);
  });
}

}  // namespace standin

/*
 * Keeps the guilds of a world in one saved map and answers what clients ask of them, from founding
 * and joining to posts, notices, letters and leaving. Membership is noted twice, in the guild's
 * member list and in the role's guild id, and a role counts as a member only while both agree. So
 * newcomers pass through `admit` and leavers through `removeMember`, which change the two
 * together. After a change the clients are not sent the new data but told which part to ask for
 * again.
 */
#include "rules/guild/Guilds.h"

#include "Rules.h"
#include "app/gamedefine/server/RuleDef.h"
#include "engine/core/Utf8.h"
#include "rules/Chat.h"
#include "rules/Knights.h"
#include "rules/Mails.h"
#include "rules/Profile.h"
#include "rules/friends/Friends.h"
#include "rules/scene/People.h"
#include "schema/remote/guild.h"

using Proto::Game::IGuildProxy;

namespace standin {
namespace {

// MAX_LETTER holds for title and text together.
constexpr std::size_t MAX_NAME = 7, MAX_NOTICE = 60, MAX_LETTER = 200;  // characters
// Entries kept in the log of a guild, and guilds in one answer to the client.
constexpr std::size_t MAX_LOG = 100, MAX_LISTED = 50;
constexpr double MINUTE = 60;

// Keyed by the guild's own id. A std::map leaves references to the other guilds valid when one is
// added or erased, and is walked by rising id, which `listGuilds` builds on.
struct Guilds {
  std::map<std::uint32_t, Guild> byId;
  SAVED(Guilds, byId);
};

// Counts characters, not bytes: seven Chinese characters take 21 bytes in UTF-8 and still pass as
// a name. A text of exactly the limit is not too long.
bool isTooLong(const std::string& text, std::size_t characters) {
  return pv::utf8Chars(text).size() > characters;
}

/// Whether a text can be the guild's notice. It has to fit into the row of the guild, so it has no line
/// breaks.
bool fitsAsNotice(const std::string& text) {
  return !isTooLong(text, MAX_NOTICE) && text.find('\n') == text.npos;
}

/// Lets the clients of the members, or of the officers alone, ask for something again.
void tell(World& world, const Guild& guild, GuildPart what) {
  // Call it after the change, since the clients ask again at once and get what is there by then.
  // News of applications skips plain members, whom `listApplicants` would refuse anyway.
  for (Role* role : onlineMembers(world, guild))
    if (what != GuildPart::applications || findGuildOf(*role)->find(role->id())->post != GuildPost::member)
      role->send(ServerUpdateGuildInfo{.type = static_cast<std::uint8_t>(what)});
}

/// Refuses a role of a lower post.
Guild& guildWithRight(Role& role, GuildPost lowest) {
  // `guildOf` has already refused a role without a guild, so `find` cannot return null here. The
  // comparison needs the values of GuildPost to rise with the rank.
  Guild& guild = guildOf(role);
  require(guild.find(role.id())->post >= lowest, "你没有这个权限");
  return guild;
}

// What the client is shown

CommGuildBasicData summaryOf(const Guild& guild) {
  return {.guildId = guild.id,
          .guildName = guild.name,
          .level = static_cast<std::uint8_t>(guild.level),
          .memo = guild.notice,
          .levelLimit = guild.levelLimit,
          .fightLimit = guild.fightLimit,
          .approveLimit = guild.approval};
}

// Does nothing for a role without a guild, so it can be called for anyone. The guild is looked up
// a second time for the post because `Guild::find` is not const and `guild` is.
void sendInfo(Role& role) {
  const Guild* guild = findGuildOf(role);
  if (!guild) return;
  const Role* leader = role.world().findRole(guild->leader().roleId);
  role.send(ServerGuildInfo{
      .guildId = guild->id,
      .guildName = guild->name,
      .leaderName = leader ? leader->name() : "",
      .level = static_cast<std::uint8_t>(guild->level),
      .exp = guild->exp,
      .memCount = static_cast<std::uint16_t>(guild->members.size()),
      .notice = guild->notice,
      .pos = static_cast<std::uint8_t>(findGuildOf(role)->find(role.id())->post),
      .levelLimit = guild->levelLimit,
      .fightLimit = guild->fightLimit,
      .approveLimit = guild->approval,
      .emailTime = guild->lastLetter,
  });
}

// Members whose role cannot be found are left out, so the two lists together may be shorter than
// the `memCount` of `sendInfo`. The logout time is never shown as earlier than the creation of the
// role, which covers a founder, whose entry starts without one.
ServerGuildMember listMembers(Role& role, const ClientGuildMember&) {
  ServerGuildMember list;
  for (const GuildMember& member : guildOf(role).members) {
    Role* const person = role.world().findRole(member.roleId);
    if (!person) continue;
    auto& half = seemsOnline(*person) ? list.online_member_data_list : list.offline_member_data_list;
    half.push_back({.actorId = person->id(),
                    .name = person->name(),
                    .level = static_cast<std::uint16_t>(person->actor.level),
                    .pos = static_cast<std::uint8_t>(member.post),
                    .fight = static_cast<std::uint32_t>(wholePowerOf(*person)),
                    .total_contrib = member.contribution,
                    .lastLogoutTime = std::max(member.lastLogout, person->createtime)});
  }
  return list;
}

IGuildProxy::getGuildPlayerInfo::Results showMembers(Role& role, const IGuildProxy::getGuildPlayerInfo&) {
  IGuildProxy::getGuildPlayerInfo::Results shown;
  for (const GuildMember& member : guildOf(role).members)
    if (Role* const person = role.world().findRole(member.roleId))
      shown.guildPlayers.push_back({.miniPlayer = playerCardOf(*person)});
  return shown;
}

// An id without a role is passed over here, but stays among the applicants until
// `answerApplicants` drops it.
ServerJoinApplyMsgList listApplicants(Role& role, const ClientJoinApplyMsgList&) {
  ServerJoinApplyMsgList list;
  for (const std::int64_t id : guildWithRight(role, GuildPost::deputyLeader).applicants)
    if (Role* const person = role.world().findRole(id))
      list.apply_guild_list.push_back({.actorId = id,
                                       .name = person->name(),
                                       .level = static_cast<std::uint16_t>(person->actor.level),
                                       .fight = static_cast<std::uint32_t>(wholePowerOf(*person))});
  return list;
}

/// The newest come first, also among those of the same second.
ServerSendGuildLog showLog(Role& role, const ClientGuildLog&) {
  // `addLog` appends, so reading backwards is enough. Sorting by time could not tell apart entries
  // of the same second.
  const auto& log = guildOf(role).log;
  return {{log.rbegin(), log.rend()}};
}

// Takes the first MAX_LISTED guilds that fit, by rising id, and then puts the highest level first.
// The sort is stable, so equal levels stay in the order of their ids: guilds 1, 2 and 3 of levels
// 2, 5 and 2 come out as 2, 1, 3.
template <class Fits>
std::vector<CommGuildBasicData> listGuilds(World& world, Fits fits) {
  std::vector<CommGuildBasicData> list;
  for (const auto& [id, guild] : guildsOf(world))
    if (fits(guild) && list.size() < MAX_LISTED) list.push_back(summaryOf(guild));
  std::ranges::stable_sort(list, std::greater(), &CommGuildBasicData::level);
  return list;
}

ServerGuildList listAll(World& world) {
  return {listGuilds(world, [](const Guild&) { return true; })};
}

// An id has to match as a whole and as text: "12" finds guild 12 but not 123, and "012" finds
// nothing. Input that is no number simply matches no id. A name is found by any part of it.
ServerRepFindGuildResult find(Role& role, const ClientReqFindGuild& ask) {
  return {listGuilds(role.world(), [&](const Guild& guild) {
    return GuildSearch{ask.flag} == GuildSearch::byId
               ? std::to_string(guild.id) == ask.content
               : comparable(guild.name).find(comparable(ask.content)) != std::string::npos;
  })};
}

/// Tells a role what concerns it. Who is away finds it in the mailbox.
void inform(Role& role, const Guild& guild, const std::string& news) {
  // Pass `news` without a full stop at its end, as the letter adds one. A sample person who is not
  // online gets nothing.
  if (role.isOnline())
    role.tip(news);
  else if (!isSamplePerson(role))
    sendNews(role, {.sender = guild.name, .title = "帮会消息", .text = news + "。"});
}

/// A tip may pass unseen. The letter names nobody, so that one stands for all who wait.
void writeOfApplicants(Role& officer, const Guild& guild) {
  // An unread letter of the same sender and text stops another one, so three applicants in a row
  // leave one letter. Once it is read, the next applicant causes a new one.
  const Mail letter{.sender = guild.name, .title = "帮会消息", .text = "有人申请加入帮会。"};
  const bool isWritten = std::ranges::any_of(mailsOf(officer), [&](const Mail& mail) {
    return !mail.isRead && mail.sender == letter.sender && mail.text == letter.text;
  });
  if (!isWritten) sendMail(officer, letter);
}

// Joining and leaving

void withdrawApplications(const Role& role) {
  // Goes through all guilds, since a role may wait at several at once. Only guilds that really
  // lost an applicant are told.
  for (auto& [id, guild] : guildsOf(role.world()))
    if (std::erase(guild.applicants, role.id()) > 0) tell(role.world(), guild, GuildPart::applications);
}

// Does not look for room itself: callers check `isFull` first. The members are greeted before the
// role is added, so the newcomer gets only the message meant for him.
void admit(Guild& guild, Role& role) {
  for (const Role* member : onlineMembers(role.world(), guild)) member->tip(role.name() + "加入了帮会");
  inform(role, guild, "你已加入" + guild.name);
  // This also shortens the applicants of `guild` itself, so a caller must not be iterating over
  // them.
  withdrawApplications(role);
  guild.members.push_back({.roleId = role.id(), .lastLogout = shortTime()});
  addLog(guild, {.type = number(GuildLogType::joined), .name1 = role.name()});
  // Only with both the entry in `members` and this id does `findGuildOf` find the guild.
  // `sendInfo` would send nothing before that, and `tell` would miss the newcomer.
  setProperty(role, PropActor::P_GUILD_ID, guild.id);
  sendInfo(role);  // before what belongs to the guild's level
  role.notify(GuildJoined{});
  tell(role.world(), guild, GuildPart::info);
  tell(role.world(), guild, GuildPart::members);
}

// A level without a row in the table counts as full, so nobody can join. With a `maxMember` of 30,
// the 30th member still gets in and the 31st does not.
bool isFull(const Guild& guild) {
  const GuildLevelRow* level = GuildConfig::findLevel(guild.level);
  return !level || std::ssize(guild.members) >= level->maxMember;
}

void apply(Role& role, const ClientJoinApply& ask) {
  require(!findGuildOf(role), "你已经有帮会了");
  const auto found = guildsOf(role.world()).find(ask.guildId);
  require(found != guildsOf(role.world()).end(), "没有这个帮会");
  Guild& guild = found->second;
  require(role.actor.level >= guild.levelLimit, std::to_string(guild.levelLimit) + "级才能入帮");
  // The refusal names what is missing: with a limit of 5000 and a power of 4200 it says 800.
  const std::int64_t power = wholePowerOf(role);
  require(power >= guild.fightLimit, "总修为还差" + std::to_string(guild.fightLimit - power));
  require(!isFull(guild), "这个帮会已经满员");
  // Room and limits have been checked by now, so the role goes straight in and never appears among
  // the applicants.
  if (guild.approval == Guild::AT_ONCE) return admit(guild, role);
  require(std::ranges::find(guild.applicants, role.id()) == guild.applicants.end(),
          "你已经申请过了，请等候回音");
  guild.applicants.push_back(role.id());
  role.tip("申请已送出，请等候回音");
  announceApplicant(guild, role);
}

/// Whoever is invited applies as all others do: the client shows no invitations.
void invite(Role& role, const IGuildProxy::invitePlayer& ask) {
  // Nothing is noted in the guild, so the guest still has to meet the limits in `apply`. An
  // unknown player is refused with the same words as one who has a guild.
  Guild& guild = guildWithRight(role, GuildPost::deputyLeader);
  Role* const guest = role.world().findRole(ask.toPlayerId);
  require(guest && !findGuildOf(*guest), "对方已经有帮会了");
  require(!hasBlocked(*guest, role.id()), "对方不想被打扰");
  inform(*guest, guild, guild.name + "邀请你入帮");
  role.tip("邀请已送出");
}

// An `applyId` of 0 answers all who wait. Whether the application exists has to be read before
// `answerApplicants` removes it. The refusals come last because some may have been admitted before
// the room ran out, and the officers' clients must hear of that in any case.
void answerApplication(Role& role, const ClientJoinApplyResult& ask) {
  Guild& guild = guildWithRight(role, GuildPost::deputyLeader);
  const bool isWaiting = ask.applyId == 0 || std::ranges::count(guild.applicants, ask.applyId) > 0;
  const bool hadRoom = answerApplicants(role.world(), guild, ask.result != 0, ask.applyId);
  tell(role.world(), guild, GuildPart::applications);
  require(isWaiting, "这份申请已经失效");
  require(hadRoom, "帮会已经满员");
}

/// Takes a member out of the guild. Without members the guild ends. A leader who goes is followed by the
/// highest of the others.
void removeMember(World& world, Guild& guild, std::int64_t roleId) {
  // Callers must not use `guild` afterwards unless they know that somebody is left in it. Pointers
  // to its members are invalid in either case.
  std::erase_if(guild.members, [=](const GuildMember& member) { return member.roleId == roleId; });
  if (Role* const role = world.findRole(roleId)) setProperty(*role, PropActor::P_GUILD_ID, 0);
  if (guild.members.empty()) {
    // Moved out of the map first, because the name and the applicants are still needed after the
    // erasure. From there on `guild` refers to nothing, hence the return. The list sent below is
    // made after the erasure, so it no longer holds this guild.
    const Guild ended = std::move(guild);
    guildsOf(world).erase(ended.id);
    for (const std::int64_t id : ended.applicants) {
      Role* const applicant = world.findRole(id);
      if (!applicant) continue;
      inform(*applicant, ended, ended.name + "已经解散了");
      applicant->send(listAll(world));  // for an open window, which still offers it
    }
    return;
  }
  // `leader` gives the first member with the highest post. If the leader is still there, the
  // exchange changes nothing and there is no heir. If he has gone, a deputy follows him, or else
  // the member who joined first, as newcomers are added at the end.
  GuildMember& first = *guild.find(guild.leader().roleId);
  const GuildPost before = std::exchange(first.post, GuildPost::leader);
  if (Role* const heir = before == GuildPost::leader ? nullptr : world.findRole(first.roleId)) {
    addLog(guild, {.type = number(GuildLogType::postChanged),
                   .name2 = heir->name(),
                   .param1 = number(GuildPost::leader),
                   .param2 = number(before)});
    inform(*heir, guild, "你接任了帮主");
  }
  tell(world, guild, GuildPart::info);
  tell(world, guild, GuildPart::members);
}

// The log and the tips come first, while the role is still a member and the guild surely exists.
// `removeMember` may end the guild, so nothing may touch it after this.
void depart(Role& role, Guild& guild) {
  addLog(guild, {.type = number(GuildLogType::left), .name1 = role.name()});
  for (const Role* member : onlineMembers(role.world(), guild))
    if (member != &role) member->tip(role.name() + "离开了帮会");
  removeMember(role.world(), guild, role.id());
}

ServerRepLeaveGuild leave(Role& role, const ClientLeftGuild&) {
  Guild& guild = guildOf(role);
  // A leader can go only as the last member, which ends the guild. The tip is composed before
  // `depart`, since the name may be gone afterwards.
  require(guild.leader().roleId != role.id() || guild.members.size() == 1, "请先把帮主之位移交给别人");
  role.tip(guild.members.size() == 1 ? guild.name + "已经解散了" : "你离开了" + guild.name);
  depart(role, guild);
  return {};
}

// Unlike `leave` this cannot refuse a leader, so here `removeMember` may have to appoint an heir.
void leaveAsDeleted(Role& role, const RoleDeleted&) {
  withdrawApplications(role);
  if (Guild* const guild = findGuildOf(role)) depart(role, *guild);
}

void expel(Role& role, const ClientDeleteMember& ask) {
  Guild& guild = guildWithRight(role, GuildPost::deputyLeader);
  const GuildMember* member = guild.find(ask.removeId);
  require(member, "对方已经不在帮会里了");
  // Strictly lower, so a deputy cannot expel another deputy or the leader, and nobody can expel
  // himself. The one who expels therefore remains, and `guild` can still be used after
  // `removeMember`.
  require(member->post < guild.find(role.id())->post, "你没有这个权限");
  Role* const expelled = role.world().findRole(ask.removeId);
  addLog(guild, {.type = number(GuildLogType::expelled), .name1 = expelled ? expelled->name() : ""});
  removeMember(role.world(), guild, ask.removeId);
  if (!expelled) return;
  expelled->send(ServerBeKickout{});
  inform(*expelled, guild, "你被逐出了帮会");
}

// Running a guild

void changePost(Role& role, const ClientChangeGuildPos& ask) {
  Guild& guild = guildWithRight(role, GuildPost::leader);
  GuildMember* const member = guild.find(ask.changeId);
  // The number comes from the client and the cast accepts any value, so it is compared with the
  // known posts below.
  const auto post = static_cast<GuildPost>(ask.pos);
  // Leaders cannot change their own post, which would leave the guild without one. They have to
  // hand it over.
  require(member && ask.changeId != role.id(), "对方已经不在帮会里了");
  require(post == GuildPost::member || post == GuildPost::deputyLeader || post == GuildPost::leader,
          "没有这个职位");
  require(member->post != post, "对方已经是这个职位了");
  Role* const person = role.world().findRole(ask.changeId);
  // Written before the change, because `param2` is the old post.
  addLog(guild, {.type = number(GuildLogType::postChanged),
                 .name1 = role.name(),
                 .name2 = person ? person->name() : "",
                 .param1 = ask.pos,
                 .param2 = static_cast<int>(member->post)});
  member->post = post;
  // The former leader becomes a plain member, not a deputy, so there is again just one leader.
  if (post == GuildPost::leader) {
    guild.find(role.id())->post = GuildPost::member;
    role.tip("帮主之位已移交");
  }
  if (person)
    inform(*person, guild,
           post == GuildPost::leader         ? "你接任了帮主"
           : post == GuildPost::deputyLeader ? "你升为副帮主"
                                             : "你降为帮众");
  tell(role.world(), guild, GuildPart::info);
  tell(role.world(), guild, GuildPart::members);
}

void changeMemo(Role& role, const ClientUpdateMemo& ask) {
  Guild& guild = guildWithRight(role, GuildPost::deputyLeader);
  require(fitsAsNotice(ask.content), "公告太长了");
  // The limits from the config are the lowest a guild may set: first the level, then the power.
  // All checks come before the first assignment, so a refused request changes nothing.
  const auto& lowest = GuildConfig::rules().joinLimit;
  require(ask.levelLimit >= lowest.at(0) && std::int64_t{ask.fightLimit} >= lowest.at(1) &&
              (ask.approveLimit == Guild::BY_HAND || ask.approveLimit == Guild::AT_ONCE),
          "入帮条件不合规矩");
  guild.notice = pv::mendUtf8(ask.content);
  guild.levelLimit = ask.levelLimit;
  guild.fightLimit = ask.fightLimit;
  guild.approval = ask.approveLimit;
  role.tip("已保存");
  tell(role.world(), guild, GuildPart::info);
}

// True for ASCII characters that are neither letter nor digit, spaces included. Bytes from 0x80 on
// belong to longer characters and are not judged here. Testing them first also keeps negative
// values away from std::isalnum, for which they are undefined.
bool isSymbol(char c) { return static_cast<unsigned char>(c) < 0x80 && !std::isalnum(c); }

// A name that `mendUtf8` would alter is refused, whereas notices and letters are mended and
// accepted. The search for equal names covers every guild, also the one that asks, which `rename`
// has to allow for.
bool canBeNamed(World& world, const std::string& name) {
  return !name.empty() && !isTooLong(name, MAX_NAME) && pv::mendUtf8(name) == name &&
         std::ranges::none_of(name, isSymbol) && std::ranges::none_of(pv::fromUtf8(name), isUnseen) &&
         std::ranges::none_of(guildsOf(world), [&](const auto& entry) {
           return comparable(entry.second.name) == comparable(name);
         });
}

// Charged for founding and for renaming alike.
Cost price() { return {GuildConfig::rules().moneyType, 0, GuildConfig::rules().money}; }

ServerRepChangeGuildName rename(Role& role, const ClientReqChangeGuildName& ask) {
  const auto answer = [](GuildRenaming result) {
    return ServerRepChangeGuildName{static_cast<std::uint8_t>(result)};
  };
  Guild& guild = guildWithRight(role, GuildPost::leader);
  // A guild may change the case of its own name, which `canBeNamed` would find taken by the guild
  // itself. Every other unfit name gets the same answer, whatever the reason.
  if (!differInCase(ask.guildName, guild.name) && !canBeNamed(role.world(), ask.guildName))
    return answer(GuildRenaming::taken);
  if (!canTrade(role, {.take = {price()}})) return answer(GuildRenaming::tooPoor);
  take(role, {price()});
  guild.name = ask.guildName;
  tell(role.world(), guild, GuildPart::info);
  return answer(GuildRenaming::changed);
}

ServerRepSendEmail writeToAll(Role& role, const ClientReqSendEmail& ask) {
  Guild& guild = guildWithRight(role, GuildPost::deputyLeader);
  // The day counts for the guild, not for the writer: after one officer's letter the others have
  // to wait too.
  require(isNewDay(dayOf(guild.lastLetter)), "今天已经发过帮会邮件了");
  require(!isBlank(ask.title) && !isBlank(ask.content), "请写上标题和正文");
  // Title and text share the limit: 20 and 180 characters just fit.
  require(!isTooLong(ask.title + ask.content, MAX_LETTER), "邮件太长了");
  guild.lastLetter = shortTime();
  // Goes to all members whose role is found, the writer and those who are away included.
  for (const GuildMember& member : guild.members)
    if (Role* const reader = role.world().findRole(member.roleId))
      reader->notify(GuildLetter{role.name(), pv::mendUtf8(ask.title), pv::mendUtf8(ask.content)});
  tell(role.world(), guild, GuildPart::info);
  return {};
}

// Founding

ServerAddGuild found(Role& role, const ClientAddGuild& ask) {
  // Goes with each refusal, so that the client gets an answer to its request as well as the
  // reason.
  const ServerAddGuild refused{.error = 1};
  require(!findGuildOf(role), refused, "你已经有帮会了");
  require(role.actor.level >= GuildConfig::rules().levelLimit, refused,
          std::to_string(GuildConfig::rules().levelLimit) + "级才能建帮");
  require(canBeNamed(role.world(), ask.guildName), refused, "这个名字不能用");
  require(fitsAsNotice(ask.guildNotice), refused, "公告太长了");
  require(canTrade(role, {.take = {price()}}), refused, "元宝不足");
  // Paid only after the last check, since `createGuild` neither checks nor refuses. The
  // applications go too, as a role with a guild must not wait at others.
  take(role, {price()});
  withdrawApplications(role);
  const std::uint32_t id = createGuild(role, ask.guildName, pv::mendUtf8(ask.guildNotice)).id;
  role.notify(GuildFounded{});
  return {.guildId = id};
}

/// Others see the role come online, and the role gets its own record with its list.
void enter(Role& role) {
  if (const Guild* const guild = findGuildOf(role)) tell(role.world(), *guild, GuildPart::members);
}

void noteLogout(Role& role) {
  // Also runs every minute while the role is online, so the time stays nearly right even if no
  // logout is ever seen.
  if (Guild* const guild = findGuildOf(role)) guild->find(role.id())->lastLogout = shortTime();
}

// The level stands in the list of members, or, for a role without a guild, in the lists of
// applicants of each guild where it waits.
void showLevel(Role& role, const LevelReached&) {
  if (const Guild* const own = findGuildOf(role)) return tell(role.world(), *own, GuildPart::members);
  for (const auto& [id, guild] : guildsOf(role.world()))
    if (std::ranges::count(guild.applicants, role.id()) > 0)
      tell(role.world(), guild, GuildPart::applications);
}

void leaveGame(Role& role, const RoleLeft&) {
  // Noted before the members are told, because their clients then ask for the list with this time
  // in it.
  noteLogout(role);
  if (const Guild* const guild = findGuildOf(role)) tell(role.world(), *guild, GuildPart::members);
}

}  // namespace

// Points into the vector, so it is valid only until a member is added or removed. Null if the role
// is not in the guild.
GuildMember* Guild::find(std::int64_t roleId) {
  const auto member = std::ranges::find(members, roleId, &GuildMember::roleId);
  return member == members.end() ? nullptr : &*member;
}

// Needs at least one member. If nobody holds the leader's post it still returns the first of the
// highest, which is how `removeMember` finds an heir.
const GuildMember& Guild::leader() const {
  return *std::ranges::max_element(members, {}, &GuildMember::post);
}

std::map<std::uint32_t, Guild>& guildsOf(World& world) { return world.state<Guilds>().byId; }

// An id left over from a guild that has ended, or that does not list the role, counts as no guild.
// A result other than null therefore means that `find` succeeds for this role.
Guild* findGuildOf(Role& role) {
  auto& guilds = guildsOf(role.world());
  const auto guild = guilds.find(role.actor.guildId);
  return guild != guilds.end() && guild->second.find(role.id()) ? &guild->second : nullptr;
}

Guild& guildOf(Role& role) {
  Guild* const guild = findGuildOf(role);
  require(guild, "你还没有加入帮会");
  return *guild;
}

// Compares addresses, so `guild` has to be the one in the map: for a copy the result would be
// empty.
std::vector<Role*> onlineMembers(World& world, const Guild& guild) {
  std::vector<Role*> online = world.onlineRoles();
  std::erase_if(online, [&](Role* role) { return findGuildOf(*role) != &guild; });
  return online;
}

// Only creates: checks, payment and the GuildFounded event are up to the caller. The guild starts
// with the lowest limits for joining that the config allows.
Guild& createGuild(Role& leader, const std::string& name, const std::string& notice) {
  World& world = leader.world();
  const auto id = static_cast<std::uint32_t>(world.newId());
  const auto& lowest = GuildConfig::rules().joinLimit;
  Guild& guild = guildsOf(world)[id] = {.id = id,
                                        .name = name,
                                        .notice = notice,
                                        .levelLimit = static_cast<std::uint16_t>(lowest.at(0)),
                                        .fightLimit = static_cast<std::uint32_t>(lowest.at(1)),
                                        .members = {{.roleId = leader.id(), .post = GuildPost::leader}}};
  addLog(guild, {.type = number(GuildLogType::founded), .name1 = leader.name()});
  setProperty(leader, PropActor::P_GUILD_ID, id);
  return guild;
}

// Sets the time itself, so callers leave it out. The 101st entry pushes out the oldest.
void addLog(Guild& guild, CommGuildLogData entry) {
  entry.time = shortTime();
  guild.log.push_back(std::move(entry));
  if (guild.log.size() > MAX_LOG) guild.log.erase(guild.log.begin());
}

// Call it once the applicant is on the list, as the clients ask for it again. Officers who are
// online get the tip and the letter, those away only the letter.
void announceApplicant(const Guild& guild, const Role& applicant) {
  for (const GuildMember& member : guild.members) {
    Role* const officer =
        member.post == GuildPost::member ? nullptr : applicant.world().findRole(member.roleId);
    if (!officer || isSamplePerson(*officer)) continue;
    if (officer->isOnline()) officer->tip(applicant.name() + "申请加入帮会");
    writeOfApplicants(*officer, guild);
  }
  tell(applicant.world(), guild, GuildPart::applications);
}

bool answerApplicants(World& world, Guild& guild, bool isApproved, std::int64_t roleId) {
  // A copy, because both the erasure below and `admit` change the guild's own list.
  const std::vector<std::int64_t> waiting = guild.applicants;
  for (const std::int64_t id : waiting) {
    if (roleId != 0 && id != roleId) continue;
    Role* const applicant = world.findRole(id);
    // Checked anew for each, as every admission takes a place. With five waiting and room for two,
    // two are admitted, the third ends the loop and three remain on the list. Rejecting needs no
    // room and never fails.
    if (isApproved && applicant && isFull(guild)) return false;
    std::erase(guild.applicants, id);
    if (!applicant) continue;
    if (isApproved)
      admit(guild, *applicant);
    else
      inform(*applicant, guild, "你的入帮申请被婉拒了");
  }
  return true;
}

void contribute(Role& role, int contribution, int experience) {
  Guild& guild = guildOf(role);
  guild.find(role.id())->contribution += static_cast<std::uint32_t>(contribution);
  guild.exp += static_cast<std::uint32_t>(experience);
  const GuildLevelRow* level = GuildConfig::findLevel(guild.level);
  // One gain can lift several levels. If level 1 needs 100 and level 2 needs 200, a gain of 350
  // leaves 250 at level 2 and then 50 at level 3. Without a row for the next level it stops.
  while (level && guild.exp >= static_cast<std::uint32_t>(level->exp) &&
         GuildConfig::findLevel(guild.level + 1)) {
    guild.exp -= static_cast<std::uint32_t>(level->exp);
    // The level rises inside this entry, and the lookup at the end of the loop relies on that.
    addLog(guild, {.type = number(GuildLogType::levelUp), .param1 = ++guild.level});
    for (const Role* member : onlineMembers(role.world(), guild)) member->send(ServerUpgrade{});
    level = GuildConfig::findLevel(guild.level);
  }
  // Matters at the highest level, where experience gathers up to the full bar and no further.
  if (level) guild.exp = std::min(guild.exp, static_cast<std::uint32_t>(level->exp));
  tell(role.world(), guild, GuildPart::info);
  tell(role.world(), guild, GuildPart::members);
}

void addGuildRules(GameServer& server) {
  server.on([](Role& role, const ClientGuildInfo&) { sendInfo(role); });
  server.on([](Role& role, const ClientGuildList&) { return listAll(role.world()); });
  // The answer is true when the name can not be used.
  server.on([](Role& role, const ClientReqCheckGuildName& ask) {
    return ServerReqCheckGuildNameResult{!canBeNamed(role.world(), ask.guildName)};
  });
  server.on(listMembers);
  server.on(showMembers);
  server.on(listApplicants);
  server.on(showLog);
  server.on(find);
  server.on(apply);
  server.on(invite);
  server.on(answerApplication);
  server.on(leave);
  server.on(expel);
  server.on(changePost);
  server.on(changeMemo);
  server.on(rename);
  server.on(writeToAll);
  server.on(found);
  server.onEntry(Entry::other, enter);
  server.listen(leaveGame);
  // In case the server crashes
  server.onEntry(Entry::other, [](Role& role) { role.every(MINUTE, noteLogout); });
  server.listen(leaveAsDeleted);
  server.listen([](Role& role, const DayBegun&) { sendInfo(role); });  // for the window of the guild's mail
  server.listen(showLevel);
  // Guilds store ids of roles, not their names, so there is nothing to change and the clients only
  // need to ask again. Entries in the log keep the old name.
  server.listen([](Role& role, const Renamed&) {
    const Guild* const guild = findGuildOf(role);
    if (!guild) return;
    tell(role.world(), *guild, GuildPart::info);  // which names the leader
    tell(role.world(), *guild, GuildPart::members);
  });
  addSampleGuilds(server);  // as a feature of their own they would be founded again in saved worlds
}

}  // namespace standin

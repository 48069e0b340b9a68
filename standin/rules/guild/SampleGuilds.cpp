// The guilds of the sample people and of the demo role. In the guilds of players, the people apply, and let
// others in while no officer is there.
#include "Rules.h"
#include "app/gamedefine/server/RuleDef.h"
#include "rules/Knights.h"
#include "rules/guild/Guilds.h"
#include "rules/scene/People.h"

namespace standin {
namespace {

constexpr double ANSWER_INTERVAL = 2.5, APPLICATION_DELAY = 15;  // seconds
constexpr std::uint32_t HOUR = 60 * 60;

/// Whether a sample person may join.
bool wouldFit(Role& person, const Guild& guild) {
  return !findGuildOf(person) && person.actor.level >= guild.levelLimit &&
         wholePowerOf(person) >= guild.fightLimit;
}

/// Enters sample people who have no guild yet, until `count` wait. Returns the new ones.
std::vector<const Role*> addApplicants(World& world, Guild& guild, std::size_t count) {
  std::vector<const Role*> added;
  for (Role* person : samplePeople(world)) {
    if (!wouldFit(*person, guild) || std::ranges::count(guild.applicants, person->id()) > 0) continue;
    if (guild.applicants.size() >= count) break;
    guild.applicants.push_back(person->id());
    added.push_back(person);
  }
  return added;
}

void sendApplicants(Role& founder) {
  founder.server().after(APPLICATION_DELAY, [&world = founder.world(), guildId = guildOf(founder).id] {
    const auto guild = guildsOf(world).find(guildId);
    if (guild == guildsOf(world).end()) return;
    for (const Role* person : addApplicants(world, guild->second, 2))
      announceApplicant(guild->second, *person);
  });
}

/// The server may have ended before somebody applied.
void sendMissedApplicants(Role& role) {
  const Guild* const guild = findGuildOf(role);
  if (guild && guild->members.size() == 1 && guild->applicants.empty()) sendApplicants(role);
}

using Applicants = std::map<std::uint32_t, std::vector<std::int64_t>>;  // by guild

/// Guilds that a sample person leads take in whoever applies. As a deputy he lets players in while no player
/// can. Whoever has applied since the last call goes on waiting: an answer at once would meet the news that
/// the application is on its way.
void answerForPeople(World& world, Applicants& known) {
  for (auto& [id, guild] : guildsOf(world)) {
    const std::vector<std::int64_t> waiting = std::exchange(known[id], guild.applicants);
    bool hasPerson = false, isManned = false;
    for (const GuildMember& member : guild.members) {
      const Role* const officer = member.post == GuildPost::member ? nullptr : world.findRole(member.roleId);
      hasPerson |= officer && isSamplePerson(*officer);
      isManned |= officer && officer->isOnline();
    }
    if (!hasPerson || isManned) continue;
    const Role* const leader = world.findRole(guild.leader().roleId);
    for (const std::int64_t applicant : waiting) {
      const Role* const role = world.findRole(applicant);
      if ((leader && isSamplePerson(*leader)) || (role && !isSamplePerson(*role)))
        answerApplicants(world, guild, /*isApproved=*/true, applicant);
    }
  }
}

// Those that every world begins with

/// Enters the next sample people without a guild as members.
void fill(World& world, Guild& guild, std::size_t count) {
  for (Role* person : samplePeople(world)) {
    if (guild.members.size() >= count) return;
    if (!wouldFit(*person, guild)) continue;
    const auto place = static_cast<std::uint32_t>(guild.members.size());
    guild.members.push_back({.roleId = person->id(),
                             .post = place == 1 ? GuildPost::deputyLeader : GuildPost::member,
                             .contribution = 900 / place + 7 * place,
                             .lastLogout = shortTime() - place * place * HOUR});
    addLog(guild, {.type = number(GuildLogType::joined), .name1 = person->name()});
    setProperty(*person, PropActor::P_GUILD_ID, guild.id);
  }
}

void createStoneGuild(World& world) {
  const std::vector<Role*> people = samplePeople(world);
  if (people.empty() || findGuildOf(*people.back())) return;
  fill(world, createGuild(*people.back(), "白石社", "白石坡上结社，来者是客。"), 6);
}

void giveDemoGuild(Role& role, const DemoRoleCreated&) {
  if (findGuildOf(role)) return;
  Guild& guild = createGuild(role, "汀上会", "同饮一江水，同撑一条船。新来的朋友，先到账房领个红包。");
  guild.level = 3;
  guild.exp = 640;
  guild.members.front().contribution = 1280;
  fill(role.world(), guild, 9);
  const std::string deputy = role.world().findRole(guild.members.at(1).roleId)->name();
  addLog(guild, {.type = number(GuildLogType::postChanged),
                 .name1 = role.name(),
                 .name2 = deputy,
                 .param1 = 3,
                 .param2 = 0});
  addLog(guild, {.type = number(GuildLogType::levelUp), .param1 = guild.level});
  for (std::size_t i = 0; i < guild.log.size(); ++i)  // spread over the past days
    guild.log[i].time -= static_cast<std::uint32_t>(guild.log.size() - i) * 9 * HOUR;
  addApplicants(role.world(), guild, 3);
}

}  // namespace

void addSampleGuilds(GameServer& server) {
  server.onNewWorld(createStoneGuild);
  server.listen(giveDemoGuild);
  server.listen([](Role& role, const GuildFounded&) { sendApplicants(role); });
  server.onEntry(Entry::other, sendMissedApplicants);
  server.every(ANSWER_INTERVAL,
               [&server, known = Applicants{}]() mutable { answerForPeople(server.world, known); });
}

}  // namespace standin

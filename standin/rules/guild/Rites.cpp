// The rites of a guild: each costs the member something, and fills the bar for everybody's rewards of the
// day.
#include "Rules.h"
#include "rules/guild/Guilds.h"

namespace standin {
namespace {

// Lets members pay for rites that fill a bar shared by the guild, and open boxes once the bar is
// high enough. The bar is kept by guild in the world's state, while visits and opened boxes are
// kept with the role. Both are fetched through renewedDaily at each use, and infoFor joins them
// into what a client is shown.
struct RiteDay {
  int day = 0;
  std::uint32_t exp = 0;
  SAVED(RiteDay, day, exp);
};

struct GuildRites {
  std::map<std::uint32_t, RiteDay> byGuild;
  SAVED(GuildRites, byGuild);
};

/// How often a member has taken part today, and which boxes it has opened.
struct RiteVisits {
  int day = 0, count = 0;
  std::set<int> openedBoxes;
  SAVED(RiteVisits, day, count, openedBoxes);
};

RiteDay& riteDayOf(Role& role) {
  auto& byGuild = role.world().state<GuildRites>().byGuild;
  forgetEndedGuilds(role.world(), byGuild);
  return renewedDaily(byGuild[guildOf(role).id]);
}

// As this belongs to the role, changing guilds neither gives back rites nor closes opened boxes.
RiteVisits& visitsOf(Role& role) { return renewedDaily(role.state<RiteVisits>()); }

ServerRepFeteInfo infoFor(Role& role) {
  return {.exp = riteDayOf(role).exp, .count = static_cast<std::uint8_t>(visitsOf(role).count)};
}

void hold(Role& role, const ClientReqFete& ask) {
  const FeteRules& rules = GuildConfig::rules().fete;
  require(ask.type >= 1 && ask.type <= rules.feteType.size(), "没有这种祭品");
  const Guild& guild = guildOf(role);
  require(visitsOf(role).count < rules.fixCount, "今天的祭祀已经行完了");
  const FeteRules::Kind& kind = rules.feteType[ask.type - 1u];
  // Paid first, so a refusal leaves the count and the bar alone.
  take(role, kind.consumes);
  ++visitsOf(role).count;
  std::uint32_t& filled = riteDayOf(role).exp;
  // Stops at maxExp: with a limit of 100, a rite of 10 takes 95 to 100. The guild's own experience
  // below still gets the full 10.
  filled = std::min(filled + static_cast<std::uint32_t>(kind.exp), static_cast<std::uint32_t>(rules.maxExp));
  for (Role* member : onlineMembers(role.world(), guild)) member->send(infoFor(*member));
  contribute(role, kind.contribute, kind.exp);
}

void openBox(Role& role, const ClientReqOpenFeteBox& ask) {
  const auto& boxes = GuildConfig::rules().fete.boxs;
  require(ask.id >= 1 && ask.id <= boxes.size(), "没有这个宝箱");
  const FeteRules::Box& box = boxes[ask.id - 1u];
  require(riteDayOf(role).exp >= static_cast<std::uint32_t>(box.achieveExp), "香火还不够");
  require(!visitsOf(role).openedBoxes.contains(ask.id), "今天已经领过了");
  // Marked as opened only afterwards, so a refused award leaves the box to be claimed again.
  tradeAndTell(role, {.give = box.awards});
  visitsOf(role).openedBoxes.insert(ask.id);
}

void beginDemoRites(Role& role, const DemoRoleCreated&) {
  std::uint32_t& exp = riteDayOf(role).exp;
  // Raises a lower bar to 45 and leaves a higher one. riteDayOf needs a guild, so the demo role
  // must have one by now.
  exp = std::max(exp, 45U);
}

}  // namespace

void addGuildRiteRules(GameServer& server) {
  server.on([](Role& role, const ClientReqFeteInfo&) { return infoFor(role); });
  server.on(hold);
  server.on(openBox);
  server.listen(beginDemoRites);
  server.listen([](Role& role, const DayBegun&) {
    if (findGuildOf(role)) role.send(infoFor(role));  // for an open window
  });
  server.listen([](Role& role, const GuildJoined&) { role.send(infoFor(role)); });
}

}  // namespace standin

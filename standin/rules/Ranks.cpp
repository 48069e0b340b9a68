/*
 * Works out a ranking afresh from the world's roles whenever one is asked for, and answers with
 * the asker's own place and the top rows. Roles come in the order of their last noted rise, and a
 * stable sort by value keeps that order among equals. The listeners for level and power therefore
 * note a rise as it happens, since the saved time is what settles a tie. A guild ranking takes the
 * same path, with one row for each guild that is reached through its leader's role.
 */
#include "rules/Ranks.h"

#include <algorithm>

#include "Rules.h"
#include "rules/Profile.h"
#include "rules/guild/Guilds.h"
#include "rules/scene/People.h"

using namespace Proto::Game;
using Proto::Public::TPlayerToplist;

namespace standin {
namespace {

// The most rows that an answer holds. The asker's place is looked up in the full ranking and can
// lie beyond it.
constexpr std::size_t LENGTH = 100;
constexpr std::int64_t POWER_OF_STAR = 45;

/// When the role has last got further, by list.
struct Rises {
  // A list without an entry counts as time 0, which sorts ahead of any noted time.
  std::map<std::int64_t, std::uint32_t> times;
  // The last power seen, by which onPower tells a change from a repeat.
  std::int64_t power = 0;
  SAVED(Rises, times, power);
};

/// The stars of a look or pet. Ten make a stage. The sample people have raised them as far as their level and
/// name suggest.
std::int64_t starsOf(const Role& role, RankKind kind) {
  // For example, a sample person of level 20 with id 5 has 80 + 35 % 30 + 6 % 11 = 91 stars in a
  // ranking numbered 2. Other roles have none, which keeps them out of these rankings.
  return isSamplePerson(role)
             ? role.actor.level * 4 + role.id() * 7 % 30 + std::int64_t{Define::number(kind)} * 3 % 11
             : 0;
}

std::int64_t valueOf(Role& role, RankKind kind) {
  using enum RankKind;
  switch (kind) {
    case RANK_LEVEL:
      return role.actor.level;
    case RANK_POWER:
      return getProperty(role, PropertyIndex::P_FIGHT_VALUE);
    case RANK_REC_FLOWER:
    case RANK_SEND_FLOWER:
      // The remainder lies between 0 and 96, and a role with 0 gets no row.
      return isSamplePerson(role) ? role.id() * (11 + Define::number(kind)) % 97 : 0;
    default: {
      const std::int64_t stars = starsOf(role, kind);
      // Stage and star share one number that still sorts like the stars: 37 stars become 307, and
      // 40 become 400.
      return stars / 10 * 100 + stars % 10;
    }
  }
}

/// The power of the look or pet that a ranking compares; in other rankings, that of the role.
std::int64_t powerOf(Role& role, RankKind kind) {
  using enum RankKind;
  switch (kind) {
    case RANK_LEVEL:
    case RANK_POWER:
    case RANK_REC_FLOWER:
    case RANK_SEND_FLOWER:
      return getProperty(role, PropertyIndex::P_FIGHT_VALUE);
    default:
      return starsOf(role, kind) * POWER_OF_STAR;
  }
}

// The level field carries the stars instead of the role's level for RANK_PET_LIGHT. The sort and
// the places go by valueOne.
TPlayerToplist rowOf(Role& role, RankKind kind) {
  return {
      .ownerId = role.id(),
      .serverId = 20,
      .entityId = {.type = static_cast<std::int8_t>(EEntityType::enActor), .id = static_cast<int>(role.id())},
      .ownerName = role.name(),
      .career = careerOf(role),
      .sex = role.actor.sex,
      .avatarId = static_cast<int>(headOf(role)),
      .vip = static_cast<int>(role.id() % 4),
      .level = static_cast<int>(kind == RankKind::RANK_PET_LIGHT ? starsOf(role, kind) : role.actor.level),
      .number = static_cast<int>(valueOf(role, kind)),
      .valueOne = valueOf(role, kind),
      .valueTwo = powerOf(role, kind)};
}

// The owner is the guild's id, not a role's, and findOwn searches for just that.
TPlayerToplist rowOf(const Guild& guild) {
  return {.ownerId = guild.id, .guildName = guild.name, .number = guild.level, .valueOne = guild.level};
}

/// All rows of a ranking, by their place.
std::vector<TPlayerToplist> rankingOf(World& world, RankKind kind) {
  std::vector<TPlayerToplist> rows;
  // The order by last rise has to be in place before the sort below, which does not look at times.
  for (Role* each : rolesByLastRise(world, Define::number(kind))) {
    if (kind == RankKind::RANK_GUILD) {
      const Guild* guild = findGuildOf(*each);
      // Only the leader's role yields a row, so a guild with many members is listed once.
      if (guild && guild->leader().roleId == each->id()) rows.push_back(rowOf(*guild));
    } else if (valueOf(*each, kind) > 0) {
      rows.push_back(rowOf(*each, kind));
    }
  }
  // Stable on purpose: of two roles at level 40, the one that rose earlier stays ahead.
  std::ranges::stable_sort(rows, std::greater(), &TPlayerToplist::valueOne);
  // Places are not shared: values of 50, 40 and 40 get the places 1, 2 and 3.
  int rank = 0;
  for (TPlayerToplist& row : rows) row.rank = ++rank;
  return rows;
}

std::optional<TPlayerToplist> findOwn(const std::vector<TPlayerToplist>& ranking, Role& role, RankKind kind) {
  const Guild* guild = findGuildOf(role);
  const bool isGuild = kind == RankKind::RANK_GUILD;
  // Without a guild the search is for id 0, which stands for none.
  const std::int64_t own = !isGuild ? role.id() : guild ? guild->id : 0;
  const auto row = std::ranges::find(ranking, own, &TPlayerToplist::ownerId);
  return row == ranking.end() ? std::nullopt : std::optional(*row);
}

IToplistProxy::getImmediateToplistInfo::Results getRanking(
    Role& role, const IToplistProxy::getImmediateToplistInfo& ask) {
  const RankKind kind{ask.toplistCode};
  IToplistProxy::getImmediateToplistInfo::Results found{.version = today(),
                                                        .toplists = rankingOf(role.world(), kind)};
  // The own place must be found before the cut below, or a role in place 150 would seem unranked.
  if (const auto own = findOwn(found.toplists, role, kind)) found.rank = own->rank;
  if (found.toplists.size() > LENGTH) found.toplists.resize(LENGTH);
  return found;
}

void onLevel(Role& role, const LevelReached&) { noteRise(role, Define::number(RankKind::RANK_LEVEL)); }

/// The power is also sent when it stays the same.
void onPower(Role& role, const PropertiesChanged& change) {
  // The id is tested first, so that other properties do not overwrite the stored power. The
  // exchange stores the new value and yields the old one for the comparison.
  for (const auto& [id, value] : change.properties)
    if (id == PropertyIndex::P_FIGHT_VALUE && std::exchange(role.state<Rises>().power, value) != value)
      noteRise(role, Define::number(RankKind::RANK_POWER));
}

}  // namespace

void noteRise(Role& role, std::int64_t list) { role.state<Rises>().times[list] = shortTime(); }

std::vector<Role*> rolesByLastRise(World& world, std::int64_t list) {
  std::vector<Role*> roles = world.roles();
  // Roles with the same time, or with none, keep the order in which the world lists them.
  std::ranges::stable_sort(roles, {}, [list](Role* role) {
    const auto& times = role->state<Rises>().times;
    const auto time = times.find(list);
    return time == times.end() ? 0 : time->second;
  });
  return roles;
}

// Searches the full ranking, so the place may be beyond LENGTH. Each call builds all rows anew.
std::optional<TPlayerToplist> rankOf(Role& role, RankKind kind) {
  return findOwn(rankingOf(role.world(), kind), role, kind);
}

void addRankRules(GameServer& server) {
  server.on(getRanking);
  server.listen(onLevel);
  server.listen(onPower);
}

}  // namespace standin

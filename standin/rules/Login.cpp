/*
 * Checks the password for a connection, then lists, creates and deletes the roles of its account
 * and lets one of them enter the game. `logIn` puts the account name on the connection, and the
 * later steps rest on it: listing, creating and deleting stop without it, and entering finds no
 * role. Two saved records live in the world's state: the role each account last entered with, and
 * the time of opening. `enterGame` writes the first, `listRoles` reads it to choose a default, and
 * `forget` drops it with the role.
 */
#include "rules/Login.h"

#include "Rules.h"
#include "rules/Profile.h"
#include "rules/scene/Stage.h"
#include "schema/binary/common.h"
#include "schema/binary/login.h"

namespace standin {
namespace {

/// The client shows the text "accountErr" + number.
enum Result {
  // The values count up from 0, so NO_ROLE is 5 and SHARED_ROLE, after the explicit 8, is 9. A new
  // entry in the middle would shift the numbers behind it and with them the texts shown.
  ACCEPTED,
  WRONG_PASSWORD,
  NAME_TAKEN,
  BAD_NAME,
  TOO_MANY_ROLES,
  NO_ROLE,
  TOO_MANY_WRONG_PASSWORDS = 8,
  SHARED_ROLE
};

constexpr std::size_t MAX_ROLES = 4;
constexpr pv::Point LANDING_STAGE{30, 18};  // where the ferry puts newcomers ashore

/// When the server opened: the first time that it is asked for.
struct Opening {
  std::uint32_t time = shortTime();
  int day = today();
  SAVED(Opening, time, day);
};

const Opening& openingOf(World& world) {
  auto& opening = world.state<Opening>();
  // Assigning `{}` runs the default initialisers again, so both the time and the day are taken
  // anew.
  if (pastTime(opening.time) == 0) opening = {};
  return opening;
}

struct LastPlayed {
  std::map<std::string, std::int64_t> roleByAccount;
  SAVED(LastPlayed, roleByAccount);
};

/// Closes a connection that has skipped the password.
void requireAccount(Connection& connection) {
  if (!connection.account().empty()) return;
  connection.close();
  refuse("请先登录");
}

Role* findOwnRole(Connection& connection, std::int64_t id) {
  Role* const role = connection.server().world.findRole(id);
  // An empty account name must not count as a match, or a connection without a login would own the
  // roles that have no account.
  return role && !connection.account().empty() && role->account == connection.account() ? role : nullptr;
}

CommSelectActorInfo summary(Role& role) {
  const ServerCreateMainActor& actor = role.actor;
  return {.actorId = actor.actorId,
          .actorName = actor.actorName,
          .level = actor.level,
          .job = actor.job,
          .fight = actor.fightValue,
          .modelId = actor.modelId,
          .hair = actor.hair,
          .eyes = actor.eyes,
          .mouth = actor.mouth,
          .clothes = actor.clothes,
          .weapon = actor.weapon,
          .photo = static_cast<std::uint32_t>(photoOf(role))};
}

ServerLoginAuth logIn(Connection& connection, const ClientLoginAuth& ask) {
  if (!connection.mayLogIn()) {
    connection.close();
    refuse("登录太频繁了");
  }
  using enum Accounts::Answer;
  const auto answer = connection.server().accounts.logIn(ask.accountName, ask.accountPwd);
  // A failed attempt also clears the name set by an earlier success, so the connection has to log
  // in again.
  connection.setAccount(answer == right ? ask.accountName : "");
  if (answer == tooManyWrong) return {.result = TOO_MANY_WRONG_PASSWORDS};
  return {.result = answer == right ? ACCEPTED : WRONG_PASSWORD};
}

ServerSelectActorList listRoles(Connection& connection, const ClientSelectActorList&) {
  requireAccount(connection);
  World& world = connection.server().world;
  // For an account that has not played yet, the lookup adds an entry of 0.
  const std::int64_t lastPlayed = world.state<LastPlayed>().roleByAccount[connection.account()];
  const std::vector<Role*> roles = world.rolesOf(connection.account());
  ServerSelectActorList list;
  for (Role* role : roles) list.actorList.push_back(summary(*role));

  auto chosen = std::ranges::find(roles, lastPlayed, &Role::id);
  // Without a last played role, for example after its deletion, the one with the highest level is
  // chosen. An account without roles gives `end()` here too, and the default stays unset.
  if (chosen == roles.end())
    chosen = std::ranges::max_element(roles, {}, [](Role* role) { return role->actor.level; });
  // The client gets a position counted from 1, not a role id: the third role in the list gives 3.
  if (chosen != roles.end())
    list.defaultId = static_cast<decltype(list.defaultId)>(chosen - roles.begin() + 1);
  return list;
}

ServerSelectRandName suggestName(Connection& connection, const ClientSelectRandName& ask) {
  static const char* const families[] = {"卢", "石", "葛", "苗", "钱", "孟", "何", "陆",
                                         "温", "方", "沈", "祁", "莫", "乔", "岑", "雷"};
  // None of these is the given name of somebody whom the player meets.
  static const char* const boys[] = {"行舟", "守拙", "听涛", "问樵", "青崖", "望川", "长庚", "归帆"};
  static const char* const girls[] = {"小棠", "素衣", "采苇", "晚晴", "鸥影", "折桃", "巧云", "听雪"};
  Dice& dice = connection.server().dice;
  const auto& names = ask.sex == ESexType::enSexGirl ? girls : boys;
  std::string name;
  // There are 16 * 8 = 128 names for each sex, so all may be taken. After 50 tries the last one
  // goes out even if it is in use, and `createRole` then answers NAME_TAKEN.
  for (int i = 0; i < 50 && (name.empty() || connection.server().world.findRole(name)); ++i) {
    name = dice.pick(families);
    name += dice.pick(names);
  }
  return {.result = ACCEPTED, .actorName = name};
}

ServerCreateActor createRole(Connection& connection, const ClientCreateActor& wish) {
  requireAccount(connection);
  World& world = connection.server().world;
  require(isValidRoleName(wish.actorName), ServerCreateActor{.result = BAD_NAME});
  // With three roles a fourth is still allowed. This comes before `world.createRole`, so a refusal
  // leaves no role behind.
  require(world.rolesOf(connection.account()).size() < MAX_ROLES,
          ServerCreateActor{.result = TOO_MANY_ROLES});
  Role* const role =
      world.createRole({.account = connection.account(), .name = wish.actorName, .sex = wish.sex});
  require(role, ServerCreateActor{.result = NAME_TAKEN});
  role->actor.hair = wish.hair;
  role->actor.eyes = wish.eyes;
  role->actor.mouth = wish.mouth;
  role->actor.clothes = wish.clothes;
  setPosition(*role, stageOf(*role).terrain.centreOf(LANDING_STAGE));
  return {.result = ACCEPTED, .actorId = role->id(), .createtime = role->createtime};
}

ServerDeleteActor deleteRole(Connection& connection, const ClientDeleteActor& ask) {
  requireAccount(connection);
  Role* const role = findOwnRole(connection, ask.actorId);
  // A role that is online gets the same answer as one that is missing or belongs to another
  // account.
  require(role && !role->isOnline(), ServerDeleteActor{.result = NO_ROLE});
  require(!role->tester, ServerDeleteActor{.result = SHARED_ROLE});
  connection.server().world.deleteRole(*role);
  return {.result = ACCEPTED};
}

void forget(Role& role, const RoleDeleted&) {
  // The map is keyed by account, so the role has to be searched for among the values.
  std::erase_if(role.world().state<LastPlayed>().roleByAccount,
                [&](const auto& entry) { return entry.second == role.id(); });
}

void enterGame(Connection& connection, const ClientReqEnterGame& ask) {
  Role* const role = findOwnRole(connection, ask.actorId);
  require(role, ServerReqEnterGame{.result = NO_ROLE});
  connection.server().world.state<LastPlayed>().roleByAccount[connection.account()] = role->id();
  // The acceptance is sent before `enter`, so it precedes whatever entering sends to the client.
  connection.send(ServerReqEnterGame{.result = ACCEPTED});
  connection.enter(*role);
}

ServerSendServerTime tellTime(Connection& connection, const ClientGetServerTime&) {
  const Opening& opening = openingOf(connection.server().world);
  // The opening day itself counts as day 1: opened on day 100, day 102 gives 3.
  return {.current_time = shortTime(),
          .open_day = static_cast<std::uint16_t>(today() - opening.day + 1),
          .open_time = opening.time};
}

}  // namespace

int openingDay(World& world) { return openingOf(world).day; }

void addLoginRules(GameServer& server) {
  server.on(logIn);
  server.on(listRoles);
  server.on(suggestName);
  server.on(createRole);
  server.on(deleteRole);
  server.on(enterGame);
  server.on(tellTime);
  Accounts& accounts = server.accounts;
  server.every(Accounts::SECONDS_PER_PASSWORD, [&accounts] { accounts.allowOnePassword(); });
  server.every(Accounts::SECONDS_PER_CODE, [&accounts] { accounts.allowOneCode(); });
  server.listen(forget);
}

}  // namespace standin

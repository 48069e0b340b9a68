/*
 * Runs the social side of the game: asking for friendship, answering, liking, blocking, searching
 * and recommending. Friendships and open applications lie in one state of the world, shared by
 * both sides, while black lists, recommendation pages and logout times belong to the single role.
 * A request passes through `ask`, waits as an application, and becomes a friendship through
 * `answer`, or through a timer if a sample person was asked; these paths meet in `befriend`.
 * Handlers check with `require` first and change state afterwards, so that a refusal leaves things
 * as they were. Changes then go to the clients as single records, which need the friendship to
 * exist already.
 */
#include "rules/friends/Friends.h"

#include <algorithm>

#include "Rules.h"
#include "config/Consts.h"
#include "rules/Equipment.h"
#include "rules/Profile.h"
#include "rules/Skills.h"
#include "rules/scene/People.h"
#include "schema/binary/friend.h"
#include "schema/binary/knighterrant.h"

namespace standin {
namespace {

constexpr double MINUTE = 60;
constexpr std::uint32_t DAY = 24 * 60 * 60;  // from one like to the next
constexpr std::uint32_t REFRESH_WAIT = 30;   // seconds
// Both the size of a page and the step by which a refresh moves on, so that successive pages do
// not overlap while there are enough people.
constexpr std::size_t RECOMMENDED = 6;
// A rate of 9500 is thus shown as 95.
constexpr int RATE_PERCENT = 100;   // rates are in ten-thousandths, and the details show percents
constexpr double ANSWER_DELAY = 4;  // seconds until a sample person answers

/// A friendship of two roles. `first` has the lower id.
struct Friendship {
  // The order matters: `findFriendship` compares with the smaller id first, so a pair stored the
  // other way round would not be found.
  std::int64_t first = 0, second = 0;
  std::uint32_t friendly = 0;
  std::map<std::int64_t, std::uint32_t> lastLikes;  // short time, by who likes
  SAVED(Friendship, first, second, friendly, lastLikes);

  bool joins(std::int64_t id) const { return first == id || second == id; }
};

// An application has a direction. `ask` takes away an older one from the same role to the same
// person before it adds the new one, and turns two that would cross into a friendship.
struct FriendApplication {
  std::int64_t from = 0, to = 0;
  std::uint32_t time = 0;  // short time
  bool isMissed = false;   // `to` was away, and has not heard of it yet
  SAVED(FriendApplication, from, to, time, isMissed);
};

// One for the whole world, so that a friendship is stored once and not with each of the two roles.
struct Acquaintances {
  std::vector<Friendship> friendships;
  std::vector<FriendApplication> applications;
  SAVED(Acquaintances, friendships, applications);
};

// Kept by the role that blocks, and valid in that direction: the other's list does not change.
struct BlackList {
  std::set<std::int64_t> ids;
  SAVED(BlackList, ids);
};

struct Recommendations {
  int day = 0, refreshes = 0;
  std::uint32_t nextRefresh = 0;  // short time
  // Grows by `RECOMMENDED` with each refresh and is not wrapped here; `recommend` takes it modulo
  // the number of candidates.
  std::size_t start = 0;          // among the candidates
  SAVED(Recommendations, day, refreshes, nextRefresh, start);
};

// Also written once a minute while the role is in the game, so it is not proof that the role has
// left.
struct LastLogout {
  std::uint32_t time = 0;  // short time
  SAVED(LastLogout, time);
};

Acquaintances& acquaintancesOf(World& world) { return world.state<Acquaintances>(); }

// Works for the two ids in either order: 7 and 3 are looked up as `first` 3 and `second` 7. The
// pointer leads into the vector, so it must not be kept across anything that adds or removes a
// friendship, such as `befriend` or `separate`.
Friendship* findFriendship(World& world, std::int64_t one, std::int64_t other) {
  auto& all = acquaintancesOf(world).friendships;
  const auto found = std::ranges::find_if(all, [=](const Friendship& friendship) {
    return friendship.first == std::min(one, other) && friendship.second == std::max(one, other);
  });
  return found == all.end() ? nullptr : &*found;
}

// Scans the friendships of the whole world. A friend whose role cannot be found is left out, and
// therefore does not count in `isFull` either.
std::vector<Role*> friendsOf(Role& role) {
  std::vector<Role*> friends;
  for (const Friendship& friendship : acquaintancesOf(role.world()).friendships) {
    if (!friendship.joins(role.id())) continue;
    const std::int64_t other = friendship.first == role.id() ? friendship.second : friendship.first;
    if (Role* const found = role.world().findRole(other)) friends.push_back(found);
  }
  return friends;
}

bool isFull(Role& role) {
  // The lower bound of 0 keeps a negative setting from becoming a huge unsigned number, which
  // would mean no limit. With 0 or less everybody counts as full.
  return friendsOf(role).size() >= static_cast<std::size_t>(std::max(consts().maxFriends, 0));
}

/// Returns whether there was one. `ServerDelFriend` takes it from the client's list.
bool removeApplication(World& world, std::int64_t from, std::int64_t to) {
  // Direction counts: an application from `to` to `from` stays. Callers use the result to tell a
  // waiting application from one that is already settled.
  return std::erase_if(acquaintancesOf(world).applications, [=](const FriendApplication& application) {
           return application.from == from && application.to == to;
         }) > 0;
}

// What the client reads

std::uint16_t levelOf(const Role& role) { return static_cast<std::uint16_t>(role.actor.level); }

/// When `role` liked the friend; 0: never.
std::uint32_t lastLikeOf(const Friendship& friendship, const Role& role) {
  const auto like = friendship.lastLikes.find(role.id());
  return like == friendship.lastLikes.end() ? 0 : pastTime(like->second);
}

/// A friend as `role` sees them.
CommFriendData recordOf(Role& role, Role& other) {
  // The two must be friends, since the result is used without a check. Callers take `other` from
  // `friendsOf`, have looked the friendship up, or have just added it.
  const Friendship& friendship = *findFriendship(role.world(), role.id(), other.id());
  return {.actorId = other.id(),
          .name = other.name(),
          .level = levelOf(other),
          .icon = headOf(other),
          .fight = other.actor.fightValue,
          .friendly = friendship.friendly,
          .sex = other.actor.sex,
          .job = other.actor.job,
          .serverId = other.actor.serverId,
          .lastLogoutTime = other.state<LastLogout>().time,
          .isOnline = seemsOnline(other),
          .likeTime = lastLikeOf(friendship, role)};
}

// Recommended people get no time; for an applicant it is when the application was made.
CommApplyFriendData cardOf(const Role& role, std::uint32_t time = 0) {
  return {.actorId = role.id(),
          .applyName = role.name(),
          .level = levelOf(role),
          .job = role.actor.job,
          .icon = headOf(role),
          .fight = role.actor.fightValue,
          .sex = role.actor.sex,
          .addTime = time};
}

void sendList(Role& role) {
  ServerFriendSendList list;
  for (Role* other : friendsOf(role)) list.friend_list.push_back(recordOf(role, *other));
  // Shows what others have asked of the role, not what it has asked of them. Applicants who cannot
  // be found are skipped, though their applications remain stored.
  for (const FriendApplication& application : acquaintancesOf(role.world()).applications)
    if (const Role* applicant = role.world().findRole(application.from);
        applicant && application.to == role.id())
      list.apply_list.push_back(cardOf(*applicant, application.time));
  role.send(list);
}

/// The client merges the records of a list into its own.
void sendRecord(Role& role, Role& other) {
  if (role.isOnline()) role.send(ServerFriendSendList{.friend_list = {recordOf(role, other)}});
}

// Asking and answering

void answerForPerson(World& world, std::int64_t from, std::int64_t to) {
  // Seconds have passed since the timer was set, so both roles are looked up again and the
  // application must still be there. That also makes a second timer for the same application
  // harmless: the first one takes the application away, and the other stops here. If either side
  // is full by now, the application lapses without a friendship.
  Role* const applicant = world.findRole(from);
  Role* const person = world.findRole(to);
  if (!applicant || !person || !removeApplication(world, from, to)) return;
  if (!isFull(*applicant) && !isFull(*person)) befriend(*applicant, *person);
}

/// The sample people accept everybody.
void letPersonAnswer(Role& applicant, const Role& person) {
  if (!isSamplePerson(person)) return;
  // The timer holds ids and not roles, because a role may be gone when it fires. The world is held
  // by reference and has to outlive the timer.
  applicant.server().after(ANSWER_DELAY, [&world = applicant.world(), from = applicant.id(),
                                          to = person.id()] { answerForPerson(world, from, to); });
}

// An id other than 0 takes precedence, and the name is not looked at then, even if the id leads to
// nobody.
Role& namedIn(Role& role, std::int64_t id, const std::string& name) {
  Role* const other = id != 0 ? role.world().findRole(id) : role.world().findRole(name);
  require(other, "没有找到这位玩家");
  require(other != &role, "不能选自己");
  return *other;
}

// Sent when somebody asks, and again by `announceMissed` to one who was away.
ServerSendReq requestOf(const Role& applicant) {
  return {.actorId = applicant.id(),
          .name = applicant.name(),
          .level = levelOf(applicant),
          .vocation = applicant.actor.job,
          .icon = headOf(applicant),
          .fight = applicant.actor.fightValue,
          .sex = applicant.actor.sex};
}

// All refusals come before the first change. Whoever asks for the friendship of somebody on their
// own black list takes that person off it, but a block by the other side stands.
void ask(Role& role, const ClientAddReq& request) {
  Role& other = namedIn(role, request.actorId, request.name);
  World& world = role.world();
  require(!areFriends(world, role.id(), other.id()), "你们已经是好友了");
  require(!isFull(role), "你的好友已满");
  require(!isFull(other), "对方的好友已满");
  require(!hasBlocked(other, role.id()), "对方不想被打扰");
  if (role.state<BlackList>().ids.erase(other.id()) > 0) role.send(ServerDelBlack{other.id()});
  // The other has asked already, so both want it and no further answer is needed.
  if (removeApplication(world, other.id(), role.id())) return befriend(role, other);

  // A repeated request replaces the old one and so gets a new time, but the other side is not
  // disturbed again and no second timer is started for a sample person.
  const bool isRepeated = removeApplication(world, role.id(), other.id());
  acquaintancesOf(world).applications.push_back(
      {role.id(), other.id(), shortTime(), /*isMissed=*/!other.isOnline()});
  role.tip("好友申请已发出");
  if (isRepeated) return;
  other.send(requestOf(role));
  letPersonAnswer(role, other);
}

void answer(Role& role, std::int64_t applicantId, bool agrees) {
  World& world = role.world();
  Role* const applicant = world.findRole(applicantId);
  require(applicant, "没有找到这位玩家");
  if (agrees) {
    // Checked before the application is removed, so that it goes on waiting when there is no room.
    // A refusal needs no room and skips this.
    require(!isFull(role), "你的好友已满");
    require(!isFull(*applicant), "对方的好友已满");
  }
  const bool isWaiting = removeApplication(world, applicantId, role.id());
  // The two may have become friends in another way. The leftover application is then dropped
  // without a message.
  if (areFriends(world, role.id(), applicantId)) return;
  // The client has shown an application that no longer exists, so the entry is taken from its
  // list, whether the role agreed or not.
  if (!isWaiting) role.send(ServerDelFriend{applicantId});
  if (!agrees) return;
  // Without this, a client could make a friend of somebody who has not asked.
  require(isWaiting, "这份申请已经失效");
  befriend(role, *applicant);
}

/// Whoever has no room for another friend goes on waiting, and keeps nobody else out.
void answerAll(Role& role, bool agrees) {
  // A copy, since `answer` erases from the stored list while this loop runs.
  const std::vector<FriendApplication> waiting = acquaintancesOf(role.world()).applications;
  std::string obstacle;
  for (const FriendApplication& application : waiting) {
    try {
      if (application.to == role.id()) answer(role, application.from, agrees);
    } catch (const Refusal& refusal) {
      // Noted instead of passed on, so that the remaining applications get their turn. With room
      // for two and five waiting, the first two become friends and three stay. The last reason is
      // reported after the loop, in place of the normal reply; friendships made by then remain.
      obstacle = refusal.what();
    }
  }
  require(obstacle.empty(), obstacle);
}

void separate(Role& role, std::int64_t otherId) {
  // The points and the times of likes go with the entry, so a renewed friendship starts at 0.
  std::erase_if(acquaintancesOf(role.world()).friendships, [&](const Friendship& friendship) {
    return friendship.first == std::min(role.id(), otherId) &&
           friendship.second == std::max(role.id(), otherId);
  });
  role.send(ServerDelFriend{otherId});
  if (const Role* other = role.world().findRole(otherId)) other->send(ServerDelFriend{role.id()});
}

void block(Role& role, const ClientAddBlack& request) {
  Role& other = namedIn(role, request.actorId, request.name);
  // Friendship and applications in both directions are cleared before the id enters the black
  // list, so nothing between the two is left open. The other's client hears of it if it loses a
  // friend or an application.
  if (areFriends(role.world(), role.id(), other.id())) separate(role, other.id());
  removeApplication(role.world(), other.id(), role.id());
  if (removeApplication(role.world(), role.id(), other.id())) other.send(ServerDelFriend{role.id()});
  role.state<BlackList>().ids.insert(other.id());
  role.send(ServerAddBlackOK{other.id(), other.name()});
  role.tip("已加入黑名单，加为好友便可移出");
}

ServerDelBlack unblock(Role& role, const ClientDelBlack& request) {
  // An id that is not on the list is no error; the reply is the same.
  role.state<BlackList>().ids.erase(request.actorId);
  return {request.actorId};
}

void like(Role& role, const ClientReqLike& request) {
  Friendship* const friendship = findFriendship(role.world(), role.id(), request.actorId);
  Role* const other = role.world().findRole(request.actorId);
  require(friendship && other, "你们还不是好友");
  // Counted for each side by itself, so both friends can like one another on the same day. 86399
  // seconds after the last like are still too few, 86400 suffice.
  require(shortTime() - lastLikeOf(*friendship, role) >= DAY, "刚赞过不久，满一天再来");
  friendship->lastLikes[role.id()] = shortTime();
  ++friendship->friendly;
  role.tip("情谊+1");
  other->tip(role.name() + "赞了你，情谊+1");
  sendRecord(role, *other);
  sendRecord(*other, role);
}

// Finding people

ServerSearch search(Role& role, const ClientSearch& request) {
  World& world = role.world();
  // Unlike `namedIn`, this does not refuse: nobody found, or the role itself, gives a reply with
  // its default values. Black lists are not consulted.
  const Role* found = request.actorId != 0 ? world.findRole(request.actorId) : world.findRole(request.name);
  if (!found || found == &role) return {};
  return {.result = 1,
          .actorId = found->id(),
          .name = found->name(),
          .level = levelOf(*found),
          .vocation = found->actor.job,
          .icon = headOf(*found),
          .fight = found->actor.fightValue,
          .sex = found->actor.sex};
}

/// Players who are online come first.
std::vector<Role*> strangersTo(Role& role) {
  std::vector<Role*> people = role.world().onlineRoles();
  std::ranges::copy(samplePeople(role.world()), std::back_inserter(people));
  // A block in either direction keeps the two from being recommended. People with an open
  // application are not filtered out.
  std::erase_if(people, [&](Role* other) {
    return other == &role || areFriends(role.world(), role.id(), other->id()) ||
           hasBlocked(role, other->id()) || hasBlocked(*other, role.id());
  });
  return people;
}

ServerRepRecommentList recommend(Role& role) {
  auto& state = role.state<Recommendations>();
  state.nextRefresh = endWithin(state.nextRefresh, REFRESH_WAIT);
  // On a new day the count is shown as 0 although the stored one is still yesterday's;
  // `refreshRecommended` resets it.
  ServerRepRecommentList reply{.count = static_cast<std::uint8_t>(isNewDay(state.day) ? 0 : state.refreshes),
                               .nextTime = state.nextRefresh};
  const std::vector<Role*> people = strangersTo(role);
  // Wraps around the end: with 8 people and `start` 6 the places are 6, 7, 0, 1, 2, 3. The smaller
  // bound keeps anybody from appearing twice on a page when there are fewer than six, and with
  // nobody the loop does not run, so there is no division by 0.
  for (std::size_t i = 0; i < std::min(people.size(), RECOMMENDED); ++i)
    reply.recommend_list.push_back(cardOf(*people[(state.start + i) % people.size()]));
  return reply;
}

ServerRepRecommentList refreshRecommended(Role& role, const ClientReqRefreshRecommendList&) {
  auto& state = role.state<Recommendations>();
  // The new day clears the count and also the waiting time, which falls back to 0. `start` is
  // carried over, so that the pages go on where they were.
  if (isNewDay(state.day)) state = {.day = today(), .start = state.start};
  require(state.refreshes < consts().friendRefresh, "今天的刷新次数用完了");
  require(shortTime() >= state.nextRefresh, "稍后再刷新吧");
  ++state.refreshes;
  state.nextRefresh = shortTime() + REFRESH_WAIT;
  state.start += RECOMMENDED;
  return recommend(role);
}

// Needs no friendship, and works for the role itself and for those who are away.
ServerRepGetRoleResult describe(Role& role, const ClientReqGetRoleInfo& request) {
  Role* const other = role.world().findRole(request.actorId);
  require(other, "没有找到这位玩家");
  const auto& actor = other->actor;
  ServerRepGetRoleResult reply{.name = other->name(),
                               .fight = actor.fightValue,
                               .actorId = other->id(),
                               .sex = actor.sex,
                               .role_info = {.hp = actor.maxHp,
                                             .mp = actor.maxMp,
                                             .attackSpeed = actor.attackSpeed,
                                             .attack = actor.outAttack,
                                             .inDefence = actor.inDefence,
                                             .outDefence = actor.outDefence,
                                             .crit = actor.critRate / RATE_PERCENT,
                                             .hitRate = actor.hitRate / RATE_PERCENT,
                                             .dodgeRate = actor.dodgeRate / RATE_PERCENT,
                                             .knightId = actor.modelId},
                               .job = actor.job,
                               .level = levelOf(*other),
                               .isOnline = seemsOnline(*other)};
  using enum PropActor;
  for (const PropertyIndex part : {P_CLOTHES, P_HAIR, P_EYES, P_MOUTH, P_WEAPON})
    reply.looks.push_back({static_cast<std::uint16_t>(part), getProperty(*other, part)});
  // Mounted skills of which no known entry is found are left out.
  for (const int skillId : mountedSkills(*other))
    if (const KnownSkill* skill = findSkill(*other, skillId)) reply.role_info.skill_info.push_back(*skill);
  for (const auto& [slot, piece] : wornBy(*other)) reply.role_info.equip_list.push_back(piece);
  return reply;
}

// Coming and going

void tellFriends(Role& role, bool isOnline) {
  // Friends get the bare notice and then the full record, which carries the logout time.
  for (Role* other : friendsOf(role)) {
    if (!other->isOnline()) continue;
    other->send(ServerLoginOrOut{role.id(), isOnline});
    sendRecord(*other, role);
  }
}

/// Sends the record of a role that has changed to all its friends.
void sendRecords(Role& role) {
  for (Role* other : friendsOf(role)) sendRecord(*other, role);
}

/// The list does not tell the client which applications are new.
void announceMissed(Role& role) {
  for (FriendApplication& application : acquaintancesOf(role.world()).applications)
    if (application.to == role.id() && std::exchange(application.isMissed, false))
      if (const Role* applicant = role.world().findRole(application.from)) role.send(requestOf(*applicant));
}

void noteLogout(Role& role) { role.state<LastLogout>().time = shortTime(); }

void enter(Role& role) {
  // The client gets its lists before the separate notices that refer to them. The black list goes
  // out as one message for each id, the same as for a fresh block, and ids without a role are
  // skipped.
  sendList(role);
  announceMissed(role);
  for (const std::int64_t id : role.state<BlackList>().ids)
    if (const Role* other = role.world().findRole(id)) role.send(ServerAddBlackOK{id, other->name()});
  tellFriends(role, true);
  // Lets sample people give the answers that a restart of the server has swallowed.
  const std::vector<FriendApplication> waiting = acquaintancesOf(role.world()).applications;
  // Looks at what the role itself has asked for. If a timer from before is still running, the
  // later of the two finds no application and does nothing.
  for (const FriendApplication& application : waiting)
    if (const Role* person = role.world().findRole(application.to); person && application.from == role.id())
      letPersonAnswer(role, *person);
  role.every(MINUTE, noteLogout);  // in case the server crashes
}

void leave(Role& role, const RoleLeft&) {
  // Has to come before `tellFriends`, whose records contain the time of the logout.
  noteLogout(role);
  tellFriends(role, false);
}

void forget(Role& role, const RoleDeleted&) {
  // Friends are told first, because `friendsOf` finds nobody once the friendships are erased.
  for (const Role* other : friendsOf(role)) other->send(ServerDelFriend{role.id()});
  auto& [friendships, applications] = acquaintancesOf(role.world());
  std::erase_if(friendships, [&](const Friendship& friendship) { return friendship.joins(role.id()); });
  std::erase_if(applications, [&](const FriendApplication& application) {
    // Those whom the role had asked still show its application, so their clients are told to drop
    // it. Applications made to the role vanish without a message.
    const Role* const asked = application.from == role.id() ? role.world().findRole(application.to) : nullptr;
    if (asked) asked->send(ServerDelFriend{role.id()});
    return asked || application.from == role.id() || application.to == role.id();
  });
  // Goes through the roles of the whole world, since a black list does not show from outside who
  // is on it.
  for (Role* other : role.world().roles()) other->state<BlackList>().ids.erase(role.id());
}

// The first eight sample people become friends, the next three applicants; with fewer people the
// applicants fall away first. A role that already has friends is left alone, which keeps its
// points from being overwritten.
void giveDemoFriends(Role& role, const DemoRoleCreated&) {
  constexpr std::size_t FRIENDS = 8, APPLICANTS = 3;
  if (!friendsOf(role).empty()) return;
  World& world = role.world();
  const std::vector<Role*> people = samplePeople(world);
  for (std::size_t i = 0; i < std::min(people.size(), FRIENDS + APPLICANTS); ++i) {
    const auto order = static_cast<std::uint32_t>(i);
    if (i >= FRIENDS) {
      // The places 8, 9 and 10 give applications that are 8000, 9000 and 10000 seconds old.
      acquaintancesOf(world).applications.push_back({people[i]->id(), role.id(), shortTime() - order * 1000});
      continue;
    }
    befriend(role, *people[i]);
    // Falls from friend to friend, in whole numbers: 320, 160, 106, 80 and so on down to 40 for
    // the eighth.
    findFriendship(world, role.id(), people[i]->id())->friendly = 320 / (order + 1);
  }
}

}  // namespace

bool areFriends(World& world, std::int64_t one, std::int64_t other) {
  return findFriendship(world, one, other) != nullptr;
}

// Asks whether `role` has blocked the other, not the reverse; callers that need both directions
// ask twice.
bool hasBlocked(Role& role, std::int64_t otherId) { return role.state<BlackList>().ids.contains(otherId); }

// Does nothing for one and the same role or for two who are friends already. Room, black lists and
// open applications are the caller's business. The friendship is stored before the messages,
// because `recordOf` looks it up, and the hooks are notified last, when both clients know of it.
void befriend(Role& one, Role& other) {
  World& world = one.world();
  if (&one == &other || areFriends(world, one.id(), other.id())) return;
  acquaintancesOf(world).friendships.push_back(
      {.first = std::min(one.id(), other.id()), .second = std::max(one.id(), other.id())});
  one.send(ServerAddFriendOK{recordOf(one, other)});
  other.send(ServerAddFriendOK{recordOf(other, one)});
  one.tip("你和" + other.name() + "成了朋友");
  other.tip("你和" + one.name() + "成了朋友");
  one.notify(FriendMade{other.id()});
  other.notify(FriendMade{one.id()});
}

// Does nothing for two who are not friends, and shows no tip. Points are unsigned, so this cannot
// lower a friendship.
void raiseFriendship(Role& one, Role& other, std::uint32_t points) {
  Friendship* const friendship = findFriendship(one.world(), one.id(), other.id());
  if (!friendship) return;
  friendship->friendly += points;
  sendRecord(one, other);
  sendRecord(other, one);
}

void bringCloser(Role& one, Role& other, std::uint32_t points) {
  // `raiseFriendship` checks too, but by then strangers would have been told of points they do not
  // get.
  if (!areFriends(one.world(), one.id(), other.id())) return;
  one.tip("你和" + other.name() + "的情谊+" + std::to_string(points));
  other.tip("你和" + one.name() + "的情谊+" + std::to_string(points));
  raiseFriendship(one, other, points);
}

void addFriendRules(GameServer& server) {
  server.on(ask);
  // A value other than 1 counts as a refusal.
  server.on([](Role& role, const ClientAddResBack& reply) { answer(role, reply.actorId, reply.agree == 1); });
  server.on([](Role& role, const ClientAllAgree&) {
    answerAll(role, true);
    return ServerAllAgree{};
  });
  server.on([](Role& role, const ClientAllRefuse&) {
    answerAll(role, false);
    return ServerAllRefuse{};
  });
  server.on([](Role& role, const ClientGetList&) { sendList(role); });
  server.on([](Role& role, const ClientDelFriend& request) { separate(role, request.actorId); });
  server.on(block);
  server.on(unblock);
  server.on(like);
  server.on(search);
  server.on([](Role& role, const ClientReqRecommendList&) { return recommend(role); });
  server.on(refreshRecommended);
  server.listen([](Role& role, const DayBegun&) {  // for an open window
    // Goes to those with a stored count above 0, whose window would still show yesterday's number;
    // `recommend` reports 0 for the new day.
    if (role.state<Recommendations>().refreshes > 0) role.send(recommend(role));
  });
  server.on(describe);
  server.on([](Role&, const ClientReqGetKnightInfo&) { return ServerRepKnightInfo{}; });
  server.onEntry(Entry::friends, enter);
  server.listen(leave);
  server.listen(forget);
  // Level and name are part of the friends' records. Other changes, such as the fight value, have
  // no listener here and reach friends with the next record that is sent.
  server.listen([](Role& role, const LevelReached&) { sendRecords(role); });
  server.listen([](Role& role, const Renamed&) { sendRecords(role); });
  server.listen(giveDemoFriends);
}

}  // namespace standin

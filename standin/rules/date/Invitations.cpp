/*
 * Brings two single roles together: it proposes candidates, passes invitations on and turns an
 * agreement into a couple. Open invitations are kept in memory, as a list of inviters under the id
 * of each invitee. Sample people are not entered there when they are invited, but answer by a
 * timer. Both ways end in connect, which pairs the two and clears their other invitations. What a
 * role may do in a day is counted in its saved state.
 */
#include "rules/date/Invitations.h"

#include "app/gamedefine/server/RuleDef.h"
#include "config/Carriages.h"
#include "config/Scenes.h"
#include "engine/core/Clock.h"
#include "rules/Profile.h"
#include "rules/date/Booking.h"
#include "rules/friends/Friends.h"
#include "rules/scene/People.h"
#include "schema/remote/command.h"
#include "schema/remote/entityupdate.h"
#include "schema/remote/gamemsg.h"

using namespace Proto::Game;
using namespace Proto::Public;
using Proto::Command::EGateCommand;
using enum Proto::Command::EPublicCommand;

namespace standin {
namespace {

// Compared with the name of an invited person, who then declines when the answer is due.
constexpr std::string_view DECLINING_PERSON = "一苇";
// What inviters are told, after the name
constexpr const char *DECLINED = "婉拒了你的邀请", *IS_TAKEN = "已经有同游的人了", *HAS_LEFT = "离开了";
constexpr int PROPOSALS = 6, ADMIRERS = 2, DAILY_ACCEPTS = 3;
// Both in seconds. The longer one holds back the sample people of a guild while real players may
// still answer.
constexpr double ANSWER_DELAY = 3, TIME_FOR_PLAYERS = 40;

// Lives in memory alone. An id stays in admired, so a role without inviters gets sample ones once
// for as long as this object lives.
struct Invitations {
  std::map<std::int64_t, std::vector<std::int64_t>> invitersOf;
  std::set<std::int64_t> admired;  // the sample people have invited them
};

struct DailyDates {
  int day = 0, refreshes = 0, accepted = 0;
  std::int64_t lastRefresh = 0;
  SAVED(DailyDates, day, refreshes, accepted, lastRefresh);
};

Invitations& invitations(const Role& role) { return role.server().transient<Invitations>(); }

/// Who waits for the role's answer.
std::vector<std::int64_t>& invitersOf(const Role& role) { return invitations(role).invitersOf[role.id()]; }

DailyDates& dailyOf(Role& role) {
  auto& daily = role.state<DailyDates>();
  // A new day sets both counts back to 0 but keeps the time of the last refresh, so that the pause
  // between two searches nearby also holds across midnight. Read the counts through this function,
  // or yesterday's may still be there.
  if (isNewDay(daily.day)) daily = {.day = today(), .lastRefresh = daily.lastRefresh};
  daily.lastRefresh = pastTime(daily.lastRefresh, pv::Clock::now());
  return daily;
}

void answer(Role& inviter, Role& invitee, ELoveTaskReplyType reply) {
  inviter.push(ECmdPublicPartnerReply, SPartnerReply{.fromPlayer = playerCardOf(inviter),
                                                     .toPlayer = playerCardOf(invitee),
                                                     .reply = number(reply)});
}

void decline(Role& inviter, Role& invitee, const std::string& reason = DECLINED) {
  answer(inviter, invitee, ELoveTaskReplyType::ELoveTaskReplyTypeRefuse);
  inviter.tip(invitee.name() + reason);
}

void pushInvitation(Role& inviter, Role& invitee, ELoveTaskInviteType type = {}) {
  invitee.push(ECmdPublicInvitePartner, SInvitePartner{.fromPlayer = playerCardOf(inviter),
                                                       .toPlayerId = static_cast<int>(invitee.id()),
                                                       .inviteType = number(type)});
}

/// Shows the icon of the role's invitations as long as anybody waits for an answer. The client hides it with
/// each refusal, and not at all with an agreement.
void updateIcon(Role& role) {
  // The first inviter who still exists is enough for the icon; ids of deleted roles are passed
  // over. Call this after each change of the list, as it goes by what is left there.
  for (const std::int64_t id : invitersOf(role))
    if (Role* const inviter = role.world().findRole(id)) return pushInvitation(*inviter, role);
  role.push(EGateCommand::ECmdGateLoveTaskRemoveIcon, SClearInviteeStatus{});
}

void declineAll(Role& role, const std::string& reason) {
  // The list is emptied before anybody is told, so updateIcon finds nobody waiting and removes the
  // icon.
  for (const std::int64_t id : std::exchange(invitersOf(role), {}))
    if (Role* const inviter = role.world().findRole(id)) decline(*inviter, role, reason);
  updateIcon(role);
}

/// Withdraws the role's invitations.
void withdrawInvitations(const Role& role) {
  // Invitations are filed under the invitee, so those of one inviter can be found only by going
  // through all the lists. An invitee whose list has not changed gets no push.
  for (auto& [inviteeId, inviters] : invitations(role).invitersOf) {
    if (std::erase(inviters, role.id()) == 0) continue;
    if (Role* const invitee = role.world().findRole(inviteeId)) updateIcon(*invitee);
  }
}

void connect(Role& inviter, Role& invitee) {
  // The two may have invited each other. Neither invitation counts as declined.
  std::erase(invitersOf(inviter), invitee.id());
  std::erase(invitersOf(invitee), inviter.id());
  answer(inviter, invitee, ELoveTaskReplyType::ELoveTaskReplyTypeAgree);
  const auto couple = pairUp(inviter, invitee);
  // Both are taken now. Whoever else has invited one of them is refused, and their own invitations
  // disappear from the lists of others, where an agreement could no longer be kept.
  forBoth(inviter.world(), *couple, [&](Role& role) {
    declineAll(role, IS_TAKEN);
    withdrawInvitations(role);
    showStage(role, ELoveTaskStage::ELoveTaskStageTwo);
    role.push(EGateCommand::ECmdGateLoveTaskBuildContactAfterAgree, pairOf(role.world(), *couple));
  });
  // A sample person who has invited must also book the carriage, as a player would. It does so
  // after 2 * 3 = 6 seconds, if the two are still a couple.
  if (isSamplePerson(inviter))
    later(inviter, couple, 2 * ANSWER_DELAY, [](Role& person, Role&, const CouplePtr& pair) {
      bookCar(person.world(), *pair, number(ELoveTaskFlowerCarType::ELoveTaskCarTypeTwo));
    });
}

/// The roles that could be invited: other players, and the people who live where the rides begin.
std::vector<Role*> singlesFor(Role& role, bool isNearby) {
  std::vector<Role*> singles;
  for (Role* const other : role.world().roles()) {
    const int scene = static_cast<int>(other->place.sceneId);
    // Sample people count only in the scene where the rides begin, whatever isNearby says. Other
    // roles may be anywhere, unless the search is for those nearby: then they must be in the
    // role's own scene.
    const bool isAway = isSamplePerson(*other) ? scene != DateConfig::getLoveTaskMapId()
                                               : isNearby && other->place.sceneId != role.place.sceneId;
    if (other != &role && seemsOnline(*other) && !isAway && !findCouple(*other) &&
        !hasBlocked(*other, role.id()))
      singles.push_back(other);
  }
  return singles;
}

SPublicMiniPlayer portraitOf(Role& role) {
  SPublicMiniPlayer card = playerCardOf(role);
  if (const SceneRow* const scene = scenesReader::getSceneConfig(role.place.sceneId))
    card.location = scene->name;
  card.attributes = {{number(EEntityAttribute::EAttributeClothes),
                      static_cast<int>(getProperty(role, PropertyIndex::P_CLOTHES))},
                     {number(EEntityAttribute::EAttributeHelmet),
                      static_cast<int>(getProperty(role, PropertyIndex::P_HAIR))},
                     {number(EEntityAttribute::EAttributeWeapon),
                      static_cast<int>(getProperty(role, PropertyIndex::P_WEAPON))}};
  return card;
}

void tellRefreshes(Role& role) {
  const DailyDates& daily = dailyOf(role);
  role.push(EGateCommand::ECmdGateLoveTaskFindParnerInfo,
            SFindPartnerInfo{.leftFreeTimes = DateConfig::getRefreshNum() - daily.refreshes,
                             .lastFlushDt = daily.lastRefresh});
}

/// Real players come before the people, who always have time.
void propose(Role& role, bool isNearby) {
  std::vector<Role*> singles = singlesFor(role, isNearby);
  // Puts those online in front. The loop relies on this order, and erasing a pick keeps it.
  std::ranges::partition(singles, &Role::isOnline);
  SFindPartnerRecoPlayers found;
  while (!singles.empty() && std::ssize(found.miniplayers) < PROPOSALS) {
    const auto players = std::ranges::count_if(singles, &Role::isOnline);
    // The draw is limited to the front part while it has anybody left. With 2 players and 5
    // people, it picks from 2, then from 1, then from the 5, 4, 3 and 2 people that remain, which
    // makes 6 cards.
    const auto choices = static_cast<int>(players > 0 ? players : std::ssize(singles));
    const auto pick = singles.begin() + dateDice(role).between(0, choices - 1);
    found.miniplayers.push_back(portraitOf(**pick));
    singles.erase(pick);
  }
  // Proposing costs no refresh by itself; findPartner counts it before it calls this. The
  // proposals at the start of a date are therefore free.
  tellRefreshes(role);
  role.push(ECmdPublicFindPartner, found);
}

void invite(Role& role, Role& other, ELoveTaskInviteType type, double answerDelay = ANSWER_DELAY) {
  if (isSamplePerson(other)) {
    // The timer keeps ids, since either role may be deleted before the answer.
    role.server().after(answerDelay, [&world = role.world(), id = role.id(), personId = other.id()] {
      Role* const inviter = world.findRole(id);
      Role* const person = world.findRole(personId);
      // An inviter who has left or found a partner gets no answer. When several people of a guild
      // were invited, the first to agree thus ends the matter for the rest.
      if (!inviter || !inviter->isOnline() || !person || findCouple(*inviter)) return;
      if (findCouple(*person)) return decline(*inviter, *person, IS_TAKEN);
      if (person->name() == DECLINING_PERSON) return decline(*inviter, *person);
      connect(*inviter, *person);
    });
    return;
  }
  auto& inviters = invitersOf(other);
  // A repeated invitation is shown again but entered once, or declineAll would refuse the same
  // inviter twice.
  if (std::ranges::count(inviters, role.id()) == 0) inviters.push_back(role.id());
  pushInvitation(role, other, type);
  other.push(ECmdPublicNoticeBroadcastMsg,
             SPublicNotice{.publicMiniplayers = {playerCardOf(role)}, .msgKey = "date_invitation"});
}

void requireSingle(const Role& role) { require(!findCouple(role), "你已经有同游的人了"); }

void findPartner(Role& role, const ITaskProxy::findPartner& call) {
  requireSingle(role);
  DailyDates& daily = dailyOf(role);
  const bool isNearby = call.type == ELoveTaskFindPartnerRecoType::ELoveTaskFindPartnerRecoTypeSameCity;
  // The two searches have separate limits: nearby a pause between them, otherwise a number per
  // day. Either is charged before propose, so that the client is sent the new values.
  if (isNearby) {
    require(pv::Clock::now() - daily.lastRefresh >= NEARBY_PAUSE, "稍后再找附近的人吧");
    daily.lastRefresh = pv::Clock::now();
  } else {
    require(daily.refreshes < DateConfig::getRefreshNum(), "今天的刷新次数用完了");
    ++daily.refreshes;
  }
  propose(role, isNearby);
}

void showInviters(Role& role, const ITaskProxy::getInvitePartners&) {
  requireSingle(role);
  auto& inviters = invitersOf(role);
  // The id enters admired only when the list is empty, so a role with real inviters keeps its
  // chance for later. The people are added to the same list and can be answered like anybody else.
  if (inviters.empty() && invitations(role).admired.insert(role.id()).second)
    for (Role* const other : singlesFor(role, /*isNearby=*/false))
      if (isSamplePerson(*other) && std::ssize(inviters) < ADMIRERS) inviters.push_back(other->id());
  SInvitePlayers list;
  for (const std::int64_t id : inviters)
    if (Role* const inviter = role.world().findRole(id)) list.miniplayers.push_back(playerCardOf(*inviter));
  role.push(ECmdPublicLoveGetInvitePartners, list);
}

void reply(Role& role, const ITaskProxy::partnerReply& call) {
  if (call.reply == number(ELoveTaskReplyType::ELoveTaskReplyTypeRefuseAll))
    return declineAll(role, DECLINED);
  Role* const inviter = role.world().findRole(call.actorId);
  // The entry goes even if its inviter has been deleted; only then is it checked whether he
  // exists. An agreement without an entry is refused below, so a client can't pair its role with
  // somebody who has not invited it.
  const bool isInvited = std::erase(invitersOf(role), call.actorId) > 0 && inviter;
  updateIcon(role);
  if (call.reply != number(ELoveTaskReplyType::ELoveTaskReplyTypeAgree)) {
    if (isInvited) decline(*inviter, role);
    return;
  }
  requireSingle(role);
  require(isInvited && seemsOnline(*inviter) && !findCouple(*inviter), "这份邀请已经失效");
  DailyDates& daily = dailyOf(role);
  // The inviter hears of the refusal before the call is refused, as his entry is already gone and
  // nobody else would answer him. With a limit of 3, this meets the fourth agreement of a day.
  if (daily.accepted >= DAILY_ACCEPTS) {
    decline(*inviter, role);
    refuse("今天不能再接受邀请了");
  }
  // Only agreeing counts, not inviting. After the first time the client is told that 2 are left.
  ++daily.accepted;
  role.push(EGateCommand::ECmdGateLoveTaskInviteeInfo,
            SLoveTaskInviteeInfo{.leftTimes = DAILY_ACCEPTS - daily.accepted});
  connect(*inviter, role);
}

void invitePartner(Role& role, const ITaskProxy::invitePartner& call) {
  requireSingle(role);
  if (call.inviteType == ELoveTaskInviteType::ELoveTaskInviteTypeGuild) {
    require(role.actor.guildId != 0, "你还没有加入帮会");
    std::vector<Role*> members = singlesFor(role, /*isNearby=*/false);
    // singlesFor has already left out the role itself, those with a partner and those who have
    // blocked it.
    std::erase_if(members, [&](Role* other) { return other->actor.guildId != role.actor.guildId; });
    // The people leave other players the time to answer.
    const bool hasPlayers = std::ranges::any_of(members, &Role::isOnline);
    for (Role* const other : members)
      invite(role, *other, call.inviteType, hasPlayers ? TIME_FOR_PLAYERS : ANSWER_DELAY);
    return role.tip("已邀请在线的帮众");
  }
  Role* const other = role.world().findRole(call.actorId);
  if (!other)  // deleted since he was proposed; his card would wait for an answer
    role.push(ECmdPublicPartnerReply,
              SPartnerReply{.toPlayer = {.entityId = {.id = call.actorId}},
                            .reply = number(ELoveTaskReplyType::ELoveTaskReplyTypeRefuse)});
  require(other && other != &role, "找不到这位侠士");
  if (!seemsOnline(*other)) return decline(role, *other, "不在线");
  if (findCouple(*other)) return decline(role, *other, IS_TAKEN);
  // Gives no reason but the usual refusal, so the inviter is not told that he is blocked.
  if (hasBlocked(*other, role.id())) return decline(role, *other);
  const bool hasAskedToo = std::ranges::count(invitersOf(role), other->id()) > 0;
  // The other has already invited this role, so inviting him back means agreeing, and uses up one
  // of the day's agreements. With none left, reply would decline him, so an ordinary invitation
  // goes out instead and he may agree.
  if (hasAskedToo && dailyOf(role).accepted < DAILY_ACCEPTS)
    return reply(role,
                 {.actorId = call.actorId, .reply = number(ELoveTaskReplyType::ELoveTaskReplyTypeAgree)});
  invite(role, *other, call.inviteType);
  role.tip("邀请已发出");
}

}  // namespace

void proposePartners(Role& role) { propose(role, /*isNearby=*/false); }

void resumeInvitations(Role& role) {
  SLoveTaskInviteeList unanswered;
  // Goes through all the lists, as the role's own invitations are filed under those who have to
  // answer.
  for (const auto& [inviteeId, inviters] : invitations(role).invitersOf)
    if (std::ranges::count(inviters, role.id()) > 0)
      unanswered.inviteePlayerIds.push_back(static_cast<int>(inviteeId));
  role.push(ECmdGateLoveTaskInviteeList, unanswered);
  updateIcon(role);
}

void endInvitations(Role& role) {
  // Both directions have to end: the role's own entries in other lists, and the entries of those
  // who wait for it, who are told that it has left.
  withdrawInvitations(role);
  declineAll(role, HAS_LEFT);
}

void addInvitationRules(GameServer& server) {
  server.on(findPartner);
  server.on(invitePartner);
  server.on(showInviters);
  server.on(reply);
  server.listen([](Role& role, const DayBegun&) { tellRefreshes(role); });  // for an open window
}

}  // namespace standin

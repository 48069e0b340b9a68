/*
 * Keeps the couples in a map of the server under the ids of both roles, so that either one reaches
 * the same shared Couple and sees what the other has changed. pairUp enters a couple and part
 * takes it out. In between, the rules fetch it through lookups that return null or refuse the
 * call, and put off their steps with later, which drops a step whose date has ended.
 */
#include "rules/date/Couple.h"

#include "rules/Profile.h"
#include "rules/scene/People.h"
#include "rules/scene/Riding.h"
#include "rules/scene/Walking.h"
#include "schema/remote/command.h"

using namespace Proto::Game;
using enum Proto::Command::EPublicCommand;

namespace standin {
namespace {

struct LoveDates {
  std::map<std::int64_t, CouplePtr> coupleOf;
  Dice dice{14};
};

LoveDates& dates(const Role& role) { return role.server().transient<LoveDates>(); }

}  // namespace

CouplePtr findCouple(const Role& role) {
  const auto& couples = dates(role).coupleOf;
  const auto found = couples.find(role.id());
  return found == couples.end() ? nullptr : found->second;
}

CouplePtr coupleOf(const Role& role) {
  const auto couple = findCouple(role);
  require(couple, "你还没有同游的人");
  return couple;
}

CouplePtr ridingCouple(const Role& role) {
  const auto couple = coupleOf(role);
  require(couple->ride.end != 0, "花车还没有出发");
  return couple;
}

Role* partnerOf(Role& role, const Couple& couple) {
  // Whoever is not the inviter gets the inviter, so the role has to be one of the two.
  return role.world().findRole(couple.inviter == role.id() ? couple.invitee : couple.inviter);
}

SPartnerReply pairOf(World& world, const Couple& couple) {
  SPartnerReply pair{.reply = number(ELoveTaskReplyType::ELoveTaskReplyTypeAgree)};
  if (Role* const inviter = world.findRole(couple.inviter)) pair.fromPlayer = playerCardOf(*inviter);
  if (Role* const invitee = world.findRole(couple.invitee)) pair.toPlayer = playerCardOf(*invitee);
  return pair;
}

CouplePtr pairUp(Role& inviter, Role& invitee) {
  const auto couple = std::make_shared<Couple>(Couple{.inviter = inviter.id(), .invitee = invitee.id()});
  for (const Role* const role : {&inviter, &invitee}) dates(*role).coupleOf[role->id()] = couple;
  return couple;
}

void part(World& world, const CouplePtr& couple) {
  forBoth(world, *couple, [](Role& role) {
    dates(role).coupleOf.erase(role.id());
    alight(role);
    if (isSamplePerson(role) && !postureOf(role)) resumeStroll(role);  // unless it meditates with somebody
  });
}

void later(Role& role, const CouplePtr& couple, double seconds,
           std::function<void(Role&, Role& partner, const CouplePtr&)> act) {
  // The timer holds ids and a weak pointer, because a role may be deleted or the date may end
  // before it fires. The comparison with findCouple also stops a step of an old date when the role
  // has a new partner by then.
  role.server().after(seconds, [&world = role.world(), id = role.id(), kept = std::weak_ptr(couple), act] {
    const auto lasting = kept.lock();
    Role* const self = world.findRole(id);
    if (!lasting || !self || findCouple(*self) != lasting) return;
    if (Role* const partner = partnerOf(*self, *lasting)) act(*self, *partner, lasting);
  });
}

void showStage(const Role& role, ELoveTaskStage stage) {
  role.push(ECmdPublicLoveTaskStage, SLoveTaskStageInfo{.stage = stage});
}

void askToGiveUp(const Role& role) {
  // A reminded role is asked this question by begin. With its id taken out, its next call shows
  // the step again, unless it has to book a carriage and can't pay for one.
  coupleOf(role)->reminded.erase(role.id());
  role.push(ECmdPublicLoveTaskGiveUpCruiseNotice, SClearInviteeStatus{});
}

Dice& dateDice(const Role& role) { return dates(role).dice; }

}  // namespace standin

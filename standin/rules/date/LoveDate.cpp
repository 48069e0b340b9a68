// The love date: two roles find each other, ride a flower carriage and draw a heart. Here is what comes next
// for whoever asks 温巧, gives up, leaves the game or comes back; the other files have the steps.
#include "config/Carriages.h"
#include "rules/Mails.h"
#include "rules/date/Booking.h"
#include "rules/date/Heart.h"
#include "rules/date/Invitations.h"
#include "rules/date/Ride.h"
#include "rules/friends/Friends.h"
#include "rules/scene/People.h"
#include "schema/remote/command.h"
#include "schema/remote/gamedef.h"

using namespace Proto::Game;
using Proto::Command::EGateCommand;
using enum Proto::Command::EPublicCommand;

namespace standin {
namespace {

/// Whether a friend has brought the role a letter about the carriages.
struct Recommended {
  bool once = false;
  SAVED(Recommended, once);
};

/// The roles that have left the game and may still return.
struct Absences {
  std::map<std::int64_t, Timers::Id> timers;
};

Timers::Id& absenceOf(const Role& role) { return role.server().transient<Absences>().timers[role.id()]; }

/// The client then asks for the next step, or shows the ride.
void showDate(Role& role, const Couple& couple) {
  role.push(EGateCommand::ECmdGateLoveTaskBuildContactAfterAgree, pairOf(role.world(), couple));
  if (couple.car != 0) role.push(ECmdPublicChooseFlowerCarInfo, SFlowerCarInfo{.flowerCarType = couple.car});
  if (couple.ride.end == 0) return;
  showRide(role, couple);
  showHeart(role, couple);
}

/// Begins or continues a date, or lets the invitee get in. A role that has put a question off is asked again,
/// and then whether it wants to end the date. So is at once who would have to book a carriage, and can't pay
/// for any.
void begin(Role& role, const ITaskProxy::getLoveTask&) {
  const auto couple = findCouple(role);
  if (!couple) {
    showStage(role, ELoveTaskStage::ELoveTaskStageOne);
    return proposePartners(role);
  }
  const bool isOnTheWay = couple->ride.end != 0;
  const bool isStuck = couple->car == 0 && couple->inviter == role.id() && !canBookAny(role);
  if (!isOnTheWay && (couple->reminded.contains(role.id()) || isStuck)) return askToGiveUp(role);
  couple->reminded.insert(role.id());
  if (role.id() == couple->invitee)
    couple->ride.inviteeComes = isOnTheWay ? std::optional(true) : std::nullopt;
  showDate(role, *couple);
}

void leaveCouple(Role& role, const CouplePtr& couple) {
  if (Role* const partner = partnerOf(role, *couple))
    partner->push(EGateCommand::ECmdGateLoveTaskInviteeGiveUpCruise, SClearInviteeStatus{});
  part(role.world(), couple);
}

/// The question may be older than the ride.
void giveUp(Role& role, const ITaskProxy::giveUpCruise&) {
  const auto couple = coupleOf(role);
  require(couple->ride.end == 0, "花车已经出发了");
  leaveCouple(role, couple);
}

// Coming and going

void showOnline(Role& role, const Couple& couple, bool online) {
  Role* const partner = partnerOf(role, couple);
  if (!partner) return;
  partner->push(ECmdPublicLoveTaskPlayerOnlineStatus,
                SLoveTaskPlayerOnlineStatus{.actorId = static_cast<int>(role.id()), .online = online});
  if (online)
    partner->tip(role.name() + "回来了");
  else if (couple.ride.end != 0)
    partner->tip(role.name() + "掉线了，回来还能接着同游");
}

/// Nobody has to wait for a role that does not return: its invitations end, and its partner may leave.
void letOthersGo(Role& role) {
  endInvitations(role);
  const auto couple = findCouple(role);
  if (!couple || couple->ride.end != 0) return;
  Role* const partner = partnerOf(role, *couple);
  if (!partner || !partner->isOnline()) return part(role.world(), couple);
  askToGiveUp(*partner);
}

void leave(Role& role, const RoleLeft&) {
  constexpr double PATIENCE = 40;
  if (const auto couple = findCouple(role)) showOnline(role, *couple, false);
  absenceOf(role) = role.server().after(PATIENCE, [&world = role.world(), id = role.id()] {
    if (Role* const self = world.findRole(id)) letOthersGo(*self);
  });
}

/// A partner on the way gets the gifts at once.
void onDeleted(Role& role, const RoleDeleted&) {
  endInvitations(role);
  const auto couple = findCouple(role);
  if (!couple) return;
  if (couple->ride.end != 0)
    endRide(role.world(), couple);
  else
    leaveCouple(role, couple);
}

void resume(Role& role) {
  role.server().cancel(absenceOf(role));
  payBack(role);
  const auto couple = findCouple(role);
  if (!couple) {
    giveGifts(role);
    return resumeInvitations(role);
  }
  showOnline(role, *couple, true);
  showDate(role, *couple);
  if (couple->ride.end != 0) pickUpPartner(role, *couple);
}

/// Two friends would not guess what 温巧's carriages are good for.
void recommend(Role& role, const FriendMade& made) {
  const Role* const other = role.world().findRole(made.friendId);
  if (!other || isSamplePerson(*other) || std::exchange(role.state<Recommended>().once, true)) return;
  const std::int64_t fare = DateConfig::getCarriageConfigByType(1)->cost;  // of the only one for silver
  sendMail(role, {.sender = "温巧",
                  .title = "花车有两个座",
                  .text = "听说你交了位朋友。我的花车正好两个座，能绕村一圈，路上还能一起画颗心。头一回的车钱"
                          "我垫了，到广场来找我。",
                  .items = toAttachments({{number(Proto::Public::EReward::ERewardGold), 0, fare}})});
}

}  // namespace

void addLoveDateRules(GameServer& server) {
  addInvitationRules(server);
  addBookingRules(server);
  addRideRules(server);
  addHeartRules(server);
  server.on(begin);
  server.on(giveUp);
  server.listen(leave);
  server.listen(onDeleted);
  server.listen(recommend);
  server.onEntry(Entry::other, resume);
}

}  // namespace standin

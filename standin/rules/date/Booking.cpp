/*
 * Books a carriage for a couple, brings the two together and starts their ride. chooseCar() only
 * notes the carriage in the couple; the fare is taken in setOff(), which start(), a call or a
 * reply can lead to. The handlers share the couple's state: car 0 means that nothing is booked,
 * and a ride whose end is 0 has not begun. Sample people answer by themselves, while players are
 * sent a message and reply.
 */
#include "rules/date/Booking.h"

#include "config/Carriages.h"
#include "rules/date/Ride.h"
#include "rules/scene/Occupation.h"
#include "rules/scene/People.h"
#include "rules/scene/Stage.h"
#include "schema/remote/command.h"

using namespace Proto::Game;
using enum Proto::Command::EPublicCommand;

namespace standin {
namespace {

constexpr const char* NO_FARE = "你的钱不够付车钱";

/// Of older saves, in which a carriage was paid for when it was booked.
struct BookedCarriage {
  // The carriage still to be paid back, or 0. payBack() clears it.
  int car = 0;
  SAVED(BookedCarriage, car);
};

// Unit 1 is coins, 2 is ingots, and other units count as bound ingots.
Cost priceOf(const CarriageRow& carriage) {
  const auto price = carriage.unit == 1 ? coins : carriage.unit == 2 ? ingots : boundIngots;
  return price(carriage.cost);
}

bool canPayFor(Role& role, const CarriageRow& carriage) {
  return canTrade(role, {.take = {priceOf(carriage)}});
}

/// The inviter pays as the carriage sets off. If he can't any more, he may end the date, since no other
/// carriage can be booked.
void payFare(Role& inviter, const Couple& couple) {
  if (isSamplePerson(inviter)) return;
  const CarriageRow& carriage = *DateConfig::getCarriageConfigByType(couple.car);
  // Checked again, because the money may have been spent since the booking.
  if (!canPayFor(inviter, carriage)) {
    askToGiveUp(inviter);
    refuse(NO_FARE);
  }
  take(inviter, {priceOf(carriage)});
}

bool isWhereRidesBegin(const Role& role) {
  return role.isOnline() && static_cast<int>(role.place.sceneId) == DateConfig::getLoveTaskMapId();
}

bool isAtCarriages(Role& role) {
  // The scene comes first, since a distance means nothing between positions in different scenes.
  if (!isWhereRidesBegin(role)) return false;
  const pv::Point keeper = stageOf(role).terrain.centreOf(DateConfig::getNpcPosition());
  return pv::Point::distance(positionOf(role), keeper) < DateConfig::getDistance();
}

void setOff(Role& role, const CouplePtr& couple) {
  // The role here is whoever sets the ride off, which can be the invitee. The fare still comes
  // from the inviter.
  require(isWhereRidesBegin(role), "先到花车旁边来吧");
  Role* const inviter = role.world().findRole(couple->inviter);
  Role* const invitee = role.world().findRole(couple->invitee);
  if (!inviter || !invitee) return;
  payFare(*inviter, *couple);
  auto& inviteeComes = couple->ride.inviteeComes;
  // Only if no answer is stored does it count whether the invitee stands near the carriages. A
  // stored refusal is an answer too and stays.
  if (!inviteeComes) inviteeComes = isAtCarriages(*invitee);
  beginRide(role, couple);
}

void chooseCar(Role& role, const ITaskProxy::chooseFlowerCar& call) {
  const auto couple = coupleOf(role);
  require(couple->inviter == role.id() && couple->car == 0, "花车已经订好了");
  const CarriageRow* const carriage = DateConfig::getCarriageConfigByType(call.flowerCarType);
  require(carriage, "没有这种花车");
  // Only a check. Nothing is taken until the carriage sets off.
  require(canPayFor(role, *carriage), NO_FARE);
  bookCar(role.world(), *couple, carriage->type);
}

void start(Role& role, const ITaskProxy::startCruise&) {
  const auto couple = coupleOf(role);
  require(couple->inviter == role.id() && couple->car != 0, "先订一辆花车吧");
  require(couple->ride.end == 0, "花车已经出发了");
  setOff(role, couple);
}

/// A person comes at once, and if the carriage is his, sets off.
void callPartner(Role& role, const ITaskProxy::callPartnerStartCruise&) {
  const auto couple = coupleOf(role);
  require(couple->car != 0 && couple->ride.end == 0, "现在不用叫人");
  Role* const partner = partnerOf(role, *couple);
  require(partner && seemsOnline(*partner), "对方不在线");
  couple->reminded.erase(role.id());
  couple->ride.inviteeComes.reset();  // whatever he has answered to an earlier call
  // For a player the call ends here, and the ride waits for his reply or for the inviter's start.
  if (!isSamplePerson(*partner)) {
    partner->push(ECmdPublicLoveCallPartner, pairOf(role.world(), *couple));
    return role.tip("已经去叫" + partner->name() + "了");
  }
  interrupt(*partner);  // somebody may be meditating with it
  // The person walks over only if he is strolling on the caller's stage. If the walk takes 4
  // seconds, the rest follows after 5.
  const double seconds = stageOf(role).strollers.contains(partner->id()) ? walkUpTo(*partner, role) : 0;
  later(role, couple, seconds + 1, [](Role& self, Role&, const CouplePtr& pair) {
    // The ride may have begun or the caller may have left during the wait, so both are checked
    // again.
    if (pair->ride.end != 0 || !isWhereRidesBegin(self)) return;
    // A calling inviter just hears that his partner has come, and starts the ride himself.
    // Otherwise the person is the inviter, so the ride begins at once, and payFare() charges him
    // nothing.
    if (pair->inviter == self.id())
      self.push(ECmdPublicLoveReplyCall, pairOf(self.world(), *pair));
    else
      setOff(self, pair);
  });
}

void replyToCall(Role& role, const ITaskProxy::replyCall& call) {
  const auto couple = coupleOf(role);
  Role* const partner = partnerOf(role, *couple);
  require(partner && couple->car != 0 && couple->ride.end == 0, "花车已经出发了");
  const bool agrees = call.reply == number(ELoveTaskReplyType::ELoveTaskReplyTypeAgree);
  if (isSamplePerson(*partner) && agrees) return setOff(role, couple);
  // Only the invitee's answer is stored, for setOff() to use. An inviter's answer is just passed
  // on.
  if (role.id() == couple->invitee) couple->ride.inviteeComes = agrees;
  auto pair = pairOf(role.world(), *couple);
  pair.reply = call.reply;
  partner->push(ECmdPublicLoveReplyCall, pair);
}

}  // namespace

// Neither checks nor takes the fare, so a caller has to see to that, as chooseCar() does. Both of
// the couple are shown the next stage and the result.
void bookCar(World& world, Couple& couple, int car) {
  couple.car = car;
  couple.reminded.clear();
  forBoth(world, couple, [&](Role& role) {
    showStage(role, ELoveTaskStage::ELoveTaskStageThree);
    role.push(ECmdPublicChooseFlowerCarResult,
              SFlowerCarInfo{.flowerCarType = car,
                             .fromPlayerId = static_cast<int>(couple.inviter),
                             .toPlayerId = static_cast<int>(couple.invitee)});
  });
}

// True if at least one of the three types has a row and the role can pay for it now.
bool canBookAny(Role& role) {
  using enum ELoveTaskFlowerCarType;
  return std::ranges::any_of(std::array{ELoveTaskCarTypeOne, ELoveTaskCarTypeTwo, ELoveTaskCarTypeThree},
                             [&role](ELoveTaskFlowerCarType type) {
                               const CarriageRow* row = DateConfig::getCarriageConfigByType(number(type));
                               return row && canPayFor(role, *row);
                             });
}

void payBack(Role& role) {
  int& car = role.state<BookedCarriage>().car;
  const CarriageRow* const carriage = DateConfig::getCarriageConfigByType(car);
  // The carriage is cleared only once the money was given. If that fails, the debt stays for a
  // later try, and after a success it can't be paid twice.
  if (carriage && tryToGive(role, priceOf(*carriage))) car = 0;
}

void addBookingRules(GameServer& server) {
  server.on(chooseCar);
  server.on(start);
  server.on(callPartner);
  server.on(replyToCall);
}

}  // namespace standin

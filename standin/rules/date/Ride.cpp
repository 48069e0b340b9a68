/*
 * Runs a couple's carriage ride, from boarding to the gifts. beginRide sets the end time, notes
 * the gifts that each player is owed, seats both and starts two timers: rollOn, which sends the
 * carriage from stop to stop, and one that ends the ride. endRide parts the couple and then pays
 * whoever is online. The running ride is kept in couple.ride, which both roles share, while the
 * owed gifts are saved with each role and so outlast the couple.
 */
#include "rules/date/Ride.h"

#include "config/Carriages.h"
#include "config/Models.h"
#include "engine/core/Clock.h"
#include "rules/Mails.h"
#include "rules/date/Heart.h"
#include "rules/fight/Fights.h"
#include "rules/friends/Friends.h"
#include "rules/scene/Encounters.h"
#include "rules/scene/Occupation.h"
#include "rules/scene/People.h"
#include "rules/scene/Riding.h"
#include "rules/scene/Stage.h"
#include "rules/scene/Walking.h"
#include "schema/remote/command.h"

using namespace Proto::Game;
using Proto::Command::EGateCommand;
using enum Proto::Command::EPublicCommand;

namespace standin {
namespace {

/// The ride whose gifts a player has still to get. Saved, since the couples end with the server.
struct OwedRide {
  int car = 0;  // 0: none
  // Chooses the list of rewards, together with the car.
  bool isInviter = false;
  SAVED(OwedRide, car, isInviter);
};

/// The inviter, unless a sample person would drive. Null after that role has been deleted.
Role* whoDrives(World& world, const Couple& couple) {
  // If the inviter is gone, the result is null even while the invitee still exists, so callers
  // have to check it.
  Role* const inviter = world.findRole(couple.inviter);
  return inviter && isSamplePerson(*inviter) ? world.findRole(couple.invitee) : inviter;
}

/// Nobody is fetched from another scene or out of a fight, nor who has not come to the carriages.
bool canBoard(Role& role, const Role& driver, const Couple& couple) {
  // An invitation without an answer counts as a refusal here. The driver must be among the role's
  // neighbours, compared by address.
  return role.isOnline() && couple.ride.inviteeComes.value_or(false) && !isFighting(role) &&
         std::ranges::count(role.neighbours(), &driver) > 0;
}

int rideModelOf(const CarriageRow& carriage, World& world, const Couple& couple) {
  std::array<modelResReader::Rider, 2> riders;
  forBoth(world, couple, [&](const Role& role) {
    // The comparison is the index: false puts the inviter into slot 0, true the invitee into slot
    // 1.
    riders[role.id() == couple.invitee] = {.isWoman = role.actor.sex == ESexType::enSexGirl,
                                           .hair = static_cast<int>(role.actor.hair)};
  });
  return modelResReader::withRiders(carriage.rideModelId, riders);
}

/// The driver looks like the carriage with both in it, and the other one rides along.
void takeSeat(Role& role, const Couple& couple) {
  Role* const driver = whoDrives(role.world(), couple);
  const CarriageRow* const carriage = DateConfig::getCarriageConfigByType(couple.car);
  if (!driver || !carriage) return;
  // A sample person boards without the checks of canBoard. A player who fails them stays on foot,
  // and the ride goes on.
  if (&role == driver)
    drive(role, rideModelOf(*carriage, role.world(), couple));
  else if (isSamplePerson(role) || canBoard(role, *driver, couple))
    board(role, *driver);
}

/// A way with room for a carriage, which would hide the roofs beside an alley. It leads away from all earlier
/// stops. Nothing if none turns up.
std::optional<pv::Point> findRoad(Role& driver, const std::vector<pv::Point>& stops) {
  const Terrain& terrain = stageOf(driver).terrain;
  const pv::Point start = positionOf(driver);
  const auto hasRoom = [&](pv::Point point) {
    // Only the tiles at x - 1 and x + 1 are checked: a way over (5, 9) needs (4, 9) and (6, 9)
    // open. Tiles within one of the start are exempt, or a carriage standing in a narrow place
    // could never get out.
    const pv::Point tile = terrain.tileOf(point), side{1, 0};
    return tilesBetween(tile, terrain.tileOf(start)) <= 1 ||
           (terrain.isOpen(tile - side) && terrain.isOpen(tile + side));
  };
  std::map<double, pv::Point> ends;  // by the distance to the nearest stop
  for (int tries = 0; tries < 12; ++tries) {
    const auto end = findStroll(driver, terrain.tileOf(start), dateDice(driver));
    if (!end || !std::ranges::all_of(terrain.line(start, *end), hasRoom)) continue;
    // An end counts by its nearest stop. One that is 8 from the start but 3 from an earlier stop
    // gets the key 3 and loses to one that is 6 from all of them. The map is sorted, so its last
    // entry is the farthest.
    double distance = pv::Point::distance(*end, start);
    for (const pv::Point stop : stops) distance = std::min(distance, pv::Point::distance(*end, stop));
    ends.emplace(distance, *end);
  }
  if (ends.empty()) return {};
  return ends.rbegin()->second;
}

/// The horse knows the way, until the driver takes the reins.
void rollOn(Role& driver, const CouplePtr& couple, pv::Point stop) {
  constexpr double BREATH = 2;  // seconds
  later(driver, couple, BREATH, [stop](Role& self, Role&, const CouplePtr& pair) {
    // Returning without a new timer stops the rolling for good, here as well as below where the
    // driver has gone elsewhere. Only the cases in between try again, every two seconds and with
    // the same stop.
    if (pair->ride.isHeld) return;
    if (!self.isOnline() || !isRiding(self) || isFighting(self) || isOccupied(self) || isWalking(self))
      return rollOn(self, pair, stop);
    const Terrain& terrain = stageOf(self).terrain;
    if (tilesBetween(terrain.tileOf(positionOf(self)), terrain.tileOf(stop)) > 1) return;  // he drives
    // The present place has to be noted before the search, so that the next way leads away from
    // it, too. If no way is found, the old stop is kept and the search is repeated after the next
    // breath.
    pair->ride.stops.push_back(positionOf(self));
    const auto next = findRoad(self, pair->ride.stops);
    if (next) sendOnItsWay(self, *next);
    rollOn(self, pair, next.value_or(stop));
  });
}

/// A person returns the kindness.
void interact(Role& role, const ITaskProxy::loveTaskInteractive& call) {
  constexpr double ANSWER_DELAY = 6;
  const auto couple = ridingCouple(role);
  SInteractInfo& deeds = couple->ride.deeds[role.id()];
  // Both requirements come before the count, so a refused call does not use up the one interaction
  // of the ride.
  require(deeds.interactiveTimes == 0, "这一路已经互动过了");
  Role* const partner = partnerOf(role, *couple);
  require(partner && seemsOnline(*partner), "对方不在线");
  ++deeds.interactiveTimes;
  role.push(ECmdPublicLoveTaskInteractiveInfo, deeds);
  partner->push(ECmdPublicLoveTaskInteractive,
                SLoveTaskTaskInteractInfo{.partnerId = static_cast<int>(role.id()), .type = call.type});
  if (!isSamplePerson(*partner)) return;
  // The same gesture comes back after six seconds, now under the person's id. Players answer by a
  // call of their own, so nothing is sent for them.
  later(role, couple, ANSWER_DELAY, [type = call.type](Role& self, Role& person, const CouplePtr&) {
    self.push(ECmdPublicLoveTaskInteractive,
              SLoveTaskTaskInteractInfo{.partnerId = static_cast<int>(person.id()), .type = type});
  });
}

/// Nobody tells when a talk is over.
void waitForTalk(Role& role, const NpcTalkedTo&) {
  // Whichever of the two talks, rollOn finds the mark at its next turn and gives up.
  if (isRiding(role)) coupleOf(role)->ride.isHeld = true;
}

/// Where one of them goes alone, the ride is over for both.
void getOff(Role& role, const SceneEntered&) {
  if (isSeparated(role)) endRide(role.world(), coupleOf(role));
}

}  // namespace

void beginRide(Role& role, const CouplePtr& couple) {
  constexpr int DURATION = 120;
  // Must be set before showRide, which sends the seconds left. An end other than 0 also tells the
  // listener for FightEnded that the couple is riding.
  couple->ride.end = pv::Clock::now() + DURATION;
  forBoth(role.world(), *couple, [&](Role& each) {
    // Noted at the start, so that a ride cut short by a server stop is paid as well. A sample
    // person has no such note, and giveGifts then gives it nothing.
    if (!isSamplePerson(each)) each.state<OwedRide>() = {couple->car, each.id() == couple->inviter};
    // Seats the role first, because the choice of the tip below asks whether it rides and who
    // drives.
    showRide(each, *couple);
    each.tip(!isRiding(each)  ? "花车先出发了，礼物也有你的一份"
             : driverOf(each) ? "对方赶车，你只管看风景"
                              : "花车由你来赶，点哪儿就去哪儿");
    if (isSamplePerson(each)) letPersonDraw(each, couple);
  });
  if (Role* const driver = whoDrives(role.world(), *couple)) rollOn(*driver, couple, positionOf(*driver));
  later(role, couple, DURATION,
        [](Role& self, Role&, const CouplePtr& pair) { endRide(self.world(), pair); });
}

void endRide(World& world, const CouplePtr& couple) {
  constexpr std::uint32_t FRIENDSHIP = 10;
  // The couple object is still needed after the parting: its ids lead to the two roles.
  part(world, couple);
  forBoth(world, *couple, [](Role& role) {
    if (role.isOnline()) giveGifts(role);
  });
  Role *const inviter = world.findRole(couple->inviter), *const invitee = world.findRole(couple->invitee);
  // A deleted role leaves nobody to be closer to.
  if (inviter && invitee) bringCloser(*inviter, *invitee, FRIENDSHIP);
}

void giveGifts(Role& role) {
  constexpr int EXPERIENCE_PER_LEVEL = 60;
  // The note is cleared as it is read, so a second call, at the end of the ride or at an entry,
  // finds car 0 and gives nothing.
  const auto [car, isInviter] = std::exchange(role.state<OwedRide>(), OwedRide{});
  if (car == 0) return;
  // The car's number is a factor, too: level 30 in car 2 gets 30 * 60 * 2 = 3600.
  const int gain = role.actor.level * EXPERIENCE_PER_LEVEL * car;
  give(role, {experience(gain)});
  storeOrMail(role, toAwards(DateConfig::getRewards(car, isInviter)),
              {.sender = "花车行", .title = "花车上的礼物", .text = "你的背包装不下了，礼物随信送到。"});
  role.push(ECmdPublicLoveTaskEndCruise, SCruiseParnter{.flowerCarType = car});
  role.push(ECmdGateLoveTaskCruiseEndRewardTip,
            SCruiseEndRewardTip{.flowerCarType = car, .rewardExp = gain, .isFromPlayer = isInviter});
}

void showRide(Role& role, const Couple& couple) {
  takeSeat(role, couple);
  showStage(role, ELoveTaskStage::ELoveTaskStageFour);
  role.push(ECmdPublicLoveTaskStartCruise, SCruiseParnter{.flowerCarType = couple.car});
  role.push(EGateCommand::ECmdGateLoveTaskCruiseTip,
            SCruiseTip{.leftSec = static_cast<int>(couple.ride.end - pv::Clock::now())});
  const auto& deeds = couple.ride.deeds;
  // Looks the record up without creating one; a role that has not interacted yet is sent zeros.
  const auto own = deeds.find(role.id());
  role.push(ECmdPublicLoveTaskInteractiveInfo, own == deeds.end() ? SInteractInfo{} : own->second);
}

void pickUpPartner(Role& role, const Couple& couple) {
  constexpr double WAITING_TILES = 3;
  Role* const partner = partnerOf(role, couple);
  if (&role != whoDrives(role.world(), couple) || !partner || !partner->isOnline()) return;
  const Terrain& terrain = stageOf(role).terrain;
  // canBoard goes first: it makes sure that the two are neighbours, and only then does a distance
  // between their tiles mean anything. Farther than three tiles away, the partner is left where he
  // stands.
  if (canBoard(*partner, role, couple) &&
      tilesBetween(terrain.tileOf(positionOf(*partner)), terrain.tileOf(positionOf(role))) <= WAITING_TILES)
    takeSeat(*partner, couple);
}

void addRideRules(GameServer& server) {
  server.on([](Role& role, const ITaskProxy::jionCruise&) { showRide(role, *ridingCouple(role)); });
  server.on([](Role& role, const ITaskProxy::endCruise&) { endRide(role.world(), ridingCouple(role)); });
  server.on(interact);
  server.listen(waitForTalk);
  server.listen(getOff);
  server.listen([](Role& role, const FightBegins&) {
    if (driverOf(role)) alight(role);  // the carriage may drive on
  });
  server.listen([](Role& role, const FightEnded&) {
    // The passenger had to get out for the fight and may now board again, if the driver is still
    // near. A couple whose ride has not begun has an end of 0 and is passed over.
    if (const auto couple = findCouple(role); couple && couple->ride.end != 0) takeSeat(role, *couple);
  });
}

}  // namespace standin

// The love date: two roles find each other, ride a flower carriage and draw a heart. Of the sample people in
// the village all but one accept an invitation, and two invite whoever asks who has.
#include "Rules.h"
#include "app/gamedefine/server/RuleDef.h"
#include "config/Carriages.h"
#include "config/Models.h"
#include "config/Scenes.h"
#include "engine/core/Clock.h"
#include "rules/Mails.h"
#include "rules/Profile.h"
#include "rules/fight/Fights.h"
#include "rules/friends/Friends.h"
#include "rules/scene/Encounters.h"
#include "rules/scene/Occupation.h"
#include "rules/scene/People.h"
#include "rules/scene/Riding.h"
#include "rules/scene/Stage.h"
#include "rules/scene/Walking.h"
#include "schema/remote/command.h"
#include "schema/remote/entityupdate.h"
#include "schema/remote/gamemsg.h"
#include "schema/remote/task.h"

using namespace Proto::Game;
using namespace Proto::Public;
using Proto::Command::EGateCommand;
using enum Proto::Command::EPublicCommand;

namespace standin {
namespace {

constexpr std::string_view DECLINING_PERSON = "一苇";
constexpr const char* CARRIAGE_YARD = "花车行";
constexpr const char* NO_FARE = "你的钱不够付车钱";
// What inviters are told, after the name
constexpr const char *DECLINED = "婉拒了你的邀请", *IS_TAKEN = "已经有同游的人了", *HAS_LEFT = "离开了";
constexpr int PROPOSALS = 6, ADMIRERS = 2, DAILY_ACCEPTS = 3;
constexpr int RIDE = 120, PATIENCE = 40;
constexpr double ANSWER_DELAY = 3, DRAWING_TIME = 6;
constexpr int EXPERIENCE_PER_LEVEL = 60;

/// Two roles between the invitation and the end of their ride.
struct Couple {
  std::int64_t inviter = 0, invitee = 0;
  int car = 0;
  std::int64_t end = 0;              // of the ride; 0 before it
  std::optional<bool> inviteeComes;  // as far as he has answered
  bool isHeld = false;               // the horse waits for the driver
  std::vector<pv::Point> stops;      // where it has been by itself
  std::set<std::int64_t> reminded;   // they have asked for the next step, and not taken it
  std::map<std::int64_t, SInteractInfo> deeds;
  std::map<std::int64_t, SeqPoint> halves;  // of the heart
  bool isDrawn = false;
};
using CouplePtr = std::shared_ptr<Couple>;

/// The couples and invitations. They last as long as the server runs, so a lost line does not end a date.
struct LoveDates {
  std::map<std::int64_t, CouplePtr> coupleOf;
  std::map<std::int64_t, std::vector<std::int64_t>> invitersOf;
  std::set<std::int64_t> admired;               // the sample people have invited them
  std::map<std::int64_t, Timers::Id> absences;  // of roles that may still return
  Dice dice{14};  // of its own, so that it doesn't change what a seeded test draws
};

struct DailyDates {
  int day = 0, refreshes = 0, accepted = 0;
  std::int64_t lastRefresh = 0;
  SAVED(DailyDates, day, refreshes, accepted, lastRefresh);
};

/// Of older saves, in which a carriage was paid for when it was booked.
struct BookedCarriage {
  int car = 0;
  SAVED(BookedCarriage, car);
};

/// Whether a friend has brought the role a letter about the carriages.
struct Recommended {
  bool once = false;
  SAVED(Recommended, once);
};

/// The ride whose gifts a player has still to get. Saved, since the couples end with the server.
struct OwedRide {
  int car = 0;  // 0: none
  bool isInviter = false;
  SAVED(OwedRide, car, isInviter);
};

LoveDates& dates(const Role& role) { return role.server().transient<LoveDates>(); }

DailyDates& dailyOf(Role& role) {
  auto& daily = role.state<DailyDates>();
  if (isNewDay(daily.day)) daily = {.day = today(), .lastRefresh = daily.lastRefresh};
  daily.lastRefresh = pastTime(daily.lastRefresh, pv::Clock::now());
  return daily;
}

bool isPresent(const Role& role) { return role.isOnline() || isSamplePerson(role); }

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
  require(couple->end != 0, "花车还没有出发");
  return couple;
}

/// Null after the role has been deleted.
Role* partnerOf(Role& role, const Couple& couple) {
  return role.world().findRole(couple.inviter == role.id() ? couple.invitee : couple.inviter);
}

/// The inviter, unless a sample person would drive. Null after that role has been deleted.
Role* driverOf(World& world, const Couple& couple) {
  Role* const inviter = world.findRole(couple.inviter);
  return inviter && isSamplePerson(*inviter) ? world.findRole(couple.invitee) : inviter;
}

void forBoth(World& world, const Couple& couple, const auto& act) {
  for (const std::int64_t id : {couple.inviter, couple.invitee})
    if (Role* const role = world.findRole(id)) act(*role);
}

SPartnerReply pairOf(World& world, const Couple& couple) {
  SPartnerReply pair{.reply = number(ELoveTaskReplyType::ELoveTaskReplyTypeAgree)};
  if (Role* const inviter = world.findRole(couple.inviter)) pair.fromPlayer = playerCardOf(*inviter);
  if (Role* const invitee = world.findRole(couple.invitee)) pair.toPlayer = playerCardOf(*invitee);
  return pair;
}

/// Calls `act` after that time, if the two are still a couple and both exist.
void later(Role& role, const CouplePtr& couple, double seconds,
           std::function<void(Role&, Role& partner, const CouplePtr&)> act) {
  role.server().after(seconds, [&world = role.world(), id = role.id(), kept = std::weak_ptr(couple), act] {
    const auto lasting = kept.lock();
    Role* const self = world.findRole(id);
    if (!lasting || !self || findCouple(*self) != lasting) return;
    if (Role* const partner = partnerOf(*self, *lasting)) act(*self, *partner, lasting);
  });
}

void askToGiveUp(const Role& role) { role.push(ECmdPublicLoveTaskGiveUpCruiseNotice, SClearInviteeStatus{}); }

void showStage(const Role& role, ELoveTaskStage stage) {
  role.push(ECmdPublicLoveTaskStage, SLoveTaskStageInfo{.stage = stage});
}

Cost priceOf(const CarriageRow& carriage) {
  const auto price = carriage.unit == 1 ? coins : carriage.unit == 2 ? ingots : boundIngots;
  return price(carriage.cost);
}

bool canPayFor(Role& role, const CarriageRow& carriage) {
  return canTrade(role, {.take = {priceOf(carriage)}});
}

/// The inviter pays as the carriage sets off. If he can't any more, he may end the date, since no other
/// carriage can be booked.
bool payFare(Role& inviter, const Couple& couple) {
  if (isSamplePerson(inviter)) return true;
  const CarriageRow& carriage = *DateConfig::getCarriageConfigByType(couple.car);
  if (!canPayFor(inviter, carriage)) {
    inviter.tip(NO_FARE);
    askToGiveUp(inviter);
    return false;
  }
  take(inviter, {priceOf(carriage)});
  return true;
}

/// What older saves have taken for a carriage that has never set off.
void payBack(Role& role) {
  const int car = std::exchange(role.state<BookedCarriage>().car, 0);
  if (const CarriageRow* const carriage = DateConfig::getCarriageConfigByType(car))
    tryToGive(role, priceOf(*carriage));
}

void part(World& world, const CouplePtr& couple) {
  forBoth(world, *couple, [&](Role& role) {
    dates(role).coupleOf.erase(role.id());
    alight(role);
    if (isSamplePerson(role) && !postureOf(role)) resumeStroll(role);  // unless it meditates with somebody
  });
}

// The ride

/// A steady hand, a little beside the template.
SeqPoint drawnByPerson(Dice& dice) {
  const double phase = dice.between(0, 6), reach = dice.between(3, 8);
  SeqPoint half;
  for (const pv::Point point : DateConfig::getConfigDots()) {
    const double turn = phase + 0.16 * static_cast<double>(half.size());
    half.push_back({.x = static_cast<std::int16_t>(std::max(0.0, point.x + reach * std::sin(turn))),
                    .y = static_cast<std::int16_t>(point.y + reach * std::cos(turn))});
  }
  return half;
}

/// How well two halves match, in percent: 100 less twice the average distance of their points.
int compare(const SeqPoint& one, const SeqPoint& other) {
  double apart = 0;
  for (std::size_t i = 0; i < one.size(); ++i)
    apart += std::hypot(one[i].x - other[i].x, one[i].y - other[i].y);
  return std::clamp(100 - static_cast<int>(2 * apart / static_cast<double>(one.size())), 0, 100);
}

void takeHalf(Role& role, const CouplePtr& couple, const SeqPoint& half) {
  Role* const partner = partnerOf(role, *couple);
  if (!partner || couple->isDrawn) return;
  couple->halves[role.id()] = half;
  if (const auto other = couple->halves.find(partner->id()); other != couple->halves.end()) {
    couple->isDrawn = true;
    const int score = compare(half, other->second);
    const int friendship = areFriends(role.world(), role.id(), partner->id()) ? score / 10 : 0;
    forBoth(role.world(), *couple, [&](Role& each) {
      const int gain = each.actor.level * score / 4;
      give(each, {experience(gain)});
      each.push(ECmdPublicLoveTaskTelepathyResult,
                STelepathyResultInfo{.addExp = gain,
                                     .addSweetDegree = friendship,
                                     .score = score,
                                     .points = &each == &role ? other->second : half});
    });
    raiseFriendship(role, *partner, static_cast<std::uint32_t>(friendship));  // the banner tells of it
    return;
  }
  partner->push(ECmdPublicLoveTaskTelepathy, STelepathyPushInfo{});
  if (isSamplePerson(*partner))
    later(*partner, couple, DRAWING_TIME, [](Role& person, Role&, const CouplePtr& pair) {
      takeHalf(person, pair, drawnByPerson(dates(person).dice));
    });
}

/// Nobody is fetched from another scene or out of a fight, nor who has not come to the carriages.
bool canBoard(Role& role, const Role& driver, const Couple& couple) {
  return role.isOnline() && couple.inviteeComes.value_or(false) && !isFighting(role) &&
         std::ranges::count(role.neighbours(), &driver) > 0;
}

int rideModelOf(const CarriageRow& carriage, World& world, const Couple& couple) {
  std::array<modelResReader::Rider, 2> riders;
  forBoth(world, couple, [&](const Role& role) {
    riders[role.id() == couple.invitee] = {.isWoman = role.actor.sex == ESexType::enSexGirl,
                                           .hair = static_cast<int>(role.actor.hair)};
  });
  return modelResReader::withRiders(carriage.rideModelId, riders);
}

/// The driver looks like the carriage with both in it, and the other one rides along.
void takeSeat(Role& role, const Couple& couple) {
  Role* const driver = driverOf(role.world(), couple);
  const CarriageRow* const carriage = DateConfig::getCarriageConfigByType(couple.car);
  if (!driver || !carriage) return;
  if (&role == driver)
    drive(role, rideModelOf(*carriage, role.world(), couple));
  else if (isSamplePerson(role) || canBoard(role, *driver, couple))
    board(role, *driver);
}

void showRide(Role& role, const Couple& couple) {
  takeSeat(role, couple);
  showStage(role, ELoveTaskStage::ELoveTaskStageFour);
  role.push(ECmdPublicLoveTaskStartCruise, SCruiseParnter{.flowerCarType = couple.car});
  role.push(EGateCommand::ECmdGateLoveTaskCruiseTip,
            SCruiseTip{.leftSec = static_cast<int>(couple.end - pv::Clock::now())});
  const auto deeds = couple.deeds.find(role.id());
  role.push(ECmdPublicLoveTaskInteractiveInfo, deeds == couple.deeds.end() ? SInteractInfo{} : deeds->second);
}

void giveGifts(Role& role) {
  const auto [car, isInviter] = std::exchange(role.state<OwedRide>(), OwedRide{});
  if (car == 0) return;
  const int gain = role.actor.level * EXPERIENCE_PER_LEVEL * car;
  give(role, {experience(gain)});
  storeOrMail(role, toAwards(DateConfig::getRewards(car, isInviter)),
              {.sender = CARRIAGE_YARD, .title = "花车上的礼物", .text = "你的背包装不下了，礼物随信送到。"});
  role.push(ECmdPublicLoveTaskEndCruise, SCruiseParnter{.flowerCarType = car});
  role.push(ECmdGateLoveTaskCruiseEndRewardTip,
            SCruiseEndRewardTip{.flowerCarType = car, .rewardExp = gain, .isFromPlayer = isInviter});
}

/// Who is away gets the gifts at the next entry.
void endRide(World& world, const CouplePtr& couple) {
  constexpr std::uint32_t FRIENDSHIP = 10;
  part(world, couple);
  forBoth(world, *couple, [](Role& role) {
    if (role.isOnline()) giveGifts(role);
  });
  Role *const inviter = world.findRole(couple->inviter), *const invitee = world.findRole(couple->invitee);
  if (inviter && invitee) bringCloser(*inviter, *invitee, FRIENDSHIP);
}

/// A way with room for a carriage, which would hide the roofs beside an alley. It leads away from all earlier
/// stops. Nothing if none turns up.
std::optional<pv::Point> findRoad(Role& driver, const std::vector<pv::Point>& stops) {
  const Terrain& terrain = stageOf(driver).terrain;
  const pv::Point start = positionOf(driver);
  const auto hasRoom = [&](pv::Point point) {
    const pv::Point tile = terrain.tileOf(point), side{1, 0};
    return tilesBetween(tile, terrain.tileOf(start)) <= 1 ||
           (terrain.isOpen(tile - side) && terrain.isOpen(tile + side));
  };
  std::map<double, pv::Point> ends;  // by the distance to the nearest stop
  for (int tries = 0; tries < 12; ++tries) {
    const auto end = findStroll(driver, terrain.tileOf(start), dates(driver).dice);
    if (!end || !std::ranges::all_of(terrain.line(start, *end), hasRoom)) continue;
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
    if (pair->isHeld) return;
    if (!self.isOnline() || !isRiding(self) || isFighting(self) || isOccupied(self) || isWalking(self))
      return rollOn(self, pair, stop);
    const Terrain& terrain = stageOf(self).terrain;
    if (tilesBetween(terrain.tileOf(positionOf(self)), terrain.tileOf(stop)) > 1) return;  // he drives
    pair->stops.push_back(positionOf(self));
    const auto next = findRoad(self, pair->stops);
    if (next) sendOnItsWay(self, *next);
    rollOn(self, pair, next.value_or(stop));
  });
}

bool isWhereRidesBegin(const Role& role) {
  return role.isOnline() && static_cast<int>(role.place.sceneId) == DateConfig::getLoveTaskMapId();
}

bool isAtCarriages(Role& role) {
  if (!isWhereRidesBegin(role)) return false;
  const pv::Point keeper = stageOf(role).terrain.centreOf(DateConfig::getNpcPosition());
  return pv::Point::distance(positionOf(role), keeper) < DateConfig::getDistance();
}

void startRide(Role& role, const CouplePtr& couple) {
  if (Role* const inviter = role.world().findRole(couple->inviter); inviter && !payFare(*inviter, *couple))
    return;
  couple->end = pv::Clock::now() + RIDE;
  Role* const invitee = role.world().findRole(couple->invitee);
  if (!couple->inviteeComes) couple->inviteeComes = invitee && isAtCarriages(*invitee);
  forBoth(role.world(), *couple, [&](Role& each) {
    if (!isSamplePerson(each)) each.state<OwedRide>() = {couple->car, each.id() == couple->inviter};
    showRide(each, *couple);
    each.tip(!isRiding(each) ? "花车先出发了，礼物也有你的一份"
             : hostOf(each)  ? "对方赶车，你只管看风景"
                             : "花车由你来赶，点哪儿就去哪儿");
  });
  if (Role* const driver = driverOf(role.world(), *couple)) rollOn(*driver, couple, positionOf(*driver));
  later(role, couple, RIDE, [](Role& self, Role&, const CouplePtr& pair) { endRide(self.world(), pair); });
  // A person draws first if nobody else does.
  forBoth(role.world(), *couple, [&](Role& each) {
    if (!isSamplePerson(each)) return;
    later(each, couple, PATIENCE, [](Role& person, Role&, const CouplePtr& pair) {
      if (pair->halves.empty()) takeHalf(person, pair, drawnByPerson(dates(person).dice));
    });
  });
}

// The pair

/// The client then asks for the next step, or shows the ride.
void showDate(Role& role, const Couple& couple) {
  role.push(EGateCommand::ECmdGateLoveTaskBuildContactAfterAgree, pairOf(role.world(), couple));
  if (couple.car != 0) role.push(ECmdPublicChooseFlowerCarInfo, SFlowerCarInfo{.flowerCarType = couple.car});
  if (couple.end == 0) return;
  showRide(role, couple);
  const auto half = couple.halves.find(role.id());
  role.push(ECmdPublicLoveTaskTelepathyPush,
            STelepathyPushInfo{.status = couple.isDrawn,
                               .points = half == couple.halves.end() ? SeqPoint{} : half->second});
  // The partner has drawn while this one was away.
  if (!couple.isDrawn && half == couple.halves.end() && !couple.halves.empty())
    role.push(ECmdPublicLoveTaskTelepathy, STelepathyPushInfo{});
}

void bookCar(Role& inviter, const CouplePtr& couple, int car) {
  couple->car = car;
  couple->reminded.clear();
  forBoth(inviter.world(), *couple, [&](Role& role) {
    showStage(role, ELoveTaskStage::ELoveTaskStageThree);
    role.push(ECmdPublicChooseFlowerCarResult,
              SFlowerCarInfo{.flowerCarType = car,
                             .fromPlayerId = static_cast<int>(couple->inviter),
                             .toPlayerId = static_cast<int>(couple->invitee)});
  });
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
  for (const std::int64_t id : dates(role).invitersOf[role.id()])
    if (Role* const inviter = role.world().findRole(id)) return pushInvitation(*inviter, role);
  role.push(EGateCommand::ECmdGateLoveTaskRemoveIcon, SClearInviteeStatus{});
}

void declineAll(Role& role, const std::string& reason) {
  for (const std::int64_t id : std::exchange(dates(role).invitersOf[role.id()], {}))
    if (Role* const inviter = role.world().findRole(id)) decline(*inviter, role, reason);
  updateIcon(role);
}

/// Withdraws the role's invitations.
void withdrawInvitations(const Role& role) {
  for (auto& [inviteeId, inviters] : dates(role).invitersOf) {
    if (std::erase(inviters, role.id()) == 0) continue;
    if (Role* const invitee = role.world().findRole(inviteeId)) updateIcon(*invitee);
  }
}

void connect(Role& inviter, Role& invitee) {
  // The two may have invited each other. Neither invitation counts as declined.
  std::erase(dates(inviter).invitersOf[inviter.id()], invitee.id());
  std::erase(dates(inviter).invitersOf[invitee.id()], inviter.id());
  const auto couple = std::make_shared<Couple>(Couple{.inviter = inviter.id(), .invitee = invitee.id()});
  answer(inviter, invitee, ELoveTaskReplyType::ELoveTaskReplyTypeAgree);
  forBoth(inviter.world(), *couple, [&](Role& role) {
    dates(role).coupleOf[role.id()] = couple;
    declineAll(role, IS_TAKEN);
    withdrawInvitations(role);
    showStage(role, ELoveTaskStage::ELoveTaskStageTwo);
    role.push(EGateCommand::ECmdGateLoveTaskBuildContactAfterAgree, pairOf(role.world(), *couple));
  });
  if (isSamplePerson(inviter))
    later(inviter, couple, 2 * ANSWER_DELAY, [](Role& person, Role&, const CouplePtr& pair) {
      bookCar(person, pair, number(ELoveTaskFlowerCarType::ELoveTaskCarTypeTwo));
    });
}

/// The roles that could be invited: other players, and the people who live where the rides begin.
std::vector<Role*> singlesFor(Role& role, bool isNearby) {
  std::vector<Role*> singles;
  for (Role* const other : role.world().roles()) {
    const int scene = static_cast<int>(other->place.sceneId);
    const bool isAway = isSamplePerson(*other) ? scene != DateConfig::getLoveTaskMapId()
                                               : isNearby && other->place.sceneId != role.place.sceneId;
    if (other != &role && isPresent(*other) && !isAway && !findCouple(*other) &&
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
  std::ranges::partition(singles, &Role::isOnline);
  SFindPartnerRecoPlayers found;
  while (!singles.empty() && std::ssize(found.miniplayers) < PROPOSALS) {
    const auto players = std::ranges::count_if(singles, &Role::isOnline);
    const auto choices = static_cast<int>(players > 0 ? players : std::ssize(singles));
    const auto pick = singles.begin() + dates(role).dice.between(0, choices - 1);
    found.miniplayers.push_back(portraitOf(**pick));
    singles.erase(pick);
  }
  tellRefreshes(role);
  role.push(ECmdPublicFindPartner, found);
}

void invite(Role& role, Role& other, ELoveTaskInviteType type, double answerDelay = ANSWER_DELAY) {
  if (isSamplePerson(other)) {
    role.server().after(answerDelay, [&world = role.world(), id = role.id(), personId = other.id()] {
      Role* const inviter = world.findRole(id);
      Role* const person = world.findRole(personId);
      if (!inviter || !inviter->isOnline() || !person || findCouple(*inviter)) return;
      if (findCouple(*person)) return decline(*inviter, *person, IS_TAKEN);
      if (person->name() == DECLINING_PERSON) return decline(*inviter, *person);
      connect(*inviter, *person);
    });
    return;
  }
  auto& inviters = dates(other).invitersOf[other.id()];
  if (std::ranges::count(inviters, role.id()) == 0) inviters.push_back(role.id());
  pushInvitation(role, other, type);
  other.push(ECmdPublicNoticeBroadcastMsg,
             SPublicNotice{.publicMiniplayers = {playerCardOf(role)}, .msgKey = "date_invitation"});
}

// Calls

void requireSingle(const Role& role) { require(!findCouple(role), "你已经有同游的人了"); }

bool canBookAny(Role& role) {
  using enum ELoveTaskFlowerCarType;
  return std::ranges::any_of(std::array{ELoveTaskCarTypeOne, ELoveTaskCarTypeTwo, ELoveTaskCarTypeThree},
                             [&role](ELoveTaskFlowerCarType type) {
                               const CarriageRow* row = DateConfig::getCarriageConfigByType(number(type));
                               return row && canPayFor(role, *row);
                             });
}

/// Begins or continues a date, or lets the invitee get in. A role that has put a question off is asked again,
/// and then whether it wants to end the date. So is at once who would have to book a carriage, and can't pay
/// for any.
void begin(Role& role, const ITaskProxy::getLoveTask&) {
  if (const auto couple = findCouple(role)) {
    const bool isOnTheWay = couple->end != 0;
    const bool isStuck = couple->car == 0 && couple->inviter == role.id() && !canBookAny(role);
    if (!isOnTheWay && (couple->reminded.erase(role.id()) > 0 || isStuck)) return askToGiveUp(role);
    couple->reminded.insert(role.id());
    if (role.id() == couple->invitee) couple->inviteeComes = isOnTheWay ? std::optional(true) : std::nullopt;
    return showDate(role, *couple);
  }
  showStage(role, ELoveTaskStage::ELoveTaskStageOne);
  propose(role, /*isNearby=*/false);
}

void findPartner(Role& role, const ITaskProxy::findPartner& call) {
  requireSingle(role);
  DailyDates& daily = dailyOf(role);
  const bool isNearby = call.type == ELoveTaskFindPartnerRecoType::ELoveTaskFindPartnerRecoTypeSameCity;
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
  auto& inviters = dates(role).invitersOf[role.id()];
  if (inviters.empty() && dates(role).admired.insert(role.id()).second)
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
  const bool isInvited = std::erase(dates(role).invitersOf[role.id()], call.actorId) > 0 && inviter;
  updateIcon(role);
  if (call.reply != number(ELoveTaskReplyType::ELoveTaskReplyTypeAgree)) {
    if (isInvited) decline(*inviter, role);
    return;
  }
  requireSingle(role);
  require(isInvited && isPresent(*inviter) && !findCouple(*inviter), "这份邀请已经失效");
  DailyDates& daily = dailyOf(role);
  if (daily.accepted >= DAILY_ACCEPTS) {
    decline(*inviter, role);
    refuse("今天不能再接受邀请了");
  }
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
    std::erase_if(members, [&](Role* other) { return other->actor.guildId != role.actor.guildId; });
    // The people leave other players the time to answer.
    const bool hasPlayers = std::ranges::any_of(members, &Role::isOnline);
    for (Role* const other : members)
      invite(role, *other, call.inviteType, hasPlayers ? PATIENCE : ANSWER_DELAY);
    return role.tip("已邀请在线的帮众");
  }
  Role* const other = role.world().findRole(call.actorId);
  if (!other)  // deleted since he was proposed; his card would wait for an answer
    role.push(ECmdPublicPartnerReply,
              SPartnerReply{.toPlayer = {.entityId = {.id = call.actorId}},
                            .reply = number(ELoveTaskReplyType::ELoveTaskReplyTypeRefuse)});
  require(other && other != &role, "找不到这位侠士");
  if (!isPresent(*other)) return decline(role, *other, "不在线");
  if (findCouple(*other)) return decline(role, *other, IS_TAKEN);
  if (hasBlocked(*other, role.id())) return decline(role, *other);
  const bool hasAskedToo = std::ranges::count(dates(role).invitersOf[role.id()], other->id()) > 0;
  if (hasAskedToo && dailyOf(role).accepted < DAILY_ACCEPTS)
    return reply(role,
                 {.actorId = call.actorId, .reply = number(ELoveTaskReplyType::ELoveTaskReplyTypeAgree)});
  invite(role, *other, call.inviteType);
  role.tip("邀请已发出");
}

void chooseCar(Role& role, const ITaskProxy::chooseFlowerCar& call) {
  const auto couple = coupleOf(role);
  require(couple->inviter == role.id() && couple->car == 0, "花车已经订好了");
  const CarriageRow* const carriage = DateConfig::getCarriageConfigByType(call.flowerCarType);
  require(carriage, "没有这种花车");
  require(canPayFor(role, *carriage), NO_FARE);
  bookCar(role, couple, carriage->type);
}

void start(Role& role, const ITaskProxy::startCruise&) {
  const auto couple = coupleOf(role);
  require(couple->inviter == role.id() && couple->car != 0, "先订一辆花车吧");
  require(couple->end == 0, "花车已经出发了");
  require(isWhereRidesBegin(role), "先到花车旁边来吧");
  startRide(role, couple);
}

/// A person comes at once, and if the carriage is his, sets off.
void callPartner(Role& role, const ITaskProxy::callPartnerStartCruise&) {
  const auto couple = coupleOf(role);
  require(couple->car != 0 && couple->end == 0, "现在不用叫人");
  Role* const partner = partnerOf(role, *couple);
  require(partner && isPresent(*partner), "对方不在线");
  couple->reminded.erase(role.id());
  couple->inviteeComes.reset();  // whatever he has answered to an earlier call
  if (!isSamplePerson(*partner)) {
    partner->push(ECmdPublicLoveCallPartner, pairOf(role.world(), *couple));
    return role.tip("已经去叫" + partner->name() + "了");
  }
  partner->notify(RideBegins{});  // ends what it does with others
  const double seconds = stageOf(role).strollers.contains(partner->id()) ? walkUpTo(*partner, role) : 0;
  later(role, couple, seconds + 1, [](Role& self, Role&, const CouplePtr& pair) {
    if (pair->end != 0 || !isWhereRidesBegin(self)) return;
    if (pair->inviter == self.id())
      self.push(ECmdPublicLoveReplyCall, pairOf(self.world(), *pair));
    else
      startRide(self, pair);
  });
}

void replyToCall(Role& role, const ITaskProxy::replyCall& call) {
  const auto couple = coupleOf(role);
  Role* const partner = partnerOf(role, *couple);
  require(partner && couple->car != 0 && couple->end == 0, "花车已经出发了");
  const bool agrees = call.reply == number(ELoveTaskReplyType::ELoveTaskReplyTypeAgree);
  if (isSamplePerson(*partner) && agrees) return startRide(role, couple);
  if (role.id() == couple->invitee) couple->inviteeComes = agrees;
  auto pair = pairOf(role.world(), *couple);
  pair.reply = call.reply;
  partner->push(ECmdPublicLoveReplyCall, pair);
}

/// A person returns the kindness.
void interact(Role& role, const ITaskProxy::loveTaskInteractive& call) {
  const auto couple = ridingCouple(role);
  SInteractInfo& deeds = couple->deeds[role.id()];
  require(deeds.interactiveTimes == 0, "这一路已经互动过了");
  Role* const partner = partnerOf(role, *couple);
  require(partner && isPresent(*partner), "对方不在线");
  ++deeds.interactiveTimes;
  role.push(ECmdPublicLoveTaskInteractiveInfo, deeds);
  partner->push(ECmdPublicLoveTaskInteractive,
                SLoveTaskTaskInteractInfo{.partnerId = static_cast<int>(role.id()), .type = call.type});
  if (!isSamplePerson(*partner)) return;
  later(role, couple, 2 * ANSWER_DELAY, [type = call.type](Role& self, Role& person, const CouplePtr&) {
    self.push(ECmdPublicLoveTaskInteractive,
              SLoveTaskTaskInteractInfo{.partnerId = static_cast<int>(person.id()), .type = type});
  });
}

void draw(Role& role, const ITaskProxy::loveTaskTelepathy& call) {
  const auto couple = ridingCouple(role);
  require(!couple->isDrawn && !couple->halves.contains(role.id()), "这颗心已经画过了");
  require(call.points.size() == DateConfig::getConfigDots().size(), "这半颗心没有画完");
  takeHalf(role, couple, call.points);
}

void leaveCouple(Role& role, const CouplePtr& couple) {
  if (Role* const partner = partnerOf(role, *couple))
    partner->push(EGateCommand::ECmdGateLoveTaskInviteeGiveUpCruise, SClearInviteeStatus{});
  part(role.world(), couple);
}

/// The question may be older than the ride.
void giveUp(Role& role, const ITaskProxy::giveUpCruise&) {
  const auto couple = coupleOf(role);
  require(couple->end == 0, "花车已经出发了");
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
  else if (couple.end != 0)
    partner->tip(role.name() + "掉线了，回来还能接着同游");
}

/// Nobody has to wait for a role that does not return: its invitations end, and its partner may leave.
void letOthersGo(Role& role) {
  withdrawInvitations(role);
  declineAll(role, HAS_LEFT);
  const auto couple = findCouple(role);
  if (!couple || couple->end != 0) return;
  Role* const partner = partnerOf(role, *couple);
  if (!partner || !partner->isOnline()) return part(role.world(), couple);
  askToGiveUp(*partner);
}

void leave(Role& role, const RoleLeft&) {
  if (const auto couple = findCouple(role)) showOnline(role, *couple, false);
  dates(role).absences[role.id()] = role.server().after(PATIENCE, [&world = role.world(), id = role.id()] {
    if (Role* const self = world.findRole(id)) letOthersGo(*self);
  });
}

/// A partner on the way gets the gifts at once.
void onDeleted(Role& role, const RoleDeleted&) {
  withdrawInvitations(role);
  declineAll(role, HAS_LEFT);
  const auto couple = findCouple(role);
  if (!couple) return;
  if (couple->end != 0)
    endRide(role.world(), couple);
  else
    leaveCouple(role, couple);
}

/// Nobody tells when a talk is over.
void waitForTalk(Role& role, const NpcTalkedTo&) {
  if (isRiding(role)) coupleOf(role)->isHeld = true;
}

/// Where one of them goes alone, the ride is over for both.
void getOff(Role& role, const SceneEntered&) {
  if (isSeparated(role)) endRide(role.world(), coupleOf(role));
}

/// A driver who returns finds the passenger where he has been put down, unless he has gone somewhere else.
void pickUp(Role& driver, const Couple& couple) {
  constexpr double WAITING_TILES = 3;
  Role* const partner = partnerOf(driver, couple);
  if (!partner || !partner->isOnline() || !canBoard(*partner, driver, couple)) return;
  const Terrain& terrain = stageOf(driver).terrain;
  if (tilesBetween(terrain.tileOf(positionOf(*partner)), terrain.tileOf(positionOf(driver))) <= WAITING_TILES)
    takeSeat(*partner, couple);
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

void resume(Role& role) {
  role.server().cancel(dates(role).absences[role.id()]);
  payBack(role);
  const auto couple = findCouple(role);
  if (!couple) {
    giveGifts(role);
    SLoveTaskInviteeList unanswered;
    for (const auto& [inviteeId, inviters] : dates(role).invitersOf)
      if (std::ranges::count(inviters, role.id()) > 0)
        unanswered.inviteePlayerIds.push_back(static_cast<int>(inviteeId));
    role.push(ECmdGateLoveTaskInviteeList, unanswered);
    return updateIcon(role);
  }
  showOnline(role, *couple, true);
  showDate(role, *couple);
  if (couple->end != 0 && &role == driverOf(role.world(), *couple)) pickUp(role, *couple);
}

}  // namespace

void addLoveDateRules(GameServer& server) {
  server.on(begin);
  server.on(findPartner);
  server.on(invitePartner);
  server.on(showInviters);
  server.on(reply);
  server.on(chooseCar);
  server.on(start);
  server.on([](Role& role, const ITaskProxy::jionCruise&) { showRide(role, *ridingCouple(role)); });
  server.on([](Role& role, const ITaskProxy::endCruise&) { endRide(role.world(), ridingCouple(role)); });
  server.on(callPartner);
  server.on(replyToCall);
  server.on(interact);
  server.on(draw);
  server.on(giveUp);
  server.listen(leave);
  server.listen(waitForTalk);
  server.listen(getOff);
  server.listen(recommend);
  server.listen(onDeleted);
  server.listen([](Role& role, const DayBegun&) { tellRefreshes(role); });  // for an open window
  server.listen([](Role& role, const FightBegins&) {
    if (hostOf(role)) alight(role);  // the carriage may drive on
  });
  server.listen([](Role& role, const FightEnded&) {
    if (const auto couple = findCouple(role); couple && couple->end != 0) takeSeat(role, *couple);
  });
  server.onEntry(Entry::other, resume);
}

}  // namespace standin

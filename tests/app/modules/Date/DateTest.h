// The player's love dates. His partners have no client: see `OtherPlayer`.
#pragma once

#include "StoryTest.h"
#include "app/modules/Date/DateCache.h"
#include "app/modules/Date/DateEvents.h"
#include "app/modules/Date/HeartStroke.h"
#include "config/Carriages.h"
#include "engine/scene/Touch.h"
#include "schema/remote/command.h"
#include "schema/remote/gamemsg.h"

using namespace standin;
using namespace Proto::Game;
using namespace EventType;
using Cache::dateCache;
using EventDispatcher::dispatchEvent;
using Proto::Command::EGateCommand;
using enum Proto::Command::EPublicCommand;
using pv::Point;

inline constexpr int VILLAGE = 1, HILL = 1100001, CAVERN = 1102001;
inline constexpr int KEEPER = 612;

// A new fixture is built for each test, so the player starts at level 20 with 5000 coins. In
// agreeTo and rideWith the partner is the inviter; in invite and drive it is the player.
struct DateTest : StoryTest {
  DateTest() {
    raiseToLevel(role(), 20);
    give(role(), {coins(5000)});
  }

  void tapAndWait(std::string_view path, double seconds = 0.5) {
    tap(path);
    wait(seconds);
  }
  OtherPlayer& joinAtLevel(const std::string& name) {
    Role& other = newRole(name);
    raiseToLevel(other, 20);
    give(other, {coins(5000)});
    return join(other);
  }
  /// Pairs the player with another one, who has invited him.
  OtherPlayer& agreeTo(const std::string& name) {
    OtherPlayer& other = joinAtLevel(name);
    other.call(ITaskProxy::invitePartner{.inviteType = ELoveTaskInviteType::ELoveTaskInviteTypeFriend,
                                         .actorId = static_cast<int>(role().id())});
    // The invitation has to be made before the client asks who has invited him, or there would be
    // no 同意 to tap.
    dispatchEvent(DATE_GET_INVITED_PARTNERS);
    wait();
    tapAndWait("同意", 1.5);
    return other;
  }
  /// And starts the ride, wherever the two stand.
  OtherPlayer& rideWith(const std::string& name) {
    // The partner is the inviter here, so he chooses the carriage and starts the cruise; the
    // player only sends his agreement in between.
    OtherPlayer& other = agreeTo(name);
    other.call(ITaskProxy::chooseFlowerCar{.flowerCarType = 1});
    dispatchEvent(DATE_REPLY_PARTNER, {static_cast<int>(other.role().id()), DatePartnerReply::agree});
    wait();
    other.call(ITaskProxy::startCruise{});
    waitFor("cruise");
    return other;
  }
  /// The player invites another one, who agrees.
  OtherPlayer& invite(const std::string& name) {
    OtherPlayer& other = joinAtLevel(name);
    dispatchEvent(DATE_INVITE_PARTNER,
                  {ELoveTaskInviteType::ELoveTaskInviteTypeFriend, static_cast<int>(other.role().id())});
    wait();
    other.call(ITaskProxy::partnerReply{.actorId = static_cast<int>(role().id()), .reply = 1});
    waitFor("dateAlert/订花车");
    return other;
  }
  /// The player invites another one and takes the reins.
  OtherPlayer& drive(const std::string& name) {
    OtherPlayer& other = invite(name);
    const int partner = static_cast<int>(other.role().id());
    // The roles of rideWith are swapped: the client picks the carriage and starts, and the
    // partner's reply has to fall between the two.
    dispatchEvent(DATE_CHOOSE_CARRIAGE, {partner, 1});
    wait();
    other.call(ITaskProxy::replyCall{.actorId = static_cast<int>(role().id()), .reply = 1});
    dispatchEvent(DATE_START_CURISE, {partner});
    waitFor("cruise");
    return other;
  }
  /// Draws along the template with one finger, a little beside it, so that it begins beyond the middle line.
  void drawHalfHeart(bool isLeft, double movesPerDot = 2) {
    const auto canvas = find("canvas");
    const auto onScreen = [&](Point dot) {
      // The template holds the right half, and the left one is its mirror image. A dot at x = 10
      // is touched at 8 on the right and at width - 8 on the left, with 3 added to y.
      const double x = dot.x - 2;
      return canvas->convertToWorldSpace({isLeft ? HeartStroke::CANVAS.width - x : x, dot.y + 3});
    };
    const auto& dots = DateConfig::getConfigDots();
    pv::TouchDispatch::down(0, onScreen(dots.front()));
    const auto last = static_cast<double>(dots.size() - 1);
    // Moves by fractions of a dot: with 2 moves per dot, at = 2.5 touches the point halfway
    // between dots 2 and 3. Staying below last keeps i + 1 inside the list. movesPerDot must be
    // above zero.
    for (double at = 1 / movesPerDot; at < last; at += 1 / movesPerDot) {
      const auto i = static_cast<std::size_t>(at);
      pv::TouchDispatch::move(0, onScreen(dots[i] + (dots[i + 1] - dots[i]) * (at - std::floor(at))));
      step();
    }
    pv::TouchDispatch::up(0, onScreen(dots.back()));
    step();
  }
};

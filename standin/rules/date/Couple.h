// The two of a love date. Couples live in memory. A short loss of the line ends no date; LoveDate.cpp has
// what a longer one does.
#pragma once

#include "Rules.h"
#include "schema/remote/task.h"

namespace standin {

/// Two roles between the invitation and the end of their ride.
struct Couple {
  std::int64_t inviter = 0, invitee = 0;
  std::set<std::int64_t> reminded;  // they have asked for the next step, and not taken it
  int car = 0;                      // the type of the booked carriage; 0: none yet

  struct Ride {
    std::int64_t end = 0;              // 0 before it
    std::optional<bool> inviteeComes;  // as far as he has answered
    bool isHeld = false;               // the horse waits for the driver
    std::vector<pv::Point> stops;      // where it has been by itself
    std::map<std::int64_t, Proto::Game::SInteractInfo> deeds;
  } ride;

  struct Heart {
    std::map<std::int64_t, Proto::Public::SeqPoint> halves;
    bool isDrawn = false;
  } heart;
};
using CouplePtr = std::shared_ptr<Couple>;

/// Null for a role without a partner.
CouplePtr findCouple(const Role& role);
/// Refuses such a role.
CouplePtr coupleOf(const Role& role);
/// Refuses a role that is not on its way with a partner.
CouplePtr ridingCouple(const Role& role);
/// Null after the role has been deleted.
Role* partnerOf(Role& role, const Couple& couple);
void forBoth(World& world, const Couple& couple, const auto& act) {
  for (const std::int64_t id : {couple.inviter, couple.invitee})
    if (Role* const role = world.findRole(id)) act(*role);
}
/// The two as the client gets them.
Proto::Game::SPartnerReply pairOf(World& world, const Couple& couple);

CouplePtr pairUp(Role& inviter, Role& invitee);
void part(World& world, const CouplePtr& couple);

/// Calls `act` after that time, if the two are still a couple and both exist.
void later(Role& role, const CouplePtr& couple, double seconds,
           std::function<void(Role&, Role& partner, const CouplePtr&)> act);

void showStage(const Role& role, Proto::Game::ELoveTaskStage stage);
/// Asks a role with a partner whether it wants to end the date. If not, 温巧 tells it the next step again.
void askToGiveUp(const Role& role);
/// Of the love dates alone, so that they don't change what a seeded test draws.
Dice& dateDice(const Role& role);

}  // namespace standin

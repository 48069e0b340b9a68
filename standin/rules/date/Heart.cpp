/*
 * Collects one half of a heart from each of the two on a ride and rewards both by how well the
 * halves match. A player's half comes in through draw, which checks it, and a sample person's from
 * drawnByPerson; both end in takeHalf. The first half is kept in the couple and the partner is
 * asked for the other, the second one settles the score and closes the heart.
 */
#include "rules/date/Heart.h"

#include "config/Carriages.h"
#include "rules/friends/Friends.h"
#include "rules/scene/People.h"
#include "schema/remote/command.h"

using namespace Proto::Game;
using namespace Proto::Public;
using enum Proto::Command::EPublicCommand;

namespace standin {
namespace {

/// A steady hand, a little beside the template.
SeqPoint drawnByPerson(Dice& dice) {
  const double phase = dice.between(0, 6), reach = dice.between(3, 8);
  SeqPoint half;
  for (const pv::Point point : DateConfig::getConfigDots()) {
    const double turn = phase + 0.16 * static_cast<double>(half.size());
    // Each point is moved by about the same distance, reach, in a direction that turns by 0.16
    // radians from point to point, which gives a smooth wave and no jitter. Against the exact
    // template, a reach of 5 scores about 90. There is one point for each dot of the template, as
    // compare needs halves of equal length.
    half.push_back({.x = static_cast<std::int16_t>(std::max(0.0, point.x + reach * std::sin(turn))),
                    .y = static_cast<std::int16_t>(point.y + reach * std::cos(turn))});
  }
  return half;
}

/// How well two halves match, in percent: 100 less twice the average distance of their points.
int compare(const SeqPoint& one, const SeqPoint& other) {
  // Both halves must have the same number of points, and at least one. Points that lie 10 apart on
  // average give 100 - 20 = 80, and from an average of 50 on the score is 0.
  double apart = 0;
  for (std::size_t i = 0; i < one.size(); ++i)
    apart += std::hypot(one[i].x - other[i].x, one[i].y - other[i].y);
  return std::clamp(100 - static_cast<int>(2 * apart / static_cast<double>(one.size())), 0, 100);
}

void takeHalf(Role& role, const CouplePtr& couple, const SeqPoint& half) {
  constexpr double DRAWING_TIME = 6;
  Role* const partner = partnerOf(role, *couple);
  auto& [halves, isDrawn] = couple->heart;
  if (!partner || isDrawn) return;
  halves[role.id()] = half;
  // Only the second half gets in here. isDrawn is set before the rewards, and takeHalf ignores
  // whatever comes after it, so a heart pays once.
  if (const auto other = halves.find(partner->id()); other != halves.end()) {
    isDrawn = true;
    const int score = compare(half, other->second);
    const int friendship = areFriends(role.world(), role.id(), partner->id()) ? score / 10 : 0;
    forBoth(role.world(), *couple, [&](Role& each) {
      // At level 40 a score of 80 gives 40 * 80 / 4 = 800 experience. Each role gains by its own
      // level, while the friendship, 80 / 10 = 8, is the same for both and 0 unless they are
      // friends.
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
  // The person's half goes through takeHalf again, finds this one there and so settles the score.
  if (isSamplePerson(*partner))
    later(*partner, couple, DRAWING_TIME, [](Role& person, Role&, const CouplePtr& pair) {
      takeHalf(person, pair, drawnByPerson(dateDice(person)));
    });
}

void draw(Role& role, const ITaskProxy::loveTaskTelepathy& call) {
  const auto couple = ridingCouple(role);
  const auto& [halves, isDrawn] = couple->heart;
  require(!isDrawn && !halves.contains(role.id()), "这颗心已经画过了");
  // compare walks both halves by one index, so a half of another length must not get into the
  // couple.
  require(call.points.size() == DateConfig::getConfigDots().size(), "这半颗心没有画完");
  takeHalf(role, couple, call.points);
}

}  // namespace

void showHeart(Role& role, const Couple& couple) {
  const auto& [halves, isDrawn] = couple.heart;
  const auto half = halves.find(role.id());
  role.push(
      ECmdPublicLoveTaskTelepathyPush,
      STelepathyPushInfo{.status = isDrawn, .points = half == halves.end() ? SeqPoint{} : half->second});
  // The partner has drawn while this one was away.
  if (!isDrawn && half == halves.end() && !halves.empty())
    role.push(ECmdPublicLoveTaskTelepathy, STelepathyPushInfo{});
}

void letPersonDraw(Role& person, const CouplePtr& couple) {
  constexpr double PATIENCE = 40;
  later(person, couple, PATIENCE, [](Role& self, Role&, const CouplePtr& pair) {
    // Once a half is there, nothing is left to do: a player's half has already made takeHalf set a
    // timer for the person's.
    if (pair->heart.halves.empty()) takeHalf(self, pair, drawnByPerson(dateDice(self)));
  });
}

void addHeartRules(GameServer& server) { server.on(draw); }

}  // namespace standin

/*
 * Builds the motions of beasts as lists of timed poses, some with a mood for the face and flashes
 * of light on top. The gait asked for decides only how the beast moves along; the other seven
 * motions are alike for all gaits. Looping motions end in the pose they begin with, and those of a
 * fight begin in one common stance, so that they follow one another without a jump. The sets for
 * all gaits are built together on the first request, and callers then share them by reference.
 */
#include "art/figures/BeastMotions.h"

namespace pv::figures {
namespace {

using Pose = BeastPose;
using Move = Motion<Pose>;
using enum Mood;
using enum Flash::Form;

constexpr bool golden = true;

/// Both feet of a pair, the left one a little behind.
constexpr Pose::Feet both(double ahead, double up) { return {{ahead, up}, {ahead - 4, up * 0.85}}; }

/// A gait in eight steps of time. Each foot goes the same round, and sets down at the step that is named for
/// it: right and left fore foot, right and left hind foot.
Move gait(double seconds, double stride, std::array<std::size_t, 4> setsDown, std::array<Pose, 8> body) {
  // Ahead and up, one point for each step. The first four are on the ground and move back by an
  // even 10, so that the foot seems to stick to it; the other four swing the foot forward through
  // the air.
  constexpr Point round[] = {{15, 0}, {5, 0}, {-5, 0}, {-15, 0}, {-21, 8}, {-10, 15}, {8, 15}, {21, 9}};
  std::vector<Move::Key> keys;
  // The ninth key repeats the first pose at the full time, which closes the loop.
  for (std::size_t step = 0; step <= body.size(); ++step) {
    // At its own step a foot is at the first point. The added 8 keeps the unsigned difference from
    // going below zero: a foot that sets down at 4 is at point 4 in step 0, just lifted. The
    // stride scales length and height alike.
    const auto foot = [&](std::size_t which) { return round[(step + 8 - setsDown[which]) % 8] * stride; };
    Pose pose = body[step % 8];
    // Replaces any feet given in `body`, so the tables of the gaits leave them out.
    pose.fore = {foot(0), foot(1)};
    pose.hind = {foot(2), foot(3)};
    keys.push_back({seconds * static_cast<double>(step) / 8, pose});
  }
  return {Move::Loop, keys};
}

// clang-format off
Move gallop() {
  // The hind feet land at steps 7 and 0, the fore feet at 3 and 4. The body follows them: a
  // negative pitch raises the chest while the hind feet push, and it tips over to 7 while the fore
  // feet carry.
  return gait(0.52, 1, {4, 3, 0, 7}, {{
      {.shift{0, -2},   .pitch = -6, .neck = 8,  .nod = -1, .ears = 20, .tail = 2},
      {.shift{1, -2},   .pitch = -7, .neck = 7,  .nod = -4, .ears = 24, .tail = -2},
      {.shift{2, 0},    .pitch = -3, .neck = 8,  .nod = -4, .jaw = 6,  .ears = 28, .tail = 0},
      {.shift{2, -1},   .pitch = 3,  .neck = 11, .nod = -1, .jaw = 10, .ears = 24, .tail = 10},
      {.shift{1, -3.5}, .pitch = 7,  .neck = 15, .nod = 3,  .jaw = 8,  .ears = 14, .tail = 20},
      {.shift{0, -3},   .pitch = 7,  .neck = 17, .nod = 6,  .ears = 8,  .tail = 25},
      {.shift{-1, 0},   .pitch = 3,  .neck = 15, .nod = 5,  .ears = 10, .tail = 20},
      {.shift{-1, 1},   .pitch = -2, .neck = 11, .nod = 2,  .ears = 15, .tail = 10}}});
}

// Each fore foot lands together with the hind foot of the other side, the two pairs half a round
// apart. So the body dips twice in a round, at steps 0 and 4, when a pair lands.
Move scuttle() {
  const Pose low{.shift{0, -2}, .pitch = 3, .wings = -4}, high{.shift{0, 1}, .pitch = 1, .wings = 8}, between{.pitch = 2, .wings = 2};
  return gait(0.36, 0.7, {0, 4, 4, 0}, {low, between, high, between, low, between, high, between});
}

Move hop() {
  const Pose squat{.crouch = 0.7, .pitch = 4};
  // The hind feet are still on the ground when the body is already 17 up, and the fore feet are
  // the first to land, at 0.39.
  return {Move::Loop, {
      {0,    squat},
      {0.12, {.shift{4, 17}, .pitch = -24, .nod = -12, .fore = both(8, 28), .hind = both(-22, 0)}},
      {0.25, {.shift{6, 36}, .pitch = -4,  .nod = -6,  .fore = both(16, 40), .hind = both(-46, 30)}},
      {0.39, {.shift{4, 10}, .pitch = 18,  .nod = 6,   .fore = both(8, 0),  .hind = both(-22, 28)}},
      {0.48, {.crouch = 0.5, .pitch = 6,   .nod = 6}},
      {0.6,  squat}}};
}

Move fly() {
  const Pose low{.pitch = 20, .nod = 4, .ears = 22}, high{.shift{2, 4}, .pitch = 16, .ears = 14};
  return {Move::Loop, {{0, low}, {0.3, high}, {0.6, low}}};
}

/// Breathes, sniffs at the ground, blinks, and pricks its ears.
Move idle() {
  // The blink is the 0.12 seconds from 1.7, the sniffing is the nod that goes 18, 12, 19, and the
  // ears flick from -10 to 22 and back.
  return {Move::Loop, {
      {0,    {}},
      {0.9,  {.shift{0, -1.2}, .neck = 3, .nod = 2, .tail = 5, .wings = 5}},
      {1.7,  {}, Asleep},
      {1.82, {}},
      {2.5,  {.shift{1, -1.6}, .pitch = 3, .neck = 26, .nod = 18, .ears = 10, .tail = 10, .wings = -8, .wag = 0.6}},
      {2.7,  {.shift{1, -1.6}, .pitch = 3, .neck = 23, .nod = 12, .ears = 10, .tail = 10, .wings = -4, .wag = 0.6}},
      {2.9,  {.shift{1, -1.6}, .pitch = 3, .neck = 27, .nod = 19, .ears = 14, .tail = 10, .wings = -8, .wag = 0.6}},
      {3.5,  {.neck = -6, .nod = -6, .ears = -10, .wings = 10}},
      {3.62, {.neck = -6, .nod = -6, .ears = 22, .wings = 8}},
      {3.74, {.neck = -5, .nod = -5, .ears = -6, .wings = 7}},
      {4.6,  {}}}};
}

Move rest() {
  const Pose out{.crouch = 1, .neck = 8, .nod = 6, .ears = 12, .tail = -14, .wings = -30, .wag = 0.2, .beat = 0, .sprawl = 4, .fore = both(27, 0), .hind = both(15, 0)};
  // A copy, so that breathing changes only the four values below and the legs lie still.
  Pose in = out;
  in.crouch = 0.95;
  in.neck = 3;
  in.nod = 2;
  in.wings = -26;
  return {Move::Loop, {{0, out}, {1.5, in}, {2.7, out, Asleep}, {3.3, out}, {3.6, out}}};
}

constexpr Pose::Feet braced{{7, 0}, {-1, 0}}, dugIn{{-6, 0}, {1, 0}};
// The stance that links the motions of a fight: a change here shows in their first keys, and in
// the last ones of all but the death.
constexpr Pose guard{.crouch = 0.16, .pitch = 5, .neck = 12, .nod = 2, .jaw = 6, .ears = 18, .tail = 16, .wings = 10, .wag = 0.6, .fore = braced, .hind = dugIn};
// Draws the body back by 10 before a leap. The feet are those of the stance, so they do not slide.
constexpr Pose coiled{.shift{-10, 0}, .crouch = 0.5, .pitch = 9, .neck = 20, .nod = 4, .ears = 40, .tail = 32, .wings = 34, .fore = braced, .hind = dugIn};

Move ready() {
  const Pose growl{.shift{-2, 0}, .crouch = 0.28, .pitch = 7, .neck = 15, .nod = -1, .jaw = 15, .ears = 28, .tail = 24, .wings = 20, .wag = 0.6, .fore = braced, .hind = dugIn};
  return {Move::Loop, {{0, guard}, {0.5, growl}, {1.1, guard}}};
}

Move bite() {
  // The jaw gapes in mid-leap at 0.23 and is no longer held open at 0.3, which makes the snap. The
  // star starts at 0.28 to meet it, so the two times belong together.
  return {Move::Once, {
      {0,    guard},
      {0.15, coiled, Fierce},
      {0.23, {.shift{14, 7},  .pitch = -14, .neck = 10, .nod = -22, .jaw = 42, .ears = 40, .tail = 0, .wings = 44, .fore = both(34, 21), .hind = dugIn}, Fierce},
      {0.3,  {.shift{31, 0},  .crouch = 0.15, .pitch = 9, .neck = 26, .nod = 14, .ears = 30, .tail = 28, .wings = -34, .fore = both(42, 0), .hind = both(18, 9)}, Fierce},
      {0.39, {.shift{28, 0},  .crouch = 0.3, .pitch = 6, .neck = 16, .nod = -6, .ears = 20, .tail = 34, .wings = -24, .fore = both(42, 0), .hind = both(22, 0)}},
      {0.5,  {.shift{10, 3},  .pitch = -3, .neck = 8, .tail = 10, .fore = both(18, 9), .hind = both(6, 6)}},
      {0.6,  guard}},
      {{0.28, Star, {86, 38, 0}, {14, 0, -14}, {0, 21, 0}}}};
}

/// Rears up with a roar, leaps, and comes down with all its weight.
Move pounce() {
  const Pose rearing{.shift{-9, 9}, .pitch = -32, .neck = 14, .nod = -28, .jaw = 40, .ears = 36, .tail = 18, .wings = 50, .fore = {{6, 38}, {2, 28}}, .hind = dugIn};
  // The fore feet change places, from 38 and 28 up to 30 and 40, so that the beast paws the air.
  Pose pawing = rearing;
  pawing.pitch = -35;
  pawing.nod = -34;
  pawing.fore = {{0, 30}, {7, 40}};
  // The flashes are timed by the keys: the first ring by the roar at 0.18, the arc by the fall
  // after 0.51, the second ring and the star by the landing at 0.6. Whoever moves a key has to
  // move its flash too.
  return {Move::Once, {
      {0,    guard},
      {0.18, rearing, Fierce},
      {0.29, pawing, Fierce},
      {0.41, coiled, Fierce},
      {0.51, {.shift{22, 32}, .pitch = -12, .neck = 10, .nod = -14, .jaw = 42, .ears = 44, .tail = -8, .wings = 54, .fore = both(46, 50), .hind = both(0, 28)}, Fierce},
      {0.6,  {.shift{46, 2},  .pitch = 18,  .neck = 20, .nod = 16, .jaw = 20, .ears = 20, .tail = 30, .wings = -36, .fore = both(56, 0), .hind = both(34, 24)}, Fierce},
      {0.73, {.shift{46, 0},  .crouch = 0.55, .pitch = 7, .neck = 20, .nod = 6, .tail = 38, .wings = -26, .fore = both(56, 0), .hind = both(42, 0)}},
      {0.87, {.shift{18, 7},  .pitch = -5, .neck = 6, .tail = 6, .fore = both(26, 14), .hind = both(14, 10)}},
      {1,    guard}},
      {{0.16, Ring, {}, {60, 0, 0}, {0, 0, 60}, golden}, {0.54, Arc, {56, 48, 0}, {56, -24, 0}, {14, 56, 0}, golden},
       {0.6, Ring, {70, 0, 0}, {70, 0, 0}, {0, 0, 70}, golden}, {0.61, Star, {100, 22, 0}, {20, 0, -20}, {0, 30, 0}, golden}}};
}

// Shared by flinch and collapse, so a deadly blow starts out like any other.
constexpr Pose struck{.shift{-11, 2}, .pitch = -12, .neck = -14, .nod = -22, .jaw = 28, .ears = 50, .tail = -24, .wings = 40, .fore = both(-2, 10), .hind = dugIn};

Move flinch() {
  return {Move::Once, {
      {0,    guard, Pained},
      {0.06, struck, Pained},
      {0.18, {.shift{-11, 0}, .crouch = 0.45, .pitch = 6, .neck = 24, .nod = 18, .ears = 44, .tail = -30, .wings = -14, .fore = braced, .hind = dugIn}, Pained},
      {0.3,  {.shift{-3, 0},  .crouch = 0.25, .pitch = 5, .neck = 14, .nod = 6, .ears = 24, .fore = braced, .hind = dugIn}},
      {0.42, guard}}};
}

/// The forelegs give way, then the hind legs; the head sinks last.
Move collapse() {
  const Pose flat{.crouch = 1.08, .pitch = 3, .neck = 62, .nod = 14, .jaw = 10, .ears = 62, .tail = -26, .wings = -48, .wag = 0, .beat = 0, .sprawl = 20, .fore = both(16, 0), .hind = both(-22, 0)};
  // The body and legs already lie as in `flat`. Only head, tail, ears and wings still have to
  // sink, which they do between 0.62 and 0.86.
  Pose down = flat;
  down.neck = 20;
  down.nod = -8;
  down.tail = 20;
  down.ears = 10;
  down.wings = -10;
  return {Move::Once, {
      {0,    guard, Pained},
      {0.1,  struck, Pained},
      {0.4,  {.shift{-4, 0}, .crouch = 0.5, .pitch = 16, .neck = 14, .nod = 8, .jaw = 14, .ears = 30, .beat = 0.4, .fore = both(20, 0), .hind = dugIn}, Pained},
      {0.62, down, Pained},
      {0.86, flat, Asleep},
      {1.2,  flat}}};
}
// clang-format on

Motions<Pose> movingBy(Move move) {
  return {{"idle", idle()},       {"move", std::move(move)}, {"sit", rest()},    {"fight_idle", ready()},
          {"attacked", flinch()}, {"die", collapse()},       {"attack", bite()}, {"skill_attack", pounce()}};
}

}  // namespace

const Motions<BeastPose>& beastMotions(Gait gait) {
  // The order has to be that of the values of Gait, since the gait is used as the index; a new
  // gait needs its entry here.
  static const Motions<Pose> byGait[] = {movingBy(gallop()), movingBy(scuttle()), movingBy(hop()),
                                         movingBy(fly())};
  return byGait[static_cast<int>(gait)];
}

}  // namespace pv::figures

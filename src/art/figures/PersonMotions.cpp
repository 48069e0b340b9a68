/*
 * Sets down the motions of persons as tables of timed poses and hands them out by animation name.
 * Each motion has a function that builds it; the poses of the plain blows are constants because
 * the skills use many of them again, lifted by leaping(), shifted by carried() or stripped of the
 * weapon by unarmed(). The motions of a fight begin in the guard, and all but the fall end there,
 * so they can follow one another without a jump. Times are in seconds.
 */
#include "art/figures/PersonMotions.h"

namespace pv::figures {
namespace {

using Pose = PersonPose;
using Move = Motion<Pose>;
using enum Mood;
using enum Flash::Form;

// The defaults of PersonPose. A field that a pose below leaves out takes its value from these
// defaults, not from the key before it.
constexpr Pose guard;
constexpr bool golden = true;

/// The same pose with the other arm and leg.
Pose otherSide(Pose pose) {
  // Lean and nod have no side and stay as they are. So does the blade, which doesn't matter to
  // run(), where armed is 0.
  std::swap(pose.rightHand, pose.leftHand);
  std::swap(pose.rightFoot, pose.leftFoot);
  pose.twist = -pose.twist;
  pose.hip.z = -pose.hip.z;
  return pose;
}

// clang-format off

// Everyday life

Move idle() {
  const Pose out{.hip{0, 46.2, 0}, .lean = 0, .twist = 0, .nod = 1, .rightHand{-1, -27, 8}, .leftHand{6, -25.6, 8}, .rightFoot{-1, 0, 7}, .leftFoot{2, 0, 7}, .armed = 0, .wind = 0.08};
  Pose in = out;
  in.hip.y = 47;
  in.lean = -1.5;
  in.nod = -1.5;
  in.rightHand = {0, -26.4, 9.4};
  in.leftHand = {7, -24.8, 9.2};
  in.wind = 0.16;
  Pose blink = out;
  // Just short of `out`, so that hip and nod keep going the same way through this key; with equal
  // values they would stop here.
  blink.hip.y = 46.25;
  blink.nod = 0.8;
  // A mood lasts until the next key: the eyes are shut for 0.12 seconds, and the second breath
  // passes without a blink.
  return {Move::Loop, {{0, out}, {1.1, in}, {2.2, blink, Asleep}, {2.32, out}, {3.5, in}, {4.8, out}}};
}

Move run() {
  // The planted right foot goes from 18 to 0 to -18 in two steps of 0.075 seconds, 240 a second in
  // each, as the ground would pass under a steady run.
  const Pose land{.hip{0, 44, 0},   .lean = 11, .twist = -16, .nod = -6, .rightHand{-15, -19, 9}, .leftHand{19, -12, 4}, .rightFoot{18, 0, 5},  .leftFoot{-25, 15, 5}, .armed = 0, .wind = 1};
  const Pose bear{.hip{0, 41.5, 1}, .lean = 13, .twist = -4,  .nod = -5, .rightHand{-4, -23, 9},  .leftHand{9, -20, 7},  .rightFoot{0, 0, 5},   .leftFoot{-12, 19, 5}, .armed = 0, .wind = 1};
  const Pose push{.hip{0, 45, 0.6}, .lean = 12, .twist = 10,  .nod = -8, .rightHand{15, -16, 5},  .leftHand{-10, -21, 9}, .rightFoot{-18, 0, 5}, .leftFoot{11, 16, 5},  .armed = 0, .wind = 1};
  const Pose fly {.hip{0, 48.5, 0}, .lean = 10, .twist = 18,  .nod = -9, .rightHand{21, -10, 3},   .leftHand{-17, -18, 9}, .rightFoot{-27, 9, 5}, .leftFoot{22, 9, 5},   .armed = 0, .wind = 1};
  // Half a cycle is written out and the other half mirrored. The last key repeats the first, so
  // the loop closes without a jump.
  return {Move::Loop, {{0, land}, {0.075, bear}, {0.15, push}, {0.225, fly},
                       {0.3, otherSide(land)}, {0.375, otherSide(bear)}, {0.45, otherSide(push)}, {0.525, otherSide(fly)}, {0.6, land}}};
}

Move meditate() {
  const Pose out{.hip{0, 10, 0}, .lean = 2, .twist = 0, .nod = 4, .rightHand{9, -23, 9}, .leftHand{9, -23, 9}, .armed = 0, .wind = 0.05, .seated = 1};
  Pose in = out;
  in.hip.y = 11;
  in.lean = -1;
  in.nod = 0;
  in.rightHand = in.leftHand = {10, -24, 9};
  in.wind = 0.2;
  // mood() never reads the mood of the last key, so the eyes stay shut although that key names
  // none.
  return {Move::Loop, {{0, out, Asleep}, {1.7, in, Asleep}, {4, out}}};
}

// Standing a fight

Move ready() {
  const Pose low{.hip{1, 39.5, 0}, .lean = 7, .twist = -15, .nod = -2, .rightHand{11, -19, 10}, .leftHand{24, 0, 4}, .blade{10, 5, 0}, .wind = 0.3};
  return {Move::Loop, {{0, guard}, {0.55, low}, {1.2, guard}}};
}

Move flinch() {
  return {Move::Once, {
      {0,    guard, Pained},
      {0.06, {.hip{-8, 42, 0},  .lean = -20, .twist = 4,  .nod = -8, .rightHand{17, -9, 12}, .leftHand{22, 2, 9},  .blade{6, 9, 2}, .leftFoot{12, 5, 7}}, Pained},
      {0.17, {.hip{-10, 37, 0}, .lean = 12,  .twist = -4, .nod = 12, .rightHand{9, -20, 9},  .leftHand{12, -14, -6}, .blade{10, 2, 2}}, Pained},
      {0.28, {.hip{-4, 39, 0},  .lean = 10,  .nod = 5}},
      {0.42, guard}}};
}

Move fall() {
  const Pose lying{.hip{0, 46, 0}, .lean = 0, .twist = 0, .nod = 12, .rightHand{-3, -24, 12}, .leftHand{8, -22, -4}, .blade{-1, -10, 1}, .rightFoot{-4, 0, 7}, .leftFoot{0, 7, 5}, .wind = 0, .fall = 90};
  Pose bounce = lying;
  bounce.fall = 83;
  bounce.nod = 20;
  bounce.rightHand = {10, -20, 12};
  bounce.leftHand = {19, -14, 4};
  bounce.rightFoot = {8, 3, 7};
  bounce.leftFoot = {14, 8, 5};
  // The body is down at 0.68, bounces up by 7 degrees and settles. The equal keys at 0.92 and 1.2
  // keep it still, and past the end the time is clamped, so it stays down.
  return {Move::Once, {
      {0,    guard, Pained},
      {0.08, {.hip{-6, 44, 0}, .lean = -22, .twist = 4, .nod = -12, .rightHand{16, -4, 14}, .leftHand{20, 6, 10}, .blade{5, 10, 2}}, Pained},
      {0.32, {.hip{-5, 34, 0}, .lean = 14,  .twist = 0, .nod = 16,  .rightHand{5, -26, 8},  .leftHand{11, -12, -8}, .blade{10, -3, 2}}, Pained},
      {0.52, {.hip{-3, 39, 0}, .lean = 6,   .twist = 0, .nod = 8,   .rightHand{18, -14, 9}, .leftHand{23, -6, 6}, .blade{10, -2, 2}, .rightFoot{-4, 0, 8}, .leftFoot{16, 6, 7}, .wind = 0, .fall = 32}, Pained},
      {0.68, lying, Pained},
      {0.78, bounce, Asleep},
      {0.92, lying, Asleep},
      {1.2,  lying}}};
}

// Blows: each gathers, strikes in a few frames, holds and returns to the guard.

constexpr Vec stride{28, 0, 7}, lifted{18, 7, 7};  // of the left foot

constexpr Pose raised {.hip{-6, 43, 0}, .lean = -12, .twist = -38, .nod = 6,   .rightHand{-12, 22, 12}, .leftHand{24, -2, 0},  .blade{-10, 4, 0}, .leftFoot = lifted};
// More than an in-between: halfway from `raised` to `cut` the blade's numbers would be (0, 0.25,
// 0), almost no direction at all. This key leads it over the top instead.
constexpr Pose cutting{.hip{6, 40, 0},  .lean = 8,   .twist = 5,   .nod = -2,  .rightHand{22, 14, 8},   .leftHand{6, -16, 8},  .blade{5, 10, 0},  .leftFoot{26, 3, 7}};
constexpr Pose cut    {.hip{13, 33, 0}, .lean = 26,  .twist = 34,  .nod = -16, .rightHand{24, -15, 0},  .leftHand{-20, -6, 9}, .blade{10, -3.5, 0}, .leftFoot = stride, .wind = 0.6};
// A little different from `cut`, so the hold drifts instead of freezing. The left foot has the
// same place in both and doesn't slide.
constexpr Pose cutHeld{.hip{12, 33, 0}, .lean = 23,  .twist = 36,  .nod = -14, .rightHand{21, -18, -1}, .leftHand{-22, -3, 9}, .blade{10, -4.4, -1}, .leftFoot = stride};
// The way back to the guard for all five plain blows. The left foot is 4 off the ground, so it
// steps instead of sliding.
constexpr Pose back   {.hip{4, 41, 0},  .lean = 9,   .twist = 2,   .rightHand{17, -17, 5}, .leftHand{8, -15, 7}, .blade{10, 2, 0}, .leftFoot{20, 4, 7}};

constexpr Pose drawn  {.hip{-8, 39, 0}, .lean = -5,  .twist = -48, .nod = 4,   .rightHand{-14, -7, 9},  .leftHand{27, -1, 0},  .blade{10, 0.6, 0}, .leftFoot = lifted};
constexpr Pose thrust {.hip{16, 33, 0}, .lean = 22,  .twist = 52,  .nod = -16, .rightHand{29, 1, 0},    .leftHand{-24, 8, 9},  .blade{10, 0.8, 0}, .leftFoot{32, 0, 7}, .wind = 0.7};

// Armed is 0 in all three fist poses but left at its default in the guard and in `back`, so it
// changes gradually before and after the blows.
constexpr Pose fists  {.hip{-4, 39, 0}, .lean = 2,   .twist = -4,  .rightHand{9, -8, 4},    .leftHand{10, -7, 2},   .armed = 0};
constexpr Pose jab    {.hip{6, 38, 0},  .lean = 14,  .twist = -44, .nod = -8,  .rightHand{-6, -15, 6},  .leftHand{29, 2, -2},  .leftFoot{22, 0, 7}, .armed = 0};
constexpr Pose punch  {.hip{14, 34, 0}, .lean = 22,  .twist = 56,  .nod = -14, .rightHand{29, 2, -2},   .leftHand{-8, -14, 7}, .leftFoot{22, 0, 7}, .armed = 0, .wind = 0.6};

constexpr Pose wound  {.hip{-7, 36, 0}, .lean = 4,   .twist = -62, .rightHand{-17, -10, 14}, .leftHand{8, -12, -16}, .blade{-10, 1, 4}, .leftFoot{16, 3, 7}};
// Leads the blade round the side, with z at 10, where the straight way from `wound` to `swept`
// would pass through almost nothing, as with `cutting`.
constexpr Pose swing  {.hip{3, 34, 0},  .lean = 12,  .twist = -8,  .nod = -6,  .rightHand{12, -12, 20}, .leftHand{14, -12, -14}, .blade{3, 0.5, 10}, .leftFoot{25, 0, 8}};
constexpr Pose swept  {.hip{11, 33, 0}, .lean = 18,  .twist = 48,  .nod = -12, .rightHand{25, -6, -7},  .leftHand{17, -10, -4}, .blade{10, 1.5, -4}, .leftFoot{25, 0, 8}, .wind = 0.6};

constexpr Pose aiming {.hip{-7, 41, 0}, .lean = -9,  .twist = 38,  .nod = 6,   .rightHand{4, -22, 11},  .leftHand{9, 2, -21}, .blade{10, -3, 3}, .leftFoot{15, 10, 6}};
constexpr Pose thrown {.hip{10, 36, 0}, .lean = 18,  .twist = -55, .nod = -12, .rightHand{-17, -14, 9}, .leftHand{29, 3, 0},    .blade{-6, -4, 8}, .leftFoot = stride, .wind = 0.6};

Move sabreCut() {
  return {Move::Once, {{0, guard}, {0.17, raised, Fierce}, {0.23, cutting, Fierce}, {0.28, cut, Fierce}, {0.4, cutHeld}, {0.5, back}, {0.6, guard}},
          {{0.24, Arc, {20, 68, 8}, {70, -12, 0}, {10, 72, 0}}}};
}

Move swordThrust() {
  // Two equal keys hold the thrust still for 0.12 seconds; the second names no mood, so the fierce
  // look ends there.
  return {Move::Once, {{0, guard}, {0.18, drawn, Fierce}, {0.26, thrust, Fierce}, {0.38, thrust}, {0.5, back}, {0.6, guard}},
          {{0.23, Streak, {96, 70, 4}, {56, 4, 0}, {0, 18, 0}}}};
}

Move fistBlows() {
  // Each flash starts 0.01 seconds before its fist arrives, at 0.15 and 0.29.
  return {Move::Once, {{0, guard}, {0.08, fists}, {0.15, jab, Fierce}, {0.21, jab, Fierce}, {0.29, punch, Fierce}, {0.42, punch}, {0.52, back}, {0.6, guard}},
          {{0.14, Streak, {44, 70, -6}, {22, 0, 0}, {0, 10, 0}}, {0.28, Star, {66, 66, 2}, {16, 0, -16}, {0, 22, 0}}}};
}

Move staffSweep() {
  return {Move::Once, {{0, guard}, {0.17, wound, Fierce}, {0.24, swing, Fierce}, {0.3, swept, Fierce}, {0.41, swept}, {0.51, back}, {0.6, guard}},
          {{0.25, Arc, {12, 56, 0}, {88, 8, 0}, {0, -26, 70}}}};
}

Move dartThrow() {
  // The star sits close to where the streak ends: 84 + 38 = 122 ahead against its 118, and 72 + 2
  // = 74 high for both.
  return {Move::Once, {{0, guard}, {0.18, aiming, Fierce}, {0.26, thrown, Fierce}, {0.39, thrown}, {0.5, back}, {0.6, guard}},
          {{0.24, Streak, {84, 72, -6}, {38, 2, 0}, {0, 11, 0}}, {0.27, Star, {118, 74, -6}, {10, 0, -10}, {0, 15, 0}}}};
}

// Skills: power gathers in a crouch, the blow comes out of the air or from a whirl, and the ground answers.

constexpr Pose crouch{.hip{-5, 29, 0}, .lean = 24, .twist = -30, .nod = -8, .rightHand{-13, -16, 12}, .leftHand{13, -18, 0}, .blade{-8, -1, 6}, .wind = 0.9};
constexpr Flash gathering{0.1, Ring, {}, {46, 0, 0}, {0, 0, 46}, golden};

/// The pose in a leap: so far off the ground and ahead, with the legs drawn up.
constexpr Pose leaping(Pose pose, double height, double ahead) {
  // Hip and feet are replaced, not moved: leaping(raised, 36, 4) puts the hip at (4, 80, 0) and
  // the feet 45 and 55 high. Hands and blade keep the pose's values.
  pose.hip = {ahead, 44 + height, 0};
  pose.rightFoot = {ahead - 17, height + 9, 7};
  pose.leftFoot = {ahead + 9, height + 19, 6};
  pose.wind = 1;
  return pose;
}
/// The pose after a dash.
constexpr Pose carried(Pose pose, double ahead, double height = 0) {
  // carried(cut, 16) brings the hip from 13 to 29 and the left foot from 28 to 44. The hands need
  // no shift, as they are not measured from the ground. A height lifts the feet too, for the hop
  // back to the guard.
  for (Vec* place : {&pose.hip, &pose.rightFoot, &pose.leftFoot}) *place = *place + Vec{ahead, height, 0};
  pose.wind = height > 0 ? 0.4 : 1.1;
  return pose;
}
// For the kick, where a plain `crouch` would bring the weapon back between unarmed poses.
constexpr Pose unarmed(Pose pose) {
  pose.armed = 0;
  return pose;
}

Move leapingCut() {
  // The hip climbs to 87 at 0.44 and is down at 33 by 0.55, so the fall is far quicker than the
  // rise. Ring and star come as the cut lands.
  return {Move::Once, {{0, guard}, {0.2, crouch, Fierce}, {0.34, leaping(raised, 36, 4), Fierce}, {0.44, leaping(raised, 43, 10), Fierce}, {0.5, leaping(cutting, 22, 22), Fierce},
                       {0.55, carried(cut, 16), Fierce}, {0.76, carried(cutHeld, 16)}, {0.88, carried(back, 6, 6)}, {1, guard}},
          {gathering, {0.5, Arc, {32, 80, 8}, {88, -34, 0}, {22, 96, 0}, golden}, {0.55, Ring, {84, 0, 0}, {66, 0, 0}, {0, 0, 66}, golden}, {0.56, Star, {104, 22, 0}, {24, 0, -24}, {0, 36, 0}, golden}}};
}

Move flyingThrust() {
  const Pose crane{.hip{-9, 46, 0}, .lean = -8, .twist = -44, .nod = 6, .rightHand{-22, -2, 12}, .leftHand{28, 4, 0}, .blade{10, -0.5, 1}, .leftFoot{4, 24, 4}, .wind = 1};
  const Pose flying{.hip{26, 52, 0}, .lean = 48, .twist = 52, .nod = -36, .rightHand{29, 2, 0}, .leftHand{-26, 4, 9}, .blade{10, 0, 0}, .rightFoot{-10, 26, 6}, .leftFoot{8, 24, 5}, .wind = 1.4};
  return {Move::Once, {{0, guard}, {0.2, crane}, {0.34, crane}, {0.43, crouch, Fierce}, {0.51, flying, Fierce},
                       {0.6, carried(thrust, 22), Fierce}, {0.76, carried(thrust, 22)}, {0.88, carried(back, 9, 6)}, {1, guard}},
          {gathering, {0.2, Star, {26, 76, 20}, {12, 0, -12}, {0, 18, 0}, golden}, {0.48, Streak, {84, 68, 4}, {88, 0, 0}, {0, 26, 0}, golden}, {0.57, Ring, {134, 68, 4}, {-8, 0, 30}, {0, 40, 0}, golden}}};
}

Move flyingKick() {
  const Pose kick{.hip{26, 66, 0}, .lean = -26, .twist = 30, .nod = 20, .rightHand{-20, -8, 12}, .leftHand{16, -2, 4}, .rightFoot{68, 62, 4}, .leftFoot{22, 38, 5}, .armed = 0, .wind = 1.3};
  // Opens like fistBlows(), but with the punch at 0.24 instead of 0.29. The two equal `kick` keys
  // hang in the air for 0.1 seconds.
  return {Move::Once, {{0, guard}, {0.08, fists}, {0.15, jab, Fierce}, {0.24, punch, Fierce}, {0.35, unarmed(crouch), Fierce}, {0.46, leaping(fists, 26, 10), Fierce},
                       {0.53, kick, Fierce}, {0.63, kick, Fierce}, {0.77, carried(unarmed(crouch), 16)}, {0.89, carried(back, 6, 5)}, {1, guard}},
          {{0.14, Streak, {44, 70, -6}, {22, 0, 0}, {0, 10, 0}}, {0.23, Star, {66, 66, 2}, {14, 0, -14}, {0, 20, 0}},
           {0.5, Streak, {46, 66, 4}, {52, 6, 0}, {0, 22, 0}, golden}, {0.53, Star, {84, 70, 4}, {28, 0, -28}, {0, 40, 0}, golden}, {0.76, Ring, {14, 0, 0}, {52, 0, 0}, {0, 0, 52}, golden}}};
}

Move whirl() {
  // The plain sweep comes first, then `wound` and `swing` return off the ground for a second turn,
  // whose arc reaches 110 ahead instead of 88.
  return {Move::Once, {{0, guard}, {0.16, wound, Fierce}, {0.23, swing, Fierce}, {0.29, swept, Fierce}, {0.38, leaping(raised, 20, 2), Fierce}, {0.46, leaping(wound, 26, 6), Fierce},
                       {0.53, leaping(swing, 12, 12), Fierce}, {0.59, carried(swept, 10), Fierce}, {0.77, carried(swept, 10)}, {0.89, carried(back, 4, 5)}, {1, guard}},
          {{0.24, Arc, {12, 56, 0}, {88, 8, 0}, {0, -26, 70}}, {0.53, Arc, {20, 58, 0}, {110, 8, 0}, {0, -28, 96}, golden}, {0.58, Ring, {20, 0, 0}, {96, 0, 0}, {0, 0, 96}, golden}}};
}

Move rainOfDarts() {
  // The leap goes backwards, to between 6 and 12 behind, and `crouch` catches the landing, so the
  // return skips `back`.
  return {Move::Once, {{0, guard}, {0.2, crouch, Fierce}, {0.35, leaping(aiming, 38, -8), Fierce}, {0.45, leaping(aiming, 45, -12), Fierce}, {0.52, leaping(thrown, 42, -8), Fierce},
                       {0.63, leaping(thrown, 30, -6), Fierce}, {0.76, crouch}, {1, guard}},
          {gathering, {0.36, Star, {-6, 122, 18}, {14, 0, -14}, {0, 20, 0}, golden}, {0.5, Streak, {76, 96, -6}, {56, -22, 0}, {6, 20, 0}, golden}, {0.55, Streak, {84, 66, 6}, {50, -32, 0}, {6, 12, 0}},
           {0.6, Star, {128, 58, 0}, {24, 0, -24}, {0, 34, 0}, golden}}};
}
// clang-format on

}  // namespace

// Built on the first call, which C++ lets only one thread do, and shared by all callers from then
// on.
const Motions<PersonPose>& personMotions() {
  // The numbers are the kinds of weapons: sabre, sword, gloves, staff, hidden weapons.
  static const Motions<PersonPose> all = {{"idle", idle()},
                                          {"move", run()},
                                          {"sit", meditate()},
                                          {"fight_idle", ready()},
                                          {"attacked", flinch()},
                                          {"die", fall()},
                                          {"attack", sabreCut()},
                                          {"attack2", swordThrust()},
                                          {"attack3", fistBlows()},
                                          {"attack4", staffSweep()},
                                          {"attack5", dartThrow()},
                                          {"skill_attack", leapingCut()},
                                          {"skill_attack2", flyingThrust()},
                                          {"skill_attack3", flyingKick()},
                                          {"skill_attack4", whirl()},
                                          {"skill_attack5", rainOfDarts()}};
  return all;
}

}  // namespace pv::figures

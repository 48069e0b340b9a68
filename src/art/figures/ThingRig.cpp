/*
 * Builds a figure from one flat picture and moves it as a whole. The shapes of the motif are set
 * with their foot on the origin and become the only piece, which animate joins with the rig and
 * the motions. For a given time, ThingRig::lay takes the pose from the motion and leans, squashes,
 * lifts and fades that piece.
 */
#include "art/figures/ThingRig.h"

namespace pv::figures {
namespace {

struct Pose {
  double lean = 0;    // of its top, for each pixel of its height
  double squash = 0;  // by this share it is lower and wider
  double lift = 0;
  double alpha = 1;
};
using Move = Motion<Pose>;

const Motions<Pose>& motions() {
  static const Move still(Move::Loop, {{0, {}}, {3, {}}});
  static const Move jump(Move::Once, {{0, {}},
                                      {0.15, {.lean = -0.1, .squash = 0.14}},
                                      {0.28, {.lean = 0.16, .squash = -0.08, .lift = 18}},
                                      {0.42, {.squash = 0.1}},
                                      {0.6, {}}});
  // clang-format off
  static const Motions<Pose> all = {
      {"idle", still}, {"sit", still}, {"fight_idle", still}, {"attack", jump}, {"skill_attack", jump},
      {"move",     {Move::Loop, {{0, {.lean = -0.03}}, {0.15, {.lift = 3}}, {0.3, {.lean = 0.03}}, {0.45, {.lift = 3}}, {0.6, {.lean = -0.03}}}}},
      {"attacked", {Move::Once, {{0, {}}, {0.06, {.lean = -0.14, .squash = 0.06}}, {0.17, {.lean = 0.08}}, {0.29, {.lean = -0.04}}, {0.42, {}}}}},
      {"die",      {Move::Once, {{0, {}}, {0.14, {.squash = -0.08}}, {0.5, {.squash = 0.3, .alpha = 0.55}}, {0.9, {.squash = 0.3, .alpha = 0.55}}}}}};
  // clang-format on
  return all;
}

struct ThingRig {
  double sway;
  Camera camera{0, 0};

  void lay(Layout& layout, const Move& motion, double time) const {
    const auto [lean, squash, lift, alpha] = motion.at(time);
    // Only still, 3 long, passes this test; the other motions last 0.9 at most, so wind does not
    // mix with a blow or a jump.
    const double wind = motion.length() > 2 ? sway * motion.wave(time, 0.3) : 0;
    // A squash of 0.3 makes the thing 1.15 wide and 0.7 high. The height is negative because y
    // runs down in the picture but up here.
    layout.lay(0, {0, lift}, {1 + squash / 2, 0}, {-lean - wind, squash - 1}, 0, alpha);
  }
};

}  // namespace

SkeletonData thing(const std::string& name) {
  // The name must have a motif.
  const art::Motif& motif = *art::bodyOf(name);
  art::Cutout cutout{art::readShapes(motif.shapes)};
  // Moves the foot to the origin: in the motif's box of 64 the thing stands on the line 57.
  for (art::Shape& shape : cutout.shapes) shape.path = shape.path.moved({-32, -57}).scaled(1.45f, 1.45f);
  SkeletonData figure;
  // Counted before cutout is moved from below. Three leaves or more make a plant.
  const bool grows = std::ranges::count(cutout.shapes, "leaf", &art::Shape::word) > 2;
  addPiece(figure, std::move(cutout));
  animate(figure, std::make_shared<const ThingRig>(ThingRig{grows ? 0.06 : 0}), motions());
  return figure;
}

}  // namespace pv::figures

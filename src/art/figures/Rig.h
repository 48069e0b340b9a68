// The parts that the rigs of people, beasts and things share.
#pragma once

#include "art/figures/Motion.h"
#include "art/painter/Cutout.h"
#include "engine/nodes/SkeletonData.h"

namespace pv::figures {

/// The number at the end of a skeleton file's name. Fighters face the lower right and the upper left.
enum class Facing { Front, Rear, Side, FrontFight, RearFight };

/// Makes a picture of the cutout. Equal cutouts share one picture.
SkeletonData::Attachment attachmentOf(art::Cutout cutout);

/// Places the pieces of a figure for one frame. A piece that is not placed is hidden; the nearest lies on
/// top.
class Layout {
 public:
  using Slot = std::size_t;
  Layout(std::span<SkeletonData::Placed> slots, const Camera& seenBy) : camera(seenBy), slots_(slots) {}

  const Camera& camera;
  /// Applied to all pieces placed from now on.
  Transform whole;
  /// An offset for flashes, for figures that are larger or smaller than their motions assume.
  Vec reach;

  /// Puts the piece's joint at `at`; `right` and `down` are its unit axes.
  void lay(Slot slot, Point at, Point right, Point down, double nearness, double alpha = 1);
  /// Turned clockwise.
  void turn(Slot slot, Point at, double angle, double nearness);
  /// Turned, so that its down axis points along `way`.
  void point(Slot slot, Point at, Point way, double nearness);
  /// Turned and stretched, so that the piece's point `tip` comes to lie at `to`.
  void aim(Slot slot, Point tip, Vec from, Vec to, double nearness, double alpha = 1);
  /// The same for a piece that hangs down by `length`.
  void span(Slot slot, double length, Vec from, Vec to, double nearness, double alpha = 1) {
    aim(slot, {0, -length}, from, to, nearness, alpha);
  }
  /// Uses the slots that `addFlashes` added.
  void flash(const Flash& flash, double time);

 private:
  std::span<SkeletonData::Placed> slots_;
};

/// Adds a slot for a cutout. `part` is the body part by which skins replace it.
void addPiece(SkeletonData& figure, art::Cutout cutout, int part = 0);
void addFlashes(SkeletonData& figure);

/// Adds the animations, after all pieces: `rig.lay(layout, motion, time)` poses it. The
/// motions must outlive the figure.
template <class Rig, class Pose>
void animate(SkeletonData& figure, std::shared_ptr<const Rig> rig, const Motions<Pose>& motions) {
  addFlashes(figure);
  for (const auto& [name, motion] : motions) {
    auto& animation = figure.animations[name];
    animation.length = motion.length();
    animation.pose = [rig, &motion](double time, std::span<SkeletonData::Placed> slots) {
      Layout layout(slots, rig->camera);
      rig->lay(layout, motion, time);
      for (const Flash& flash : motion.flashes()) layout.flash(flash, time);
    };
  }
  for (const std::string blow : {"attack", "skill_attack"})
    for (const char weapon : {'1', '2', '3', '4', '5'})
      figure.animations.try_emplace(blow + weapon, figure.animations.at(blow));
  figure.rest = figure.animations.at("idle");
}

}  // namespace pv::figures

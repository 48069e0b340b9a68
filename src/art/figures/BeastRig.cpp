/*
 * Turns a species' sculpted forms into separate pictures and places them for one moment of a
 * motion. BeastRig::pieces() makes the pictures and BeastRig::lay() writes their places; both must
 * count the slots in the same order, since a slot's number is the only link between a picture and
 * its place. beast() passes pieces and rig on to become a skeleton, while beastFrame() lays a
 * single moment and paints it at once. The portrait needs neither rig nor motion and joins pieces
 * at their standing joints.
 */
#include "art/figures/BeastRig.h"

#include <algorithm>
#include <numeric>

#include "art/figures/BeastMotions.h"
#include "art/figures/Sculpture.h"

namespace pv::figures {
namespace {

// The slots. Those of the left side follow all those of the right.
constexpr Mood moods[] = {Mood::Calm, Mood::Fierce, Mood::Pained, Mood::Asleep};  // a head for each
// With two legs a side the numbers run: body 0, neck 1, heads 2 to 5, jaw 6, tail 7, the right
// side 8 to 15 and the left 16 to 23. A new entry needs its picture at the same place in pieces().
enum Single : Layout::Slot { Body, Neck, FirstHead, Jaw = FirstHead + std::size(moods), Tail, Singles };
enum Paired : Layout::Slot { Ear, Wing, FirstLeg };
enum OfLeg : Layout::Slot { Thigh, Shin, Paw, LegPieces };

constexpr double tilt = 0.3;
// The beast that the motions are written for.
constexpr double usualHeight = 40;
constexpr Vec usualHead{14, 52, 0};

struct Yaws {
  double body, head;  // a head turns towards the viewer
};
// Straight from the front or from behind a beast would be a ball on legs.
constexpr Yaws longYaws[] = {{-22, -10}, {164, 170}, {70, 52}, {56, 44}, {-124, -116}};
constexpr Yaws broadYaws[] = {{0, 0}, {180, 180}, {32, 32}, {30, 30}, {-150, -144}};

art::Stuff furOf(std::uint32_t colour) {
  const art::Ink middle = art::ink(colour);
  return {mix(middle, art::ink(0xfff8e6), 0.45f), middle, mix(middle, art::ink(0x231a26), 0.5f), 0.2f};
}

// The order counts as well as the names: for the legs, pieces() takes the coat by index 0 and the
// shin by index 3.
std::vector<art::OwnStuff> stuffsOf(const Species& species) {
  const auto [coat, pale, mark, shin] = species.colours;
  return {{"coat", furOf(coat)},
          {"pale", furOf(pale)},
          {"mark", furOf(mark)},
          {"shin", furOf(shin)},
          {"eye", art::plain(art::ink(0x1d1412))}};
}

/// Markings for the head.
std::string eyesOf(const Species& species, Mood mood) {
  const double radius = species.eyeRadius;
  // A level quarter turn from the eye's own direction: an eye at x 3, z 4 gives (0.8, 0, -0.6),
  // ahead and towards the middle. With x and z both 0 there would be no direction to turn.
  const Vec inwards = Vec{species.eye.z, 0, -species.eye.x}.unit();
  // A place so many radii from the eye: towards the nose, and up.
  const auto at = [&](double in, double up) {
    const auto [x, y, z] = species.eye + (inwards * in + Vec{0, up, 0}) * radius;
    return std::to_string(x) + " " + std::to_string(y) + " " + std::to_string(z) + " ";
  };
  const auto line = [](const char* widths, const std::string& places) {
    return std::string("|*eye S") + widths + ":" + places + ";";
  };
  if (mood == Mood::Asleep) return line("1 1.8 1", at(-1.2, 0.1) + at(0, -0.5) + at(1.2, 0.1));
  if (mood == Mood::Pained) return line("1.6", at(-1, 0.9) + at(1, 0)) + line("1.6", at(-1, -0.9) + at(1, 0));
  const std::string ball = "|*eye O" + at(0, 0) + std::to_string(radius) + ";";
  const std::string glint = "|*white O" + at(0, 0.4) + std::to_string(radius * 0.36) + ";";
  // An angry brow falls from 1.6 radii above the eye at the back to 0.5 at the nose.
  return ball + glint + (mood == Mood::Fierce ? line("1.2 2.4", at(-1.4, 1.6) + at(1.3, 0.5)) : "");
}

std::string headOf(const Species& species, Mood mood) {
  return std::string(species.head.forms) + ";" + eyesOf(species, mood) + std::string(species.features);
}

// Sculpts and places with the same two cameras. The head has a yaw of its own, so a part of the
// head is placed in two steps: the head's joint by `camera`, then the offset on the head by
// `headCamera_`.
class BeastRig {
 public:
  BeastRig(const Species& species, Yaws yaws)
      : camera(yaws.body, tilt), headCamera_(yaws.head, tilt), species_(species) {}

  const Camera camera;

  /// The pictures of all pieces, in the order of the slots.
  std::vector<art::Cutout> pieces() const {
    std::vector<art::Cutout> pieces;
    const auto stuffs = stuffsOf(species_);
    const auto add = [&](std::string_view forms, const Camera& seenBy, art::Cutout::Fade fade = {}) {
      pieces.push_back({sculpt(forms, stuffs, seenBy).shapes, fade});
    };
    add(species_.body.forms, camera);
    add(species_.neck.forms, camera, {-6, 5});
    // Every mood gets a head, but lay() places only the one in force, so the others stay unseen.
    for (const Mood mood : moods) add(headOf(species_, mood), headCamera_);
    add(species_.jaw.forms, headCamera_);
    add(species_.tail.forms, camera);
    for (const double side : {1, -1}) {
      add(species_.ear.forms, headCamera_.onSide(side), {-2, 3});
      add(species_.wing.forms, camera.onSide(side));
      for (const auto& leg : species_.legs) {
        const auto [top, middle, bottom] = leg.widths;
        const auto length = static_cast<float>(boneOf(leg));
        const auto bone = [&](const art::OwnStuff& of, float from, float to) {
          return std::vector<art::Shape>{
              {of.first, art::Path().stroke({{}, {0, length}}, {from, to}), of.second}};
        };
        // The shin begins as thick as the thigh ends, so the knee has no step. The fades scale
        // with the thickness: a top width of 10 gives 3 and -2.
        pieces.push_back({bone(stuffs[0], top, middle), {top * 0.3f, -top * 0.2f}});
        pieces.push_back({bone(stuffs[3], middle, bottom), {middle * 0.35f, -middle * 0.1f}});
        add(species_.paw, camera, {-2, -7});
      }
    }
    return pieces;
  }

  void lay(Layout& layout, const Motion<BeastPose>& motion, double time) const {
    BeastPose pose = motion.at(time);
    // Seen from an end, a body cannot show much of a pitch.
    pose.pitch *= std::max(std::abs(camera.turn(1)), 0.4);
    const double beat = species_.gait == Gait::Flight ? pose.beat : 0;
    const double height = std::lerp(species_.body.joint.y, species_.lyingHeight, pose.crouch);
    // The minus sets the body against the wings, which swing on the same wave: at a full beat it
    // sinks by 3 while they rise by 34.
    const Vec body = moved({0, height - 3 * beat * motion.wave(time, 3.4), 0}, pose.shift);
    layout.turn(Body, camera.flat(body), camera.turn(pose.pitch), 0);

    // The tail follows a moment late.
    const Vec tail = species_.tail.joint.pitched(pose.pitch);
    const double wag = 24 * pose.wag * motion.wave(time, motion.length() > 2 ? 0.6 : 1.6);
    // The earlier time may fall before the start; at() wraps it round in a loop and clamps it
    // otherwise.
    layout.turn(Tail, camera.flat(body + tail),
                camera.turn(motion.at(time - 0.05).tail + pose.pitch + wag / 3, wag), camera.nearness(tail));

    layout.reach = species_.body.joint + species_.neck.joint + species_.head.joint - usualHead;
    layHead(layout, pose, motion.mood(time), body);
    for (const double side : {1, -1}) {
      const Vec wing = species_.wing.joint.onSide(side).pitched(pose.pitch);
      // A full beat halves the pose's own lift: wings at 20 swing between -24 and 44.
      const double rise = pose.wings * (1 - beat / 2) + 34 * beat * motion.wave(time, 3.4);
      const double angle = species_.gait == Gait::Flight
                               ? camera.turn(pose.pitch, -rise * side)
                               : camera.turn(pose.pitch - 1.6 * rise, rise * side / 3);
      layout.turn(slot(Wing, side), camera.flat(body + wing), angle, camera.nearness(wing) * 3);
      for (std::size_t leg = 0; leg < species_.legs.size(); ++leg) layLeg(layout, pose, body, leg, side);
    }
  }

 private:
  Layout::Slot slot(Layout::Slot paired, double side) const {
    return Singles + paired + (side < 0 ? FirstLeg + LegPieces * species_.legs.size() : 0);
  }
  /// Short legs take short steps.
  Vec moved(Vec at, Point by) const {
    // A body 20 high would halve the steps, but the clamp stops at 0.8; one 60 high gets 1.25.
    return at + Vec{by.x, by.y, 0} * std::clamp(species_.body.joint.y / usualHeight, 0.8, 1.25);
  }
  Vec ankleOf(const Species::Leg& leg) const { return leg.foot + Vec{0, leg.widths[2] * 0.35 + 1, 0}; }
  // Half the standing distance from hip to ankle for each of two equal bones. A slack above 1
  // leaves the knee bent: a distance of 30 at 1.1 gives 16.5.
  double boneOf(const Species::Leg& leg) const {
    return (species_.body.joint + leg.root - ankleOf(leg)).length() * leg.slack / 2;
  }

  void layHead(Layout& layout, const BeastPose& pose, Mood mood, Vec body) const {
    const Vec neck = body + species_.neck.joint.pitched(pose.pitch);
    Vec head = neck + species_.head.joint.pitched(pose.pitch + pose.neck);
    // Raised before the neck is aimed, so that the neck still meets a head that was kept off the
    // ground.
    head.y = std::max(head.y, species_.lyingHeight * 0.9);
    const double nearness = camera.nearness({1, 0, 0}) > 0 ? 30 : -30, angle = headCamera_.turn(pose.nod);
    const auto onHead = [&](Vec joint) {
      return camera.flat(head) + headCamera_.flat(joint.pitched(pose.nod));
    };
    layout.aim(Neck, camera.flat(species_.head.joint), neck, head, nearness > 0 ? 20 : -20);
    // Relies on `moods` having the order of the enum Mood.
    layout.turn(FirstHead + static_cast<Layout::Slot>(mood), camera.flat(head), angle, nearness);
    // From the front an open jaw can only drop.
    const double drop = pose.jaw * 0.16 * (1 - std::abs(headCamera_.turn(1)));
    layout.turn(Jaw, onHead(species_.jaw.joint) - Point{0, drop}, headCamera_.turn(pose.nod + pose.jaw),
                nearness - 1);
    for (const double side : {1, -1}) {
      const Vec ear = species_.ear.joint.onSide(side);
      layout.turn(slot(Ear, side), onHead(ear),
                  headCamera_.turn(pose.nod - pose.ears, pose.ears * side * 0.6),
                  nearness + headCamera_.nearness(ear) / 10);
    }
  }

  void layLeg(Layout& layout, const BeastPose& pose, Vec body, std::size_t index, double side) const {
    const Species::Leg& leg = species_.legs[index];
    // Further pairs of legs alternate: 0 and 2 move as fore legs, 1 and 3 as hind legs.
    const BeastPose::Feet& feet = index % 2 == 0 ? pose.fore : pose.hind;
    const Point step = side > 0 ? feet.right : feet.left;
    const double bone = boneOf(leg);
    // The hip moves with the body but the foot does not, so a planted foot stays put while the
    // body sways or crouches and the limb bends to fit.
    Limb limb(body + leg.root.onSide(side).pitched(pose.pitch),
              moved((ankleOf(leg) + Vec{0, 0, pose.sprawl}).onSide(side), step), bone, bone,
              leg.bend.onSide(side));
    // In a deep crouch the knee could sink into the ground. It must be lifted before the bones are
    // laid and the paw's angle is taken from it.
    limb.joint.y = std::max(limb.joint.y, leg.widths[1] / 2.0);
    const double nearness = camera.nearness({leg.root.x, 0, leg.root.z * side * 2}) / 4;
    const Layout::Slot first = slot(FirstLeg + index * LegPieces, side);
    layout.span(first + Thigh, bone, limb.root, limb.joint, nearness);
    layout.span(first + Shin, bone, limb.joint, limb.end, nearness);
    const double shinPitch = degrees(std::atan2(limb.joint.x - limb.end.x, limb.joint.y - limb.end.y));
    // A paw on the ground lies flat; raised by 4 it takes 40% of the shin's tilt, and from 10 on
    // all of it.
    layout.turn(first + Paw, camera.flat(limb.end), camera.turn(shinPitch) * std::min(step.y / 10, 1.0),
                nearness);
  }

  Camera headCamera_;
  // Not a copy: the species must outlive the rig, and the rig that beast() makes is shared with
  // animate().
  const Species& species_;
};

Yaws yawsOf(const Species& species, Facing facing) {
  return (species.gait == Gait::Gallop ? longYaws : broadYaws)[static_cast<int>(facing)];
}

/// Draws a piece where the rig has placed it.
void drawPlaced(art::Sheet& sheet, art::Cutout piece, const Transform& place) {
  const auto placed = [&place](art::Spot spot) {
    const Point at = place.apply(Point{spot.x, -spot.y});
    return art::Spot{static_cast<float>(at.x), static_cast<float>(-at.y)};
  };
  for (art::Shape& shape : piece.shapes) shape.path = shape.path.bent(placed);
  // Erasing on the sheet itself would cut into the pieces already painted, so each piece fades on
  // a layer of its own.
  art::Sheet layer(sheet.width(), sheet.height());
  layer.frame(sheet.origin(), sheet.scale());
  piece.draw(layer);
  if (piece.fade.whole != piece.fade.gone) {
    layer.fill(
        art::Path().rect(-500, -500, 1000, 1000),
        along(placed({0, piece.fade.whole}), placed({0, piece.fade.gone}), {art::ink(0, 0), art::ink(0)}), 1,
        art::Sheet::Erase);
  }
  sheet.lay(layer);
}

}  // namespace

SkeletonData beast(const Species& species, Facing facing) {
  const auto rig = std::make_shared<const BeastRig>(species, yawsOf(species, facing));
  SkeletonData figure;
  for (art::Cutout& piece : rig->pieces()) addPiece(figure, std::move(piece));
  animate(figure, rig, beastMotions(species.gait));
  return figure;
}

// A name that the gait's motions lack makes at() throw std::out_of_range. A part of 1 is the last
// key of a motion that runs once, but the start of a loop.
void beastFrame(art::Sheet& sheet, const Species& species, const std::string& animation, double part) {
  const BeastRig rig(species, yawsOf(species, Facing::Side));
  const auto& motion = beastMotions(species.gait).at(animation);
  const std::vector<art::Cutout> pieces = rig.pieces();
  std::vector<SkeletonData::Placed> slots(pieces.size(), {.alpha = 0});
  Layout layout(slots, rig.camera);
  rig.lay(layout, motion, part * motion.length());

  std::vector<std::size_t> order(pieces.size());
  std::iota(order.begin(), order.end(), 0);
  // Painted from far to near. Thigh, shin and paw of a leg share one nearness, and the stable sort
  // keeps them in slot order.
  std::ranges::stable_sort(order, {}, [&slots](std::size_t i) { return slots[i].nearness; });
  for (const std::size_t i : order)
    if (slots[i].alpha > 0) drawPlaced(sheet, pieces[i], slots[i].transform);
}

void beastPortrait(art::Sheet& sheet, const Species& species) {
  const Camera camera(species.gait == Gait::Gallop ? 38 : 14, tilt);
  const auto stuffs = stuffsOf(species);
  const auto piece = [&](std::string_view forms, Vec joint, double side = 1) {
    art::Cutout cutout = sculpt(forms, stuffs, camera.onSide(side));
    const Point at = camera.flat(joint.onSide(side));
    for (auto& shape : cutout.shapes)
      shape.path = shape.path.moved({static_cast<float>(at.x), static_cast<float>(-at.y)});
    return cutout;
  };
  const auto join = [](std::initializer_list<art::Cutout> pieces) {
    art::Cutout whole;
    for (const auto& one : pieces)
      whole.shapes.insert(whole.shapes.end(), one.shapes.begin(), one.shapes.end());
    return whole;
  };
  const Vec neck = species.neck.joint, head = neck + species.head.joint, ear = head + species.ear.joint;
  const art::Cutout face =
      join({piece(species.ear.forms, ear, -1), piece(species.ear.forms, ear),
            piece(species.jaw.forms, head + species.jaw.joint), piece(headOf(species, Mood::Calm), head)});
  const art::Cutout whole =
      join({piece(species.wing.forms, species.wing.joint, -1), piece(species.body.forms, {}),
            piece(species.wing.forms, species.wing.joint), piece(species.neck.forms, neck), face});

  // A crab's head is only its eyes.
  const Area box = species.gait == Gait::Scuttle ? whole.box() : face.box();
  const auto width = static_cast<float>(sheet.width()), height = static_cast<float>(sheet.height());
  const float share = species.gait == Gait::Scuttle ? 0.94f : 0.8f;
  // The longer side of the box fills its share of the sheet's shorter side: a face 40 by 50 on a
  // sheet 100 by 120 gives 0.8 * 100 / 50 = 1.6.
  const float scale = share * std::min(width, height) / static_cast<float>(std::max(box.width, box.height));
  const art::Spot middle{static_cast<float>(2 * box.x + box.width) / 2,
                         static_cast<float>(2 * box.y + box.height) / 2};
  sheet.frame(art::Spot{width / 2, height / 2} - middle * scale, scale);
  whole.draw(sheet);
}

}  // namespace pv::figures

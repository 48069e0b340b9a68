#include "art/figures/PersonRig.h"

#include "art/figures/PersonMotions.h"
#include "art/painter/Puppet.h"

namespace pv::figures {
namespace {

using art::Piece;
using enum art::Piece;

// In pixels, as the pieces are drawn.
constexpr double upperArm = 15, forearm = 14, thigh = 21, shin = 21, ankle = 5, sashLength = 13;
constexpr Vec hipToWaist{0, 7, 0}, hipToLeg{0, 0, 5.5}, waistToShoulder{0, 22.5, 11.5}, waistToNeck{0, 31, 0};

// How near the pieces of the trunk count. Arms and weapon pass before and behind them by their own nearness.
namespace layer {
constexpr double hairBehind = -40, carried = -30, underskirt = -3, legs = -2, skirt = -1, chest = 0, head = 2;
constexpr double hairFromBehind = 3, carriedFromBehind = 0.5;
}  // namespace layer

// A slot for each piece, and after them those of the left arm and leg.
constexpr std::size_t firstOfLimbs = static_cast<std::size_t>(UpperArm),
                      pieces = static_cast<std::size_t>(Foot) + 1;
constexpr std::size_t slots = 2 * pieces - firstOfLimbs;
constexpr Layout::Slot slot(Piece piece, double side = 1) {
  return static_cast<std::size_t>(piece) + (side < 0 ? pieces - firstOfLimbs : 0);
}
constexpr Piece pieceIn(Layout::Slot slot) {
  return static_cast<Piece>(slot < pieces ? slot : slot - pieces + firstOfLimbs);
}

/// The body part whose skins change a piece.
int partOf(Piece piece) {
  switch (piece) {
    case Head:
    case Hand:
      return 0;
    case Weapon:
    case Carried:
      return 1;
    case Eyes:
    case EyesShut:
    case EyesPained:
      return 3;
    case Mouth:
    case MouthOpen:
      return 4;
    case Hair:
    case HairBehind:
      return 5;
    default:
      return 2;
  }
}

struct Sight {
  double yaw;
  art::View view;
  bool mirrored = false;
};
// From behind, a fighter is a mirror image: that keeps the weapon on the viewer's side.
constexpr Sight sights[] = {{0, art::View::Front},
                            {180, art::View::Back},
                            {54, art::View::HalfFront},
                            {56, art::View::HalfFront},
                            {116, art::View::HalfBack, true}};

Vec waistOf(const PersonPose& pose) { return pose.hip + hipToWaist.pitched(pose.lean / 2); }
Vec neckOf(const PersonPose& pose) { return waistOf(pose) + waistToNeck.pitched(pose.lean); }

/// A person at one moment of a motion.
class Moment {
 public:
  Moment(Layout& layout, const Motion<PersonPose>& motion, double time, bool behind)
      : layout_(layout),
        camera_(layout.camera),
        motion_(motion),
        time_(time),
        behind_(behind),
        pose_(motion.at(time)),
        waist_(waistOf(pose_)) {
    // Loose things stay behind where the body was a moment ago, and swing past it when it stops.
    const Vec now = neckOf(pose_), late = neckOf(motion.at(time - 0.1)),
              later = neckOf(motion.at(time - 0.24));
    drag_ = camera_.flat((late - now) + (late - later) * 0.4) * 0.03;
  }

  void lay() {
    topple();
    trunk();
    head();
    for (const double side : {1, -1}) arm(side);
    if (pose_.seated > 0.5) return layout_.turn(slot(Lap), camera_.flat(waist_), 0, layer::skirt);
    const double right = leg(1), left = leg(-1);
    skirt(std::min(right, left), std::max(right, left));
    sash();
  }

 private:
  /// Where something loose hangs: down, but for the body's swing and the wind. A wave runs along it, so that
  /// its far end is `late`.
  Point hanging(double lightness, double late) const {
    const double flutter = motion_.wave(time_, motion_.length() > 2 ? 0.4 : 2.6, late) * pose_.wind;
    const Point blown = camera_.flat({-0.6 * pose_.wind, 0, 0}) + Point{0.24 * flutter, 0};
    const double aside = std::tanh((blown.x + drag_.x) * lightness);
    return {aside, -std::sqrt(1 - 0.8 * aside * aside) * (1 - 0.25 * std::tanh(drag_.y * lightness))};
  }

  /// A fall is a turn on the screen, which shows the whole body from any side. It ends around the origin.
  void topple() {
    const double sin = std::sin(radians(pose_.fall)), cos = std::cos(radians(pose_.fall));
    layout_.whole = layout_.whole * Transform{cos, sin, -sin, cos, 52 * (1 - cos), 12 * (1 - cos)};
  }

  void trunk() {
    const double lean = camera_.turn(pose_.lean), sin = std::sin(radians(lean)),
                 cos = std::cos(radians(lean));
    const Point spine = camera_.flat(neckOf(pose_) - waist_) * (1 / waistToNeck.y);
    layout_.lay(slot(Chest), camera_.flat(waist_), {cos, -sin * 0.6}, spine * -1, layer::chest);
    if (pose_.armed > 0.5) return;
    const Vec grip = waist_ + Vec{-11, 29, 17}.pitched(pose_.lean),
              way = Vec{2, -40, -30}.pitched(pose_.lean);
    layout_.point(slot(Carried), camera_.flat(grip), camera_.flat(way),
                  behind_ ? layer::carriedFromBehind : layer::carried);
  }

  void head() {
    const Point neck = camera_.flat(neckOf(pose_));
    const double angle = camera_.turn(pose_.lean + pose_.nod);
    const Mood mood = motion_.mood(time_);
    const Piece eyes = mood == Mood::Pained ? EyesPained : mood == Mood::Asleep ? EyesShut : Eyes;
    const Piece mouth = mood == Mood::Pained || mood == Mood::Fierce ? MouthOpen : Mouth;
    for (const Piece piece : {Head, eyes, mouth, Hair}) layout_.turn(slot(piece), neck, angle, layer::head);

    // Long hair is held at the height of the brow and swings beneath it.
    constexpr double held = 34;
    const double sin = std::sin(radians(angle)), cos = std::cos(radians(angle));
    const Point down = Point{-sin, -cos} * 0.6 + hanging(1, 0.1) * 0.4;
    layout_.lay(slot(HairBehind), neck + (Point{sin, cos} + down) * held, {cos, -sin}, down,
                behind_ ? layer::hairFromBehind : layer::hairBehind);
  }

  void arm(double side) {
    const Vec fromWaist = waistToShoulder.onSide(side).twisted(pose_.twist * 0.6).pitched(pose_.lean);
    const Vec shoulder = waist_ + fromWaist,
              hand = (side > 0 ? pose_.rightHand : pose_.leftHand).onSide(side);
    const auto [root, elbow, wrist] =
        Limb(shoulder, shoulder + hand, upperArm, forearm, {-0.8, -0.7, 0.6 * side});
    const Vec onward = (wrist - elbow).unit();
    const double upper = camera_.nearness(waistToShoulder.onSide(side)) + 0.6;
    const double reach = camera_.nearness((elbow + wrist) * 0.5 - waist_) + 3;
    const double lower = upper > 5 || reach > 0 ? std::max(reach, upper + 0.4) : std::min(reach, -4.0);
    layout_.span(slot(UpperArm, side), upperArm, shoulder, elbow, upper);
    // From an arm that hangs down itself, nothing hangs.
    const Point loose = hanging(1.2, 0.2), along = camera_.flat(onward);
    const double spread = std::abs(loose.x * along.y - loose.y * along.x);
    if (spread > 0.45)
      layout_.lay(slot(Sleeve, side), camera_.flat(elbow), loose * std::min(spread * 3 - 1.2, 1.0), along,
                  lower - 0.3);
    // A hand that comes towards the viewer is seen before its cuff.
    layout_.point(slot(Hand, side), camera_.flat(wrist), along,
                  lower + (camera_.nearness(onward) > 0.6 ? 0.1 : -0.1));
    layout_.span(slot(Forearm, side), forearm, elbow, wrist, lower);
    if (side < 0) return;
    const Vec grip = wrist + onward * 3;
    layout_.span(slot(Weapon), 1, grip, grip + pose_.blade.unit(), lower - 0.2, pose_.armed);
  }

  /// Tells how far the leg pushes the skirt to the right, for each pixel of its length.
  double leg(double side) {
    const Vec foot = (side > 0 ? pose_.rightFoot : pose_.leftFoot).onSide(side);
    const auto [hip, knee, heel] =
        Limb(pose_.hip + hipToLeg.onSide(side), foot + Vec{0, ankle, 0}, thigh, shin, {1, 0.2, 0.3 * side});
    const double nearness = layer::legs + camera_.nearness({foot.x / 8, 0, 5 * side}) / 100;
    // On the ground a foot lies flat; in the air it follows the shin.
    const double shinPitch = degrees(std::atan2(knee.x - heel.x, knee.y - heel.y));
    layout_.span(slot(Thigh, side), thigh, hip, knee, nearness);
    layout_.span(slot(Shin, side), shin, knee, heel, nearness);
    layout_.turn(slot(Foot, side), camera_.flat(heel), camera_.turn(shinPitch) * std::min(foot.y / 10, 1.0),
                 nearness);
    return camera_.flat((knee - hip) * 0.65 + (heel - hip) * 0.35).x / 34;
  }

  /// Each half follows the leg on its side, so that a stride opens it.
  void skirt(double left, double right) {
    const Point loose = hanging(0.45, 0.15);
    const double room = std::min((waist_.y - std::min(pose_.rightFoot.y, pose_.leftFoot.y)) / 53, 1.0);
    const auto hang = [&](Piece piece, double push, double nearness) {
      const double aside = std::clamp(push + loose.x, -0.8, 0.8);
      layout_.lay(slot(piece), camera_.flat(waist_), {1, aside * 0.3},
                  {aside, loose.y * room * (1 - 0.25 * aside * aside)}, nearness);
    };
    hang(Underskirt, (left + right) / 2, layer::underskirt);
    hang(SkirtLeft, left * 0.8, layer::skirt);
    hang(SkirtRight, right * 0.8 - loose.x * 0.7, layer::skirt);
    hang(Apron, (left + right) * 0.4, layer::skirt);
  }

  void sash() {
    const Point knot = camera_.flat(waist_ + Vec{-5, -1, 8}), upper = hanging(1.6, 0.1),
                lower = hanging(2.4, 0.35);
    layout_.point(slot(Sash), knot, upper, layer::chest);
    layout_.point(slot(SashEnd), knot + upper.normalize(sashLength), lower, layer::chest);
  }

  Layout& layout_;
  const Camera& camera_;
  const Motion<PersonPose>& motion_;
  double time_;
  bool behind_;
  PersonPose pose_;
  Vec waist_;
  Point drag_;
};

struct PersonRig {
  Sight sight;
  Camera camera{sight.yaw, 0.22};

  void lay(Layout& layout, const Motion<PersonPose>& motion, double time) const {
    if (sight.mirrored) layout.whole.a = -1;
    Moment(layout, motion, time, sight.yaw > 90).lay();
  }
};

}  // namespace

SkeletonData person(const std::string& name, Facing facing) {
  const Sight sight = sights[static_cast<int>(facing)];
  const art::Person own = art::personOf(name);
  SkeletonData figure;
  for (Layout::Slot i = 0; i < slots; ++i) {
    // Only those who were given a weapon carry it about.
    const Piece piece = pieceIn(i);
    addPiece(figure, piece == Carried ? art::Cutout() : art::puppetPiece(own, piece, sight.view),
             partOf(piece));
  }
  figure.paintSkin = [view = sight.view](const std::string& look, int part) {
    const art::Person other = art::personOf(look);
    SkeletonSkin skin;
    for (Layout::Slot i = 0; i < slots; ++i)
      if (partOf(pieceIn(i)) == part)
        skin.attachments[std::to_string(i)] = attachmentOf(art::puppetPiece(other, pieceIn(i), view));
    return skin;
  };
  animate(figure, std::make_shared<const PersonRig>(PersonRig{sight}), personMotions());
  return figure;
}

}  // namespace pv::figures

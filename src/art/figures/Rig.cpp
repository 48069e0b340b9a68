/*
 * Turns cutouts into attachments of a figure and works out, for one frame, where its pieces lie on
 * the screen. attachmentOf files a cutout under its fingerprint in module-wide state; the provider
 * registered there later looks it up by path and hands out the work that paints it. Slots are
 * numbered in the order they are added. The placing functions of Layout all end in lay, which
 * writes into the slot. Flashes must be added last, because Layout::flash counts their slots back
 * from the end.
 */
#include "art/figures/Rig.h"

#include "engine/core/Runtime.h"
#include "engine/draw/GeneratedPictures.h"

namespace pv::figures {
namespace {

// Turned pictures blur a little, so even those for the map have more pixels than they show.
constexpr float density = 1.5, fineDensity = 4;
constexpr std::string_view folder = "painted/cutout/", fineEnding = " fine";

struct Cutouts {
  std::map<std::string, std::shared_ptr<const art::Cutout>, std::less<>> byPicture;

  Cutouts() {
    // The lambda keeps `this`, so this object must stay in place while the provider is registered.
    // Paths are looked up with the folder still in front, as attachmentOf stores them.
    GeneratedPictures::provide(
        std::string(folder), [this](std::string_view path) -> std::optional<GeneratedPictures::Work> {
          const bool fine = path.ends_with(fineEnding);
          const auto found = byPicture.find(path.substr(0, path.size() - (fine ? fineEnding.size() : 0)));
          if (found == byPicture.end()) return {};
          const float pixels = fine ? fineDensity : density;
          const Area box = found->second->box();
          // The work holds its own share of the cutout until it has painted. A box of 40 by 60
          // gives 60 by 90 pixels, or 160 by 240 when fine.
          return GeneratedPictures::Work{
              {static_cast<float>(box.width) * pixels, static_cast<float>(box.height) * pixels},
              [cutout = found->second, pixels] { return cutout->paint(pixels); }};
        });
  }
};

// Each flash of light reaches 50 from its middle. The rim keeps them in sight on a bright ground.
// clang-format off
constexpr double flashReach = 50, flashTime = 0.2;
// The order must match the numbers of Flash's forms, which Layout::flash uses as offsets.
constexpr std::string_view flashes[Flash::Forms] = {
    "-35rim M-22 -45 C20 -62 64 -22 46 24 Q34 2 24 -12 Q8 -36 -22 -45 Z; -75rim M-22 -45 C20 -62 64 -22 46 24 C48 -14 20 -48 -22 -45 Z; -100white M-8 -48 C26 -54 58 -18 46.4 18 C50 -14 24 -46 -8 -48 Z",
    "-55rim M-50 0 L26 -22 50 0 26 22 Z; -100white M-36 0 L28 -9 46 0 28 9 Z; -75rim S.5 5:-44 -34 14 -38; -75rim S.5 5:-34 34 22 38",
    "-30rim O0 0 50 50 O~0 0 35 35; -80rim O0 0 50 50 O~0 0 44 44; -100white O0 0 48.4 48.4 O~0 0 46 46",
    "-70rim M0 -50 L9 -18 32 -32 19 -8 50 0 19 8 32 32 9 18 0 50 -9 18 -32 32 -19 8 -50 0 -19 -8 -32 -32 -9 -18 Z; -100white M0 -36 Q4 -4 36 0 Q4 4 0 36 Q-4 4 -36 0 Q-4 -4 0 -36 Z"};
// clang-format on

struct FlashPictures {
  std::vector<SkeletonData::Attachment> all;  // plain ones, then golden ones

  FlashPictures() {
    for (const art::Ink rim : {art::ink(0x6fc3ee), art::ink(0xffb02e)}) {
      const art::OwnStuff stuffs[] = {{"rim", art::plain(rim)}, {"white", art::plain(art::ink(0xffffff))}};
      for (const auto shapes : flashes) all.push_back(attachmentOf({art::readShapes(shapes, stuffs)}));
    }
  }
};

void addSlot(SkeletonData& figure, SkeletonData::Attachment attachment, int part) {
  // Slot number, slot name and attachment key agree, so a skin can replace a piece by its number.
  // Empty attachments get a slot too, or the later numbers would shift.
  const std::string name = std::to_string(figure.slots.size());
  figure.slots.push_back({.name = name, .part = part, .attachment = name});
  figure.attachments[name] = std::move(attachment);
}

}  // namespace

SkeletonData::Attachment attachmentOf(art::Cutout cutout) {
  const Area box = cutout.box();
  if (box.width == 0) return {};
  const std::string picture = std::string(folder) + std::to_string(cutout.fingerprint());
  auto& known = moduleState<Cutouts>().byPicture[picture];
  if (!known) known = std::make_shared<const art::Cutout>(std::move(cutout));
  // The position is the middle of the box with y turned upwards: a box from (-10, -20), 20 wide
  // and 30 high, has it at (0, 5). The scale undoes the density.
  return {.picture = picture,
          .position = {box.x + box.width / 2.0, -box.y - box.height / 2.0},
          .scale = 1 / density,
          .finePicture = picture + std::string(fineEnding)};
}

void addPiece(SkeletonData& figure, art::Cutout cutout, int part) {
  addSlot(figure, attachmentOf(std::move(cutout)), part);
}

void addFlashes(SkeletonData& figure) {
  for (const auto& attachment : moduleState<FlashPictures>().all) addSlot(figure, attachment, 0);
}

void Layout::lay(Slot slot, Point at, Point right, Point down, double nearness, double alpha) {
  auto& placed = slots_[slot];
  // The piece's own y axis points up, so `down` is negated. `whole` is applied here, so changing
  // it later leaves pieces already laid where they are.
  placed.transform = whole * Transform{right.x, right.y, -down.x, -down.y, at.x, at.y};
  placed.nearness = nearness;
  placed.alpha = alpha;
}

void Layout::turn(Slot slot, Point at, double angle, double nearness) {
  const double sin = std::sin(radians(angle)), cos = std::cos(radians(angle));
  lay(slot, at, {cos, -sin}, {-sin, -cos}, nearness);
}

void Layout::point(Slot slot, Point at, Point way, double nearness) {
  const Point down = way.normalize(1);
  lay(slot, at, {-down.y, down.x}, down, nearness);
}

void Layout::aim(Slot slot, Point tip, Vec from, Vec to, double nearness, double alpha) {
  constexpr double shortest = 0.5;  // what points at the viewer is still as long as it is thick
  const Point way = camera.flat(to - from), was = tip * (1 / tip.length());
  const Point now = way.length() > 1e-6 ? way * (1 / way.length()) : was;
  const double stretch = std::max(way.length() / tip.length(), shortest);
  // Splits a point into its parts along and across the tip's direction and stretches only the
  // first, so a limb keeps its thickness. A limb of 15 seen 12 long is stretched by 0.8; seen 3
  // long it stays at 0.5 and reaches past `to`. `tip` must not be zero.
  const auto moved = [&](Point p) {
    return now * ((p.x * was.x + p.y * was.y) * stretch) + Point{-now.y, now.x} * (p.y * was.x - p.x * was.y);
  };
  lay(slot, camera.flat(from), moved({1, 0}), moved({0, -1}), nearness, alpha);
}

void Layout::flash(const Flash& flash, double time) {
  const double age = (time - flash.time) / flashTime;
  if (age < 0 || age >= 1) return;
  const bool spreads = flash.form == Flash::Ring || flash.form == Flash::Star;
  // The root makes a flash grow fast at first: a ring at age 0.25 has 0.725 of its full reach and
  // an alpha of 0.94.
  const double size = std::lerp(spreads ? 0.4 : 0.9, 1.05, std::sqrt(age)) / flashReach;
  const bool onGround = flash.at.y == 0, behind = onGround || flash.form == Flash::Streak;
  // Plain forms come before golden ones: with 20 slots and four forms, golden form 1 is slot 17.
  // Flashes of the same form and colour share a slot, so the later call wins.
  lay(slots_.size() - (flash.golden ? 1 : 2) * Flash::Forms + flash.form,
      camera.flat(onGround ? flash.at : flash.at + reach), camera.flat(flash.ahead) * size,
      camera.flat(flash.across) * -size, behind ? -1000 : 1000, 1 - age * age);
}

}  // namespace pv::figures

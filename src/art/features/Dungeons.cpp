// The plate and the rays of the screens that end a run.
#include "art/Catalogue.h"

namespace pv::art {
namespace {

// Paints two backdrops from stacked fills, measured from the sheet's own width and height: a
// framed plate with a soft glow, and a wheel of sixteen rays. The order of the fills makes both
// pictures, since later ones lie over earlier ones. addDungeons registers each painter under its
// name, with its size.
void paintPassPlate(Sheet& sheet, const Subject&) {
  const auto width = static_cast<float>(sheet.width());
  const auto height = static_cast<float>(sheet.height());
  const auto inset = [&](float by) {
    return Path().rect(by, by, width - 2 * by, height - 2 * by, 9 - by / 2);
  };
  // What each fill leaves of the one before makes frames 1, 2, 4 and 1 wide.
  sheet.fill(inset(0), ink(0x1a130c));
  sheet.fill(inset(1), ink(0xc9a45c));
  sheet.fill(inset(3), ink(0x1b2a30));
  sheet.fill(inset(7), ink(0x6f6142));
  sheet.fill(inset(8), ink(0x1f3138));
  sheet.fill(sheet.mask(Path().ellipse({width / 2, height * 0.45f}, width * 0.34f, height * 0.2f)).soft(36),
             ink(0x3f7a72), 0.4f);
}

void paintSunRays(Sheet& sheet, const Subject&) {
  constexpr int RAYS = 16;
  const float reach = static_cast<float>(sheet.width()) / 2;
  const Spot centre{reach, reach};
  // Ever shorter wedges, one over the other, so that each ray fades outwards.
  for (float length = reach - 8; length > reach * 0.2f; length -= reach / 16) {
    Path rays;
    for (int i = 0; i < RAYS; ++i) {
      // Tied to the length, so a ray keeps its angle while it shrinks: about 11 degrees for even
      // rays and 6 for odd ones, in steps of 22.5.
      const float half = length * (i % 2 ? 0.05f : 0.1f);
      rays.add(Path()
                   .polygon({centre, centre + Spot{length, -half}, centre + Spot{length, half}})
                   .turned(360.0f * static_cast<float>(i) / RAYS, centre));
    }
    sheet.fill(sheet.mask(rays).soft(4), ink(0xffd66e), 0.09f);
  }
}

}  // namespace

void addDungeons(Catalogue& catalogue) {
  catalogue.add({"passPlate", paintPassPlate, {498, 243}});
  catalogue.add({"sunRays", paintSunRays, {400, 400}});
}

}  // namespace pv::art

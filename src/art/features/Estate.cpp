// The windows of the estate.
#include "art/Catalogue.h"
#include "art/painter/Effects.h"
#include "art/painter/Style.h"

namespace pv::art {
namespace {

/// A row of the practice stage: planks above misty hills at dusk, with a mat for each of two people.
void paintPracticeYard(Sheet& sheet, const Subject&) {
  using namespace colour;
  // All coordinates below count on a width of 628 units. The registered size has just that width,
  // so there a unit is one pixel.
  sheet.frame({}, static_cast<float>(sheet.width()) / 628);
  const Path sky = Path().rect(3, 3, 622, 160, 10);
  draw(sheet, "ink R0 0 628 306 12");
  sheet.fill(sky, along({0, 0}, {0, 150}, {ink(0x24455c), ink(0x5f9496), ink(0xe3cf9e)}));
  sheet.fill(Path().ellipse({314, 84}, 46, 46), paper, 0.55f);
  // Each range fades from its own colour at y 60 to one mixed with 60% paper2 at y 160, which
  // makes the mist at its foot.
  const auto hills = [&](std::string_view outline, Ink top, float strength) {
    sheet.fill(Path::read(outline), along({0, 60}, {0, 160}, {top, mix(top, paper2, 0.6f)}), strength);
  };
  // The far range goes first, so that the nearer one covers its foot. Both end at y 160, below the
  // top of the floor at 156, which hides that straight edge.
  hills("M3 100 Q60 30 120 84 Q190 50 250 112 Q330 120 400 70 Q460 20 520 78 Q580 60 625 96 L625 160 3 160 Z",
        ink(0x3f7a78), 0.8f);
  hills("M3 126 Q90 84 170 130 Q260 96 350 128 Q450 92 520 126 Q590 108 625 128 L625 160 3 160 Z", jade1,
        0.8f);
  // The mats are centred on x 158 and 470, about a quarter and three quarters of the width. Their
  // shadows are listed before them and lie 3 units lower.
  draw(sheet,
       "wood R3 146 622 10 2; wood R16 96 12 62 3; wood R600 96 12 62 3; wood R308 96 12 62 3; wood R3 108 "
       "622 7 2; "
       "-90wood R3 156 622 147 8; -40ink R3 180 622 2 0; -40ink R3 208 622 2 0; -40ink R3 240 622 2 0; "
       "-40ink R3 274 622 2 0; -30ink O158 200 112 26; -30ink O470 200 112 26; straw O158 197 104 22; "
       "straw O470 197 104 22; -60red O158 197 84 15; -60red O470 197 84 15; -50straw O158 197 70 11; "
       "-50straw O470 197 70 11");
}

}  // namespace

void addEstate(Catalogue& catalogue) { catalogue.add({"practice_yard", paintPracticeYard, {628, 306}}); }

}  // namespace pv::art

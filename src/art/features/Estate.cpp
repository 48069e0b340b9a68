// The windows of the estate.
#include "art/Catalogue.h"
#include "art/painter/Style.h"

namespace pv::art {
namespace {

/// A row of the practice stage: planks under an evening sky, with a mat for each of two people.
void paintPracticeYard(Sheet& sheet, const Subject&) {
  sheet.frame({}, static_cast<float>(sheet.width()) / 628);
  draw(sheet,
       "ink R0 0 628 306 12; -60blue R3 3 622 150 10; -55ink M3 130 Q90 84 170 118 Q260 70 350 112 Q450 76 "
       "520 112 "
       "Q590 92 625 120 L625 160 3 160 Z; "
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

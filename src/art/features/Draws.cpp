// The pictures of the draws: numbered tickets, and the floor with the hidden chest.
#include "art/Catalogue.h"
#include "art/painter/Icons.h"

namespace pv::art {
namespace {

/// The sheet is 64 units wide from now on.
void scale(Sheet& sheet) { sheet.frame({}, static_cast<float>(sheet.width()) / 64); }

/// A wooden ticket on a red string, wider than high.
void paintTicket(Sheet& sheet, const Subject&) {
  scale(sheet);
  draw(sheet,
       "red S1.6:32 0 32 8; wood M8 6 L56 6 61 12 61 46 56 51 8 51 3 46 3 12 Z; -straw M10 10 L54 10 57 14 "
       "57 43 54 47 "
       "10 47 7 43 7 14 Z; -30wood S.8:9 18 55 17; -30wood S.8:9 27 55 28; -30wood S.8:9 38 55 37; gold O32 "
       "8.6 2.4 2.4");
}

/// "flagstone": a slab. "flagstone:open" has been lifted, "flagstone:chest" with a chest beneath.
void paintFlagstone(Sheet& sheet, const Subject& subject) {
  scale(sheet);
  if (subject.about.empty()) {
    draw(sheet,
         "stone R1.5 1.5 61 61 6; -35white M6 5 L58 5 54 9 9 9 9 54 5 58 Z; -30ink M59 6 L59 59 6 59 10 55 "
         "55 55 55 10 Z; "
         "-40ink S.9 .4:14 20 22 25 20 34 27 40; -40ink S.8 .3:50 14 44 20 47 27; jade M32 22 L42 32 32 42 "
         "22 32 Z; "
         "-40white M32 24 L40 32 32 29 24 32 Z; -45jade O12 52 4 3; -45jade O52 50 3 4");
    return;
  }
  draw(sheet,
       "stone R1.5 1.5 61 61 6; -ink R6 6 52 52 5; -clay R8 9 48 48 4; -35ink M8 9 L56 9 56 17 8 15 Z; "
       "-35wood O18 44 5 3; "
       "-35wood O44 36 6 3; -30wood O28 26 4 2");
  if (subject.about != "chest") return;
  Sheet chest(sheet.width(), sheet.height());
  emblem(chest, "chest", 0.8f);
  sheet.lay(chest, 0, 0);
}

}  // namespace

void addDraws(Catalogue& catalogue) {
  catalogue.add({.name = "ticket", .paint = paintTicket, .size = {120, 106}, .captionHeight = 0});
  catalogue.add({"flagstone", paintFlagstone, {75, 75}});
}

}  // namespace pv::art

// Marks of item cells.
#include "art/Catalogue.h"
#include "art/painter/Motifs.h"

namespace pv::art {
namespace {

/// A ribbon across the upper right corner, for a short text that is turned by 45 degrees.
void paintSash(Sheet& sheet, const Subject&) {
  sheet.frame({}, static_cast<float>(sheet.width()) / 50);
  draw(sheet, "bronze M2 1 L28 1 49 22 49 48 Z; -92ink M5 1 L26 1 49 24 49 45 Z");
}

}  // namespace

void addItemCells(Catalogue& catalogue) { catalogue.add({"sash", paintSash, {50, 50}}); }

}  // namespace pv::art

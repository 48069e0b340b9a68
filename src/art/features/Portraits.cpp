// "portrait:<model>": the head of a figure on a tile, as it looks on the map.
#include "art/Catalogue.h"
#include "art/figures/BeastRig.h"
#include "art/painter/Icons.h"
#include "art/painter/People.h"

namespace pv::art {
namespace {

/// The looks follow from the model's name alone, not from the picture's path.
void paintPortrait(Sheet& sheet, const Subject& subject) {
  const figures::Species* species = figures::speciesOf(subject.about);
  if (!species) return bodyOf(subject.about) ? icon(sheet, subject.about) : face(sheet, subject.about);
  tile(sheet, subject.about);
  Sheet beast(sheet.width(), sheet.height());
  figures::beastPortrait(beast, *species);
  layOnTile(sheet, beast);
}

}  // namespace

void addPortraits(Catalogue& catalogue) { catalogue.add({"portrait", paintPortrait, {100, 100}}); }

}  // namespace pv::art

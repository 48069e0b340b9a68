// The scenery of the maps as pictures for screens: "scenery:boat".
#include "art/ground/Scenery.h"

#include "art/Catalogue.h"

namespace pv::art {
namespace {

void paintPicture(Sheet& sheet, const Subject& subject) {
  // A bare "scenery" shows the first prop, while an unknown name throws.
  const Scenery* scenery = subject.about.empty() ? &props().front() : sceneryNamed(subject.about);
  if (!scenery) throw Error("no scenery is called \"" + std::string(subject.about) + "\"");
  const Spot room{static_cast<float>(sheet.width()), static_cast<float>(sheet.height())};
  const float footY = 0.8f * room.y;
  // The origin is the foot, and the tighter of width and height sets the scale. A prop of 100 by
  // 200 on 256 pixels gets min(2.432, 1.024) = 1.024.
  sheet.frame({room.x / 2, footY}, std::min(0.95f * room.x / scenery->size.x, footY / scenery->size.y));
  paintScenery(sheet, *scenery, Chance(hash(subject.path)));
}

}  // namespace

void addScenery(Catalogue& catalogue) { catalogue.add({"scenery", paintPicture, {256, 256}}); }

}  // namespace pv::art

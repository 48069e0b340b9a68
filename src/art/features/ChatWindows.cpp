// The plates of the chat windows.
#include "art/Catalogue.h"
#include "art/painter/Grounds.h"

namespace pv::art {
namespace {

/// Plates for nine-slices with borders of 12: "sheet" is a window's back, "well" lies under a list, "row" in
/// it, "selection" over the selected row, "paper" under dark text, and "tip" is a jade strip.
void paintPlate(Sheet& sheet, const Subject& subject) {
  const auto width = static_cast<float>(sheet.width()), height = static_cast<float>(sheet.height());
  const float radius = subject.about == "tip" ? 4 : 8;
  const auto shape = [&](float inset) {
    return Path().rect(inset, inset, width - 2 * inset, height - 2 * inset, radius - inset);
  };
  const auto paint = [&](Ink rim, float rimWidth, Ink inside) {
    sheet.fill(sheet.mask(shape(0)).without(sheet.mask(shape(rimWidth))), rim);
    sheet.fill(shape(rimWidth - 0.5f), inside);
  };
  if (subject.about == "sheet") paint(colour::bronze2, 2.5f, colour::ink1);
  if (subject.about == "well") paint(colour::bronze1, 2, colour::night);
  if (subject.about == "row") paint(colour::ink3, 1.5f, colour::ink2);
  if (subject.about == "selection") paint(colour::bronze3, 2.5f, fade(colour::bronze3, 0.14f));
  if (subject.about == "paper") paint(colour::paper3, 1.5f, colour::paper2);
  if (subject.about == "tip") paint(colour::jade3, 1.5f, colour::jade1);
}

/// A lake at night behind the messages, dim enough for light text.
void paintScene(Sheet& sheet, const Subject&) {
  const auto width = static_cast<float>(sheet.width()), height = static_cast<float>(sheet.height());
  landscape(sheet, "night");
  sheet.fill(Path().rect(0, 0, width, height), colour::night, 0.62f);
  const Mask frame = sheet.mask(Path().rect(0, 0, width, height));
  sheet.fill(frame.without(sheet.mask(Path().rect(2, 2, width - 4, height - 4, 6))), colour::bronze1);
}

}  // namespace

void addChatWindows(Catalogue& catalogue) {
  catalogue.add({"chatPlate", paintPlate, {48, 48}});
  catalogue.add({"chatScene", paintScene, {530, 854}});
}

}  // namespace pv::art

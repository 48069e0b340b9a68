// The rows of the chat windows: speech bubbles, the voice bar and the small icons.
#include "art/Catalogue.h"
#include "art/painter/Effects.h"

namespace pv::art {
namespace {

/// A speech bubble for nine-slices. Its tail lies within 8 of one side and 25 of the top; "own" has it on the
/// right.
void paintBubble(Sheet& sheet, const Subject& subject) {
  const auto width = static_cast<float>(sheet.width()), height = static_cast<float>(sheet.height());
  const bool own = subject.about == "own", red = subject.about == "red";
  // Shrinks the bar, its corners and its tail together, so that the rim stays visible around the
  // tail too. With an inset of 1.2 the tail's tip moves from x = 0 to x = 2.88.
  const auto shape = [&](float inset) {
    const Path body = Path()
                          .rect(8 + inset, inset, width - 8 - 2 * inset, height - 2 * inset, 7 - inset)
                          .polygon({{2.4f * inset, 16}, {12, 8 + 1.2f * inset}, {12, 24 - 1.2f * inset}});
    // The mirror image falls on negative x, and moving it by the width brings it back: at a width
    // of 80 the tip goes from 0 to 80.
    return own ? body.scaled(-1, 1).moved({width, 0}) : body;
  };
  // The full shape in the rim's colour comes first; the inset one then covers all but its edge.
  sheet.fill(shape(0), red ? colour::bronze3 : own ? colour::jade2 : colour::bronze2);
  sheet.fill(shape(1.2f), red ? colour::cinnabar1 : own ? colour::jade1 : colour::ink2);
}

void paintVoiceBar(Sheet& sheet, const Subject&) {
  const auto width = static_cast<float>(sheet.width()), height = static_cast<float>(sheet.height());
  sheet.fill(Path().rect(0, 0, width, height, 7), colour::jade3);
  // The corner radius shrinks with the inset of 1, which keeps the rim even around the corners.
  sheet.fill(Path().rect(1, 1, width - 2, height - 2, 6),
             along({0, 0}, {0, height}, {mix(colour::jade2, colour::jade3, 0.25f), colour::jade2}));
}

void paintSpeaker(Sheet& sheet, const Subject&) {
  fitWidth(sheet, 18);
  sheet.fill(Path::read("O2.5 11 2 2 S1.2 2 1.2:5.5 6.5 7.5 11 5.5 15.5 S1.2 2.2 1.2:9 2.5 12.5 11 9 19.5"),
             colour::jade4);
}

void paintDie(Sheet& sheet, const Subject&) {
  // Drawn on 32 units, though the default size is 30, so a unit is slightly less than a pixel.
  fitWidth(sheet, 32);
  draw(sheet,
       "white R3 3 26 26 6; -red O16 16 3.2 3.2; -ink O9.5 9.5 2.4 2.4 O22.5 9.5 2.4 2.4 "
       "O9.5 22.5 2.4 2.4 O22.5 22.5 2.4 2.4");
}

void paintBoot(Sheet& sheet, const Subject&) {
  fitWidth(sheet, 32);
  draw(sheet,
       "gold M7 4 L19 4 19 16 Q29 17 29 25 L6 25 Q8 15 7 4 Z; red R5.5 3 15 5 1.5; white R5 24 25 4.5 2");
}

void paintRedPacket(Sheet& sheet, const Subject&) {
  fitWidth(sheet, 44);
  // The flap follows the body and the gold seal follows the flap, since each lies on the one
  // before.
  draw(sheet,
       "red R2 2 40 54 4; red M2 6 Q2 2 6 2 L38 2 Q42 2 42 6 L42 16 Q22 30 2 16 Z; gold O22 23 7.5 7.5; "
       "-red R19.5 20.5 5 5 0.5");
}

}  // namespace

// The bubble and the voice bar measure their own sheet and fit other sizes; the icons are drawings
// scaled by their width.
void addChatRows(Catalogue& catalogue) {
  catalogue.add({"chatBubble", paintBubble, {80, 60}});
  catalogue.add({"voiceBar", paintVoiceBar, {48, 35}});
  catalogue.add({"voiceSpeaker", paintSpeaker, {18, 22}});
  catalogue.add({"chatDie", paintDie, {30, 30}});
  catalogue.add({"chatBoot", paintBoot, {30, 30}});
  catalogue.add({"redPacket", paintRedPacket, {44, 58}});
}

}  // namespace pv::art

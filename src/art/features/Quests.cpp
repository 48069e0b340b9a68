// The quest tracker, the quest panel and the heavenly book.
#include "art/Catalogue.h"
#include "art/painter/Effects.h"

namespace pv::art {
namespace {

// Gives pixels, so it suits the painters that set no frame. After fitWidth coordinates are in
// units, which is why paintHangingScroll divides by the scale instead.
Spot sizeOf(const Sheet& sheet) {
  return {static_cast<float>(sheet.width()), static_cast<float>(sheet.height())};
}

/// Smoked glass in a thin bronze edge.
void paintTraceCard(Sheet& sheet, const Subject&) {
  const auto [width, height] = sizeOf(sheet);
  const Path outer = Path().rect(0, 0, width, height, 7);
  sheet.fill(outer, colour::night, 0.95f);
  // The copy keeps `outer` intact, and the smaller rectangle is cut out of it, leaving an edge one
  // pixel wide. Its radius is 7 - 1 = 6, so that the inner and outer corners stay concentric.
  sheet.fill(Path(outer).rect(1, 1, width - 2, height - 2, 6).hole(), colour::bronze3, 0.55f);
}

/// One of eight frames of a gleam that crosses a quest, with three arrows that light up in turn.
void paintTraceGleam(Sheet& sheet, const Subject& subject) {
  fitWidth(sheet, 132);
  // The last number in the path is the frame. Without one, frame 4 puts the gleam near the middle,
  // at x = 4 + 14 * 4 = 60. Frames 0 to 7 move x from 4 to 102.
  const int frame = numbersOf(subject.path).empty() ? 4 : numbersOf(subject.path).back();
  const float x = 4 + 14 * static_cast<float>(frame);
  softLight(sheet, Path().rect(5, 5, 122, 46, 4), ink(0xffd75e), 4, 0.25f);
  softLight(sheet, Path().polygon({{x, 6}, {x + 12, 6}, {x + 2, 50}, {x - 10, 50}}), ink(0xffe9a8), 5, 0.55f);
  for (int arrow = 0; arrow < 3; ++arrow) {
    const Path shape = Path::read("M0 0 L2.2 0 5.4 4 2.2 8 0 8 3.2 4 Z").moved({112 + 4.6f * arrow, 42});
    // Each arrow is lit for two frames: 0 and 1 light the first, 2 and 3 the second, 4 and 5 the
    // third. Frames 6 and 7 give 3, which matches no arrow, so all are dim before the cycle
    // restarts.
    sheet.fill(shape, ink(0xffd75e), frame / 2 % 4 == arrow ? 1 : 0.45f);
  }
}

void paintFinishSeal(Sheet& sheet, const Subject&) {
  fitWidth(sheet, 32);
  draw(sheet, "green O16 16 13.5 13.5; -white S4:9 16.5 14 22; -white S4:14 22 23.5 10.5");
}

/// A hanging scroll for nine-slices: silk, paper, and a roller at the foot.
void paintHangingScroll(Sheet& sheet, const Subject&) {
  fitWidth(sheet, 164);
  // The foot is measured up from this height, so a taller sheet lengthens only the silk and the
  // paper. At 60 units the paper ends at 38, the silk at 48, and the roller covers 45 to 57,
  // hiding the silk's lower edge.
  const float height = static_cast<float>(sheet.height()) / sheet.scale();
  sheet.fill(Path().rect(9, 0, 146, height - 12),
             along({9, 0}, {155, 0}, {colour::jade1, colour::jade2, colour::jade1}));
  sheet.fill(Path().rect(17, 0, 130, height - 22),
             along({17, 0}, {147, 0}, {colour::paper2, colour::paper, colour::paper2}));
  solid(sheet, Path().rect(6, height - 15, 152, 12, 3), stuff("wood"));
  solid(sheet, Path().rect(1, height - 17, 9, 16, 3).rect(154, height - 17, 9, 16, 3), stuff("bronze"));
}

void paintScrollRod(Sheet& sheet, const Subject&) {
  const auto [width, height] = sizeOf(sheet);
  solid(sheet, Path().rect(6, 3, width - 12, height - 6, 3), stuff("wood"));
  solid(sheet, Path().rect(1, 1, 14, height - 2, 4).rect(width - 15, 1, 14, height - 2, 4), stuff("bronze"));
}

/// The rays behind the chosen kind of book.
void paintHalo(Sheet& sheet, const Subject&) {
  fitWidth(sheet, 160);
  softLight(sheet, Path().ellipse({80, 80}, 62, 62), ink(0xffb52e), 10);
  for (int ray = 0; ray < 16; ++ray) {
    // Sixteen steps of 22.5 degrees close the circle. The rays start 52 from the centre and reach
    // 70 when even, 64 when odd.
    const Path shape = Path().polygon({{74, 28}, {80, ray % 2 ? 16.0f : 10.0f}, {86, 28}});
    sheet.fill(shape.turned(22.5f * static_cast<float>(ray), {80, 80}), colour::cinnabar2);
  }
}

/// A pale wash of hills, a boat and reeds for the foot of a list.
void paintFerryWash(Sheet& sheet, const Subject&) {
  fitWidth(sheet, 640);
  const auto wash = [&](std::string_view outline, float top, float bottom, float strength) {
    // The colour fades to nothing above the flat base of each outline, so no hard edge shows: the
    // first hills close at 220, but their gradient ends at 210.
    sheet.fill(Path::read(outline), along({0, top}, {0, bottom}, {colour::jade3, fade(colour::jade3, 0)}),
               strength);
  };
  sheet.fill(Path().ellipse({470, 62}, 34, 34), colour::bronze4, 0.16f);
  wash("M0 220 Q50 150 100 130 Q140 40 190 100 Q230 130 270 110 Q330 150 420 220 Z", 70, 210, 0.2f);
  wash("M260 230 Q360 150 420 150 Q480 90 530 130 Q590 160 640 230 Z", 110, 225, 0.16f);
  const Path boat = Path::read(
      "M250 240 Q320 256 392 236 Q376 264 320 264 Q272 264 250 240 Z M296 248 Q316 216 346 246 Z "
      "O366 214 4.5 4.5 M356 212 L366 203 376 212 Z S6 9:366 219 366 242 S2:372 222 404 272");
  sheet.fill(boat, colour::jade3, 0.3f);
  sheet.fill(Path::read("S0.5 2 0.5:210 274 330 276 S0.5 2 0.5:300 286 450 285 S0.5 2 0.5:90 254 190 255"),
             colour::jade3, 0.22f);
  for (int reed = 0; reed < 6; ++reed) {
    // Multiplying by 3 modulo 4 shuffles the heights: the six tops lie at 214, 247, 236, 225, 214
    // and 247.
    const float x = 546 + 13 * static_cast<float>(reed), top = 214 + 11 * static_cast<float>(reed * 3 % 4);
    sheet.fill(Path().stroke({{x, 300}, {x - 2, top + 24}, {x - 12, top}}, {2.4f, 1.6f, 5, 0.6f}),
               colour::jade3, 0.26f);
  }
}

}  // namespace

void addQuests(Catalogue& catalogue) {
  catalogue.add({"tracecard", paintTraceCard, {40, 40}});
  catalogue.add({"tracegleam", paintTraceGleam, {132, 56}});
  catalogue.add({"finishseal", paintFinishSeal, {32, 32}});
  catalogue.add({"hangingscroll", paintHangingScroll, {164, 60}});
  catalogue.add({"scrollrod", paintScrollRod, {720, 18}});
  catalogue.add({"bookhalo", paintHalo, {160, 160}});
  catalogue.add({"ferrywash", paintFerryWash, {640, 300}});
}

}  // namespace pv::art

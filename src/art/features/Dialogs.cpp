// The NPC dialog, the turn-in chooser and the tutorial guide.
#include "art/Catalogue.h"
#include "art/painter/Effects.h"

namespace pv::art {
namespace {

/// A hand scroll: paper on jade silk between two rollers, with reeds on the side away from the speaker.
void paintDialogFrame(Sheet& sheet, const Subject&) {
  fitWidth(sheet, 750);
  const Path silk = Path().rect(20, 10, 710, 282);
  shadow(sheet, silk, 4, 5, 0.5f);
  sheet.fill(silk, along({0, 10}, {0, 292}, {colour::jade2, colour::jade1}));
  sheet.fill(Path().rect(20, 20, 710, 262), colour::bronze3);
  sheet.fill(Path().rect(20, 22, 710, 258),
             along({20, 0}, {730, 0},
                   {colour::paper2, colour::paper, colour::paper, colour::paper, colour::paper2}));

  const Tone mist = along({0, 170}, {0, 280}, {colour::jade2, fade(colour::jade2, 0)});
  sheet.fill(
      Path::read("M330 280 Q420 236 470 226 Q520 160 570 204 Q610 222 640 196 Q690 160 730 214 L730 280 Z"),
      mist, 0.2f);
  sheet.fill(Path::read("M140 280 Q230 238 290 236 Q340 206 390 240 Q450 256 520 280 Z"), mist, 0.16f);
  for (int reed = 0; reed < 5; ++reed) {
    const float x = 672 + 11 * static_cast<float>(reed), top = 168 + 13 * static_cast<float>(reed * 3 % 4);
    sheet.fill(Path().stroke({{x, 280}, {x - 2, top + 28}, {x - 14, top}}, {2.4f, 1.6f, 5, 0.6f}),
               colour::jade2, 0.16f);
  }

  for (const float x : {6.0f, 724.0f}) {
    solid(sheet, Path().rect(x + 2, 6, 16, 292, 4), stuff("wood"));
    solid(sheet, Path().rect(x, 1, 20, 14, 4).rect(x, 289, 20, 14, 4), stuff("bronze"));
  }
}

/// The cloud that carries the buttons above an NPC, with a tip that points at the head.
void paintHeadCloud(Sheet& sheet, const Subject&) {
  const auto width = static_cast<float>(sheet.width());
  const float middle = width / 2;
  Path cloud = Path().polygon({{middle - 12, 26}, {middle + 12, 26}, {middle, 42}});
  softLight(sheet, Path().ellipse({middle, 20}, middle - 8, 12), colour::night, 5, 0.6f);
  for (const float side : {-1.0f, 1.0f})
    cloud.stroke({{middle, 28}, {middle + side * middle * 0.5f, 30}, {middle + side * (middle - 3), 22}},
                 {5, 4, 1});
  solid(sheet, cloud, stuff("gold"));
}

/// The speech bubble of the guide, for nine-slices: its tail lies within the upper left corner.
void paintGuideBubble(Sheet& sheet, const Subject&) {
  fitWidth(sheet, 112);
  const Path bubble = Path::read(
      "M34 2 L96 2 Q110 2 110 16 L110 102 Q110 116 96 116 L34 116 Q20 116 20 102 L20 58 2 32 20 36 20 16 Q20 "
      "2 34 2 Z");
  const Path inner = Path::read(
      "M35 5 L95 5 Q107 5 107 17 L107 101 Q107 113 95 113 L35 113 Q23 113 23 101 L23 57 9 36.6 23 39.8 23 17 "
      "Q23 5 35 5 Z");
  sheet.fill(bubble, colour::bronze2);
  sheet.fill(inner, ink(0xfbf3df));
}

/// The frame of the guide's hole, for nine-slices: a thin line of gold with strong corners.
void paintGuideFrame(Sheet& sheet, const Subject&) {
  fitWidth(sheet, 102);
  constexpr Ink gold = ink(0xffd75e);
  sheet.fill(Path().rect(1, 1, 100, 100, 3).rect(3, 3, 96, 96, 2).hole(), gold, 0.9f);
  const Path corner = Path::read("M0 3 Q0 0 3 0 L20 0 17 4.5 4.5 4.5 4.5 17 0 20 Z");
  for (int turn = 0; turn < 4; ++turn)
    sheet.fill(corner.turned(90 * static_cast<float>(turn), {51, 51}), gold);
}

/// Points to the upper left.
void paintGuideHand(Sheet& sheet, const Subject&) {
  fitWidth(sheet, 64);
  const auto turned = [](std::string_view outline) { return Path::read(outline).turned(-38, {32, 32}); };
  const Path hand = turned(
      "M26 2 Q30 -1 33 3 L33.5 21 Q37 18 39.5 22.5 Q44 20.5 45.5 25.5 Q51 25 51 31 Q51 44 45 51 L27 51 "
      "Q22 44 15 35 Q13 30 18 30 Q22 31 26 36 Z");
  shadow(sheet, hand, 1.5f, 1.5f, 0.45f);
  solid(sheet, hand, stuff("skin"));
  sheet.fill(turned("S1 .4:33.5 21 33.6 29 S1 .4:39.5 22.5 39.6 30 S1 .4:45.5 25.5 45.4 32"),
             colour::bronze2);
  solid(sheet, turned("M24 49 L48 49 50 60 22 60 Z"), stuff("red"));
  sheet.fill(turned("R24 50 24 2.4 0"), colour::bronze4);
}

void paintGuideRipple(Sheet& sheet, const Subject&) {
  fitWidth(sheet, 80);
  sheet.fill(Path().ring({40, 40}, 38, 34).ring({40, 40}, 24, 22), ink(0xffe9a8));
}

/// A gem behind the number of a piece's gems.
void paintGemCount(Sheet& sheet, const Subject& subject) {
  fitWidth(sheet, 40);
  solid(sheet, Path::read("M20 1 L37 10 37 30 20 39 3 30 3 10 Z"),
        stuff(subject.about == "empty" ? "iron" : "red"));
}

}  // namespace

void addDialogs(Catalogue& catalogue) {
  catalogue.add({"dialog_frame", paintDialogFrame, {750, 304}});
  catalogue.add({"head_cloud", paintHeadCloud, {150, 44}});
  catalogue.add({.name = "gem_count", .paint = paintGemCount, .size = {36, 36}, .captionHeight = 0.72f});
  catalogue.add({"guide_bubble", paintGuideBubble, {112, 118}});
  catalogue.add({"guide_frame", paintGuideFrame, {102, 102}});
  catalogue.add({"guide_hand", paintGuideHand, {100, 100}});
  catalogue.add({"guide_ripple", paintGuideRipple, {80, 80}});
}

}  // namespace pv::art

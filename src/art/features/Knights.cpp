// The knight window: its stage, the chart of talents, the plum branch of friendliness, and small marks.
#include <algorithm>

#include "art/Catalogue.h"
#include "art/painter/Effects.h"

namespace pv::art {
namespace {

using namespace colour;

// Width and height come back as one Spot, so that callers can halve both at once to find the
// middle or unpack them into two names.
Spot sizeOf(const Sheet& sheet) {
  return {static_cast<float>(sheet.width()), static_cast<float>(sheet.height())};
}

/// Dusk over the lake. The figure stands on a landing stage, 72 pixels above the lower edge, at the x that
/// the description gives.
void paintStage(Sheet& sheet, const Subject& subject) {
  const auto [width, height] = sizeOf(sheet);
  // The emptiness test has to come before front(), which needs at least one number. The x is used
  // as it stands and isn't held within the sheet.
  const float x =
      numbersOf(subject.about).empty() ? width / 2 : static_cast<float>(numbersOf(subject.about).front());
  // Water and landing stage keep their height in pixels and the sky takes the rest: at 406 high
  // the shore lies at 256 and the feet at 334.
  const float shore = height - 150, foot = height - 72;
  const Path whole = Path().rect(0, 0, width, height, 8);
  sheet.fill(whole, along({0, 0}, {0, shore}, {ink(0x24455c), ink(0x5f9496), ink(0xe3cf9e)}));
  // The disc reaches below the shore: at 406 high it is centred on 170 with a radius of 112, so it
  // ends at 282, past the shore at 256. The water painted further down covers that part, which
  // leaves a disc that sinks into the lake.
  softLight(sheet, Path().ellipse({x, shore - 86}, 124, 124), ink(0xfff0c4), 22, 0.3f);
  sheet.fill(Path().ellipse({x, shore - 86}, 112, 112), paper, 0.55f);

  const auto hills = [&](std::string_view outline, Ink top, float strength) {
    // Outlines of hills count y from the shore, negative upwards, and are shifted down to it here.
    // They don't stretch with the sheet: they end at x = 720, just beyond the default width of
    // 706.
    sheet.fill(Path::read(outline).moved({0, shore}),
               along({0, shore - 130}, {0, shore}, {top, mix(top, paper2, 0.6f)}), strength);
  };
  hills(
      "M0 0 L0 -70 Q40 -140 84 -76 Q130 -60 170 -24 Q260 -30 310 -84 Q350 -150 400 -80 Q470 -40 540 -96 "
      "Q620 -130 720 -40 L720 0 Z",
      ink(0x3f7a78), 0.8f);
  hills("M0 0 L0 -34 Q60 -56 130 0 Z M270 0 Q350 -64 420 -34 Q520 -70 720 -10 L720 0 Z", jade1, 0.85f);
  // The water comes after the disc and the hills because it has to hide whatever hangs below the
  // shore. Its square corners are trimmed later by keep.
  sheet.fill(Path().rect(0, shore, width, 150),
             along({0, shore}, {0, height}, {ink(0x9dbba6), ink(0x2f6468), indigo1}));
  // The ripples are placed from x, so they stay around the stage wherever the description puts it.
  sheet.fill(
      Path::read("S.5 2.4 .5:-120 12 40 12 S.5 2 .5:30 24 150 25 S.5 2 .5:-170 36 -80 37").moved({x, shore}),
      paper, 0.4f);

  // The posts come before the deck, which then hides their upper 16 pixels: they start at foot,
  // while the deck reaches down to foot + 16.
  solid(sheet, Path().rect(x - 104, foot, 12, 52, 3).rect(x + 92, foot, 12, 52, 3), stuff("wood"));
  solid(sheet,
        Path().polygon(
            {{x - 100, foot - 24}, {x + 100, foot - 24}, {x + 128, foot + 16}, {x - 128, foot + 16}}),
        stuff("wood"));
  // The seams spread from 28 units apart at the back to 36 at the front, which gives the deck its
  // depth. The outermost run from 84 to 108, inside the deck's half widths of 100 and 128. A float
  // can count here because whole numbers this small are exact.
  for (float plank = -3; plank <= 3; ++plank)
    sheet.fill(Path().stroke({{x + 28 * plank, foot - 23}, {x + 36 * plank, foot + 15}}, {1.2f, 1.6f}),
               bronze1, 0.6f);
  sheet.fill(sheet.mask(Path().ellipse({x, foot}, 58, 11)).soft(4), night, 0.5f);
  // Everything painted so far is cut to the rounded outline in one go, so this must follow the
  // last piece of scenery. The rim comes afterwards and covers the cut edge.
  sheet.keep(sheet.mask(whole));
  sheet.fill(Path(whole).rect(1.5f, 1.5f, width - 3, height - 3, 7).hole(), bronze2);
}

/// The ends of the chart's five axes, from the middle of the sheet.
constexpr Spot AXES[] = {{-91, -18}, {0, -84}, {91, -18}, {55, 84}, {-55, 84}};

// The ends go in their order around the outline, as any other order would make the sides cross.
// Scaling works from the origin, so callers must first put the origin in the middle of the sheet.
Path pentagon(float share) {
  return Path().polygon({AXES[0], AXES[1], AXES[2], AXES[3], AXES[4]}).scaled(share, share);
}

void paintChartGround(Sheet& sheet) {
  // One unit is one pixel here, so the chart doesn't grow with its sheet. With the rim it needs
  // about 188 × 174 pixels; a smaller sheet cuts it off.
  sheet.frame(sizeOf(sheet) * 0.5f, 1);
  // Only the outer 3 percent of this pentagon stays visible once the next fill covers it: a rim of
  // almost 3 pixels at the corners.
  sheet.fill(pentagon(1.03f), bronze3);
  sheet.fill(pentagon(1), around({0, 0}, 95, {jade2, jade1}));
}

/// The lines of the chart of talents, which lie over the filled shape.
void paintChartWeb(Sheet& sheet) {
  // This is the same frame as the ground's, so on sheets of equal size the spokes end exactly at
  // the corners of the ground.
  sheet.frame(sizeOf(sheet) * 0.5f, 1);
  // Two pentagons that differ by 0.016 leave a line about 1.5 pixels wide at the corners. The
  // rings stand at one and two thirds of the axes; the ground's rim serves as the third.
  for (const float share : {0.34f, 0.67f})
    sheet.fill(pentagon(share).add(pentagon(share - 0.016f)).hole(), bronze2, 0.55f);
  for (const Spot end : AXES) sheet.fill(Path().stroke({{0, 0}, end}, {1.2f, 1.2f}), bronze2, 0.55f);
}

// The twigs are given in plain pixels, up to about 338 across and 172 down, and don't scale, so
// the sheet has to be large enough for them.
void paintBranch(Sheet& sheet) {
  const Path twigs = Path::read(
      "S13 9 7 5 2:2 152 70 128 140 119 210 86 270 69 334 38 S6 4 1.5:70 128 90 80 128 36 "
      "S6 4.4 3 1.5:140 119 190 143 260 150 316 130 S5 3.4 1.5:208 86 203 45 233 14 S3.6 1.4:270 69 308 95 "
      "S3 1:36 141 52 168 S2.6 1:96 72 74 58 S2.6 1:232 148 246 172");
  // The pale glow lies below the twigs, so only what spreads past their edges remains visible.
  sheet.fill(sheet.mask(twigs).grown(2).soft(3), bronze2, 0.25f);
  sheet.fill(twigs, along({0, 0}, {340, 0}, {ink(0x2e2018), ink(0x5c4028)}));
}

void paintBlossom(Sheet& sheet) {
  fitWidth(sheet, 48);
  for (int petal = 0; petal < 5; ++petal) {
    // One petal above the middle is turned in steps of 72 degrees around {24, 24}; five steps
    // close the circle.
    const Path shape =
        Path().ellipse({24, 12}, 9.6f, 10.4f).turned(72.0f * static_cast<float>(petal), {24, 24});
    // Each petal gets its dark edge just before its own fill, so the edge also falls on the petal
    // painted before it and keeps the two apart where they overlap.
    sheet.fill(sheet.mask(shape).grown(1), ink(0x8c1f2e));
    sheet.fill(shape, around({24, 24}, 22, {ink(0xb81f3a), ink(0xee6078), ink(0xffb0b8)}));
  }
  for (int stamen = 0; stamen < 5; ++stamen)
    sheet.fill(Path().ellipse({24, 16}, 1.7f, 1.7f).turned(72.0f * static_cast<float>(stamen), {24, 24}),
               ink(0xffe27a));
  sheet.fill(Path().ellipse({24, 24}, 3.4f, 3.4f), ink(0xffd24a));
}

// The height is passed separately because the bubble leaves room for its tip. The rim colour fills
// the whole plate and the inner one covers all but 1.5 pixels, so under a faded colour, as on the
// card, a little of the rim's shines through. The inner radius is smaller by the same 1.5, which
// keeps the rim even around the corners.
void paintPlate(Sheet& sheet, float height, Ink rim, Ink top, Ink bottom) {
  const float width = sizeOf(sheet).x;
  sheet.fill(Path().rect(0, 0, width, height, 8), rim);
  sheet.fill(Path().rect(1.5f, 1.5f, width - 3, height - 3, 6.5f), along({0, 0}, {0, height}, {top, bottom}));
}

void paintBubble(Sheet& sheet) {
  const auto [width, height] = sizeOf(sheet);
  // The tip starts 2 pixels above the lower end of the plate. The plate then covers this overlap,
  // so no gap can open between them.
  sheet.fill(
      Path().polygon({{width / 2 - 10, height - 12}, {width / 2 + 10, height - 12}, {width / 2, height}}),
      bronze3);
  paintPlate(sheet, height - 10, bronze3, ink2, night);
}

/// The double line of a seal's print.
void paintStamp(Sheet& sheet) {
  const auto [width, height] = sizeOf(sheet);
  // The outer line runs from 2 to 6 pixels inside the edge and the thin inner one from 10 to 11.5.
  for (const auto& [inset, line] : {std::pair(2.0f, 4.0f), {10.0f, 1.5f}}) {
    const float inner = inset + line;
    sheet.fill(Path()
                   .rect(inset, inset, width - 2 * inset, height - 2 * inset, 10)
                   .rect(inner, inner, width - 2 * inner, height - 2 * inner, 8)
                   .hole(),
               cinnabar2, 0.85f);
  }
}

void paintNameScroll(Sheet& sheet) {
  const auto [width, height] = sizeOf(sheet);
  sheet.fill(Path().rect(4, 6, width - 8, height - 12),
             along({4, 0}, {width - 4, 0}, {paper2, paper, paper2}));
  // The rods come last because they have to cover the ends of the paper, which starts at 6 while
  // the upper rod reaches down to 10. They also stick out 3 pixels at either side.
  solid(sheet, Path().rect(1, 1, width - 2, 9, 4).rect(1, height - 10, width - 2, 9, 4), stuff("wood"));
}

struct Mark {
  std::string_view name, shapes;  // in a box of 32 × 32
};
// clang-format off
constexpr Mark marks[] = {
    {"smile", "gold O16 16 14 14; -ink S1 2 1:8 14 11 11 14 14; -ink S1 2 1:18 14 21 11 24 14; -ink M9 18 L23 18 Q22 26 16 26 Q10 26 9 18 Z; -red O16 23.6 3.4 2"},
    {"tears", "water O16 16 14 14; -ink S1 2 1:8 12 11 14 14 13; -ink S1 2 1:18 13 21 14 24 12; -ink S1 2 1:11 24 16 20.5 21 24; -white O9 18.5 1.8 3; -white O23 18.5 1.8 3"},
    {"minus", "red O16 16 13 13; -white R8 14 16 4 2"},
    {"tick", "green O16 16 13.5 13.5; -white S4:9 16.5 14 22; -white S4:14 22 23.5 10.5"},
    {"like", "paper M16 26 C2 17 5 6 11.5 7 Q14.6 7.6 16 11 Q17.4 7.6 20.5 7 C27 6 30 17 16 26 Z"},
    {"liked", "red M16 26 C2 17 5 6 11.5 7 Q14.6 7.6 16 11 Q17.4 7.6 20.5 7 C27 6 30 17 16 26 Z"},
    {"onward", "jade M3 12 L17 12 17 5 30 16 17 27 17 20 3 20 Z"},
};
// clang-format on

void paintPart(Sheet& sheet, const Subject& subject) {
  const std::string_view part = subject.about;
  // Marks are looked up before the parts with painters of their own, so a mark that took the name
  // of such a part would hide it.
  if (const auto* mark = std::ranges::find(marks, part, &Mark::name); mark != std::end(marks)) {
    fitWidth(sheet, 32);
    return draw(sheet, mark->shapes);
  }
  if (part == "chart_ground") return paintChartGround(sheet);
  if (part == "chart_web") return paintChartWeb(sheet);
  if (part == "branch") return paintBranch(sheet);
  if (part == "bubble") return paintBubble(sheet);
  if (part == "stamp") return paintStamp(sheet);
  if (part == "scroll") return paintNameScroll(sheet);
  if (part == "seal") return paintPlate(sheet, sizeOf(sheet).y, bronze3, cinnabar2, cinnabar1);
  if (part == "veil") return sheet.fill(Path().rect(0, 0, sizeOf(sheet).x, sizeOf(sheet).y, 6), ink2, 0.6f);
  if (part == "tip") return paintPlate(sheet, sizeOf(sheet).y, bronze3, ink1, night);
  if (part == "card")
    return paintPlate(sheet, sizeOf(sheet).y, bronze1, fade(ink1, 0.96f), fade(night, 0.96f));
  // Any name not matched above ends here as well, so an unknown part shows a blossom and raises no
  // error.
  paintBlossom(sheet);
}

}  // namespace

void addKnights(Catalogue& catalogue) {
  catalogue.add({"knightstage", paintStage, {706, 406}});
  catalogue.add({"knightpart", paintPart, {48, 48}});  // by default a plum blossom
}

}  // namespace pv::art

// The games of the fair: golden eggs, lucky bags, and the hand that turns stones into gold.
#include "art/Catalogue.h"
#include "art/painter/Effects.h"

namespace pv::art {
namespace {

/// "goldenEgg" is whole, "goldenEgg:upper" and "goldenEgg:lower" are its halves, at the places they break
/// from.
void paintGoldenEgg(Sheet& sheet, const Subject& subject) {
  // At the registered 144 by 180 a unit is 2.25 pixels, so the picture is 80 units high and the
  // egg, which ends at 76, fits. Another ratio of width to height would cut it off or leave a gap.
  fitWidth(sheet, 64);
  // Shared by the whole egg and both halves, so the ornaments stay in the same places when the egg
  // breaks.
  constexpr std::string_view pattern =
      "=red S4:2 40 12 45 22 40 32 45 42 40 52 45 62 40; =glow S1:2 36 12 41 22 36 32 41 42 36 52 41 62 36; "
      "=glow S1:2 45 12 50 22 45 32 50 42 45 52 50 62 45; =red O32 22 5 5; =glow O32 22 2.4 2.4; "
      "=red O20 62 3 3; =red O32 66 3 3; =red O44 62 3 3; =70white S3 1.4:15 40 18 26 26 13";
  // Any subject but the two halves keeps this whole shell. Every shell text must end with a
  // semicolon, as the pattern is appended to it.
  std::string shell = "gold M32 4 C50 4 58 32 58 48 C58 66 47 76 32 76 C17 76 6 66 6 48 C6 32 14 4 32 4 Z; ";
  if (subject.about == "upper")
    shell = "gold M32 4 C50 4 57 28 57.8 42 L51 48 43 40 36 49 29 41 21 49 14 41 6.2 46 C7 28 14 4 32 4 Z; ";
  // The teeth follow those of the upper half about one unit lower, for example 36 50 against 36
  // 49, so a change to one edge needs the same change in the other. The bronze ellipse comes
  // first: it is the inside of the shell, and the gold front covers its near side.
  if (subject.about == "lower")
    shell =
        "bronze O32 45 25.6 6; -glow O32 45 20 4; "
        "gold M6.2 46 L14 42 21 50 29 42 36 50 43 41 51 49 57.8 43 C60 66 47 76 32 76 C17 76 4 66 6.2 46 Z; ";
  draw(sheet, shell.append(pattern));
}

/// A silk cushion on a low table.
void paintCushion(Sheet& sheet, const Subject&) {
  fitWidth(sheet, 100);
  draw(sheet,
       "wood R12 26 76 8 2; wood M16 34 L26 34 22 46 12 46 Z; wood M84 34 L74 34 78 46 88 46 Z; "
       "red M14 10 Q50 2 86 10 Q96 18 88 27 Q50 33 12 27 Q4 18 14 10 Z; =gold S1.6:6 22 50 30 94 22; "
       "=40ink O50 12 26 5; gold O10 24 3 3; gold O90 24 3 3");
}

void paintLuckyBag(Sheet& sheet, const Subject&) {
  // The sheet is about 91 units high at its registered size, and the bag reaches down to 89.
  fitWidth(sheet, 100);
  draw(sheet,
       "red M36 19 Q27 9 20 3 Q33 6 40 2 Q50 7 60 2 Q67 6 80 3 Q73 9 64 19 Z; "
       "red M38 20 C18 25 3 45 3 63 C3 82 20 89 50 89 C80 89 97 82 97 63 C97 45 82 25 62 20 Z; "
       "=30ink M38 20 Q30 40 16 50 L10 40 Z; =30ink M62 20 Q70 40 84 50 L90 40 Z; "
       "=gold S1:8 84 50 90 92 84; gold S2.4:22 24 12 34 14 46; gold S2.4:78 24 88 34 86 46; "
       "paper R20 16 60 15 3");
}

// Paints one ingot around `at`, with `size` as half its width. With size 10 the tips of the boat
// lie 10 to either side and 3.5 above `at`, and its keel is 5.5 below.
void paintIngot(Sheet& sheet, Spot at, float size) {
  const Path boat = Path()
                        .move(at + Spot{-size, -size * 0.35f})
                        .curve(at + Spot{0, size * 0.3f}, at + Spot{size, -size * 0.35f})
                        .curve(at + Spot{size * 0.8f, size * 0.5f}, at + Spot{0, size * 0.55f})
                        .curve(at + Spot{-size * 0.8f, size * 0.5f}, at + Spot{-size, -size * 0.35f});
  // The mound must come before the boat, which then hides its lower part and leaves a dome above
  // the rim.
  solid(sheet, Path().ellipse(at - Spot{0, size * 0.15f}, size * 0.5f, size * 0.4f), stuff("gold"), 0.6f);
  solid(sheet, boat, stuff("gold"), 0.6f);
}

/// A bowl that runs over with ingots.
void paintTreasureBowl(Sheet& sheet, const Subject&) {
  fitWidth(sheet, 100);
  softLight(sheet, Path().ellipse({50, 30}, 34, 16), ink(0xffd98a), 10, 0.7f);
  // The first element names its type because the type of the list is deduced from it; the others
  // are converted to it. Later ingots overlap earlier ones, so the list runs roughly from the top
  // of the heap to the bowl.
  for (const Spot at : {Spot{50, 12}, {36, 18}, {64, 18}, {24, 26}, {50, 24}, {76, 26}, {37, 30}, {63, 30}})
    paintIngot(sheet, at, 10);
  draw(sheet,
       "bronze M10 34 Q50 46 90 34 Q86 62 66 68 L34 68 Q14 62 10 34 Z; =red S5:8 46 50 56 92 46; "
       "=glow S1:8 41 50 51 92 41; =glow S1:8 51 50 61 92 51; bronze R32 67 36 6 2");
  // These two lie beside the foot of the bowl. Their sizes keep them on the sheet: the left one
  // starts at x 0 and the right one ends at 99 of 100.
  paintIngot(sheet, {8, 66}, 8);
  paintIngot(sheet, {90, 67}, 9);
}

/// An open palm of gold, with a silk cuff.
void paintGoldenHand(Sheet& sheet, const Subject&) {
  fitWidth(sheet, 64);
  // Fingers run from root to tip and grow thinner. The palm follows them so that it covers their
  // roots, and the cuff comes after the palm to cover the wrist.
  draw(sheet,
       "gold S8 6:14 44 4 30; gold S8 6:21 34 17 12; gold S8 6:29 32 28 6; gold S8 6:37 32 39 7; "
       "gold S7 5:45 35 50 16; gold M16 34 Q32 26 48 34 Q51 46 44 56 L20 56 Q12 46 16 34 Z; "
       "-bronze S1 .6:21 42 32 39 43 41; -bronze S1 .6:20 47 31 46 40 51; red R16 54 32 8 2; "
       "=gold S1.4:16 58 48 58");
}

}  // namespace

void addFair(Catalogue& catalogue) {
  catalogue.add({"goldenEgg", paintGoldenEgg, {144, 180}});
  catalogue.add({"cushion", paintCushion, {220, 104}});
  catalogue.add({"luckyBag", paintLuckyBag, {220, 200}});
  catalogue.add({"treasureBowl", paintTreasureBowl, {260, 190}});
  catalogue.add({"goldenHand", paintGoldenHand, {150, 150}});
}

}  // namespace pv::art

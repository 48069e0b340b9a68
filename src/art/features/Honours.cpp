// The emblems of victory and defeat, and the medals of dungeons: larger and finer than icons.
#include "art/Catalogue.h"
#include "art/painter/Effects.h"
#include "art/painter/Lettering.h"
#include "art/painter/Motifs.h"

namespace pv::art {
namespace {

/// From now on the sheet is `width` units wide, and places count from that share of its width and height.
void measure(Sheet& sheet, float width, Spot origin) {
  const auto w = static_cast<float>(sheet.width()), h = static_cast<float>(sheet.height());
  sheet.frame({w * origin.x, h * origin.y}, w / width);
}

/// Brush letters in a square of `side` units around `middle`.
void write(Sheet& sheet, std::string_view text, Spot middle, float side, std::string_view hue) {
  const int pixels = std::max(1, static_cast<int>(side * sheet.scale()));
  Sheet words(pixels, pixels);
  letters(words, text, {.hue = hue});
  const Spot at = sheet.origin() + middle * sheet.scale();
  sheet.lay(words, static_cast<int>(at.x) - pixels / 2, static_cast<int>(at.y) - pixels / 2);
}

Path mirrored(Path half) { return half.add(half.scaled(-1, 1)); }

/// Polished stone or lacquer, set deep into metal.
void inlay(Sheet& sheet, const Path& path, const Stuff& made, float radius) {
  const Mask body = sheet.mask(path);
  sheet.fill(body.grown(sheet.scale()), colour::night, 0.85f);
  sheet.fill(body,
             around({0, -radius * 0.25f}, radius * 1.25f,
                    {made.middle, mix(made.middle, made.dark, 0.6f), mix(made.dark, colour::night, 0.4f)}));
  sheet.fill(body.without(body.moved(0, 2).soft(4)), colour::night, 0.6f);
}

/// A right wing that rises from its root at the lower left.
void wing(Sheet& sheet) {
  measure(sheet, 240, {0.04f, 0.78f});
  const Path feather = Path::read("M0 0 C30 -9 72 -5 100 -17 C92 6 50 15 0 0 Z");
  const Path quill = Path::read("S1 .9 .2:10 0 55 1 88 -8");
  const struct {
    const char* stuff;
    int count;
    float shortest, longest, breadth;
  } rows[] = {{"white", 7, 128, 226, 1.25f}, {"glow", 7, 96, 160, 1.05f}, {"gold", 6, 70, 104, 0.9f}};
  for (const auto& row : rows) {
    for (int i = 0; i < row.count; ++i) {
      const float up = static_cast<float>(i) / static_cast<float>(row.count - 1);
      const float length = row.shortest + (row.longest - row.shortest) * up * (1.5f - up / 2);
      const auto laid = [&](const Path& path) {
        return path.scaled(length / 100, row.breadth).turned(14 - 42 * up);
      };
      shadow(sheet, laid(feather), 2, 2, 0.45f);
      solid(sheet, laid(feather), stuff(row.stuff), 0.9f);
      sheet.fill(laid(quill), colour::bronze2, 0.45f);
    }
  }
}

void shield(Sheet& sheet, std::string_view caption) {
  measure(sheet, 170, {0.5f, 0.5f});
  solid(sheet, mirrored(Path::read("M20 40 L52 40 Q52 70 66 92 L48 86 40 99 Q24 74 20 40 Z")), stuff("red"));
  const Path body = Path::read(
      "M0 -82 Q28 -62 66 -68 Q66 -54 75 -48 C77 16 56 62 0 90 C-56 62 -77 16 -75 -48 Q-66 -54 -66 -68 "
      "Q-28 -62 0 -82 Z");
  shadow(sheet, body, 3, 4, 0.7f);
  solid(sheet, body, stuff("gold"), 1.4f);
  inlay(sheet, body.scaled(0.84f, 0.85f), stuff("red"), 70);
  const Path thread = body.scaled(0.76f, 0.775f);
  const Mask within = sheet.mask(thread);
  sheet.fill(within.grown(1.2f * sheet.scale()).without(within), colour::bronze4, 0.6f);
  // A cloud of gold holds a piece of jade on top.
  solid(sheet, mirrored(Path::read("S9 7 5 3:0 -72 16 -82 30 -80 32 -71 24 -70")), stuff("gold"));
  solid(sheet, Path::read("M0 -99 Q6 -88 15 -79 Q8 -68 0 -60 Q-8 -68 -15 -79 Q-6 -88 0 -99 Z"),
        stuff("gold"));
  solid(sheet, Path().ellipse({0, -78}, 6, 7.5f), stuff("jade"));
  write(sheet, caption, {0, -4}, 98, "gold");
}

/// Two broken swords behind a torn cloth, which leaves room for the words.
void defeat(Sheet& sheet) {
  measure(sheet, 500, {0.5f, 0.5f});
  for (const float side : {1.0f, -1.0f}) {
    const auto part = [&](std::string_view shape, std::string_view made) {
      solid(sheet, Path::read(shape).turned(52).scaled(side, 1), stuff(made), 1.2f);
    };
    part("M-11 -112 L11 -112 10 128 4 120 0 140 -5 130 -10 146 Z", "steel");
    part("R-3 -112 5 226 0", "iron");
    part("R-6 -158 12 42 3", "wood");
    part("M-30 -108 Q-26 -124 0 -123 Q26 -124 30 -108 Q0 -116 -30 -108 Z", "iron");
    part("O0 -161 9 8", "iron");
  }
  const Path cloth = Path::read(
      "M-238 -26 Q-170 -50 -96 -44 L-88 -34 -82 -44 Q40 -54 150 -44 Q200 -40 240 -30 L214 -18 232 -4 198 2 "
      "224 22 192 24 204 46 Q170 38 138 44 L130 28 120 46 Q0 56 -140 44 L-152 32 -158 44 Q-190 40 -222 46 "
      "L-200 26 -230 16 -204 2 -226 -8 -208 -16 Z");
  shadow(sheet, cloth, 4, 5, 0.7f);
  solid(sheet, cloth, {ink(0x7c8d9c), ink(0x3a4856), ink(0x1b232c), 0.2f}, 1.2f);
  const Mask body = sheet.mask(cloth);
  const Path seams =
      Path::read("S1.6:-220 -24 -150 -36 0 -41 150 -36 220 -26 S1.6:-210 34 -140 36 0 42 130 37 200 36");
  sheet.fill(sheet.mask(seams).within(body), ink(0x9fb0bc), 0.5f);
  const Path folds = Path::read(
      "S1 9 1:-200 -8 -160 4 -116 0 S1 7 1:-186 22 -150 16 -120 22 S1 9 1:116 -10 156 -16 200 -8 "
      "S1 7 1:120 10 156 16 190 12");
  sheet.fill(sheet.mask(folds).soft(3).within(body), colour::night, 0.45f);
}

/// Five grades, after which they begin again.
struct Grade {
  std::string_view metal, stone;
};
const Grade& gradeOf(int number) {
  static constexpr Grade grades[] = {
      {"bronze", "green"}, {"silver", "blue"}, {"silver", "purple"}, {"gold", "jade"}, {"gold", "red"}};
  return grades[static_cast<std::size_t>(std::max(number, 1) - 1) % std::size(grades)];
}

/// A flower of metal on two ribbons. Each round of the grades adds petals.
void medal(Sheet& sheet, int number) {
  measure(sheet, 120, {0.5f, 0.5f});
  const Stuff &metal = stuff(gradeOf(number).metal), &stone = stuff(gradeOf(number).stone);
  solid(sheet, mirrored(Path::read("M2 24 L26 18 42 62 28 58 19 69 Z")), stone);
  sheet.fill(mirrored(Path::read("S2:15 24 27 56")), metal.light, 0.7f);
  const int petals = 8 + 2 * ((std::max(number, 1) - 1) / 5);
  const Path petal = Path::read("M-13 -30 Q-17 -46 0 -56 Q17 -46 13 -30 Z");
  for (const float row : {0.5f, 0.0f}) {
    const float size = row > 0 ? 0.92f : 1;
    for (int i = 0; i < petals; ++i) {
      const float turn = (static_cast<float>(i) + row) * 360 / static_cast<float>(petals);
      solid(sheet, petal.scaled(size * 8 / static_cast<float>(petals), size).turned(turn),
            row > 0 ? stone : metal, 0.9f);
    }
  }
  const Path disc = Path().ellipse({}, 38, 38);
  shadow(sheet, disc, 2, 2, 0.6f);
  solid(sheet, disc, metal);
  for (int i = 0; i < 24; ++i)
    sheet.fill(Path().ellipse({0, -34.6f}, 1.2f, 1.2f).turned(static_cast<float>(i) * 15), metal.dark, 0.8f);
  inlay(sheet, Path().ellipse({}, 30, 30), stone, 30);
}

void level(Sheet& sheet, int grade, int number) {
  static constexpr std::string_view numerals[] = {"壹", "贰", "叁", "肆", "伍", "陆", "柒", "捌", "玖", "拾"};
  letters(sheet, numerals[std::clamp(number, 1, 10) - 1],
          {.hue = gradeOf(grade).metal == "silver" ? "white" : "gold"});
}

/// "honour:wing", ":defeat", ":medal" or ":level"; all else is a shield around the caption. Medals and levels
/// take their colour from the first number in the path; a level shows the second.
void paintHonour(Sheet& sheet, const Subject& subject) {
  std::vector<int> numbers = numbersOf(subject.path);
  numbers.resize(2, 1);
  if (subject.about == "wing") return wing(sheet);
  if (subject.about == "defeat") return defeat(sheet);
  if (subject.about == "medal") return medal(sheet, numbers[0]);
  if (subject.about == "level") return level(sheet, numbers[0], numbers[1]);
  shield(sheet, subject.caption);
}

}  // namespace

void addHonours(Catalogue& catalogue) {
  catalogue.add({.name = "honour", .paint = paintHonour, .captionHeight = 0});
}

}  // namespace pv::art

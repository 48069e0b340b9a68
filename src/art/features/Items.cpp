// The icons of items and achievements, the frames of the grades, and titles that are pictures.
#include <algorithm>

#include "art/Catalogue.h"
#include "art/items/Drawings.h"
#include "art/items/StillLife.h"
#include "art/painter/Lettering.h"

namespace pv::art {
namespace {

/// The first drawing without a name; throws `Error` for an unknown one.
std::string_view shapesOf(std::string_view name) {
  const auto drawings = itemDrawings();
  const auto found = name.empty() ? drawings.begin() : std::ranges::find(drawings, name, &ItemDrawing::name);
  if (found == drawings.end()) throw Error("no drawing of an item is called \"" + std::string(name) + "\"");
  return found->shapes;
}

/// From now on the sheet is 64 units high.
void measure(Sheet& sheet) { sheet.frame({}, static_cast<float>(sheet.height()) / 64); }

/// Paints a drawing `side` units large around `middle`.
void place(Sheet& sheet, std::string_view name, Spot middle, float side) {
  Sheet own(sheet.width(), sheet.height());
  own.frame((middle - Spot{side, side} * 0.5f) * sheet.scale(), sheet.scale() * side / 64);
  paintStillLife(own, shapesOf(name));
  sheet.lay(own);
}

void paintItem(Sheet& sheet, const Subject& subject) {
  measure(sheet);
  // A faint light behind it keeps dark things visible in a dark cell.
  const Ink light = ink(0xcfd8cf);
  sheet.fill(Path().rect(0, 0, 64, 64),
             around({32, 32}, 32, {fade(light, 0.3f), fade(light, 0.17f), fade(light, 0)}));
  place(sheet, subject.about, {32, 32}, 60);
}

void paintObject(Sheet& sheet, const Subject& subject) {
  measure(sheet);
  place(sheet, subject.about, {32, 32}, 64);
}

struct Grade {
  std::string_view hue;
  Stuff metal;
  std::string_view ornament;  // of the top left corner
};
constexpr std::string_view STUD = "M1 4 Q1 1 4 1 L10 1 Q4 4 1 10 Z";
constexpr std::string_view HOOK = "M1 4 Q1 1 4 1 L14 1 11 4 5.5 4.5 4.5 5.5 4 11 1 14 Z";
constexpr std::string_view CLOUD =
    "M.6 4 Q.6 .6 4 .6 L17 1 Q14 5 10.5 4 Q10 7.5 7 7 Q7.5 10 4 10.5 Q5 14 1 17 Z";
// The higher the grade, the richer its corners, so that it doesn't show by colour alone.
constexpr Grade grades[] = {
    {"white", {ink(0xe6eae6), ink(0x9aa4a5), ink(0x566063)}, ""},
    {"green", {ink(0xbaf5b8), ink(0x3eb85a), ink(0x1a6234)}, ""},
    {"blue", {ink(0xc4eaff), ink(0x43a2f0), ink(0x1c4f96)}, STUD},
    {"purple", {ink(0xefd8ff), ink(0xb070f0), ink(0x582c9a)}, STUD},
    {"orange", {ink(0xffe0ac), ink(0xf88f2a), ink(0x96430e)}, HOOK},
    {"red", {ink(0xffc4b0), ink(0xf04040), ink(0x84141c)}, HOOK},
    {"gold", {ink(0xfffbd8), ink(0xffd23e), ink(0xa86c12)}, CLOUD},
};

void paintGradeFrame(Sheet& sheet, const Subject& subject) {
  const auto* found = std::ranges::find(grades, subject.look.hue, &Grade::hue);
  const Grade& grade = found == std::end(grades) ? grades[0] : *found;
  const Stuff& metal = grade.metal;
  const auto square = [](float inset) {
    return Path().rect(inset, inset, 64 - 2 * inset, 64 - 2 * inset, 6.5f - inset);
  };
  const auto rim = [&](float from, float to) { return square(from).add(square(to)).hole(); };
  measure(sheet);

  // The frame lies over the icon, so its colour keeps to the edges.
  const Ink tint = mix(metal.middle, metal.dark, 0.35f);
  sheet.fill(square(2), Tone(Tone::Around, {32, 29}, {76, 29},
                             {{0.45f, fade(tint, 0)}, {0.75f, fade(tint, 0.3f)}, {1.0f, fade(tint, 0.75f)}}));
  sheet.fill(rim(0.2f, 3.4f), colour::night, 0.9f);
  sheet.fill(rim(0.9f, 2.7f),
             along({10, 0}, {54, 64},
                   {metal.light, metal.middle, mix(metal.middle, metal.dark, 0.5f), metal.middle}));
  if (grade.ornament.empty()) return;
  for (const float turn : {0.0f, 90.0f, 180.0f, 270.0f})
    solid(sheet, Path::read(grade.ornament).turned(turn, {32, 32}),
          {metal.light, mix(metal.middle, metal.light, 0.3f), metal.middle}, 0.5f);
}

void paintAchievement(Sheet& sheet, const Subject& subject) {
  measure(sheet);
  paintStillLife(sheet,
                 "|#red M18 44 L30 50 22 63 18 57 10 58 Z; gold O32 30 28 28; #teal O32 30 24 24; ~70ink O32 "
                 "30 26 26 O~32 27 19 19");
  place(sheet, subject.about, {32, 30}, 41);
}

/// The caption on a ribbon, with a drawing at each end: "honorific:jade+helmet".
void paintTitle(Sheet& sheet, const Subject& subject) {
  measure(sheet);
  const std::size_t plus = subject.about.find('+');
  const Stuff& cloth = stuff(plus == subject.about.npos ? "red" : subject.about.substr(0, plus));
  const float width = static_cast<float>(sheet.width()) / sheet.scale();
  const auto stretched = [&](std::string_view outline) {
    return Path::read(outline).bent([&](Spot at) {
      return Spot{at.x < 100 ? at.x : at.x + width - 200, at.y};
    });
  };
  sheet.fill(sheet.mask(stretched("R24 14 152 38 16")).soft(8 * sheet.scale()), stuff("glow").middle, 0.8f);
  solid(sheet, stretched("M2 22 L198 22 188 37 198 52 2 52 12 37 Z"), cloth);
  solid(sheet, stretched("R30 10 140 46 12"), stuff("gold"));
  sheet.fill(stretched("R33 13 134 40 10"),
             along({0, 13}, {0, 53}, {mix(cloth.middle, cloth.dark, 0.4f), cloth.dark}));
  for (const float x : {32.0f, width - 32}) place(sheet, subject.about.substr(plus + 1), {x, 32}, 56);

  Sheet words(std::max(1, sheet.width() - sheet.height() * 7 / 4), std::max(1, sheet.height() * 5 / 8));
  letters(words, subject.caption, {.hue = "gold"});
  sheet.lay(words, (sheet.width() - words.width()) / 2, (sheet.height() - words.height()) / 2);
}

}  // namespace

void addItems(Catalogue& catalogue) {
  // All but "grade" take the name of a drawing: "item:sword".
  catalogue.add({.name = "item", .paint = paintItem, .size = {80, 80}, .greyWhenDisabled = true});
  catalogue.add({"object", paintObject, {28, 28}});  // without the light behind it: money
  catalogue.add({"achievement", paintAchievement, {80, 80}});
  catalogue.add({.name = "honorific", .paint = paintTitle, .size = {220, 56}, .captionHeight = 0});
  catalogue.add({"grade", paintGradeFrame, {70, 70}});  // "grade:purple"
}

}  // namespace pv::art

// The kinds of pictures that all features use.
#include "art/Catalogue.h"
#include "art/painter/Effects.h"
#include "art/painter/Grounds.h"
#include "art/painter/Icons.h"
#include "art/painter/Lettering.h"
#include "art/painter/Lights.h"
#include "art/painter/People.h"

namespace pv::art {
namespace {

// Adapters for functions that need only a part of the subject.
template <void (*paint)(Sheet&)>
void fixed(Sheet& sheet, const Subject&) {
  paint(sheet);
}
template <void (*paint)(Sheet&, const Look&)>
void byLook(Sheet& sheet, const Subject& subject) {
  paint(sheet, subject.look);
}
template <void (*paint)(Sheet&, std::string_view)>
void byWords(Sheet& sheet, const Subject& subject) {
  // "x_large.png" shows the same person as "x.png".
  constexpr std::string_view LARGE = "_large";
  std::string words(subject.words);
  if (const auto at = words.find(LARGE); at != words.npos) words.erase(at, LARGE.size());
  paint(sheet, words);
}

void paintBlank(Sheet&, const Subject&) {}

void paintFrame(Sheet& sheet, const Subject& subject) {
  itemFrame(sheet, subject.look);
  const auto plus = subject.about.find('+');
  if (plus == subject.about.npos) return;
  Sheet mark(sheet.width() * 3 / 8 + 1, sheet.height() * 3 / 8 + 1);
  emblem(mark, subject.about.substr(plus + 1));
  sheet.lay(mark, sheet.width() - mark.width(), 0);
}

void paintRound(Sheet& sheet, const Subject& subject) {
  roundButton(sheet, subject.look);
  emblem(sheet, subject.words, 0.6f);
}

void paintTab(Sheet& sheet, const Subject& subject) {
  if (subject.about.starts_with("side")) return sideTab(sheet, subject.look);
  if (subject.about.starts_with("row")) return rowTab(sheet, subject.look);
  tab(sheet, subject.look);
}

void paintArrow(Sheet& sheet, const Subject& subject) {
  arrow(sheet, subject.look, subject.about.empty() ? subject.path : subject.about);
}

void paintTick(Sheet& sheet, const Subject&) { emblem(sheet, "tick"); }
void paintEmblem(Sheet& sheet, const Subject& subject) { emblem(sheet, subject.words); }
void paintWords(Sheet& sheet, const Subject& subject) { letters(sheet, subject.caption, subject.look); }
void paintDigits(Sheet& sheet, const Subject& subject) { cells(sheet, subject.caption, subject.look); }
void paintLight(Sheet& sheet, const Subject& subject) { light(sheet, subject.look, subject.words); }
void paintBurst(Sheet& sheet, const Subject& subject) { burst(sheet, subject.look, subject.path); }
void paintMark(Sheet& sheet, const Subject& subject) { footMark(sheet, subject.look, subject.path); }

// clang-format off
constexpr Kind kinds[] = {
    // Backgrounds
    {"panel", byLook<panel>, {40, 40}},       // dark, for lists and boxes
    {"paper", byLook<paperPanel>, {80, 80}},  // bright
    {"window", byLook<window>, {180, 180}},   // with a title bar, 56 high
    {.name = "shade", .paint = byLook<shade>, .size = {300, 40}, .captionHeight = 0.85f},  // dark strip behind a text
    {"lace", fixed<lace>},                    // a strip that begins with a knot and fades out to the right
    {"mask", byLook<mask>, {16, 16}},         // even darkness over a screen
    {"blank", paintBlank, {4, 4}},            // transparent
    {"ground", byWords<landscape>, {750, 1334}},  // a landscape in ink: "ground:night"; "empty" leaves out the ferry

    // Cells and portraits
    {"slot", byLook<slot>},   // background of an item cell
    {"frame", paintFrame},    // its rim in the colour of a quality; "frame:gold+crown" has a motif in a corner
    {"disc", fixed<disc>},    // background of a round portrait
    {"hoop", fixed<hoop>},    // its rim; with a cloud on the left when it is wider than high
    {"mount", fixed<mount>},  // broad frame of a square portrait

    // Controls
    {"button", byLook<button>, {140, 48}},
    {"round", paintRound, {60, 60}},        // round button with a motif
    {"tab", paintTab, {130, 48}},           // "tab:side" stands left of its page, "tab:row" in a list
    {"check", byLook<checkBox>, {32, 32}},  // empty box
    {.name = "tick", .paint = paintTick, .size = {32, 32}, .greyWhenDisabled = true},
    {"thumb", byLook<thumb>, {32, 32}},     // of sliders and switches
    {"close", byLook<closeCross>, {48, 48}},
    {"arrow", paintArrow, {36, 36}},        // left, up, down, else right
    {"dot", byLook<dot>, {22, 22}},
    {"track", byLook<track>, {200, 20}},    // groove of a bar
    {"bar", byLook<bar>, {190, 12}},        // its filling
    {"ring", byLook<ring>},                 // for radial progress

    // Ornaments
    {"line", byLook<line>, {300, 10}},
    {"corner", fixed<corner>},                 // for the upper right
    {"flourish", fixed<flourish>},             // for the left of a title
    {"title", byLook<titlePlate>, {260, 44}},  // plate behind a title
    {"banner", byLook<banner>, {320, 60}},     // a ribbon
    {"crest", fixed<crest>},                   // clouds on top of a window

    // The caption alone
    {.name = "words", .paint = paintWords, .size = {160, 40}, .captionHeight = 0},  // in large brush letters
    {.name = "caption", .paint = paintBlank, .size = {100, 30}, .captionHeight = 0.8f},  // in plain ones, under an icon
    {.name = "digits", .paint = paintDigits, .captionHeight = 0},                   // in cells of one width

    // Motifs
    {.name = "icon", .paint = byWords<icon>, .greyWhenDisabled = true},    // on a square tile
    {.name = "medal", .paint = byWords<medal>, .greyWhenDisabled = true},  // on a round one: skills
    {.name = "emblem", .paint = paintEmblem, .greyWhenDisabled = true},    // without a tile

    // People
    {.name = "face", .paint = byWords<face>, .greyWhenDisabled = true},  // a head on a tile
    {"head", byWords<head>},                                             // without the tile
    {"bust", byWords<bust>, {300, 400}},                                 // half length
    {"figure", byWords<figure>, {120, 180}},                             // a whole person, beast or thing

    // Effects
    {"glow", byLook<glow>},
    {"light", paintLight},            // a shape of light: "slash_blue"
    {"burst", paintBurst},            // a frame of a burst of light, by the number in the path
    {"mark", paintMark},              // a frame of a mark on the ground, likewise
};
// clang-format on

}  // namespace

void addCommonKinds(Catalogue& catalogue) {
  for (const Kind& kind : kinds) catalogue.add(kind);
}

}  // namespace pv::art

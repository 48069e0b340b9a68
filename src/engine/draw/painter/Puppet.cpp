/*
 * Draws a person as separate pieces, each on its own sheet, so that they can be moved against each
 * other. `puppetPiece` tells which part of the figure's box a piece covers, and `puppet` shifts
 * and scales the sheet to that part before it draws. Body pieces use the coordinates of the
 * figure's box, while head pieces use those of a larger head that is shrunk onto the neck. Hair,
 * face and colours come from `personOf`.
 */
#include "engine/draw/painter/Puppet.h"

#include "engine/draw/painter/People.h"

namespace pv::art {
namespace {

// In the figure's box. Each piece reaches under its neighbours, so that no gap opens when they turn.
// clang-format off
constexpr std::string_view leg =
    "ink M33 118 L48.6 118 47.4 156 Q48 165 45 165 L33 165 Q27.6 164.6 31 155 Z; -40light S.8 1.6 .6:36 130 35 142 34 150; -70white M29.6 162 L47 162 46 165 33 165 Q29.4 164.6 29.6 162 Z";
constexpr std::string_view skirt =
    "robe M31 104 L69 104 Q78 128 82 151 Q76 157 69 154.6 Q62 159 54 156 Q46 159 38 155.6 Q29 158 18 151 Q22 128 31 104 Z; -40dark S.6 2.8 1.2:37 112 31 134 28.6 153; -40dark S.6 2.6 1.2:64 112 70 134 71.6 152; -30light S.6 2 .8:33 113 26 134 22.6 147; "
    "trim M19.2 145 Q29 151.6 38 149.6 Q46 153 54 150 Q62 153 69 148.6 Q76 150.6 80.8 145 L82 151 Q76 157 69 154.6 Q62 159 54 156 Q46 159 38 155.6 Q29 158 18 151 Z; "
    "trim M44 112 L57 112 60.6 141 Q52 145 42.6 141.6 Z; -30light S.6 1.2 .5:46.6 117 45.6 138; -70gold O51.4 127 3 3; -70gold M51.4 134 L54 137 51.4 140 48.8 137 Z; "
    "belt M59 112 Q64 124 63.6 141 L68.4 140 Q68.6 123 63.6 112 Z";
constexpr std::string_view chest =
    "robe M37 76 Q50 79 63 76 Q70.4 80 71 92 L71.6 112 Q50 119 28.4 112 L29 92 Q29.6 80 37 76 Z; -30dark S.6 2 .8:36 100 40 106 44 112; ";
constexpr std::string_view collar =
    "lining M55 74 L63 76 Q60 87 52 96 L45 91 Q52 84 55 74 Z; trim M45 74 L37 76 Q43 93 62 109 L69 104 Q51 90 45 74 Z; ";
constexpr std::string_view nape = "trim M39 74 Q50 81 61 74 L63 78 Q50 86 37 78 Z; -35dark S.6 1.6 .6:50 86 49 96 50 106; ";
constexpr std::string_view belt = "belt M29.6 106 Q50 113 70.4 106 L72 115 Q50 122 28 115 Z; ";
constexpr std::string_view buckle = "jade O50 114 4.4 4.4";
constexpr std::string_view bow = "belt M50 112 Q42 118 43 134 L49 134 51 118 53 134 59 133 Q58 118 50 112 Z";
// The hand is drawn first, so that the sleeve covers its upper edge. Its centre (31, 121) lies on
// the grips of the weapons below, so hand and grips have to be moved together.
constexpr std::string_view arm =
    "skin O31 121 4.8 5.2; robe M33 77.4 Q38.6 73.6 43 79 Q46.4 92 46.8 112 Q33 120 15.2 112.8 Q18.6 94 27 82 Q29.4 78.6 33 77.4 Z; -40dark S.6 2.6 1:38.6 86 37 100 41 112; -35light S.6 1.8 .6:29.6 85 22.6 98 19 109; trim M16.4 106 Q32 113.4 46.6 106.6 L46.8 112 Q33 120 15.2 112.8 Z";
// Held by the left arm: a sword, a sabre, a spear.
constexpr std::string_view weapons[] = {
    "steel M24 117.4 L-30 112 -39 114.4 -30.6 117 24 122.6 Z; -50dark S.4 .9 .6:-28 114.6 0 117.2 22 119.8; wood S4.4:25 120 38 121.4; gold M26.4 112 L23 112 21.6 127 25 127.6 Z; red S1.4 1:39 121.4 45 126 44 134",
    "steel M24 117 Q-4 112 -26 110 L-38 107 Q-32 118 -20 120.6 Q2 125 24 123.4 Z; -50dark S.4 .9 .6:-28 111.4 0 115 22 118.6; wood S4.6:25 120.4 39 122; gold O24 120.4 2.6 7; red S1.6 1:40 122 46 127 45 136",
    "wood S3:-24 116 46 123; steel M-22 111.4 L-41 113.6 -22 119.6 -18 115.8 Z; red M-20 112 L-14 110 -10 116 -15 121 -20 119 Z; gold S3.6:46 123 48 123.2"};
// The same, carried on the back.
constexpr std::string_view carried[] = {
    "ink S5.6 5 3.6:66 74 48 96 26 122; gold S6:60 81 58.6 82.8; gold S5:34 112 32.8 113.4; wood S4:67 73 76 62; gold M61.4 70 L64 67.6 72 74.6 69.6 77 Z; red S1.4 1:76 62 83 64 84 72",
    "wood S7 8 4:66 74 46 94 28 116; gold S8:59 82 57.6 83.6; wood S4.4:67 73 77 61; gold O67 73 6 3; red S1.6 1:77 61 84 64 85 73",
    "wood S3:86 44 16 130; steel M82 44 L93 30 90 48 85 49 Z; red M80 48 L88 46 86 55 79 56 Z"};
constexpr std::string_view backOfHead =
    "skin R43 66 14 22 5; skin O25.5 54 4 6.5; skin O74.5 54 4 6.5; hair M25 46 C23.6 62 29 73 38 76 Q50 80 62 76 C71 73 76.4 62 75 46 C75 17 25 17 25 46 Z; -30light S.6 1.4 .6:34 30 44 25 56 25; -22light S.5 1 .4:38 56 40 66 45 74; -22light S.5 1 .4:62 56 60 66 55 74";
// clang-format on

constexpr PuppetPiece pieces[] = {
    {"hair behind", -2, -2, 104, 104}, {"leg", 24, 118, 30, 50},    {"skirt", 14, 100, 72, 62},
    {"chest", 22, 68, 56, 70},         {"arm", 14, 70, 34, 58},     {"head", -2, -2, 104, 104},
    {"eyes", -2, -2, 104, 104},        {"mouth", -2, -2, 104, 104}, {"hair", -2, -2, 104, 104},
    {"weapon", -44, 102, 96, 38},      {"carried", 10, 24, 88, 110}};

// Heads are drawn larger than the figure needs; this is their scale on the body.
constexpr float headShare = 0.78f;
// The outline of the face in head coordinates, with the chin at (50, 84). It clips the eyes in
// `puppet`.
constexpr std::string_view skull = "M25.5 46 C25 66 36 78 50 84 C64 78 75 66 74.5 46 C75 20 25 20 25.5 46 Z";

/// Of the features of a face those of the mouth, or all others.
std::string features(std::string_view all, bool mouth) {
  // Shapes are split at ";" and sorted by whether they contain the stuff "mouth ". The last one
  // needs no ";" at its end, and each one kept gets one, so the result can be drawn as it is.
  std::string some;
  while (!all.empty()) {
    const auto end = std::min(all.find(';'), all.size());
    const auto shape = all.substr(0, end);
    if ((shape.find("mouth ") != shape.npos) == mouth) some += std::string(shape) + ";";
    all.remove_prefix(std::min(end + 1, all.size()));
  }
  return some;
}

}  // namespace

const PuppetPiece& puppetPiece(std::string_view name) {
  for (const auto& piece : pieces)
    if (piece.name == name) return piece;
  throw Error("a puppet has no \"" + std::string(name) + "\"");
}

void puppet(Sheet& sheet, std::string_view name, std::string_view piece, View view) {
  // Throws for an unknown piece before anything is drawn. A piece added to the table needs its own
  // branch below, or it is drawn like the eyes.
  const auto& place = puppetPiece(piece);
  Person person = personOf(name);
  // Front hair without the stuff "hair" means that none shows, so that stuff is coloured as skin.
  // `backOfHead` uses it too and would otherwise show hair from behind.
  if (person.hairFront.find("hair") == person.hairFront.npos)
    person.stuffs.emplace(person.stuffs.begin(), "hair", stuff("skin"));
  // The scale comes from the width alone, so the sheet should have the proportions of the piece. A
  // leg is 30 × 50 at (24, 118): on a sheet 60 wide the unit is 2 and the corner (-48, -236),
  // which puts (24, 118) at the sheet's origin.
  const float unit = static_cast<float>(sheet.width()) / place.width;
  const Spot corner = Spot{-place.x, -place.y} * unit;
  const auto onBody = [&](std::initializer_list<std::string_view> shapes) {
    sheet.frame(corner, unit);
    for (const auto shape : shapes) draw(sheet, shape, person.stuffs);
  };
  const auto onHead = [&](std::string_view shapes, float shift = 0) {
    // Brings the chin to the neck: x = 11 + 0.78 · 50 = 50 and y = 9.08 + 0.78 · 84 = 74.6.
    // `shift` is in units of the body, not of the head.
    sheet.frame(corner + Spot{50 - 50 * headShare + shift, 74.6f - 84 * headShare} * unit, unit * headShare);
    draw(sheet, shapes, person.stuffs);
  };
  const bool back = view == View::Back;
  // In side view the hair behind moves left while the features move right, which makes the head
  // seem turned.
  if (piece == "hair behind") return onHead(person.hairBack, view == View::Side ? -4.0f : 0.0f);
  if (piece == "leg") return onBody({leg});
  if (piece == "skirt") return onBody({skirt});
  if (piece == "chest") {
    if (back) return onBody({chest, nape, belt, bow});
    return onBody({chest, collar, belt, buckle});
  }
  if (piece == "arm") return onBody({arm});
  // One number serves both lists, so `weapons` and `carried` must keep the same length and order
  // for the weapon in the hand to match the one on the back.
  const int weapon = weaponOf(name, std::size(weapons));
  if (piece == "weapon") return onBody({weapons[weapon]});
  if (piece == "carried") return onBody({carried[weapon]});
  if (piece == "head") return onHead(back ? backOfHead : headShapes);
  if (piece == "hair") return onHead(person.hairFront);
  // From behind, eyes and mouth leave the sheet as it was.
  if (back) return;
  const float turned = view == View::Side ? 5 : 0;
  onHead(features(person.features, piece == "mouth"), turned);
  // Returns before the clipping below, so a beard may reach beyond the face.
  if (piece == "mouth") return onHead(person.beard, turned);
  // The cheek hides what has turned away.
  onHead("");
  // The empty call above draws nothing but sets the frame again without the turn; the outline has
  // to lie on the head itself, not 5 units beside it with the features.
  sheet.keep(sheet.mask(Path::read(skull)));
}

}  // namespace pv::art

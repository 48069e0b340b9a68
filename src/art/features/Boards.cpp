// The boards of the treasure games: the lantern wheel with its stand, and the road over the lake.
#include <cmath>
#include <numbers>

#include "art/Catalogue.h"
#include "art/painter/Effects.h"
#include "art/painter/Grounds.h"

namespace pv::art {
namespace {

/// The cabins hang at the ends of the eight spokes.
void paintLanternWheel(Sheet& sheet, const Subject&) {
  fitWidth(sheet, 310);
  constexpr Spot middle{155, 155};
  constexpr float radius = 130;
  // Sixteen steps make a full turn. Step 0 points up and the steps go clockwise, as y grows
  // downwards: step 4 at a length of 130 ends at {285, 155}.
  const auto spoke = [&](int i, float length) {
    const float angle = static_cast<float>(i) * std::numbers::pi_v<float> / 8;
    return middle + Spot{std::sin(angle), -std::cos(angle)} * length;
  };
  sheet.fill(Path().ellipse(middle, radius, radius), colour::night, 0.35f);
  // An outer rim at 130 and an inner one at 71.5, each with a thin bronze line along its middle.
  for (const float rim : {radius, radius * 0.55f}) {
    solid(sheet, Path().ring(middle, rim + 5, rim - 5), stuff("red"), 1);
    sheet.fill(Path().ring(middle, rim + 1.2f, rim - 1.2f), colour::bronze4, 0.9f);
  }
  // Even steps carry the eight spokes, odd ones the lanterns, so a lantern hangs halfway between
  // two cabins.
  for (int i = 0; i < 16; i += 2)
    solid(sheet, Path().stroke({middle, spoke(i, radius)}, {9, 6}), stuff("wood"), 1);
  for (int i = 1; i < 16; i += 2) {
    const Spot lantern = spoke(i, radius);
    // The light comes before the lantern, which would otherwise be veiled by it.
    softLight(sheet, Path().ellipse(lantern, 9, 9), ink(0xffd98a), 9, 0.8f);
    solid(sheet, Path().ellipse(lantern, 8, 9), stuff("flame"), 1);
    sheet.fill(Path().rect(lantern.x - 4, lantern.y - 11, 8, 3, 1), colour::bronze1);
    sheet.fill(Path().rect(lantern.x - 4, lantern.y + 8, 8, 3, 1), colour::bronze1);
  }
  // The hub is painted last and hides where the spokes meet.
  solid(sheet, Path().ellipse(middle, 30, 30), stuff("bronze"), 1);
  solid(sheet, Path().ellipse(middle, 22, 22), stuff("red"), 1);
}

/// Two legs that leave room for the lowest cabin.
void paintWheelStand(Sheet& sheet, const Subject&) {
  fitWidth(sheet, 200);
  // The height in units of the drawing, so that the feet stay at the bottom whatever the sheet's
  // proportions: 250 puts them at y = 238.
  const auto height = static_cast<float>(sheet.height()) / sheet.scale();
  // The sign mirrors a leg: the feet stand at x = 18 and x = 182.
  for (const float side : {-1.0f, 1.0f}) {
    const Spot foot{100 + side * 82, height - 12};
    solid(sheet, Path().stroke({{100 + side * 6, 16}, foot}, {9, 14}), stuff("red"), 1);
    solid(sheet, Path().rect(foot.x - 17, foot.y - 4, 34, 14, 3), stuff("stone"), 1);
  }
  solid(sheet, Path().ellipse({100, 28}, 22, 22), stuff("gold"), 1);
}

/// A road with thirty stones between the start and the end, which is a gate. `GridBoard` lays its
/// cells on the same places.
void paintTreasureRoad(Sheet& sheet, const Subject&) {
  landscape(sheet, "night");
  fitWidth(sheet, 721);
  // In walking order, since the strokes join neighbours and the two ends are painted differently.
  // A point that moves here must move in `GridBoard` too.
  const std::vector<Spot> road = {
      {52, 71},   {50, 136},  {50, 206},  {50, 281},  {50, 351},  {55, 430},  {138, 437}, {221, 432},
      {221, 354}, {146, 341}, {146, 271}, {146, 201}, {144, 134}, {158, 56},  {237, 50},  {308, 50},
      {382, 50},  {446, 50},  {518, 66},  {522, 141}, {522, 218}, {522, 293}, {522, 366}, {537, 443},
      {605, 442}, {679, 432}, {680, 346}, {614, 316}, {614, 240}, {614, 160}, {614, 88},  {616, 33}};
  // Wider than the pale stroke that follows, so it remains as a dark edge on both sides.
  sheet.fill(Path().stroke(road, {46, 46}), colour::bronze1, 0.55f);
  sheet.fill(Path().stroke(road, {38, 38}), colour::paper2, 0.95f);
  // Leaves out both ends, which get jade below. Writing `i + 1 <` avoids a subtraction from an
  // unsigned size.
  for (std::size_t i = 1; i + 1 < road.size(); ++i) {
    solid(sheet, Path().ellipse(road[i], 27, 25), stuff("stone"), 1);
    sheet.fill(Path().ellipse(road[i], 20, 18), colour::paper3, 0.7f);
  }
  for (const Spot end : {road.front(), road.back()}) {
    solid(sheet, Path().ellipse(end, 30, 26), stuff("jade"), 1);
    sheet.fill(Path().ring(end, 23, 20), colour::paper);
  }
}

/// The player's marker. Its tip points up: the game turns it around.
void paintMapPin(Sheet& sheet, const Subject&) {
  fitWidth(sheet, 92);
  const auto height = static_cast<float>(sheet.height()) / sheet.scale();
  // The disc hangs on the lower edge, so extra height only lengthens the tip. At 92 × 100 the
  // middle lies at y = 54 and the tip's base at y = 32.
  const Spot middle{46, height - 46};
  solid(sheet,
        Path()
            .move({46, 2})
            .curve({54, 14}, {78, middle.y - 22})
            .line({14, middle.y - 22})
            .curve({38, 14}, {46, 2}),
        stuff("red"), 1);
  // Covers the base of the tip: 22 above the middle the disc is almost 36 wide to each side, the
  // base 32.
  solid(sheet, Path().ellipse(middle, 42, 42), stuff("red"), 1);
  sheet.fill(Path().ring(middle, 38, 35), colour::bronze4);
}

}  // namespace

// The default widths are those the painters pass to `fitWidth`, so a change to one belongs in both
// places.
void addBoards(Catalogue& catalogue) {
  catalogue.add({"lanternWheel", paintLanternWheel, {310, 310}});
  catalogue.add({"wheelStand", paintWheelStand, {200, 250}});
  catalogue.add({"treasureRoad", paintTreasureRoad, {721, 496}});
  catalogue.add({"mapPin", paintMapPin, {92, 100}});
}

}  // namespace pv::art

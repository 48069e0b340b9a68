// Wheels of prizes: their faces, and the pointer that turns on them.
#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

#include "art/Catalogue.h"
#include "art/items/Drawings.h"
#include "art/items/StillLife.h"
#include "art/painter/Effects.h"

namespace pv::art {
namespace {

constexpr float TURN = 2 * std::numbers::pi_v<float>;

/// The spot at that part of a turn, clockwise from the top.
Spot onCircle(Spot centre, float radius, float turn) {
  // Sine gives x and minus cosine gives y, because y grows downwards: 0 is the top, and 0.25 lies
  // straight to the right.
  return centre + Spot{std::sin(turn * TURN), -std::cos(turn * TURN)} * radius;
}

// A wedge whose arc is made of 16 chords. `from` and `to` are parts of a turn; even for half a
// wheel a chord strays less than half a unit from the circle at radius 89.
Path sector(Spot centre, float radius, float from, float to) {
  constexpr int steps = 16;
  Path path;
  path.move(centre);
  for (int i = 0; i <= steps; ++i)
    path.line(onCircle(centre, radius, from + (to - from) * static_cast<float>(i) / steps));
  return path;
}

/// "turntable:8" has eight fields, the first one clockwise from the top.
void paintTurntable(Sheet& sheet, const Subject& subject) {
  fitWidth(sheet, 200);
  // Text without a leading number gives 0 and so two fields; anything above 24 gives 24.
  const int fields = std::clamp(std::atoi(std::string(subject.about).c_str()), 2, 24);
  constexpr Spot middle{100, 100};
  const auto field = [&](int i) { return static_cast<float>(i) / static_cast<float>(fields); };

  solid(sheet, Path().ellipse(middle, 98, 98), stuff("bronze"), 0.6f);
  solid(sheet, Path().ring(middle, 96, 90), stuff("red"), 0.5f);
  // One unit wider than the sectors, which leaves a dark line around them.
  sheet.fill(Path().ellipse(middle, 90, 90), colour::night);
  const Tone light = around(middle, 90, {colour::paper, colour::paper2, colour::paper3});
  const Tone dark = around(middle, 90, {colour::jade3, colour::jade2, colour::jade1});
  for (int i = 0; i < fields; ++i)
    sheet.fill(sector(middle, 89, field(i), field(i + 1)), i % 2 == 0 ? light : dark);
  // The spokes wait until all sectors are filled, or the next sector would cover half of each. The
  // narrow bright line leaves 0.4 units of dark on either side.
  for (int i = 0; i < fields; ++i) {
    sheet.fill(Path().stroke({middle, onCircle(middle, 90, field(i))}, {1.6f, 1.6f}), colour::bronze1);
    sheet.fill(Path().stroke({middle, onCircle(middle, 90, field(i))}, {0.8f, 0.8f}), colour::bronze4);
  }
  // Two lamps to a field, in the middle of the red ring: even ones stand on the borders and odd
  // ones halfway between. With eight fields, lamp 1 is at 1/16 of a turn.
  for (int i = 0; i < 2 * fields; ++i) {
    const Path lamp = Path().ellipse(onCircle(middle, 93, field(i) / 2), 2, 2);
    softLight(sheet, lamp, ink(0xffd98a), 3, 0.7f);
    solid(sheet, lamp, stuff(i % 2 == 0 ? "glow" : "flame"), 0.4f);
  }
  solid(sheet, Path().ring(middle, 22, 19), stuff("gold"), 0.5f);
}

/// The pointer of a wheel. It points up, and turns about a hub whose middle lies 31/143 of the height above
/// the lower edge.
void paintWheelPointer(Sheet& sheet, const Subject&) {
  const auto width = static_cast<float>(sheet.width()), height = static_cast<float>(sheet.height());
  // At 50 by 104 the hub lies at y = 81.5 and its radius is 20.5, which keeps it 2 pixels clear of
  // the lower edge. Whoever turns the pointer depends on this fraction of the height.
  const Spot hub{width / 2, height * (1 - 31.0f / 143)};
  const float radius = std::min(height * 31 / 143, width / 2) - 2;
  // The blade ends in a straight edge at the height of the hub. The gold disc is wider than that
  // edge and has to be painted later to hide it.
  const Path blade = Path()
                         .move({hub.x, 2})
                         .curve({hub.x + radius * 0.35f, hub.y * 0.5f}, {hub.x + radius * 0.8f, hub.y})
                         .line({hub.x - radius * 0.8f, hub.y})
                         .curve({hub.x - radius * 0.35f, hub.y * 0.5f}, {hub.x, 2});
  solid(sheet, blade, stuff("red"), 1.4f);
  sheet.fill(Path().stroke({{hub.x, 8}, {hub.x, hub.y}}, {0.8f, 2.4f}), colour::bronze4, 0.8f);
  solid(sheet, Path().ellipse(hub, radius, radius), stuff("gold"), 1.4f);
  solid(sheet, Path().ellipse(hub, radius * 0.62f, radius * 0.62f), stuff("red"), 0.8f);
  solid(sheet, Path().ellipse(hub, radius * 0.22f, radius * 0.22f), stuff("glow"), 0.5f);
}

/// "ingotPile:3" is a heap of three ingots.
void paintIngotPile(Sheet& sheet, const Subject& subject) {
  // The rows of each heap from the bottom up, adding up to the count: five is 3 + 2. Unused places
  // are zero and paint nothing.
  constexpr std::array<std::array<int, 3>, 6> rows = {{{1}, {2}, {2, 1}, {3, 1}, {3, 2}, {3, 2, 1}}};
  const auto count =
      static_cast<std::size_t>(std::clamp(std::atoi(std::string(subject.about).c_str()), 1, 6));
  // The drawings must include one named "ingot", as the result is used without a test.
  const auto ingot = std::ranges::find(itemDrawings(), "ingot", &ItemDrawing::name);
  const float unit = static_cast<float>(sheet.width()) / 120;
  float y = 54;
  for (const int width : rows[count - 1]) {
    for (int i = 0; i < width; ++i) {
      // Centres each row on 28: one ingot stands at 28, two at 14 and 42, three at 0, 28 and 56.
      // Thus a row that is one shorter sits over the gaps of the row below.
      const float x = 28 + 28 * (static_cast<float>(i) - static_cast<float>(width - 1) / 2);
      sheet.frame(Spot{x, y} * unit, unit);
      paintStillLife(sheet, ingot->shapes);
    }
    // Higher rows are painted later and overlap the lower ones.
    y -= 25;
  }
}

}  // namespace

void addWheels(Catalogue& catalogue) {
  catalogue.add({"turntable", paintTurntable, {360, 360}});
  catalogue.add({"wheelPointer", paintWheelPointer, {50, 104}});
  catalogue.add({"ingotPile", paintIngotPile, {64, 64}});
}

}  // namespace pv::art

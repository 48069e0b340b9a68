/*
 * Fills a grid with buttons, each of which switches a particle trail around itself on and off. The
 * trail is a child of the button under a fixed tag, so the button's children are the only state
 * that tells whether it is on.
 */
#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/extends/Particle.h"
#include "app/modules/Test/OtherTests/OtherTests.h"

using namespace pv;
using UITests::randomNumber;

namespace OtherTests {
namespace {

constexpr std::int64_t TRAIL = 7;

void toggleTrail(PVUI::Button& button) {
  // An existing trail is removed and nothing new is made, so the tap after that starts a freshly
  // chosen one.
  if (button.getChildByTag(TRAIL)) return button.removeChildByTag(TRAIL);
  const double inset = randomNumber(0, 1) ? 10 : 0;
  if (randomNumber(0, 1))
    PVUI::newParticleCircular({.node = button.shared_from_this(), .tag = TRAIL});
  else
    PVUI::newParticleSquare({.node = button.shared_from_this(),
                             .tag = TRAIL,
                             .offsetT = inset,
                             .offsetB = inset,
                             .offsetL = inset,
                             .offsetR = inset});
}

}  // namespace

Node::Ptr ParticleTest() {
  auto gallery = make<UITests::Gallery>();
  constexpr int rows = 8, columns = 7;
  constexpr double height = 100;
  const auto frame = gallery->frame("newParticleSquare, newParticleCircular", rows * height);
  // Row 0 gets the greatest y, 100 * (8 - 0.5) = 750, and row 7 gets 50; both are the middle of
  // their row.
  for (int row = 0; row < rows; ++row)
    for (int column = 0; column < columns; ++column)
      frame->addChild(
          PVUI::newButton({.x = UITests::Gallery::column(column, columns),
                           .y = height * (rows - row - 0.5),
                           .width = 80,
                           .height = 45,
                           .text = std::to_string(row) + "_" + std::to_string(column),
                           .onClick = [](PVUI::Button& button, std::string_view) { toggleTrail(button); }}));
  return gallery;
}

}  // namespace OtherTests

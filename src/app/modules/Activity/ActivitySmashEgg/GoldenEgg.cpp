/*
 * Plays the cracking of an egg, with the hammer's sequence as the clock: it strikes, breaks the
 * egg, swings back, rests and brings the next egg. The shell and the light run actions of their
 * own, started from that sequence. Both states of the egg are set up by one method, which also
 * undoes what the animations have changed.
 */
#include "app/modules/Activity/ActivitySmashEgg/GoldenEgg.h"

#include "engine/scene/Action.h"

using namespace pv;

namespace {

constexpr double RAISED = -10, STRUCK = -100;  // degrees of the hammer
constexpr double STRIKE = 0.1, REST = 0.9;     // seconds until the egg breaks, and until the next one comes

}  // namespace

void GoldenEgg::setUp() { showWhole(true); }

void GoldenEgg::crack() {
  // An earlier sequence may still be running and would swap the egg in the middle of this one.
  // Stopping comes before the reset, or running actions could overwrite it.
  for (const char* name : {"egg", "upper", "light", "hammer"}) ui.get(name)->stopAllActions();
  showWhole(true);
  const auto hammer = ui.get("hammer");
  hammer->setRotation(RAISED);
  hammer->runAction(Act::sequence({Act::ease(Act::rotateTo(STRIKE, STRUCK), Ease::easeIn(2)),
                                   Act::call([this] { breakOpen(); }), Act::rotateTo(0.3, RAISED),
                                   Act::delay(REST), Act::call([this] { layNew(); })}));
}

// The light takes longest, 0.6 seconds. The new egg comes 0.3 + REST = 1.2 seconds after the
// break, when all this is over.
void GoldenEgg::breakOpen() const {
  showWhole(false);
  const auto upper = ui.get("upper"), light = ui.get("light");
  upper->runAction(Act::spawn({Act::ease(Act::moveBy(0.5, {-70, 90}), Ease::sineOut), Act::rotateBy(0.5, -60),
                               Act::sequence({Act::delay(0.25), Act::fadeOut(0.25)})}));
  light->setScale(0.5);
  light->runAction(Act::spawn({Act::ease(Act::scaleTo(0.6, 2), Ease::sineOut),
                               Act::sequence({Act::fadeIn(0.1), Act::fadeOut(0.5)})}));
}

void GoldenEgg::layNew() const {
  showWhole(true);
  const auto egg = ui.get("egg");
  egg->setScale(0.3);
  egg->runAction(Act::ease(Act::scaleTo(0.35, 1), Ease::backOut));
}

// The upper shell is put back in either state, since its moveBy and rotateBy start from wherever
// it is.
void GoldenEgg::showWhole(bool isWhole) const {
  ui.setVisible("egg", isWhole);
  ui.setVisible("lower", !isWhole);
  ui.setVisible("upper", !isWhole);
  ui.get("egg")->setScale(1);
  ui.get("light")->setOpacity(0);
  const auto upper = ui.get("upper");
  upper->setPosition(0, 0);
  upper->setRotation(0);
  upper->setOpacity(255);
}

Point GoldenEgg::prizePoint() const { return ui.get("egg")->convertToWorldSpace({0, 20}); }

/*
 * Switches a component's mode and runs its one-second slides and fades. Entering the stage applies
 * the cached screen mode. Both transitions end in one shared step, which may hide the node before
 * it calls back.
 */
#include "app/modules/MainUI/MultiModeContainer.h"

#include "app/modules/MainUI/MainUICache.h"
#include "engine/scene/Action.h"

using namespace pv;

static constexpr double TRANSITION_SECONDS = 1;

void MultiModeContainer::setMode(MainUIModes value) {
  if (mode_ == value) return;
  // Stored before the hook runs, so that `getMode` already gives the new mode inside it.
  mode_ = value;
  onEnterMode(value);
}

void MultiModeContainer::moveTo(Point location, const Transition& transition) {
  stopActionByTag(MOVE_ACTION_TAG);
  if (transition.showOnStart) setVisible(true);
  // Comes after the old move is stopped; a node already there calls back before `moveTo` returns.
  if (getPosition() == location) return finish(transition);
  runAction(Act::sequence({Act::ease(Act::moveTo(TRANSITION_SECONDS, location), Ease::expoOut),
                           Act::call([this, transition] { finish(transition); })}),
            MOVE_ACTION_TAG);
}

void MultiModeContainer::fadeTo(double alpha, const Transition& transition) {
  if (transition.showOnStart) setVisible(true);
  runAction(Act::sequence({Act::ease(Act::fadeTo(TRANSITION_SECONDS, alpha * 255), Ease::expoOut),
                           Act::call([this, transition] { finish(transition); })}),
            FADE_ACTION_TAG);
}

void MultiModeContainer::stopActions() {
  stopActionByTag(FADE_ACTION_TAG);
  stopActionByTag(MOVE_ACTION_TAG);
}

void MultiModeContainer::onEnterMode(MainUIModes) { throw Error("Must override onEnterMode function!"); }

void MultiModeContainer::entered() {
  // Runs before the mode is applied, so a component can prepare here what its `onEnterMode` needs.
  onEnterScene();
  setMode(Cache::mainUICache().getCurMode());
}

void MultiModeContainer::exited() { onExitScene(); }

void MultiModeContainer::finish(const Transition& transition) {
  if (transition.hideOnFinish) setVisible(false);
  if (transition.onFinish) transition.onFinish();
}

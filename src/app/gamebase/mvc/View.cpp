/*
 * Builds a view's node tree for one showing and ties the view's life to that tree. `show` and
 * `showView` both go through `build`, which drops an earlier tree, lets the subclass make a new
 * one and registers the view in module state; then the root joins the layer or the mask, and the
 * opening animation runs. `hide`, `dispose` and the end of `closeView` all lead to `onCleanup`,
 * which ends the showing. `setLayer` must come before the first showing.
 */
#include "app/gamebase/mvc/View.h"

#include <set>

#include "app/gamebase/pvui/basic/TouchLayer.h"
#include "app/managers/ModuleManager.h"
#include "engine/core/App.h"
#include "engine/scene/Action.h"
#include "engine/scene/Scene.h"

using namespace pv;

namespace {

/// Keeps every view alive that has nodes.
struct State {
  std::set<std::shared_ptr<View>> shown;
};

}  // namespace

View::~View() {
  removeNode(_realView);
  removeNode(colorlayer);
}

// Work registered during a showing ends with it; anything earlier, such as in a constructor, gets
// the listener's own lifetime.
Lifetime::Ptr View::lifetimeOfNewWork() { return showing() ? showing() : Listener::lifetimeOfNewWork(); }

void View::setLayer(const Node::Ptr& node) {
  if (!node) throw Error("[View] the value given to setLayer must be a node");
  parent_ = node;
}

Node::Ptr View::_initRealView(const std::any&) {
  throw Error("[View] Wanna show me the _initRealView function must be overrided!");
}

void View::build(const std::any& values) {
  if (!parent_) throw Error("[View] setLayer must first be given a node for this view");
  removeNodes();  // of an earlier showing
  beginShowing();
  try {
    _realView = _initRealView(values);
    if (!_realView) throw Error("[View] _initRealView must return a node");
  } catch (...) {
    // `onCleanup` is not reached on this path, since the clean-up handler is not attached yet, so
    // the showing is ended here.
    endShowing();
    _onRealViewDestroy();  // of what was built so far
    throw;
  }
  closing_ = false;
  // This strong reference keeps the view alive while it has nodes. `shared_from_this` needs a view
  // that is already owned by a `shared_ptr`.
  moduleState<State>().shown.insert(shared_from_this());
  // A strong capture would form a cycle from the view through its root back to the view. The raw
  // `root` is only compared, so a late clean-up of an earlier tree cannot end a newer showing.
  _realView->on(Node::Cleanup, [weak = weak_from_this(), root = _realView.get()] {
    if (const auto view = weak.lock(); view && view->_realView.get() == root) view->onCleanup();
  });
}

void View::onCleanup() {
  const auto self = shared_from_this();
  // Erasing the view from `shown` may drop its last lasting owner while callbacks of its nodes are
  // still running.
  keepUntilFrameEnd(self);
  moduleState<State>().shown.erase(self);
  // Cleared before the mask goes, so that another clean-up event of the same root no longer
  // matches.
  _realView = nullptr;
  removeNode(colorlayer);
  endShowing();
  // Such a view is made for one showing, so what its constructor registered ends too.
  if (openedByPath_) cancelAll();
  _onRealViewDestroy();
}

void View::show(const std::any& values) {
  if (isShow()) return;
  build(values);
  parent_->addChild(_realView);
  doOpenAction();
}

void View::showView(const Mask& mask, const std::any& values) {
  build(values);
  // Set after `build`, so the mask's type wins over one chosen in `_initRealView`.
  if (mask.openType) _winOpenType = *mask.openType;
  openedByPath_ = true;
  addAlertBackground(mask.isAddAlertBg ? 0.7 : 0, mask.swallowTouch);
  colorlayer->addChild(_realView);
  doOpenAction();
}

Node::Ptr View::addAlertBackground(double opacity, bool swallowTouch) {
  if (colorlayer) return nullptr;
  const Size screen = winSize();
  // The fraction becomes an alpha byte: 0.7 gives 178, and 0 gives an invisible layer that can
  // still swallow touches.
  colorlayer = PVUI::newTouchLayer({.width = screen.width + 100,
                                    .height = screen.height + 100,
                                    .showColor = {0, 0, 0, static_cast<std::uint8_t>(255 * opacity)},
                                    .swallowTouch = swallowTouch});
  parent_->addChild(colorlayer);
  return colorlayer;
}

void View::doOpenAction() {
  if (!_realView) return;  // closed while it entered the stage
  const auto complete = [this] { _showComplete(); };
  const Size screen = winSize();
  switch (_winOpenType) {
    case Define::OPEN_WINDOWS_NORMAL:
      return _showComplete();
    case Define::OPEN_WINDOWS_SCALE:
      _realView->setAnchorPoint({0.5, 0.5});
      _realView->setPosition(screen.width / 2, screen.height / 2);
      _realView->setScale(0.01);
      _realView->runAction(
          Act::sequence({Act::scaleTo(0.1, 1.2), Act::scaleTo(0.1, 1), Act::call(complete)}));
      return;
    case Define::OPEN_WINDOWS_LEFT:
    case Define::OPEN_WINDOWS_RIGHT: {
      // The root starts one screen width aside and moves back by the same distance, so it ends
      // where the layout put it. On a screen 1000 wide, LEFT starts at x - 1000 and moves by
      // +1000.
      const double way = _winOpenType == Define::OPEN_WINDOWS_LEFT ? screen.width : -screen.width;
      _realView->setPositionX(_realView->getPositionX() - way);
      _realView->runAction(Act::sequence({Act::moveBy(0.1, {way, 0}), Act::call(complete)}));
      return;
    }
  }
}

void View::closeView() {
  // A second call during the closing animation does nothing; `build` resets the flag.
  if (!_realView || std::exchange(closing_, true)) return;
  const double width = winSize().width;
  Action::Ptr way;
  switch (_winOpenType) {
    case Define::OPEN_WINDOWS_NORMAL:
      return finishClosing();
    case Define::OPEN_WINDOWS_SCALE:
      way = Act::scaleTo(0.1, 0.01);
      break;
    case Define::OPEN_WINDOWS_LEFT:
      way = Act::moveBy(0.1, {-width, 0});
      break;
    case Define::OPEN_WINDOWS_RIGHT:
      way = Act::moveBy(0.1, {width, 0});
      break;
  }
  // An opening animation that is still running would work against the closing one. Stopping it
  // also means that `_showComplete` is not called.
  _realView->stopAllActions();
  _realView->runAction(Act::sequence({way, Act::call([this] { finishClosing(); })}));
}

void View::finishClosing() {
  removeNodes();
  ModuleManager::destoryView();
}

void View::removeNodes() {
  // The local pointer holds the root while `onCleanup` clears `_realView`.
  if (const Node::Ptr root = _realView) {
    root->removeFromParent();
    // A root that had no parent gets no clean-up.
    if (_realView == root) onCleanup();
  } else {
    removeNode(colorlayer);
  }
}

void View::hide() { removeNodes(); }

bool View::isShow() const { return _realView && _realView->isRunning(); }

void View::dispose() { removeNodes(); }

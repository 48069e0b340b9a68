/*
 * Ties a feature's view, its proxy and the work registered for them together. View and proxy are
 * made on first need and then kept; each showing gets a lifetime that starts in show and ends in
 * hide, or when the view's root is cleaned up.
 */
#include "app/gamebase/mvc/Controller.h"

#include "app/gamebase/mvc/View.h"
#include "app/managers/ModuleManager.h"
#include "engine/core/App.h"

Controller::~Controller() {
  // A shown view would outlive its controller.
  if (_view) _view->View::hide();
}

void Controller::show(const std::any& values) {
  if (!hasView()) throw pv::Error("[Controller] to show the view you must set the View Class!");
  if (_view->isShow()) return;
  _view->show(values);
  beginShowing();
  const pv::Lifetime::Call call(showing().get());
  // The view may also close itself, or go with its layer.
  if (const auto root = _view->getRealView())
    root->on(pv::Node::Cleanup, [this, shown = showing()] {
      // After hide this showing may be over already, and ending again could hit a later one.
      if (!shown->isOver()) endShowing();
    });
  _onShow(values);
  if (!isShow()) endShowing();
}

bool Controller::hasView() {
  // A service gets null here, so each call asks again.
  if (!_view) _view = _initViewClass();
  return _view != nullptr;
}

pv::Lifetime::Ptr Controller::lifetimeOfNewWork() {
  // Work counts as the showing's while one of its callbacks runs.
  return showing() && showing()->isCurrent() ? showing() : Listener::lifetimeOfNewWork();
}

void Controller::hide() {
  if (!isShow()) return;
  const auto shown = showing();
  _view->hide();
  // The view's clean-up may have opened the module again.
  if (showing() == shown) endShowing();
  _onHide();
}

bool Controller::isShow() const { return _view && _view->isShow(); }

std::shared_ptr<View> Controller::getView(UIMap name) const {
  const auto running = ModuleManager::getView(name);
  return running ? running : _view;
}

Proxy& Controller::ownProxy() {
  if (!_proxy) _proxy = _initProxyInstance();
  if (!_proxy) throw pv::Error("[Controller] to get the proxy you must set the Proxy Class!");
  return *_proxy;
}

void Controller::dispose() {
  // _view is emptied first, so during the view's dispose the controller already has none. The
  // local pointer then keeps the view alive to the end of the frame.
  const auto view = std::exchange(_view, nullptr);
  if (!view) return;
  view->dispose();
  pv::keepUntilFrameEnd(view);
}

#include "app/gamebase/mvc/Controller.h"

#include "app/gamebase/mvc/View.h"
#include "app/managers/ModuleManager.h"

Controller::~Controller() = default;

void Controller::show(const std::any& values) {
  if (!_view) _view = _initViewClass();
  if (!_view) throw pv::Error("[Controller] to show the view you must set the View Class!");
  if (_view->isShow()) return;
  _view->show(values);
  _onShow(values);
}

void Controller::hide() {
  if (!isShow()) return;
  _view->hide();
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
  if (const auto view = std::exchange(_view, nullptr)) view->dispose();
}

#include "app/gamebase/mvc/View.h"

#include "app/gamebase/pvui/basic/TouchLayer.h"
#include "app/managers/ModuleManager.h"
#include "engine/scene/Action.h"
#include "engine/scene/Scene.h"

using namespace pv;

View::~View() {
  // The module manager may drop a view whose nodes still play their last animation.
  if (_realView) _realView->removeFromParent();
  if (colorlayer) colorlayer->removeFromParent();
}

void View::setLayer(const Node::Ptr& node) {
  if (!node) throw Error("[View] the value given to setLayer must be a node");
  parent_ = node;
}

Node::Ptr View::_initRealView(const std::any&) {
  throw Error("[View] Wanna show me the _initRealView function must be overrided!");
}

void View::build(const std::any& values) {
  if (!parent_) throw Error("[View] setLayer must first be given a node for this view");
  const auto real = _initRealView(values);
  if (!real) throw Error("[View] _initRealView must return a node");
  _realView = real;
  closing_ = false;
  real->on(Node::Cleanup, [weak = weak_from_this(), node = real.get()] {
    const auto view = weak.lock();
    if (!view) return;
    if (view->_realView.get() == node) view->_realView = nullptr;
    view->_onRealViewDestroy();
  });
}

void View::show(const std::any& values) {
  if (isShow()) return;
  build(values);
  parent_->addChild(_realView);
  doOpenAction();
}

void View::showView(const Mask& mask, const std::any& values) {
  build(values);
  if (mask.openType) _winOpenType = *mask.openType;
  // A second showing keeps the mask of the first.
  if (!colorlayer) addAlertBackground(mask.isAddAlertBg ? 0.7 : 0, mask.swallowTouch);
  colorlayer->addChild(_realView);
  doOpenAction();
}

Node::Ptr View::addAlertBackground(double opacity, bool swallowTouch) {
  if (colorlayer) return nullptr;
  const Size screen = winSize();
  colorlayer = PVUI::newTouchLayer({.width = screen.width + 100,
                                    .height = screen.height + 100,
                                    .showColor = {0, 0, 0, static_cast<std::uint8_t>(255 * opacity)},
                                    .swallowTouch = swallowTouch});
  parent_->addChild(colorlayer);
  return colorlayer;
}

void View::doOpenAction() {
  const auto complete = [weak = weak_from_this()] {
    if (const auto view = weak.lock()) view->_showComplete();
  };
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
      const double way = _winOpenType == Define::OPEN_WINDOWS_LEFT ? screen.width : -screen.width;
      _realView->setPositionX(_realView->getPositionX() - way);
      _realView->runAction(Act::sequence({Act::moveBy(0.1, {way, 0}), Act::call(complete)}));
      return;
    }
  }
}

void View::closeView() {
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
  _realView->stopAllActions();
  _realView->runAction(Act::sequence({way, Act::call([weak = weak_from_this()] {
                                        if (const auto view = weak.lock()) view->finishClosing();
                                      })}));
}

void View::finishClosing() {
  const auto self = shared_from_this();
  hide();
  ModuleManager::destoryView();
}

void View::hide() {
  removeNode(_realView);
  removeNode(colorlayer);
}

bool View::isShow() const { return _realView && _realView->isRunning(); }

void View::dispose() { hide(); }

#include "engine/widgets/Widget.h"

#include "engine/core/App.h"

namespace pv {
namespace {

struct Layouts {
  std::vector<std::function<void()>> waiting;

  Layouts() {
    Phases::add(Phases::Layout, [this](double) {
      // A box that changes its size makes the one around it wait.
      for (int round = 0; round < 100 && !waiting.empty(); ++round)
        for (const auto& layOut : std::exchange(waiting, {})) guard(layOut);
    });
  }
};

}  // namespace

void Widget::setTouchEnabled(bool on) {
  touchEnabled_ = on;
  listen();
}

void Widget::setEnabled(bool on) {
  enabled_ = on;
  listen();
}

void Widget::listen() {
  if (!listener_ && touchEnabled_) {
    listener_ = std::make_shared<TouchListener>();
    listener_->began = [this](Touch& touch) {
      touch.swallow = swallow_;
      if (!hitTest(touch.point)) return false;
      go(TouchPhase::Began, touch);
      return true;
    };
    listener_->moved = [this](Touch& touch) { go(TouchPhase::Moved, touch); };
    listener_->ended = [this](Touch& touch) {
      go(highlighted_ ? TouchPhase::Ended : TouchPhase::Cancelled, touch);
    };
    listener_->cancelled = [this](Touch& touch) { go(TouchPhase::Cancelled, touch); };
  }
  setTouchListener(touchEnabled_ && enabled_ ? listener_ : nullptr);
}

void Widget::setHighlighted(bool on) {
  if (std::exchange(highlighted_, on) != on) highlightChanged();
}

Widget* Widget::enclosingView() const {
  if (!propagate_) return nullptr;
  for (Node* node = getParent(); node; node = node->getParent())
    if (auto* widget = dynamic_cast<Widget*>(node); widget && widget->isView()) return widget;
  return nullptr;
}

void Widget::go(TouchPhase phase, Touch& touch) {
  Widget* const view = enclosingView();
  switch (phase) {
    case TouchPhase::Began:
      began_ = moved_ = ended_ = touch.point;
      inside_ = true;
      if (view) TouchDispatch::join(touch, view->shared_from_this());
      taken_ = view && view->takes(touch);
      setHighlighted(!taken_);
      break;
    case TouchPhase::Moved: {
      moved_ = ended_ = touch.point;
      taken_ = taken_ || (view && view->takes(touch));
      const bool inside = hitTest(touch.point);
      if (taken_)
        setHighlighted(false);
      else if (inside != inside_)
        setHighlighted(inside);
      inside_ = inside;
      break;
    }
    default:
      ended_ = touch.point;
      setHighlighted(false);
  }
  touched(phase, touch);
  // Copies, since a callback may replace itself.
  if (const auto callback = onTouch_) callback(*this, phase);
  if (phase != TouchPhase::Ended) return;
  if (const auto callback = onClick_) callback(*this);
}

void Widget::exited() { setHighlighted(false); }

void Widget::layOutLater() {
  const auto weak = weak_from_this();
  if (waiting_ || weak.expired()) return;  // one that is being made has nothing to arrange yet
  waiting_ = true;
  engineState<Layouts>().waiting.push_back([weak] {
    const auto widget = std::static_pointer_cast<Widget>(weak.lock());
    if (!widget) return;
    widget->waiting_ = false;
    widget->layOut();
  });
}

}  // namespace pv

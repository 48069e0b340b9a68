/*
 * Turns touches into phases, a pressed look and clicks, and collects widgets that need a new
 * layout. The listener hands each touch to go(), which calls the subclass's touched(), then
 * updates the highlight and then calls the touch callback. The highlight decides the outcome: a
 * release counts as Ended and clicks only if it is still on. Once a scroll view has taken the
 * touch, go() keeps the highlight off, so the touch ends as Cancelled.
 */
#include "engine/widgets/Widget.h"

#include "engine/core/App.h"
#include "engine/widgets/ScrollView.h"

namespace pv {
namespace {

struct State {
  std::vector<std::weak_ptr<Widget>> toArrange;

  State() {
    // Each round empties the list before walking it, because a layout may add widgets to it; those
    // wait for the next round.
    Phases::add(Phases::Layout, [this](double) {
      // Arranging one may change another. Two that never agree must not stop the frame.
      for (int round = 0; round < 20 && !toArrange.empty(); ++round)
        for (const auto& weak : std::exchange(toArrange, {}))
          if (const auto widget = weak.lock()) guard([&] { widget->forceDoLayout(); });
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

void Widget::setSwallowTouches(bool on) {
  swallow_ = on;
  if (listener_) listener_->swallow = on;
}

void Widget::listen() {
  // The listener is made once and then reused; switching off only detaches it.
  if (!listener_ && touchEnabled_) {
    listener_ = std::make_shared<TouchListener>();
    listener_->swallow = swallow_;
    // What the finger came down on counts: a recycled row may show another item once it is released.
    const auto pressed = std::make_shared<std::function<void(Widget&)>>();
    listener_->began = [this, pressed](Touch& touch) {
      if (!hitTest(touch.point)) return false;
      released_ = false;
      go(TouchPhase::Began, touch);
      *pressed = onClick_;
      return true;
    };
    listener_->moved = [this](Touch& touch) { go(TouchPhase::Moved, touch); };
    listener_->ended = [this, pressed](Touch& touch) {
      const auto click = std::exchange(*pressed, {});
      // Read before go(), which clears the highlight.
      const bool isClick = highlighted_;
      released_ = !taken_;
      go(isClick ? TouchPhase::Ended : TouchPhase::Cancelled, touch);
      // A handler called by go() may have taken the widget off the stage.
      if (isClick && click && isRunning()) click(*this);
    };
    listener_->cancelled = [this](Touch& touch) { go(TouchPhase::Cancelled, touch); };
    listener_->wheel = [this](Point steps) { return wheeled(steps); };
  }
  setTouchListener(touchEnabled_ && enabled_ ? listener_ : nullptr);
}

void Widget::setHighlighted(bool on) {
  if (std::exchange(highlighted_, on) != on) highlightChanged();
}

ScrollView* Widget::enclosingView() const {
  if (!propagate_) return nullptr;
  for (Node* node = getParent(); node; node = node->getParent())
    if (auto* view = dynamic_cast<ScrollView*>(node)) return view;
  return nullptr;
}

bool Widget::isTaken(Touch& touch) {
  // A widget that is itself a view gets the first chance, before the view around it.
  if (auto* own = asView(); own && own->takes(touch)) return true;
  auto* const view = enclosingView();
  return view && view->takes(touch);
}

void Widget::go(TouchPhase phase, Touch& touch) {
  if (phase == TouchPhase::Began) {
    began_ = moved_ = touch.point;
    auto* const view = enclosingView();
    joined_ = view ? view->weak_from_this() : std::weak_ptr<Node>();
    if (view) TouchDispatch::join(touch, view->shared_from_this());
  } else if (!propagate_) {
    // Switched off while the finger lies here, as after a long press.
    for (Node::Ptr view = std::exchange(joined_, {}).lock(); view;) {
      // Goes outwards from view to view, so that outer ones let go of the touch too.
      TouchDispatch::leave(touch, view);
      auto* const outer = static_cast<ScrollView&>(*view).enclosingView();
      view = outer ? outer->shared_from_this() : nullptr;
    }
  }
  ended_ = touch.point;
  touched(phase, touch);
  if (phase == TouchPhase::Began) {
    inside_ = true;
    taken_ = isTaken(touch);
    setHighlighted(!taken_);
  } else if (phase == TouchPhase::Moved) {
    moved_ = touch.point;
    // Stays true until the next touch begins, even if the finger returns.
    taken_ = taken_ || isTaken(touch);
    const bool inside = hitTest(touch.point);
    // Acts only when the finger crosses the edge or the touch is taken. A highlight cleared by
    // code thus stays off while the finger moves about inside.
    if (taken_ || inside != inside_) setHighlighted(inside && !taken_);
    inside_ = inside;
  } else {
    setHighlighted(false);
  }
  // The call may replace the callback or take the widget off the stage.
  if (const auto callback = onTouch_; callback && isRunning()) callback(*this, phase);
}

void Widget::exited() { setHighlighted(false); }

void Widget::setLayoutParameter(std::optional<LayoutParameter> parameter) {
  layout_ = parameter;
  if (getParent()) getParent()->childrenChanged();
}

void Widget::forceDoLayout() {
  // Cleared first, so that layOut() can ask for another round.
  layoutAsked_ = false;
  layOut();
}

void Widget::layOutLater() {
  const Ptr self = weak_from_this().lock();
  // Queues a widget once however often it asks. One not owned by a shared pointer can't be queued,
  // and its flag stays clear.
  if (!self || std::exchange(layoutAsked_, true)) return;
  engineState<State>().toArrange.push_back(std::static_pointer_cast<Widget>(self));
}

}  // namespace pv

/*
 * Moves one inner node behind a clipping window, by finger, wheel, glide or timed scroll. The
 * motion state decides what a frame does: a drag records how far the finger went, a release turns
 * that record into a speed, a glide slows down or springs back from an edge, and a timed scroll
 * heads for its goal. Moves that are to be reported go through moveTo, whose callbacks may change
 * the view in turn. Nested views share the scroller stored in the touch, so that one of them at a
 * time follows a finger.
 */
#include "engine/widgets/ScrollView.h"

#include "engine/scene/Stage.h"
#include "engine/widgets/Box.h"

namespace pv {

/// Tells the view what happens in it.
class ScrollInside : public Node {
 public:
  void childrenChanged() override {
    if (auto* view = dynamic_cast<ScrollView*>(getParent())) view->insideChanged();
  }
};

namespace {

constexpr double slop = 10;        // what a finger may move and still click
constexpr double friction = 0.35;  // seconds in which a glide loses two thirds of its speed
constexpr double spring = 14;      // the higher, the faster it springs back
constexpr double stiffness = 0.6;  // of the pull past an edge
constexpr double wheelStep = 80;

double& axis(Point& point, bool vertical) { return vertical ? point.y : point.x; }
double axis(const Point& point, bool vertical) { return vertical ? point.y : point.x; }

struct Travel {
  double at, speed;
};

/// Friction between the edges, a spring beyond them; exact for frames of any length.
Travel travel(Travel now, double low, double seconds, bool bounce) {
  auto [at, speed] = now;
  if (at >= low && at <= 0) {
    const double decay = std::exp(-seconds / friction);
    // Without an edge in the way, a glide covers speed * friction in all: 1000 pixels a second end
    // 350 pixels further on.
    const double reach = at + speed * friction * (1 - decay);
    if (reach >= low && reach <= 0) return {reach, speed * decay};
    const double edge = reach > 0 ? 0 : low;
    if (!bounce) return {edge, 0};
    // Friction takes speed in proportion to the distance covered. From 100 pixels before the edge
    // at 1000, about 714 is left on reaching it after 0.35 * ln(1000 / 714) = 0.12 seconds, and
    // the spring gets the rest of the frame.
    const double there = speed - (edge - at) / friction;
    seconds -= friction * std::log(speed / there);
    at = edge;
    speed = there;
  }
  // Exactly on an edge the speed decides, so a start at 0 with a positive speed belongs to the
  // edge at 0.
  const double edge = at + speed * 1e-6 > 0 ? 0 : low;
  // A critically damped spring in closed form, which does not swing to and fro. Hitting an edge at
  // 700 goes 700 / 14 / e, about 18 pixels, past it and then comes back.
  const double over = at - edge, pull = speed + spring * over, decay = std::exp(-spring * seconds);
  return {edge + (over + pull * seconds) * decay, (speed - spring * pull * seconds) * decay};
}

/// Past an edge the inside follows the finger less and less.
double dragged(double at, double way, double low, double view, bool bounce) {
  if (!bounce || !(view > 0)) return std::clamp(at + way, low, 0.0);
  const auto edge = [&](double x) { return std::clamp(x, low, 0.0); };
  // The cap keeps the division below finite when the inside is a whole view past the edge.
  const double over = at - edge(at), part = std::min(std::abs(over) / view, 0.99);
  // Works out how far the undamped finger has pulled, adds the new way and damps the sum again, so
  // the result does not depend on how a drag is split into events. In a view of 300, a pull of 500
  // shows as 300 * (1 - 1 / 2) = 150, and 150 leads back to 500.
  const double finger = edge(at) + std::copysign(view / stiffness * (1 / (1 - part) - 1), over) + way;
  const double past = finger - edge(finger);
  return edge(finger) + std::copysign(view * (1 - 1 / (std::abs(past) * stiffness / view + 1)), past);
}

}  // namespace

ScrollView::ScrollView() : Container(make<ScrollInside>()) {
  inner_->setCascadeOpacityEnabled(true);
  inner_->setCascadeColorEnabled(true);
  // The own addChild would put the inner node into itself.
  Node::addChild(inner_, 0, -1);
  setClippingEnabled(true);
  setTouchEnabled(true);
  touchListener()->scrolls = true;
}

// Sizes

Point ScrollView::lowest() const {
  // The inner position runs from here up to 0. An inside of 1000 in a view of 300 gives -700,
  // which shows the top or the right end, while 0 shows the bottom or the left end.
  const Size view = getContentSize(), inside = inner_->getContentSize();
  return {view.width - inside.width, view.height - inside.height};
}

Point ScrollView::clamped(Point position) const {
  // An inside smaller than the view gives a positive value, and std::clamp needs its lower bound
  // not to exceed the upper.
  const Point low = lowest();
  return {std::clamp(position.x, std::min(low.x, 0.0), 0.0),
          std::clamp(position.y, std::min(low.y, 0.0), 0.0)};
}

void ScrollView::setInnerContainerSize(Size size) {
  const Size view = getContentSize(), old = inner_->getContentSize();
  size = {std::max(size.width, view.width), std::max(size.height, view.height)};
  if (size == old) return;
  inner_->setContentSize(size);
  // Heights count from the bottom, so the position gives way to keep the top in place: growing
  // from 500 to 800 at -200 leads to -500.
  const Point now = inner_->getPosition(), kept{now.x, now.y + old.height - size.height};
  const Point place = clamped(kept);
  // What lies in it slides when the end of a shorter content would leave a gap.
  if (Point::distance(place, kept) > 1) TouchDispatch::noteRow(*inner_);
  moveTo(place, false);
}

void ScrollView::sizeChanged() {
  const Size view = getContentSize(), inside = inner_->getContentSize();
  // size_ still holds the former view size here. A view that grows by 50 raises the inside by 50,
  // so the same content stays at its top.
  const double grown = view.height - std::exchange(size_, view).height;
  inner_->setPosition(inner_->getPosition() + Point{0, grown});
  setInnerContainerSize(inside);
  // Needed as well, because setInnerContainerSize returns early when the inside keeps its size.
  moveTo(clamped(inner_->getPosition()), false);
}

void ScrollView::setStacked(bool on) {
  stacked_ = on;
  layOutLater();
}

void ScrollView::insideChanged() {
  if (stacked_) layOutLater();
}

void ScrollView::layOut() {
  if (!stacked_) return;
  std::vector<Ptr> widgets;
  for (const auto& child : inner_->rawChildren())
    if (dynamic_cast<Widget*>(child.get())) widgets.push_back(child);
  Box::arrange(widgets, Box::Column, inner_->getContentSize());
}

// Places

void ScrollView::setInnerContainerPosition(Point position) { scrollTo(position, 0); }

double ScrollView::getScrolledPercentVertical() const {
  const double low = lowest().y;
  // With lowest at -700, a position of -700 is 0 percent and 0 is 100. Past an edge the result
  // leaves that range, and content that fits counts as 0.
  return low < 0 ? (inner_->getPositionY() - low) / -low * 100 : 0;
}

double ScrollView::getScrolledPercentHorizontal() const {
  const double low = lowest().x;
  return low < 0 ? inner_->getPositionX() / low * 100 : 0;
}

void ScrollView::scrollToPercentVertical(double percent, double seconds) {
  const double low = lowest().y;
  scrollTo({inner_->getPositionX(), low - low * (std::isfinite(percent) ? percent : 0) / 100}, seconds);
}

void ScrollView::scrollToPercentHorizontal(double percent, double seconds) {
  scrollTo({lowest().x * (std::isfinite(percent) ? percent : 0) / 100, inner_->getPositionY()}, seconds);
}

void ScrollView::scrollToTop(double seconds) {
  if (getScrolledPercentVertical() > 0) TouchDispatch::noteChange(*inner_);
  scrollToPercentVertical(0, seconds);
}

void ScrollView::scrollTo(Point position, double seconds, double (*curve)(double)) {
  position = clamped(position);
  const bool held = motion_ == Dragged && finger_ >= 0;  // a drag goes on from there
  // Outside a running scene, or under a finger, the view jumps there at once.
  if (seconds > 0 && isRunning() && !held && position != inner_->getPosition()) {
    goal_ = position;
    passed_ = 0;
    seconds_ = seconds;
    curve_ = curve;
    return setMotion(Timed);
  }
  if (!held) setMotion(Still);
  moveTo(position, false);
}

void ScrollView::tell(ScrollEvent event) {
  // Calls a copy, so the callback may replace itself while it runs.
  if (const auto callback = onScroll_) callback(*this, event);
}

void ScrollView::moveTo(Point position, bool scrolls) {
  const Point old = inner_->getPosition(), low = lowest();
  if (position == old) return;
  // Keeps the view alive through the callbacks. Unlike shared_from_this, this gives null instead
  // of throwing when no shared pointer owns the view yet, as during construction.
  const Ptr self = weak_from_this().lock();
  inner_->setPosition(position);
  tell(ScrollEvent::Moved);
  // Moves by layout or by an immediate scrollTo report only Moved.
  if (!scrolls) return;
  tell(ScrollEvent::Scrolling);
  // An edge is told only on a move towards it, so coming back from beyond it stays silent.
  if (position.y < old.y && position.y <= low.y) tell(ScrollEvent::Top);
  if (position.y > old.y && position.y >= 0) tell(ScrollEvent::Bottom);
  if (position.x > old.x && position.x >= 0) tell(ScrollEvent::Left);
  if (position.x < old.x && position.x <= low.x) tell(ScrollEvent::Right);
}

// Motion

void ScrollView::setMotion(Motion motion) {
  motion_ = motion;
  steps_.clear();
  way_ = {};
  returning_ = false;
}

void ScrollView::entered() { Stage::animate(*this); }

void ScrollView::animate(double seconds) {
  if (motion_ == Still) return;
  if (motion_ == Gliding) return glide(seconds);
  if (motion_ == Timed) {
    const auto part = [&] {
      const double time = passed_ / seconds_;
      return time + 1e-9 >= 1 ? 1 : curve_ ? curve_(time) : time;
    };
    const double before = part();
    passed_ += seconds;
    const double now = part();
    const Point at = inner_->getPosition();
    // Stops before the callbacks run, as they may start another scroll that has to last.
    if (now >= 1) setMotion(Still);
    // Covers a share of what is left, not of the original way, so it still arrives if a layout
    // moved the inside meanwhile. From 0.5 to 0.75 that is 0.25 / 0.5, half of the rest.
    return moveTo(now >= 1 ? clamped(goal_) : at + (goal_ - at) * ((now - before) / (1 - before)), true);
  }
  // Each frame of a drag becomes one step, even without movement, so a finger that rests before
  // lifting brings the speed down.
  steps_.push_back({seconds, std::exchange(way_, {})});
  double sum = 0;
  // Keeps just enough of the newest steps to span 0.1 seconds: with frames of 0.04 seconds, three
  // remain.
  for (std::size_t i = steps_.size(); i > 0; --i)
    if ((sum += steps_[i - 1].seconds) >= 0.1)
      return void(steps_.erase(steps_.begin(), steps_.begin() + long(i) - 1));
}

void ScrollView::glide(double seconds) {
  const Point low = lowest();
  Point at = inner_->getPosition();
  bool rests = true;
  std::optional<ScrollEvent> back;
  for (const bool vertical : {false, true}) {
    double& place = axis(at, vertical);
    double& speed = axis(speed_, vertical);
    const Travel next = travel({place, speed}, std::min(axis(low, vertical), 0.0), seconds, bounce_);
    const bool over = next.at > 0 || next.at < axis(low, vertical);
    // Beyond an edge, position and speed with opposite signs mean that the inside has turned back.
    // returning_ lets this be told once per glide.
    if (over && !returning_ && next.at * next.speed <= 0)
      back = vertical ? (next.at > 0 ? ScrollEvent::BounceBottom : ScrollEvent::BounceTop)
                      : (next.at > 0 ? ScrollEvent::BounceLeft : ScrollEvent::BounceRight);
    place = next.at;
    speed = next.speed;
    // At rest means slow on both axes and no more than half a pixel past an edge.
    if (std::abs(speed) > 10 || (over && std::abs(place - std::clamp(place, axis(low, vertical), 0.0)) > 0.5))
      rests = false;
  }
  if (rests) setMotion(Still);
  if (back) {
    returning_ = true;
    tell(*back);
  }
  moveTo(rests ? clamped(at) : at, true);
}

// Fingers

bool ScrollView::canScroll(bool vertical, bool withinEdges) const {
  if (direction_ != Both && direction_ != (vertical ? Vertical : Horizontal)) return false;
  // What shows whole on one of two axes stays put there.
  return withinEdges ? axis(lowest(), vertical) < 0 : bounce_ && direction_ != Both;
}

void ScrollView::touched(TouchPhase phase, Touch& touch) {
  if (phase == TouchPhase::Began && finger_ < 0) {
    // One finger at a time: until it lifts, others are ignored.
    finger_ = touch.finger;
    last_ = touch.point;
    // Caught in motion: this finger holds it, and clicks nothing.
    if (motion_ == Still || !touch.scroller.expired()) return;
    touch.scroller = weak_from_this();
    setMotion(Dragged);
  } else if (touch.finger != finger_) {
    return;
  } else if (phase == TouchPhase::Moved) {
    takes(touch);
  } else {
    // Cleared before released(), since scrollTo takes a drag with a finger as held and would jump
    // instead of turning a page smoothly.
    finger_ = -1;
    if (motion_ != Dragged) return;
    // The unfinished frame adds its way but no time. Steps of 60 pixels in 0.12 seconds give a
    // speed of 500; if no frame has passed, the speed is 0.
    Step sum{0, way_};
    for (const Step& step : steps_) sum = {sum.seconds + step.seconds, sum.way + step.way};
    released(sum.seconds > 0 ? sum.way * (1 / sum.seconds) : Point{});
  }
}

void ScrollView::released(Point speed) {
  setMotion(Gliding);
  speed_ = speed;
}

bool ScrollView::takes(Touch& touch) {
  if (touch.finger != finger_) return false;
  const Ptr self = shared_from_this();
  // Chosen once per touch, and again only if the chosen view is gone.
  if (touch.scroller.expired()) choose(touch);
  if (touch.scroller.lock() == self) follow(touch);
  return !touch.scroller.expired();
}

/// Lets the finger drag the innermost of this view and those around it that can scroll its way.
void ScrollView::choose(Touch& touch) {
  const Point way = touch.point - touch.start;
  const bool upright = std::abs(way.y) > std::abs(way.x);
  // The longer axis is tried first, then the other if it too has passed the slop. On each axis,
  // views with hidden content come before those that would merely bounce, so a list that fits
  // leaves the drag to a scrollable view around it.
  for (const bool vertical : {upright, !upright}) {
    const double length = axis(way, vertical);
    if (std::abs(length) < slop) continue;
    for (const bool withinEdges : {true, false})
      for (ScrollView* view = this; view; view = view->enclosingView()) {
        // A view around this one qualifies only if it has seen the same finger go down.
        if (view->finger_ != touch.finger || !view->canScroll(vertical, withinEdges)) continue;
        touch.scroller = view->weak_from_this();
        view->setMotion(Dragged);
        view->last_ = touch.point;
        // Starts the drag where the slop ended, so the content does not jump: from 100 to 130 the
        // first step is 20, not 30.
        axis(view->last_, vertical) = axis(touch.start, vertical) + std::copysign(slop, length);
        return;
      }
  }
}

void ScrollView::follow(const Touch& touch) {
  // Both points are converted before subtracting, so the way is in the view's own units even when
  // it is scaled.
  const Point way = convertToNodeSpace(touch.point) - convertToNodeSpace(std::exchange(last_, touch.point));
  const Point low = lowest();
  const Size view = getContentSize();
  Point at = inner_->getPosition();
  for (const bool vertical : {false, true})
    if (canScroll(vertical, true) || canScroll(vertical, false)) {
      // Records the finger's own way, not the damped one, for the speed at release.
      axis(way_, vertical) += axis(way, vertical);
      axis(at, vertical) =
          dragged(axis(at, vertical), axis(way, vertical), std::min(axis(low, vertical), 0.0),
                  vertical ? view.height : view.width, bounce_);
    }
  moveTo(at, true);
}

bool ScrollView::wheeled(Point steps) {
  const bool vertical = canScroll(true, true);
  if (!vertical && !canScroll(false, true)) return false;
  Point at = inner_->getPosition();
  // Wheel up shows what lies above, or to the left.
  axis(at, vertical) += vertical ? -steps.y * wheelStep : steps.y * wheelStep;
  at = clamped(at);
  // At the edge the wheel is reported as unused.
  if (at == inner_->getPosition()) return false;
  // A drag goes on from the new place, as its finger is still down.
  if (motion_ != Dragged) setMotion(Still);
  moveTo(at, true);
  return true;
}

void ScrollView::exited() {
  Panel::exited();
  finger_ = -1;
  // A timed scroll is finished at once and a glide ends within the edges, because no frames follow
  // to complete them. The position is set directly, so no event is told.
  const Point end = motion_ == Timed ? goal_ : inner_->getPosition();
  setMotion(Still);
  inner_->setPosition(clamped(end));
}

}  // namespace pv

// A view that scrolls a larger area.
#pragma once

#include <any>

#include "engine/widgets/Container.h"
#include "engine/widgets/Panel.h"

namespace pv {

/// The events of `onScroll`. Callers may rely on their numeric values.
enum class ScrollEvent {
  // This edge of the content was reached, or dragged past.
  Top,
  Bottom,
  Left,
  Right,
  Scrolling,
  // The view bounces back at this edge.
  BounceTop,
  BounceBottom,
  BounceLeft,
  BounceRight,
  // The inner container moved, by a drag or by code.
  Moved
};

/// Children go into the inner container, which is never smaller than the view. Its position is the scroll
/// offset: y runs from view height - inner height (top) to 0, x from 0 (left) to view width - inner width. A
/// drag that starts on a child widget scrolls too, after 10 pixels in a direction that the view can scroll.
class ScrollView : public Container<Panel> {
 public:
  enum Direction { None, Vertical, Horizontal, Both };

  ScrollView();

  /// What the rows stand for, kept by whoever fills the view.
  std::any rowItems;

  void setDirection(Direction direction) { direction_ = direction; }
  Direction getDirection() const { return direction_; }
  /// Whether it can be dragged past its edges and springs back.
  void setBounceEnabled(bool on) { bounce_ = on; }
  bool isBounceEnabled() const { return bounce_; }
  /// Stacks the child widgets from the top in z order, each aligned by its layout parameter.
  void setStacked(bool on);

  Size getInnerContainerSize() const { return inner_->getContentSize(); }
  /// Keeps the top-left of the visible content in place, as far as the new size allows.
  void setInnerContainerSize(Size size);
  Point getInnerContainerPosition() const { return inner_->getPosition(); }
  void setInnerContainerPosition(Point position);

  // 0 is the top or the left edge, 100 the other end. NaN counts as 0.
  double getScrolledPercentVertical() const;
  double getScrolledPercentHorizontal() const;
  void jumpToPercentVertical(double percent) { scrollToPercentVertical(percent, 0); }
  void jumpToPercentHorizontal(double percent) { scrollToPercentHorizontal(percent, 0); }
  void jumpToTop() { scrollToTop(0); }
  void jumpToBottom() { jumpToPercentVertical(100); }
  void scrollToPercentVertical(double percent, double seconds);
  void scrollToPercentHorizontal(double percent, double seconds);
  void scrollToTop(double seconds);
  void scrollToBottom(double seconds) { scrollToPercentVertical(100, seconds); }

  void onScroll(std::function<void(ScrollView&, ScrollEvent)> callback) { onScroll_ = std::move(callback); }
  bool isPressed() const { return finger_ >= 0; }
  /// True from the start of a drag until the view stops, including the release that ends the drag.
  bool isScrolling() const { return motion_ != Still; }

  /// Tracks a touch on the view or on a child. Returns whether a view captured it for scrolling.
  bool takes(Touch& touch);

 protected:
  void layOut() override;
  /// Called when a child was added, removed or resized.
  virtual void insideChanged();
  ScrollView* asView() override { return this; }
  bool wheeled(Point steps) override;
  void touched(TouchPhase phase, Touch& touch) override;
  void sizeChanged() override;
  void entered() override;
  void exited() override;
  void animate(double seconds) override;
  /// Called when a drag ends, with its speed in pixels a second.
  virtual void released(Point speed);
  /// Moves the inner container to `position`; `curve` is the easing function.
  void scrollTo(Point position, double seconds, double (*curve)(double) = nullptr);
  Point clamped(Point position) const;

 private:
  friend class ScrollInside;
  enum Motion { Still, Dragged, Gliding, Timed };
  struct Step {
    double seconds;
    Point way;
  };

  Point lowest() const;  // the inner position when scrolled to the far ends
  bool canScroll(bool vertical, bool withinEdges) const;
  void choose(Touch& touch);
  void follow(const Touch& touch);
  void setMotion(Motion motion);
  void glide(double seconds);
  void moveTo(Point position, bool scrolls);
  void tell(ScrollEvent event);

  std::function<void(ScrollView&, ScrollEvent)> onScroll_;
  Direction direction_ = Vertical;
  bool bounce_ = true, stacked_ = false;
  Size size_;  // of the view, before it changes
  Motion motion_ = Still;
  int finger_ = -1;
  Point last_;               // last touch position, on the screen
  Point way_;                // distance dragged since the last frame
  std::vector<Step> steps_;  // the last tenth of a second of a drag
  Point speed_;
  bool returning_ = false;  // bouncing back; the event has been sent
  Point goal_;
  double passed_ = 0, seconds_ = 0;
  double (*curve_)(double) = nullptr;
};

}  // namespace pv

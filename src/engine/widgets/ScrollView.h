// A window onto a larger area that the finger moves.
#pragma once

#include "engine/widgets/Container.h"
#include "engine/widgets/Panel.h"

namespace pv {

/// What a listener hears; it may know them by their numbers.
enum class ScrollEvent {
  // This edge of the inside was reached, or dragged further in.
  Top,
  Bottom,
  Left,
  Right,
  Scrolling,
  // It springs back at this edge.
  BounceTop,
  BounceBottom,
  BounceLeft,
  BounceRight,
  // The inside has moved, by whomever.
  Moved
};

/// Children go into the inner container, which is never smaller than the view. Its position is the place
/// scrolled to: y runs from view height - inner height (the top shows) to 0, x from 0 (the left edge shows)
/// to view width - inner width. A finger on a widget in the view scrolls too, once it has moved 10 pixels
/// along a way that the view can go.
class ScrollView : public Container<Panel> {
 public:
  enum Direction { None, Vertical, Horizontal, Both };

  ScrollView();

  void setDirection(Direction direction) { direction_ = direction; }
  Direction getDirection() const { return direction_; }
  /// Whether it can be dragged past its edges and springs back.
  void setBounceEnabled(bool on) { bounce_ = on; }
  bool isBounceEnabled() const { return bounce_; }
  /// Stacks the widgets in it from the top down, by z, and each to the side that its layout parameter says.
  void setStacked(bool on);

  Size getInnerContainerSize() const { return inner_->getContentSize(); }
  /// What shows at the top left stays there, as far as the new size allows.
  void setInnerContainerSize(Size size);
  Point getInnerContainerPosition() const { return inner_->getPosition(); }
  void setInnerContainerPosition(Point position);

  // 0 is the top or the left edge, 100 the other end. What is no number counts as 0.
  double getScrolledPercentVertical() const;
  double getScrolledPercentHorizontal() const;
  void jumpToPercentVertical(double percent) { scrollToPercentVertical(percent, 0); }
  void jumpToPercentHorizontal(double percent) { scrollToPercentHorizontal(percent, 0); }
  void jumpToTop() { jumpToPercentVertical(0); }
  void jumpToBottom() { jumpToPercentVertical(100); }
  void scrollToPercentVertical(double percent, double seconds);
  void scrollToPercentHorizontal(double percent, double seconds);
  void scrollToTop(double seconds) { scrollToPercentVertical(0, seconds); }
  void scrollToBottom(double seconds) { scrollToPercentVertical(100, seconds); }

  void onScroll(std::function<void(ScrollView&, ScrollEvent)> callback) { onScroll_ = std::move(callback); }
  bool isPressed() const { return finger_ >= 0; }
  /// True from the first pixel until it rests; also during the release that ends a drag.
  bool isScrolling() const { return motion_ != Still; }

  /// Follows a touch on it or on a widget within; answers whether a view took it for scrolling.
  bool takes(Touch& touch);

 protected:
  void layOut() override;
  /// Something in it came, went or changed its size.
  virtual void insideChanged();
  ScrollView* asView() override { return this; }
  bool wheeled(Point steps) override;
  void touched(TouchPhase phase, Touch& touch) override;
  void sizeChanged() override;
  void entered() override;
  void exited() override;
  void animate(double seconds) override;
  /// The finger lets go after scrolling, with this speed in pixels a second.
  virtual void released(Point speed);
  /// Moves the inner container there; a curve leads the way.
  void scrollTo(Point position, double seconds, double (*curve)(double) = nullptr);
  Point clamped(Point position) const;

 private:
  friend class ScrollInside;
  enum Motion { Still, Dragged, Gliding, Timed };
  struct Step {
    double seconds;
    Point way;
  };

  Point lowest() const;  // place of the inside that shows its far ends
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
  Point last_;               // of the finger, on the screen
  Point way_;                // dragged since the last frame
  std::vector<Step> steps_;  // the last tenth of a second of a drag
  Point speed_;
  bool returning_ = false;  // it springs back, and has said so
  Point goal_;
  double passed_ = 0, seconds_ = 0;
  double (*curve_)(double) = nullptr;
};

}  // namespace pv

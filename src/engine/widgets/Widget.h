// A node that handles touches.
#pragma once

#include <optional>

#include "engine/scene/Node.h"
#include "engine/scene/Touch.h"

namespace pv {

class ScrollView;

enum class TouchPhase { Began, Moved, Ended, Cancelled };

/// Where a box puts a widget: along the other axis by `gravity`, with room left on the four sides.
enum class Gravity { None, Left, Top, Right, Bottom, CenterVertical, CenterHorizontal };
struct LayoutParameter {
  Gravity gravity = Gravity::None;
  double left = 0, top = 0, right = 0, bottom = 0;
  bool operator==(const LayoutParameter&) const = default;
};

/// The base of all controls. A touch begins on the widget and may move anywhere. It is `Ended` if released on
/// the widget, and `Cancelled` if released elsewhere or captured by a scroll view, so a drag never clicks.
class Widget : public Node {
 public:
  Widget() {
    setAnchorPoint({0.5, 0.5});
    setCascadeOpacityEnabled(true);
  }

  /// Off by default; some subclasses turn it on.
  void setTouchEnabled(bool on);
  /// Stops touches from reaching the nodes beneath. On by default.
  void setSwallowTouches(bool on);
  /// Forwards touches to the enclosing scroll, list or page view, so that it can be dragged from this widget.
  /// On by default.
  void setPropagateTouchEvents(bool on) { propagate_ = on; }
  bool isPropagateTouchEvents() const { return propagate_; }
  /// A disabled widget ignores touches.
  virtual void setEnabled(bool on);
  bool isEnabled() const { return enabled_; }

  void onTouch(std::function<void(Widget&, TouchPhase)> callback) { onTouch_ = std::move(callback); }
  void onClick(std::function<void(Widget&)> callback) { onClick_ = std::move(callback); }

  /// Whether a touch has any effect here besides being swallowed.
  virtual bool reacts() const { return onTouch_ || onClick_; }

  /// True while the widget is pressed. Clearing it cancels the click, unless the finger leaves and comes
  /// back.
  bool isHighlighted() const { return highlighted_; }
  void setHighlighted(bool on);
  /// Positions of the last touch, in screen coordinates.
  Point getTouchBeganPosition() const { return began_; }
  Point getTouchMovePosition() const { return moved_; }
  Point getTouchEndPosition() const { return ended_; }
  /// Whether the finger was lifted at the end. It wasn't if a view captured the touch or the window lost the
  /// focus.
  bool isReleased() const { return released_; }

  void setLayoutParameter(std::optional<LayoutParameter> parameter);
  const std::optional<LayoutParameter>& getLayoutParameter() const { return layout_; }
  /// Lays out the children immediately, or at the end of this frame.
  void forceDoLayout();
  void layOutLater();

 protected:
  virtual void layOut() {}
  /// Hook for updating the pressed look.
  virtual void highlightChanged() {}
  /// Hook for a subclass's touch handling; runs before the callbacks.
  virtual void touched(TouchPhase, Touch&) {}
  /// Hook for the mouse wheel. Returns whether the widget scrolled.
  virtual bool wheeled(Point) { return false; }
  virtual ScrollView* asView() { return nullptr; }
  /// The scroll view that touches are forwarded to; null if there is none or propagation is off.
  ScrollView* enclosingView() const;
  void exited() override;

 private:
  friend class ScrollView;
  void listen();
  void go(TouchPhase phase, Touch& touch);
  bool isTaken(Touch& touch);

  std::shared_ptr<TouchListener> listener_;
  std::function<void(Widget&, TouchPhase)> onTouch_;
  std::function<void(Widget&)> onClick_;
  std::optional<LayoutParameter> layout_;
  std::weak_ptr<Node> joined_;  // the view that this touch was forwarded to
  Point began_, moved_, ended_;
  bool enabled_ = true, touchEnabled_ = false, swallow_ = true, propagate_ = true;
  bool highlighted_ = false, layoutAsked_ = false;
  bool inside_ = false, taken_ = false;  // the finger is on it; a view captured the touch
  bool released_ = false;
};

}  // namespace pv

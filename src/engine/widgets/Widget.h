// A node that feels fingers.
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

/// The base of all controls. A touch begins on the widget, moves anywhere, and ends: `Ended` when it is let
/// go on the widget, `Cancelled` when it is let go elsewhere, or when a view took it for scrolling: a drag
/// never clicks.
class Widget : public Node {
 public:
  Widget() {
    setAnchorPoint({0.5, 0.5});
    setCascadeOpacityEnabled(true);
  }

  /// Off unless the class says otherwise.
  void setTouchEnabled(bool on);
  bool isTouchEnabled() const { return touchEnabled_; }
  /// Keeps touches from what lies beneath; on unless changed.
  void setSwallowTouches(bool on);
  bool isSwallowTouches() const { return swallow_; }
  /// Hands every phase on to the scroll, list or page view around the widget, so that it can be dragged by
  /// it; on unless changed.
  void setPropagateTouchEvents(bool on) { propagate_ = on; }
  bool isPropagateTouchEvents() const { return propagate_; }
  /// A disabled widget takes no touches.
  virtual void setEnabled(bool on);
  bool isEnabled() const { return enabled_; }

  void onTouch(std::function<void(Widget&, TouchPhase)> callback) { onTouch_ = std::move(callback); }
  void onClick(std::function<void(Widget&)> callback) { onClick_ = std::move(callback); }

  /// Whether a touch does more here than to end.
  virtual bool reacts() const { return onTouch_ || onClick_; }

  /// True while the finger lies on the widget. Once cleared, the touch no longer clicks, unless the finger
  /// leaves the widget and comes back.
  bool isHighlighted() const { return highlighted_; }
  void setHighlighted(bool on);
  /// Points of the last touch, on the screen.
  Point getTouchBeganPosition() const { return began_; }
  Point getTouchMovePosition() const { return moved_; }
  Point getTouchEndPosition() const { return ended_; }

  void setLayoutParameter(std::optional<LayoutParameter> parameter);
  const std::optional<LayoutParameter>& getLayoutParameter() const { return layout_; }
  /// Arranges the children, for widgets that do so: at once, or at the end of this frame.
  void forceDoLayout();
  void layOutLater();

 protected:
  virtual void layOut() {}
  /// For looks that follow the finger.
  virtual void highlightChanged() {}
  /// The class's own part in a touch, before the callbacks.
  virtual void touched(TouchPhase, Touch&) {}
  /// The wheel turned over it; answers whether it could scroll.
  virtual bool wheeled(Point) { return false; }
  virtual ScrollView* asView() { return nullptr; }
  /// The view that this widget can be dragged by; null when it hands no touches on.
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
  std::weak_ptr<Node> joined_;  // what this touch was handed on to
  Point began_, moved_, ended_;
  bool enabled_ = true, touchEnabled_ = false, swallow_ = true, propagate_ = true;
  bool highlighted_ = false, layoutAsked_ = false;
  bool inside_ = false, taken_ = false;  // the finger lies on it; a view took the touch
};

}  // namespace pv

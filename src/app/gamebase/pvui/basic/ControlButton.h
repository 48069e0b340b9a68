// A touch area that shows one of several nodes, its faces. The base of most other buttons.
#pragma once

#include <map>

#include "app/gamebase/pvui/Marks.h"
#include "app/gamebase/pvui/Style.h"
#include "engine/widgets/Container.h"
#include "engine/widgets/Widget.h"

namespace PVUI {

class ControlButton;

// Touch events, more detailed than the four touch phases.
inline constexpr std::string_view TOUCH_DOWN = "touch_down", DRAG_INSIDE = "drag_inside",
                                  DRAG_OUTSIDE = "drag_outside", DRAG_ENTER = "drag_enter",
                                  DRAG_EXIT = "drag_exit", TOUCH_UP_INSIDE = "touch_up_inside",
                                  TOUCH_UP_OUTSIDE = "touch_up_outside", TOUCH_CANCEL = "touch_cancel";
struct ControlTouch {
  std::string_view name;
  ControlButton& target;
  pv::Point position;  // on the screen
};

struct ControlButtonParams {
  double x = 0, y = 0;
  std::optional<double> width = {}, height = {};  // default: the face's size
  pv::Point anchorPoint = POINT_LEFT_BOTTOM;
  bool isTouchAction = true;  // grows while pressed
  double zoomScale = 0.1, zoomTime = 0.05;
  std::function<pv::Node::Ptr(const Key& face)> createFace = {};  // default: a plain picture
  Key curFace = "init";
  pv::Node::Ptr curFaceNode = {};
  Callback<ControlButton&, pv::TouchPhase> onTouch = {};
  Callback<ControlButton&> onClick = {}, onLongClick = {};  // a long click (0.3 s) suppresses the click
  Callback<const ControlTouch&> onControlTouch = {};
  bool isPlaySound = false;
};

/// Added children are siblings of the faces and zoom with them.
class ControlButton : public pv::Container<pv::Widget> {
 public:
  explicit ControlButton(ControlButtonParams params)
      : Container(pv::make<pv::Widget>()), params_(std::move(params)) {}
  void build() override;

  /// Shows the face `key`, created on first use; a given `node` replaces it. Does nothing if there is no such
  /// face.
  virtual void setFace(const Key& key, const pv::Node::Ptr& node = {});
  /// Falls back to the current face if there is none with this key.
  pv::Node::Ptr getFace(const std::optional<Key>& key = {}) const;
  const Key& getCurFaceKey() const { return curFace_; }
  /// Null if the node was removed.
  pv::Node::Ptr getCurFaceNode() const { return attached(face_); }

  /// Call it after a face has changed its size.
  virtual void updateContentSize();
  /// Sets a fixed size that no longer follows the face.
  void setContentSize(pv::Size size) override;
  void setZoomScale(double part) { params_.zoomScale = part; }
  double getZoomScale() const { return params_.zoomScale; }
  void setCascadeColorEnabled(bool on);
  /// Shows or hides sparks around the button.
  void showButtonEffect(bool isHide = false) { effect_.show(*this, !isHide); }

 protected:
  virtual pv::Node::Ptr createFace(const Key& key);
  /// A subclass's hook for each touch phase; runs before the callbacks. A button that leaves the stage while
  /// pressed gets a final `Cancelled`.
  virtual void respond(pv::TouchPhase) {}
  /// Whether the current touch has already fired its long click.
  bool wasLongClick() const { return wasLongClick_; }
  void exited() override;

 private:
  /// Null for a face that was removed, even if somebody still holds it.
  pv::Node::Ptr attached(const std::weak_ptr<pv::Node>& face) const;
  void touch(pv::TouchPhase phase);
  std::string_view drag();
  void zoom(bool grown);
  void longClick();
  void stopWaiting();

  ControlButtonParams params_;
  std::map<Key, std::weak_ptr<pv::Node>> faces_;
  std::weak_ptr<pv::Node> face_;
  Key curFace_;
  bool held_ = false, inside_ = false, zoomed_ = false;
  pv::Timer longClickTimer_;
  bool wasLongClick_ = false;
  std::optional<bool> propagated_;  // saved while a long click holds the touch
  ButtonEffect effect_;
};
std::shared_ptr<ControlButton> newControlButton(const ControlButtonParams& params = {});

struct CtrlButtonParams {
  double x = 0, y = 0;
  pv::Point anchorPoint = POINT_CENTER;
  std::string src = {};
  Callback<ControlButton&> onClick = {};
};
/// A button that is just a picture.
std::shared_ptr<ControlButton> newCtrlButton(const CtrlButtonParams& params);

}  // namespace PVUI

// A touch area with faces: any nodes, of which it shows one. The base of most other buttons.
#pragma once

#include <map>

#include "app/gamebase/pvui/Marks.h"
#include "app/gamebase/pvui/Style.h"
#include "engine/widgets/Container.h"
#include "engine/widgets/Widget.h"

namespace PVUI {

class ControlButton;

// Where the finger is, more exactly than by the four phases of a touch.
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
  std::optional<double> width = {}, height = {};  // those of the face
  pv::Point anchorPoint = POINT_LEFT_BOTTOM;
  bool isTouchAction = true;  // grows under the finger
  double zoomScale = 0.1, zoomTime = 0.05;
  std::function<pv::Node::Ptr(const Key& face)> createFace = {};  // a plain picture without it
  Key curFace = "init";
  pv::Node::Ptr curFaceNode = {};
  Callback<ControlButton&, pv::TouchPhase> onTouch = {};
  Callback<ControlButton&> onClick = {}, onLongClick = {};  // a long click, after 0.3 s, is no click
  Callback<const ControlTouch&> onControlTouch = {};
  bool isPlaySound = false;
};

/// Children that are added stand beside the faces and grow with them.
class ControlButton : public pv::Container<pv::Widget> {
 public:
  explicit ControlButton(ControlButtonParams params)
      : Container(pv::make<pv::Widget>()), params_(std::move(params)) {}
  void build() override;

  /// Shows the face of this name; it is made when it is first needed, unless `node` is to be it from now on.
  /// Without a face nothing changes.
  virtual void setFace(const Key& key, const pv::Node::Ptr& node = {});
  /// The one that shows, if there is none of this name.
  pv::Node::Ptr getFace(const std::optional<Key>& key = {}) const;
  const Key& getCurFaceKey() const { return curFace_; }
  /// Null when somebody has removed it.
  pv::Node::Ptr getCurFaceNode() const { return attached(face_); }

  /// For a face that has changed its size.
  virtual void updateContentSize();
  /// From now on it keeps this size, whatever it shows.
  void setContentSize(pv::Size size) override;
  void setZoomScale(double part) { params_.zoomScale = part; }
  double getZoomScale() const { return params_.zoomScale; }
  void setCascadeColorEnabled(bool on);
  /// Sparks around the button.
  void showButtonEffect(bool isHide = false) { effect_.show(*this, !isHide); }

 protected:
  virtual pv::Node::Ptr createFace(const Key& key);
  /// What a kind of button does at each phase, before the callbacks. A button that leaves the stage under the
  /// finger gets a last `Cancelled`.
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
  std::optional<bool> propagated_;  // before a long click took the touch
  ButtonEffect effect_;
};
std::shared_ptr<ControlButton> newControlButton(const ControlButtonParams& params = {});

struct CtrlButtonParams {
  double x = 0, y = 0;
  pv::Point anchorPoint = POINT_CENTER;
  std::string src = {};
  Callback<ControlButton&> onClick = {};
};
/// A picture as a button.
std::shared_ptr<ControlButton> newCtrlButton(const CtrlButtonParams& params);

}  // namespace PVUI

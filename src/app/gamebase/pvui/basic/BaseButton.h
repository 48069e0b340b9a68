// Buttons whose picture and caption follow their state.
#pragma once

#include "app/gamebase/pvui/basic/ControlButton.h"

namespace pv {
class Label;
}

namespace PVUI {

/// The look of one state.
struct FaceStyle {
  TextStyle label = {};
  std::string artFont = {};                             // for a caption in an art font
  std::optional<double> artWidth = {}, artHeight = {};  // size of that caption's box
  SkinStyle skin = {};

  FaceStyle over(const FaceStyle& defaults) const;
  bool hasCaption() const { return label != TextStyle{} || !artFont.empty(); }
};
struct BaseButtonStyle {
  FaceStyle normal = {}, pressed = {}, disabled = {}, selected = {};
  double x = 0, y = 0;  // offset of the caption from the centre
};

/// The keys of the four faces.
namespace BASEBUTTON_DEFAULT {
inline constexpr int normalKey = 1, pressedKey = 2, disabledKey = 3, selectedKey = 4;
inline constexpr double paddingX = 15, paddingY = 5;
}  // namespace BASEBUTTON_DEFAULT

struct BaseButtonParams {
  double x = 0, y = 0;
  std::optional<double> width = {}, height = {};  // default: fits the caption
  pv::Point anchorPoint = POINT_LEFT_BOTTOM;
  Text text = "";
  /// A state without its own caption style uses the normal one. A state without a picture keeps the current
  /// picture.
  BaseButtonStyle style = {};
  pv::Node::Ptr normalNode = {}, pressedNode = {}, disabledNode = {},
                selectedNode = {};  // instead of pictures
  pv::Node::Ptr sharedNode = {};    // in all states
  bool useCurrentFace = false;      // sized by the current picture, else the normal one
  double paddingX = BASEBUTTON_DEFAULT::paddingX, paddingY = BASEBUTTON_DEFAULT::paddingY;
  bool isTouchAction = true;
  double zoomScale = 0.1, zoomTime = 0.05;
  Callback<ControlButton&, pv::TouchPhase> onTouch = {};
  Callback<ControlButton&> onClick = {}, onLongClick = {};
  Callback<const ControlTouch&> onControlTouch = {};
  bool isPlaySound = false;
};

/// The base of buttons with states. It does not change its state on a touch; subclasses do.
class BaseButton : public ControlButton {
 public:
  explicit BaseButton(BaseButtonParams params);
  void build() override;

  void setFace(const Key& key, const pv::Node::Ptr& node = {}) override;
  // Set the node of a state. Without a node they switch to that state.
  void setNormalNode(const pv::Node::Ptr& node = {}) { setFace(BASEBUTTON_DEFAULT::normalKey, node); }
  void setPressedNode(const pv::Node::Ptr& node = {}) { setFace(BASEBUTTON_DEFAULT::pressedKey, node); }
  void setDisabledNode(const pv::Node::Ptr& node = {}) { setFace(BASEBUTTON_DEFAULT::disabledKey, node); }
  void setSelectedNode(const pv::Node::Ptr& node = {}) { setFace(BASEBUTTON_DEFAULT::selectedKey, node); }
  pv::Node::Ptr getPressedNode() const { return getFace(BASEBUTTON_DEFAULT::pressedKey); }
  bool isNormal() const { return getCurFaceKey() == Key(BASEBUTTON_DEFAULT::normalKey); }
  bool isPressed() const { return getCurFaceKey() == Key(BASEBUTTON_DEFAULT::pressedKey); }
  bool isDisabled() const { return getCurFaceKey() == Key(BASEBUTTON_DEFAULT::disabledKey); }
  virtual bool isSelected() const { return getCurFaceKey() == Key(BASEBUTTON_DEFAULT::selectedKey); }

  /// Applies a state's text style without changing the picture.
  void updateTextStyle(const Key& key);
  void setTitleText(const Text& text);
  std::string getTitleText() const { return caption(); }
  const std::shared_ptr<pv::Label>& getTitleRenderer() const { return caption_; }
  std::string caption() const override;
  /// Shows the normal or the disabled state; a state without a face keeps the current one.
  void setEnabled(bool value) override;
  void updateContentSize() override;
  void setContentSize(pv::Size size) override;

 protected:
  pv::Node::Ptr createFace(const Key& key) override;
  /// Returns to the state that it has when not pressed.
  void rest();
  virtual int restingKey() const { return BASEBUTTON_DEFAULT::normalKey; }

 private:
  const FaceStyle* styleOf(const Key& key) const;

  BaseButtonParams params_;
  std::shared_ptr<pv::Label> caption_;
  TextStyle captionStyle_;
};
std::shared_ptr<BaseButton> newBaseButton(const BaseButtonParams& params = {});

/// Looks pressed while it is held.
class SimpleButton : public BaseButton {
 public:
  explicit SimpleButton(BaseButtonParams params);

 protected:
  void respond(pv::TouchPhase phase) override;

 private:
  Callback<ControlButton&> onClick_;
};
std::shared_ptr<SimpleButton> newSimpleButton(const BaseButtonParams& params = {});

struct ArtButtonParams {
  double x = 0, y = 0;
  std::optional<double> width = {}, height = {};
  pv::Point anchorPoint = POINT_LEFT_BOTTOM;
  Text text = "";
  BaseButtonStyle style = {};
  Callback<ControlButton&, pv::TouchPhase> onTouch = {};
  Callback<ControlButton&> onClick = {};
};
/// A simple button with an art font. It ignores `setFace`.
class ArtButton : public SimpleButton {
 public:
  using SimpleButton::SimpleButton;
  void setFace(const Key&, const pv::Node::Ptr& = {}) override {}
};
std::shared_ptr<ArtButton> newArtButton(const ArtButtonParams& params = {});

class SelectedButton;
struct SelectedChange {
  SelectedButton& target;
  bool value;
  bool isClick = false;  // changed by a tap
};
struct SelectedButtonParams {
  double x = 0, y = 0;
  std::optional<double> width = {}, height = {};
  pv::Point anchorPoint = POINT_LEFT_BOTTOM;
  Text text = "";
  BaseButtonStyle style = {};
  pv::Node::Ptr normalNode = {}, selectedNode = {}, disabledNode = {}, sharedNode = {};
  bool isPlaySound = false;
  Callback<const SelectedChange&> onChange = {};
};
/// A tap selects it; only `setSelected` deselects it.
class SelectedButton : public BaseButton {
 public:
  explicit SelectedButton(const SelectedButtonParams& params);

  /// Calls `onChange` if the value changes.
  void setSelected(bool value) { select(value, false); }
  bool isSelected() const override { return selected_; }

 protected:
  void respond(pv::TouchPhase phase) override;
  int restingKey() const override {
    return selected_ ? BASEBUTTON_DEFAULT::selectedKey : BASEBUTTON_DEFAULT::normalKey;
  }

 private:
  void select(bool value, bool isClick);

  Callback<const SelectedChange&> onChange_;
  bool selected_ = false;
};
std::shared_ptr<SelectedButton> newSelectedButton(const SelectedButtonParams& params = {});

}  // namespace PVUI

// The usual button: a caption on a picture.
#pragma once

#include "app/gamebase/pvui/Marks.h"
#include "app/gamebase/pvui/Style.h"
#include "engine/widgets/Button.h"

namespace PVUI {

class Button;

struct ButtonStyle {
  StateStyle normal = {}, selected = {}, disabled = {};  // selected: while pressed
  ButtonStyle over(const ButtonStyle& defaults) const;
};

struct ButtonParams {
  double x = 0, y = 0;
  double width = 0, height = 0;  // 0: the size of the normal picture
  pv::Point anchorPoint = POINT_CENTER;
  Text text = "";
  double zoomScale = 0.1;     // growth while pressed
  bool isTouchAction = true;  // false turns the zoom off
  bool enabled = true;
  bool isOrangeStyle = false;
  ButtonStyle style = {};                            // the normal state is the default for the others
  double paddingX = 10, paddingY = 10;               // around a caption that is too large for the button
  Callback<Button&, std::string_view> onClick = {};  // the second argument is "click"
  Callback<pv::TouchPhase, Button&> onTouch = {};
  std::optional<RedDotParams> redDotData = {};
  pv::Point redOffsetPos = {-16, -14};  // from the upper right corner
};

/// The blue style and all other defaults.
ButtonParams BUTTON_DEFAULT_PARAMS();
ButtonStyle OrangeStyle();

/// Grows when its caption needs more room, and never shrinks by itself.
class Button : public pv::Button {
 public:
  explicit Button(const ButtonParams& params) : params_(params) {}
  void build() override;

  /// A disabled button ignores touches.
  void setEnabled(bool value) override;
  /// Keeps the pressed look without a touch.
  void setSelected(bool value);
  std::string getText() const { return getTitleText(); }
  void setText(const Text& value);
  std::string getString() const { return getText(); }
  void setString(const Text& value) { setText(value); }

  /// "orange" switches to the orange style and "blue" back to the button's own, keeping the size. Other
  /// values are ignored.
  void setStyleType(std::string_view type = "blue");
  /// Switches the normal and pressed pictures between the blue and orange styles.
  void setSkinStyle(bool isOrangeStyle);
  /// Sets the pictures from the style's normal skin, and resizes the button to that picture.
  void updateSkinStyle(const ButtonStyle& style);
  void updateTextStyle(const TextStyle& style);
  /// Shows or hides sparks around the button.
  void showButtonEffect(bool isHide = false) { effect_.show(*this, !isHide); }
  // No-ops: buttons have no outline or glow, but screens may call these.
  void setEffectOutLine(double, pv::Color, double) {}
  void setEffectOutGlow(double, pv::Color, double) {}

 protected:
  void exited() override;

 private:
  void touch(pv::TouchPhase phase);
  const StateStyle& resting() const;  // the style when not pressed
  void showStyle(const StateStyle& state);
  void setSkins(const SkinStyle& skin);
  void showSkins();
  void resize(double width, double height);
  void fit();

  ButtonParams params_;
  TextStyle caption_;  // of the current state
  bool selected_ = false, pressed_ = false;
  bool orange_ = false;  // by `setStyleType`
  ButtonEffect effect_;
};
std::shared_ptr<Button> newButton(const ButtonParams& params = {});

}  // namespace PVUI

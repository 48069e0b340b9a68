// The usual button: a caption on a picture.
#pragma once

#include "app/gamebase/pvui/Marks.h"
#include "app/gamebase/pvui/Style.h"
#include "engine/widgets/Button.h"

namespace PVUI {

class Button;

struct ButtonStyle {
  StateStyle normal = {}, selected = {}, disabled = {};  // selected: while a finger holds it
  ButtonStyle over(const ButtonStyle& defaults) const;
};

struct ButtonParams {
  double x = 0, y = 0;
  double width = 0, height = 0;  // 0: that of the normal picture
  pv::Point anchorPoint = POINT_CENTER;
  Text text = "";
  double zoomScale = 0.1;     // how much it grows under the finger
  bool isTouchAction = true;  // whether it does
  bool enabled = true;
  bool isOrangeStyle = false;
  ButtonStyle style = {};               // what is given for the normal state holds for the others, too
  double paddingX = 10, paddingY = 10;  // around a caption that is too large for the button
  Callback<Button&, std::string_view> onClick = {};  // with the word "click"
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

  /// A disabled one takes no touches.
  void setEnabled(bool value) override;
  /// Keeps the look of a held button while the finger is elsewhere.
  void setSelected(bool value);
  std::string getText() const { return getTitleText(); }
  void setText(const Text& value);
  std::string getString() const { return getText(); }
  void setString(const Text& value) { setText(value); }

  /// "orange" shows it in the orange look and "blue" in its own again, at the same size. Other words change
  /// nothing.
  void setStyleType(std::string_view type = "blue");
  /// Other pictures for the normal and the held state.
  void setSkinStyle(bool isOrangeStyle);
  /// The same, with the normal picture of a style; the button takes the picture's size.
  void updateSkinStyle(const ButtonStyle& style);
  void updateTextStyle(const TextStyle& style);
  /// Sparks around the button.
  void showButtonEffect(bool isHide = false) { effect_.show(*this, !isHide); }
  // Buttons have no outline and no glow of their own; screens may ask for them all the same.
  void setEffectOutLine(double, pv::Color, double) {}
  void setEffectOutGlow(double, pv::Color, double) {}

 protected:
  void exited() override;

 private:
  void touch(pv::TouchPhase phase);
  const StateStyle& resting() const;  // without a finger
  void showStyle(const StateStyle& state);
  void setSkins(const SkinStyle& skin);
  void showSkins();
  void resize(double width, double height);
  void fit();

  ButtonParams params_;
  TextStyle caption_;  // of the state that shows
  bool selected_ = false, pressed_ = false;
  bool orange_ = false;  // by `setStyleType`
  ButtonEffect effect_;
};
std::shared_ptr<Button> newButton(const ButtonParams& params = {});

}  // namespace PVUI

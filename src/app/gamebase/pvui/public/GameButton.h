// The game's usual buttons, so that no screen has to know their pictures and sizes.
#pragma once

#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/basic/Widget.h"
#include "app/gamebase/pvui/basic/richText/RichText.h"

namespace UIPublic {

/// These always have `BUTTON_SIZE`. The OK and cancel buttons also set their captions.
std::shared_ptr<PVUI::Button> newDefaultButton(PVUI::ButtonParams params = {});
std::shared_ptr<PVUI::Button> newOkButton(PVUI::ButtonParams params = {});
std::shared_ptr<PVUI::Button> newCancelButton(PVUI::ButtonParams params = {});
/// By default red, 150 × 60, with a white caption.
std::shared_ptr<PVUI::Button> newRedButton(PVUI::ButtonParams params = {});

struct HelpButtonParams {
  double x = 0, y = 0;
  std::optional<double> width = {};  // of the tooltip
  pv::Point anchorPoint = PVUI::POINT_CENTER;
  std::string text = {};  // markup
  PVUI::RichTextStyle style = {};
  PVUI::Callback<PVUI::Button&> onClick = {};  // replaces the tooltip
};
/// A question mark that shows its text in a tooltip.
std::shared_ptr<PVUI::Button> newHelpButton(const HelpButtonParams& params);

struct RedHelpButtonParams {
  double x = 0, y = 0;
  std::string tipText = {};
  double tipWidth = 310;
};
std::shared_ptr<PVUI::Button> newRedHelpButton(const RedHelpButtonParams& params);

struct GetButtonParams {
  double x = 0, y = 0, width = 150, height = 50;
  pv::Point anchorPoint = PVUI::POINT_CENTER;
  PVUI::Text text = "";
  std::string src = {};  // the picture shown once claimed
  PVUI::Callback<PVUI::Button&> onClick = {};
};

/// A button that claims a reward, and is replaced by a "claimed" mark afterwards.
class GetButton : public PVUI::Widget {
 public:
  explicit GetButton(const GetButtonParams& params);
  void build() override;
  void setIsGet(bool value);

 private:
  Ptr button_, mark_;
};
std::shared_ptr<GetButton> newGetButton(const GetButtonParams& params);

struct ButtonCoolDown {
  bool isEnable = false;
  std::string src = {};  // gives the shade its shape
  double opacity = 0.5;
  double time = 60;
};

/// A tap starts a cool-down shade. The button still takes taps meanwhile, unless `onClick` disables it; the
/// end of the cool-down enables it again.
class CircleCoolDownButton : public PVUI::Button {
 public:
  CircleCoolDownButton(const PVUI::ButtonParams& params, ButtonCoolDown coolDown);
  /// Applies from the next tap on.
  void setCoolDownMaskEnable(bool value) { coolDown_.isEnable = value; }

 private:
  static PVUI::ButtonParams withCoolDown(PVUI::ButtonParams params);
  void coolDown();

  ButtonCoolDown coolDown_;
  Ptr mask_;
  pv::Owner coolDowns_;  // they run on while the button is off stage
};
std::shared_ptr<CircleCoolDownButton> newCircleCoolDownButton(const PVUI::ButtonParams& params,
                                                              const ButtonCoolDown& coolDown = {});

}  // namespace UIPublic

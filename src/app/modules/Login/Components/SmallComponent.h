// The small controls of the login's screens: buttons with painted captions, the window of the account views,
// and captioned inputs.
#pragma once

#include "app/gamebase/pvui/basic/Box.h"
#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/basic/ControlButton.h"
#include "app/gamebase/pvui/basic/Image.h"
#include "app/gamebase/pvui/basic/TextInput.h"
#include "app/gamebase/pvui/basic/Window.h"

namespace SmallComponent {

struct ButtonParams {
  double x = 0, y = 0;
  pv::Point anchorPoint = PVUI::POINT_CENTER;
  double scale = 1;  // of the frame; the caption keeps its size
  PVUI::Callback<PVUI::ControlButton&> onClick = {};
};
using ButtonPtr = std::shared_ptr<PVUI::ControlButton>;
/// Logs in, unless `onClick` says otherwise.
ButtonPtr newEnterGameBtn(ButtonParams params = {});
ButtonPtr newReturnBtn(const ButtonParams& params = {});
ButtonPtr newCreateRoleBtn(const ButtonParams& params = {});
ButtonPtr newYesBtn(const ButtonParams& params = {});
ButtonPtr newAcountSafeBtn(const ButtonParams& params = {});
ButtonPtr newRegisterAcountBtn(const ButtonParams& params = {});

struct AcountWindowParams {
  std::string titleSrc;
  double width = 628, height = 440;
  std::function<void()> onReturn = {}, onYes = {};
};
/// A window above the middle of the screen; its two buttons stand in the screen's lower corners.
std::shared_ptr<PVUI::Window> newAcountWindow(const AcountWindowParams& params);

class LoginInputBox;

struct LoginInputBoxParams {
  double x = 0, y = 0;
  pv::Point anchorPoint = PVUI::POINT_LEFT_BOTTOM;
  std::string text = {};
  PVUI::TextStyle textStyle = {};
  int textNum = 0;  // characters of a caption that is spread to the width of the others
  std::string placeHolder = {}, inputText = {};
  double width = 256;
  int maxLength = -1;     // characters; no limit by default
  bool password = false;  // what is typed stays hidden
  PVUI::Callback<LoginInputBox&> onFocusIn = {}, onFocusOut = {};
  bool useFlag = false;  // a mark after the input shows whether the text is valid
};

class LoginInputBox : public PVUI::Box {
 public:
  explicit LoginInputBox(const LoginInputBoxParams& params);
  void build() override;

  const std::string& getString() const { return input_->getString(); }
  void setString(const std::string& value) { input_->setString(value); }
  /// Shows a generated password in the clear, until the player edits it.
  void showPassword(const std::string& value);

  /// Shows a tick or a cross.
  void setFlag(bool value);
  std::optional<bool> getFlag() const { return value_; }
  void hideFlag() { flag_->setVisible(false); }
  void showFlag() { flag_->setVisible(true); }

 private:
  LoginInputBoxParams params_;
  std::shared_ptr<PVUI::TextInput> input_;
  std::shared_ptr<PVUI::Image> flag_;
  std::optional<bool> value_;
};
std::shared_ptr<LoginInputBox> newLoginInputBox(const LoginInputBoxParams& params);

struct AcountInputBoxParams {
  double x = 0, y = 0;
  pv::Point anchorPoint = PVUI::POINT_LEFT_BOTTOM;
  double margin = 10;
  bool isAccount = false;  // else a password, which stays hidden
  PVUI::Callback<PVUI::TextInput&> onFocusOut = {}, onChange = {};
};

class AcountInputBox : public PVUI::Box {
 public:
  explicit AcountInputBox(const AcountInputBoxParams& params);
  void build() override;

  const std::string& getText() const { return input_->getString(); }
  void setText(const std::string& value) { input_->setString(value); }

 private:
  AcountInputBoxParams params_;
  std::shared_ptr<PVUI::TextInput> input_;
};
std::shared_ptr<AcountInputBox> newAcountInputBox(const AcountInputBoxParams& params);

struct GetBtnParams {
  double x = 0, y = 0;
  pv::Point anchorPoint = PVUI::POINT_CENTER;
  std::function<void()> onClick = {};
};
/// Asks for a verification code.
std::shared_ptr<PVUI::Button> newGetBtn(const GetBtnParams& params);

}  // namespace SmallComponent

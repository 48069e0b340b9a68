/*
 * Puts the login's painted buttons, its account window and its captioned inputs together from
 * toolkit controls. The painted buttons share one builder and differ in caption, frame and border;
 * the account window reuses two of them. Both input boxes keep a copy of their parameters, because
 * their content is created in build() and not in the constructor, so their text accessors must not
 * be called before build() has set the input. Clicks and edits leave through the callers'
 * callbacks, except that the enter button falls back to a login event.
 */
#include "app/modules/Login/Components/SmallComponent.h"

#include "app/common/GlobalUtil.h"
#include "app/common/langReader.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamebase/pvui/public/LoginWindow.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"
#include "app/modules/Login/Config.h"
#include "engine/scene/Scene.h"

using namespace pv;

namespace SmallComponent {
namespace {

std::string res(std::string_view name) { return ResManager::getRes(ResType::LOGIN, name); }

// The frame is a nine-part sprite whose borders keep their thickness when the face is resized, so
// a scale of 0.8 does not squash its corners.
ButtonPtr newCaptionButton(const char* caption, const char* frame, double border,
                           const ButtonParams& params) {
  const auto face =
      PVUI::newScale9Sprite({.anchorPoint = PVUI::POINT_CENTER,
                             .style = {.src = res(frame), .scale9Rect = {border, border, border, border}}});
  // The picture's natural size has to be read before the face is resized. A frame of 200 by 60 at
  // scale 0.8 gives a face of 160 by 48, with the caption centred at 80, 24.
  const Size picture = face->getContentSize(),
             size{picture.width * params.scale, picture.height * params.scale};
  face->setContentSize(size);
  face->addChild(PVUI::newSprite({.x = size.width / 2, .y = size.height / 2, .src = res(caption)}));
  auto button = PVUI::newControlButton({.x = params.x,
                                        .y = params.y,
                                        .anchorPoint = params.anchorPoint,
                                        .curFaceNode = face,
                                        .onClick = params.onClick});
  // The caption's resource name doubles as the node's name, so renaming the picture renames the
  // button too.
  button->setName(caption);
  return button;
}

}  // namespace

// Takes the parameters by value, so that a default handler can be filled in without touching the
// caller's copy.
ButtonPtr newEnterGameBtn(ButtonParams params) {
  if (!params.onClick)
    params.onClick = [] { EventDispatcher::dispatchEvent(EventType::LOGIN_COMMON, {LoginCommand::login}); };
  return newCaptionButton("enter_game_text", "caption_btn", 20, params);
}
ButtonPtr newReturnBtn(const ButtonParams& params) {
  return newCaptionButton("return_text", "caption_btn", 20, params);
}
ButtonPtr newCreateRoleBtn(const ButtonParams& params) {
  return newCaptionButton("create_role_text", "caption_btn", 20, params);
}
ButtonPtr newYesBtn(const ButtonParams& params) {
  return newCaptionButton("yes_text", "caption_btn", 20, params);
}
ButtonPtr newAcountSafeBtn(const ButtonParams& params) {
  return newCaptionButton("account_safe_text", "right_btn", 10, params);
}
ButtonPtr newRegisterAcountBtn(const ButtonParams& params) {
  return newCaptionButton("register_text", "right_btn", 10, params);
}

std::shared_ptr<PVUI::Window> newAcountWindow(const AcountWindowParams& params) {
  const Size screen = winSize();
  auto window = UIPublic::newLoginWindow({.x = screen.width / 2,
                                          .y = screen.height / 2 + 35,
                                          .width = params.width,
                                          .height = params.height,
                                          .innerBack = true,
                                          .titleSrc = params.titleSrc});
  // The window's lower left corner in screen coordinates. It repeats the centring and the shift of
  // 35 from above, so both places must change together.
  const Point corner{(screen.width - params.width) / 2, (screen.height - params.height) / 2 + 35};
  // The buttons are children of the window but are placed by screen position, hence the
  // subtraction of the corner. On a screen of 1280 by 720 with the default size the corner is 326,
  // 175, so the return button gets -301, -84, which lies outside the window's own area.
  const auto add = [&](ButtonPtr (*create)(const ButtonParams&), double x,
                       const std::function<void()>& onClick) {
    window->addChild(create({.x = x - corner.x,
                             .y = 91 - corner.y,
                             .anchorPoint = PVUI::POINT_LEFT_TOP,
                             .scale = 0.8,
                             .onClick = onClick}));
  };
  add(newReturnBtn, 25, params.onReturn);
  // Measured from the right edge: at a screen width of 1280 the left side of this button is at
  // 1069.
  add(newYesBtn, screen.width - 211, params.onYes);
  return window;
}

LoginInputBox::LoginInputBox(const LoginInputBoxParams& params)
    : Box(Row, {.margin = 10, .autoSize = true, .linearGravity = Gravity::CenterVertical}), params_(params) {}

void LoginInputBox::build() {
  Box::build();
  const PVUI::TextStyle usual{.size = 24, .color = parseColor("#b9a06a"), .outline = 0};
  const auto caption = PVUI::newLabel({.text = params_.text, .style = params_.textStyle.over(usual)});
  // The kerning is derived from the caption's width without extra spacing, so the label must exist
  // and be measured before its style is updated. The target is the width of the reference caption,
  // which lines the inputs up below each other.
  const double extra = GlobalUtil::getAdditionalKerning(params_.textNum, caption->getContentSize().width,
                                                        Config::font_width());
  caption->updateStyle({.additionalKerning = extra});
  addChild(caption);

  // Adapts a callback that expects this box to the input's events. The callback is copied into the
  // handler, but the box is held as a plain pointer, so the input must not outlive the box.
  const auto call = [this](const PVUI::Callback<LoginInputBox&>& callback) {
    return [this, callback] { callback(*this); };
  };
  // The change handler sets the hiding back to what the parameters ask for. That ends the clear
  // display begun by showPassword() at the first edit, and changes nothing for an input that is
  // not a password.
  input_ = PVUI::newTextInput(
      {.width = params_.width,
       .height = 50,
       .text = params_.inputText,
       .placeHolder = params_.placeHolder,
       .maxLength = params_.maxLength,
       .inputFlag = params_.password ? TextField::Flag::Password : TextField::Flag::Sensitive,
       .style = {.placeHolder = {.size = 24, .color = parseColor("#8a9bc0")},
                 .bgSkin = {.src = res("acount_input_back"), .scale9Rect = Insets{20, 20, 16, 16}}},
       .onFocusIn = call(params_.onFocusIn),
       .onFocusOut = call(params_.onFocusOut),
       .onChange = [this] { input_->setPasswordEnabled(params_.password); }});
  input_->setName(params_.text);
  addChild(input_);

  // The mark exists only with useFlag; setFlag(), hideFlag() and showFlag() use the pointer
  // unchecked and may be called only on such a box. It starts as a visible tick, while getFlag()
  // stays empty until the first setFlag().
  if (params_.useFlag) {
    flag_ = PVUI::newImage({.style = {.src = res("skin_icon_yes")}});
    addChild(flag_);
  }
  forceDoLayout();
}

// The text is set before the hiding is switched off. In the other order, a change event raised by
// setting the text would hide the password again.
void LoginInputBox::showPassword(const std::string& value) {
  setString(value);
  input_->setPasswordEnabled(false);
}

// The picture is swapped only when the value differs; an empty value differs from both true and
// false, so the first call sets it. The mark is shown even for an unchanged value, because
// hideFlag() may have hidden it without resetting the value.
void LoginInputBox::setFlag(bool value) {
  if (value_ != value) flag_->setSource(res(value ? "skin_icon_yes" : "skin_icon_no"));
  value_ = value;
  showFlag();
}

std::shared_ptr<LoginInputBox> newLoginInputBox(const LoginInputBoxParams& params) {
  return PVUI::newControl<LoginInputBox>(params);
}

AcountInputBox::AcountInputBox(const AcountInputBoxParams& params)
    : Box(Row, {.margin = params.margin, .autoSize = true, .linearGravity = Gravity::CenterVertical}),
      params_(params) {}

void AcountInputBox::build() {
  Box::build();
  // The caption is a picture whose resource name also names the input, so the account and the
  // password input can be told apart. Without isAccount the box is a password input.
  const char* const caption = params_.isAccount ? "acount_text" : "passport_text";
  addChild(PVUI::newImage({.style = {.src = res(caption)}}));
  input_ = PVUI::newTextInput(
      {.width = 257,
       .height = 56,
       .maxLength = Config::account_max_len,
       .inputFlag = params_.isAccount ? TextField::Flag::Sensitive : TextField::Flag::Password,
       .style = {.label = {.size = 26, .color = PVUI::getColorType("text_normal5")},
                 .bgSkin = {.src = res("input_back"), .scale9Rect = Insets{20, 20, 16, 16}}},
       .onFocusOut = params_.onFocusOut,
       .onChange = params_.onChange});
  input_->setName(caption);
  addChild(input_);
  forceDoLayout();
}

std::shared_ptr<AcountInputBox> newAcountInputBox(const AcountInputBoxParams& params) {
  return PVUI::newControl<AcountInputBox>(params);
}

// Sends nothing itself: the request, and any waiting time between two requests, are up to onClick.
std::shared_ptr<PVUI::Button> newGetBtn(const GetBtnParams& params) {
  return PVUI::newButton(
      {.x = params.x,
       .y = params.y,
       .width = 96,
       .height = 50,
       .anchorPoint = params.anchorPoint,
       .text = langReader::getString(101011),  // send a code
       .style = {.normal = {.label = {.size = 24, .color = parseColor("#a4beff"), .outline = 0},
                            .skin = {.src = res("get_back"), .scale9Rect = Insets{5, 5, 5, 5}}}},
       .onClick = params.onClick});
}

}  // namespace SmallComponent

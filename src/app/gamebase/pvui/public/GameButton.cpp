/*
 * Builds the shared buttons by filling in ButtonParams and handing them to PVUI::newButton, so
 * that position and click handler stay with the caller while size, skin or caption come from here.
 * Two further controls add state: one swaps a button for a mark when told to, the other wraps the
 * click handler so that a tap also starts a timed shade over the button.
 */
#include "app/gamebase/pvui/public/GameButton.h"

#include "app/common/langReader.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamebase/pvui/public/CoolDown.h"
#include "app/gamebase/pvui/public/ToolTipText.h"
#include "app/gamedefine/client/UIType.h"
#include "app/managers/ToolTipManager.h"

using namespace pv;
using PVUI::ButtonParams;

namespace UIPublic {
namespace {

using Made = std::shared_ptr<PVUI::Button>;

// Overwrites the caller's caption and normal kerning, and newDefaultButton() then overwrites the
// size.
Made newAnswerButton(ButtonParams params, int textId) {
  params.text = langReader::getString(textId);
  params.style.normal.label.additionalKerning = PVUI::BUTTON_ADDITIONKERNING;
  return newDefaultButton(std::move(params));
}

Made newQuestionMark(const HelpButtonParams& params, std::string_view skin) {
  // Copies the params, because the reference given to the factory need not live until a tap.
  const auto explain = [params](PVUI::Button& button, std::string_view) {
    if (params.onClick) return params.onClick(button);
    ToolTipManager::show({.tipType = ToolTipType::SIMPLE,
                          .data = ToolTipText{params.text, params.width, params.style},
                          .referNode = button.shared_from_this()});
  };
  return PVUI::newButton({.x = params.x,
                          .y = params.y,
                          .anchorPoint = params.anchorPoint,
                          .style = {.normal = {.skin = PVUI::uiSkin(UIType::BUTTON, skin)}},
                          .onClick = explain});
}

}  // namespace

Made newDefaultButton(ButtonParams params) {
  params.width = PVUI::BUTTON_SIZE.width;
  params.height = PVUI::BUTTON_SIZE.height;
  return PVUI::newButton(params);
}

Made newOkButton(ButtonParams params) { return newAnswerButton(std::move(params), 100000); }
Made newCancelButton(ButtonParams params) { return newAnswerButton(std::move(params), 100001); }

Made newRedButton(ButtonParams params) {
  const auto skin = [](const char* name) { return PVUI::uiSkin(UIType::BUTTON, name, {12, 12, 12, 12}); };
  // Zero or a negative size counts as not given, so each dimension falls back separately.
  if (params.width <= 0) params.width = PVUI::BUTTON_WIDTH_MIDDLE;
  if (params.height <= 0) params.height = PVUI::BUTTON_HEIGHT_BIG;
  params.style = params.style.over(
      {.normal = {{.size = PVUI::FONT_SIZE_BUTTON, .color = PVUI::COLOR_WHITE}, skin("redNormal")},
       .disabled = {.skin = skin("redDisabled")}});
  return PVUI::newButton(params);
}

Made newHelpButton(const HelpButtonParams& params) { return newQuestionMark(params, "btn_help"); }

// Passes no `onClick`, so a tap here always leads to the tooltip.
Made newRedHelpButton(const RedHelpButtonParams& params) {
  return newQuestionMark({.x = params.x, .y = params.y, .width = params.tipWidth, .text = params.tipText},
                         "redHelpNormal");
}

GetButton::GetButton(const GetButtonParams& params) {
  // Button and mark share the middle, (75, 25) at the default size, so that one takes the other's
  // place.
  const double x = params.width / 2, y = params.height / 2;
  // A tap only reports to the caller. The mark appears when the owner calls setIsGet(true), for
  // example once the claim has succeeded.
  const auto claim = [onClick = params.onClick](PVUI::Button& button, std::string_view) { onClick(button); };
  button_ = PVUI::newButton({.x = x, .y = y, .text = params.text, .onClick = claim});
  mark_ = PVUI::newSprite({.x = x, .y = y, .src = params.src});
  Node::setContentSize({params.width, params.height});
}

void GetButton::build() {
  addChild(button_);
  addChild(mark_);
  setIsGet(false);
}

void GetButton::setIsGet(bool value) {
  button_->setVisible(!value);
  mark_->setVisible(value);
}

std::shared_ptr<GetButton> newGetButton(const GetButtonParams& params) {
  return PVUI::newControl<GetButton>(params);
}

CircleCoolDownButton::CircleCoolDownButton(const ButtonParams& params, ButtonCoolDown coolDown)
    : Button(withCoolDown(params)), coolDown_(std::move(coolDown)) {}

// Static because it runs before the base class and `coolDown_` are constructed. The handler it
// makes touches the object only on a tap.
ButtonParams CircleCoolDownButton::withCoolDown(ButtonParams params) {
  params.onClick = [onClick = params.onClick](PVUI::Button& button, std::string_view word) {
    // The caller's handler goes first: if it disables the button, the end of the shade started
    // next enables it again. With the cool-down switched off, nothing here does.
    onClick(button, word);
    static_cast<CircleCoolDownButton&>(button).coolDown();
  };
  return params;
}

void CircleCoolDownButton::coolDown() {
  // While a shade is running, further taps neither restart nor lengthen it.
  if (!coolDown_.isEnable || mask_) return;
  // A mask is removed only with its window; the button is ready again when that is shown next.
  const auto end = coolDowns_.owned([this](Ending::Cause) {
    removeNode(mask_);
    setEnabled(true);
  });
  const auto [width, height] = getContentSize();
  mask_ = newCircleCoolDownEffect({.x = width / 2,
                                   .y = height / 2,
                                   .source = coolDown_.src,
                                   .opacity = coolDown_.opacity,
                                   .duration = coolDown_.time,
                                   .callBackFunc = end});
  PVUI::fitScale(*mask_, width - 1, height - 1);
  addChild(mask_);
}

std::shared_ptr<CircleCoolDownButton> newCircleCoolDownButton(const ButtonParams& params,
                                                              const ButtonCoolDown& coolDown) {
  return PVUI::newControl<CircleCoolDownButton>(params, coolDown);
}

}  // namespace UIPublic

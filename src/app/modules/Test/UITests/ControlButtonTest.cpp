/*
 * Builds the page of button samples, with a captioned frame for each kind of button.
 * ControlButtonTest takes a frame from the gallery, fills it and then points the same variable at
 * the next one, so the order of the calls is the order of the frames down the page. The helper at
 * supplies the shared placement, and addStates fills the frame that shows the four faces. Several
 * samples act on a neighbour: a callback holds a pointer to another control and changes it when
 * clicked.
 */
#include "app/gamebase/pvui/basic/BaseButton.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/TabBar.h"
#include "app/gamedefine/client/ResType.h"
#include "app/gamedefine/client/UIType.h"
#include "app/managers/ResManager.h"
#include "app/modules/Test/UITests/UITests.h"

using namespace pv;

namespace UITests {
namespace {

constexpr double wide = 200;

PVUI::SkinStyle plainSkin() { return PVUI::uiSkin(UIType::BUTTON, "default_normal", {10, 10, 10, 10}); }

/// Places a control in the middle of one of several columns.
template <class Params>
Params at(Params params, int column, double y, int columns = 3) {
  // Columns count from 0, so with the default of three the valid values are 0, 1 and 2. Position,
  // width and anchor are overwritten whatever the caller set; the other fields pass through
  // unchanged.
  params.x = Gallery::column(column, columns);
  params.y = y;
  params.width = wide;
  params.anchorPoint = PVUI::POINT_CENTER;
  return params;
}

void addStates(const Node::Ptr& frame) {
  // One style is shared by the four samples, so the differences seen between them come from the
  // face that is set and not from their parameters.
  const PVUI::BaseButtonStyle style{
      .normal = {.label = {.size = PVUI::FONT_SIZE_NORMAL, .color = PVUI::COLOR_WHITE},
                 .skin = PVUI::TABBAR_DEFAULT_HT_NORMAL_SKIN()},
      .pressed = {.label = {.color = PVUI::COLOR_YELLOW, .outline = 2, .outlineColor = PVUI::COLOR_BLUE},
                  .skin = PVUI::TABBAR_DEFAULT_HT_SELECTED_SKIN()},
      .disabled = {.label = {.color = PVUI::COLOR_GRAY_C}, .skin = PVUI::TABBAR_DEFAULT_HT_DISABLED_SKIN()},
      .selected = {.label = {.color = PVUI::COLOR_WHITE}, .skin = plainSkin()}};
  for (int state = 1; state <= 4; ++state) {
    // Odd states go to column 0 and even ones to column 1. States 1 and 2 take the upper row at
    // 100, and 3 and 4 the lower row at 30, which gives a grid of two by two.
    const int left = (state + 1) % 2;
    const auto sample = PVUI::newBaseButton(
        at(PVUI::BaseButtonParams{.text = state == 1 ? "烦人" : "setFace(" + std::to_string(state) + ")",
                                  .style = style,
                                  .onClick = [](PVUI::ControlButton& b) { b.setFace(randomNumber(1, 4)); }},
           left, state < 3 ? 100 : 30, 2));
    // The face is set once the button exists, so each sample starts in its own state. A click then
    // draws a new one from 1 to 4, both included, and may draw the face already shown.
    sample->setFace(state);
    frame->addChild(sample);
  }
}

}  // namespace

Node::Ptr ControlButtonTest() {
  auto gallery = make<Gallery>();

  auto frame = gallery->frame("newControlButton", 100);
  // Created before the button because the touch callback captures it and writes the name of each
  // touch event into it.
  const auto status =
      PVUI::newLabel({.x = Gallery::WIDTH / 2, .y = 80, .anchorPoint = PVUI::POINT_CENTER, .text = "正常"});
  frame->addChild(status);
  frame->addChild(PVUI::newControlButton(
      {.x = Gallery::WIDTH / 2,
       .y = 30,
       .anchorPoint = PVUI::POINT_CENTER,
       .onControlTouch = [status](const PVUI::ControlTouch& touch) { status->setText(touch.name); }}));

  frame = gallery->frame("newBaseButton", 130);
  addStates(frame);

  frame = gallery->frame("newArtButton", 60);
  const std::string arial = ResManager::getResSub(ResType::FONT, FontType::FNT, "arial");
  // Kept in a variable because the next button's callback inverts its enabled state: the first
  // click disables it and the second enables it again, if it starts enabled.
  const auto art = PVUI::newArtButton(
      at(PVUI::ArtButtonParams{.text = "artButtont",
                               .style = {.pressed = {.label = {.color = PVUI::COLOR_RED}}}},
         0, 30));
  frame->addChild(art);
  frame->addChild(PVUI::newBaseButton(
      at(PVUI::BaseButtonParams{.text = "disabled",
                                .style = {.normal = {.artFont = arial, .skin = plainSkin()},
                                          .pressed = {.label = {.color = PVUI::COLOR_RED}}},
                                .onClick = [art] { art->setEnabled(!art->isEnabled()); }},
         1, 30)));
  const auto off = PVUI::newArtButton(at(PVUI::ArtButtonParams{.text = "setEnabled"}, 2, 30));
  off->setEnabled(false);
  frame->addChild(off);

  frame = gallery->frame("newSelectedButton", 60);
  // The button beside it can only clear the selection; selecting again has to come from this
  // button itself.
  const auto selected =
      PVUI::newSelectedButton(at(PVUI::SelectedButtonParams{.text = "selectedButton1"}, 0, 30));
  frame->addChild(selected);
  frame->addChild(PVUI::newBaseButton(at(
      PVUI::BaseButtonParams{.text = "unselected", .onClick = [selected] { selected->setSelected(false); }},
      1, 30)));
  const auto chosen = PVUI::newSelectedButton(at(PVUI::SelectedButtonParams{.text = "setSelected"}, 2, 30));
  chosen->setSelected(true);
  frame->addChild(chosen);

  frame = gallery->frame("newCtrlButton", 70);
  frame->addChild(PVUI::newCtrlButton(
      {.x = Gallery::column(0, 3), .y = 35, .src = ResManager::getUIRes(UIType::BUTTON, "back_normal")}));
  return gallery;
}

}  // namespace UITests

/*
 * Builds the page of text samples, with a frame for each of the four label factories. The samples
 * are independent of each other and have no callbacks, so they can be changed or reordered within
 * a frame freely. Where x is omitted the label keeps its default x, and a second column starts at
 * 250 or 500. Each y counts from the bottom of its frame, whose height is the number passed to
 * frame.
 */
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/LinkLabel.h"
#include "app/modules/Test/UITests/UITests.h"

using namespace pv;

namespace UITests {

Node::Ptr LabelTest() {
  auto gallery = make<Gallery>();

  auto frame = gallery->frame("newLabel", 90);
  // The text is one run of letters without a space, in a width of 200, so wrapping finds no word
  // boundary to break at. The line height is twice the font size, which makes the line spacing
  // easy to see.
  frame->addChild(PVUI::newLabel({.y = 5,
                                  .width = 200,
                                  .text = "abcdefghijklmnopqDEFGHIJKLMNOPQRSUVWXYZ",
                                  .style = {.size = 20,
                                            .color = PVUI::COLOR_YELLOW,
                                            .halign = PVUI::TEXT_HALIGN_LEFT,
                                            .valign = PVUI::TEXT_VALIGN_BOTTOM,
                                            .lineHeight = 40,
                                            .outline = 2,
                                            .outlineColor = PVUI::COLOR_BLUE}}));
  // The 31 full-width characters at size 24 need about 744 units, more than the width of 400, so
  // the text takes two lines.
  frame->addChild(PVUI::newLabel({.x = 250,
                                  .y = 12,
                                  .width = 400,
                                  .text = "芦苇尽头有座渡口。老艄公把铜铃沉进了水里，说等三十年后再来取。",
                                  .style = {.size = 24, .shadow = true}}));

  frame = gallery->frame("newBMFontLabel", 100);
  // This label and the next use nearly the same mix of Latin, Chinese and digits. The first has no
  // width, while the second doubles the size and limits the width to 200.
  frame->addChild(PVUI::newBMFontLabel({.y = 60,
                                        .text = "1 This is a Label!美好的一天,123456.",
                                        .style = {.size = 20, .color = PVUI::COLOR_YELLOW, .shadow = true}}));
  frame->addChild(PVUI::newBMFontLabel({.y = 8,
                                        .width = 200,
                                        .text = "2 This is a Label!美好的一天,123456.",
                                        .style = {.size = 40, .color = PVUI::COLOR_GREEN, .outline = 2}}));
  // This label and the next name their font file in the style; the two before them leave the font
  // to the default.
  frame->addChild(
      PVUI::newBMFontLabel({.x = 500, .y = 55, .text = "听松踏雪", .style = {.font = "font/title_ui.fnt"}}));
  frame->addChild(PVUI::newBMFontLabel(
      {.x = 500, .y = 5, .text = "+1280", .style = {.font = "font/fight_hurt_txt_crit.fnt"}}));

  frame = gallery->frame("newCharMapLabel", 70);
  frame->addChild(PVUI::newCharMapLabel(
      {.y = 15,
       .text = "abc ABC 123 .,*@",
       .style = {.color = PVUI::COLOR_GREEN, .additionalKerning = 10, .shadow = true}}));

  frame = gallery->frame("newLinkLabel", 60);
  // Both links share this style, so they differ in their enabled flag. The second is disabled
  // through its parameters and never needs a later call.
  const PVUI::LinkLabelStyle style{
      .normal = {.size = 20, .color = PVUI::COLOR_RED, .outline = 1},
      .pressed = {.size = 20, .color = PVUI::COLOR_YELLOW, .outline = 2, .outlineColor = PVUI::COLOR_BLUE},
      .disabled = {.size = 20, .color = PVUI::COLOR_GRAY_C, .outline = 3}};
  frame->addChild(PVUI::newLinkLabel(
      {.y = 30, .anchorPoint = PVUI::POINT_LEFT_CENTER, .text = "LinklabelTest", .style = style}));
  frame->addChild(PVUI::newLinkLabel({.x = 250,
                                      .y = 30,
                                      .anchorPoint = PVUI::POINT_LEFT_CENTER,
                                      .text = "disabled",
                                      .enabled = false,
                                      .style = style}));
  return gallery;
}

}  // namespace UITests

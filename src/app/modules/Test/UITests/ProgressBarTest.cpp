/*
 * Builds the page of progress bars: three plain bars that can be adjusted, one with an added part,
 * one filled in the other direction and one made of several layers. A radio group selects which of
 * the first three bars the plus and minus buttons change. The vector of bars and the list of radio
 * choices must keep the same order, since the index is the only link between them. addBoss fills
 * the last frame and connects its own button.
 */
#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/basic/MultiProgressBar.h"
#include "app/gamebase/pvui/basic/ProgressBar.h"
#include "app/gamebase/pvui/basic/RadioButton.h"
#include "app/gamedefine/client/UIType.h"
#include "app/modules/Test/UITests/UITests.h"

using namespace pv;

namespace UITests {
namespace {

PVUI::SkinStyle fill(const char* name) { return PVUI::uiSkin(UIType::PROGRESS_BAR, name, {5, 5, 5, 5}); }

/// A foe with four lives, who loses a tenth of them with each tap.
void addBoss(const Node::Ptr& frame) {
  PVUI::MultiProgressBarParams params{
      .x = Gallery::column(0, 2), .y = 30, .showLabel = true, .showBlood = true, .value = 60};
  // The order of the names is the order in which the bars are added to the data. Each entry pairs
  // its own colour with the same second skin.
  for (const char* color : {"prog_bar_item1", "prog_bar_item3", "prog_bar_item6", "prog_bar_item9"})
    params.data.bar.push_back({.bar1 = {.progressSkin = fill(color), .label = {.size = 16, .outline = 1}},
                               .bar2 = {.progressSkin = fill("monster_blood")}});
  const auto boss = PVUI::newMultiProgressBar(params);
  frame->addChild(boss);
  frame->addChild(PVUI::newButton({.x = Gallery::column(1, 2), .y = 30, .text = "攻击", .onClick = [boss] {
                                     // Takes 10 off while the value is above zero and otherwise
                                     // starts again at 100. From 60, six clicks lead to 0 and the
                                     // seventh gives 100.
                                     boss->setValue(boss->getValue() > 0 ? boss->getValue() - 10 : 100);
                                   }}));
}

}  // namespace

Node::Ptr ProgressBarTest() {
  auto gallery = make<Gallery>();

  auto frame = gallery->frame("newProgressBar", 170);
  // Draws a new number on each call, so the three bars start at separate values from 0 to 100.
  const auto value = [] { return static_cast<double>(randomNumber(0, 100)); };
  const std::vector<std::shared_ptr<PVUI::ProgressBar>> bars{
      PVUI::newProgressBar({.x = Gallery::column(0, 3), .y = 140, .value = value(), .showLabel = true}),
      PVUI::newProgressBar({.x = Gallery::column(1, 3),
                            .y = 140,
                            .width = 100,
                            .height = 40,
                            .value = value(),
                            .progressPadding = Point{5, 5},
                            .progressOffset = {5, -5}}),
      PVUI::newProgressBar({.x = Gallery::WIDTH,
                            .y = 157,
                            .width = 200,
                            .height = 35,
                            .anchorPoint = PVUI::POINT_RIGHT_TOP,
                            .value = value(),
                            .progressPadding = Point{2, 2},
                            .style = {.bgSkin = {.src = ""}}})};
  for (const auto& bar : bars) frame->addChild(bar);
  // The choices stand for the left, middle and right bar, in the order of the vector above; the
  // middle one is selected at first.
  const auto choice = PVUI::newRadioGroup({.x = 30,
                                           .y = 30,
                                           .dataProvider = {{0, 0, "左"}, {100, 0, "中"}, {200, 0, "右"}},
                                           .selectedButtonIndex = 1});
  frame->addChild(choice);
  // One loop makes both buttons; the sign of step decides the place, the text and the direction of
  // the change.
  for (const int step : {5, -5})
    frame->addChild(PVUI::newButton(
        {.x = step > 0 ? 440.0 : 570.0,
         .y = 30,
         .width = 100,
         .text = step > 0 ? "+" : "-",
         .onClick = [bars, choice, step] {
           // The radio index starts at 1 and the vector at 0, so choice 2 reaches bars[1]. The
           // callback holds copies of the pointers and reads the choice at each click.
           const auto& bar = bars[static_cast<std::size_t>(choice->getSelectedButtonIndex() - 1)];
           // The sum is passed on without a limit here: a bar at 98 is given 103 by the plus
           // button.
           bar->setValue(bar->getValue() + step);
         }}));

  frame = gallery->frame("newProgressBar: addSkin, toRight", 60);
  const auto adding = PVUI::newProgressBar({.x = Gallery::column(0, 2),
                                            .y = 30,
                                            .width = 280,
                                            .height = 30,
                                            .addProgressPadding = {6, 6},
                                            .style = {.addSkin = fill("prog_bar_item3")}});
  // Passes the value, the maximum and the addition in one call: 40 of 100 with 25 more, which
  // together make 65. The skin given as addSkin belongs to the added part.
  adding->setValueByInfo({.value = 40, .max = 100, .add = 25});
  frame->addChild(adding);
  frame->addChild(PVUI::newProgressBar(
      {.x = Gallery::column(1, 2), .y = 30, .width = 280, .height = 30, .value = 70, .toRight = true}));

  frame = gallery->frame("newMultiProgressBar", 60);
  addBoss(frame);
  return gallery;
}

}  // namespace UITests

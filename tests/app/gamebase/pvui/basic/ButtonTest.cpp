/*
 * Drives the PVUI buttons with single touch steps and checks their size, look, state and the
 * callbacks they tell. The fixture splits a tap into press, moveTo and release on finger 0, each
 * followed by 0.1 s of running time, so a test can look at the button while it is held. Callbacks
 * add words or phase numbers to told, and comparing the whole list checks both order and count.
 * Several tests remove a button during a touch or inside its own callback, because a press must
 * end cleanly and must not click afterwards.
 */
#include "Toolkit.h"
#include "app/gamebase/pvui/basic/BaseButton.h"
#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/Node.h"
#include "app/gamebase/pvui/extends/FlipButton.h"
#include "app/gamebase/pvui/extends/ToggleButton.h"
#include "art/Painter.h"
#include "engine/widgets/ListView.h"

using namespace pv;

namespace {

using Told = std::vector<std::string>;

/// Controls for one touch after the other, all with their middle at (300, 300).
class Buttons : public Toolkit {
 protected:
  static constexpr Point middle{300, 300}, outside{300, 500};
  // Leaves the finger down, so a release or an own TouchDispatch::up has to follow when the test
  // goes on to another touch.
  void press() {
    TouchDispatch::down(0, middle);
    app.run(0.1);
  }
  void moveTo(Point to) {
    TouchDispatch::move(0, to);
    app.run(0.1);
  }
  // Lifts at the middle wherever the finger was moved before. A test that wants to lift outside
  // calls TouchDispatch::up itself.
  void release() {
    TouchDispatch::up(0, place());
    app.run(0.1);
  }
  Told told;

 private:
  static Point place() { return middle; }
};

// The caption's style must have a colour, since the value is read without a check.
Color colorOf(const std::shared_ptr<pv::Label>& caption) { return *caption->style().color; }

}  // namespace

TEST_F(Buttons, ATextButtonIsAsLargeAsItsPictureOrItsCaption) {
  struct Case {
    PVUI::ButtonParams params;
    Size size;
  };
  // Measured with a plain label, so the expected width follows the font instead of a fixed number.
  const double wide = PVUI::newLabel({.text = "一二三四五六七八"})->getContentSize().width;
  // With nothing given, the button is 132 by 46. A caption widens it when it needs more, with 20
  // added to the text's width. A given width or height wins over both, even a height of 10.
  for (const auto& [params, size] : {Case{{.text = "出发"}, {132, 46}},
                                     {{.width = 200, .text = "出发"}, {200, 46}},
                                     {{.text = "一二三四五六七八"}, {wide + 20, 46}},
                                     {{.width = 200, .height = 10}, {200, 10}}})
    EXPECT_EQ(PVUI::newButton(params)->getContentSize(), size) << params.text.text();
}

TEST_F(Buttons, WhatIsGivenForTheNormalStateHoldsForAll) {
  const auto label = [](const PVUI::ButtonParams& params) {
    auto button = PVUI::newButton(params);
    // The disabled state has the default grey unless the normal state was given a colour, which
    // then holds for it too.
    button->setEnabled(false);
    return colorOf(button->getTitleRenderer());
  };
  EXPECT_EQ(label({.text = "甲"}), PVUI::COLOR_GRAY_C);
  EXPECT_EQ(label({.text = "甲", .style = {.normal = {.label = {.color = PVUI::COLOR_RED}}}}),
            PVUI::COLOR_RED);

  Painter::add("own.png", {"button", {90, 40}});
  const auto own = PVUI::newButton({.style = {.normal = {.skin = {.src = "own.png"}}}});
  // A picture given for the normal state replaces the default skins of the other states as well,
  // and it is used without slice insets.
  for (const auto state : {pv::Button::Normal, pv::Button::Pressed, pv::Button::Disabled}) {
    EXPECT_EQ(own->skin(state).texture->path(), "own.png");
    EXPECT_TRUE(own->skin(state).insets.none());
  }
}

TEST_F(Buttons, ATextButtonTellsItsTouchesAndChangesItsCaption) {
  const auto button = put(PVUI::newButton(
      {.x = 300,
       .y = 300,
       .text = "出发",
       .style = {.normal = {.label = {.color = PVUI::COLOR_WHITE}},
                 .selected = {.label = {.color = PVUI::COLOR_YELLOW, .outline = 2}}},
       .onClick = [&](PVUI::Button&, std::string_view what) { told.emplace_back(what); },
       .onTouch = [&](TouchPhase phase, PVUI::Button&) { told.push_back(std::to_string(int(phase))); }}));
  // The same label is restyled through press and release, so one reference serves for the whole
  // test.
  const auto& caption = button->getTitleRenderer();
  press();
  EXPECT_EQ(colorOf(caption), PVUI::COLOR_YELLOW);
  EXPECT_EQ(caption->style().outline, 2);
  release();
  EXPECT_EQ(colorOf(caption), PVUI::COLOR_WHITE);
  EXPECT_EQ(caption->style().outline, 0) << "goes with the finger";
  press();
  moveTo(outside);
  TouchDispatch::up(0, outside);
  // On a release inside, the click comes before the phase "2" of the touch. The second touch moves
  // away first, so its lift is told as "3" and brings no click.
  EXPECT_EQ(told, (Told{"0", "click", "2", "0", "1", "3"}));
}

TEST_F(Buttons, LeavingTheStageEndsAPressButKeepsATextStyle) {
  const auto button = put(PVUI::newButton(
      {.x = 300, .y = 300, .text = "出发", .style = {.selected = {.label = {.color = PVUI::COLOR_YELLOW}}}}));
  const auto& caption = button->getTitleRenderer();
  const Color normal = colorOf(caption);
  press();
  // Leaving the stage has to restore the normal style by itself, since the release that follows no
  // longer reaches the button.
  button->removeFromParent();
  release();
  EXPECT_EQ(colorOf(caption), normal);
  // The colour set here is the new normal look. Taking the button off the stage resets a press,
  // but must not bring back the colour from before the update.
  put(button)->updateTextStyle({.color = PVUI::COLOR_RED});
  button->removeFromParent();
  EXPECT_EQ(colorOf(caption), PVUI::COLOR_RED);
}

TEST_F(Buttons, TheOrangeStyleTypeLooksLikeAnOrangeButton) {
  // Draws a fresh button alone on the stage, applies the style types one after the other and
  // returns the pixels, so that two ways to a look can be compared directly.
  const auto look = [&](bool isOrangeStyle, std::initializer_list<const char*> types) {
    scene->removeAllChildren();
    const auto button = put(
        PVUI::newButton({.x = 300, .y = 300, .width = 150, .text = "充值", .isOrangeStyle = isOrangeStyle}));
    for (const char* type : types) button->setStyleType(type);
    return app.pixels(0.25).rgba;
  };
  const auto blue = look(false, {}), orange = look(true, {});
  // Without this difference the comparisons below would hold whatever setStyleType did.
  EXPECT_TRUE(blue != orange);
  // "green" is no known type here and leaves the orange look in place, while "blue" leads back to
  // the default.
  EXPECT_TRUE(look(false, {"orange", "green"}) == orange);
  EXPECT_TRUE(look(false, {"orange", "blue"}) == blue);
}

TEST_F(Buttons, AClickMayCloseTheWindowOfItsButton) {
  const auto window = put(PVUI::newNode());
  window->addChild(PVUI::newButton({.x = 300,
                                    .y = 300,
                                    .text = "关闭",
                                    .onClick =
                                        [&] {
                                          told.emplace_back("click");
                                          scene->removeAllChildren();
                                        },
                                    .onTouch = [&] { told.emplace_back("touch"); }}));
  app.tap("关闭");
  // The touch is told once, for the finger going down. The click then empties the scene, so the
  // end of the touch is no longer told.
  EXPECT_EQ(told, (Told{"touch", "click"}));

  put(PVUI::newControlButton(
      {.x = 250,
       .y = 285,
       .onClick = [&] { scene->removeAllChildren(); },
       .onControlTouch = [&](const PVUI::ControlTouch& t) { told.emplace_back(t.name); }}));
  app.tap(middle);
  // The control button behaves alike: after the click has removed it, "touch_up_inside" does not
  // follow.
  EXPECT_EQ(told, (Told{"touch", "click", "touch_down"}));
}

TEST_F(Buttons, AControlButtonFollowsTheFinger) {
  const auto button = put(PVUI::newControlButton(
      {.x = 250,
       .y = 285,
       .onTouch = [&](PVUI::ControlButton&, TouchPhase phase) { told.push_back(std::to_string(int(phase))); },
       .onClick = [&] { told.emplace_back("click"); },
       .onControlTouch = [&](const PVUI::ControlTouch& touch) { told.emplace_back(touch.name); },
       .isPlaySound = true}));
  // The default size puts the middle at 250 + 100 / 2 = 300 and 285 + 30 / 2 = 300, where the
  // fixture presses.
  EXPECT_EQ(button->getContentSize(), (Size{100, 30}));
  press();
  // The button grows while it is held and shrinks back as soon as the finger leaves it, before any
  // release.
  EXPECT_EQ(button->getInnerContainer()->getScale(), 1.1);
  moveTo(outside);
  EXPECT_EQ(button->getInnerContainer()->getScale(), 1);
  moveTo({300, 600});
  // One unit beside the middle, so the release at 300 still counts as a move inside.
  moveTo({301, 300});
  // Pressing and dragging make no sound; it comes with the release.
  EXPECT_TRUE(app.journal().empty());
  release();
  // Each phase is told before the named event that belongs to it. Four moves appear for three
  // calls of moveTo, the last one coming from the release. Unlike the text button, the click
  // follows the phase "2" here.
  EXPECT_EQ(told, (Told{"0", "touch_down", "1", "drag_exit", "1", "drag_outside", "1", "drag_enter", "1",
                        "drag_inside", "2", "click", "touch_up_inside"}));
  EXPECT_EQ(app.journal().size(), 1u) << "the sound";
}

TEST_F(Buttons, ALongClickIsNoClickAndKeepsTheListStill) {
  const auto list = put(make<ListView>());
  list->setPosition(200, 200);
  list->setContentSize({200, 200});
  // Twice as high as the list, so that the list has something to scroll.
  const auto button = PVUI::newControlButton({.width = 200,
                                              .height = 400,
                                              .onClick = [&] { told.emplace_back("click"); },
                                              .onLongClick = [&] { told.emplace_back("long"); }});
  list->pushBackCustomItem(button);
  press();
  // Together with the pause in press the finger is held for 0.4 s, enough for a long click. The
  // highlight ends with it although the finger is still down.
  app.run(0.3);
  EXPECT_EQ(told, Told{"long"});
  EXPECT_FALSE(button->isHighlighted());
  // A move of 90 within the list, which would scroll it if the long click had not claimed this
  // touch. The same way is dragged again below with a new touch and does scroll.
  moveTo({300, 390});
  EXPECT_EQ(list->getScrolledPercentVertical(), 0);
  moveTo(middle);
  release();
  EXPECT_EQ(told, Told{"long"});

  app.drag(middle, {300, 390});
  EXPECT_GT(list->getScrolledPercentVertical(), 0) << "the next finger scrolls again";
  app.tap(middle);
  EXPECT_EQ(told, (Told{"long", "click"}));

  // Removed before the long click is due, the button must drop its waiting timer, so a further
  // second tells nothing.
  press();
  scene->removeAllChildren();
  app.run(1);
  EXPECT_EQ(told, (Told{"long", "click"}));
}

TEST_F(Buttons, ASimpleButtonDoesNotClickAfterALongClick) {
  put(PVUI::newSimpleButton({.x = 240,
                             .y = 280,
                             .onClick = [&] { told.emplace_back("click"); },
                             .onLongClick = [&] { told.emplace_back("long"); }}));
  press();
  app.run(0.3);
  // Leaving the button and coming back must not make the touch count as a click again.
  moveTo(outside);
  moveTo(middle);
  release();
  EXPECT_EQ(told, Told{"long"});
  app.tap(middle);
  EXPECT_EQ(told, (Told{"long", "click"}));
}

TEST_F(Buttons, FacesAreMadeOnceAndCentred) {
  int made = 0;
  const auto button = put(PVUI::newControlButton({.width = 200,
                                                  .createFace = [&](const PVUI::Key& key) -> Node::Ptr {
                                                    // Returning no node refuses the key: the face shown
                                                    // before stays current, and made is not raised.
                                                    if (key == PVUI::Key("none")) return nullptr;
                                                    ++made;
                                                    return PVUI::newNode({.width = 60, .height = 20});
                                                  },
                                                  .curFace = "a"}));
  // The given width is kept and the missing height comes from the face. The face is centred in it
  // at (200 - 60) / 2 = 70.
  EXPECT_EQ(button->getContentSize(), (Size{200, 20}));
  EXPECT_EQ(button->getCurFaceNode()->getPosition(), (Point{70, 0}));
  const auto first = button->getFace();
  button->setFace("b");
  button->setFace("none");
  EXPECT_EQ(button->getCurFaceKey(), PVUI::Key("b"));
  // The former face is hidden but stays a child, which lets setFace("a") show the very same node
  // again.
  EXPECT_FALSE(first->isVisible());
  button->setFace("a");
  EXPECT_EQ(button->getFace(), first);
  EXPECT_EQ(made, 2);
  const auto other = PVUI::newNode({.width = 10, .height = 10});
  // A node passed along with the key replaces the stored face, and the old one leaves the button.
  button->setFace("a", other);
  EXPECT_EQ(first->getParent(), nullptr);
  button->addChild(PVUI::newNode());
  // The hidden face "b", the new face "a" and the node just added.
  EXPECT_EQ(button->getChildrenCount(), 3u);
  button->setContentSize({50, 50});
  // A new size centres the face again: (50 - 10) / 2 = 20 on both axes.
  EXPECT_EQ(other->getPosition(), (Point{20, 20}));

  other->removeFromParent();
  EXPECT_EQ(button->getCurFaceNode(), nullptr);
  button->setFace("a");
  EXPECT_TRUE(button->getCurFaceNode()->isShown()) << "a removed face is made again";
}

TEST_F(Buttons, FacesGrowAroundTheirCaption) {
  const auto width = [](double text) {
    return PVUI::newBaseButton({.text = "A", .style = {.normal = {.artFont = "arial.fnt", .artWidth = text}}})
        ->getContentSize()
        .width;
  };
  // The face needs 30 more than its caption and is at least 132 wide, so 102 is the last text
  // width that fits without stretching.
  EXPECT_EQ(width(102), 132);
  EXPECT_EQ(width(103), 133);
  EXPECT_EQ(width(132), 162);
  // A given width wins, even if the caption is longer.
  EXPECT_EQ(PVUI::newBaseButton({.width = 50, .text = "很长的标题"})->getContentSize().width, 50);
  EXPECT_EQ(PVUI::newBaseButton({.normalNode = PVUI::newNode({.width = 20, .height = 8})})->getContentSize(),
            (Size{20, 8}))
      << "without a caption nothing is stretched";
}

TEST_F(Buttons, ASimpleButtonShowsThatItIsHeld) {
  const auto simple = put(PVUI::newSimpleButton({.x = 240,
                                                 .y = 280,
                                                 .text = "按住",
                                                 .pressedNode = PVUI::newNode({.width = 9, .height = 9}),
                                                 .onClick = [&] { told.emplace_back("click"); }}));
  press();
  EXPECT_TRUE(simple->isPressed());
  release();
  EXPECT_TRUE(simple->isNormal());
  EXPECT_EQ(told, Told{"click"});
  press();
  // The button leaves while it is held. It must come back in its normal state, and the release in
  // between must not click.
  simple->removeFromParent(false);
  release();
  EXPECT_TRUE(put(simple)->isNormal());
  EXPECT_EQ(told, Told{"click"});
  simple->setEnabled(false);
  EXPECT_FALSE(simple->isDiscolored()) << "markers that take no touches keep their look";
  app.tap(middle);
  simple->setEnabled(true);
  EXPECT_EQ(told, Told{"click"});

  scene->removeAllChildren();
  const auto art = put(PVUI::newArtButton({.x = 240, .y = 280, .text = "ART"}));
  // Choosing the disabled face by its key does not disable the button, which still takes the press
  // below.
  art->setFace(PVUI::BASEBUTTON_DEFAULT::disabledKey);
  EXPECT_TRUE(art->isNormal());
  press();
  EXPECT_EQ(colorOf(art->getTitleRenderer()), PVUI::COLOR_YELLOW);
  // The finger has not been lifted, so the disabled state has to replace the pressed one within
  // the next step.
  art->setEnabled(false);
  app.step();
  EXPECT_TRUE(art->isDisabled()) << "also when the finger is still there";
}

TEST_F(Buttons, ASelectedButtonStaysSelected) {
  const auto button = put(PVUI::newSelectedButton(
      {.x = 240, .y = 280, .text = "选中", .onChange = [&](const PVUI::SelectedChange& change) {
         told.push_back(std::string(change.value ? "on" : "off") + (change.isClick ? " by finger" : ""));
       }}));
  press();
  moveTo(outside);
  // The caption keeps the selected colour while the finger is down, even outside. Lifting there
  // takes it back without telling a change.
  EXPECT_EQ(colorOf(button->getTitleRenderer()), PVUI::COLOR_YELLOW);
  TouchDispatch::up(0, outside);
  EXPECT_EQ(colorOf(button->getTitleRenderer()), PVUI::COLOR_WHITE);
  app.tap("选中");
  app.tap("选中");
  button->setSelected(true);
  button->setSelected(false);
  button->setSelected(false);
  // The second tap, setSelected(true) on a selected button and the second false change nothing and
  // are not told. A change made by code lacks the "by finger".
  EXPECT_EQ(told, (Told{"on by finger", "off"}));
}

TEST_F(Buttons, TwoStates) {
  const auto flip =
      put(PVUI::newFlipButton({.x = 290, .y = 290, .onChange = [&](const PVUI::FlipChange& change) {
                                 told.push_back(change.isOn ? "on" : "off");
                               }}));
  // The same sprite serves both states and is mirrored for off, so the pointer stays valid across
  // the taps.
  const auto icon = std::dynamic_pointer_cast<Sprite>(flip->getFace());
  app.tap(middle);
  EXPECT_TRUE(icon->isFlippedX());
  app.tap(middle);
  EXPECT_FALSE(icon->isFlippedX());
  // Setting the state it already has is told nevertheless, unlike with the selected button above.
  flip->setIsON(true);
  EXPECT_EQ(told, (Told{"off", "on", "on"}));

  scene->removeAllChildren();
  told.clear();
  const auto yes = PVUI::newNode(), no = PVUI::newNode();
  const auto toggle = put(PVUI::newToggleButton(
      {.x = 300,
       .y = 300,
       .width = 100,
       .height = 100,
       .toggleNode = yes,
       .distoggleNode = no,
       .onClick = [&](PVUI::ToggleButton&, bool on, const Node::Ptr& now, const Node::Ptr& other) {
         told.push_back(on ? "on" : "off");
         // The callback runs after the switch: now is the node of the new state and other the one
         // it replaced.
         EXPECT_EQ(now, on ? yes : no);
         EXPECT_EQ(other, on ? no : yes);
       }}));
  app.tap(middle);
  EXPECT_TRUE(no->isShown());
  EXPECT_FALSE(yes->isShown());
  toggle->setOpacity(100);
  toggle->setToggleEnable(false);
  app.tap(middle);
  // setToggle switches without calling onClick. The next tap therefore goes from on to off, and
  // the second "off" shows that the switch took place.
  toggle->setToggle(true);
  toggle->setToggleEnable(true);
  app.tap(middle);
  EXPECT_EQ(told, (Told{"off", "off"}));
  // Disabling and enabling must keep the opacity that was set from outside.
  EXPECT_EQ(toggle->getOpacity(), 100);
}

/*
 * Shows alerts in two ways: the buttons open them with no father set, while the samples get the
 * gallery as father and stand one below another at fixed heights. The helpers build the
 * parameters, from random button sets and texts to an alert whose parts are made by `customPart`,
 * so the random ones may differ each time. The first tab also opens an alert inside the gallery.
 */
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/TabBar.h"
#include "app/gamebase/pvui/extends/Alert.h"
#include "app/modules/Test/UITests/UITests.h"
#include "engine/scene/Action.h"
#include "engine/scene/Scene.h"

using namespace pv;

namespace UITests {
namespace {

bool toss() { return randomNumber(0, 1) == 1; }

constexpr const char* question = "你确定要这么干吗？";

Alert::Params anyButtons(Alert::Params params) {
  // Pointers to members let one random index choose which flag is set: 2, for example, sets
  // `yes_no_cancel`. The index must stay within the four entries.
  bool Alert::Params::*const sets[] = {&Alert::Params::yes_no, &Alert::Params::yes_cancel,
                                       &Alert::Params::yes_no_cancel, &Alert::Params::no_cancel};
  params.*sets[randomNumber(0, 3)] = true;
  return params;
}

Alert::Params common() {
  return anyButtons(
      {.title = "警告", .contentText = "你确定要这么干吗？asdf fdfsadf", .no_again = toss(), .mask = true});
}

/// The parameters of an alert, with random values for everything that can be set.
Alert::Params allParameters() {
  // One toss drives several settings together: the green captions, the no-again option with its
  // position, and the texts of the buttons. The skin and the text of that option are tossed
  // separately.
  const bool changed = toss();
  const PVUI::StateStyle caption{.label = {.color = changed ? PVUI::COLOR_GREEN : PVUI::COLOR_WHITE},
                                 .skin = toss() ? PVUI::SkinStyle{.src = "UI/Button/npc_dialog_nromal.png",
                                                                  .scale9Rect = Insets{30, 30, 12, 15}}
                                                : PVUI::SkinStyle{}};
  Alert::Params params{.title = "警告",
                       .contentText = question,
                       .no_again = changed,
                       .style = {.allBtn = PVUI::ButtonStyle{.normal = caption}}};
  if (changed) {
    params.yesText = "yes";
    params.noText = "no";
    params.cancelText = "cancel";
    params.no_again_x = 50;
  }
  if (toss()) params.no_againText = "do not show again.";
  return anyButtons(params);
}

/// The parts of an alert that the caller makes.
Node::Ptr customPart(std::string_view part) {
  const auto button = [](const char* text, const PVUI::ButtonStyle& style = {}) {
    return PVUI::newButton({.width = 132, .text = text, .style = style});
  };
  // The yes button, the title and the close button borrow from the default style, which must have
  // these three set; no and cancel use a plain button style.
  const Alert::Style usual = Alert::ALERT_DEDAULT();
  if (part == Alert::ALERT_YES) return button("定制yes", *usual.yesBtn);
  if (part == Alert::ALERT_NO) return button("定制no");
  if (part == Alert::ALERT_CANCEL) return button("定制cancel");
  if (part == Alert::ALERT_TITLE)
    return PVUI::newLabel({.text = "我是定制的标题文本!", .style = *usual.title});
  if (part == Alert::ALERT_CLOSE) {
    auto close = button("", *usual.closeBtn);
    close->setContentSize({48, 48});
    // One full turn every two seconds, relative to the present angle, so that it can repeat
    // without a jump.
    close->runAction(Act::repeatForever(Act::rotateBy(2, 360)));
    return close;
  }
  // A part not named above is not made here.
  return nullptr;
}

Alert::Params custom() {
  return {.content = PVUI::newLabel({.text = question,
                                     .style = {.size = 20,
                                               .color = PVUI::COLOR_YELLOW,
                                               .additionalKerning = 10,
                                               .outline = 2,
                                               .outlineColor = PVUI::COLOR_BLUE}}),
          .yes_no_cancel = true,
          .itemTemplate = customPart};
}

}  // namespace

Node::Ptr AlertTest() {
  auto gallery = make<Gallery>();
  const double top = winSize().height - 112;
  const auto button = [&](int place, const char* text, PVUI::Callback<> open) {
    // Each place is 351 wide, after a margin of 24, and x lies in its middle: 199.5 for place 0
    // and 550.5 for place 1.
    gallery->addChild(PVUI::newButton({.x = 24 + 351 * (place + 0.5),
                                       .y = top - 24,
                                       .width = 160,
                                       .text = text,
                                       .onClick = [open](PVUI::Button&, std::string_view) { open(); }}));
  };
  button(0, "普通1", [] { Alert::show(common()); });
  button(1, "默认",
         [] { Alert::show({.title = "警告", .contentText = "你确定要这么干吗？asdf fdfsadfsadfsdfsd"}); });

  const auto sample = [&](double below, Alert::Params params) {
    // The parameters are a copy, so place and father can be filled in here for each sample. A
    // larger `below` lies lower on the screen.
    params.y = top - below;
    params.father = gallery;
    Alert::show(params);
  };
  sample(230, allParameters());
  sample(470, {.title = "提示",
               .contentText = question,
               .yes_no_cancel = true,
               .isInnerBorderFrame = true,
               .isOrangeStyle = true});
  sample(705, {.title = "提示",
               .titleCenter = false,
               .titleMargin = {.left = 40},
               .contentText = question,
               .yes = true,
               .isInnerBorderFrame = true});
  sample(940, custom());

  // Only the first tab has an alert. It opens at once, since the tab bar reports its first selection.
  gallery->addChild(PVUI::newTabBar({.x = winSize().width / 2,
                                     .y = top - 80,
                                     .dataProvider = {"普通一", "普通二", "定制", "其他参数"},
                                     .itemHeight = 40,
                                     .onChange = [&layer = *gallery](PVUI::TabBar&, int index, auto&&...) {
                                       if (index != 1) return;
                                       Alert::Params params = common();
                                       // The callback holds a plain reference, since the gallery
                                       // owns the bar and a strong pointer would tie them in a
                                       // cycle. The gallery already belongs to a shared pointer
                                       // here, as `shared_from_this` requires.
                                       params.father = layer.shared_from_this();
                                       Alert::show(params);
                                     }}));
  return gallery;
}

}  // namespace UITests

/*
 * Lays out the game's ready-made buttons in grids, from the usual ones to help, numbered and
 * activity buttons. Most samples just show a look or a size, so their names in the grid tell which
 * maker or parameter is meant. The claim and cooldown samples also answer a tap: one switches to
 * its claimed state and back, the other turns itself off.
 */
#include "app/gamebase/pvui/public/GameButton.h"
#include "app/gamebase/pvui/public/GameLabel.h"
#include "app/gamebase/pvui/public/PictureButton.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"
#include "app/modules/Test/WidgetTests/WidgetTests.h"
#include "engine/scene/Action.h"

using namespace pv;
using namespace UIPublic;

namespace WidgetTests {
namespace {

// The number stands in a font tag of its own, so the help text must be shown by something that
// reads such tags.
constexpr const char* rules =
    "每日可免费探宝<font style={color='#3ecb5a'}>3</font>次，次日清晨重置。探得的宝物会直接放入背包。";

/// The reward comes back after a while.
Node::Ptr newClaim(bool isGet) {
  const auto claim = [](PVUI::Button& button) {
    // The handler is given the inner button, while the claimed state belongs to the `GetButton`
    // around it. The cast is unchecked and holds only while the button is a direct child of that
    // holder.
    auto* const holder = static_cast<GetButton*>(button.getParent());
    holder->setIsGet(true);
    // The action runs on the holder itself, so the plain pointer in the call is enough. After 2
    // seconds the reward can be claimed again.
    holder->runAction(Act::sequence({Act::delay(2), Act::call([holder] { holder->setIsGet(false); })}));
  };
  auto button = newGetButton({.text = "领取奖励",
                              .src = ResManager::getRes(ResType::PUBLIC, "text_word_claimed"),
                              .onClick = claim});
  // Sets the state to start with and no timer, since the return is part of the tap handler. The
  // sample made with `true` therefore starts out claimed and is not switched back after 2 seconds.
  button->setIsGet(isGet);
  return button;
}

}  // namespace

Node::Ptr GameButtonTest() {
  auto gallery = make<Gallery>();
  // Turns off whichever button was tapped, so it needs no capture. The cooldown's time of 3 is
  // passed apart from it, in the second argument of the maker.
  const auto disable = [](PVUI::Button& button, std::string_view) { button.setEnabled(false); };
  gallery->grid("new…Button: the usual ones",
                {{"Default", newDefaultButton({.text = "开始扫荡"})},
                 {"Ok", newOkButton({.isOrangeStyle = true})},
                 {"Cancel", newCancelButton()},
                 {"CircleCoolDown", newCircleCoolDownButton({.text = "发送", .onClick = disable},
                                                            {.isEnable = true, .time = 3})},
                 {"Red", newRedButton({.text = "退出帮会"})},
                 {"Red: disabled", newRedButton({.text = "解散帮会", .enabled = false})},
                 {"Get", newClaim(false)},
                 {"Get: setIsGet", newClaim(true)}},
                4, 100);
  gallery->grid("A tap explains",
                {{"Help", newHelpButton({.text = rules})},
                 {"Help: width, style",
                  newHelpButton({.width = 400,
                                 .text = rules,
                                 .style = {.size = 24, .color = PVUI::getColorType("text_title1")}})},
                 {"RedHelp", newRedHelpButton({.tipText = rules})}},
                3, 96);
  // Twelve samples in three columns make four rows. Types 1 to 3 come first at their own size and
  // again below with a size given, so each column compares one type. Types 4 and 5 then take a row
  // each, with a short text, a longer one and a set size.
  gallery->grid("newButtonType…",
                {{"1", newButtonType1({.text = "前往"})},
                 {"2", newButtonType2({.text = "领取奖励"})},
                 {"3", newButtonType3({.text = "立即充值"})},
                 {"1: 128 × 45", newButtonType1({.width = 128, .height = 45, .text = "前往挑战"})},
                 {"2: 140 × 50", newButtonType2({.width = 140, .height = 50, .text = "抽1次"})},
                 {"3: 190 × 66", newButtonType3({.width = 190, .height = 66, .text = "点金"})},
                 {"4", newButtonType4({.text = "抽奖"})},
                 {"4", newButtonType4({.text = "连抽十次"})},
                 {"4: 200 × 60", newButtonType4({.width = 200, .height = 60, .text = "再来10次"})},
                 {"5", newButtonType5({.text = "购买"})},
                 {"5", newButtonType5({.text = "立即抢购"})},
                 {"5: width 190", newButtonType5({.width = 190, .text = "已售罄"})}},
                3, 100);
  // The caption can be a picture, given by `textSrc`, or text drawn in an art font. The last
  // sample also replaces the background through `src` and spaces the letters out by 12.
  gallery->grid(
      "newActivityButton",
      {{"textSrc", newActivityButton({.textSrc = ResManager::getRes(ResType::ALL_ACTIVITY, "text_lottery")})},
       {"font", newActivityButton({.font = artFont("button_desc3"), .text = "参加活动"})},
       {"src, additionalKerning", newActivityButton({.src = ResManager::getRes(ResType::MANOR, "stw_btn_bk"),
                                                     .font = artFont("button_desc3"),
                                                     .additionalKerning = 12,
                                                     .text = "探宝"})}},
      3, 100);
  return gallery;
}

}  // namespace WidgetTests

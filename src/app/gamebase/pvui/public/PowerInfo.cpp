/*
 * Builds displays of fighting power from a title picture, a number and, in some, a sign, and can
 * keep them in step with the player's power. Unless told otherwise, the factories for the player's
 * and the god ship's power and for the floating display subscribe to the combat event through
 * follow. Each event reads the power again and sets it as text. PowerNumber then calls
 * numberChanged, so that the display rearranges itself around a number of another width.
 */
#include "app/gamebase/pvui/public/PowerInfo.h"

#include "app/gamebase/mvc/OnStage.h"
#include "app/gamebase/pvui/basic/Image.h"
#include "app/gamebase/pvui/public/Counters.h"
#include "app/gamebase/pvui/public/GameLabel.h"
#include "app/gamebase/queries/GodShipQueries.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Player/PlayerEvents.h"

using namespace pv;
using ResManager::getRes;

namespace UIPublic {
namespace {

std::int64_t ownPower() { return Cache::playerCache().getCombat(); }

template <class Display>
void follow(Display& display, std::int64_t (*power)()) {
  // The handler holds the display by reference, so it must not outlive it. Updates go through
  // setText and therefore appear at once, without counting.
  OnStage::follow(display, EventType::PLAYER_COMBAT_UPDATED, [&display, power] { display.setText(power()); });
}

/// The number reaches `overlap` into the sign, if there is one.
template <class Params>
std::shared_ptr<PowerInfo> newRow(const Params& params, const std::string& title, const Node::Ptr& sign,
                                  double overlap, const std::shared_ptr<PVUI::Label>& number) {
  auto row = make<PowerInfo>(number);
  PVUI::place(*row, params);
  // Lets a colour set on the row tint title, sign and number together.
  row->setCascadeColorEnabled(true);
  row->addChild(PVUI::newImage({.style = {title}}));
  if (sign) row->addLayoutChild(sign, {.right = -overlap});
  row->addChild(number);
  row->forceDoLayout();
  return row;
}

std::shared_ptr<PowerInfo> newPowerRow(const PowerInfoParams& params, std::int64_t (*power)()) {
  auto row = newRow(
      params, params.colon ? getRes(ResType::MAIN_UI, "icon_power") : getRes(ResType::GUIDE, "text_art_fc2"),
      params.isPlus ? newPowerLabel({.text = "+"}) : nullptr, 3, newPowerLabel({.text = params.text}));
  if (!params.ignoreAutoUpdate) follow(*row, power);
  return row;
}

}  // namespace

// A running count is stopped first, or its next step would overwrite the new text. Both paths
// write through show, so the layout follows each step of a count too.
void PowerNumber::setString(const PVUI::Text& str, bool action) {
  const auto show = [this](const PVUI::Text& text) {
    number_->setText(text);
    numberChanged();
  };
  number_->stopAllActions();
  if (!action) return show(str);
  // Counting starts from the number on display: if a count to 200 is stopped at 150, a new target
  // of 300 continues from 150. If either text is not a number, nothing changes.
  const auto from = PVUI::Text(number_->getText()).toNumber(), to = str.toNumber();
  if (from && to && *to > *from) number_->runAction(countAction(0.5, *from, *to, show));
}

std::shared_ptr<PowerInfo> newPowerInfo(const PowerInfoParams& params) {
  return newPowerRow(params, ownPower);
}

std::shared_ptr<PowerInfo> newGodShipPowerInfo(const PowerInfoParams& params) {
  // Only the value read differs: this display also waits for the player's combat event. The lambda
  // captures nothing, as it must to convert to a function pointer.
  return newPowerRow(params, [] { return featureQueries<GodShipQueries>().getGodShipAllFight(); });
}

// The sign is always present here, and no event is followed, so the number stays until the caller
// sets another.
std::shared_ptr<PowerInfo> newLostPowerInfo(const LostPowerInfoParams& params) {
  return newRow(params, getRes(ResType::TITLE, "powe_gray_text"),
                newLostTitleLabel({.text = params.isAdd ? "+" : "-"}), 4,
                newLostTitleLabel({.text = params.text}));
}

FlyPowerInfo::FlyPowerInfo(const FlyPowerInfoParams& params)
    : PowerNumber(newMainUIPowerLabel({.anchorPoint = PVUI::POINT_LEFT_CENTER, .text = params.text})),
      title_(PVUI::newSprite({.src = getRes(ResType::MAIN_UI, params.isPetPower ? "pet_power_value_text"
                                                                                : "power_value_text")})) {}

// The size must be set before numberChanged, which centres the two parts within this width.
void FlyPowerInfo::build() {
  setContentSize({473, 84});
  setCascadeColorEnabled(true);
  title_->setPositionY(title_->getContentSize().height / 2);
  number()->setPositionY(number()->getContentSize().height / 2 - 4);
  addChild(title_);
  addChild(number());
  numberChanged();
}

// Centres title, gap and number as one group. With a title of 150 and a number of 200, left is
// (473 - 360) / 2 = 56.5, the title's middle is at 131.5 and the number starts at 216.5. A group
// wider than the display sticks out equally on both sides. Each new text sets both x positions
// again, which discards a horizontal move made from outside.
void FlyPowerInfo::numberChanged() {
  constexpr double gap = 10;
  const double title = title_->getContentSize().width;
  const double left = (getContentSize().width - title - gap - number()->getContentSize().width) / 2;
  title_->setPositionX(left + title / 2);
  number()->setPositionX(left + title + gap);
}

std::shared_ptr<FlyPowerInfo> newFlyPowerInfo(const FlyPowerInfoParams& params) {
  auto display = PVUI::newControl<FlyPowerInfo>(params);
  if (!params.ignoreAutoUpdate) follow(*display, ownPower);
  return display;
}

std::shared_ptr<PVUI::Widget> newPowerInfoMini(const PVUI::WidgetParams& params, const PVUI::Text& text) {
  auto badge = PVUI::newWidget(params);
  const auto picture = PVUI::newSprite(
      {.anchorPoint = PVUI::POINT_LEFT_BOTTOM, .src = getRes(ResType::PUBLIC, "fight_vip_num")});
  const auto [width, height] = picture->getContentSize();
  const auto number = newVipLabel({.x = width + 2, .y = -5, .text = text}, "vip_title", -5);
  picture->addChild(number);
  badge->addChild(picture);
  // The size is computed once from picture and number: widths of 40 and 30 give 40 + 30 - 18 = 52.
  // The height is the picture's alone.
  badge->setContentSize({width + number->getContentSize().width - 18, height});
  return badge;
}

}  // namespace UIPublic

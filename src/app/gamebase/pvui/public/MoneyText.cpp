/*
 * Shows amounts of money in three forms: a row of name, icon and amount, a plate with an icon, and
 * a pair of rows for experience and coins. The row and the plate can follow the player's balance;
 * both do so through one helper, which reads the player cache again at each money event. Their
 * labels are created in `build`, so updates may come only after it.
 */
#include "app/gamebase/pvui/public/MoneyText.h"

#include "app/common/GameDefConfig.h"
#include "app/common/GlobalUtil.h"
#include "app/common/langReader.h"
#include "app/gamebase/mvc/OnStage.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"
#include "app/modules/Player/Cache/MoneyEvents.h"
#include "app/modules/Player/PlayerCache.h"

using namespace pv;
using enum Proto::Public::EPriceUnit;

namespace UIPublic {
namespace {

std::string iconOf(EPriceUnit unit) { return ResManager::getMoneyIcon(static_cast<int>(unit)); }

// Experience and the guild contribution take their names from the language table; the other units
// are named by the game's definitions.
std::string nameOf(EPriceUnit unit) {
  if (unit == UNIT_EXP) return langReader::getString(105528);                     // experience
  if (unit == EPriceUnitGuildContribution) return langReader::getString(113079);  // contribution to the guild
  return GameDefConfig::getUnitName(static_cast<int>(unit));
}

// A unit without an event of its own is not followed, and the node keeps the amount it was given.
// The event only signals a change; the figure comes from the cache.
void followBalance(Node& node, EPriceUnit unit, std::function<void(std::int64_t)> show) {
  if (const auto* event = MoneyUpdater::getEventByPriceUnit(unit))
    OnStage::follow(node, *event, [unit, show] { show(Cache::playerCache().getMoneyByUnit(unit)); });
}

/// How far a currency's icon is moved from its usual place on a plate.
Point iconOffset(EPriceUnit unit) {
  // The y axis points up, so -1 and -3 lower the icon. Units not named here get the 3.
  if (unit == EPriceUnitGoldBind) return {0, -1};
  if (unit == EPriceUnitReputation || unit == EPriceUnitArena) return {2, -1};
  for (const EPriceUnit level :
       {EPriceUnitNimbus, EPriceUnitHonour, EPriceUnitMerit, EPriceUnitGuildContribution})
    if (unit == level) return {0, 0};
  return {0, -3};
}

PVUI::SkinStyle plateOf(const DiamondNodeParams& params) {
  if (params.bkStyle) return *params.bkStyle;
  return {.src = ResManager::getRes(ResType::PLAYER, "pack_coin_back"),
          .scale9Rect = Insets{.left = 8, .right = 8, .top = 5, .bottom = 5}};
}

}  // namespace

MoneyText::MoneyText(const MoneyTextParams& params)
    : Box(Row, PVUI::centeredRow(params.margin)), params_(params) {}

void MoneyText::build() {
  const PVUI::TextStyle& style = params_.style.moneyTextStyle;
  if (params_.isName) addChild(name_ = PVUI::newLabel({.text = nameOf(params_.unit), .style = style}));
  icon_ = PVUI::newImage({.style = {.src = iconOf(params_.unit)}});
  icon_->setScale(params_.iconScale);
  amount_ = PVUI::newLabel({.style = style});
  // The pair is ordered before anything is added, as the order of adding decides which stands on
  // the left.
  Ptr first = icon_, second = amount_;
  if (params_.isRight) std::swap(first, second);
  // The line hangs on whichever part comes first, so that it can start at the left and run across
  // both.
  if (params_.isRedLine) first->addChild(line_ = make<DrawNode>());
  // The first price has to come after the label and the line exist, since it writes to one and
  // measures it for the other.
  showPrice(params_.price);
  addChild(first, 1);  // its line lies over the second, and under whatever covers the row
  addChild(second);
  forceDoLayout();
  // The arena's unit is left out even when `autoUpdate` is set.
  if (params_.autoUpdate && params_.unit != EPriceUnitArena)
    followBalance(*this, params_.unit, [this](std::int64_t balance) { updateByInfo({.price = balance}); });
}

void MoneyText::showPrice(std::int64_t price) {
  amount_->setText((params_.isColon ? "：" : "") + (params_.isConvert
                                                        ? GlobalUtil::getCountLen(price, params_.convertValue)
                                                        : std::to_string(price)));
  if (!line_) return;
  // The line's length depends on the amount's width, so it is drawn anew with each price. An
  // amount 50 wide with a margin of 4 gives 50 + 28 + 4 = 82.
  line_->clear();
  line_->drawLine({0, 14}, {amount_->getContentSize().width + 28 + params_.margin, 14}, PVUI::COLOR_RED, 2);
}

// Fields that are not set change nothing. The name is always that of the unit given at
// construction, and a followed balance keeps to that unit too, even after `unit` has changed the
// icon. The layout is redone at the end because a new text can change the widths.
void MoneyText::updateByInfo(const Info& info) {
  if (info.name && name_) name_->setText(nameOf(params_.unit));
  if (info.unit) icon_->setSource(iconOf(*info.unit));
  if (info.price) showPrice(*info.price);
  forceDoLayout();
}

std::shared_ptr<MoneyText> newMoneyText(const MoneyTextParams& params) {
  return PVUI::newControl<MoneyText>(params);
}

DiamondNode::DiamondNode(const DiamondNodeParams& params)
    : Image({.width = params.width, .height = params.height, .style = plateOf(params)}), params_(params) {}

void DiamondNode::build() {
  Image::build();
  const bool isLeft = params_.isLeft;
  // At the default size of 117 by 32 these are 113 and 16. Icon and amount swap sides with
  // `isLeft`, each anchored at its outer edge, so that a longer amount grows inwards.
  const double right = params_.width - 4, middle = params_.height / 2;
  if (params_.type) {
    const Point offset = iconOffset(*params_.type);
    addChild(PVUI::newSprite({.x = (isLeft ? right : 0) + offset.x,
                              .y = middle + offset.y,
                              .anchorPoint = isLeft ? PVUI::POINT_RIGHT_CENTER : PVUI::POINT_LEFT_CENTER,
                              .src = iconOf(*params_.type)}));
  }
  addChild(amount_ =
               PVUI::newLabel({.x = isLeft ? 2 : right,
                               .y = middle,
                               .anchorPoint = isLeft ? PVUI::POINT_LEFT_CENTER : PVUI::POINT_RIGHT_CENTER,
                               .style = params_.style.textStyle}));
  setValue(params_.value);
  // Without a type there is neither an icon nor a balance to follow, and the plate shows what
  // `setValue` gives it.
  if (params_.type && !params_.noAutoUpdate)
    followBalance(*this, *params_.type, [this](std::int64_t balance) { setValue(balance); });
}

void DiamondNode::setValue(std::int64_t value) {
  // Kept in full for `getValue`, as the label holds only the shortened text.
  params_.value = value;
  amount_->setText(GlobalUtil::getCountLen(value));
}

std::shared_ptr<DiamondNode> newDiamondNode(const DiamondNodeParams& params) {
  return PVUI::newControl<DiamondNode>(params);
}

// Both rows are made here and only added in `build`. A hidden coin row is null, which the other
// methods check.
ExpCoin::ExpCoin(const ExpCoinParams& params)
    : Box(Row, {.margin = 0, .autoSize = true}),
      exp_(newMoneyText({.unit = UNIT_EXP, .margin = 4, .style = {{.size = 22}}})),
      money_(params.isHideCoin ? nullptr : newMoneyText({.margin = 4, .style = {{.size = 22}}})) {}

void ExpCoin::build() {
  // A fixed width, so that the coins begin at one place, however much experience there is.
  exp_->setContentSize({141, exp_->getContentSize().height});
  addChild(exp_);
  if (money_) addChild(money_);
  forceDoLayout();
}

void ExpCoin::updateByInfo(const Info& info) {
  // An unset field is passed on unset, so that row keeps its amount.
  exp_->updateByInfo({.price = info.exp});
  if (money_) money_->updateByInfo({.price = info.money});
}

std::shared_ptr<ExpCoin> createExpCoin(const ExpCoinParams& params) {
  return PVUI::newControl<ExpCoin>(params);
}

}  // namespace UIPublic

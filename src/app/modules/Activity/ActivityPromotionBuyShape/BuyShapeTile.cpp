/*
 * Shows one item of the limited-time offer and buys a single piece of it after a question. `setUp`
 * first decides whether the item is a pet, because the power, the preview and the wording of the
 * question depend on that. Later offers pass through `refresh`, which changes only the stock text
 * and whether buying is allowed.
 */
#include "app/modules/Activity/ActivityPromotionBuyShape/BuyShapeTile.h"

#include <algorithm>

#include "app/common/langReader.h"
#include "app/gamebase/item/ItemCell.h"
#include "app/gamebase/item/ItemConfig.h"
#include "app/gamebase/pvui/public/PowerInfo.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/AlertManager.h"
#include "app/managers/MsgManager.h"
#include "app/managers/ResManager.h"
#include "app/modules/Activity/ActivityComs.h"
#include "app/modules/Activity/ActivityPromotionBuy/PromotionPurchase.h"
#include "app/modules/Activity/Kit/ItemArea.h"
#include "app/modules/Activity/Kit/ItemModel.h"

using ActivityComs::picture;
using langReader::getString;

namespace {

struct Display {
  int itemCode;
  const char* name;  // the picture of its name
  bool isPet = false;
};
constexpr Display DISPLAYS[] = {{30111363, "img_pet", true}, {12031001, "img_weapon2"},
                                {12011001, "img_weapon1"},   {12020001, "img_weapon3"},
                                {12041001, "img_weapon4"},   {12101001, "img_cloth"},
                                {12201002, "img_wind"}};

// The pet is previewed through these two items, not through the item code that is sold.
constexpr int PET_PIECES = 32011018, PET_COLLAR = 30690252;
constexpr int PET_POWER = 760, LOOK_POWER = 1200;
constexpr int NO_DISCOUNT = 10;
constexpr pv::Size PREVIEW{120, 200};

}  // namespace

void BuyShapeTile::setUp() {
  const auto* display = std::ranges::find(DISPLAYS, offer_.itemCode, &Display::itemCode);
  const bool isKnown = display != std::end(DISPLAYS);
  // An item that isn't in the table counts as a pet, and its name picture is hidden.
  isPet_ = !isKnown || display->isPet;

  ui.setVisible("name", isKnown);
  if (isKnown) ui.setPicture("name", picture(display->name));
  const std::string badge = ResManager::getRes(ResType::MALL, "discount_" + std::to_string(offer_.discount));
  // Marks items without a real discount: 0 and 10 show "limited", 7 doesn't.
  ui.setVisible("limited", offer_.discount == 0 || offer_.discount == NO_DISCOUNT);
  ui.setVisible("discount", !badge.empty());
  if (!badge.empty()) ui.setPicture("discount", badge);
  ui.setChild("power", UIPublic::newPowerInfo({.anchorPoint = PVUI::POINT_RIGHT_CENTER,
                                               .text = isPet_ ? PET_POWER : LOOK_POWER,
                                               .isPlus = true,
                                               .ignoreAutoUpdate = true}));
  ui.setChild("price", ActivityComs::newVipPrice({.price = offer_.price, .isOriginal = true}));
  ui.setChild("nowPrice", ActivityComs::newVipPrice({.price = offer_.nowPrice}));
  ui.setText("buy", getString(120348));  // buy now
  ui.onTap("buy", [this] { onBuy(); });
  // Needs `isPet_`, so it can't move above the lookup.
  showPreview();
  refresh(offer_);
}

void BuyShapeTile::showPreview() {
  // Replaces the code for the model and the preview only. `onBuy` still sends the code from the
  // offer.
  const int itemCode = isPet_ ? PET_PIECES : offer_.itemCode;
  // Without a config row there is no model, but the preview area is still added.
  if (const ItemRow* item = ItemConfig::getInfoByCode(itemCode)) ui.setChild("model", newItemModel(*item));
  ui.setChild("preview", newItemArea(PREVIEW, {itemCode}));
  if (isPet_) ui.setChild("collar", newItemCell({.size = 0.7 * ITEM_CELL_DEFAULT_SIZE, .item = PET_COLLAR}));
}

// Copies only `canBuy`, so the price in the question stays the one drawn on the tile.
void BuyShapeTile::refresh(const Offer& offer) {
  offer_.canBuy = offer.canBuy;
  ui.setText("stock", getString(115312, offer.totalNum, offer.leftAmount));  // limit %s, left %s
}

void BuyShapeTile::onBuy() {
  // Stops before the question, so a sold-out or closed offer ends in a tip and sends nothing.
  if (!offer_.canBuy) return MsgManager::showRollTipsMsg(getString(120319));  // not now
  // Copies the item code, so the callback doesn't read the tile. The amount is left at its default
  // of 1.
  const auto buy = [itemCode = offer_.itemCode] {
    buyPromotionItem(EActiveType::EActiveTypePromotionBuyShopNewShape, itemCode);
  };
  AlertManager::show({.title = getString(111406),  // sale for a limited time
                      .contentText = getString(isPet_ ? 120295 : 120451, offer_.nowPrice),
                      .contentTextWidth = 400,
                      .yes_no = true,
                      .yesText = getString(105304),  // buy
                      .noText = getString(111408),   // cancel
                      .mask = true,
                      .onYes = owned(buy)},
                     "buyShape");
}

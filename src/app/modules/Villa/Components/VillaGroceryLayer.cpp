/*
 * Shows one of two shops at a time and sends the player's wishes to the server as events. A tap on
 * a tab only asks for the other shop; updateView then takes the answer from the estate's cache and
 * redraws the price of a refresh, the countdown and the goods. Two fields keep the states apart:
 * moneyType_ is the shop on show, chosen_ the one last tapped, and a refresh is possible only
 * while they agree. When the countdown ends, the current shop is asked for again.
 */
#include "app/modules/Villa/Components/VillaGroceryLayer.h"

#include "app/common/CountDownUtil.h"
#include "app/common/Lang.h"
#include "app/gamebase/item/ItemDetails.h"
#include "app/gamebase/item/ItemPicture.h"
#include "app/gamebase/mvc/LayoutTabs.h"
#include "app/gamebase/pvui/GradeStyle.h"
#include "app/gamebase/pvui/custom/LayoutRows.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/gamedefine/server/SystemParamDef.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Villa/VillaCache.h"
#include "app/modules/Villa/VillaEvents.h"
#include "app/modules/Villa/VillaWork.h"
#include "config/Items.h"
#include "engine/core/Limits.h"
#include "engine/nodes/Label.h"

using namespace EventType;
using Cache::villaCache;
using EventDispatcher::dispatchEvent;

namespace {

constexpr int COIN_TYPE = 1, YUANBAO_TYPE = 2;
constexpr std::size_t MOST_GOODS = 60;
constexpr LayoutTabs TABS{
    .prefix = "btn_shop_", .count = 2, .dimCaption = "text_1", .brightCaption = "text_2"};
constexpr RowOptions GOODS{
    .layout = ResDefine::VILLA_GROCERYITEM_LAYOUT_PATH, .height = 326, .columns = 3, .width = 212};

// Gives 0 when the grocery has no slot, and the requests then carry that 0.
int slot() { return villaCache().getSlotByBuildId(number(Define::EVILLAHOUSETYPE::grocery)).value_or(0); }

std::string coinPath(int shop) {
  using enum Define::EMoneyType;
  return ResDefine::getCoinPath(number(shop == YUANBAO_TYPE ? mtYuanbao : mtMoney));
}

// Null if the shop has no row or its row doesn't list the item, so callers must check before they
// read a price.
const BuildingRow::Shop::Goods* findGoods(int shop, int itemId) {
  const BuildingRow::Shop* row = VillaCache::getGroceryData(shop);
  if (!row) return nullptr;
  const auto goods = row->items.find(itemId);
  return goods == row->items.end() ? nullptr : &goods->second;
}

}  // namespace

VillaGroceryLayer::VillaGroceryLayer() : Screen(ResDefine::VILLA_GROCERYLAYER_LAYOUT_PATH) {}

void VillaGroceryLayer::setUp(const std::any&) {
  ui.onTap("btn_close", [this] { closeView(); });
  ui.onTap("btn_refresh", [this] { refresh(); });
  TABS.onTap(ui, [this](int shop) { chooseShop(shop); });
  TABS.select(ui, moneyType_);
}

// With shop 1 on show, a tap on 2 and then on 1 finds the old value 2 and asks again. One more tap
// on 1 finds 1 on both sides and returns.
void VillaGroceryLayer::chooseShop(int shop) {
  // The last answer is the one on show. So whoever taps back before the other shop has answered must ask
  // again for the shop that he still sees.
  if (std::exchange(chosen_, shop) == shop && shop == moneyType_) return;
  TABS.select(ui, shop);
  dispatchEvent(VILLA_GROCERY_INFO, {.Villatype = shop, .slot = slot()});
}

void VillaGroceryLayer::updateView(const std::any&) {
  const VillaGrocery& grocery = villaCache().getVillaGroceryData();
  // The answer decides both fields, whatever was tapped in the meantime. From here on they agree,
  // which lets refresh work again.
  moneyType_ = chosen_ = grocery.type;
  TABS.select(ui, moneyType_);
  const Cost* price = VillaCache::getGroceryUpDataConsume(grocery.count, grocery.type);
  // No price means that no further refresh is to be had. refresh checks this value itself and
  // doesn't rely on the hidden button.
  updataConsume_ = price ? std::optional(price->count) : std::nullopt;
  ui.setPicture("img_refresh", coinPath(grocery.type));
  ui.setVisible("img_refresh", price != nullptr);
  ui.setText("refresh_price", price ? std::to_string(price->count) : "刷新次数已达上限");
  ui.setVisible("btn_refresh", price != nullptr);
  ui.setMeaning("btn_refresh", std::tuple(moneyType_, updataConsume_, grocery.refreshTime));
  setUpdataTime(grocery.refreshTime);
  setGoodsItemShow(grocery.item);
}

void VillaGroceryLayer::setGoodsItemShow(const std::vector<int>& itemIds) {
  auto shown = pv::Limit::first(itemIds, MOST_GOODS, "goods of the grocery");
  // 0 keeps the place of what was bought, so that nothing moves under the finger.
  if (std::ranges::all_of(shown, [](int itemId) { return itemId == 0; })) shown = {};
  // Holds for an empty answer as well as for one of nothing but zeros. A list such as 0, 7, 0
  // keeps its three cells, two of them marked as sold.
  ui.setVisible("sold_out", shown.empty());
  // The same item may cost coins in the one shop and ingots in the other.
  std::vector<std::pair<int, int>> offers;
  for (const int itemId : shown) offers.emplace_back(itemId, moneyType_);
  ui.setRows("goods", offers, GOODS, [this](const Layout& cell, const auto& offer) {
    const int itemId = offer.first;
    cell.setVisible("sold", itemId == 0);
    cell.setVisible("offer", itemId != 0);
    // A sold place has the id 0. Each lookup below therefore has a fallback for an item or goods
    // row that isn't found.
    const ItemRow* item = srditemReader::getItemConfig(itemId);
    const auto* goods = findGoods(moneyType_, itemId);
    cell.setChild("picture", item ? newItemPicture(*item) : nullptr);
    cell.setText("name", item ? item->name : "");
    cell.get<pv::Label>("name")->updateStyle(PVUI::gradeStyle(item ? item->color : 0));
    cell.setPicture("img_price", coinPath(moneyType_));
    cell.setVisible("count", goods && goods->giveCount > 1);
    if (goods) {
      cell.setText("count", goods->giveCount);
      cell.setText("price", Lang::ClientTexts("common_item_price") + std::to_string(goods->moneyCount));
    }
    cell.onTap("btn_buy", [this, itemId] { buy(itemId); });
    cell.onTap("btn_tip", [itemId] { PVUI::showItemPreview(itemId); });
  });
  PVUI::showFerryBelow(ui, *ui.get<pv::ScrollView>("goods"));
}

// Counts down to the next goods and asks for them at the end. If the time has already passed, it
// asks after a pause that doubles with each such answer: 2, 4, 8 seconds. The first answer with a
// time still to come sets the pause back to 2.
void VillaGroceryLayer::setUpdataTime(std::int64_t refreshTime) {
  const auto show = [this](std::int64_t seconds) {
    ui.setText("time_text", CountDownUtil::formatTime(seconds * 1000, "h:m:s"));
  };
  const auto ask = [this] {
    ui.setVisible("next_goods", false);
    dispatchEvent(VILLA_GROCERY_INFO, {.Villatype = moneyType_, .slot = slot()});
  };
  const std::int64_t left = VillaWork::secondsLeft(refreshTime);
  ui.setVisible("next_goods", left >= 0);
  if (left < 0) {
    countDown_ = scheduleOnce(pause_, ask);
    // The timer above has already taken the old length, so the doubling counts from the next
    // attempt.
    pause_ *= 2;
    return;
  }
  pause_ = FIRST_PAUSE;
  // With 5 seconds left this shows 5 at once. The timer below runs for 6 and shows one less than
  // its rest, so that it ends on 0 and not on 1.
  show(left);
  // 0:0:0 stays for a second, too.
  countDown_ = countDown(
      left + 1, [show](std::int64_t rest) { show(std::max<std::int64_t>(rest - 1, 0)); }, ask);
}

// Compares with the purse of the shop on show. An empty purse fails even at a price of 0.
bool VillaGroceryLayer::canPay(std::int64_t price) const {
  const PlayerCache& player = Cache::playerCache();
  const std::int64_t money = moneyType_ == COIN_TYPE ? player.getPlayerCoin() : player.getPlayerYB();
  return money > 0 && money >= price;
}

void VillaGroceryLayer::refresh() {
  if (!updataConsume_ || chosen_ != moneyType_) return;  // the other shop is on its way
  if (!canPay(*updataConsume_))
    return MsgManager::showRollTipsMsg(moneyType_ == COIN_TYPE ? "金币不足" : "元宝不足");
  dispatchEvent(VILLA_REFSHFROCERY, {.Villatype = moneyType_, .slot = slot()});
}

void VillaGroceryLayer::buy(int itemId) const {
  const auto* goods = findGoods(moneyType_, itemId);
  // Goods without a row count as a price of 0, so that only an empty purse stops the request for
  // them.
  if (!canPay(goods ? goods->moneyCount : 0)) {
    const char* text = moneyType_ == COIN_TYPE ? "common_tips_coin" : "common_tips_yuanbao";
    return MsgManager::showRollTipsMsg(Lang::ClientTexts(text));
  }
  dispatchEvent(VILLA_REQSHOPPING, {.Villatype = moneyType_, .itemId = itemId, .slot = slot()});
}

/*
 * Lets the player choose a quantity for one kind of goods and sends the purchase through the shop
 * controller. Every step button goes through quantityAfter, which keeps the quantity within its
 * bounds, and then through showQuantity, which updates the count, the total and the greyed
 * buttons. News from the shop only refreshes the greying.
 */
#include "app/modules/Shop/Components/ShopBuyConfirm.h"

#include "app/common/langReader.h"
#include "app/gamebase/item/ItemPicture.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Shop/ShopController.h"
#include "app/modules/Shop/ShopEvents.h"
#include "config/Items.h"

static constexpr std::pair<const char*, int> STEPS[] = {
    {"btn_add1", 1}, {"btn_sub1", -1}, {"btn_add10", 10}, {"btn_sub10", -10}};

ShopBuyConfirm::ShopBuyConfirm() : Screen(ResDefine::SHOP_CONFIRM_VIEW_LAYOUT_PATH) {}

void ShopBuyConfirm::setUp(const std::any& values) {
  choice_ = valuesOf<ShopChoice>(values);
  ui.onTap("close", [this] { closeView(); });
  const GoodsRow* goods = ShopCache::getGoodsInfoByTypeAndId(choice_.shopType, choice_.id);
  if (!goods) return;
  // A copy, so that the price for the total does not depend on the table row.
  goods_ = *goods;
  const ItemRow* item = srditemReader::getItemConfig(goods->itemId);
  ui.setChild("picture", item ? newItemPicture(*item) : nullptr);
  ui.setText("txt_name", goods->itemName);
  ui.setText("txt_price", goods->moneyCount);
  for (const char* icon : {"img_price", "img_total"})
    ui.setPicture(icon, ResDefine::getCoinPath(goods->moneyType));
  for (const auto& [button, pieces] : STEPS)
    ui.onTap(button, [=, this] { showQuantity(quantityAfter(pieces)); });
  ui.onTap("btn_confirm", [this] { buy(); });
  showQuantity(1);
  listen(EventType::SHOP_GOODS_CHANGED, &ShopBuyConfirm::showSteps);
}

// When the shop lacks the goods, setUp stops early and leaves goods_ empty. The window then closes
// here.
void ShopBuyConfirm::_showComplete() {
  if (!goods_) closeView();
}

std::optional<std::int64_t> ShopBuyConfirm::cap() const {
  const auto left = Cache::shopCache().getLimitNum(choice_.shopType, choice_.id);
  if (left.system >= 0) return left.system;  // even if the player's own limit is lower
  if (left.person >= 0) return left.person;
  return {};
}

// With 1 chosen and a cap of 5, +10 gives 11 and is cut to 5, while -10 gives -9 and is raised to
// 0. The cap applies to steps upwards only.
std::int64_t ShopBuyConfirm::quantityAfter(int pieces) const {
  const auto most = cap();
  if (pieces == 1 && most && quantity_ >= *most) return quantity_;
  const std::int64_t quantity = std::max<std::int64_t>(quantity_ + pieces, 0);
  return pieces > 0 && most ? std::min(quantity, *most) : quantity;
}

// Needs goods_ for the price. In setUp the step buttons are bound only after it has been set.
void ShopBuyConfirm::showQuantity(std::int64_t quantity) {
  quantity_ = quantity;
  ui.setText("txt_count", quantity);
  ui.setText("txt_total", quantity * goods_->moneyCount);
  showSteps();
}

void ShopBuyConfirm::showSteps() {
  // A step that leads back to the present quantity is greyed: at 0 that holds for both minus
  // buttons, at a cap of 5 with 5 chosen for both plus buttons.
  for (const auto& [button, pieces] : STEPS)
    ui.get(button)->setDiscolored(quantityAfter(pieces) == quantity_);
}

void ShopBuyConfirm::buy() {
  if (quantity_ == 0) return MsgManager::showRollTipsMsg(langReader::getString(105310));  // enter a quantity
  ShopController::get().reqBuyItem(choice_.shopType, choice_.id, quantity_);
}

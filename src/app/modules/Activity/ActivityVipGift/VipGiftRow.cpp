/*
 * Draws the gift of one VIP level from the cached progress of its activity and sends the purchase.
 * Entering the scene, a progress message for this activity and a change of the VIP level all end
 * in the same refresh, which looks the gift up by its level and hands it to show. What show leaves
 * in `canBuy_` and `price_` decides what a later tap does.
 */
#include "app/modules/Activity/ActivityVipGift/VipGiftRow.h"

#include <algorithm>

#include "app/common/langReader.h"
#include "app/gamebase/item/ItemDisplayComponents.h"
#include "app/modules/Activity/ActivityCache.h"
#include "app/modules/Activity/Kit/ActivityPage.h"
#include "app/modules/Activity/Kit/RewardButton.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Player/PlayerEvents.h"
#include "app/modules/Public/ViewEvents.h"
#include "schema/remote/command.h"

using EventDispatcher::dispatchEvent;
using langReader::getString;

VipGiftRow::VipGiftRow(ActivityPtr activity, std::int64_t vipLevel)
    : Component("0_UIEdit/activity_vip_gift.layout"), activity_(std::move(activity)), vipLevel_(vipLevel) {}

void VipGiftRow::setUp() {
  head_ = ActivityComs::newItemHeadTitle({});
  ui.setChild("head", head_);
  listPriceLine_ = ActivityComs::newVipPrice({.isOriginal = true, .style = {.size = 22}});
  ui.setChild("listPrice", listPriceLine_);
  priceLine_ = ActivityComs::newVipPrice({.style = {.size = 22}});
  ui.setChild("price", priceLine_);
  button_ = newRowButton({.width = 150, .height = 56, .onClick = [this] { onTap(); }});
  ui.setChild("button", button_);
}

void VipGiftRow::entered() {
  listen(Proto::Command::EGateCommand::ECmdGateActiveMsg, &VipGiftRow::onProgress);
  listen(EventType::PLAYER_VIP_UPDATED, &VipGiftRow::refresh);
  refresh();
}

// The message only says that something changed; refresh reads the values from the cache.
void VipGiftRow::onProgress(const Proto::Public::SActiveMsg& message) {
  if (message.activeId == activity_->id) refresh();
}

void VipGiftRow::refresh() {
  const auto& gifts = Cache::activityCache().getActivityMsgById(activity_->id).list();
  const auto gift =
      std::ranges::find(gifts, vipLevel_, [](const pv::Json& each) { return each["vip_level"].toInteger(); });
  // If the progress has no gift of this level, the row keeps what it last showed.
  if (gift != gifts.end()) show(*gift);
}

void VipGiftRow::show(const pv::Json& gift) {
  const std::int64_t left = gift["buy_p_li"].toInteger();
  price_ = gift["pre_pri"].toInteger();
  head_->setString(getString(120262, vipLevel_, left));  // gifts of VIP %s, %s left
  ui.setChild("items", newItemRow(ActivityJson::rewardsOf(gift["items"]),
                                  {.anchorPoint = PVUI::POINT_LEFT_CENTER, .most = 4}));
  listPriceLine_->setString(gift["ori_pri"].toInteger());
  priceLine_->setString(price_);

  const int vip = Cache::playerCache().getPlayerVip();
  // A player without VIP cannot buy, even a gift of level 0. At VIP 3 the gift of level 3 is for
  // sale, while that of level 4 gets the caption to raise the level.
  canBuy_ = vip > 0 && vip >= vipLevel_;
  button_->setText(getString(canBuy_ ? 120261 : vip > 0 ? 120260 : 120259));  // buy, raise, become a VIP
  button_->setSkinStyle(/*isOrangeStyle=*/canBuy_);
  // Only a buyer can meet a disabled button, when none are left. For the others it stays enabled,
  // since their tap opens the VIP module.
  button_->setEnabled(!canBuy_ || left > 0);
  ui.setMeaning("button", std::pair(canBuy_, price_));
}

void VipGiftRow::onTap() {
  if (!canBuy_) return openModule(ModuleType::VIP, {.closeOthers = false});
  // pay %s ingots for the gifts of VIP %s?
  askOnceADay({.contentText = getString(120265, price_, vipLevel_), .alertType = "vip_gift_buy"},
              owned([this] { buy(); }));
}

// Buys a single gift, named by its VIP level and not by its place in the list.
void VipGiftRow::buy() const {
  dispatchEvent(EventType::ACTIVITY_GET_REWARD_RES,
                {{.activeCode = activity_->code,
                  .jsonStr = pv::Json().set("vip_level", vipLevel_).set("num", 1).print()}});
}

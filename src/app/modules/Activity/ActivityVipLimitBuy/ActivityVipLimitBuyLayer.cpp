/*
 * Joins the offers in the view data with the sold counts in the progress and the player's VIP
 * level, and shows each result as a row. The layer builds the whole list of packs anew on every
 * refresh, and a change of the VIP level or of the numbers sold leads there too. A row keeps the
 * pack it was last given, so that a tap can either ask for a confirmation and send the purchase,
 * or open the recharge.
 */
#include "app/common/HtmlUtil.h"
#include "app/common/langReader.h"
#include "app/gamebase/item/ItemDisplayComponents.h"
#include "app/gamebase/pvui/basic/TileList.h"
#include "app/gamebase/pvui/public/MoneyText.h"
#include "app/modules/Activity/Kit/ActivityPage.h"
#include "app/modules/Activity/Kit/RewardButton.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Player/PlayerEvents.h"

using langReader::getString;

namespace {

constexpr int REWARD_CELLS = 4;

struct Pack {
  std::int64_t vipLevel = 0;  // that it needs; also its name in purchases
  std::vector<Reward> rewards;
  std::int64_t listPrice = 0, price = 0;
  std::int64_t ownLimit = 0, ownCount = 0;  // of this player
  std::int64_t limit = 0, count = 0;        // of the whole server
  bool canBuy = false;                      // else the button leads to the recharge

  // A limit of 0 counts as sold out, since 0 >= 0.
  bool isSoldOut() const { return count >= limit; }
};

/// Ignores how many have been sold, so that a refresh does not swallow a tap.
bool isSameEntry(const Pack& a, const Pack& b) {
  // A pack with 10 sold and the same pack with 11 sold are one entry. A changed price or `canBuy`
  // makes it another, because the tap would then cost or do something else.
  return a.vipLevel == b.vipLevel && a.price == b.price && a.canBuy == b.canBuy;
}

// The counts in `perRec` and `sevRec` carry no level: they belong to the offer at the same
// position in the view data.
std::vector<Pack> packsOf(const pv::Json& viewData, const pv::Json& progress) {
  std::vector<Pack> packs;
  std::size_t index = 0;
  const int level = Cache::playerCache().getPlayerVip();
  for (const pv::Json& pack : viewData["data"].list()) {
    // Taken before the check below, so that a skipped offer still uses up its position. If the
    // offer at 1 has no numeric `num`, the one at 2 still reads its counts at 2, though it becomes
    // the second pack.
    const std::size_t position = index++;
    if (!pack["num"].isNumber()) continue;
    packs.push_back({.vipLevel = pack["condt"].toInteger(),
                     .rewards = ActivityJson::rewardsOf(pack["rewards"]),
                     .listPrice = pack["ori_pri"].toInteger(),
                     .price = pack["pre_pri"].toInteger(),
                     .ownLimit = pack["num"].toInteger(),
                     .ownCount = progress["perRec"].at(position).toInteger(),
                     .limit = pack["totalNum"].toInteger(),
                     .count = progress["sevRec"].at(position).toInteger(),
                     .canBuy = level > 0 && level >= pack["condt"].toInteger()});
  }
  return packs;
}

// Only the count is coloured: red at 0, green from 1 on. It goes into the text as markup, so the
// line has to be a rich text.
pv::Node::Ptr newCountLine(int textId, std::int64_t count, std::int64_t limit, pv::Point anchor) {
  const std::string coloured =
      HtmlUtil::formatString(std::to_string(count), count == 0 ? "#ff4949" : "#1eba16");
  return PVUI::newRichText(
      {.anchorPoint = anchor, .text = getString(textId, coloured, limit), .style = {.size = 22}});
}

// The list price and the price to pay look alike but for the red line, which `isOld` turns on.
pv::Node::Ptr newPrice(std::int64_t price, bool isOld) {
  return UIPublic::newMoneyText({.anchorPoint = PVUI::POINT_LEFT_CENTER,
                                 .unit = UIPublic::EPriceUnit::EPriceUnitDiamond,
                                 .price = price,
                                 .isRedLine = isOld,
                                 .margin = 3,
                                 .style = {.moneyTextStyle = {.size = 22}}});
}

/// A pack, with a button that buys it for players of the level, and leads the others to the recharge.
class PackRow : public Component {
 public:
  explicit PackRow(EActiveType code) : Component("0_UIEdit/activity_vip_pack.layout"), code_(code) {}

  void setState(const Pack& pack) {
    // Kept for onTap, which runs later and needs the level, the price and `canBuy` as they are
    // shown.
    pack_ = pack;
    ui.setText("title", getString(2076306, pack.vipLevel));  // offers for VIP %s
    ui.setChild("rewards",
                newItemRow(pack.rewards,
                           {.anchorPoint = PVUI::POINT_LEFT_CENTER, .scale = 0.86, .most = REWARD_CELLS}));
    ui.setChild("listPrice", newPrice(pack.listPrice, true));
    ui.setChild("price", newPrice(pack.price, false));
    // sold: %s of %s
    ui.setChild("count", newCountLine(2076301, pack.count, pack.limit, PVUI::POINT_LEFT_CENTER));
    // bought: %s of %s
    ui.setChild("ownCount", newCountLine(2076304, pack.ownCount, pack.ownLimit, PVUI::POINT_CENTER));
    const int level = Cache::playerCache().getPlayerVip();
    // Without `canBuy` the level tells two cases apart: a player of VIP 2 before a pack for VIP 5
    // is told to raise the level, one of level 0 to become a VIP.
    button_->setText(getString(pack.canBuy ? 2076309 : level > 0 ? 2076311 : 2076312));  // buy, raise, become
    button_->setSkinStyle(/*isOrangeStyle=*/pack.canBuy);
    // Once the server's stock is gone, the sold-out mark takes the place of the button and of the
    // player's own count. The own limit has no part in this.
    ui.setVisible("soldOut", pack.isSoldOut());
    ui.setVisible("buy", !pack.isSoldOut());
    ui.setVisible("ownCount", !pack.isSoldOut());
  }

 private:
  void setUp() override {
    ui.setText("listCaption", getString(2076302));   // list price
    ui.setText("priceCaption", getString(2076303));  // price
    button_ = newRowButton({.width = 156, .height = 54, .onClick = [this] { onTap(); }});
    ui.setChild("buy", button_);
  }

  void onTap() {
    // The button serves both kinds of players, so this check has to come before the question about
    // paying.
    if (!pack_.canBuy) return openRecharge();
    // pay %s ingots for the offer of VIP %s?
    askOnceADay({.title = getString(2076307),  // buy an offer
                 .contentText = getString(2076308, pack_.price, pack_.vipLevel),
                 .yesText = getString(2076309),  // buy
                 .noText = getString(2076310),   // think again
                 .alertType = "activity_vip_store_sign"},
                owned([code = code_, level = pack_.vipLevel] {
                  // The request names the pack by its level, under `condt`, and asks for one. Code
                  // and level were copied when the question was put, so a refresh of the row in
                  // the meantime does not change which pack is bought.
                  const std::string what = pv::Json().set("condt", level).set("totalNum", 1).print();
                  EventDispatcher::dispatchEvent(EventType::VIPLIMITBUY_GETREWARD,
                                                 {{.activeCode = code, .jsonStr = what}});
                }));
  }

  EActiveType code_;
  Pack pack_;
  std::shared_ptr<PVUI::Button> button_;
};

/// Packs at a reduced price, one for each VIP level, as long as the server has some left.
class ActivityVipLimitBuyLayer : public ActivityPage {
 public:
  using ActivityPage::ActivityPage;

 private:
  void setUp() override {
    addChild(ActivityComs::newCommonTitle(activity(), {.y = ActivityComs::listHeight}));
    // The rows get only the activity's code on creation; the pack reaches them through setState.
    list_ = PVUI::newTileList<Pack>(
        {.x = 3,
         .height = ActivityComs::listHeight - 150,
         .colCount = 1,
         .itemTemplate = [code = activity().code] { return pv::make<PackRow>(code); }});
    addChild(list_);
  }

  // Both events rebuild all packs. The VIP level matters here because packsOf works `canBuy` out
  // from it, and no row does so by itself.
  void shown() override {
    listen(EventType::PLAYER_VIP_UPDATED, &ActivityVipLimitBuyLayer::refresh);
    listen(EventType::VIPLIMITBUY_NUM_UPDATE, &ActivityVipLimitBuyLayer::refresh);
  }

  void refresh() override { list_->setDataProvider(packsOf(viewData(), progress())); }

  std::shared_ptr<PVUI::TileList<Pack>> list_;
};

ACTIVITY_PAGE(ActivityVipLimitBuyLayer, {.activeTemplate = EActiveTemplate::EActiveTemplateVipLimitBuy,
                                         .height = ActivityComs::listHeight});

}  // namespace

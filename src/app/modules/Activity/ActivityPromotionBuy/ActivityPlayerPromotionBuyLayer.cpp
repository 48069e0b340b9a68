/*
 * Shows the offers of a promotion as a paged row of tiles and starts a purchase from a tile. The
 * page waits for the push command that belongs to its activity code, and each push replaces the
 * data of the tile view. A tile keeps a copy of its offer, draws itself from it, and on a tap
 * sends that offer on as a mall event. The activity code also decides what a tile's two lower
 * texts say.
 */
#include "app/common/langReader.h"
#include "app/gamebase/item/ItemCell.h"
#include "app/gamebase/item/ItemsUtil.h"
#include "app/gamebase/pvui/basic/PageTileView.h"
#include "app/gamebase/pvui/public/BuyWindow.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"
#include "app/modules/Activity/Kit/ActivityPage.h"
#include "app/modules/Mall/MallEvents.h"
#include "app/modules/Public/ViewEvents.h"
#include "schema/remote/command.h"

using EventDispatcher::dispatchEvent;
using langReader::getString;
using Proto::Command::EPublicCommand;
using Proto::Game::SNewPromotionBuyItemsMsg;
using Proto::Game::SPanicBuyItemMsg;
using Proto::Public::EPriceUnit;
using enum EActiveType;

namespace Proto::Game {

/// How many are left changes with each purchase.
static bool isSameEntry(const SPanicBuyItemMsg& a, const SPanicBuyItemMsg& b) {
  // Stock, limit and `canBuy` are left out, so an offer that goes from 5 left to 4 is still the
  // same entry, while a new price makes it another one. Argument-dependent lookup can find this
  // function because it stands in the message's own namespace.
  return a.itemCode == b.itemCode && a.nowPrice == b.nowPrice;
}

}  // namespace Proto::Game

namespace {

// The mall's own shop and article for all promotions
constexpr int PROMOTION_SHOP = 2030, PROMOTION_ARTICLE = 30130001;
// One row of four, so nine offers take three pages.
constexpr int TILES_A_PAGE = 4;
constexpr double TILE_GAP = 10;

/// One article: its former price in a timed promotion, or how many are left in the shop.
class PromotionTile : public Component {
 public:
  explicit PromotionTile(EActiveType code)
      : Component("0_UIEdit/activity_promotion_tile.layout"), code_(code) {}

  // Hides the badge as well as showing it, so nothing of an earlier offer remains when a tile gets
  // another one. Needs `cell_`, so `setUp` has to run first.
  void setState(const SPanicBuyItemMsg& offer) {
    offer_ = offer;
    const auto item = ItemsUtil::createItemData({.itemCode = offer.itemCode});
    ui.setText("name", item ? item->getName() : "");
    // Without item data the name is empty, and its colour doesn't matter.
    if (item) ui.setColor("name", item->getNameColor());
    cell_->setItem(item);
    // A discount of 7 asks for the picture "discount_7". An empty result hides the badge.
    const std::string badge = ResManager::getRes(ResType::MALL, "discount_" + std::to_string(offer.discount));
    ui.setVisible("discount", !badge.empty());
    if (!badge.empty()) ui.setPicture("discount", badge);
    ui.setText("limit", getString(105307) + std::to_string(offer.buyLimit));  // limit:
    showPrices();
    ui.setEnabled("buy", offer.canBuy);
  }

 private:
  void setUp() override {
    cell_ = newItemCell({.size = 84});
    ui.setChild("cell", cell_);
    ui.setText("buy", getString(109728));  // buy
    // Reads the offer at the time of the tap, so the purchase matches what the tile shows then.
    ui.onTap("buy", [this] { buy(); });
  }

  // In a timed promotion both texts are prices, otherwise the upper one counts the stock.
  void showPrices() {
    const bool isTimed = code_ == EActiveTypePromotionBuyLimitTimeNew;
    if (isTimed) {
      ui.setText("second", getString(120247) + std::to_string(offer_.price));    // before
      ui.setText("third", getString(120248) + std::to_string(offer_.nowPrice));  // price now:
    } else {
      ui.setText("second", getString(105308) + std::to_string(offer_.leftAmount));  // left:
      ui.setText("third", getString(105321) + std::to_string(offer_.nowPrice));     // price:
    }
    // Measured only after both texts are set, since their widths depend on the amounts.
    const pv::Node &second = *ui.get("second"), &third = *ui.get("third");
    // The stock text isn't a price, so its width is ignored. With widths of 80 above and 60 below
    // and the lower text at x = 100, the diamond stands at 184 on the upper line in a timed
    // promotion, and at 164 on the lower line otherwise.
    const double width = std::max(isTimed ? second.getContentSize().width : 0, third.getContentSize().width);
    ui.get("diamond")->setPosition(third.getPositionX() + width + 4,
                                   (isTimed ? second : third).getPositionY());
  }

  // The outer codes are the same for all promotions. The real article travels in `item`, where
  // `shopCode` holds the activity code as a number, which `PromotionPurchase` turns back into an
  // `EActiveType`.
  void buy() const {
    dispatchEvent(EventType::MALL_QUICK_BUY, {.shopCode = PROMOTION_SHOP,
                                              .itemCode = PROMOTION_ARTICLE,
                                              .amount = 1,
                                              .buyCategory = UIPublic::BUY_PROMOTION_CATEGORY,
                                              .item = PromotedArticle{.limitAmount = offer_.buyLimit,
                                                                      .itemCode = offer_.itemCode,
                                                                      .price = offer_.nowPrice,
                                                                      .unit = EPriceUnit::EPriceUnitDiamond,
                                                                      .shopCode = static_cast<int>(code_)}});
  }

  EActiveType code_;
  SPanicBuyItemMsg offer_;
  std::shared_ptr<ItemCell> cell_;
};

/// Sells a few items at lower prices. The server pushes the offers.
class ActivityPlayerPromotionBuyLayer : public ActivityPage {
 public:
  explicit ActivityPlayerPromotionBuyLayer(ActivityPtr activity)
      : ActivityPage(std::move(activity), "0_UIEdit/activity_promotion_buy.layout") {}

 private:
  void setUp() override {
    ui.setChild("title", ActivityComs::newTitile({.text = activity().activityName}));
    ui.setChild("period", ActivityComs::newPeriod(activity()));
    ui.setChild("description",
                ActivityComs::newActivityContent({.width = 430, .text = activity().description}));
    ui.setText("recharge", getString(120252));  // go
    ui.onTap("recharge", [] { openModule(ModuleType::RECHARGE); });
    // The template copies the activity code, so making a tile later needs no access to the page.
    tiles_ = PVUI::newPageTileView<SPanicBuyItemMsg>(
        {.colCount = TILES_A_PAGE,
         .rowCount = 1,
         .itemRowGap = TILE_GAP,
         .itemTemplate = [code = activity().code] { return pv::make<PromotionTile>(code); }});
    ui.setChild("offers", tiles_);
  }

  void shown() override {
    tiles_->scrollToPage(1);
    // Each of the two codes has a push command of its own. With another code the page would listen
    // to neither and show no offers.
    if (activity().code == EActiveTypePromotionBuyLimitTimeNew)
      listen(EPublicCommand::ECmdPublicPromotionBuyLimitTimeNew,
             &ActivityPlayerPromotionBuyLayer::showOffers);
    if (activity().code == EActiveTypePromotionBuyShopNew)
      listen(EPublicCommand::ECmdPublicPromotionBuyShopNew, &ActivityPlayerPromotionBuyLayer::showOffers);
  }

  /// Leaves the page as it is, since the offers also change when somebody else buys.
  void showOffers(const SNewPromotionBuyItemsMsg& message) { tiles_->setDataProvider(message.Items); }

  std::shared_ptr<PVUI::PageTileView<SPanicBuyItemMsg>> tiles_;
};

ACTIVITY_PAGE(ActivityPlayerPromotionBuyLayer,
              {.activeTemplate = EActiveTemplate::EActiveTemplatePromotionBuy});

}  // namespace

/*
 * Shows one shop at a time as a grid of goods, with a tab for each shop that exists. Choosing a
 * tab goes through select, which lists the goods and scrolls to the top; a change in the shop
 * lists them again for the same tab. The cells are reused between listings, so fillCell has to set
 * everything that can differ from one kind of goods to the next. Its buy button opens the purchase
 * window.
 */
#include "app/modules/Shop/Components/ShopView.h"

#include "app/common/Lang.h"
#include "app/common/TimeUtil.h"
#include "app/gamebase/item/ItemDetails.h"
#include "app/gamebase/item/ItemPicture.h"
#include "app/gamebase/pvui/GradeStyle.h"
#include "app/gamebase/pvui/custom/LayoutRows.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/Public/Cache/ServerTimeCache.h"
#include "app/modules/Public/ViewEvents.h"
#include "app/modules/Shop/Components/ShopBuyConfirm.h"
#include "app/modules/Shop/ShopEvents.h"
#include "config/Items.h"
#include "engine/nodes/Label.h"
#include "engine/widgets/ScrollView.h"

namespace {

constexpr std::size_t COLUMNS = 3;
constexpr double CELL_WIDTH = 212, CELL_HEIGHT = 360;

// Counts the tabs in the layout itself: tab1, tab2 and so on, until a number has no node. A gap in
// the numbering ends the count.
LayoutTabs tabsOf(const Layout& ui) {
  LayoutTabs tabs{.prefix = "tab",
                  .count = 0,
                  .dimCaption = "text_1",
                  .brightCaption = "text_2",
                  .dimPicture = "img_normal",
                  .brightPicture = "img_selected"};
  while (pv::LayoutFile::find(tabs.prefix + std::to_string(tabs.count + 1), ui.root())) ++tabs.count;
  return tabs;
}

// Goods without a limit per player get the plain caption. With a limit, 3 left adds "(3)", and 0
// left shows the sold-out text instead.
std::string buyCaption(const GoodsRow& goods, std::int64_t left) {
  if (goods.playerCount == 0) return Lang::ClientTexts("shop_buy");
  if (left == 0) return Lang::ClientTexts("shop_all_empty");
  return Lang::ClientTexts("shop_buy") + formatText("(%s)", left);
}

}  // namespace

ShopView::ShopView() : Screen(ResDefine::SHOP_VIEW_LAYOUT_PATH) {}

void ShopView::setUp(const std::any&) {
  // listGoods adds only newly loaded cells to the grid, so cells kept from an earlier set-up would
  // never appear in this one.
  cells_.clear();
  ui.onTap("close", [this] { closeView(); });
  tabs_ = tabsOf(ui);
  for (int type = 1; type <= tabs_.count; ++type) {
    const Layout tab = ui.in(tabs_.prefix + std::to_string(type));
    // The tab number is also the shop type. A tab without a shop is hidden and gets no captions.
    const StoreRow* store = ShopCache::getAllTypeShop().find(type);
    tab.root()->setVisible(store != nullptr);
    if (!store) continue;
    tab.setText(tabs_.dimCaption, store->shopName);
    tab.setText(tabs_.brightCaption, store->shopName);
  }
  tabs_.onTap(ui, [this](int type) { select(type); });
  listen(EventType::SHOP_GOODS_CHANGED, &ShopView::listGoods);
  select(1);
}

void ShopView::select(int shopType) {
  // Set first, since listGoods and fillCell read the shop type from this field.
  shopType_ = shopType;
  tabs_.select(ui, shopType);
  listGoods();
  ui.get<pv::ScrollView>("goods")->jumpToTop();
}

void ShopView::listGoods() {
  const auto offers = ShopCache::getShopListByType(shopType_);
  const auto grid = ui.get<pv::ScrollView>("goods");
  grid->setVisible(!offers.empty());
  ui.setVisible("nothing", offers.empty());
  // Seven offers in three columns need 2.33 lines, rounded up to 3, which makes the content 1080
  // high.
  const double lines = std::ceil(static_cast<double>(offers.size()) / COLUMNS);
  grid->setInnerContainerSize({grid->getInnerContainerSize().width, lines * CELL_HEIGHT});
  // Read back from the grid, so that the cells hang from the height it really has.
  const double top = grid->getInnerContainerSize().height;
  // The list of cells only grows. Those beyond the number of offers are hidden below, ready for a
  // longer shop.
  while (cells_.size() < offers.size()) {
    cells_.push_back(Layout::load(ResDefine::SHOP_ITEM_LAYOUT_PATH));
    grid->addChild(cells_.back().root());
  }
  for (std::size_t place = 0; place < cells_.size(); ++place) {
    const Layout& cell = cells_[place];
    cell.root()->setVisible(place < offers.size());
    // Cells run from left to right and then down, with y measured from the bottom. Place 4 is
    // column 1 of the second line: x is 212, and y is the top less 720. The division by COLUMNS is
    // meant to drop the remainder.
    cell.placeAt({CELL_WIDTH * static_cast<double>(place % COLUMNS),
                  top - CELL_HEIGHT * static_cast<double>(place / COLUMNS + 1)});
    if (place < offers.size()) fillCell(cell, offers[place]);
  }
  std::vector<std::pair<int, int>> shown;
  for (const ShopCache::Offer& goods : offers) shown.emplace_back(shopType_, goods.shopid);
  ui.noteRows("goods", shown, {});
  PVUI::showFerryBelow(ui, *grid);
}

// Handlers are bound again at each filling, and they capture the id by value because the cell may
// show other goods later.
void ShopView::fillCell(const Layout& cell, const ShopCache::Offer& goods) {
  // Goods whose item has no configuration still get a cell, without a picture and with the name in
  // the style of grade 0.
  const ItemRow* item = srditemReader::getItemConfig(goods.itemId);
  cell.setChild("picture", item ? newItemPicture(*item) : nullptr);
  cell.onTap("icon", [itemId = goods.itemId] { PVUI::showItemPreview(itemId); });
  cell.setText("txt_name", goods.itemName);
  pv::TextStyle nameStyle = PVUI::gradeStyle(item ? item->color : 0);
  nameStyle.outline = 2;
  cell.get<pv::Label>("txt_name")->updateStyle(nameStyle);

  const std::int64_t timeLeft = goods.endTime1 - Cache::serverTimeCache().getServerTime();
  // An end time of 0 means that the offer does not run out, so no remaining time is shown.
  cell.setVisible("txt_time", goods.endTime1 != 0);
  if (goods.endTime1 != 0)
    cell.setText("txt_time", Lang::ClientTexts("shop_rest_time", TimeUtil::getFormatTime(timeLeft)));

  const std::string coin = ResDefine::getCoinPath(goods.moneyType);
  cell.setVisible("discount", goods.discountFlag != 0);
  cell.setPicture("img_full", coin);
  cell.setText("txt_full", goods.fullPrice());
  cell.setPicture("img_price", coin);
  cell.setText("txt_price", goods.moneyCount);

  const auto left = Cache::shopCache().getLimitNum(shopType_, goods.shopid);
  // This label is about the limit for all players together, the caption of the button about the
  // player's own. Without a common limit left.system is -1, so the label is hidden.
  cell.setVisible("txt_rest", goods.systemCount != 0);
  cell.setText("txt_rest", Lang::ClientTexts("shop_rest_num", left.system));
  cell.setText("btn_buy", buyCaption(goods, left.person));
  cell.onTap("btn_buy", [chosen = ShopChoice{shopType_, goods.shopid}] {
    openDimmedView(UIMap::SHOP_BUY_CONFIRM, chosen);
  });
}

/*
 * Fills a simple bag window with balances, worn pieces and item slots, and connects its three
 * buttons. `setUp` builds everything once; afterwards `PACK_INFO` rebuilds the row of worn pieces.
 * The slot list is shared between the tile list and this view, so `dropSelected` finds the
 * selection in the same cell data that the tiles show. It therefore needs `showSlots` to have run
 * first.
 */
#include "app/modules/Player/PlainBagView.h"

#include "app/common/MsgManager.h"
#include "app/gamebase/item/ItemDisplayComponents.h"
#include "app/gamebase/mvc/GameProxy.h"
#include "app/gamebase/pvui/basic/TileList.h"
#include "app/gamebase/pvui/public/MoneyText.h"
#include "app/managers/ModuleManager.h"
#include "app/modules/MainUI/MainUI.h"
#include "app/modules/Player/Pack/PackCache.h"
#include "app/modules/Player/Pack/PackEvents.h"
#include "app/modules/Player/PlayerProxy.h"
#include "schema/remote/test.h"

namespace {

constexpr int TRAVEL_BAG = 28181;  // a gift bag with items and coins
constexpr double TILE_SIDE = 94, CELL_SIDE = 86;

/// The server obeys only testers.
void askForGiftBag() {
  Proxy::invoke(
      Proto::Game::ITestProxy::addItem{.itemCode = TRAVEL_BAG, .amount = 1},
      {.onFailed = [](int code, const std::string& text) { MsgManager::systemException(code, text); }});
}

PVUI::Tile<ItemCellData::Ptr> newSlotTile() {
  const auto tile = pv::make<pv::Node>();
  tile->setContentSize({TILE_SIDE, TILE_SIDE});
  // The cell is centred at 47, 47. With a side of 86 in a tile of 94 it leaves a margin of 4 on
  // every side.
  const auto cell = newItemCell({.x = TILE_SIDE / 2, .y = TILE_SIDE / 2, .size = CELL_SIDE});
  tile->addChild(cell);
  // The tile list gets the node together with a function that fills it, so one tile can show
  // different slots in turn.
  return {tile, [cell](const ItemCellData::Ptr& slot) { cell->setData(slot); }};
}

}  // namespace

void PlainBagView::setUp(const std::any&) {
  ui.onTap("close", [] { ModuleManager::close(ModuleType::PLAYER); });
  ui.onTap("gain", askForGiftBag);
  ui.onTap("drop", [this] { dropSelected(); });
  // Opening the bag clears the sign for new items, provided that the main UI is on screen.
  if (auto* mainUI = MainUI::shown()) mainUI->setNewItemSign(false);
  showBalances();
  showSlots();
  showWorn();
  listen(EventType::PACK_INFO, &PlainBagView::showWorn);
}

void PlainBagView::showBalances() {
  using enum UIPublic::EPriceUnit;
  for (const auto& [name, unit] : {std::pair{"coins", EPriceUnitGoldBind},
                                   {"ingots", EPriceUnitDiamond},
                                   {"boundIngots", EPriceUnitDiamondBind}})
    ui.setChild(name, UIPublic::newDiamondNode({.width = 180, .height = 38, .type = unit}));
}

void PlainBagView::showSlots() {
  slots_ = Cache::packCache().backPackCache.getTileListData(EPackItemType::EPackItemAll);
  // Nine rows of 94 make the list 846 high.
  ui.setChild(
      "slots",
      PVUI::newTileList<ItemCellData::Ptr>(
          {.height = 9 * TILE_SIDE, .colCount = 7, .itemTemplate = newSlotTile, .dataProvider = slots_}));
}

void PlainBagView::showWorn() {
  const std::vector<ItemData> pieces = ItemsUtil::getWornItems();
  ui.setVisible("nothingWorn", pieces.empty());
  ui.setChild("worn", newItemRow({pieces.begin(), pieces.end()}, {.scale = 0.87, .gap = 4, .most = 10}));
}

void PlainBagView::dropSelected() {
  // The test for a real item comes first, since an empty slot has no item whose uid could be read.
  // The loop ends at the first selected item, so one tap drops at most one; with none selected the
  // player gets the hint below.
  for (const ItemCellData::Ptr& slot : slots_->getData())
    if (slot->isTrueItemData() && slot->getSelectedState())
      return GameProxy::getProxy<PlayerProxy>(ModuleType::PLAYER)->DelItem(slot->getItemData()->getUid());
  MsgManager::showRollTipsMsg("请先选择一件物品");
}

/*
 * Builds a bag panel in code and keeps it in step with the bag cache, which owns the selected tab
 * and makes the cells. Every refill of the main grid goes through the tab bar: selecting a tab
 * stores it in the cache, and the list that the cache returns becomes the grid's data. Pack events
 * end in a forced selection of the same tab or in a refill of the one-key grid. The one-key panel
 * is a hidden child that is filled only while it is visible.
 */
#include "app/modules/Player/Pack/ItemUsePanel.h"

#include "app/common/langReader.h"
#include "app/gamebase/item/ItemCell.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamebase/mvc/OnStage.h"
#include "app/gamebase/pvui/basic/Box.h"
#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/Node.h"
#include "app/gamedefine/client/UIType.h"
#include "app/globalvar/AgentConfig.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Player/Pack/PackCache.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Public/ViewEvents.h"
#include "config/Features.h"

using namespace EventType;
using EventDispatcher::dispatchEvent;
using langReader::getString;
using UIPublic::EPriceUnit;

namespace {

PackBackCache& bag() { return Cache::packCache().backPackCache; }

PVUI::ButtonParams actionButton(int textId, std::function<void()> onClick) {
  return {.width = 105,
          .height = 55,
          .text = getString(textId),
          .style = {.normal = {.label = {.size = 22}}},
          .onClick = std::move(onClick)};
}

// Pairs a cell with the function that fills it, which is how a paged grid reuses one tile for
// changing data. The function holds a raw pointer, valid as long as the tile's node lives.
PVUI::Tile<ItemCellData::Ptr> newTile(const ItemCellParams& params) {
  const auto cell = newItemCell(params);
  return {cell, [cell = cell.get()](const ItemCellData::Ptr& data) { cell->setData(data); }};
}

void openExchange() {
  const int level = GuideConfig::getLevel("exchange");
  // The configured level itself is enough: with 30, a player of level 29 gets the tip and one of
  // level 30 gets the exchange.
  if (Cache::playerCache().getLevel() < level)
    return MsgManager::showRollTipsMsg(getString(118005, level));  // opens at level %s
  openModule(ModuleType::MALL_EXCHANGE);
}

}  // namespace

std::shared_ptr<ItemUsePanel> ItemUsePanel::create(const ItemUsePanelParams& params) {
  return pv::make<ItemUsePanel>(params);
}

void ItemUsePanel::build() {
  setPosition(params_.x, params_.y);
  setContentSize({380, 566});
  addActionButtons();
  addPlates();
  addGrid();
  addOneKeyPanel();
  // Listening starts after the controls exist, because the handlers use tabs_, grid_ and
  // oneKeyPanel_ without null checks.
  OnStage::listen(*this, PACK_INFO, [this](const PackInfo& change) { update(change); });
  OnStage::listen(*this, PACK_INFO_MERGER, [this](const PackInfo& change) { update(change); });
  OnStage::follow(*this, PACK_UPDATE, [this] { updateByVIPFreeTimes(); });
}

void ItemUsePanel::addActionButtons() {
  auto exchange = actionButton(agentConfig().getRealAgent() == "banshu" ? 200016 : 102025, openExchange);
  exchange.isOrangeStyle = true;
  // The row is kept in a member because getGuideButtonByName searches its children.
  addChild(actions_ = PVUI::newHBox(PVUI::centeredRow(3, 8, 4)));
  actions_->addChild(PVUI::newButton(exchange));
  // use all at once
  actions_->addChild(PVUI::newButton(actionButton(102026, [this] { showOneKeyPanel(true); })));
  // tidy up
  actions_->addChild(PVUI::newButton(actionButton(102027, [] { dispatchEvent(PACK_MERGE, {}); })));
}

void ItemUsePanel::addPlates() {
  const PlayerCache::Money money = Cache::playerCache().getMoney();
  double x = 60;
  for (const auto& [unit, amount] : {std::pair(EPriceUnit::EPriceUnitDiamond, money.diamond),
                                     std::pair(EPriceUnit::EPriceUnitDiamondBind, money.diamondBind),
                                     std::pair(EPriceUnit::EPriceUnitGoldBind, money.goldBind)}) {
    // Plates are stored by unit so that updateWealth can find them; a unit that isn't in this list
    // gets no plate.
    addChild(plates_[unit] = UIPublic::newDiamondNode(
                 {.x = x,
                  .y = 92,
                  .width = 103,
                  .height = 30,
                  .type = unit,
                  .value = amount,
                  .style = {.textStyle = {.size = 22, .color = PVUI::getColorType("text_normal1")}}}));
    // The width of 103 plus a gap of 5, so the plates stand at 60, 168 and 276.
    x += 108;
  }
}

// Creates the grid without data. It stays so until a tab is selected, since onTabSelected is what
// sets its data provider.
void ItemUsePanel::addGrid() {
  // The bag's cache marks its cells as `PLAYER_BACK_PACK`.
  addChild(grid_ = PVUI::newPageTileView<ItemCellData::Ptr>({.x = 18,
                                                             .y = 152,
                                                             .colCount = 4,
                                                             .rowCount = 5,
                                                             .itemWidth = ITEM_CELL_DEFAULT_SIZE,
                                                             .itemHeight = ITEM_CELL_DEFAULT_SIZE,
                                                             .itemRowGap = 5,
                                                             .itemColGap = 11,
                                                             .itemTemplate = [] { return newTile({}); },
                                                             .scrollThreshold = 50,
                                                             .style = {.pagePoint = {.gap = 3}}}));
  grid_->setName("bag_grid");

  std::vector<PVUI::Text> captions;
  // The five captions must keep the order of EPackItemType, because onTabSelected casts the tab's
  // number, counted from 1, straight to that type.
  for (int textId = 102062; textId <= 102066; ++textId) captions.emplace_back(getString(textId));
  addChild(tabs_ = PVUI::newTabBar(
               {.x = 332,
                .y = 555,
                .anchorPoint = PVUI::POINT_LEFT_TOP,
                .dataProvider = captions,
                .direction = PVUI::TABBAR_DIRECTION_VR,
                .itemWidth = 38,
                .itemHeight = 80,
                .itemGap = 0,
                .ignoreAutoSelect = true,
                .style = {.normal = {.label = {.size = 22},
                                     .skin = PVUI::uiSkin(UIType::TAB_BAR, "tab_sp_normal6")},
                          .pressed = {.label = {.size = 22},
                                      .skin = PVUI::uiSkin(UIType::TAB_BAR, "tab_sp_sel6")}},
                .onChange = [this](PVUI::TabBar&, int tab, std::optional<int> last, const PVUI::Key&) {
                  // There is no last tab at the first selection, so only later ones move the
                  // grid's view.
                  onTabSelected(tab, last.has_value());
                }}));
}

// Builds the hidden panel around its own middle, so the children use offsets from there: the
// caption above, the grid from -185 and -172, the buttons below. The grid gets its data when the
// panel is shown.
void ItemUsePanel::addOneKeyPanel() {
  addChild(oneKeyPanel_ = PVUI::newNode({.x = params_.oneKeyNodeX, .y = params_.oneKeyNodeY}));
  oneKeyPanel_->setName("one_key");
  oneKeyPanel_->setVisible(false);
  oneKeyPanel_->addChild(PVUI::newLabel({.y = 255,
                                         .anchorPoint = PVUI::POINT_CENTER,
                                         .text = getString(102032),  // these can be used at once
                                         .style = {.size = 22, .color = PVUI::htmlColor2Rgb("#b5c8df")}}));
  oneKeyPanel_->addChild(oneKeyGrid_ = PVUI::newPageTileView<ItemCellData::Ptr>(
                             {.x = -185,
                              .y = -172,
                              .colCount = 5,
                              .rowCount = 5,
                              .itemWidth = ITEM_CELL_DEFAULT_SIZE,
                              .itemHeight = ITEM_CELL_DEFAULT_SIZE,
                              .itemRowGap = 4,
                              .itemColGap = 10,
                              .itemTemplate = [] { return newTile({.noSwallow = true}); }}));
  const auto buttons = PVUI::newHBox(PVUI::centeredRow(60, 0, -252, PVUI::POINT_CENTER));
  buttons->addChild(PVUI::newButton(actionButton(102031, [this] { useAll(); })));                // use all
  buttons->addChild(PVUI::newButton(actionButton(100002, [this] { showOneKeyPanel(false); })));  // back
  oneKeyPanel_->addChild(buttons);
}

// Runs for a tap on a tab and also for the forced selection in updateAllTableItem, so it must work
// when the tab hasn't changed.
void ItemUsePanel::onTabSelected(int tab, bool hadSelection) {
  if (hadSelection) grid_->setMinViewPos(1);
  bag().setBagIndex(static_cast<EPackItemType>(tab));
  // Asking for this list also makes it the one that the cache updates when slots change. The cache
  // keeps one list for each tab and refills it, so the grid may get the same object again.
  grid_->setDataProvider(bag().getTileListData(bag().getBagIndex()));
}

void ItemUsePanel::showOneKeyPanel(bool isShown) {
  // The event carries the opposite flag: opening the one-key panel sends isShow = false, and
  // closing it sends true.
  dispatchEvent(PLAYER_EQUIP_SHOW, {.isShow = !isShown});
  oneKeyPanel_->setVisible(isShown);
  // This must follow setVisible, because the refresh skips a hidden panel. On closing it therefore
  // does nothing.
  updateOneKeyTabel();
}

// Sends one request with the whole amount of each stack in the one-key grid, keyed by uid. It
// reads the grid's data rather than its tiles, so stacks on other pages are included. The data
// provider is set by then, because showing the panel that holds this button fills the grid.
void ItemUsePanel::useAll() {
  PackOneKeyUse request;
  for (const ItemCellData::Ptr& cell : oneKeyGrid_->getDataProvider()->getData())
    if (const ItemData* item = cell->getItemData()) request.items[item->getUid()] = item->getItemAmount();
  // With nothing to use no request is sent, but the check below still closes the empty panel.
  if (!request.items.empty()) dispatchEvent(PACK_ONE_KEY_USE, request);
  // The bag is looked at half a second later rather than at once. If it still has one-key items by
  // then, the panel stays open.
  scheduleOnce(0.5, [this] {
    if (bag().getOneKeyItemData().empty()) showOneKeyPanel(false);
  });
}

// Takes new balances, not differences. A unit without a plate is ignored, and a plate whose unit
// is missing from the map keeps its value.
void ItemUsePanel::updateWealth(const std::map<EPriceUnit, std::int64_t>& values) {
  for (const auto& [unit, amount] : values)
    if (const auto plate = plates_.find(unit); plate != plates_.end()) plate->second->setValue(amount);
}

void ItemUsePanel::updateAllTableItem() {
  // The tab is usually the selected one already. Without force the bar could take this for no
  // change, and onTabSelected wouldn't refill the grid.
  tabs_->setSelectedIndex(static_cast<int>(bag().getBagIndex()), /*force=*/true);
}

// The list from getOneKeyCellData follows no changes, so it has to be made anew after each one. A
// hidden panel is skipped, since showOneKeyPanel refreshes it on opening.
void ItemUsePanel::updateOneKeyTabel() {
  if (oneKeyPanel_->isVisible()) oneKeyGrid_->setDataProvider(bag().getOneKeyCellData());
}

void ItemUsePanel::updateByVIPFreeTimes() {
  updateAllTableItem();
  updateOneKeyTabel();
}

// Changes of other bags are ignored. A tab with a filter is refilled even for a single slot,
// because the cache can't add an item to it whose slot had no place in the list; a refill also
// closes the holes left by items that are gone.
void ItemUsePanel::update(const PackInfo& change) {
  if (change.posType != bag().getPosType()) return;
  // The list of the first tab follows single slots by itself.
  if (change.type == PackUpdateType::ALL || bag().getBagIndex() != EPackItemType::EPackItemAll)
    updateAllTableItem();
  updateOneKeyTabel();
}

// The grid gives a cell's middle, so half the size is taken off to get the corner: a cell of 80 by
// 80 around (100, 200) gives a rectangle that starts at (60, 160). A cell without a node at the
// moment gives nothing.
std::optional<pv::Rect> ItemUsePanel::getPackItemCellGRect(int index) const {
  if (!grid_->getNode(index)) return std::nullopt;
  const pv::Point centre = grid_->getPositionAtIndex(index);
  const pv::Size size = grid_->getItemSize();
  return pv::Rect{centre.x - size.width / 2, centre.y - size.height / 2, size.width, size.height};
}

pv::Node::Ptr ItemUsePanel::getGuideButtonByName(std::string_view name) const {
  // An empty name is turned away before the search, so it can't match a button that has no name
  // yet.
  return name.empty() ? nullptr : actions_->getChildByName(name);
}

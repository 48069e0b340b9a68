/*
 * Shows the live bag as a paged grid of cells under four tabs. `updataBagView` copies the records
 * of the chosen tab into `clickData_`, and the cell with index n shows the record with index n.
 * Pages get their pictures only when they come into view: scrolling leads to `showPagesInView`,
 * which calls `fillPage` for those not yet noted in `filledPages_`. The cells are made once in
 * `setUp` and reused, so after a change of the bag the view has to be updated again before it
 * shows it.
 */
#include "app/modules/Player/Pack/PlayerPackLayer.h"

#include "app/gamebase/item/ItemDetails.h"
#include "app/gamebase/item/ItemPicture.h"
#include "app/gamebase/mvc/LayoutTabs.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/Player/Pack/HeroEquipPropertyNode.h"
#include "app/modules/Player/Pack/PackCache.h"
#include "engine/nodes/Sprite.h"
#include "engine/scene/Touch.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/PageView.h"

using Define::EItemBagType;

namespace {

constexpr LayoutTabs TABS{
    .prefix = "btn_bag_", .count = 4, .dimCaption = "text_1", .brightCaption = "text_2"};
constexpr int ALL_TAB = 0;
constexpr std::size_t COLUMNS = 6;
constexpr double CELL_SIDE = 102, CELL_PITCH = 105;
constexpr pv::Point FIRST_CELL{62, 265};
constexpr double TURNING_DRAG = 80;
constexpr int ICON_WITHOUT_ID = 20049;

PackRoleCache& liveBag() { return Cache::packCache().rolePackCache; }

// Tabs 1 to 3 each take one bag type. A record of some other type appears only on the tab for all.
bool isOnTab(const BagRecord& record, int tab) {
  const auto type = static_cast<EItemBagType>(record.row->bagType);
  return tab == ALL_TAB || (tab == 1 && type == EItemBagType::btEquip) ||
         (tab == 2 && type == EItemBagType::btMaterial) || (tab == 3 && type == EItemBagType::btOther);
}

/// Unlike `ItemRow::isEquipment`, this includes items without a type.
bool countsAsEquipment(const BagRecord& record) { return record.itemType() <= Define::ETIMETYPE::itProtect; }

// Fills rows from the left and goes down: slot 8 is column 2 of row 1, at 62 + 210 = 272 and 265 -
// 105 = 160. The row is made a double before the minus sign, as an unsigned value would wrap
// round.
pv::Point placeOf(std::size_t slot) {
  const std::size_t column = slot % COLUMNS, row = slot / COLUMNS;
  return FIRST_CELL + pv::Point{static_cast<double>(column), -static_cast<double>(row)} * CELL_PITCH;
}

// Only adds children, so the cell has to be empty; `updataBagView` sees to that.
void fillCell(pv::Node& cell, const BagRecord& record, bool isNew) {
  const auto picture = newItemPicture(*record.row, ICON_WITHOUT_ID);
  picture->setPosition(CELL_SIDE / 2, CELL_SIDE / 2);
  cell.addChild(picture);

  const Layout text = Layout::load(ResDefine::BAGITEMTEXT_LAYOUT_PATH_BAGITEMTEXT);
  text.placeAt({70, 15});
  text.setText("item_num", countsAsEquipment(record) ? "LV." + std::to_string(record.row->level)
                                                     : std::to_string(record.count));
  text.setVisible("new_sprite", isNew);
  cell.addChild(text.root());
}

}  // namespace

PlayerPackLayer::PlayerPackLayer() : Component(ResDefine::BACKPACK_LAYOUT_PATH_BACKPACK) {}

void PlayerPackLayer::setUp() {
  pageView_ = ui.get<pv::PageView>("bag_PageView");
  pageView_->setCustomScrollThreshold(TURNING_DRAG);
  // Cells and highlight have to exist before `btnBagClick` below, which updates the view at once.
  addPages();
  highlight_ = pv::make<pv::Sprite>(ResDefine::COMMON_IMG_CLICK);
  highlight_->setName("highlight");
  // One sprite serves all cells. It hangs on the page view, so emptying the cells does not remove
  // it.
  pageView_->addChild(highlight_, 100);
  pageView_->onPageTurn([this](pv::PageView&) { showPageNumber(); });
  pageView_->onScroll([this](pv::ScrollView&, pv::ScrollEvent event) {
    if (event == pv::ScrollEvent::Moved) showPagesInView();
  });
  // The buttons count from 1, the tabs from 0.
  TABS.onTap(ui, [this](int number) { btnBagClick(number - 1); });
  observeTouches();
  listen(EventType::PACK_SHOW_ITEM, &PlayerPackLayer::showItem);
  btnBagClick(ALL_TAB);
}

void PlayerPackLayer::addPages() {
  const pv::Skin skin(ResDefine::BAG_FRAME_ICON_BG);
  for (std::size_t number = 0; number < PAGES; ++number) {
    const auto page = pv::make<pv::Panel>();
    for (std::size_t slot = 0; slot < CELLS_PER_PAGE; ++slot) {
      const auto cell = pv::make<pv::Button>(skin);
      cell->setContentSize({CELL_SIDE, CELL_SIDE});
      cell->setPosition(placeOf(slot));
      cell->setZoomScale(0);
      // The index is taken before the cell is added, so it equals the cell's place in `cells_`,
      // which runs on from page to page.
      cell->onClick([this, index = cells_.size()](pv::Widget&) { onCellTapped(index); });
      page->addChild(cell);
      cells_.push_back(cell);
    }
    pageView_->addPage(page);
  }
}

/// Sees the touches on the bag before its controls, and leaves them to those.
void PlayerPackLayer::observeTouches() {
  const auto observer = ui.get("touch_observer");
  const auto began = [area = observer.get()](pv::Touch& touch) {
    if (area->hitTest(touch.point)) PVUI::setPropertPanelShow();
    return false;
  };
  observer->setTouchListener(
      std::make_shared<pv::TouchListener>(pv::TouchListener{.began = began, .swallow = false}));
}

void PlayerPackLayer::btnBagClick(int index) {
  // Stored first, because `fillPage` reads the tab back from the cache to decide whether to show
  // the marks for new items.
  liveBag().setSelectCount(index);
  pageView_->scrollToPage(0);
  updataBagView(index);
}

void PlayerPackLayer::updataBagView(int index) {
  TABS.select(ui, index + 1);
  highlight_->setVisible(false);
  // Cells on pages that were never filled have no children, so they are passed over. This has to
  // happen before `filledPages_` is reset.
  for (std::size_t cell = 0; cell < cells_.size(); ++cell)
    if (filledPages_[cell / CELLS_PER_PAGE]) cells_[cell]->removeAllChildren();
  filledPages_.reset();

  const std::vector<BagRecord> before = std::exchange(clickData_, {});
  // Records beyond the number of cells are not shown.
  for (const BagRecord& record : liveBag().getitemInfo())
    if (isOnTab(record, index) && clickData_.size() < cells_.size()) clickData_.push_back(record);
  // Notes the cells that had an item and now have another or none. A changed count alone does not
  // matter, as the guid stays the same.
  for (std::size_t cell = 0; cell < before.size(); ++cell)
    if (cell >= clickData_.size() || clickData_[cell].guid != before[cell].guid)
      pv::TouchDispatch::noteRow(*cells_[cell]);

  // The player goes on where it was, and leaves a page only when its last item is gone.
  const auto last = clickData_.empty() ? 0 : static_cast<int>((clickData_.size() - 1) / CELLS_PER_PAGE);
  // A last page that is exactly full does not count the next one, hence the `size() - 1`; the
  // empty list is handled apart, since that would wrap round.
  if (pageView_->getCurPageIndex() > last) pageView_->scrollToPage(last);
  showPageNumber();
  showPagesInView();
}

// Searches only the tab that is open and does not switch to another. An item that is not there
// leaves the page as it is.
void PlayerPackLayer::showItem(const EventType::PackShowItem& wanted) {
  const auto record = std::ranges::find(clickData_, wanted.itemId, &BagRecord::wItemId);
  if (record == clickData_.end()) return;
  const auto page = static_cast<int>((record - clickData_.begin()) / CELLS_PER_PAGE);
  if (page != pageView_->getCurPageIndex()) pageView_->scrollToPage(page);
}

void PlayerPackLayer::showPageNumber() { ui.setText("bag_page_1", pageView_->getCurPageIndex() + 1); }

void PlayerPackLayer::showPagesInView() {
  // The container moves left as the pages go on. Halfway from page 1 to page 2 the position is 1.5
  // and both are in view; at rest on page 1 it is 1, and pages 0 and 2 are exactly 1 away and
  // hidden.
  const double position = -pageView_->getInnerContainerPosition().x / pageView_->getContentSize().width;
  for (std::size_t page = 0; page < PAGES; ++page) {
    const bool isInView = std::abs(static_cast<double>(page) - position) < 1;
    pageView_->getPage(page)->setVisible(isInView);
    if (isInView && !filledPages_[page]) fillPage(page);
  }
}

void PlayerPackLayer::fillPage(std::size_t page) {
  // Set even for a page without items, so that scrolling does not fill it again. There `end` lies
  // at or before the first cell and the loop does not run.
  filledPages_.set(page);
  const std::size_t end = std::min((page + 1) * CELLS_PER_PAGE, clickData_.size());
  const bool showsNew = liveBag().getSelectCount() == ALL_TAB;
  for (std::size_t cell = page * CELLS_PER_PAGE; cell < end; ++cell)
    fillCell(*cells_[cell], clickData_[cell], showsNew && liveBag().isMarkedAsNew(clickData_[cell].guid));
}

// The cell, not the current page, names the record: during a turn the two differ.
void PlayerPackLayer::onCellTapped(std::size_t cell) {
  PVUI::setPropertPanelShow();
  PVUI::setEquipLyaerShow();
  // A tap on an empty cell hides the highlight and opens nothing.
  highlight_->setVisible(cell < clickData_.size());
  if (cell >= clickData_.size()) return;
  // The cell's position is relative to its page, so the page's own position is added.
  highlight_->setPosition(cells_[cell]->getParent()->getPosition() + cells_[cell]->getPosition());

  const BagRecord& record = clickData_[cell];
  if (countsAsEquipment(record))
    PVUI::equipBtnClick(PVUI::ownedPiece(record), PVUI::EquipMode::wear);
  else
    PVUI::itemUseView(PVUI::ownedItem(record));
}

/*
 * Shows the stacks of the role's fish bag in a grid, and the worn rod and basket in two slots.
 * Both come from HandArtCache: updateView either rereads the bag into cells_ or, on equipUpdate,
 * redraws the slots and fits cells_ to the basket, and then builds the grid from cells_. The two
 * paths share the length of cells_: showTackle sets it, and readContent fills just that many.
 */
#include "app/modules/HandArt/Components/FishBagView.h"

#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/HandArt/Components/FishItemTips.h"
#include "app/modules/HandArt/Components/HandArtWidgets.h"
#include "config/Items.h"
#include "engine/widgets/Widget.h"

using Define::ETIMETYPE;

namespace Protos {

/// What is caught joins its stack.
static bool isSameEntry(const std::optional<CommItemBaseData>& a, const std::optional<CommItemBaseData>& b) {
  // Filled cells match by guid alone, so a stack that grows from 3 to 4 is still the same entry.
  // Two empty cells match as well.
  return a && b ? a->guid == b->guid : !a && !b;
}

}  // namespace Protos

namespace {

constexpr int BASE_CELLS = 16, MAX_BASKET_CELLS = 200;

void showItem(const Layout& cell, std::int64_t itemId, int color) {
  cell.setPicture("img_icon", ResDefine::getItemPath(itemId));
  cell.setPicture("img_color", ResDefine::getItemImgFrame(color));
  cell.setVisible("img_icon", true);
  cell.setVisible("img_color", true);
}

void swellWhilePressed(pv::Widget& widget, pv::TouchPhase phase) {
  if (phase != pv::TouchPhase::Moved) widget.setScale(phase == pv::TouchPhase::Began ? 1.1 : 1);
}

void fillCell(const Layout& cell, const std::optional<Protos::CommItemBaseData>& stack) {
  cell.get<pv::Widget>("img_iconBg")->onTouch(swellWhilePressed);
  if (!stack) return;
  showItem(cell, stack->wItemId, stack->color);
  if (stack->count > 1) cell.setText("txt_num", stack->count);
  // The handler keeps its own copy of the stack, since cells_ may have been refilled or resized by
  // the time of the tap.
  cell.onTapAt("img_iconBg", [stack = *stack](pv::Point at) {
    HandArtWidgets::openTip(UIMap::FISH_ITEM_TIPS,
                            FishItemTips::Opening{.itemId = stack.wItemId, .guid = stack.guid, .pos = at});
  });
}

}  // namespace

FishBagView::FishBagView() : Screen(ResDefine::FISH_BAG_VIEW_LAYOUT_PATH), cells_(BASE_CELLS) {}

void FishBagView::setUp(const std::any&) {
  ui.onTap("close", [this] { closeView(); });
  updateView({});
}

void FishBagView::updateView(const std::any& values) {
  if (valuesOf<Update>(values) == Update::equipUpdate)
    showTackle();
  else
    readContent();
  ui.setRows("ScrollView", cells_,
             {.layout = ResDefine::HAND_ART_FISH_ITEM, .height = 125, .left = 30, .columns = 4, .width = 125},
             fillCell);
}

void FishBagView::readContent() {
  const auto& items = Cache::handArtCache().getAllFishItems();
  // With 16 cells and 3 stacks, cells 3 to 15 are emptied. Stacks beyond the last cell are left
  // out.
  for (std::size_t i = 0; i < cells_.size(); ++i)
    cells_[i] = i < items.size() ? std::optional(items[i].baseData) : std::nullopt;
}

/// The cells that a basket adds stay empty until the content changes.
void FishBagView::showTackle() {
  showSlot("polePnl", ETIMETYPE::itFishRod);
  showSlot("fishPnl", ETIMETYPE::itFishBasket);
  const ItemRow* basket =
      srditemReader::getItemConfig(Cache::handArtCache().getFishEquip(ETIMETYPE::itFishBasket));
  // The buffId of a basket is read as its number of extra cells: 8 gives 16 + 8 = 24 cells, -1
  // gives 16, and 500 is held at 216.
  const int extraCells = basket ? std::clamp(basket->buffId, 0, MAX_BASKET_CELLS) : 0;
  cells_.resize(static_cast<std::size_t>(BASE_CELLS + extraCells));
}

void FishBagView::showSlot(std::string_view name, ETIMETYPE part) {
  const Layout slot = ui.in(name);
  const std::int64_t itemId = Cache::handArtCache().getFishEquip(part);
  // Hidden first, because an empty slot or an item without a config row would otherwise keep the
  // pictures of the piece worn before.
  slot.setVisible("img_icon", false);
  slot.setVisible("img_color", false);
  if (const ItemRow* row = srditemReader::getItemConfig(itemId)) showItem(slot, itemId, row->color);
  ui.onTapAt(name, [itemId, part](pv::Point at) {
    if (itemId == 0) return;
    HandArtWidgets::openTip(UIMap::FISH_ITEM_TIPS,
                            FishItemTips::Opening{.itemId = itemId, .wornAs = part, .pos = at});
  });
}

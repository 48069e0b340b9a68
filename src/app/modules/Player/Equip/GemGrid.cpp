/*
 * Fills a scroll view with gem cells and keeps one selection as an index. The gems and cells run
 * in parallel, and each filling replaces both.
 */
#include "app/modules/Player/Equip/GemGrid.h"

#include "app/gamebase/item/ItemPicture.h"
#include "app/gamedefine/client/ResDefine.h"

void GemGrid::show(const Layout& ui, std::string_view scrollView, std::vector<BagRecord> gems,
                   const Options& options) {
  constexpr RowOptions CELLS{
      .layout = ResDefine::EQUIP_LAYOUT_PATH_ITEMTEXT, .height = 110, .columns = 5, .width = 110};
  constexpr int ICON_WITHOUT_ID = 20049;
  gems_ = std::move(gems);
  cells_.clear();
  // An index into the old list could point past the end of the new one.
  selected_.reset();
  ui.setVisible("no_gems", gems_.empty());
  ui.setRows(scrollView, gems_, CELLS, [&](const Layout& cell, const BagRecord& gem) {
    const std::size_t index = cells_.size();
    cells_.push_back(cell);
    cell.setChild("picture", newItemPicture(*gem.row, ICON_WITHOUT_ID));
    cell.setText("item_num", gem.count);
    cell.setVisible("shade", gem.count < options.leastCount);
    if (gem.count < options.leastCount) return;
    // The callback is copied because the options are only a reference for this call. Selecting
    // comes first, so the callback can already ask for selected().
    cell.onTap([this, index, gem, onTap = options.onTap] {
      select(index);
      onTap(gem);
    });
  });
}

void GemGrid::select(std::optional<std::size_t> index) {
  selected_ = index;
  // An empty optional equals no index, so it clears every mark.
  for (std::size_t cell = 0; cell < cells_.size(); ++cell) cells_[cell].setVisible("mark", cell == index);
}

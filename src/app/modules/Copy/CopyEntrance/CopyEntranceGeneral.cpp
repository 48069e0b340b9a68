/*
 * Puts a framed, cropped picture and a row of drop cells on one panel, once, in build. The cells
 * are made from the first list of drops, and updateDropItmes only refills them, so the length of
 * that first list sets how many can be shown later. The background exists only from build on, so
 * updateBgSource needs the panel to be built.
 */
#include "app/modules/Copy/CopyEntrance/CopyEntranceGeneral.h"

#include "app/gamebase/item/ItemCell.h"
#include "app/gamebase/mvc/Layout.h"
#include "app/gamebase/pvui/custom/BorderFrame.h"
#include "app/gamebase/pvui/extends/Particle.h"

namespace CopyEntranceGeneral {

static constexpr double TITLE_HEIGHT = 123, CELL_STEP = 100;

void Panel::build() {
  const pv::Size size{params_.width, params_.height};
  setPosition(params_.x, params_.y);
  setContentSize(size);
  addChild(PVUI::newBorderFrame({{.w = size.width, .h = size.height, .style = 5}}), params_.frameZorder);
  background_ = CopyEntranceBgImage::create(
      params_.bgSrc, {size.width - params_.pyx, size.height - params_.pyx}, params_.anchorPoint);
  // With pyx at 8 the picture is 8 smaller than the panel and starts 4 in, which centres it.
  background_->setPosition(params_.pyx / 2, params_.pyx / 2);
  addChild(background_);

  const Layout drops = Layout::load("0_UIEdit/copy_entrance_drops.layout");
  drops.placeAt({size.width / 2, TITLE_HEIGHT});
  addChild(drops.root());
  for (std::size_t i = 0; i < params_.dropItems.size(); ++i) {
    // The second cell stands at 0, so three cells lie at -100, 0 and 100.
    const auto& cell = cells_.emplace_back(newItemCell({.x = CELL_STEP * (static_cast<double>(i) - 1)}));
    drops.get("cells")->addChild(cell);
    if (!params_.copyType) PVUI::newParticleSquare({.node = cell});
  }
  updateDropItmes(params_.dropItems);
}

void Panel::updateDropItmes(const std::vector<int>& itemCodes) {
  for (std::size_t i = 0; i < cells_.size(); ++i) {
    const CellItem item = i < itemCodes.size() ? CellItem(itemCodes[i]) : CellItem();
    cells_[i]->setData(newItemCellData({.itemData = item, .isDisplayUseBtn = false}));
  }
}

}  // namespace CopyEntranceGeneral

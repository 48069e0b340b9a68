/*
 * Stacks a name above a row that holds an item cell and lines of text, and lays both out again
 * whenever its data changes.
 */
#include "app/gamebase/item/ItemDescription.h"

namespace UIPublic {

ItemDescription::ItemDescription(const ItemDescriptionParams& params)
    : Box(Column, {.margin = 5}),
      name_(PVUI::newLabel(params.nameParams)),
      cell_(newItemCell(params.itemCellParams)),
      lines_(newVBoxLabel(params.vboxLabelParams)),
      row_(PVUI::newHBox(PVUI::centeredRow(4))) {}

void ItemDescription::build() {
  row_->addChild(cell_);
  row_->addChild(lines_);
  addChild(name_);
  addChild(row_);
}

void ItemDescription::updateDataProvider(const ItemDescriptionData& data) {
  // A missing name, style or item leaves what is shown, whereas the lines are updated on each
  // call.
  if (data.name) name_->setText(*data.name);
  if (data.nameStyle) name_->updateStyle(*data.nameStyle);
  if (data.item) cell_->setData(data.item);
  lines_->updateDataProvider(data.infoDataProvider);
  // The row is laid out before the column around it, whose size depends on the row's.
  row_->setAutoSize(true);
  row_->forceDoLayout();
  setAutoSize(true);
  forceDoLayout();
}

std::shared_ptr<ItemDescription> newItemDescription(const ItemDescriptionParams& params) {
  auto description = pv::make<ItemDescription>(params);
  description->setPosition(params.x, params.y);
  // The constructor uses neither the position nor the data, so both are applied here.
  description->updateDataProvider(params.dataProvider);
  return description;
}

}  // namespace UIPublic

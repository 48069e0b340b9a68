// The head of an item's tooltip: its name above its cell and a few lines about it.
#pragma once

#include "app/gamebase/item/ItemCell.h"
#include "app/gamebase/pvui/other/VBoxLabel.h"

namespace UIPublic {

/// The texts and the item of an `ItemDescription`. An update leaves alone what is absent.
struct ItemDescriptionData {
  std::optional<PVUI::Text> name = {};
  std::optional<PVUI::TextStyle> nameStyle = {};
  ItemCellData::Ptr item = {};
  std::vector<KeyValueRow> infoDataProvider = {};
};

struct ItemDescriptionParams {
  double x = 0, y = 0;
  PVUI::LabelParams nameParams = {};
  ItemCellParams itemCellParams = {};
  VBoxLabelParams vboxLabelParams = {};
  ItemDescriptionData dataProvider = {};
};

class ItemDescription : public PVUI::Box {
 public:
  explicit ItemDescription(const ItemDescriptionParams& params);
  void build() override;
  void updateDataProvider(const ItemDescriptionData& data);

 private:
  std::shared_ptr<PVUI::Label> name_;
  std::shared_ptr<ItemCell> cell_;
  std::shared_ptr<VBoxLabel> lines_;
  std::shared_ptr<PVUI::Box> row_;
};
std::shared_ptr<ItemDescription> newItemDescription(const ItemDescriptionParams& params);

}  // namespace UIPublic

#pragma once

#include "app/gamebase/item/ItemCell.h"

/// What an `ItemCellCustom` draws. A screen derives from it to add the record that the cell stands for.
struct ItemCellCustomDataBase {
  using Ptr = std::shared_ptr<ItemCellCustomDataBase>;
  virtual ~ItemCellCustomDataBase() = default;

  bool locked = false;  // shows a lock and nothing else
  std::string icon;
  double iconScale = 1;
  std::optional<int> level;
  int color = 0;  // quality; there is a frame for 1 to 7
  bool showUpgradeArrow = false;
  bool discolored = false;
};

struct ItemCellCustomParams {
  double x = 0, y = 0;
  pv::Point anchorPoint = PVUI::POINT_CENTER;
  bool showLevel = true;
  bool noSwallow = false;
  PVUI::Callback<const ItemCellCustomDataBase::Ptr&> onClick = {};  // null for an empty or locked cell
};

/// Looks like an item cell and shares the focus group `CELL_1` with those, but shows things that are no
/// items.
class ItemCellCustom : public pv::Widget, public FocusManager::Target {
 public:
  explicit ItemCellCustom(ItemCellCustomParams params) : params_(std::move(params)) {}
  void build() override;

  void setData(ItemCellCustomDataBase::Ptr data);
  /// Null for an empty or locked cell.
  const ItemCellCustomDataBase::Ptr& getData() const { return data_; }
  void setFocus(int id) override { focusId_ = id; }
  void showUpgradeArrow(bool isShow) { arrow_->setVisible(isShow); }
  /// Darkens the whole cell.
  void setDiscolored(bool on) override;

 private:
  void _reset();
  void _onTapCell();

  ItemCellCustomParams params_;
  ItemCellCustomDataBase::Ptr data_;
  int focusId_ = -1;
  std::shared_ptr<PVUI::ControlButton> button_;
  std::shared_ptr<PVUI::Sprite> frame_, icon_;
  std::shared_ptr<PVUI::Label> level_;
  Ptr lock_, arrow_, selection_;
};

std::shared_ptr<ItemCellCustom> newItemCellCustom(const ItemCellCustomParams& params = {});

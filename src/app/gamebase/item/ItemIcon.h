#pragma once

#include "app/gamebase/pvui/basic/Image.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/Sprite.h"

/// A large icon of 102 × 102 in the style of the layout screens: background, frame, icon and a count. Unlike
/// a cell it has no tooltip. `pv::make<ItemIcon>(itemId)`
class ItemIcon : public pv::Widget {
 public:
  explicit ItemIcon(int itemId) : itemId_(itemId) {}
  void build() override;

  /// Changes the icon only. An unknown item is logged and changes nothing.
  void refresh(int itemId);
  void setItemNum(const PVUI::Text& count) { count_->setText(count); }
  void setClickFunc(PVUI::Callback<> onClick) { onClick_ = std::move(onClick); }

 private:
  int itemId_;
  PVUI::Callback<> onClick_;
  std::shared_ptr<PVUI::Sprite> icon_;
  std::shared_ptr<PVUI::Label> count_;
};

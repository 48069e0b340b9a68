#pragma once

#include <map>

#include "app/gamebase/item/ItemCell.h"
#include "app/gamebase/pvui/basic/Node.h"

/// The companion of `ItemUsePanel`: the player's title, name, figure and power between two columns of worn
/// pieces. The bag window doesn't use it.
class RoleEquipPanel : public pv::Node {
 public:
  /// `x` and `y` place the lower left corner.
  static std::shared_ptr<RoleEquipPanel> create(const PVUI::NodeParams& params = {});
  void build() override;

  /// Refills the cells.
  void update();

 private:
  void addFigure();
  void addCells();
  void addWardrobe();
  void updateTitle();
  void updateName();

  std::map<int, std::shared_ptr<ItemCell>> cells_;  // by `EEquip`
  std::shared_ptr<PVUI::ControlButton> titleButton_;
  Ptr nameLine_;
};

#pragma once

#include <map>

#include "app/gamebase/mvc/Component.h"
#include "app/modules/Player/Pack/BagRecord.h"
#include "app/modules/Player/Pack/CharacterSelector.h"
#include "app/modules/Player/Pack/HeroEquipPropertyNode.h"

/// The role equipment panel of the bag window and the knight window. It shows the player or a knight with the
/// worn pieces and the attributes, and repairs pieces. Others reach it through HeroEquipPropertyNode.h.
class RoleEquipPropertyView : public Component {
 public:
  explicit RoleEquipPropertyView(PVUI::RolePanelKind kind);

  void updataRoleInfo();
  void updataProperty();
  void updataHeroTable();
  void setPropertPanelShow();
  void setEquipLayerShow();

  /// Paints every slot with what the character wears.
  void setEquipItemShow();

  /// After a repair: stays in repair mode while a piece is damaged.
  void updateRepair();
  /// Leaves repair mode.
  void hideAllRepairlist();

 private:
  using ItemType = Define::ETIMETYPE;

  void setUp() override;
  void updataEquipView();
  void hideTips();

  void choose(int row, int id);
  void updataKnginProperty();
  void setPropertPanel();

  /// What the character wears there, or null.
  const BagRecord* pieceAt(ItemType type) const;
  void onSlotTapped(ItemType type);

  void enterRepairMode();
  void showRepairMark(ItemType type);
  void repair(ItemType part);

  PVUI::RolePanelKind kind_;
  int knightRepairId_ = 0;  // the selected knight, or 0 for the player
  bool isNeedRepair_ = false;
  std::map<ItemType, Layout> slots_;
  CharacterSelector selector_;
  pv::Node::Ptr popOut_;
};

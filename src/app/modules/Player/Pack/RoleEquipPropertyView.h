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

  /// Paints every slot with what the server has last reported as worn.
  void setEquipItemShow();
  /// Paints a piece of the bag into its slot.
  void setBtnItemShow(std::int64_t guid);

  /// After a repair: stays in repair mode while a piece is damaged.
  void updateRepair();
  /// Leaves repair mode.
  void hideAllRepairlist();

 private:
  using ItemType = Define::ETIMETYPE;

  struct Slot {
    Layout ui;
    std::optional<BagRecord> piece;  // the one that it shows
  };

  void setUp() override;
  void updataEquipView();
  void hideTips();

  void choose(int row, int id);
  void updataKnginProperty();
  void setPropertPanel();

  void showPiece(Slot& slot, const BagRecord* piece);
  void onSlotTapped(ItemType type);

  void enterRepairMode();
  void showRepairMark(const Slot& slot);
  void repair(ItemType part);

  PVUI::RolePanelKind kind_;
  int knightRepairId_ = 0;  // the selected knight, or 0 for the player
  bool isNeedRepair_ = false;
  std::map<ItemType, Slot> slots_;
  CharacterSelector selector_;
  pv::Node::Ptr popOut_;
};

#pragma once

#include "app/modules/ToolTip/ToolTipComs.h"

/// The tooltip of ordinary items, `ToolTipType::ITEM`. It sorts the item into a variant, and each variant is
/// a fixed sequence of blocks. Kinds that derive from it override `fill` and call the blocks that they share.
class ToolTipItem : public ToolTipFor<ItemSource> {
 public:
  enum class Variant {
    TOOL_DES,  // only described
    TOOL_USE,
    TOOL_ATTRIBUT,
    TOOL_GIF,  // a gift bag
    TOOL_MOUNT_EQUIP,
    TOOL_MOUNT_DRUG,
    TOOL_PET_LIGHT_EQUIP,
    TOOL_PET_LIGHT_DRUG,
    TOOL_GODSHIP,
    TOOL_EQUIP_RUNE,
    TOOL_TIME_OUT_ITEM
  };
  /// What the buttons "use" and "use all" do once the player's level has been checked.
  using UseAction = void (*)(const ItemSource& source, bool all);

  explicit ToolTipItem(UseAction use = _excuteUseFun) : use_(use) {}

  static Variant _getType(const ItemData& item);
  /// Opens the place where the item is consumed, or uses it from the bag.
  static void _excuteUseFun(const ItemSource& source, bool all);

 protected:
  /// Adds the entries, and hides the buttons when the cell data says so. An override that wants this too
  /// calls `followCell`.
  void fill(const ItemSource& source, ToolTipProvider& tip) override;
  static void followCell(const ItemSource& source, ToolTipProvider& tip);

  // Whole variants
  void _getUseData(const ItemSource& source, ToolTipProvider& tip) const;
  static void _getMountEquipData(const ItemSource& source, ToolTipProvider& tip);

  // Blocks. That of the sources is `ToolTipComs::getSrcParams`.
  static void _getHeadItemParams(const ItemSource& source, ToolTipProvider& tip);
  static void _getDesParams(const ItemSource& source, ToolTipProvider& tip);
  void _getBtnParams(const ItemSource& source, ToolTipProvider& tip) const;
  static void _getSellParams(const ItemSource& source, ToolTipProvider& tip);

 private:
  using Block = void (*)(const ItemSource&, ToolTipProvider&);

  void _getDesData(const ItemSource& source, ToolTipProvider& tip) const;
  void _getAtrData(const ItemSource& source, ToolTipProvider& tip) const;
  void _getGifData(const ItemSource& source, ToolTipProvider& tip) const;
  static void _getPetLightEquipData(const ItemSource& source, ToolTipProvider& tip);
  void _getDrugData(const ItemSource& source, ToolTipProvider& tip, Block drugBlock) const;
  void _getGodShipData(const ItemSource& source, ToolTipProvider& tip) const;
  void _getEquipRuneData(const ItemSource& source, ToolTipProvider& tip) const;
  /// Sources, buttons and price.
  void addFoot(const ItemSource& source, ToolTipProvider& tip) const;

  UseAction use_;
};

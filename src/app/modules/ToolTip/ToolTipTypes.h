// The kinds of tooltips. A new class adds itself with `addToolTip`.
#pragma once

#include <any>
#include <memory>

#include "engine/widgets/Widget.h"

enum class ToolTipType {
  SIMPLE,
  ITEM,
  EQUIPMENT,
  FASHION,
  GEMSTONE,
  SKILL,
  SKILLEX,
  PET_SKILL,
  PET_LIGHT,
  PET_PIECES,
  GALAXY,
  COMPARE,
  COMPARENEW,
  COMPAREWITHCUR,
  HALIDOM,  // has no class
  CURRENCY,
  CURRENCY_DESC,
  HOUSE_TIP,
  COMBAT_TARGET,
  EQUIP_COMP_TIP,
  EQUIPMENT_INFO,
  MOUNT,
  MARKET_SEARCH_TIP,
  DAILY_TARGET,
  EQUIPMENT_RUNE,
  ToolTipFashionEquip,
  ToolTipFashionView,
  ToolTipTitle,
  ToolTipVip,
  ToolTipGuildStorage,
  ToolTipWelfareEntrance,
  ToolTipInfoTip,
  ToolTipFriend,
  ToolTipAssist,
  ToolTipUpgradeDrug,
  ToolTipMultiPlay,
  ToolTipGuildBuff,
  ToolTipGuildReward,
  ToolTipMountCard,
  ToolTipMarryRecord,
  ToolTipLoverHeart,
  ToolTipWeddingEquip,
  ToolTipMarryExplain,
  ToolTipSmeltInfo,
  ToolTipChest,  // has no class
  ToolTipDateCopyRank,
  ToolTipMountIllusion,
  ToolTipMountSoul,
  ToolTipMountSoulSkill
};

/// What a tooltip shows; each kind knows its own.
class ToolTipData {
 public:
  virtual ~ToolTipData() = default;
};

/// What the manager needs of a tooltip.
class ToolTip : public pv::Widget {
 public:
  /// For a cell, a text or a record of the kind's own; null when there is nothing to show.
  virtual std::shared_ptr<ToolTipData> toToolTipData(const std::any& source) = 0;
  /// Afterwards the size is right.
  virtual void setData(const std::shared_ptr<ToolTipData>& data) = 0;
  /// A touch that none of its controls took; true closes it.
  virtual bool onTouchFromTopTipManager(pv::Point) { return false; }

  void setTipType(ToolTipType type) { type_ = type; }
  ToolTipType getTipType() const { return type_; }

 private:
  ToolTipType type_ = ToolTipType::SIMPLE;
};

void addToolTip(ToolTipType type, std::shared_ptr<ToolTip> (*make)());
/// Null for a kind without a class.
std::shared_ptr<ToolTip> newToolTip(ToolTipType type);

// The kinds of tooltips. Features register their classes with `Feature::toolTip`.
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

/// The content of a tooltip. Each kind has a subclass.
class ToolTipData {
 public:
  virtual ~ToolTipData() = default;
  virtual bool isEmpty() const { return false; }
};

/// The base of all tooltips.
class ToolTip : public pv::Widget {
 public:
  /// Makes the content from a cell, a text or a record. Returns null when there is nothing to show.
  virtual std::shared_ptr<ToolTipData> toToolTipData(const std::any& source) = 0;
  /// Shows the content and sets the size to fit it.
  virtual void setData(const std::shared_ptr<ToolTipData>& data) = 0;
  /// Called for a touch that none of its controls handled. Returning true closes the tooltip.
  virtual bool onTouchFromTopTipManager(pv::Point) { return false; }

  void setTipType(ToolTipType type) { type_ = type; }
  ToolTipType getTipType() const { return type_; }

 private:
  ToolTipType type_ = ToolTipType::SIMPLE;
};

/// For tests: replaces the class of a kind.
void addToolTip(ToolTipType type, std::shared_ptr<ToolTip> (*make)());
/// Null for a kind without a class.
std::shared_ptr<ToolTip> newToolTip(ToolTipType type);

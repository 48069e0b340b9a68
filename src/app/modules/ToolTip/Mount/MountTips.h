// The tooltips of mounts.
#pragma once

#include "app/gamebase/queries/MountSoulQueries.h"
#include "app/modules/ToolTip/ToolTipItem.h"

struct MountSlot {
  std::optional<int> pos = {};
};

/// The pieces that could go into one equipment slot of the mount.
class ToolTipMount : public ToolTipFor<MountSlot> {
 public:
  ToolTipMount() : ToolTipFor({.minWidth = 10}) {}

 private:
  void fill(const MountSlot& slot, ToolTipProvider& tip) override;
};

/// An item that grants a mount: the mount, its power and attributes, and then what any item shows.
class ToolTipMountCard : public ToolTipItem {
  void fill(const ItemSource& source, ToolTipProvider& tip) override;
};

struct MountLook {
  int mountCode = 0;
  int swallowLevel = 0;  // how often it has been enchanted
  std::string cardDesc = {};
  int mountType = 0;  // 0: it comes with a stage
  bool isActive = false;
  int stageLevel = 0;
};

/// One of the looks that the mount can take.
class ToolTipMountIllusion : public ToolTipFor<MountLook> {
  void fill(const MountLook& look, ToolTipProvider& tip) override;
};

/// The sum of the attributes that the mount soul adds.
class ToolTipMountSoul : public ToolTipFor<NoInput> {
  void fill(const NoInput&, ToolTipProvider& tip) override;
};

/// One skill of the mount soul, and the step that improves it.
class ToolTipMountSoulSkill : public ToolTipFor<MountSoulQueries::SkillItem> {
  void fill(const MountSoulQueries::SkillItem& config, ToolTipProvider& tip) override;
};

#pragma once

#include "app/gamebase/item/ItemData.h"
#include "app/gamebase/pvui/basic/Label.h"

/// The marks of an item with stages, laid over its cell: a sash with the stage, levels and stars.
class ItemStageNode : public pv::Node {
 public:
  void build() override;
  void show(const StageInfo& info);

 private:
  void showStars(int count);

  Ptr sash_;
  std::shared_ptr<PVUI::Label> stage_, level_, strengthen_;
  std::vector<Ptr> stars_;
};

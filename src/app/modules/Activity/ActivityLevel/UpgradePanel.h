#pragma once

#include "app/gamebase/mvc/Component.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/ProgressBar.h"
#include "app/gamebase/pvui/basic/TileList.h"
#include "app/gamebase/pvui/basic/richText/RichText.h"
#include "app/modules/Activity/KaiFuSevenDay/ContestRow.h"

/// A contest of the staged-reward page: how far the player has come, and what the stages earn.
class UpgradePanel : public Component {
 public:
  static constexpr pv::Size SIZE{731, 533};
  /// `kind` is that of the contest; `activityType` names the window that shows it.
  UpgradePanel(int kind, std::string activityType) : kind_(kind), activityType_(std::move(activityType)) {}

 private:
  void setUp() override;
  void entered() override;
  void exited() override;
  void update();
  std::vector<ContestReward> rewards() const;

  int kind_;
  std::string activityType_;
  std::shared_ptr<PVUI::Label> caption_, allDone_;
  std::shared_ptr<PVUI::RichText> stage_;
  std::shared_ptr<PVUI::ProgressBar> bar_;
  int value_ = 0, target_ = 0;
  std::shared_ptr<PVUI::TileList<ContestReward>> list_;
};

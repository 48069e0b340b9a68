#pragma once

#include "app/gamebase/mvc/Component.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/ProgressBar.h"
#include "app/gamebase/pvui/basic/TileList.h"
#include "app/gamebase/pvui/basic/richText/RichText.h"
#include "app/modules/Activity/KaiFuSevenDay/ContestRow.h"

struct UpgradePanelParams {
  int kind = 1;                   // of the contest
  std::string activityType = {};  // of the window that shows it
  int day = 0;                    // among the seven; its rewards can be claimed on that day alone. 0: always
  double listHeight = 632;
};

/// A contest: how far the player has come, and what the stages earn.
class UpgradePanel : public Component {
 public:
  static constexpr pv::Size SIZE{731, 820};  // with the default list
  explicit UpgradePanel(UpgradePanelParams params) : params_(std::move(params)) {}

 private:
  void setUp() override;
  void entered() override;
  void exited() override;
  void update();
  std::vector<ContestReward> rewards() const;

  UpgradePanelParams params_;
  std::shared_ptr<PVUI::Label> caption_, allDone_;
  std::shared_ptr<PVUI::RichText> stage_;
  std::shared_ptr<PVUI::ProgressBar> bar_;
  int value_ = 0, target_ = 0;
  std::shared_ptr<PVUI::TileList<ContestReward>> list_;
};

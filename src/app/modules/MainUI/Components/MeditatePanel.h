#pragma once

#include "app/modules/MainUI/Components/StripPanel.h"
#include "app/modules/Meditate/MeditateEvents.h"

/// Shows how long the player has meditated, with whom, and the experience that it has earned.
class MeditatePanel : public StripPanel {
 public:
  void switchState(const MeditateState& data);

  /// A tab for the quest tracker, whose caption says that the player meditates.
  static Ptr createTabBarDisplay(double width, double height);

 private:
  void setUp() override;
  void addEmblem();
  void addListeners();
  void entered() override;
  void addExperience(std::int64_t gain);

  Ptr stateLines_, pairButton_, timeLine_;
  std::shared_ptr<PVUI::Label> experience_, time_;
  std::int64_t total_ = 0;
  pv::Timer clock_;
};

#pragma once

#include <array>

#include "app/gamebase/mvc/Component.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/ProgressBar.h"

/// Shows the atmosphere of the guild's party on a bar with a segment for each level.
class GuildPartyPanel : public Component {
 private:
  static constexpr int LEVELS = 5;

  void setUp() override;
  void addTitles();
  void addBar();
  void update(int degree);

  int maximum_ = 0, degree_ = 0;
  std::shared_ptr<PVUI::ProgressBar> bar_;
  std::array<Ptr, LEVELS + 1> levelLabels_;
  Ptr marker_, raiseButton_;
  std::shared_ptr<PVUI::Label> markerLabel_;
};

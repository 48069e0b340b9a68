#pragma once

#include "app/gamebase/pvui/basic/SpxSprite.h"
#include "app/modules/MainUI/MultiModeContainer.h"

/// Animated words that say that the player walks a long path, or fights automatically.
class AutoStatusView : public MultiModeContainer {
 public:
  enum class Status { none, walking, fighting };
  /// Shows the words for a status until the next walk or change of the hang-up.
  void show(Status status);

 private:
  void setUp() override;
  void onEnterMode(MainUIModes) override { setVisible(true); }
  void refresh();

  std::shared_ptr<PVUI::SpxSprite> words_;
};

#pragma once

#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/modules/MainUI/MultiModeContainer.h"

/// The button that shows the player's fight mode, and offers the others in a menu.
class ModeSwitcher : public MultiModeContainer {
 private:
  void setUp() override;
  void onEnterMode(MainUIModes) override {}
  void showMode(int fightMode);
  void showModeOfMap();
  void toggleMenu(Node& button) const;

  std::shared_ptr<PVUI::Sprite> face_;
  std::string menuId_;
};

#pragma once

#include "app/gamebase/mvc/Screen.h"

/// Asks for a new name. The server judges it, and the player's controller closes the dialog when it agrees.
class HeroRename : public Screen {
 public:
  HeroRename();

 private:
  void setUp(const std::any&) override;
  void chooseHeroName();

  std::string name_;
};

#pragma once

#include "app/gamebase/mvc/Screen.h"

/// The player's renown with five schools. No message reports it by school: his own knows of all of it, and
/// the others show the layout's lowest level.
class HeroPrestigeInfo : public Screen {
 public:
  HeroPrestigeInfo();

 private:
  void setUp(const std::any&) override;
  void updateInfo();
};

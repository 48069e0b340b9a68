#pragma once

#include "app/gamebase/mvc/Component.h"

/// A developer's overlay: the player's position, and a hidden row of buttons that zoom the map and enter and
/// leave a dungeon.
class TestContainer : public Component {
  void setUp() override;
  void addPositionLabel();
  void addButtons();
};

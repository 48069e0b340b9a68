#pragma once

#include "app/gamebase/mvc/Component.h"

/// Names the beaten boss and its rewards. It asks to leave the dungeon at a tap or after three seconds, and
/// stays until the player has left.
class VipBossResultView : public Component {
 public:
  explicit VipBossResultView(std::string rewardText) : rewardText_(std::move(rewardText)) {}

 private:
  void setUp() override;
  void close() { removeFromParent(); }

  std::string rewardText_;
};

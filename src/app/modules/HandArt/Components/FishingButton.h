#pragma once

#include "app/gamebase/mvc/Component.h"

/// Casts the rod or pulls it in. It lies beside the player, and is hidden at first.
class FishingButton : public Component {
 public:
  FishingButton() : Component("0_UIEdit/hand_art_fish_button.layout") {}

  /// Shows the button with these labels and this action.
  void offer(const std::string& state, const std::string& bait, std::function<void()> action);
  /// Shows it with another state label alone.
  void showAs(const std::string& state);

 private:
  void setUp() override;
};

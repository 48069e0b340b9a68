#pragma once

#include "app/gamebase/mvc/Screen.h"

/// Finds a player by name or id, and then asks that player for friendship.
class AddFirendNameView : public Screen {
 public:
  AddFirendNameView();
  /// Shows the player whom the server has found.
  void updateView(const std::any& values) override;

 private:
  void setUp(const std::any& values) override;
  void search();

  bool isFound_ = false;
};

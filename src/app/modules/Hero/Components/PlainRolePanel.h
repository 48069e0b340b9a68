#pragma once

#include "app/gamebase/mvc/Component.h"

/// The window of the training page, with the selector of the player and the team, and the figure and
/// attributes of the one who is chosen.
// TODO(player window): replace it, and its two layouts, with the role equipment panel.
class PlainRolePanel : public Component {
 public:
  PlainRolePanel();

  /// Builds the selector again, with the cache's clicked knight highlighted.
  void updataHeroTable();

 private:
  void setUp() override;
  void choose(int position, int knightId);
  void showCharacter(int knightId);
};

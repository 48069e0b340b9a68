#pragma once

#include "app/gamebase/mvc/Layout.h"

struct Knight;
struct KnightRow;

/// The roster, a tab of the quest window: all knights by grade, what each of the player's is busy with, and
/// what it brings to quests. Those whom the player has not met stay in the dark.
class villaKnightLayer {
 public:
  explicit villaKnightLayer(Layout panel);

 private:
  void showGrade(int grade);
  void fillCell(const Layout& cell, const KnightRow& row);
  void showDetails(int knightId);
  void showKnight(const Knight& knight);
  void showStranger();

  Layout ui_;
  int curSelectIndex_ = 0;  // the grade shown
};

#pragma once

#include <functional>
#include <map>

#include "app/gamebase/mvc/Layout.h"

struct Formation;

/// The row of all formations at the foot of the formation window.
class FormationStrip {
 public:
  /// `frame` is the region "frame_down". `onSelect` gets the id of a tapped formation.
  FormationStrip(Layout frame, std::function<void(int)> onSelect);

  /// Builds the cells anew: no formation first, then the learned, the learnable and the rest.
  void updataMethod();
  /// Frames the selected formation.
  void updateChooseMethod(int formationId);

 private:
  struct Cell {
    Layout ui;
    bool isLearned = false;
  };

  void addCell(const Formation& formation);
  void scrollBy(double percent);

  Layout ui_;
  std::function<void(int)> onSelect_;
  std::map<int, Cell> cells_;  // by formation
};

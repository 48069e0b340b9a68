// Gives one of several cells the mark of the chosen one: the cell that was touched last.
#pragma once

#include <optional>

#include "app/managers/FocusEvents.h"

namespace FocusManager {

// Groups of cells
inline constexpr int CELL_1 = 1, CELL_2 = 2, CELL_3 = 3;

class Target {
 public:
  virtual ~Target() = default;
  /// From now on this is the number of the cell.
  virtual void setFocus(int id) = 0;
};

/// Numbers are never given twice within a type.
void setFocus(Target* target, int focusType);
/// The last number of the type, if there was one.
std::optional<int> getFocusId(int focusType);

}  // namespace FocusManager

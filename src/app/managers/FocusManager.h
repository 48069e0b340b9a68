// Tracks which cell of a group is highlighted: the one touched last.
#pragma once

#include <optional>

#include "app/managers/FocusEvents.h"

namespace FocusManager {

// Groups of cells
inline constexpr int CELL_1 = 1, CELL_2 = 2, CELL_3 = 3;

class Target {
 public:
  virtual ~Target() = default;
  /// Gives the cell its new focus id.
  virtual void setFocus(int id) = 0;
};

/// Focuses `target` under a new id, which is unique within the type.
void setFocus(Target* target, int focusType);
/// The latest id of the type, if any.
std::optional<int> getFocusId(int focusType);

}  // namespace FocusManager

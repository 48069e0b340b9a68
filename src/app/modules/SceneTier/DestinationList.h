// What the teleport keeper's chooser and the adventure's share: the list of rows, and the floors on offer.
#pragma once

#include <functional>
#include <string>
#include <vector>

class Layout;

namespace DestinationList {

struct Row {
  std::string text;
  std::function<void()> choose;
  bool isForQuest = false;
  bool isOutOfReach = false;  // for the player's level
};

/// Fills the chooser's scroll view. A tap calls the row's `choose`, then `close`, as the close button does.
void fill(const Layout& chooser, const char* rowLayout, const std::vector<Row>& rows,
          const std::function<void()>& close);

/// The floors at which one can enter: 1, 6, 11 and so on, up to the first that has not been passed.
std::vector<int> floorsOnOffer(int maxPassFloor);

}  // namespace DestinationList

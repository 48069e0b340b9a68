// Items that the galleries of lists show.
#pragma once

#include "app/gamebase/pvui/basic/Tile.h"

namespace UITests {

struct Sample {
  std::string name;
  bool operator==(const Sample&) const = default;
};
/// Samples that are named "1", "2", "3" and so on.
std::vector<Sample> samples(int count);

// The name, on a button or on nothing, and a "T" behind it while the sample is selected.
PVUI::Tile<Sample> newButtonTile();
PVUI::Tile<Sample> newLabelTile();

/// A button for each thing that can be done with items. It acts on the samples of all these lists.
struct SampleList {
  template <class List>
  SampleList(const std::shared_ptr<List>& list) : data(list->getDataProvider()), grid(list->getHideNode()) {}
  std::shared_ptr<PVUI::TileListData<Sample>> data;
  std::shared_ptr<PVUI::AutoHideNode> grid;
};
pv::Node::Ptr newDataButtons(std::vector<SampleList> lists);

}  // namespace UITests

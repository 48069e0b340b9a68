/*
 * Supplies the galleries of lists with numbered samples, two kinds of tile to show them and a set
 * of buttons that change them. A tile is a node together with a function that writes a sample and
 * its selected state into that node. The buttons come from a table of operations; a click runs one
 * operation on each list in turn, with the middle of that list's visible items worked out at that
 * moment. Item positions count from 1 throughout.
 */
#include "app/modules/Test/UITests/Samples.h"

#include <cmath>

#include "app/gamebase/pvui/basic/Box.h"
#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/Node.h"
#include "app/modules/Test/UITests/UITests.h"

using namespace pv;

namespace UITests {
namespace {

using Data = PVUI::TileListData<Sample>;

std::string caption(const Sample& sample, bool selected) { return sample.name + (selected ? "T" : ""); }

void rename(Data& data, const std::vector<int>& positions, const std::string& name) {
  // `auto` makes a copy, which is changed and then handed back whole, so the list gets one new set
  // of data however many names change. Positions {3, 4} rename elements 2 and 3 of the vector; a
  // position has to lie between 1 and the number of items.
  auto items = data.getData();
  for (const int pos : positions) items[static_cast<std::size_t>(pos - 1)].name = name;
  data.setData(std::move(items));
}

/// -1 for an empty list.
int middleOf(const PVUI::AutoHideNode& list) {
  // Dividing by 2.0 keeps the half for ceil to round up: items 3 to 8 in view give 5.5 and so 6.
  return static_cast<int>(std::ceil((list.getMinViewPos() + list.getMaxViewPos()) / 2.0));
}

struct Operation {
  const char* name;
  /// `middle` is the item in the middle of what is seen, or below 1.
  void (*run)(Data& data, const PVUI::AutoHideNode& list, int middle);
};
const Operation operations[] = {
    {"setDataProvider",
     [](Data& data, const PVUI::AutoHideNode& list, int) { rename(data, list.getViewItemPos(), "sdp"); }},
    {"updateDataProvider",
     [](Data& data, const PVUI::AutoHideNode&, int middle) {
       // Changes one item in place, where setDataProvider above replaces the whole data. The test
       // leaves an empty list alone.
       if (middle > 0) data.change(middle, [](Sample& sample) { sample.name = "udp"; });
     }},
    {"deleteData", [](Data& data, const PVUI::AutoHideNode&, int middle) { data.remove(middle, true); }},
    {"insertData", [](Data& data, const PVUI::AutoHideNode&,
                      int middle) { data.insert({"in" + std::to_string(middle)}, middle); }},
    {"setMinViewPos", [](Data& data, const PVUI::AutoHideNode&, int) {
       // The lowest position drawn is 2, so with fewer than two items the range would be upside
       // down.
       if (data.count() > 1) data.setMinViewPos(randomNumber(2, data.count()));
     }}};

}  // namespace

std::vector<Sample> samples(int count) {
  // Sample "n" lands at position n, counted from 1. A count of zero or less gives an empty list.
  std::vector<Sample> all;
  for (int i = 1; i <= count; ++i) all.push_back({std::to_string(i)});
  return all;
}

PVUI::Tile<Sample> newButtonTile() {
  const auto tile = PVUI::newNode({.width = 80, .height = 50});
  const auto button = PVUI::newButton({.x = 40, .y = 25, .width = 74, .height = 44, .text = "Tile"});
  button->setTouchEnabled(false);
  tile->addChild(button);
  // Text and state are both written on every call, so a tile that is given another sample keeps
  // nothing of the one before.
  return {tile, [button](const Sample& sample, int, bool selected) {
            button->setText(caption(sample, selected));
            button->setSelected(selected);
          }};
}

PVUI::Tile<Sample> newLabelTile() {
  const auto tile = PVUI::newNode({.width = 50, .height = 20});
  const auto label = PVUI::newLabel(
      {.x = 25, .y = 10, .anchorPoint = PVUI::POINT_CENTER, .text = "Tile", .style = {.size = 15}});
  tile->addChild(label);
  return {tile, [label](const Sample& sample, int, bool selected) {
            label->setText(caption(sample, selected));
            label->setColor(selected ? PVUI::COLOR_YELLOW : PVUI::COLOR_WHITE_F3);
          }};
}

Node::Ptr newDataButtons(std::vector<SampleList> lists) {
  auto buttons = PVUI::newMultiHBox({.x = 10, .col = 3, .xGap = 16, .yGap = 10});
  for (const Operation& operation : operations)
    buttons->addChild(
        PVUI::newButton({.width = 206, .text = operation.name, .onClick = [lists, run = operation.run] {
                           for (const auto& [data, grid] : lists) run(*data, *grid, middleOf(*grid));
                         }}));
  return buttons;
}

}  // namespace UITests

/*
 * Builds the page of paged tile samples: a view of small windows, two views that show one tile at
 * a time, a view of labels and a paged list. Each view receives a function that creates a tile and
 * a set of samples that the tiles display. WindowTile is the tile defined here, and the others
 * come from shared helpers. The frame for the buttons is requested first, so that it stands at the
 * top, but filled last, because its buttons need the finished views.
 */
#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/PageTileList.h"
#include "app/gamebase/pvui/basic/Widget.h"
#include "app/gamebase/pvui/basic/Window.h"
#include "app/modules/Test/UITests/Samples.h"
#include "app/modules/Test/UITests/UITests.h"

using namespace pv;

namespace UITests {
namespace {

/// A small window that says the sample's name in five places.
class WindowTile : public PVUI::Widget {
 public:
  // Creates the window and five labels without text. The names arrive later through setState, so a
  // tile can be given another sample without being rebuilt.
  void build() override {
    setContentSize({200, 200});
    const auto window = PVUI::newWindow({.x = 100,
                                         .y = 100,
                                         .width = 196,
                                         .height = 196,
                                         .title = "窗口标题",
                                         .titleLayout = PVUI::WinTitleLayout::CENTER,
                                         .showCloseBtn = false});
    // Lets touches pass on to what lies behind the window; otherwise it would consume the taps and
    // drags meant for the tile view.
    window->setSwallowsTouches(false);
    addChild(window);
    // Four corners and the centre of the tile, in its own coordinates of 200 by 200.
    for (const Point place : {Point{45, 125}, {155, 125}, {100, 85}, {45, 45}, {155, 45}}) {
      labels_.push_back(PVUI::newLabel(
          {.x = place.x, .y = place.y, .anchorPoint = PVUI::POINT_CENTER, .style = {.size = 15}}));
      addChild(labels_.back());
    }
  }
  // Writes the same text into all the labels and marks a selected tile with a trailing T. The
  // unselected case must be written too, or a tile would keep its old mark. Before build the list
  // is empty and nothing happens.
  void setState(const Sample& sample, int, bool selected) {
    for (const auto& label : labels_) label->setText(sample.name + (selected ? "T" : ""));
  }

 private:
  std::vector<std::shared_ptr<PVUI::Label>> labels_;
};

}  // namespace

Node::Ptr PageTileViewTest() {
  auto gallery = make<Gallery>();
  gallery->title("这是PageTileView测试");
  auto buttons = gallery->frame("", 110);

  auto frame = gallery->frame("newPageTileView: 2 × 2", 440);
  // Two columns and two rows make 4 tiles a page, so 100 samples fill 25 pages.
  const auto windows = PVUI::newPageTileView<Sample>({.x = Gallery::WIDTH / 2,
                                                      .y = 30,
                                                      .anchorPoint = PVUI::POINT_CENTER_BOTTOM,
                                                      .colCount = 2,
                                                      .rowCount = 2,
                                                      .itemRowGap = 1,
                                                      .itemColGap = 2,
                                                      .itemTemplate = [] { return make<WindowTile>(); },
                                                      .dataProvider = samples(100),
                                                      .onSelectedIndexChange = [] {}});
  frame->addChild(windows);
  windows->setSelected(2);

  frame = gallery->frame("newPageTileView: 1 × 1 (点击测试删除动画), 5 × 4", 140);
  // Makes a view with one tile a page, so count is also its number of pages. A change of selection
  // removes the selected entry from the data, which is how a tap starts the removal animation that
  // the caption asks to test. The two calls differ in column and count.
  const auto single = [&](int column, int count) {
    return PVUI::newPageTileView<Sample>({.x = Gallery::column(column, 5),
                                          .y = 40,
                                          .anchorPoint = PVUI::POINT_CENTER_BOTTOM,
                                          .colCount = 1,
                                          .rowCount = 1,
                                          .itemRowGap = 1,
                                          .itemColGap = 2,
                                          .itemTemplate = newLabelTile,
                                          .dataProvider = samples(count),
                                          .style = {.pagePoint = {.offset = -30}},
                                          .onSelectedIndexChange = [](const auto& change) {
                                            change.data->remove(change.selected.pos, true);
                                          }});
  };
  const auto first = single(0, 3), second = single(4, 4);
  const auto labels = PVUI::newPageTileView<Sample>({.x = Gallery::WIDTH / 2,
                                                     .y = 40,
                                                     .anchorPoint = PVUI::POINT_CENTER_BOTTOM,
                                                     .rowCount = 4,
                                                     .itemRowGap = 1,
                                                     .itemColGap = 2,
                                                     .itemTemplate = newLabelTile,
                                                     .dataProvider = samples(10),
                                                     .style = {.pagePoint = {.offset = -30}},
                                                     .onSelectedIndexChange = [] {}});
  // The views already have their position and size here, as addFramed needs both to compute the
  // border.
  for (const auto& view : {first, labels, second}) addFramed(*frame, view);
  labels->setSelected(7);

  // The returned pointer is temporary, but the node stays alive because the gallery has already
  // added it as a child. With 5 tiles a page, 13 samples need three pages, the last with 3 tiles.
  addFramed(*gallery->frame("newPageTileList", 130),
            PVUI::newPageTileList<Sample>({.x = 85,
                                           .y = 10,
                                           .width = 500,
                                           .height = 110,
                                           .colCount = 5,
                                           .rowCount = 1,
                                           .itemTemplate = newButtonTile,
                                           .dataProvider = samples(13)}));

  // Covers the four views; the paged list above is not among them.
  buttons->addChild(newDataButtons({first, second, labels, windows}));
  return gallery;
}

}  // namespace UITests

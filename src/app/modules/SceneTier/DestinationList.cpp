/*
 * Builds a chooser's rows from plain data and works out which floors a cavern offers. Callers
 * supply the texts and actions; the rows are laid out here from the top down.
 */
#include "app/modules/SceneTier/DestinationList.h"

#include "app/common/StringUtil.h"
#include "app/gamebase/mvc/Layout.h"
#include "engine/scene/Touch.h"
#include "engine/widgets/ScrollView.h"

namespace DestinationList {

static constexpr int LAYER_STEP = 5;
static constexpr int HIGHEST_FLOOR = 1000;  // the server's number decides how many rows are built
static constexpr double AREA_HEIGHT = 80, AREA_WEIGHT = 120;
static constexpr std::size_t LEAST_ROWS = 10;
static constexpr pv::Color OUT_OF_REACH{0xff, 0x8a, 0x76};

void fill(const Layout& chooser, const char* rowLayout, const std::vector<Row>& rows,
          const std::function<void()>& close) {
  chooser.onTap("close_btn", close);
  const auto list = chooser.in("chooseCenterBg").get<pv::ScrollView>("ScrollView_1");
  // Room for ten rows at least, so three rows still give a height of 800, not 240.
  const double height = AREA_HEIGHT * static_cast<double>(std::max(LEAST_ROWS, rows.size()));
  list->setInnerContainerSize({AREA_WEIGHT, height});
  for (int index = 0; const Row& row : rows) {
    const Layout item = Layout::load(rowLayout);
    // Counts down from the top edge: at height 800 the first row is centred at 760, the second at
    // 680.
    item.placeAt({AREA_WEIGHT, height - AREA_HEIGHT * (index + 0.5)});
    item.root()->setName(formatText("row_%d", ++index));
    item.setText("chooseItemText", row.text);
    if (row.isOutOfReach) item.setColor("chooseItemText", OUT_OF_REACH);
    if (row.isForQuest) item.setVisible("taskImg", true);
    item.onTap("chooseItemBg", [choose = row.choose, close] {
      choose();
      close();
      pv::TouchDispatch::ignoreHaste();  // until the answer the ground lies there, and a tap on it leads off
    });
    list->addChild(item.root());
  }
}

std::vector<int> floorsOnOffer(int maxPassFloor) {
  std::vector<int> floors;
  // The cap comes before the +1, so a huge number cannot overflow. Having passed 10 offers 1, 6
  // and 11; having passed 9 offers 1 and 6.
  for (int floor = 1; floor <= std::min(maxPassFloor, HIGHEST_FLOOR) + 1; floor += LAYER_STEP)
    floors.push_back(floor);
  return floors;
}

}  // namespace DestinationList

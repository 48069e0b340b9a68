// Rows of the test window for the dungeon screens that nothing in the game opens.
#include "app/gamebase/mvc/Component.h"
#include "app/gamebase/mvc/Feature.h"
#include "app/gamebase/pvui/basic/MaskLayer.h"
#include "app/gamebase/pvui/public/PublicSweepWindows.h"
#include "app/managers/LayerManager.h"
#include "app/modules/Copy/CopyEntrance/CopyEntranceGeneral.h"
#include "app/modules/Copy/CopyEvents.h"
#include "app/modules/Copy/CopyResultCustomView.h"
#include "schema/remote/gamedef.h"

namespace {

// Dungeon code shared by the sweep sample and the result sample.
constexpr int CAVERN = 2;

/// Plays the feature that would own a sweep's window.
class SampleSweep : public Component {
  // Adds the window and both listeners before the first sweep, so that the window is already in
  // place when the rewards start. Each COPY_SWEEP_OVER_NOTITY plays the same sample again, and
  // COPY_SWEEP_CLOSE_PANEL removes this node together with the window.
  void setUp() override {
    addChild(window_);
    listen(EventType::COPY_SWEEP_OVER_NOTITY, &SampleSweep::sweep);
    listen(EventType::COPY_SWEEP_CLOSE_PANEL, &SampleSweep::close);
    sweep();
  }

  void sweep() {
    constexpr int ITEM = static_cast<int>(Proto::Public::EReward::ERewardItem);
    // The window is put back to sweeping before the new rewards are handed over. The three
    // numbered drop lists match the three sweeps selected when the window was made.
    window_->sweepAgain();
    window_->notityRewardStart({.copyCode = CAVERN,
                                .drops = {{1, {{ITEM, 20049, 2}, {ITEM, 28151, 1}}},
                                          {2, {{ITEM, 20123, 1}, {ITEM, 30000301, 3}}},
                                          {3, {{ITEM, 25120, 1}, {ITEM, 28112, 2}, {ITEM, 29002, 1}}}}});
  }
  void close() { removeFromParent(); }

  // The cost is a fixed 30, whatever is selected.
  std::shared_ptr<UIPublic::SweepWind> window_ =
      UIPublic::createSweepWind({.selectedSweepTimes = 3, .getCostFunc = [] { return 30; }});
};

void showEntrancePanel() {
  constexpr pv::Size SIZE{620, 480};
  const auto mask = PVUI::newMaskLayer({.onClick = [](pv::Node& self) { self.removeFromParent(); }});
  // The panel is a child of the mask, so the tap that removes the mask takes the panel along. Half
  // of the leftover space on each axis centres it: a window 1280 wide puts x at 330.
  mask->addChild(CopyEntranceGeneral::createGeneralEntrance({.x = (pv::winSize().width - SIZE.width) / 2,
                                                             .y = (pv::winSize().height - SIZE.height) / 2,
                                                             .width = SIZE.width,
                                                             .height = SIZE.height,
                                                             .bgSrc = "UI/copy/entrance_sample.png",
                                                             .dropItems = {21005, 25120, 28112}}));
  LayerManager::add2WindowLayer(mask);
}

void showCustomResult() {
  // Called on each refill with the result at hand; the builders append name, time and rewards in
  // that order.
  const auto rowsOf = [](const Protos::ServerSendFubenResult& info) {
    CopyResultData::Rows rows;
    CopyResultCustomView::newCopyNameData(info, rows);
    CopyResultCustomView::newPassCopyTimeData(info, rows);
    CopyResultCustomView::newCopyReward(info, rows);
    return rows;
  };
  // With these values the time reads 2 and 34, and the rewards are the two items in str1 followed
  // by an experience item of 6000 from num4. Only the row function is set, so the panel goes to
  // the top layer and a tap closes it.
  CopyResultCustomView::showResult({.num4 = 6000, .num5 = 154, .num10 = CAVERN, .str1 = "28151,2#25120,1"},
                                   std::make_shared<CopyResultData>(CopyResultData{rowsOf}));
}

}  // namespace

FEATURE(CopySamples) {
  // Every choice of this row makes a new SampleSweep with a window of its own.
  feature.testRow("扫荡结果", [] { LayerManager::add2WindowLayer(pv::make<SampleSweep>()); });
  feature.testRow("副本入口", showEntrancePanel);
  feature.testRow("副本战绩", showCustomResult);
}

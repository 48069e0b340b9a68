/*
 * Shows widgets that count, run or fade, and keeps them moving so that the page can be watched
 * without a tap. The helper `every` restarts a widget at an interval a little longer than its run,
 * or equal to it. Widgets are first made and given their timers, then handed to a grid or frame of
 * the gallery.
 */
#include "app/gamebase/pvui/public/Counters.h"
#include "app/gamebase/pvui/public/FadeInActionNode.h"
#include "app/gamebase/pvui/public/LiveLabels.h"
#include "app/gamebase/pvui/public/Plates.h"
#include "app/gamebase/pvui/public/ProgressBars.h"
#include "app/modules/Test/WidgetTests/WidgetTests.h"

using namespace pv;
using namespace UIPublic;

namespace WidgetTests {

/// Calls `start` whenever the node enters the stage, and again and again after that.
static void every(double seconds, Node& node, const std::function<void()>& start) {
  // The event and the timer both belong to the node, so the handlers below may hold a plain
  // reference to it. A shared pointer to the node in its own handler would keep it alive for good.
  node.on(Node::Enter, start);
  node.schedule(start, seconds);
}

Node::Ptr CounterTest() {
  auto gallery = make<Gallery>();
  const PVUI::TextStyle big{.size = 24};
  const auto rolling = createRollLabel({.text = 0, .style = big}, 0.5, "%d 两");
  every(2, *rolling, [&label = *rolling] { label.setText(UITests::randomNumber(100, 9999)); });
  const auto countDown = newCountDownLabel({.text = "渡船%s后开", .style = big});
  // The interval equals the 200 seconds set here, so the countdown begins again as it runs out.
  every(200, *countDown, [&label = *countDown] { label.updateLabel({.seconds = 200}); });
  const auto seconds = PVUI::newLabel({.text = 10, .style = big});
  const auto clock =
      createGeneralDownTime({.timeOperate = [&label = *seconds](std::int64_t left) { label.setText(left); },
                             .callFun = [&label = *seconds] { label.setText("时辰到"); }});
  // The clock writes into `seconds` by reference, and as its child it is held by the label it
  // writes to.
  seconds->addChild(clock);
  // Ten seconds of counting leave about two for the closing words before the next start.
  every(12, *clock, [&node = *clock] { node.startTime(10); });
  const auto dots = newDotActionLabel({.text = "正在采集", .style = big});
  dots->startAction();
  // The start of 3725 seconds matches the text beside it: 3600 + 2 × 60 + 5 is 01:02:05.
  gallery->grid(
      "Numbers and times",
      {{"newTimeRollNode", newTimeRollNode({.key = "剩余", .value = "01:02:05", .style = {.key = big}},
                                           {.fromTime = 3725, .baseText = "%02d:%02d:%02d"})},
       {"newCountDownLabel", countDown},
       {"createRollLabel", rolling},
       {"createGeneralDownTime", seconds},
       {"newDotActionLabel", dots},
       {"newDotNode", newDotNode()}},
      3, 76);

  // The prints run from x 40 to 625 along a sine wave, with odd ones 8 above it and even ones 8
  // below. The first is at y 32, the second near 57, and all stay between 14 and 66 in a frame 80
  // high.
  FootPrintParams trail{.anchorPoint = PVUI::POINT_LEFT_BOTTOM};
  for (int i = 0; i < 14; ++i)
    trail.data.push_back({40 + 45.0 * i, 40 + 18 * std::sin(i / 2.0) + (i % 2 ? 8 : -8)});
  const auto prints = newFootPrintNode(trail);
  every(2, *prints, [&node = *prints] { node.startAction(); });
  gallery->frame("newFootPrintNode", 80)->addChild(prints);

  const auto collecting = newCollectProgressBar({.width = 200, .value = 0});
  collecting->runAction(Act::repeatForever(
      Act::value(1.5, 0, 100, [&bar = *collecting](double value) { bar.setValue(value); })));
  gallery->grid("Bars",
                {{"newProgressBar3", newProgressBar3({.width = 200, .value = 70})},
                 {"newProgressBar6", newProgressBar6({.width = 200, .value = 45})},
                 {"newCollectProgressBar", collecting}},
                3, 70);

  const auto strip = gallery->frame("newFadeInActionNode", 60);
  every(3.2, *strip, [&node = *strip] {
    // The last round is cleared first, or the nodes would pile up in the strip every 3.2 seconds.
    node.removeAllChildren();
    node.addChild(newFadeInActionNode({.width = Gallery::WIDTH, .height = 60, .itemTemplate = [] {
                                         return newTitleYellowLabelBg({.text = "白石犀现身了"});
                                       }}));
  });
  return gallery;
}

}  // namespace WidgetTests

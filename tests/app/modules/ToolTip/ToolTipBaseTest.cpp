/*
 * Measures the frame that tooltips are built on: its size, margins, scrolling, buttons and
 * updates. The fixture skips the helpers of ToolTipTest and hands data straight to ToolTipManager.
 * The tests fill one shared tip with entries, show it, and compare rectangles in the tooltip's own
 * scale. Since the tip lives as long as the test, entries added later join those already there.
 */
#include "Toolkit.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamebase/pvui/basic/Widget.h"
#include "app/gamebase/pvui/public/ToolTipText.h"
#include "app/managers/LayerManager.h"
#include "app/managers/ToolTipManager.h"
#include "app/modules/ToolTip/ToolTipBase.h"
#include "app/modules/ToolTip/ToolTipEvents.h"

using namespace pv;

namespace {

struct ToolTipFrames : Toolkit {
  ToolTipFrames() { LayerManager::init(); }

  // Entries hold a function rather than a node, so a tip that is shown again builds fresh nodes.
  // The captures are copies, because the function outlives this call.
  static std::function<Node::Ptr()> block(double width, double height, const std::string& name = "block") {
    return [=] {
      const auto node = PVUI::newWidget({.width = width, .height = height});
      node->setName(name);
      return node;
    };
  }
  /// Its upper left corner stands at (0, 1334).
  Size show(const std::any& data) {
    ToolTipManager::show({.data = data, .rect = Rect{0, 1334, 0, 0}, .id = 1});
    app.run(0.4);
    return ToolTipManager::getCurToolTip()->getContentSize();
  }
  // std::any gives back only the exact type it was made from, hence the conversion to the base
  // pointer.
  Size show() { return show(std::shared_ptr<ToolTipData>(tip)); }
  /// As large as the tooltip has made it, for on the screen all is a little larger.
  static Rect rectOf(const Node& node) {
    // Heights are measured down from 1334, the edge that stays put when the tooltip is scaled. At
    // a scale of 1.05 a y of 1239.5 lies 94.5 below it, which makes 90 and gives 1244. Rounding to
    // hundredths lets the results be compared exactly.
    const double scale = ToolTipManager::getCurToolTip()->getScaleX();
    const auto made = [scale](double length) { return std::round(length / scale * 100) / 100; };
    const Rect seen = node.screenRect();
    return {made(seen.x), 1334 - made(1334 - seen.y), made(seen.width), made(seen.height)};
  }
  Rect rectOf(const char* name) { return rectOf(*app.find(name)); }
  static bool isShown() { return ToolTipManager::isShow(1); }
  static void usePlainFrame() { addToolTip(ToolTipType::SIMPLE, makeAs<ToolTip, ToolTipBase>); }

  std::shared_ptr<ToolTipProvider> tip = std::make_shared<ToolTipProvider>();
};

}  // namespace

TEST_F(ToolTipFrames, ThePanelHangsBesideItsButtons) {
  usePlainFrame();
  tip->content.add(block(150, 40));
  tip->content.add({});
  tip->content.add([] { return nullptr; });
  // An empty entry and one that builds null take no room. The height is 20 above, 40 + 5 for the
  // block and 25 below; the width is the minimum of 230.
  EXPECT_EQ(show(), (Size{230, 90}));
  EXPECT_FALSE(app.has("bgmask"));

  int taps = 0;
  tip->fun.button({.text = "使用", .onClick = [&] { ++taps; }});
  tip->fun.button({.text = "全部使用"});
  // The width is 230 for the panel plus 126 for the buttons, and the height is that of the taller
  // part.
  EXPECT_EQ(show(), (Size{356, 154}));
  EXPECT_EQ(rectOf("bg"), (Rect{0, 1334 - 90, 230, 90}));
  EXPECT_EQ(rectOf("funNode"), (Rect{233, 1324 - 154, 126, 154}));
  EXPECT_EQ(rectOf("bgmask"), (Rect{227, 1334 - 199, 138, 199}));

  app.tap(Point{100, 1325});
  EXPECT_TRUE(isShown());
  // Still inside the 154 of the whole tooltip, but the panel ends at 1244, so this counts as a tap
  // outside.
  app.tap(Point{100, 1200});  // below the short panel
  EXPECT_FALSE(isShown());
  show();
  app.tap("使用");
  EXPECT_EQ(taps, 1);
  EXPECT_FALSE(isShown());

  tip->isDisplayUseBtn = false;
  EXPECT_EQ(show(), (Size{230, 90}));
}

TEST_F(ToolTipFrames, EveryEntryFitsWithItsMargins) {
  usePlainFrame();
  tip->head.add(block(100, 30, "centred"), {.align = HAlign::Center, .left = 4, .right = 6});
  tip->content.divider().key = "line";
  tip->content.add(block(260, 40, "wide"), {.left = 10, .top = 7, .bottom = 100});
  tip->content.add(block(50, 10, "right"), {.align = HAlign::Right});
  // An entry takes its height, its margins and 5 more: the wide one 7 + 40 + 100 + 5 = 152. The
  // width is 260 + 10 and 15 on either side.
  EXPECT_EQ(show(), (Size{300, 20 + 35 + 8 + 152 + 15 + 25}));
  EXPECT_EQ(rectOf("centred"), (Rect{100, 1284, 100, 30}));
  EXPECT_EQ(rectOf("wide"), (Rect{25, 1224, 260, 40}));
  EXPECT_EQ(rectOf("right"), (Rect{235, 1109, 50, 10}));
  const auto& shown = static_cast<ToolTipBase&>(*ToolTipManager::getCurToolTip());
  EXPECT_EQ(rectOf(*shown.getComponentByKey("line")), (Rect{4, 1276, 292, 3}));
}

TEST_F(ToolTipFrames, LongContentScrollsBelowTheHeadAndStartsAtTheTopAgain) {
  tip->head.add(block(100, 95));
  tip->content.add(block(100, 2000, "long"));
  // The height stops 20 short of the screen's 1334. The head takes 20 + 95 + 5, so the long block
  // starts at 1214, and it must be back there after the drag.
  EXPECT_EQ(show().height, 1314);
  EXPECT_TRUE(app.find<ScrollView>("scrollView")->isBounceEnabled());
  app.drag({60, 500}, {60, 900});
  EXPECT_GT(rectOf("long").top(), 1400);
  show();
  EXPECT_EQ(rectOf("long").top(), 1214);

  tip->head.add(block(100, 2000));
  EXPECT_EQ(show().height, 1314);
  // A head that fills the tooltip leaves the scroll view a height of 0, not a negative one.
  EXPECT_EQ(app.find("scrollView")->getContentSize().height, 0);
}

TEST_F(ToolTipFrames, AnUpdateReachesTheLastEntryOfItsKeyWhileTheTooltipIsOpen) {
  const auto update = [](const char* key, const char* text) {
    EventDispatcher::dispatchEvent(EventType::TOOLTIP_UPDATE, {.key = key, .value = {.text = text}});
  };
  tip->head.label({.text = "甲"}).key = "name";
  tip->content.label({.text = "乙"}).key = "name";
  tip->content.keyValue({.key = "攻击", .value = 1}).key = "attack";
  const double height = show().height;
  // Two entries have this key, and the later one, in the content, changes while the head keeps its
  // text. An unknown key is ignored.
  update("name", "一\n二\n三");
  update("attack", "99");
  update("nobody", "?");
  EXPECT_TRUE(app.has("甲") && app.has("一\n二\n三") && app.has("攻击") && app.has("99"));
  EXPECT_GT(ToolTipManager::getCurToolTip()->getContentSize().height, height);

  ToolTipManager::hide();
  // Sent while nothing is open, so it is lost: showing empty data brings back the last content,
  // still with 99.
  update("attack", "7");
  show({});
  EXPECT_TRUE(app.has("99"));
}

TEST_F(ToolTipFrames, APlainTextIsAsWideAsItAsks) {
  EXPECT_EQ(show("渡口").width, 230);
  // A width that is asked for may go below the minimum of 230 that a bare string gets.
  EXPECT_EQ(show(ToolTipText{.text = "渡口", .width = 120}).width, 120);
}

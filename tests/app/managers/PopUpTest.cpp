/*
 * Plays pop-ups, tooltips, context menus, focus and dragging in a running app, with taps and drags
 * on given points. Callbacks write to `told` in the order in which they run, and the tap and drag
 * helpers take that text and empty it, so that a check sees one gesture. app.run lets the opening
 * actions finish before places are measured or touches sent.
 */
#include "Toolkit.h"
#include "app/gamebase/mvc/Listener.h"
#include "app/gamebase/pvui/basic/Widget.h"
#include "app/gamebase/pvui/custom/ContextMenu.h"
#include "app/managers/DragManager.h"
#include "app/managers/FocusManager.h"
#include "app/managers/LayerManager.h"
#include "app/managers/ToolTipManager.h"
#include "engine/scene/Action.h"

using namespace pv;
using TopTipManager::Phase;

namespace {

struct PopUps : Toolkit {
  PopUps() { LayerManager::init(); }

  // The rect's x and y are the lower left corner, as y grows upwards. The widget goes onto the
  // window layer at once and takes touches even without an onClick.
  std::shared_ptr<PVUI::Widget> area(Rect rect, std::function<void()> onClick = {}) {
    auto widget = PVUI::newWidget({.x = rect.x,
                                   .y = rect.y,
                                   .width = rect.width,
                                   .height = rect.height,
                                   .anchorPoint = PVUI::POINT_LEFT_BOTTOM,
                                   .touchEnabled = true,
                                   .onClick = std::move(onClick)});
    LayerManager::add2WindowLayer(widget);
    return widget;
  }
  static Node::Ptr popUp(double width, double height) {
    return PVUI::newWidget({.width = width, .height = height});
  }
  /// Where the last one stands when it has opened.
  Rect place(const Node::Ptr& node) {
    app.run(0.4);
    const Rect rect = node->screenRect();
    return {std::round(rect.x), std::round(rect.y), std::round(rect.width), std::round(rect.height)};
  }
  std::string told;
};

}  // namespace

TEST_F(PopUps, TheyOpenBesideTheirNodeAndStayOnTheScreen) {
  struct Case {
    const char* where;
    Rect refer;
    Size size;
    Rect expected;
  };
  // Right of the first node means x = 100 + 50, and level tops mean y = 800 + 50 - 300 = 550. At
  // 600 the right side would reach 850 on a screen 750 wide, so x = 600 - 200. In the third case
  // left would give 300 - 350 = -50, and x is held at 5. In the fourth, level tops would give 50 +
  // 50 - 300 = -200, so the lower edges meet. In the last that would end at 1600, above the height
  // of 1334, so y is 0.
  for (const auto& [where, refer, size, expected] :
       {Case{"right of it, level with its top", {100, 800, 50, 50}, {200, 300}, {150, 550, 200, 300}},
        Case{"left of it", {600, 800, 50, 50}, {200, 300}, {400, 550, 200, 300}},
        Case{"left, but on the screen", {300, 800, 400, 50}, {350, 300}, {5, 550, 350, 300}},
        Case{"upwards", {100, 50, 50, 50}, {200, 300}, {150, 50, 200, 300}},
        Case{"on the lower edge", {100, 600, 50, 50}, {200, 1000}, {150, 0, 200, 1000}}}) {
    const auto node = popUp(size.width, size.height);
    TopTipManager::show({.showNode = node, .referNode = area(refer)});
    EXPECT_EQ(place(node), expected) << where;
  }
  const auto node = popUp(100, 100);
  TopTipManager::hide();
  TopTipManager::show({.showNode = node, .curPos = Point{200, 700}});
  EXPECT_EQ(place(node), (Rect{200, 600, 100, 100}));
}

TEST_F(PopUps, TouchesOutsideCloseThemAndActBeneath) {
  area({500, 200, 50, 50}, [&] { told += "beneath "; });
  area({300, 800, 50, 50}, [&] { told += "covered "; });
  bool keep = true;
  const auto refer = area({200, 800, 50, 50}, [&] { told += "refer "; });
  const auto open = [&] {
    // The pop-up covers x 250 to 450 and y 650 to 850, and with it the area at 300, 800. What
    // onShow returns decides whether a touch on the refer node leaves it open.
    TopTipManager::show(
        {.showNode = popUp(200, 200), .referNode = refer, .id = "menu", .onShow = [&](Phase phase) {
           if (phase == Phase::AFTER_HIDE) told += "gone ";
           return keep;
         }});
    app.run(0.4);
  };
  const auto tap = [&](Point point) {
    app.tap(point);
    return std::exchange(told, "");
  };
  open();
  EXPECT_TRUE(TopTipManager::isShow("menu"));
  EXPECT_EQ(tap({310, 810}), "");  // on the pop-up
  EXPECT_EQ(tap({210, 810}), "refer ");
  EXPECT_TRUE(TopTipManager::isShow("menu"));
  EXPECT_EQ(tap({510, 210}), "gone beneath ");
  EXPECT_FALSE(TopTipManager::isShow("menu"));
  open();
  keep = false;
  EXPECT_EQ(tap({210, 810}), "gone refer ");

  // One above the other: a touch outside closes both.
  open();
  // `create` leaves the first pop-up open beside the new one, and hiding an id that is not shown,
  // as 3 below, closes neither.
  TopTipManager::show({.showNode = popUp(50, 50), .id = 2, .create = true});
  EXPECT_TRUE(TopTipManager::isShow("menu") && TopTipManager::isShow(2));
  TopTipManager::hide(3);
  app.run(0.4);
  tap({700, 20});
  EXPECT_FALSE(TopTipManager::isShow("menu") || TopTipManager::isShow(2));
}

TEST_F(PopUps, TheyEndWhenTheirParentLeavesTheStage) {
  for (const bool cleanup : {true, false}) {
    const auto page = area({0, 0, 750, 1334});
    const auto old = popUp(50, 50), next = popUp(50, 50);
    TopTipManager::show({.showNode = old, .id = 1, .father = page});
    page->removeFromParent(cleanup);
    EXPECT_FALSE(TopTipManager::isShow(1));
    TopTipManager::show({.showNode = next, .id = 2});
    EXPECT_TRUE(next->isShown());
    // The page comes back without its old pop-up, so that one was really taken out and not just
    // hidden along with its parent.
    LayerManager::add2WindowLayer(page);
    EXPECT_FALSE(old->isShown());
    TopTipManager::hide();
  }
}

namespace {

struct Words : ToolTipData {
  explicit Words(std::string words) : text(std::move(words)) {}
  std::string text;
};

struct SimpleTip : ToolTip {
  // Tells three cases apart: a non-empty string becomes the text, an empty one gives nullptr, for
  // which no tooltip opens, and whatever is no std::string becomes "cell".
  std::shared_ptr<ToolTipData> toToolTipData(const std::any& source) override {
    const auto* text = std::any_cast<std::string>(&source);
    if (!text) return std::make_shared<Words>("cell");
    return text->empty() ? nullptr : std::make_shared<Words>(*text);
  }
  // The cast holds because the data come from toToolTipData above. Opacity starts at 0, so the tip
  // stays invisible unless its action runs.
  void setData(const std::shared_ptr<ToolTipData>& data) override {
    shown = static_cast<Words&>(*data).text;
    setContentSize({100, 100});
    setOpacity(0);
    runAction(Act::fadeIn(0.2));
  }
  std::string shown;
};

struct Cell : PVUI::Widget, ItemCellNode {
  std::optional<ToolTipType> getTipType() const override { return ToolTipType::ITEM; }
  TopTipManager::Id getId() const override { return 21001; }
  bool onShow(Phase) override { return shared; }
  bool shared = true;
};

}  // namespace

TEST_F(PopUps, EachKindOfTooltipHasOneNode) {
  for (const ToolTipType kind : {ToolTipType::SIMPLE, ToolTipType::ITEM})
    addToolTip(kind, []() -> std::shared_ptr<ToolTip> { return make<SimpleTip>(); });
  const auto shown = [] {
    const auto toolTip = std::static_pointer_cast<SimpleTip>(ToolTipManager::getCurToolTip());
    return toolTip && toolTip->isRunning() ? toolTip->shown : "none";
  };
  ToolTipManager::show({.data = std::string("第一"), .id = 1});
  const auto simple = ToolTipManager::getCurToolTip();
  EXPECT_EQ(shown(), "第一");
  ToolTipManager::show({.data = std::string(), .id = 2});  // nothing to tell
  EXPECT_TRUE(ToolTipManager::isShow(1));
  ToolTipManager::hide(1);
  EXPECT_EQ(shown(), "none");
  ToolTipManager::show({.id = 3});  // what it showed before
  EXPECT_EQ(shown(), "第一");
  EXPECT_EQ(ToolTipManager::getCurToolTip(), simple);

  const auto cell = make<Cell>();
  LayerManager::add2WindowLayer(cell);
  // The cell brings its kind and its id: the tooltip is open under 21001, and tooltip 3 of the
  // other kind has closed.
  ToolTipManager::show({.cell = cell, .id = 4});
  EXPECT_EQ(shown(), "cell");
  EXPECT_TRUE(ToolTipManager::isShow(21001) && !ToolTipManager::isShow(3));
  // A cell within a tooltip leaves that open; the same kind can't be in two places.
  cell->shared = false;
  // A tipType in the call goes before the cell's own, so this opens the SIMPLE node while the ITEM
  // one keeps its parent.
  ToolTipManager::show({.tipType = ToolTipType::SIMPLE, .cell = cell});
  EXPECT_NE(ToolTipManager::getTemplate(ToolTipType::ITEM)->getParent(), nullptr);
  ToolTipManager::show({.cell = cell});
  EXPECT_EQ(shown(), "cell");
  EXPECT_THROW(ToolTipManager::show({.tipType = ToolTipType::HALIDOM}), Error);
  ToolTipManager::clear();
  EXPECT_EQ(shown(), "none");
}

TEST_F(PopUps, ATooltipThatIsStillOpenShowsItsNewTextAndRunsItsActions) {
  addToolTip(ToolTipType::SIMPLE, []() -> std::shared_ptr<ToolTip> { return make<SimpleTip>(); });
  // toToolTipData knows only std::string, so "渡口" instead of "cell" shows that the manager turns
  // the other two into one first. In the second and third round the node is still on the stage
  // when setData puts its opacity to 0, and only a newly run fade brings it back to 255.
  for (const std::any& text :
       {std::any(std::string("渡口")), std::any("渡口"), std::any(std::string_view("渡口"))}) {
    ToolTipManager::show({.data = text});
    app.run(0.3);
    const auto toolTip = std::static_pointer_cast<SimpleTip>(ToolTipManager::getCurToolTip());
    EXPECT_EQ(toolTip->shown, "渡口");
    EXPECT_EQ(toolTip->getOpacity(), 255);
  }
}

TEST_F(PopUps, MenusAreGoneBeforeTheirChoiceActs) {
  PVUI::ContextMenu::Params menu{.referNode = area({100, 800, 50, 50}), .tipId = "mode"};
  for (const char* caption : {"一", "二", "三"})
    menu.items.push_back({.caption = caption,
                          .onSelect =
                              [&](const PVUI::ContextMenu::MenuItemData& item) {
                                told += std::any_cast<const char*>(item.exData);
                                EXPECT_FALSE(PVUI::ContextMenu::isShow("mode"));
                              },
                          .exData = caption});
  PVUI::ContextMenu::show(menu);
  app.run(0.4);
  const auto size = [&](const char* item) { return app.find(item)->getParent()->getContentSize(); };
  // Each item takes 65 of the height here: 195 for three, and 130 for two further down.
  EXPECT_EQ(size("一"), (Size{200, 195}));
  EXPECT_EQ(app.find("二")->getPosition(), (Point{100, 105}));
  app.tap("二");
  EXPECT_EQ(told, "二");

  menu.items.pop_back();
  menu.miniPlayer = true;
  PVUI::ContextMenu::show(menu);
  EXPECT_EQ(size("一"), (Size{160, 160}));
  EXPECT_EQ(app.find("二")->getPosition(), (Point{80, 61}));
  menu.miniPlayer = false;
  menu.items[0].face = [](const auto&) { return popUp(278, 40); };
  PVUI::ContextMenu::show(menu);
  EXPECT_EQ(size("二"), (Size{298, 130}));
  EXPECT_EQ(app.find("二")->getContentSize().width, 273);
}

TEST_F(PopUps, OneCellOfAGroupHasTheFocus) {
  struct Hearer : Listener, FocusManager::Target {
    Hearer() { listen(EventType::FOCUSMANAGE_CHANGE, &Hearer::changed); }
    void changed(const EventType::FocusmanageChange& change) {
      told += std::to_string(change.type) + ":" + std::to_string(change.value) + " ";
    }
    void setFocus(int id) override { focus = id; }
    std::string told;
    int focus = 0;
  } hearer;
  FocusManager::setFocus(&hearer, FocusManager::CELL_1);
  FocusManager::setFocus(nullptr, FocusManager::CELL_1);
  FocusManager::setFocus(nullptr, FocusManager::CELL_2);
  // Each group numbers its focus from 1001. The second call moves group 1 on to 1002 without a
  // call to the hearer's setFocus, so its 1001 no longer matches and it has lost the focus.
  EXPECT_EQ(hearer.told, "1:1001 1:1002 2:1001 ");
  EXPECT_EQ(hearer.focus, 1001);
  EXPECT_EQ(FocusManager::getFocusId(FocusManager::CELL_1), 1002);
  EXPECT_FALSE(FocusManager::getFocusId(FocusManager::CELL_3));
}

TEST_F(PopUps, ImagesAreDraggedOntoReceivers) {
  DragManager::startListener();
  const auto source = area({100, 100, 60, 60});
  source->onTouch([&](pv::Widget& widget, TouchPhase phase) {
    if (phase == TouchPhase::Began)
      DragManager::doDrag(widget.shared_from_this(), 7, [&] { told += "end "; });
  });
  const auto receiver = [&](const char* name, Rect rect) {
    const auto widget = area(rect);
    DragManager::acceptDrag(widget, [&, name](const DragManager::Event& event) {
      // Indexed by the kind of event: entering, leaving and dropping, in the order of the enum.
      const char* words[] = {"+ ", "- ", "! "};
      told += name + std::string(words[event.kind]);
      if (event.kind == DragManager::Event::Drop)
        told += std::to_string(std::any_cast<int>(event.data)) + " ";
    });
    return widget;
  };
  const auto first = receiver("a", {300, 100, 100, 100});
  const auto second = receiver("b", {500, 100, 100, 100});
  const auto drag = [&](Point to) {
    app.drag({130, 130}, to);
    return std::exchange(told, "");
  };
  EXPECT_EQ(drag({350, 120}), "a+ a! 7 end ");
  // The straight way to b crosses a at x 300 to 400, hence its "+" and "-"; a drop is told without
  // a leave.
  EXPECT_EQ(drag({550, 120}), "a+ a- b+ b! 7 end ");
  EXPECT_EQ(drag({350, 600}), "end ");
  DragManager::removeAcceptDrag(first);
  EXPECT_EQ(drag({350, 120}), "end ");
  // A second finger changes nothing.
  TouchDispatch::down(1, {130, 130});
  TouchDispatch::down(2, {700, 700});
  TouchDispatch::up(2, {700, 700});
  TouchDispatch::move(1, {550, 120});
  // The receiver leaves the stage under the finger: it hears neither "-" nor "!", but the drag
  // still ends.
  second->removeFromParent();
  TouchDispatch::up(1, {550, 120});
  EXPECT_EQ(told, "b+ end ");
  // Without a finger nothing is dragged.
  DragManager::doDrag(source, 8, [&] { told += "never"; });
  EXPECT_EQ(Scene::running()->getChildByTag(DragManager::DRAGMANAGER_TAG)->getChildrenCount(), 0U);
}

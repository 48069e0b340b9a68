/*
 * Builds the plain PVUI controls through their factory functions and checks how they measure
 * themselves, react to touch and typing, and build their children. Controls that need the stage go
 * through the fixture's put; taps, typing and time come from app, while TouchDispatch is used
 * where a press and its release must be told apart. Callbacks append letters to a local string, so
 * one comparison checks which callbacks ran, how often and in what order. Sizes are compared
 * exactly, so the expected numbers also pin down default gaps and placeholders.
 */
#include "Toolkit.h"
#include "app/gamebase/pvui/basic/Box.h"
#include "app/gamebase/pvui/basic/Image.h"
#include "app/gamebase/pvui/basic/LayerStack.h"
#include "app/gamebase/pvui/basic/LinkLabel.h"
#include "app/gamebase/pvui/basic/Node.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamebase/pvui/basic/SpxSprite.h"
#include "app/gamebase/pvui/basic/TextArea.h"
#include "app/gamebase/pvui/basic/TextInput.h"
#include "app/gamebase/pvui/basic/Widget.h"
#include "art/Painter.h"
#include "engine/nodes/Label.h"

using namespace pv;

TEST_F(Toolkit, BoxesGrowWithTheirChildren) {
  const auto widget = [](double width, double height) {
    return PVUI::newWidget({.width = width, .height = height});
  };
  auto row = put(PVUI::newHBox({.autoSize = true}));
  EXPECT_EQ(row->getAutoLayoutSize(), Size{});
  for (const Size size : {Size{50, 20}, {60, 30}, {70, 25}}) row->addChild(widget(size.width, size.height));
  // The children are 50 + 60 + 70 = 180 wide and the two gaps between them add 8 each, which makes
  // 196. The height is that of the tallest child.
  EXPECT_EQ(row->getContentSize(), (Size{196, 30}));
  const auto late = widget(10, 10);
  // A child added with its own layout parameter does not widen the row, even with autoSize on. The
  // parameter read back has gravity Top although the call gave just the left margin.
  row->addLayoutChild(late, {.left = 5});
  EXPECT_EQ(row->getContentSize(), (Size{196, 30}));
  EXPECT_EQ(late->getLayoutParameter(), (LayoutParameter{.gravity = Gravity::Top, .left = 5}));

  auto column = put(PVUI::newVBox());
  for (const Size size : {Size{40, 20}, {60, 30}}) column->addChild(widget(size.width, size.height));
  // Without autoSize the box still measures its children, 60 for the wider one and 20 + 30 plus 16
  // of spacing, but its own content size stays zero.
  EXPECT_EQ(column->getAutoLayoutSize(), (Size{60, 66}));
  EXPECT_EQ(column->getContentSize(), Size{});

  auto grid = put(PVUI::newMultiHBox({.col = 2, .xGap = 0, .yGap = 8}));
  std::vector<Node::Ptr> items;
  for (int i = 0; i < 4; ++i) grid->addChild(items.emplace_back(widget(150, 24)));
  // Each row carries its gap below it, the last one too, so the height is 2 * (24 + 8) = 64 and
  // not 56. That is why the bottom row starts at y = 8 further down.
  EXPECT_EQ(grid->getContentSize(), (Size{300, 64}));
  EXPECT_EQ(grid->getChildren(), items);
  EXPECT_EQ(items[3]->screenRect(), (Rect{150, 8, 150, 24}));
}

TEST_F(Toolkit, ImagesKeepTheirSize) {
  Painter::add("wide.png", {"panel", {200, 100}});
  Painter::add("square.png", {"panel", {50, 50}});
  // The picture is twice as wide as high. One given side derives the other from that ratio, so
  // width 100 gives height 50; two given sides are taken as they are, even if they distort the
  // picture.
  const auto sized = [](std::optional<double> width, std::optional<double> height) {
    return PVUI::newImage({.width = width, .height = height, .style = {.src = "wide.png"}})->getContentSize();
  };
  EXPECT_EQ(sized(100, {}), (Size{100, 50}));
  EXPECT_EQ(sized({}, 50), (Size{100, 50}));
  EXPECT_EQ(sized(30, 30), (Size{30, 30}));
  auto image = PVUI::newImage({.style = {.src = "wide.png"}});
  // A new source does not resize an image that already has a size. The later setSize(300) gives
  // 150 and not 300, so the ratio in use is still the 2:1 of the first picture, not that of the
  // square one.
  image->setSource("square.png");
  EXPECT_EQ(image->getContentSize(), (Size{200, 100}));
  image->setSize(300);
  EXPECT_EQ(image->getContentSize(), (Size{300, 150}));
  // With a width but no picture yet, the height can be derived once the first source is set.
  auto late = PVUI::newImage({.width = 100});
  late->setSource("wide.png");
  EXPECT_EQ(late->getContentSize(), (Size{100, 50}));
}

TEST_F(Toolkit, APictureThatArrivesLateGivesItsShape) {
  const auto image = [&](std::optional<double> width, std::optional<double> height) {
    return put(PVUI::newImage(
        {.x = 300, .y = 300, .width = width, .height = height, .style = {.src = "fetched.png"}}));
  };
  // All three are made before the picture is known, so the order matters: adding it to Painter
  // earlier would skip the placeholder this test is about.
  const auto free = image({}, {}), wide = image(100, {}), fixed = image(30, 30);
  EXPECT_EQ(free->getContentSize(), (Size{64, 64})) << "the placeholder's";
  Painter::add("fetched.png", {"panel", {200, 100}});
  Painter::add("square.png", {"panel", {50, 50}});
  // The sizes are read after the reload and a drawn frame. The free image takes the whole 200 by
  // 100, the one with a width gets its height from the ratio, and the fixed one stays as it was.
  TextureManager::reload("fetched.png");
  app.pixels();
  EXPECT_EQ(free->getContentSize(), (Size{200, 100}));
  EXPECT_EQ(wide->getContentSize(), (Size{100, 50}));
  EXPECT_EQ(fixed->getContentSize(), (Size{30, 30}));
  // Once a real picture has given the size, it is settled: a square source no longer changes it.
  free->setSource("square.png");
  EXPECT_EQ(free->getContentSize(), (Size{200, 100}));
}

TEST_F(Toolkit, ThirdTapsBeginANewPair) {
  std::string told;
  put(PVUI::newImage({.x = 100,
                      .y = 100,
                      .width = 50,
                      .height = 50,
                      .onClick = [&] { told += 'c'; },
                      .onDoubleClick = [&] { told += 'd'; }}));
  // The second tap, 0.2 s after the first, completes a pair and tells "cd". The third follows
  // after just 0.1 s but counts as a first tap again, so it tells a lone "c", and the fourth
  // closes the second pair.
  for (const double pause : {0.2, 0.1, 0.2, 0.0}) {
    app.tap(Point{100, 100});
    app.run(pause);
  }
  EXPECT_EQ(told, "ccdccd");
}

TEST_F(Toolkit, AnimationsStopAfterTheirRepeats) {
  int ends = 0, frames = 0;
  auto sprite = put(PVUI::newSpxSprite({.src = "Model/fox.sprite",
                                        .action = "stay_fl",
                                        .repeatCount = 3,
                                        .onEnterFrame = {{.callback = [&](auto&&...) { ++frames; }}},
                                        .endCallback = [&] { ++ends; }}));
  // Ten seconds leave room for the three repeats. The frame callback names no frame and runs once
  // for each repeat, and the end is told a single time.
  app.run(10);
  EXPECT_EQ(ends, 1);
  EXPECT_EQ(frames, 3);
  EXPECT_FALSE(sprite->isPlaying());
}

TEST_F(Toolkit, ANineSliceSpriteShowsThePartThatItsStyleMeasures) {
  Painter::add("strip.png", {"button", {100, 40}});
  // The style's size picks the part of the picture, and a missing side comes from the picture, as
  // the height 40 in the last case. The params' width of 300 has no influence on it. The rect is
  // added to that part: x 0 + 5 and width 60 - 10 = 50.
  const struct {
    PVUI::Scale9SpriteParams params;
    Rect shown;
  } cases[] = {{{.style = {.src = "strip.png"}}, {0, 0, 100, 40}},
               {{.width = 300, .style = {.src = "strip.png", .width = 60, .height = 30}}, {0, 0, 60, 30}},
               {{.style = {.src = "strip.png", .width = 60}, .rect = {5, 0, -10, 0}}, {5, 0, 50, 40}}};
  for (const auto& one : cases) EXPECT_EQ(PVUI::newScale9Sprite(one.params)->textureRect(), one.shown);
}

TEST_F(Toolkit, LinksShowWhetherTheyCanBeTapped) {
  std::string told;
  auto link = put(PVUI::newLinkLabel(
      {.x = 300, .y = 300, .text = "渡口", .enabled = false, .onClick = [&] { told += 'c'; }}));
  const auto color = [&] { return link->getTitleRenderer()->getColor(); };
  EXPECT_EQ(color(), PVUI::COLOR_GRAY_3);
  app.tap(Point{300, 300});
  link->setEnabled(true);
  EXPECT_EQ(color(), PVUI::COLOR_WHITE);
  TouchDispatch::down(0, {300, 300});
  EXPECT_EQ(color(), PVUI::COLOR_RED);
  TouchDispatch::up(0, {300, 500});
  EXPECT_EQ(color(), PVUI::COLOR_WHITE);
  // Neither the tap on the disabled link nor the touch that was lifted away from it counts as a
  // click.
  EXPECT_EQ(told, "");
  app.tap("渡口");
  EXPECT_EQ(told, "c");
  // The link leaves between down and up, so the up cannot reset its colour; leaving the stage has
  // to do that.
  TouchDispatch::down(0, {300, 300});
  link->removeFromParent();
  TouchDispatch::up(0, {300, 300});
  put(link);
  EXPECT_EQ(color(), PVUI::COLOR_WHITE) << "it left the stage while it was pressed";
  const Size size = link->getContentSize();
  // A link takes its size from its text, so a size set from outside is ignored.
  link->setContentSize({500, 500});
  EXPECT_EQ(link->getContentSize(), size);
}

TEST_F(Toolkit, OneLineIsTyped) {
  std::string told;
  auto input = put(PVUI::newTextInput({.x = 100,
                                       .y = 100,
                                       .placeHolder = "账号",
                                       .maxLength = 3,
                                       .onFocusIn = [&] { told += 'i'; },
                                       .onFocusOut = [&] { told += 'o'; },
                                       .onChange = [&] { told += 'c'; },
                                       .onBackSpace = [&] { told += 'b'; }}));
  app.tap("账号");
  app.type("芦苇荡里");
  // The limit of three has already cut the fourth character, so the backspace leaves two. The
  // change is told before onBackSpace, and the line break ends the focus.
  app.type("\b\n");
  EXPECT_EQ(input->getString(), "芦苇");
  EXPECT_EQ(told, "iccbo");
}

TEST_F(Toolkit, ATextAreaFollowsWhatIsTyped) {
  std::string told;
  auto area = put(PVUI::newTextArea({.x = 300,
                                     .y = 300,
                                     .onFocus = [&] { told += 'f'; },
                                     .onDetach = [&] { told += 'd'; },
                                     .onChange = [&] { told += 'c'; }}));
  app.tap(Point{300, 220});
  app.tap(Point{300, 380});
  // Two taps inside the area bring one focus, and one change is told before anything has been
  // typed.
  EXPECT_EQ(told, "fc");
  // Enough text to outgrow the 200 high area, so that the inner container must scroll to keep its
  // end in view.
  for (int i = 0; i < 12; ++i) app.type("一句很长很长很长的话");
  const double inside = area->getInnerContainerSize().height;
  EXPECT_GT(inside, 250);
  EXPECT_EQ(area->getInnerContainerPosition().y, 0) << "the newest line shows";
  area->setText("");
  EXPECT_EQ(area->getInnerContainerSize(), (Size{200, 200}));
  app.tap(Point{700, 1000});
  // Typing has added further letters before, so the check looks at the last two: losing the focus
  // tells the detach first and then a change.
  EXPECT_EQ(told.substr(told.size() - 2), "dc");
}

TEST_F(Toolkit, LayersAreBuiltOnceAndComeBack) {
  std::string told;
  // Writes its name when the layer is built and "!" when the built node is cleaned up.
  const auto layer = [&](char name) {
    return PVUI::LayerData{.data = std::string(1, name),
                           .creator =
                               [&told, name] {
                                 told += name;
                                 auto node = PVUI::newNode();
                                 node->on(Node::Cleanup, [&told] { told += '!'; });
                                 return node;
                               },
                           .layerKey = std::string(1, name)};
  };
  auto stack = put(PVUI::newLayerStack({.layers = {layer('a'), layer('b'), layer('c')}}));
  EXPECT_EQ(stack->getSelectedIndex(), 0);
  // Indices start at 1 and are clamped: 9 selects the third layer and 0 the first. The final 3
  // finds its layer already built, so "c" is not written again.
  for (const int index : {9, 0, 3}) stack->setSelectedIndex(index);
  EXPECT_EQ(told, "ca");
  stack->setSelectedIndexByKey("nobody");
  // An unknown key leaves the selection alone. Inserting in front of the selected layer moves its
  // index from 3 to 4, so the same layer stays selected.
  stack->insertLayerData(1, layer('x'));
  EXPECT_EQ(stack->getSelectedIndex(), 4);
  EXPECT_EQ(stack->getSelectedLayer(), stack->getLayerByKey("c"));
  // Replacing the data of the selected layer cleans up its node and builds the new one at once.
  stack->updateLayerData(4, layer('y'));
  EXPECT_EQ(told, "ca!y");
  stack->removeFromParent();
  // The hidden layer "a" is cleaned up along with the shown "y"; the layers "b" and "x" were not
  // built and tell nothing.
  EXPECT_EQ(told, "ca!y!!");
}

TEST_F(Toolkit, ALayerWhoseCreatorSelectsAnotherWaitsOffStage) {
  std::shared_ptr<PVUI::LayerStack> stack;
  // Uses stack before it is assigned, which works because creators run on selection and not while
  // the stack is made.
  const auto locked = [&] {
    stack->setSelectedIndex(2);
    return PVUI::newNode();
  };
  stack = put(
      PVUI::newLayerStack({.layers = {{.creator = locked}, {.creator = [] { return PVUI::newNode(); }}}}));
  stack->setSelectedIndex(1);
  EXPECT_EQ(stack->getChildren(), std::vector{stack->getLayerAtIndex(2)});
  // The node from the first attempt was kept, so the creator does not run again; if it did, it
  // would select layer 2 once more.
  stack->setSelectedIndex(1);
  EXPECT_EQ(stack->getChildren(), std::vector{stack->getLayerAtIndex(1)});
  for (const int beyond : {-1, 0, 3}) EXPECT_EQ(stack->getLayerAtIndex(beyond), nullptr);
}

TEST_F(Toolkit, ALayerMayBringTheFacesOfItsTab) {
  const auto face = [] { return PVUI::newNode({.width = 80, .height = 40}); };
  const PVUI::TabBarParams::Nodes faces{.normalNode = face(), .selectedNode = face()};
  // A layer's data may be a caption or a pair of nodes; the tab bar gets both kinds through
  // toDataProvider.
  const auto stack = PVUI::newLayerStack({.layers = {{.data = "行囊"}, {.data = faces}}});
  const auto tabs = put(PVUI::newTabBar(
      {.x = 375, .y = 600, .dataProvider = stack->toDataProvider(), .barNode = stack->toBarNode()}));
  EXPECT_TRUE(app.has("行囊") && faces.normalNode->isShown());
  tabs->setSelectedIndex(2);
  EXPECT_TRUE(faces.selectedNode->isShown());
}

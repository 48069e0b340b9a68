/*
 * Builds one scene that shows the engine's nodes and widgets side by side, each on a captioned
 * card. Small functions make one specimen each, mostly from pictures registered with `Painter`
 * under a name just before they are used. A specimen sets its position relative to the middle of
 * its card, and `makeShowcase` adds that offset to the card's place in a grid of three columns.
 * Animated specimens run endless actions, whose callbacks hold their node weakly.
 */
#include "Showcase.h"

#include "art/Painter.h"
#include "engine/draw/Stats.h"
#include "engine/layout/EffectNode.h"
#include "engine/map/MapData.h"
#include "engine/map/MapGround.h"
#include "engine/nodes/ClippingNode.h"
#include "engine/nodes/DrawNode.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/ParticleSystem.h"
#include "engine/nodes/ProgressTimer.h"
#include "engine/nodes/SPXSprite.h"
#include "engine/nodes/SkeletonAnimation.h"
#include "engine/scene/Action.h"
#include "engine/scene/Keyboard.h"
#include "engine/scene/Scene.h"
#include "engine/widgets/Box.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/CheckBox.h"
#include "engine/widgets/ImageView.h"
#include "engine/widgets/ListView.h"
#include "engine/widgets/LoadingBar.h"
#include "engine/widgets/PageView.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/RichText.h"
#include "engine/widgets/Slider.h"
#include "engine/widgets/TextField.h"

using namespace pv;

namespace {

// Size of a card. The grid in `makeShowcase` derives its column and row steps from it.
constexpr Size cell{226, 158};
constexpr Color ink{74, 52, 36}, jade{63, 128, 104};

// Registers the description and hands the name back, so that a call can stand where a picture name
// is wanted. The result refers to the argument: with a literal for `name` it is good only until
// the end of the full expression.
const std::string& painted(const std::string& name, const char* kind, Size size,
                           const std::string& caption = {}) {
  Painter::add(name, {kind, size, caption});
  return name;
}

std::shared_ptr<Sprite> picture(const std::string& name, const char* kind, Size size,
                                const std::string& caption = {}) {
  return make<Sprite>(painted(name, kind, size, caption));
}

// Several specimens share this one picture name, always with the same description.
std::shared_ptr<Sprite> sword() { return picture("showcase/sword.png", "icon", {92, 92}, "剑"); }

Node::Ptr sprites() {
  auto all = make<Node>();
  for (int i = -1; i <= 1; ++i) {
    auto one = sword();
    one->setPosition(i * 62, 0);
    one->setScale(0.6);
    // The factor i turns the outer two in opposite directions and leaves the middle one still,
    // since it turns by 0.
    one->runAction(Act::repeatForever(Act::rotateBy(6, i * 360)));
    all->addChild(one);
  }
  return all;
}

Node::Ptr nineSlice() {
  auto panel = picture("showcase/panel.png", "panel", {80, 80});
  // Borders of 30 on a picture of 80 leave a middle of 20, the part that gives way as the width
  // runs from 90 to 190 and back.
  panel->setInsets({30, 30, 30, 30});
  panel->setContentSize({90, 70});
  panel->runAction(
      Act::repeatForever(Act::sequence({Act::value(1.5, 90, 190,
                                                   [weak = std::weak_ptr(panel)](double width) {
                                                     if (const auto held = weak.lock())
                                                       held->setContentSize({width, 70});
                                                   }),
                                        Act::value(1.5, 190, 90, [weak = std::weak_ptr(panel)](double width) {
                                          if (const auto held = weak.lock())
                                            held->setContentSize({width, 70});
                                        })})));
  return panel;
}

Node::Ptr progress() {
  auto all = make<Node>();
  for (const bool reverse : {false, true}) {
    auto timer = make<ProgressTimer>(painted("showcase/sword.png", "icon", {92, 92}, "剑"));
    timer->setPosition(reverse ? 50 : -50, 0);
    timer->setReverseDirection(reverse);
    // Shown until the running action sets its first value, which starts again from 0.
    timer->setPercentage(65);
    timer->runAction(Act::repeatForever(Act::value(4, 0, 100, [weak = std::weak_ptr(timer)](double percent) {
      if (const auto held = weak.lock()) held->setPercentage(percent);
    })));
    all->addChild(timer);
  }
  return all;
}

Node::Ptr shapes() {
  auto all = make<DrawNode>();
  all->drawDot({-60, 0}, 30, jade);
  all->drawCircle({10, 0}, 30, ink, 3);
  all->drawLine({50, -30}, {94, 30}, {170, 60, 44, 255}, 4);
  // Reaches from -100 to 100 and from -42 to 42, so it frames the shapes round the card's middle;
  // the low alpha lets them show through.
  all->drawRect({-100, -42, 200, 84}, {74, 52, 36, 90});
  return all;
}

Node::Ptr effects() {
  auto all = make<Node>();
  for (int i = 0; i < 4; ++i) {
    auto one = sword();
    // Gives -78, -26, 26 and 78, evenly about the middle. The first picture gets no effect and
    // serves for comparison.
    one->setPosition((i - 1.5) * 52, 0);
    one->setScale(0.54);
    if (i == 1) one->setDiscolored(true);
    if (i == 2) one->setHSB(2.4, 0, 0);
    if (i == 3) one->setWhite(0.6);
    all->addChild(one);
  }
  return all;
}

// Serves two cards that differ only in `inverted`. The disc is handed to the clipping node as its
// stencil and is not added as a child; moving it moves the edge of what is seen.
Node::Ptr stencil(bool inverted) {
  auto disc = make<DrawNode>();
  disc->drawDot({0, 0}, 42, {});
  auto mask = make<ClippingNode>(disc, inverted);
  auto ground = picture("showcase/ground.png", "ground", {200, 100});
  mask->addChild(ground);
  disc->setPositionX(-55);
  // Starting at -55, the disc goes to 55 and back in four seconds. The two moves cancel out, so
  // endless repeats do not drift.
  disc->runAction(Act::repeatForever(Act::sequence({Act::moveBy(2, {110, 0}), Act::moveBy(2, {-110, 0})})));
  return mask;
}

Node::Ptr texts() {
  auto text = make<Label>("青山依旧\nAa 123", TextStyle{.size = 30,
                                                        .color = Color{255, 226, 160, 255},
                                                        .halign = HAlign::Center,
                                                        .outline = 2,
                                                        .outlineColor = Color{90, 40, 20, 255}});
  text->setAnchorPoint({0.5, 0.5});
  return text;
}

Node::Ptr sparks() {
  auto all = make<ParticleSystem>("showcase/none.json");
  // Set after construction, so these values have the last word over what the constructor took from
  // its file.
  all->setPosVar({40, 10});
  all->setTotalParticles(60);
  return all;
}

Node::Ptr figure() {
  auto all = make<SkeletonAnimation>("showcase/none.json", "showcase/");
  all->setScale(0.6);
  // `makeShowcase` treats this as an offset from the card's middle and adds 15, so the origin ends
  // 41 below it.
  all->setPositionY(-56);
  all->setAnimation(0, "move", true);
  return all;
}

Node::Ptr light() {
  auto all = make<EffectNode>("showcase/none.effect");
  all->setMaxLoop(0);
  all->startEffect();
  return all;
}

Node::Ptr fox() {
  auto all = make<SPXSprite>("Model/fox.sprite");
  all->setAction("run_fr");
  all->setPositionY(-56);
  return all;
}

Node::Ptr village() {
  auto window = make<Panel>();
  window->setContentSize({200, 116});
  window->setAnchorPoint({0.5, 0.5});
  // The map slides far beyond this window of 200 × 116; without clipping it would cover the
  // neighbouring cards.
  window->setClippingEnabled(true);
  auto map = make<MapGround>(MapData::read("Map/mapData/1.tmx"), 0.4);
  map->setPosition(-300, -400);
  // From -300 to -720 and back, so the loop closes where it began.
  map->runAction(Act::repeatForever(Act::sequence({Act::moveBy(12, {-420, 0}), Act::moveBy(12, {420, 0})})));
  window->addChild(map);
  return window;
}

// Uses one border width for all four sides; the default of 0 leaves the picture without a border.
Skin skin(const std::string& name, const char* kind, Size size, double border = 0) {
  return {painted("showcase/" + name + ".png", kind, size), {border, border, border, border}};
}

Node::Ptr buttons() {
  const auto all = make<Node>();
  for (const bool enabled : {true, false}) {
    const auto button = make<Button>(skin("button", "button", {160, 48}));
    // Two buttons of 48 with centres 56 apart leave a gap of 8.
    button->setPositionY(enabled ? 28 : -28);
    button->setTitleText(enabled ? "出发" : "未开启");
    button->setEnabled(enabled);
    all->addChild(button);
  }
  return all;
}

Node::Ptr field() {
  const auto all = make<TextField>("请输入名字", TextStyle{.size = 22});
  all->setBackground(painted("showcase/field.png", "panel", {80, 48}), {20, 20, 40, 8});
  all->setPadding(12);
  all->setContentSize({186, 48});
  all->setAnchorPoint({0.5, 0.5});
  return all;
}

Node::Ptr richText() {
  const auto all = make<RichText>();
  const auto add = [&](const std::string& text, Color color, int flags = 0) {
    all->pushBackElement({.text = text, .style = {.size = 20, .color = color}, .flags = flags});
  };
  add("渡口的", ink);
  add("铜钟", {170, 60, 44}, Bold);
  add("不见了，往", ink);
  add("白石坡", jade, Underline);
  add("找一找。", ink);
  const auto coin = sword();
  // Brought down from 92 to 26, so that the picture fits in a line of text at size 20.
  coin->setContentSize({26, 26});
  all->pushBackElement({.node = coin});
  // Width 186 is where the lines break; the height of 0 is replaced by what `formatText` finds. It
  // therefore comes after the elements and the width.
  all->setContentSize({186, 0});
  all->formatText();
  all->setAnchorPoint({0.5, 0.5});
  return all;
}

Node::Ptr checks() {
  const auto all = make<Node>();
  const auto group = make<RadioGroup>();
  // The group is in the tree too, though the boxes are its siblings: nothing else here would own
  // it once this function returns.
  all->addChild(group);
  const CheckBox::Skins skins{skin("check", "check", {44, 44}), skin("tick", "tick", {44, 44}), {}, {}};
  for (int i = 0; i < 3; ++i) {
    const auto box = make<CheckBox>(skins);
    box->setPosition((i - 1) * 60, 0);
    all->addChild(box);
    // A box is added twice for two reasons: to `all` so that it is drawn, and to the group so that
    // it takes part in the single choice.
    group->addRadioButton(box);
  }
  return all;
}

Node::Ptr bars() {
  const auto all = make<Node>();
  const auto slider = make<Slider>(skin("track", "track", {60, 16}, 7), skin("fill", "bar", {60, 16}, 7),
                                   skin("thumb", "thumb", {32, 32}));
  slider->setContentSize({180, 16});
  slider->setPositionY(24);
  all->addChild(slider);
  const auto bar = make<LoadingBar>(skin("fill", "bar", {60, 16}, 7));
  bar->setContentSize({180, 16});
  bar->setPositionY(-24);
  all->addChild(bar);
  // The bar follows the finger on the slider.
  slider->onChange([bar = std::weak_ptr(bar)](Slider&, int percent) {
    if (const auto held = bar.lock()) held->setPercent(percent);
  });
  slider->setPercent(60);
  // Set by hand as well, so the two agree at the start whether or not `setPercent` tells the
  // listener.
  bar->setPercent(60);
  return all;
}

Node::Ptr list() {
  const auto all = make<ListView>();
  all->setContentSize({190, 110});
  all->setAnchorPoint({0.5, 0.5});
  // Six rows of 40 and five gaps of 4 make 260 in a view of 110, so there is something to scroll.
  all->setItemsMargin(4);
  for (const char* name : {"沈鸥生", "祁小铛", "莫横舟", "乔百味", "岑素弦", "雷三斗"}) {
    const auto row = make<Button>(skin("row", "panel", {80, 40}, 14));
    row->setContentSize({190, 40});
    row->setTitleText(name);
    row->setZoomScale(0);
    all->pushBackCustomItem(row);
  }
  return all;
}

Node::Ptr pages() {
  const auto all = make<PageView>();
  all->setContentSize({190, 110});
  all->setAnchorPoint({0.5, 0.5});
  for (const char* name : {"春", "夏", "秋", "冬"}) {
    const auto page = make<Widget>();
    page->setContentSize({190, 110});
    const auto season = make<Sprite>(painted(std::string("showcase/") + name + ".png", "ground", {180, 100}));
    // The middle of a page of 190 × 110; the picture of 180 × 100 leaves a rim of 5.
    season->setPosition(95, 55);
    page->addChild(season);
    all->addPage(page);
  }
  return all;
}

Node::Ptr boxes() {
  const auto all = make<Box>(Box::Row);
  all->setContentSize({190, 60});
  all->setAnchorPoint({0.5, 0.5});
  for (int i = 0; i < 3; ++i) {
    const auto item = make<ImageView>(painted("showcase/slot.png", "slot", {56, 56}));
    // The first slot has no margin: 3 × 56 + 2 × 10 = 188 fits the box's 190.
    item->setLayoutParameter(LayoutParameter{.left = i == 0 ? 0.0 : 10.0});
    all->addChild(item);
  }
  return all;
}

}  // namespace

// Places the background first, then for each entry its card, its specimen and its caption, so that
// later ones lie on top. Specimens are built before the loop; to add one, add a pair to `kinds`.
std::shared_ptr<Scene> makeShowcase() {
  auto scene = make<Scene>();
  const Size screen = winSize();
  // Overwrites the node's position, so an offset that a specimen carries must be read before this
  // call, as the loop does in the argument.
  const auto place = [&](const Node::Ptr& node, Point at) {
    node->setPosition(at);
    scene->addChild(node);
  };
  place(picture("showcase/back.png", "ground", {750, 1334}), {screen.width / 2, screen.height / 2});
  place(picture("showcase/title.png", "words", {400, 90}, "百工谱"), {screen.width / 2, screen.height - 74});

  // 21 entries fill seven rows. On a screen 1334 high the last row has its centre at 1334 - 214 -
  // 6 × 167 = 118 and its lower edge at 39, so an eighth row would not fit.
  const std::pair<const char*, Node::Ptr> kinds[] = {
      {"图片", sprites()},
      {"九宫格", nineSlice()},
      {"进度", progress()},
      {"图形", shapes()},
      {"灰色、色相、闪白", effects()},
      {"文字", texts()},
      {"遮罩", stencil(false)},
      {"镂空", stencil(true)},
      {"粒子", sparks()},
      {"骨骼动画", figure()},
      {"按钮", buttons()},
      {"输入框", field()},
      {"富文本", richText()},
      {"单选", checks()},
      {"滑块、进度条", bars()},
      {"列表", list()},
      {"翻页", pages()},
      {"排列", boxes()},
      {"帧动画", fox()},
      {"地图", village()},
      {"特效", light()},
  };
  int index = 0;
  for (const auto& [name, node] : kinds) {
    // `index / 3` is a whole-number division made before the multiplication, which gives the row.
    // Index 4 is column 1 and row 1: the middle of the screen across, and 167 below the first row.
    const Point centre{screen.width / 2 + (index % 3 - 1) * (cell.width + 10),
                       screen.height - 214 - index / 3 * (cell.height + 9)};
    auto paper = picture("showcase/paper.png", "paper", {80, 80});
    paper->setInsets({30, 30, 30, 30});
    paper->setContentSize(cell);
    place(paper, centre);
    // The 15 lifts the specimen to leave room for the caption beneath.
    place(node, centre + Point{node->getPositionX(), node->getPositionY() + 15});
    auto caption = make<Label>(name, TextStyle{.size = 20, .color = ink});
    caption->setAnchorPoint({0.5, 0});
    // Anchored at its lower edge, the caption stands 79 - 8 = 71 below the centre, 8 above the
    // card's rim.
    place(caption, centre - Point{0, cell.height / 2 - 8});
    ++index;
  }
  Keyboard::listen([](Key key, bool down) {
    // Acts on release, so holding the key down does not flicker the statistics. The listener
    // captures nothing and so keeps no hold on the scene.
    if (key == Key::F1 && !down) showStats(!statsShown());
  });
  return scene;
}

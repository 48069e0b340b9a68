/*
 * Builds a scene of twelve samples, each on a captioned paper cell in a grid of three columns. The
 * functions below make one sample each around its own origin, and `makeShowcase` then moves it to
 * its cell. Simple pictures need no files: `Painter` gets a description under a name, and a node
 * is made with that name. Movement comes from endless actions that the samples start on
 * themselves.
 */
#include "app/Showcase.h"

#include "engine/draw/Painter.h"
#include "engine/draw/Stats.h"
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
#include "engine/widgets/Panel.h"

using namespace pv;

namespace {

using Kind = Painter::Kind;

constexpr Size cell{226, 176};
constexpr Color ink{74, 52, 36}, jade{63, 128, 104};

// Returns its own parameter. With a literal as the name, the reference is to a temporary, so use
// the result within the same expression.
const std::string& painted(const std::string& name, Kind kind, Size size, const std::string& caption = {}) {
  Painter::add(name, {kind, size, caption});
  return name;
}

std::shared_ptr<Sprite> picture(const std::string& name, Kind kind, Size size,
                                const std::string& caption = {}) {
  return make<Sprite>(painted(name, kind, size, caption));
}

std::shared_ptr<Sprite> sword() { return picture("showcase/sword.png", Kind::Icon, {92, 92}, "剑"); }

Node::Ptr sprites() {
  auto all = make<Node>();
  // `i` gives both place and spin: the left sword turns by -360 degrees in 6 s, the middle one by
  // 0, the right one by 360.
  for (int i = -1; i <= 1; ++i) {
    auto one = sword();
    one->setPosition(i * 62, 0);
    one->setScale(0.6);
    one->runAction(Act::repeatForever(Act::rotateBy(6, i * 360)));
    all->addChild(one);
  }
  return all;
}

Node::Ptr nineSlice() {
  auto panel = picture("showcase/panel.png", Kind::Panel, {80, 80});
  // The insets keep the corners unstretched. At a width of 90 the middle part is 90 - 60 = 30
  // wide, at 190 it is 130.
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
  // Two timers side by side, the right one running in reverse, to compare the directions.
  for (const bool reverse : {false, true}) {
    auto timer = make<ProgressTimer>(painted("showcase/sword.png", Kind::Icon, {92, 92}, "剑"));
    timer->setPosition(reverse ? 50 : -50, 0);
    timer->setReverseDirection(reverse);
    timer->setPercentage(65);
    // Runs from 0 to 100 in 4 s, over and over, so the 65 above lasts only until the action first
    // sets a value. The pointer is weak for the same reason as in `nineSlice`.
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
  // Drawn last and half transparent, so it tints the shapes before it. It reaches from -100 to 100
  // and from -42 to 42, centred on the origin.
  all->drawRect({-100, -42, 200, 84}, {74, 52, 36, 90});
  return all;
}

Node::Ptr effects() {
  auto all = make<Node>();
  for (int i = 0; i < 4; ++i) {
    auto one = sword();
    // Centres four swords on the origin: x is -78, -26, 26 and 78. The first stays unchanged, to
    // compare the others with.
    one->setPosition((i - 1.5) * 52, 0);
    one->setScale(0.54);
    if (i == 1) one->setDiscolored(true);
    if (i == 2) one->setHSB(2.4, 0, 0);
    if (i == 3) one->setWhite(0.6);
    all->addChild(one);
  }
  return all;
}

// The disc decides where the ground shows: inside it, or with `inverted` outside it.
Node::Ptr stencil(bool inverted) {
  auto disc = make<DrawNode>();
  disc->drawDot({0, 0}, 42, {});
  auto mask = make<ClippingNode>(disc, inverted);
  auto ground = picture("showcase/ground.png", Kind::Ground, {200, 100});
  mask->addChild(ground);
  // Starts 55 left of the middle and moves 110, so it ends 55 right of it. The two moves cancel
  // out, and the loop doesn't drift.
  disc->setPositionX(-55);
  disc->runAction(Act::repeatForever(Act::sequence({Act::moveBy(2, {110, 0}), Act::moveBy(2, {-110, 0})})));
  return mask;
}

Node::Ptr texts() {
  auto text = make<Label>("青山依旧\nAa 123", TextStyle{.size = 30,
                                                        .color = Color{255, 226, 160, 255},
                                                        .halign = HAlign::Center,
                                                        .outline = 2,
                                                        .outlineColor = Color{90, 40, 20, 255}});
  // `makeShowcase` places the anchor point, so the text needs its anchor in the middle to be
  // centred in the cell.
  text->setAnchorPoint({0.5, 0.5});
  return text;
}

Node::Ptr sparks() {
  auto all = make<ParticleSystem>("showcase/none.json");
  // Spreads the particles more sideways than upwards, to suit the wide cell.
  all->setPosVar({40, 10});
  all->setTotalParticles(60);
  return all;
}

Node::Ptr figure() {
  auto all = make<SkeletonAnimation>("showcase/none.json", "showcase/");
  all->setScale(0.6);
  // An offset that `makeShowcase` keeps: with its 14 added, the origin lies 42 below the middle of
  // the cell.
  all->setPositionY(-56);
  all->setAnimation(0, "move", true);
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
  // The map is larger than the window; without clipping it would cover the neighbouring cells.
  window->setClippingEnabled(true);
  auto map = make<MapGround>(MapData::read("Map/mapData/1.tmx"), 0.4);
  map->setPosition(-300, -400);
  // The map slides from x = -300 to -720 and back, 12 s each way, which passes the view along it.
  map->runAction(Act::repeatForever(Act::sequence({Act::moveBy(12, {-420, 0}), Act::moveBy(12, {420, 0})})));
  window->addChild(map);
  return window;
}

}  // namespace

std::shared_ptr<Scene> makeShowcase() {
  auto scene = make<Scene>();
  const Size screen = winSize();
  const auto place = [&](const Node::Ptr& node, Point at) {
    node->setPosition(at);
    scene->addChild(node);
  };
  // Added first, so that it lies behind all the rest.
  place(picture("showcase/back.png", Kind::Ground, {750, 1334}), {screen.width / 2, screen.height / 2});
  place(picture("showcase/title.png", Kind::Words, {400, 90}, "百工谱"),
        {screen.width / 2, screen.height - 80});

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
      {"帧动画", fox()},
      {"地图", village()},
  };
  int index = 0;
  for (const auto& [name, node] : kinds) {
    // The column is -1, 0 or 1, and `index / 3` is a whole row number. Index 4 gives column 0 and
    // row 1: the middle of the screen, 230 + 186 = 416 below its top.
    const Point centre{screen.width / 2 + (index % 3 - 1) * (cell.width + 10),
                       screen.height - 230 - index / 3 * (cell.height + 10)};
    auto paper = picture("showcase/paper.png", Kind::Paper, {80, 80});
    paper->setInsets({30, 30, 30, 30});
    paper->setContentSize(cell);
    place(paper, centre);
    // Adds the offset that the sample has set for itself, and lifts it by 14 to leave room for the
    // caption.
    place(node, centre + Point{node->getPositionX(), node->getPositionY() + 14});
    auto caption = make<Label>(name, TextStyle{.size = 20, .color = ink});
    caption->setAnchorPoint({0.5, 0});
    // The anchor is at the lower edge of the text, which therefore begins 12 above the bottom of
    // the paper.
    place(caption, centre - Point{0, cell.height / 2 - 12});
    ++index;
  }
  Keyboard::listen([](Key key, bool down) {
    // Reacts to the release, so holding the key down switches just once.
    if (key == Key::F1 && !down) showStats(!statsShown());
  });
  return scene;
}

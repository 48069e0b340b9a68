/*
 * Shows skeleton figures of people, beasts and things on bright ground. The upper frame of the
 * first two pages holds a `Turntable`, whose tabs record a choice and then rebuild the figure from
 * five sides. The frames below stand figures in rows, each moved on in time by a different amount
 * so that they do not move in step. `addFigure` loads a figure and sets it idling, and `dress`
 * then swaps its parts where a look is called for.
 */
#include "app/gamebase/pvui/basic/Node.h"
#include "app/gamebase/pvui/basic/TabBar.h"
#include "app/modules/Test/WidgetTests/WidgetTests.h"
#include "engine/nodes/SkeletonAnimation.h"

using namespace pv;

namespace WidgetTests {
namespace {

using Names = std::vector<std::string>;

/// Figures are made for a bright map: this lights a frame from `bottom` up.
Node::Ptr lit(const Node::Ptr& frame, double bottom = 0) {
  // The light goes in before the frame is handed back, so what the caller adds comes after it.
  // With a frame 410 high and `bottom` 196 it covers the upper 214 and leaves the rest to the
  // tabs.
  frame->addChild(PVUI::newLayerColor({.y = bottom,
                                       .width = Gallery::WIDTH,
                                       .height = frame->getContentSize().height - bottom,
                                       .color = {188, 205, 160}}));
  return frame;
}

std::shared_ptr<SkeletonAnimation> addFigure(Node& frame, const std::string& name, int face, double x,
                                             double y) {
  // The side is part of the file name: "boy" with face 2 loads EntityModel/boy_2.json.
  auto figure = make<SkeletonAnimation>("EntityModel/" + name + "_" + std::to_string(face) + ".json", "");
  figure->setPosition(x, y);
  // Callers that want another action set it on the same track 0, where it takes the place of this
  // one.
  figure->setAnimation(0, "idle", true);
  frame.addChild(figure);
  return figure;
}

void dress(SkeletonAnimation& figure, const std::string& name, int look) {
  // The part number comes from the place in the list, weapon 1 to hair 5, so the order of the keys
  // matters. Look 2 of "boy" takes boy_weapon2.json for part 1.
  int part = 0;
  for (const std::string key : {"weapon", "body", "eye", "mouth", "hair"})
    figure.changeAllAttachment("EntityModel/" + name + "_" + key + std::to_string(look) + ".json", ++part);
}

/// One figure from all five sides, above rows of tabs that say who it is and what it does.
class Turntable : public Node {
 public:
  struct Choice {
    std::string name, action, weapon, look;
  };

  // The member pointer `what` says which field of the choice a row of tabs fills, so one function
  // serves all rows. Eight captions get 670 / 8 - 4 = 79.75 each, and the list must not be empty.
  void addTabs(double y, const Names& captions, std::string Choice::*what) {
    addChild(
        PVUI::newTabBar({.x = Gallery::WIDTH / 2,
                         .y = y,
                         .dataProvider = {captions.begin(), captions.end()},
                         .itemWidth = Gallery::WIDTH / static_cast<double>(captions.size()) - 4,
                         .itemHeight = 40,
                         .itemGap = 4,
                         .style = {.normal = {.label = {.size = 18}}, .pressed = {.label = {.size = 18}}},
                         .onChange = [this, captions, what](PVUI::TabBar&, int index, auto&&...) {
                           // Tabs count from 1 and captions from 0.
                           choice_.*what = captions[static_cast<std::size_t>(index - 1)];
                           show();
                         }}));
  }

  explicit Turntable(double feet) : feet_(feet) {}
  void build() override { addChild(figures_); }

 private:
  void show() {
    // Without a name there is no figure to load. A choice made in another row before that is kept
    // and used once the name is known.
    if (choice_.name.empty()) return;
    figures_->removeAllChildren();
    // Tab captions become animation names here. The first character of the weapon is its number,
    // so "attack" with "2 剑" gives "attack2". With no weapon chosen, as for beasts, the substring
    // is empty and plain "attack" remains.
    const std::string action = choice_.action == "skill"    ? "skill_attack" + choice_.weapon.substr(0, 1)
                               : choice_.action == "attack" ? "attack" + choice_.weapon.substr(0, 1)
                               : choice_.action == "fight"  ? "fight_idle"
                               : choice_.action == "hurt"   ? "attacked"
                                                            : choice_.action;
    for (int face = 0; face < 5; ++face) {
      const auto figure = addFigure(*figures_, choice_.name, face, Gallery::column(face, 5), feet_);
      // The last character is the number of the look: "look 3" gives 3. This holds for a single
      // digit, and figures with no look chosen keep the parts they were loaded with.
      if (!choice_.look.empty()) dress(*figure, choice_.name, choice_.look.back() - '0');
      figure->setAnimation(0, action, true);
    }
  }

  double feet_;
  Choice choice_;
  // Made along with the object, so that `show` can fill it even before `build` adds it.
  Ptr figures_ = make<Node>();
};

// Captions that `show` does not translate, such as "move" or "sit", are used as animation names as
// they stand.
const Names actions = {"idle", "move", "sit", "fight", "attack", "skill", "hurt", "die"};

}  // namespace

Node::Ptr PersonTest() {
  auto gallery = make<Gallery>();
  const auto table = make<Turntable>(216);
  lit(gallery->frame("Front, rear, side, and the two sides of a fight", 410), 196)->addChild(table);
  table->addTabs(120, actions, &Turntable::Choice::action);
  table->addTabs(72, {"1 刀", "2 剑", "3 拳", "4 棍", "5 暗器"}, &Turntable::Choice::weapon);
  table->addTabs(24, {"look 1", "look 2", "look 3"}, &Turntable::Choice::look);
  table->addTabs(168, {"boy", "girl"}, &Turntable::Choice::name);

  const auto looks = lit(gallery->frame("The three looks of weapon, body, eye, mouth and hair", 230));
  // The first three are boys and the next three girls, each in looks 1 to 3: figure 4 is a girl in
  // look 2.
  for (int i = 0; i < 6; ++i) {
    const std::string name = i < 3 ? "boy" : "girl";
    const auto figure = addFigure(*looks, name, 2, Gallery::column(i, 6), 12);
    figure->setScale(1.4);
    dress(*figure, name, i % 3 + 1);
    figure->update(0.7 * i);
  }

  const Names folk = {"old man", "old woman", "man",   "woman",   "monk",    "scholar man",     "ferryman",
                      "lady",    "man 2",     "man 3", "woman 2", "woman 3", "young swordsman", "tutor man"};
  const auto village = lit(gallery->frame("Others are dressed from their names", 330));
  for (int i = 0; const std::string& name : folk) {
    // Seven stand in each row, the upper with face 0 and the lower with face 2. Figure 9 comes in
    // the lower row at column 2.
    addFigure(*village, name, i < 7 ? 0 : 2, Gallery::column(i % 7, 7), i < 7 ? 176 : 10)->update(0.3 * i);
    ++i;
  }
  return gallery;
}

Node::Ptr BeastTest() {
  const Names beasts = {"badger", "rhino", "fox", "wolf", "tiger", "horse", "crab", "toad", "bat"};
  auto gallery = make<Gallery>();
  const auto table = make<Turntable>(130);
  lit(gallery->frame("Front, rear, side, and the two sides of a fight", 310), 100)->addChild(table);
  table->addTabs(24, actions, &Turntable::Choice::action);
  table->addTabs(72, beasts, &Turntable::Choice::name);

  const auto herd = lit(gallery->frame("Each in its gait", 500));
  for (int i = 0; const std::string& name : beasts) {
    // Whole-number division gives the row, so the nine beasts stand in threes at heights 360, 190
    // and 20.
    const auto figure = addFigure(*herd, name, 2, Gallery::column(i % 3, 3), 360 - 170 * (i / 3));
    figure->setAnimation(0, "move", true);
    // The count goes up in this last use, after the place has been worked out from it.
    figure->update(0.13 * i++);
  }

  const auto things = lit(gallery->frame("Things", 120));
  for (int i = 0; const std::string name : {"chest", "herb", "reed", "tree", "house", "boat"})
    addFigure(*things, name, 0, Gallery::column(i++, 6), 14);
  return gallery;
}

}  // namespace WidgetTests

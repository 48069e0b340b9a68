/*
 * Plays particle effects from the `EffectTest` table on a bright ground. A category button calls
 * `show`, which fills three columns with a button for each entry, and such a button calls `play`,
 * which starts the entry's effects where the two lines of the cross meet. `origin_` is set first
 * in `build`, because the cross, the direction line and the effects are all placed by it.
 */
#include "app/modules/Test/EffectsPage.h"

#include <array>
#include <numbers>

#include "app/gamebase/pvui/basic/Box.h"
#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/Node.h"
#include "app/gamebase/pvui/extends/Particle.h"
#include "app/modules/Test/UITests/UITests.h"
#include "config/EffectTest.h"
#include "engine/nodes/DrawNode.h"

using namespace pv;

namespace {

constexpr double BUTTON_WIDTH = 110, HEADER = 90;
constexpr std::size_t COLUMNS = 3, ROWS = 9;
using Entries = std::vector<EffectTest::Entry>;

class EffectsPage : public Node {
 public:
  void build() override {
    const Size screen = winSize();
    // Left of and below the middle, away from the button columns: a screen of 1280 x 720 gives
    // (520, 310).
    origin_ = {screen.width / 2 - 120, screen.height / 2 - 50};
    // Effects are made for a bright map.
    addChild(PVUI::newLayerColor({.x = 8,
                                  .y = 8,
                                  .width = screen.width - 16,
                                  .height = screen.height - HEADER,
                                  .color = UITests::Gallery::GROUND}));
    const auto cross = make<DrawNode>();
    cross->drawLine({0, origin_.y}, {screen.width, origin_.y}, PVUI::COLOR_BLACK);
    cross->drawLine({origin_.x, 0}, {origin_.x, screen.height}, PVUI::COLOR_BLACK);
    addChild(cross);
    angle_ = make<DrawNode>();
    angle_->setPosition(origin_);
    addChild(angle_);
    rotation_ = PVUI::newLabel({.x = 50,
                                .y = screen.height - HEADER - 25,
                                .anchorPoint = PVUI::POINT_CENTER,
                                .text = "0",
                                .style = {.color = PVUI::COLOR_BLACK}});
    addChild(rotation_);

    const auto categories = newColumn(0);
    // Pointers to members, so a tap reads the list from the table at that moment and no list is
    // copied here.
    const std::pair<const char*, Entries EffectTest::*> all[] = {
        {"技能", &EffectTest::skill}, {"UI", &EffectTest::ui},      {"boss攻击", &EffectTest::boss},
        {"受击", &EffectTest::hit},   {"场景", &EffectTest::scene}, {"BUFF", &EffectTest::buff},
        {"光环", &EffectTest::light}};
    for (const auto& [caption, entries] : all)
      categories->addChild(
          PVUI::newButton({.width = BUTTON_WIDTH, .text = caption, .onClick = [this, list = entries] {
                             show(EffectTest::get().*list);
                           }}));
    // Places 1 to 3, to the left of the categories at place 0. The category buttons exist before
    // these columns, but a tap can come only after `build`.
    for (std::size_t i = 0; i < COLUMNS; ++i) columns_[i] = newColumn(i + 1);
  }

 private:
  /// Counted from the right edge.
  std::shared_ptr<PVUI::Box> newColumn(std::size_t place) {
    const Size screen = winSize();
    // The right edge of place 0 is 20 from the screen's edge, that of place 2 is 20 + 2 * 110 =
    // 240 from it.
    auto column = PVUI::newVBox({.x = screen.width - 20 - BUTTON_WIDTH * static_cast<double>(place),
                                 .y = screen.height - HEADER,
                                 .width = BUTTON_WIDTH,
                                 .height = screen.height - HEADER,
                                 .anchorPoint = PVUI::POINT_RIGHT_TOP,
                                 .margin = 5});
    addChild(column);
    return column;
  }

  void show(const Entries& entries) {
    for (const auto& column : columns_) column->removeAllChildren();
    // There is room for 3 * 9 = 27 entries, and any beyond are left out. Entry 10 goes to column
    // 10 / 9 = 1.
    for (std::size_t i = 0; i < std::min(entries.size(), COLUMNS * ROWS); ++i)
      columns_[i / ROWS]->addChild(PVUI::newButton(
          {.width = BUTTON_WIDTH, .text = entries[i].caption, .onClick = [this, &entry = entries[i]] {
             play(entry);
           }}));
  }

  void play(const EffectTest::Entry& entry) {
    // An entry without a rotation plays at 0, while the line and the number keep showing the last
    // rotation.
    int rotation = 0;
    if (!entry.rotation.empty()) {
      // The first and last numbers are the bounds; any between them are not read.
      rotation = UITests::randomNumber(entry.rotation.front(), entry.rotation.back());
      const double radians = rotation * std::numbers::pi / 180;
      angle_->clear();
      // A rotation of 0 points straight down, (0, -1), and 90 points left, (-1, 0), so the angle
      // grows clockwise.
      angle_->drawLine({0, 0}, Point(-std::sin(radians), -std::cos(radians)) * 1000, PVUI::COLOR_BLACK);
      rotation_->setText(std::to_string(rotation));
    }
    for (const std::string& file : entry.effects) {
      const auto effect = PVUI::newParticleEmitter({.src = file});
      effect->startEffect();
      effect->setPosition(origin_);
      effect->setRotation(rotation);
      // Each tap adds new emitters, which would pile up on the page if they stayed after their
      // end.
      effect->removeAtEnd();
      addChild(effect);
    }
  }

  Point origin_;
  std::shared_ptr<DrawNode> angle_;
  std::shared_ptr<PVUI::Label> rotation_;
  std::array<std::shared_ptr<PVUI::Box>, COLUMNS> columns_;
};

}  // namespace

Node::Ptr newEffectsPage() { return make<EffectsPage>(); }

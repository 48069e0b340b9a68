/*
 * Shows one large model with buttons that change it, then a grid of bosses and mounts, then two
 * rows of small models. The buttons hold the model by shared pointer and act on it directly, each
 * with its own tap count, so their cycles run independently of one another.
 */
#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/public/BossNode.h"
#include "app/gamebase/pvui/public/ShowEntity.h"
#include "app/modules/Test/WidgetTests/WidgetTests.h"

using namespace pv;
using namespace UIPublic;
using namespace ModelSkeleton;
using enum MapDefines::ModelStatus;

namespace WidgetTests {

Node::Ptr ShowEntityTest() {
  auto gallery = make<Gallery>();
  const auto frame = gallery->frame("newShowEntity", 400);
  const auto entity = newShowEntity({.x = 220, .y = 20, .modelId = 1004, .scale = 2.5, .isNotTouch = true});
  frame->addChild(entity);
  // Each button counts its taps.
  double y = 428;
  // Moves y down by 76 before each use, so the five buttons stand at 352, 276, 200, 124 and 48.
  // The count is behind a shared pointer because it has to outlive this function and be shared by
  // copies of the callback. It is raised first, so the first tap passes 1.
  const auto button = [&](const char* text, std::function<void(int)> change) {
    frame->addChild(
        PVUI::newButton({.x = 540,
                         .y = y -= 76,
                         .width = 200,
                         .text = text,
                         .onClick = [change, taps = std::make_shared<int>()] { change(++*taps); }}));
  };
  // The model starts as 1004, so the odd taps switch to 1001 and the first tap already shows a
  // change.
  button("changeModel", [entity](int taps) { entity->changeModel(taps % 2 ? 1001 : 1004); });
  button("changeFace", [entity](int taps) { entity->changeFace(static_cast<Face>(taps % 5)); });
  button("changeStatusAction", [entity](int taps) {
    // The first tap gives RUN, the seventh DIE and the eighth STAY again. The second argument is
    // true for DIE alone.
    constexpr MapDefines::ModelStatus all[] = {STAY, RUN, REST, FIGHT_STAY, ATTACK, SKILL_ATTACK, HURT, DIE};
    entity->changeStatusAction(all[taps % 8], all[taps % 8] == DIE);
  });
  button("changeSkin", [entity](int) {
    for (const Attachment part : {SKL_ATTACHMENT_WEAPON, SKL_ATTACHMENT_CLOTHING, SKL_ATTACHMENT_EYES,
                                  SKL_ATTACHMENT_MOUTH, SKL_ATTACHMENT_HAIR})
      entity->changeSkin({{part, UITests::randomNumber(1, 3)}});
  });
  button("setModelScale", [entity](int taps) { entity->setModelScale(taps % 2 ? 1 : 2.5); });

  const std::vector<Gallery::Named> shown = {{"newBossNodeById", newBossNodeById({.bgScale = 0.8})},
                                             {"newBossBg", newBossBg({.bgScale = 0.8})},
                                             {"newBossOnlyById", newBossOnlyById({})},
                                             {"newMountModel", newMountModel()}};
  gallery->grid("Bosses and mounts", shown, 4, 210);
  // The shift is relative to the place a node has after the grid is laid out, so this loop has to
  // follow it.
  for (const auto& [name, node] : shown)
    node->setPositionY(node->getPositionY() - 58);  // they stand on their origin

  const auto models = gallery->frame("The companions and the villagers of the table", 290);
  // Shows models 1011 to 1018 at height 150 and 1101 to 1108 at height 6, on the same eight
  // columns.
  for (const auto& [first, feet] : {std::pair{1011, 150.0}, {1101, 6.0}})
    for (int i = 0; i < 8; ++i)
      models->addChild(newShowEntity(
          {.x = Gallery::column(i, 8), .y = feet, .modelId = first + i, .scale = 0.85, .isNotTouch = true}));
  return gallery;
}

}  // namespace WidgetTests

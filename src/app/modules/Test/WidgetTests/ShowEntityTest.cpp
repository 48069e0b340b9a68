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
  const auto frame = gallery->frame("newShowEntity", 440);
  const auto entity = newShowEntity({.x = 220, .y = 20, .modelId = 1004, .scale = 2.5, .isNotTouch = true});
  frame->addChild(entity);
  // Each button counts its taps.
  double y = 450;
  const auto button = [&](const char* text, std::function<void(int)> change) {
    frame->addChild(
        PVUI::newButton({.x = 540,
                         .y = y -= 76,
                         .width = 200,
                         .text = text,
                         .onClick = [change, taps = std::make_shared<int>()] { change(++*taps); }}));
  };
  button("changeModel", [entity](int taps) { entity->changeModel(taps % 2 ? 1001 : 1004); });
  button("changeFace", [entity](int taps) { entity->changeFace(static_cast<Face>(taps % 5)); });
  button("changeStatusAction", [entity](int taps) {
    constexpr MapDefines::ModelStatus all[] = {STAY, RUN, REST, FIGHT_STAY, ATTACK, SKILL_ATTACK, HURT, DIE};
    entity->changeStatusAction(all[taps % 8], all[taps % 8] == DIE);
  });
  button("changeSkin", [entity](int) {
    for (const Attachment part : {SKL_ATTACHMENT_WEAPON, SKL_ATTACHMENT_CLOTHING, SKL_ATTACHMENT_EYES,
                                  SKL_ATTACHMENT_MOUTH, SKL_ATTACHMENT_HAIR})
      entity->changeSkin({{part, UITests::randomNumber(1, 3)}});
  });
  button("setModelScale", [entity](int taps) { entity->setModelScale(taps % 2 ? 1 : 2.5); });

  const std::vector<Gallery::Named> shown = {{"newBossNodeById", newBossNodeById({})},
                                             {"newBossBg", newBossBg()},
                                             {"newBossOnlyById", newBossOnlyById({})},
                                             {"newMountModel", newMountModel()}};
  gallery->grid("Bosses and mounts", shown, 2, 240);
  for (const auto& [name, node] : shown)
    node->setPositionY(node->getPositionY() - 70);  // they stand on their origin
  return gallery;
}

}  // namespace WidgetTests

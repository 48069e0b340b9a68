/*
 * Puts model previews and boss pictures on a test stage and compares nodes, pixels and taps. A
 * preview keeps one skeleton per face in skeletonNode and shows one of them, so the tests hold on
 * to node pointers to see which are reused, hidden or dropped. The touch tests place a button
 * beneath a preview and count the taps that get through.
 */
#include "Toolkit.h"
#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/public/BossNode.h"
#include "app/gamebase/pvui/public/ShowEntity.h"

using namespace pv;
using namespace UIPublic;
using namespace ModelSkeleton;
using enum MapDefines::ModelStatus;

TEST_F(Toolkit, APreviewBuildsEachFaceOnceAndShowsOne) {
  const auto entity = put(newShowEntity({.modelId = 1001}));
  const auto front = entity->skeletonNode.at(SKL_FACE_TO_FRONT);
  // Scale and status are set before the fighting face exists, so the new skeleton has to take both
  // over when it is built.
  entity->setModelScale(2);
  entity->changeStatusAction(REST);
  entity->changeFace(SKL_FACE_TO_FRONT_FIGHT);
  const auto fighting = entity->skeletonNode.at(SKL_FACE_TO_FRONT_FIGHT);
  EXPECT_EQ(fighting->getAnimation(), "sit");
  EXPECT_EQ(fighting->getScale(), 2);
  EXPECT_FALSE(front->isVisible());

  int plays = 0;
  fighting->onComplete([&](auto&&...) { ++plays; });
  // With true the action plays once: five seconds bring one completion. Only the visible face
  // changes, and the hidden front keeps "sit".
  entity->changeStatusAction(SKILL_ATTACK_2, true);
  app.run(5);
  EXPECT_EQ(fighting->getAnimation(), "skill_attack2");
  EXPECT_EQ(plays, 1);
  EXPECT_EQ(front->getAnimation(), "sit");

  // Naming the same model again keeps its skeletons: the old front node returns and there are
  // still two entries.
  entity->changeModel(1001, SKL_FACE_TO_REAR);
  entity->changeFace(SKL_FACE_TO_FRONT);
  EXPECT_EQ(entity->skeletonNode.size(), 2u);
  EXPECT_TRUE(front->isShown() && !fighting->isShown());

  // An unknown model empties the map, and the later calls must cope with that.
  entity->changeModel(7);  // there is none
  entity->changeStatusAction(RUN);
  entity->changeSkin({{SKL_ATTACHMENT_HAIR, 1}});
  EXPECT_TRUE(entity->skeletonNode.empty() && !front->isShown());
}

TEST_F(Toolkit, APreviewWearsThePlayersLooks) {
  const auto look = [&](const std::function<void(ShowEntity&)>& dress) {
    scene->removeAllChildren();
    dress(*put(newShowEntity({.x = 200, .y = 100, .modelId = 1004, .scale = 1})));
    return app.pixels().rgba;
  };
  using enum Define::PropActor;
  const auto worn = look([](ShowEntity& entity) { entity.updataModule({{P_CLOTHES, 0}, {P_HAIR, 3}}); });
  EXPECT_TRUE(worn == look([](ShowEntity& entity) { entity.changeSkin({{SKL_ATTACHMENT_HAIR, 3}}); }));
  // The bare model must differ, or the equality above would hold even if neither call changed
  // anything.
  EXPECT_FALSE(worn == look([](ShowEntity&) {}));
}

TEST_F(Toolkit, APreviewKeepsTouchesFromWhatLiesBeneath) {
  int taps = 0;
  put(PVUI::newButton({.x = 300, .y = 500, .onClick = [&] { ++taps; }}));
  // The first preview lets the tap through, which makes 1. The second keeps it, so the count stays
  // 1.
  for (const bool isNotTouch : {true, false}) {
    put(newShowEntity({.x = 400, .y = 100, .isNotTouch = isNotTouch}));
    app.tap(Point{300, 500});
    EXPECT_EQ(taps, 1);
  }
}

TEST_F(Toolkit, APreviewInAShrunkWindowLeavesItsNeighbourItsTaps) {
  int taps = 0;
  const auto window = put(make<Node>());
  window->setScale(0.5);
  window->addChild(PVUI::newButton({.x = 420, .y = 200, .width = 300, .onClick = [&] { ++taps; }}));
  window->addChild(newShowEntity({.x = 200, .y = 100}));
  // The preview is added last and lies on top. Its touch area must shrink with the window: it
  // still covers x = 340 but must leave 360 to the button.
  app.tap(window->convertToWorldSpace({340, 200}));
  EXPECT_EQ(taps, 0);
  app.tap(window->convertToWorldSpace({360, 200}));
  EXPECT_EQ(taps, 1);
}

TEST_F(Toolkit, AnUnknownBossShowsAsTheUsualOne) {
  const auto node = put(newBossOnlyById({.id = 1001}));
  // The pointer is taken before the update and read after it, so updateByInfo must reuse this
  // sprite and set its scale back to 1.
  const auto boss = std::dynamic_pointer_cast<BossSprite>(node->getChildren().front());
  EXPECT_EQ(boss->texture(), newSpxSpriteByBossId({.id = 514001})->texture());
  boss->setScale(3);
  node->updateByInfo(
      {.id = 514001, .src = "Model/Emotion/biaoqing.sprite", .offset = {{.x = 5}}, .action = "7"});
  EXPECT_EQ(boss->getFrameCount(), 2);
  EXPECT_EQ(boss->getScale(), 1);
  EXPECT_EQ(boss->getPositionX(), 5);
}

/*
 * Covers markers that follow the prompt cache, effects played through GlobalUtil, and endless
 * movements on a node. The markers are taken off stage and put back while prompts change; the
 * effects append a letter to one string when they end, which shows both which ones ended and in
 * what order.
 */
#include "Toolkit.h"
#include "app/gamebase/pvui/public/CircleEffectNode.h"
#include "app/gamebase/pvui/public/Forever.h"
#include "app/gamebase/pvui/public/GlobalUtilUI.h"
#include "app/modules/Public/Cache/PromptCache.h"

using namespace pv;
using UIPublic::newCircleEffectNode;

TEST_F(Toolkit, ACircleFollowsItsPromptAndTurnsOnWhenItReturns) {
  auto& prompts = Cache::promptCache();
  prompts.addPrompt({.promptType = "guild", .promptKey = "gift", .isDot = true});
  const auto any = put(newCircleEffectNode({.key = "guild", .isCircle = true, .isCircleOrDot = true}));
  const auto circle = put(newCircleEffectNode({.key = "guild", .isCircle = true}));
  const auto other = put(newCircleEffectNode({.key = "mail", .isCircle = true}));
  EXPECT_TRUE(any->isShow());
  // A dot prompt is enough for the node with isCircleOrDot, but not for one that wants a circle.
  EXPECT_FALSE(circle->isShow());

  for (const char* key : {"boss", "war"})
    prompts.addPrompt({.promptType = "guild", .promptKey = key, .isCircle = true});
  // Two prompts under the same key still make a single circle.
  EXPECT_EQ(circle->getChildrenCount(), 1u);
  EXPECT_FALSE(other->isShow());

  circle->removeFromParent();
  app.step();
  put(circle);
  app.run(2);
  EXPECT_NEAR(circle->findByName("round")->getRotation(), 90, 1);

  circle->removeFromParent();
  for (const char* key : {"boss", "war"}) prompts.removePrompt({"guild", key});
  // Off stage the node does not follow the cache and keeps its old state; putting it back is what
  // brings it up to date.
  EXPECT_TRUE(circle->isShow());
  EXPECT_EQ(put(circle)->getChildrenCount(), 0u);
}

TEST_F(Toolkit, APlayedEffectCallsBackAfterItsLongestPartUnlessItLoopsOrIsRemoved) {
  std::string heard;
  const auto play = [&](char name, std::vector<std::string> src, bool isLoop = false) {
    return GlobalUtil::playEffect({.father = scene,
                                   .src = std::move(src),
                                   .isLoop = isLoop,
                                   .endCallback = scene->owned([&heard, name] { heard += name; })});
  };
  play('a', {"UI/activity/ui_tbss.effect", "none.effect"});
  play('b', {});
  const auto loop = play('c', {}, true);
  // Removal silences the callback here, whether the node is destroyed or, like the next one, kept
  // by a reference.
  play('d', {})->removeFromParent();
  const auto kept = play('e', {});
  kept->removeFromParent(false);
  app.run(1.5);
  EXPECT_EQ(heard, "b");
  app.run(5);
  EXPECT_EQ(heard, "ba");
  EXPECT_EQ(scene->getChildren(), std::vector{loop});
}

TEST_F(Toolkit, EndlessMovementsKeepTheirTimesAndAddUp) {
  const auto node = put(make<Node>());
  UIPublic::runFloatForever(*node, {.speed = 2, .speedUp = 2});
  UIPublic::runSwayForever(*node);
  UIPublic::runRotateForever(*node, {.speed = 4});
  UIPublic::runBlinkForever(*node, {.min = 0.5, .showTime = 1});
  // The movements share one node, so each must add its own part and not overwrite the position
  // another has set.
  app.run(1);
  EXPECT_NEAR(node->getPositionX(), 2, 1e-3);
  EXPECT_NEAR(node->getPositionY(), 20, 1e-3);
  EXPECT_NEAR(node->getRotation(), 360, 1e-3);
  EXPECT_NEAR(node->getOpacity(), 255, 1e-3);
  app.run(1);
  EXPECT_NEAR(node->getPositionY(), 10, 1e-3);
  EXPECT_NEAR(node->getOpacity(), 127.5, 1e-3);
}

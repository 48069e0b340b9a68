/*
 * Checks how a red dot follows the prompts stored under its key. On stage it listens for prompt
 * events; when it returns it asks the cache again, since it hears nothing in between. Prompts come
 * in two kinds, dot and circle, and a red dot can be set to answer to one or to either.
 */
#include "Toolkit.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamebase/pvui/public/RedDot.h"
#include "app/modules/Public/Cache/PromptCache.h"

using namespace pv;
using UIPublic::newRedDot;

TEST_F(Toolkit, ARedDotFollowsItsKeyOnStageAndAsksAgainWhenItReturns) {
  auto& prompts = Cache::promptCache();
  prompts.addPrompt({.promptType = "guild", .promptKey = "boss", .isCircle = true});
  const auto any = put(newRedDot({.key = "guild", .isCircleOrDot = true}));
  const auto dot = put(newRedDot({.key = "guild", .isDot = true}));
  const auto other = put(newRedDot({.key = "mail"}));
  EXPECT_TRUE(any->isShow());
  // The one prompt so far is a circle, which this dot does not answer to.
  EXPECT_EQ(dot->getChildrenCount(), 0u) << "no picture before it is needed";

  prompts.addPrompt({.promptType = "guild", .promptKey = "gift", .isDot = true});
  EXPECT_TRUE(dot->isShow());
  EXPECT_FALSE(other->isShow());
  other->setKey("guild");
  // A new key alone does not ask the cache, though a dot prompt for "guild" exists by now.
  EXPECT_FALSE(other->isShow());

  scene->removeAllChildren();
  EXPECT_FALSE(EventDispatcher::hasEventListener(EventType::PUBLIC_RED_DOT));
  prompts.removePrompt({"guild", "gift"});
  // The prompt went while the dot was off stage, so it still shows the old state until it is put
  // back.
  EXPECT_TRUE(dot->isShow());
  EXPECT_FALSE(put(dot)->isShow());
  put(other);
  prompts.addPrompt({.promptType = "guild", .promptKey = "gift", .isDot = true});
  EXPECT_TRUE(dot->isShow() && other->isShow());
}

TEST_F(Toolkit, ADotForAnyPromptHearsBothKinds) {
  auto& prompts = Cache::promptCache();
  const auto dot = put(newRedDot({.key = "gifts", .isCircleOrDot = true}));
  prompts.addPrompt({.promptType = "gifts", .promptKey = "level", .isCircle = true});
  EXPECT_TRUE(dot->isShow());
  prompts.addPrompt({.promptType = "gifts", .promptKey = "level", .isDot = true, .isCircle = true});
  // Adding the same key again replaces the entry: the dot kind is withdrawn, but the circle must
  // keep the light on.
  prompts.addPrompt({.promptType = "gifts", .promptKey = "level", .isCircle = true});
  EXPECT_TRUE(dot->isShow()) << "one kind is left";
  prompts.removePrompt({"gifts", "level"});
  EXPECT_FALSE(dot->isShow());
}

TEST_F(Toolkit, TheSmallestPresetOfARedDotWins) {
  const auto dot = newRedDot({.x = 5, .y = 5, .isTab = true, .isTabChild = true});
  dot->show(true);
  // The preset also overrides the position of 5, 5 that was passed in.
  EXPECT_EQ(dot->getPosition(), (Point{107, 45}));
  EXPECT_EQ(dot->getChildren().front()->getScale(), 0.8);
}

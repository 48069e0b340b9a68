/*
 * Builds function icons, an icon button and a framed player head, changes their state and reads
 * the result back from child nodes, texture paths, opacities and screen sizes. Prompts do not go
 * to the icon directly: they are added to the shared prompt cache, and the marks of an icon with a
 * matching key react. The head is updated through its frame, which passes on what concerns it.
 */
#include "Toolkit.h"
#include "app/gamebase/pvui/public/CircleEffectNode.h"
#include "app/gamebase/pvui/public/FunctionIcon.h"
#include "app/gamebase/pvui/public/PlayerHead.h"
#include "app/gamebase/pvui/public/RedDot.h"
#include "app/modules/Public/Cache/PromptCache.h"
#include "engine/scene/Action.h"

using namespace pv;
using namespace UIPublic;

TEST_F(Toolkit, AFunctionIconChoosesItsPicturesAsAPair) {
  // Without words of its own an icon uses its picture's name, and navbar_wing_new loses its ending
  // for the words only. One unknown name replaces both pictures: bag with "unknown" gives shop
  // twice.
  const struct {
    FunctionIconParams params;
    std::string icon, text;
  } cases[] = {{{.icon = "bag"}, "bag", "bag"},
               {{.icon = "bag", .textIcon = "mail", .defaultIcon = "shop"}, "bag", "mail"},
               {{.icon = "bag", .textIcon = "navbar_wing_new"}, "bag", "navbar_wing"},
               {{.icon = "navbar_wing_new"}, "navbar_wing_new", "navbar_wing"},
               {{.icon = "bag", .textIcon = "unknown", .defaultIcon = "shop"}, "shop", "shop"}};
  for (const auto& one : cases) {
    const auto node = newFunctionIcon(one.params);
    const auto [icon, text] = node->getIconAndText();
    EXPECT_EQ(icon->texture()->path(), "Icon/Function/" + one.icon + ".png");
    EXPECT_EQ(text->texture()->path(), "Icon/Function/Text/" + one.text + ".png");
    EXPECT_EQ(node->getChildrenCount() + icon->getChildrenCount(), 0u) << "no marks without a key";
  }
}

TEST_F(Toolkit, AFunctionIconFadesFromTheOpacityThatItWasGiven) {
  const auto node = put(newFunctionIcon({.icon = "bag"}));
  // The fade must start from this 0 and reach the pictures, so halfway through one second the
  // words stand near 127 of 255.
  node->setOpacity(0);
  EXPECT_EQ(node->getOpacity(), 0);
  node->runAction(Act::fadeIn(1));
  app.run(0.5);
  EXPECT_NEAR(node->getIconAndText().text->getOpacity(), 127, 10);
}

TEST_F(Toolkit, AFunctionIconShowsThePromptsOfItsKey) {
  int taps = 0;
  const auto button = put(newFunctionIconBtn({.x = 100, .y = 100, .onClick = [&] { ++taps; }},
                                             {.icon = "mail", .tipKey = "mail"}));
  const auto icon = std::dynamic_pointer_cast<FunctionIcon>(button->getCurFaceNode());
  const auto dot = std::dynamic_pointer_cast<RedDot>(icon->getIconAndText().icon->getChildren().at(0));
  const auto light = app.find<CircleEffectNode>("light");
  Cache::promptCache().addPrompt({.promptType = "mail", .promptKey = "new", .isDot = true});
  EXPECT_TRUE(dot->isShow() && !light->isShow());
  // The first prompt lit the dot alone; the light needs a prompt of the circle kind.
  Cache::promptCache().addPrompt({.promptType = "mail", .promptKey = "gift", .isCircle = true});
  EXPECT_TRUE(light->isShow());
  app.tap(Point{130, 130});
  EXPECT_EQ(taps, 1);

  icon->setOpacity(100);
  EXPECT_EQ(icon->getIconAndText().text->getOpacity(), 100);
  // The qualified call goes past the icon's own override, which reports the opacity that was
  // handed to the pictures.
  EXPECT_EQ(icon->Node::getOpacity(), 255) << "the opacity that cascades would reach the light";

  const auto plain =
      put(newFunctionIcon({.icon = "mail", .tipKey = "mail", .notCreateCircleEffectNode = true}));
  // The button's light is still on stage, so a second match would mean that the plain icon had
  // made one too.
  EXPECT_FALSE(app.has("light[2]"));
  EXPECT_EQ(plain->getIconAndText().icon->getChildrenCount(), 1u);
}

TEST_F(Toolkit, AFramedHeadFillsItsFrameAndFollowsItsPlayer) {
  const auto frame = put(newPlayerHeadNodeWithBg({.x = 200, .y = 200, .scale = 2, .level = 8}));
  const auto head = std::dynamic_pointer_cast<PlayerHeadNode>(frame->getChildren().at(1));
  frame->updateByInfo({.career = 3, .vip = 2});
  EXPECT_EQ(head->texture()->path(), "Icon/Head/career_3.png");
  EXPECT_DOUBLE_EQ(head->screenRect().height, 160);
  EXPECT_TRUE(app.has("8"));

  const auto vip = frame->getChildren().back();
  // The new level comes with another career, yet the head keeps career_3, as checked at the end; a
  // level update also leaves the vip mark alone.
  frame->updateLevel({.career = 1, .level = 9});
  EXPECT_TRUE(app.has("9") && vip->isVisible());
  frame->updateByInfo({.vip = 0});
  EXPECT_FALSE(vip->isVisible());
  EXPECT_EQ(head->texture()->path(), "Icon/Head/career_3.png");
}

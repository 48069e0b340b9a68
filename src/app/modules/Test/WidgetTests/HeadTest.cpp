#include "app/gamebase/pvui/public/FunctionIcon.h"
#include "app/gamebase/pvui/public/PlayerHead.h"
#include "app/gamedefine/client/FunctionIconType.h"
#include "app/modules/Public/Cache/PromptCache.h"
#include "app/modules/Test/WidgetTests/WidgetTests.h"

using namespace pv;
using namespace UIPublic;

namespace WidgetTests {
namespace {

Node::Ptr newPrompting(const std::string& icon, bool isDot, bool isCircle) {
  const auto prompt = [=] {
    Cache::promptCache().addPrompt(
        {.promptType = "galleryIcon", .promptKey = icon, .isDot = isDot, .isCircle = isCircle});
  };
  const auto toggle = [=] {
    if (!Cache::promptCache().isPromptByKey("galleryIcon" + icon)) return prompt();
    Cache::promptCache().removePrompt({"galleryIcon", icon});
  };
  prompt();
  return newFunctionIconBtn({.onClick = toggle}, {.icon = icon, .tipKey = "galleryIcon" + icon});
}

Node::Ptr newLevelPlate() {
  auto both = make<Node>();
  const auto [decoration, label] = newHeadLevelNode({.level = 40});
  both->addChild(decoration);
  both->addChild(label);
  return both;
}

}  // namespace

Node::Ptr HeadTest() {
  using namespace FunctionIconType;
  auto gallery = make<Gallery>();
  std::vector<Gallery::Named> icons;
  for (const char* icon : {ROLE, FORGE, FRIEND, GUILD, MANOR, SHOP, RANK, ASSIST})
    icons.emplace_back(icon, newFunctionIcon({.icon = icon}));
  gallery->grid("newFunctionIcon", icons, 4, 115);
  gallery->grid("newFunctionIconBtn: a tap takes the prompt away, or brings it back",
                {{"isDot", newPrompting("mail", true, false)},
                 {"isCircle", newPrompting("welfare", false, true)},
                 {"both", newPrompting("bag", true, true)},
                 {"defaultIcon", newFunctionIconBtn({}, {.icon = "unknown", .defaultIcon = SHOP_LIMIT})}},
                4, 150);

  std::vector<Gallery::Named> careers;
  for (const char* school : {"青岩门", "松声观", "素袖庵", "竹杖会", "芦汀谷", "赤烛堂"})
    careers.emplace_back(school, newPlayerHeadNodeWithBg({.career = static_cast<int>(careers.size()) + 1}));
  gallery->grid("newPlayerHeadNodeWithBg", careers, 6, 120);
  gallery->grid(
      "Heads and their parts",
      {{"vip, level", newPlayerHeadNodeWithBg({.career = 3, .vip = 2, .level = 40})},
       {"levelOffset", newPlayerHeadNodeWithBg({.career = 2, .level = 100, .levelOffset = {8, -17}})},
       {"PlayerHeadNode", newPlayerHeadNode({.career = 5})},
       {"HeadLevelNode", newLevelPlate()},
       {"KingHead", newKingHead()}},
      5, 160);
  return gallery;
}

}  // namespace WidgetTests

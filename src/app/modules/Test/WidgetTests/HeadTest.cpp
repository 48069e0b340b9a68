/*
 * Builds a page of function icons, prompt dots and player heads. The icon and button samples light
 * prompts of the type "gallery" in the shared prompt cache, and a tap switches the button's own
 * prompt off or on again. Each such widget watches the joined text of type and key, so what it
 * watches has to match what its toggle adds. The heads further down take no part in this and are
 * built from fixed parameters.
 */
#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/public/FunctionIcon.h"
#include "app/gamebase/pvui/public/PlayerHead.h"
#include "app/gamedefine/client/FunctionIconType.h"
#include "app/modules/Public/Cache/PromptCache.h"
#include "app/modules/Test/WidgetTests/WidgetTests.h"

using namespace pv;
using namespace UIPublic;

namespace WidgetTests {
namespace {

/// Lights the prompt `promptKey` of the type "gallery"; what it gives takes that away, or brings it back.
std::function<void()> newToggle(const std::string& promptKey, bool isDot, bool isCircle) {
  // Copied into the returned function, so the toggle stays valid after this call has ended and
  // puts back exactly the prompt it took away.
  const EventType::PublicAddPrompt prompt{"gallery", promptKey, isDot, isCircle};
  // Lit at once rather than on the first tap, so a button starts with its mark showing and the
  // first tap removes it.
  Cache::promptCache().addPrompt(prompt);
  return [prompt] {
    auto& prompts = Cache::promptCache();
    // The lookup wants type and key joined: for "mail" that is "gallerymail". The removal below
    // takes the same two as separate fields.
    if (!prompts.isPromptByKey(prompt.promptType + prompt.promptKey)) return prompts.addPrompt(prompt);
    prompts.removePrompt({prompt.promptType, prompt.promptKey});
  };
}

// The tipKey must be spelled as the toggle's lookup spells it, type first and then key, or the
// icon would watch a prompt that nobody lights.
Node::Ptr newPrompting(const std::string& icon, bool isDot, bool isCircle) {
  // newToggle runs while the arguments are put together, so the prompt is in the cache before the
  // button exists.
  return newFunctionIconBtn({.onClick = newToggle(icon, isDot, isCircle)},
                            {.icon = icon, .tipKey = "gallery" + icon});
}

// The text serves as caption and prompt key alike, so two buttons with the same text would share
// one prompt.
Node::Ptr newDotted(const std::string& text) {
  return PVUI::newButton({.text = text,
                          .onClick = newToggle(text, true, false),
                          .redDotData = {{.key = "gallery" + text, .isDot = true}}});
}

// newHeadLevelNode gives the decoration and the label as two nodes, while a gallery entry holds
// one. An empty parent joins them, with the label added last.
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
  // The last sample names an icon called "unknown" and supplies SHOP_LIMIT as the default to use
  // in its place.
  gallery->grid("newFunctionIconBtn: a tap takes the prompt away, or brings it back",
                {{"isDot", newPrompting("mail", true, false)},
                 {"isCircle", newPrompting("welfare", false, true)},
                 {"both", newPrompting("bag", true, true)},
                 {"defaultIcon", newFunctionIconBtn({}, {.icon = "unknown", .defaultIcon = SHOP_LIMIT})}},
                4, 150);
  // The first two buttons watch a full key each. The third watches the bare type "gallery", and so
  // answers to the prompts of the icons above as well.
  gallery->grid("newRedDot",
                {{"one prompt", newDotted("任务")},
                 {"another", newDotted("成就")},
                 {"any of their type", PVUI::newButton({.text = "全部",
                                                        .isOrangeStyle = true,
                                                        .redDotData = {{.key = "gallery", .isDot = true}}})}},
                3, 84);

  std::vector<Gallery::Named> careers;
  // The career number is taken from the list's size before the new entry goes in: the first school
  // gets 0 + 1 = 1, the sixth 5 + 1 = 6. Reordering the names therefore changes which head stands
  // under which name.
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

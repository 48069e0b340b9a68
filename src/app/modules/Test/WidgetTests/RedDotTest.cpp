/*
 * Builds one row of buttons for trying out red dots. Three of them each own a prompt in the shared
 * cache, which a tap removes or adds again, while their dot follows the cache and is never set by
 * the tap directly. The fourth has no handler and watches the type that the three have in common.
 */
#include "app/gamebase/pvui/basic/Button.h"
#include "app/modules/Public/Cache/PromptCache.h"
#include "app/modules/Test/WidgetTests/WidgetTests.h"

using namespace pv;

namespace WidgetTests {

Node::Ptr RedDotTest() {
  auto gallery = make<Gallery>();
  const auto frame = gallery->frame("newRedDot: a tap takes the prompt away, or brings it back", 70);
  int column = 0;
  // A std::string rather than a character pointer, since it is joined to "gallery" below and
  // copied into the handler.
  for (const std::string name : {"信件", "好友", "帮会"}) {
    // Added before the button is made, so the dot is due from the start.
    Cache::promptCache().addPrompt({.promptType = "gallery", .promptKey = name, .isDot = true});
    frame->addChild(PVUI::newButton({.x = Gallery::column(column++, 4),
                                     .y = 35,
                                     .text = name,
                                     .onClick =
                                         [name] {
                                           auto& prompts = Cache::promptCache();
                                           // Asked with the joined key, for example "gallery信件",
                                           // which is also what the button watches; adding and
                                           // removing take type and key apart.
                                           if (prompts.isDotPromptByKey("gallery" + name))
                                             prompts.removePrompt({"gallery", name});
                                           else
                                             prompts.addPrompt(
                                                 {.promptType = "gallery", .promptKey = name, .isDot = true});
                                         },
                                     .redDotData = {{.key = "gallery" + name, .isDot = true}}}));
  }
  // The loop leaves `column` at 3, so this button takes the last of the four places.
  frame->addChild(PVUI::newButton({.x = Gallery::column(column, 4),
                                   .y = 35,
                                   .text = "任意一个",
                                   .isOrangeStyle = true,
                                   .redDotData = {{.key = "gallery", .isDot = true}}}));
  return gallery;
}

}  // namespace WidgetTests

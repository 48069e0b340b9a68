/*
 * Shows tooltips under one fixed id and turns what is on the screen into plain strings that a test
 * can compare. `enter` has to come first, because it puts the listening node on the window layer
 * and starts noting opened modules. `show` then brings up a tip, and `textsOf` walks the visible
 * nodes below a path to collect their captions.
 */
#include "ToolTipTest.h"

#include "app/managers/LayerManager.h"
#include "app/modules/Public/ViewEvents.h"
#include "app/modules/ToolTip/ToolTipEvents.h"

using namespace pv;

namespace {

constexpr int TIP_ID = 1;

// A node with a caption adds it and is not searched further; one without is searched for its
// children. Hidden nodes drop out with all below them, so captions "A", " " and "B" give "A B".
void addTexts(const Node& node, std::string& texts) {
  for (const auto& child : node.branch()) {
    if (!child->isVisible()) continue;
    if (child->caption().empty())
      addTexts(*child, texts);
    else if (child->caption() != " ")
      texts += (texts.empty() ? "" : " ") + child->caption();
  }
}

std::string describe(const ModulePage& page) {
  std::string text = page.uid + (page.selectedIndex ? "#" + std::to_string(page.selectedIndex) : "");
  // Both values may hold a number, a word or neither. With an empty `uid`, an index of 3 gives
  // "3", and a `selectedIndex` of 2 gives "#2".
  for (const auto& name : {page.index, page.key}) {
    if (const auto* number = std::get_if<int>(&name)) text += std::to_string(*number);
    if (const auto* word = std::get_if<std::string>(&name)) text += *word;
  }
  return text;
}

}  // namespace

void ToolTipTest::enter(standin::Role& played) {
  enterGame(played);
  LayerManager::add2WindowLayer(ear_);
  note(EventType::PUBLIC_OPEN_MODULE, [](const auto& open) {
    // The pointer form of `any_cast` gives null for any other payload, which leaves the part after
    // the colon empty instead of throwing.
    const auto* page = std::any_cast<ModulePage>(&open.opening.values);
    return formatText("%s:%s", moduleName(open.moduleType), page ? describe(*page) : "");
  });
}

void ToolTipTest::show(ToolTipType tipType, const std::any& input) {
  ToolTipManager::show({.tipType = tipType, .data = input, .rect = Rect{0, 1200, 0, 0}, .id = TIP_ID});
  run(0.35);
}

bool ToolTipTest::isShown() { return ToolTipManager::isShow(TIP_ID); }

std::string ToolTipTest::textsOf(std::string_view path) const {
  std::string texts;
  addTexts(*find(path), texts);
  return texts;
}

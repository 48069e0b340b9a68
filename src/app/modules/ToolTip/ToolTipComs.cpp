/*
 * Reads the item out of whatever a caller gave and adds the blocks that item tooltips have in
 * common. `getData` brings the accepted inputs to one `ItemSource`, and the other functions append
 * entries to a provider from it or from plain values. They only describe nodes: the creators run
 * later, so whatever they need is worked out beforehand and captured by value.
 */
#include "app/modules/ToolTip/ToolTipComs.h"

#include "app/common/GameDefConfig.h"
#include "app/common/langReader.h"
#include "app/gamebase/pvui/public/FunctionIcon.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Public/ViewEvents.h"
#include "app/modules/ToolTip/Equipment/AttrSum.h"
#include "app/modules/ToolTip/TipJumpConfig.h"
#include "app/modules/ToolTip/ToolTipEvents.h"
#include "config/Attrs.h"
#include "config/Features.h"
#include "config/Titles.h"

using namespace pv;

namespace ToolTipComs {
namespace {

// Copies the item out of the cell data, so the result keeps its own. Missing cell data, or data
// that holds no true item, gives nothing.
std::optional<ItemSource> sourceOf(const ItemCellData::Ptr& cellData) {
  if (!cellData || !cellData->isTrueItemData()) return std::nullopt;
  return ItemSource{.item = *cellData->getItemData(), .cellData = cellData};
}

/// The tooltip would lie on the view.
void openSource(UIMap view) {
  ToolTipManager::hide();
  openDimmedView(view);
}

Node::Ptr newJumpButtons(const std::vector<TipJumpConfig::Jump>& jumps) {
  auto box = PVUI::newMultiHBox({.col = 3});
  for (const auto& jump : jumps) {
    const auto button = UIPublic::newFunctionIconBtn({.onClick = [view = jump.view] { openSource(view); }},
                                                     {.icon = jump.icon});
    button->setName("jump_" + jump.icon);
    box->addChild(button);
  }
  return box;
}

}  // namespace

// `std::any_cast` matches the exact type, so a cell held as a `Node::Ptr` and one held as a
// pointer to `ItemCell` need separate attempts. Only the first needs a dynamic cast, as the node
// may be something else.
std::shared_ptr<ItemCell> asItemCell(const std::any& source) {
  if (const auto* node = std::any_cast<Node::Ptr>(&source)) return std::dynamic_pointer_cast<ItemCell>(*node);
  return readToolTipInput<std::shared_ptr<ItemCell>>(source).value_or(nullptr);
}

std::optional<ItemSource> getData(const std::any& source) {
  // A finished source is returned as it is, without the check in `sourceOf`.
  if (const auto* ready = std::any_cast<ItemSource>(&source)) return *ready;
  if (const auto* item = std::any_cast<ItemData>(&source))
    return sourceOf(newItemCellData({.itemData = *item}));
  if (const auto* cellData = std::any_cast<ItemCellData::Ptr>(&source)) return sourceOf(*cellData);

  // Only this last path, for a real cell, sets `isCell` and brings buttons along. A source that is
  // no cell ends here too, with a null pointer that `sourceOf` turns into nothing.
  const auto cell = asItemCell(source);
  auto found = sourceOf(cell ? cell->getData() : nullptr);
  if (!found) return std::nullopt;
  found->isCell = true;
  found->exBtn = cell->getExBtn();
  return found;
}

void getExBtnParams(const ItemSource& source, ToolTipProvider& tip) {
  for (const auto& [text, onClick] : source.exBtn) tip.fun.button({.text = text, .onClick = onClick});
}

void getSrcParams(const ItemSource& source, ToolTipProvider& tip) {
  const std::string& gainDesc = source.info().gainDesc;
  // The text "0" counts as no source, just like an empty one.
  if (gainDesc.empty() || gainDesc == "0") return;
  if (!source.is(ItemGroup::mountCard)) tip.content.divider();
  tip.content.label({.text = langReader::getString(105517), .style = tipStyle("text_normal2")});  // sources

  // One name that leads to a view is enough to show buttons instead of the text. Names that lead
  // nowhere are then left out.
  if (const auto jumps = TipJumpConfig::getItemsByStr(gainDesc); !jumps.empty())
    tip.content.add([jumps] { return newJumpButtons(jumps); }, INDENTED);
  else
    tip.content.richText({.text = gainDesc, .style = richTipStyle("text_normal3")}, INDENTED);
}

// For a title item the `value` passed in is always replaced, and it becomes 0 when the item's
// effect matches no title.
void getPowerParams(const ItemSource& source, ToolTipProvider& tip, std::int64_t value) {
  if (source.is(ItemGroup::title)) {
    const auto* title = titleReader::find(source.item.getEffect());
    value = title ? propCfgsReader::getPower(title->active) : 0;
  }
  tip.content.power(value);
}

void get2ColAtrParams(ToolTipProvider& tip, const std::vector<AttrValue>& attributes) {
  static constexpr double columnWidth = 150;
  tip.content.add([sorted = AttrSum(attributes).list()] {
    auto box = PVUI::newMultiHBox({.col = 2, .xGap = 0, .yGap = 8});
    for (const auto& [type, value] : sorted) {
      const auto line = UIPublic::newKeyValueLabel({.key = GameDefConfig::getAttribute(type),
                                                    .value = GameDefConfig::getAttrText({type, value}),
                                                    .keyTail = ":",
                                                    .style = {.key = tipStyle("text_normal1")}});
      const Size size = line->getContentSize();
      // Short lines are widened to 150, so that the second column starts at the same place in each
      // row. A line of 170 keeps its width and is not cut.
      line->setContentSize({std::max(size.width, columnWidth), size.height});
      box->addChild(line);
    }
    return box;
  });
}

void addAttrLine(ToolTipProvider& tip, AttrValue attribute, const std::string& keyTail,
                 const EntryLayout& layout) {
  tip.content.keyValue({.key = GameDefConfig::getAttribute(attribute.type),
                        .value = GameDefConfig::getAttrText(attribute),
                        .keyTail = keyTail,
                        .style = {.key = tipStyle("text_normal1", 19)}},
                       layout);
}

// The top margin is fixed at 3 and replaces the caller's; the rest of `layout` is kept.
void addHeading(ToolTipProvider& tip, const std::string& text, EntryLayout layout) {
  layout.top = 3;
  tip.content.label({.text = text, .style = tipStyle("text_title1", PVUI::FONT_SIZE_NORMAL)}, layout);
}

// The exact level is enough: a feature of level 30 is open to a player of level 30.
bool hasReached(std::string_view feature) {
  return Cache::playerCache().getLevel() >= GuideConfig::getLevel(feature);
}

std::shared_ptr<ItemCell> newStillCell(const ItemData& item) {
  return newItemCell({.data = newItemCellData({.itemData = item, .enabled = false}), .isHideAmount = true});
}

}  // namespace ToolTipComs

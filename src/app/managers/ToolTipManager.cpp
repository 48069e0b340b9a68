/*
 * Fills the shared tooltip of a kind and hands it to `TopTipManager` for display. `show` settles
 * the kind, fetches the instance with `getTemplate`, and turns the input into content with
 * `contentFor`. The state keeps one instance per kind, and the one shown last as the target of
 * `setCurToolTipData`.
 */
#include "app/managers/ToolTipManager.h"

#include <map>

#include "engine/core/Runtime.h"

using namespace pv;

namespace ToolTipManager {
namespace {

struct State {
  std::map<ToolTipType, std::shared_ptr<ToolTip>> kept;
  std::shared_ptr<ToolTip> current;
};

State& state() { return moduleState<State>(); }

// Finished content passes through unchanged. The other text types call this again with a
// `std::string`, which matches none of the casts and so reaches `toToolTipData`.
std::shared_ptr<ToolTipData> contentFor(ToolTip& toolTip, const std::any& source) {
  if (const auto* ready = std::any_cast<std::shared_ptr<ToolTipData>>(&source)) return *ready;
  // Tooltips get every kind of text as a `std::string`.
  if (const auto* text = std::any_cast<const char*>(&source)) return contentFor(toolTip, std::string(*text));
  if (const auto* text = std::any_cast<std::string_view>(&source))
    return contentFor(toolTip, std::string(*text));
  return toolTip.toToolTipData(source);
}

}  // namespace

void show(const Params& params) {
  TopTipManager::Params popUp{.referNode = params.referNode,
                              .id = params.id,
                              .rect = params.rect,
                              .curPos = params.curPos,
                              .father = params.father,
                              .onShow = params.onShow};
  auto kind = params.tipType;
  auto* const cell = dynamic_cast<ItemCellNode*>(params.cell.get());
  if (cell) {
    // A kind given by the caller wins over the cell's. The cell's id, refer node and `onShow`,
    // however, replace those of the caller.
    if (!kind) kind = cell->getTipType();
    popUp.referNode = params.cell;
    popUp.id = cell->getId();
    popUp.onShow = [cell](TopTipManager::Phase phase) { return cell->onShow(phase); };
  }

  const auto toolTip = getTemplate(kind.value_or(ToolTipType::SIMPLE));
  if (!toolTip) throw Error("toolTip is nil");
  if (cell || params.data.has_value()) {
    const auto data = contentFor(*toolTip, params.data.has_value() ? params.data : std::any(params.cell));
    // Leaves before anything is changed, so a tooltip already on display remains the current one.
    if (!data || data->isEmpty()) return;
    // Filling is left to a callback, because the instance is shared and may still be on display
    // with other content.
    popUp.fill = [toolTip, data] { toolTip->setData(data); };
  }
  state().current = toolTip;
  popUp.showNode = toolTip;
  popUp.scale = 20.0 / 18;  // their smallest letters have 18 pixels, too few for a phone
  // True only for a cell that refuses to have another tooltip replaced, such as one inside a
  // tooltip.
  popUp.create = cell && !cell->onShow(TopTipManager::Phase::BEFORE_HIDE);
  popUp.onTouch = [toolTip = toolTip.get()](Point onScreen) {
    return toolTip->onTouchFromTopTipManager(onScreen);
  };
  TopTipManager::show(popUp);
}

void hide() {
  TopTipManager::hide();
  state().current.reset();
}
void hide(const TopTipManager::Id& id) {
  TopTipManager::hide(id);
  state().current.reset();
}

std::shared_ptr<ToolTip> getTemplate(ToolTipType tipType) {
  auto& kept = state().kept[tipType];
  // For a kind without a class the stored null stays, and each call tries again.
  if (!kept) kept = newToolTip(tipType);
  return kept;
}

std::shared_ptr<ToolTip> getCurToolTip() { return state().current; }

void setCurToolTipData(const std::shared_ptr<ToolTipData>& data) {
  if (const auto current = state().current) current->setData(data);
}

// Volatile by design of the state: the next `getTemplate` builds a new, empty instance.
void clear() { state() = {}; }

}  // namespace ToolTipManager

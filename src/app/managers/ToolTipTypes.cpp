/*
 * Creates tooltips by kind from a table of factories, which begins as a copy of those the features
 * registered, so `addToolTip` changes only the copy.
 */
#include "app/managers/ToolTipTypes.h"

#include <map>

#include "app/gamebase/mvc/Feature.h"
#include "engine/core/Runtime.h"

namespace {

struct State {
  std::map<ToolTipType, Features::Factory<ToolTip>> kinds = Features::all().toolTips;
};

}  // namespace

void addToolTip(ToolTipType type, std::shared_ptr<ToolTip> (*make)()) {
  pv::moduleState<State>().kinds[type] = make;
}

std::shared_ptr<ToolTip> newToolTip(ToolTipType type) {
  const auto& kinds = pv::moduleState<State>().kinds;
  const auto found = kinds.find(type);
  if (found == kinds.end()) return nullptr;
  auto toolTip = found->second();
  // Set here because the factories take no argument and can't know the kind.
  toolTip->setTipType(type);
  return toolTip;
}

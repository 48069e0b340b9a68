/*
 * Numbers the focus changes of each type; the newest number marks the highlighted cell.
 */
#include "app/managers/FocusManager.h"

#include <map>

#include "app/gamebase/mvc/EventDispatcher.h"
#include "engine/core/Runtime.h"

namespace FocusManager {
namespace {

struct State {
  std::map<int, int> last;
};

}  // namespace

void setFocus(Target* target, int focusType) {
  // A new type starts at 1000, so its first id is 1001, then 1002.
  const int id = ++pv::moduleState<State>().last.try_emplace(focusType, 1000).first->second;
  // The target has its id before the event goes out.
  if (target) target->setFocus(id);
  EventDispatcher::dispatchEvent(EventType::FOCUSMANAGE_CHANGE, {.type = focusType, .value = id});
}

std::optional<int> getFocusId(int focusType) {
  const auto& last = pv::moduleState<State>().last;
  const auto found = last.find(focusType);
  return found == last.end() ? std::nullopt : std::optional(found->second);
}

}  // namespace FocusManager

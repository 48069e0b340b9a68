#include "app/modules/ToolTip/ToolTipEvents.h"

#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/modules/Public/ViewEvents.h"
#include "engine/core/Runtime.h"

void openModule(ModuleType moduleType, const std::optional<ModulePage>& page) {
  EventDispatcher::dispatchEvent(
      EventType::PUBLIC_OPEN_MODULE,
      {.moduleType = moduleType, .opening = {.values = page ? std::any(*page) : std::any()}});
}

pv::Owner& toolTipRequests() {
  struct Requests : pv::Owner {};
  return pv::moduleState<Requests>();
}

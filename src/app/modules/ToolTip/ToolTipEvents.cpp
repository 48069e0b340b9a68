/*
 * Keeps one shared owner as module state, under a function-local type.
 */
#include "app/modules/ToolTip/ToolTipEvents.h"

#include "app/modules/Public/ViewEvents.h"
#include "engine/core/Runtime.h"

pv::Owner& toolTipRequests() {
  struct Requests : pv::Owner {};
  return pv::moduleState<Requests>();
}

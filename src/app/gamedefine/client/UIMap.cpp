/*
 * Converts views to their names and back through one table. A view's number is its place there,
 * because UIMap.inc fills both the enum and the table in the same order.
 */
#include "app/gamedefine/client/UIMap.h"

#include <algorithm>

static constexpr std::string_view names[] = {
#define VIEW(name) #name,
#include "app/gamedefine/client/UIMap.inc"
#undef VIEW
};

std::string_view viewName(UIMap view) { return names[static_cast<int>(view)]; }

std::optional<UIMap> findView(std::string_view name) {
  // This alias has the number of `SHARE_VIEW` and no entry in the table, so `viewName` gives
  // "SHARE_VIEW" for it.
  if (name == "SHARE_OPENVIEW") return UIMap::SHARE_OPENVIEW;
  const auto found = std::ranges::find(names, name);
  if (found == std::end(names)) return {};
  return static_cast<UIMap>(found - names);
}

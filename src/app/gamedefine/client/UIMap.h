// The paths of the views that code, NPC rows and guides open by name. UIMap.inc lists them.
#pragma once

#include <optional>
#include <string_view>

enum class UIMap {
#define VIEW(name) name,
#include "app/gamedefine/client/UIMap.inc"
#undef VIEW
  SHARE_OPENVIEW = SHARE_VIEW,
};

/// The name in tables, such as "SHOP_VIEW".
std::string_view viewName(UIMap view);
std::optional<UIMap> findView(std::string_view name);

// The views that are opened by name. A new one adds its row in Views.cpp.
#pragma once

#include <memory>

#include "app/gamedefine/client/UIMap.h"

class View;

/// Null for a name that nobody has built.
std::shared_ptr<View> newView(UIMap viewPath);
/// In place of the one that this name had.
void addView(UIMap viewPath, std::shared_ptr<View> (*make)());

// Creates the views that are opened by path. Features register them with `Feature::view`.
#pragma once

#include <memory>

#include "app/gamedefine/client/UIMap.h"

class View;

/// Null for a path that no feature has registered.
std::shared_ptr<View> newView(UIMap viewPath);
/// For tests: replaces the class behind a path.
void addView(UIMap viewPath, std::shared_ptr<View> (*make)());

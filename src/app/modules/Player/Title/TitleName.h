#pragma once

#include <string_view>

#include "app/gamebase/mvc/Layout.h"

/// Writes a title's name into a label, in the colours of its grade. For an unknown id, such as 0, it writes
/// "none" in those of the lowest grade.
void showTitleName(const Layout& ui, std::string_view label, int titleId);

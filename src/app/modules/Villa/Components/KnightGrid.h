#pragma once

#include <functional>
#include <string_view>
#include <vector>

#include "app/gamebase/mvc/Layout.h"

struct Knight;

/// Lists knights in a scroll view, four to a row. A tap marks one and calls `onChoose` with its id.
void listKnights(const Layout& ui, std::string_view scrollView, const std::vector<const Knight*>& knights,
                 std::function<void(int id)> onChoose);

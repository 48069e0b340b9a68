// How the estate's windows list knights and goods.
#pragma once

#include <functional>
#include <string_view>
#include <vector>

#include "app/gamebase/mvc/Layout.h"

struct Knight;

/// Shows the node `mark` in that cell of a grid alone.
void markAlone(const pv::Node& cell, std::string_view mark);
/// Lists knights in a scroll view, four to a row. A tap marks one and calls `onChoose` with its id.
void listKnights(const Layout& ui, std::string_view scrollView, const std::vector<const Knight*>& knights,
                 std::function<void(int id)> onChoose);
/// Fills a bar with the experience towards the next level. At the last level it is full.
void showExperience(const Layout& ui, std::string_view bar, const Knight& knight);
/// Fills the pictures "skill_1" to "skill_6" with these icons, and hides the rest.
void showSkillIcons(const Layout& ui, const std::vector<int>& skillIds);

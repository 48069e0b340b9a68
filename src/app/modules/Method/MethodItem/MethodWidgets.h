// What the formation screens have in common.
#pragma once

#include <vector>

#include "app/gamebase/mvc/Layout.h"
#include "config/Formations.h"
#include "schema/binary/comm.h"

/// Who stands on which position, by model id. The player may be among them.
using Occupants = std::vector<Protos::CommZFPosData>;

/// Stretches "Panel_1" over the whole screen.
void stretchBackdrop(const Layout& ui);

/// The picture of a unit's head. The player's has the player's hair.
std::string headPathOf(int modelId);

/// Fills the row of one position: its stripe, its number, and the head of whoever stands there.
void showPosition(const Layout& row, const Formation& formation, int position, const Occupants& occupants,
                  double headScale);
/// Fills the labels "<prefix>_text" and "<prefix>Num_text".
void showBonus(const Layout& row, const std::string& prefix, const Formation::Bonus& bonus, int level);

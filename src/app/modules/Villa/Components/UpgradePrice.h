#pragma once

#include "app/gamebase/mvc/Layout.h"

struct BuildingRow;

/// Fills the nodes "price_1" and "price_2" with what it costs to build or upgrade.
void showUpgradePrice(const Layout& ui, const BuildingRow& row);

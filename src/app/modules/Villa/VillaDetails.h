#pragma once

namespace VillaDetails {

/// Whether the building has a window of its own.
bool exist(int buildType);
/// Opens the building's window; does nothing for a building without one. A grocery that is still being built
/// only shows a tip.
void open(int buildType);

}  // namespace VillaDetails

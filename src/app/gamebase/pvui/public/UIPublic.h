// The game-specific widgets that feature screens share, in the folders `public` and `other`. They follow the
// conventions of `PVUI`, but use the game's fonts, pictures, caches and events.
#pragma once

namespace UIPublic {

/// Registers the factories of Marks.h.
void init();

}  // namespace UIPublic

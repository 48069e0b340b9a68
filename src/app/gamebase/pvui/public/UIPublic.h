// The game's own widgets, which feature screens share: the folders `public` and `other`. They are made as the
// controls of `PVUI` are, but know the game: its fonts and pictures, its caches and events.
#pragma once

namespace UIPublic {

/// Hands the controls the widgets that they wear: see Marks.h.
void init();

}  // namespace UIPublic

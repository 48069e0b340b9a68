#pragma once

namespace pv::TouchDispatch {

/// Keeps touches away from the place of the last `actingTap` for another 0.3 seconds, since what that tap did
/// has just changed the screen there. A touch elsewhere ends it.
void ignoreNextTap();

}  // namespace pv::TouchDispatch

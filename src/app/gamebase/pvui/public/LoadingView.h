// The black screen with a progress bar that covers each change of scene.
#pragma once

namespace UIPublic {

/// Closes the small map, sends `LOAD_SCENE_START` and shows the view for 2.5 s, unless it is open already. It
/// waits up to 10 s longer for the first scene, and for the ground under the player.
/// Then the scene's music starts and `LOAD_SCENE_COMPLETE` is sent; at a role's first login only after the
/// prologue.
void CreateLoadingView();
/// Whether this view or the prologue hides the screen. `LOAD_SCENE_COMPLETE` tells the end.
bool isSceneHidden();

/// Set by the login, whose loading view also covers the first scene. That scene clears it and opens none.
void setIsFirstEnter(bool flag);
bool getIsFirstEnter();

}  // namespace UIPublic

/*
 * Starts the update scene and drops the flag its end reports, so `onLoadEnd`, which may be empty,
 * learns only that it is over.
 */
#include "app/modules/Loading/LoadingMain.h"

#include "app/modules/Loading/SceneUpdate.h"

void LoadingMain::run(std::function<void()> onLoadEnd, bool restart) {
  SceneUpdate::run(
      [onLoadEnd = std::move(onLoadEnd)](bool) {
        if (onLoadEnd) onLoadEnd();
      },
      restart);
}

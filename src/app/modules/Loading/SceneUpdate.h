// The first scene: asks the back end for the newest versions, and brings tables and pictures up to date.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>

namespace pv {
class Scene;
}

namespace SceneUpdate {

/// Calls `onUpdateEnd` once, when the game may go on; never, when it must not. `restart`: from within a
/// running game.
void run(std::function<void(bool updateScript)> onUpdateEnd, bool restart = false);

/// A scene with the publisher's logo that gives way to the update.
std::shared_ptr<pv::Scene> createLogoScene();

/// Shows how much there is to download, and begins when the player agrees: for
/// `ResUpdateManager::setAlertHandler`.
void onAlertHandler(std::function<void()> confirmCallback, std::function<void()> cancelCallback,
                    std::int64_t size);

/// A number of bytes in the unit that suits `reference`: {"1.5", "KB"}.
struct Amount {
  std::string number, unit;
};
Amount amountOf(std::int64_t bytes, std::int64_t reference);

}  // namespace SceneUpdate

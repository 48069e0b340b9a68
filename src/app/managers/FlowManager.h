// Moves the client between the login scene and the game scene.
#pragma once

#include <cstdint>

namespace FlowManager {

/// Creates the proxies, controllers and layers, and opens the first scene.
void run();

void enterLoginScene();

struct Role {
  std::int64_t server = 0, id = 0;
  bool operator==(const Role&) const = default;
};
/// Opens the map and the HUD for a role that the server has accepted, and sends the first requests. If it is
/// another role than last time, the caches are cleared first.
void enterGameScene(const Role& role = {});

/// Closes the game socket, drops held messages and pushes, and fails the remote calls in flight. Raises no
/// event.
void closeConnection();
/// Closes the connection, removes every window and queued tip, calls the features' `onReturnToLogin` hooks,
/// and opens the login scene.
void backToLogin();
/// Reconnects with the same account. After a timeout of 5 s without an entry, it returns to the login scene.
void fastLogin();
void switchAccount();
void quitGame();

/// Whether the publisher's logo and the health notice have been shown.
bool getISPlayNotice();
void setISPlayNotice(bool played = true);

}  // namespace FlowManager

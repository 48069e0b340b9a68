// Moves the client between the login scene and the game scene.
#pragma once

#include <cstdint>

namespace FlowManager {

/// Makes all features, and opens the first scene.
void run();

void enterLoginScene();

struct Role {
  std::int64_t server = 0, id = 0;
  bool operator==(const Role&) const = default;
};
/// The server has let this role in: opens the world with everything around it. What was kept of another role
/// goes first.
void enterGameScene(const Role& role = {});

/// Closes the game socket, drops held messages and pushes, and fails the remote calls in flight. Raises no
/// event.
void closeConnection();
/// Closes the connection, removes every window and queued tip, stops the background download, and opens the
/// login scene.
void backToLogin();
/// Tries to get the lost connection back: logs in again with the same account. Unless that leads into the
/// game within 5 s, the login scene opens.
void fastLogin();
void switchAccount();
void quitGame();

/// Whether the publisher's logo and the health notice have been shown.
bool getISPlayNotice();
void setISPlayNotice();

}  // namespace FlowManager

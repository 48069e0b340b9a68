// The whole client without a window, for tests that go from the player's finger to the byte on the wire.
#pragma once

#include <gtest/gtest.h>

#include "GameServer.h"
#include "Headless.h"
#include "app/globalvar/Settings.h"

/// A test prepares what it wants, then calls `start()`. It may tap, type, look for nodes and answer as the
/// back end does: see `Headless`. Whatever the game throws or asks for in vain fails the test.
class GameTest : public testing::Test, public pv::Headless {
 protected:
  GameTest();
  ~GameTest() override;

  /// Starts the client, or starts it again. Then it stands at the login screen, when nothing keeps it from
  /// it.
  void start();

  GameServer& server() { return server_; }

  /// The sample for loopback, without the update.
  Settings given;
  /// Errors that this test provokes on purpose.
  std::vector<std::string> expectedErrors;

 private:
  GameServer server_;
  bool started_ = false;
};

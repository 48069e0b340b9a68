// The whole client without a window, for tests that go from the player's finger to the byte on the wire.
#pragma once

#include <gtest/gtest.h>

#include <list>

#include "GameServer.h"
#include "Headless.h"
#include "OtherPlayer.h"
#include "app/globalvar/Settings.h"
#include "config/Table.h"
#include "rules/Bag.h"
#include "rules/Properties.h"
#include "rules/Trade.h"

/// A test prepares `role()` and calls `enterGame()`, or calls `start()` to stay at the login. Taps, typing
/// and finding nodes come from `Headless`; docs/testing.md has examples. Any error of the client or the
/// server fails the test.
class GameTest : public testing::Test, public pv::Headless {
 protected:
  /// Of all accounts, unless a test types another one.
  static constexpr const char* PASSWORD = "246810";

  GameTest();
  ~GameTest() override;

  /// Starts or restarts the client. It then shows the login screen, unless something keeps it from it.
  void start();
  /// Starts the client if need be and logs in. Returns when the role stands in its scene, without a prologue.
  void enterGame() { enterGame(role()); }
  void enterGame(standin::Role& played);

  standin::GameServer& server() { return server_; }
  /// The server's side of the role being played. Before the entry it is a new one of level 1.
  standin::Role& role();
  /// The role of level 40 that owns a sample of everything.
  standin::Role& demoRole();
  /// A further role of level 1, on an account of its own. It is offline.
  standin::Role& newRole(const std::string& name);
  /// Brings a role online on a second connection.
  OtherPlayer& join(standin::Role& other);
  OtherPlayer& join(const std::string& name) { return join(newRole(name)); }

  /// Taps and waits, so that the next tap is not the second half of a double tap.
  void press(std::string_view path, double seconds = 0.5) {
    tap(path);
    wait(seconds);
  }
  /// Delivers all answers, runs frames for that long, and delivers again.
  void wait(double seconds = 0.5);
  /// Does something whose answer is lost with the line, and reconnects.
  void loseAnswerTo(const std::function<void()>& action);
  /// Runs frames until the condition holds. Throws after `patience` seconds of game time.
  void waitUntil(const std::function<bool()>& condition, double patience = 30);
  /// The same until a node is visible.
  void waitFor(std::string_view path, double patience = 30);
  /// Moves the clock of client and server on at once, without the frames between.
  void skipTime(double seconds);

  /// Replaces the text of a field and ends with return.
  void typeInto(std::string_view field, std::string_view text);
  /// Expects no `problems()`, and draws "<name>.png" under `./test --pictures`.
  void shoot(const std::string& name);

  /// Adds a file such as "items/test.json" to the client's tables, or replaces one. After this the test's own
  /// code reads the client's tables, too; before it reads the server's.
  void writeTable(const std::string& file, const std::string& content);
  void runClient(const std::function<void()>& code) override;

  /// The settings that `start` uses: the sample for loopback, without the update.
  Settings given;
  /// Errors that this test provokes on purpose.
  std::vector<std::string> expectedErrors;

 private:
  bool runUntil(const std::function<bool()>& condition, double patience);

  standin::GameServer server_;
  std::list<OtherPlayer> others_;
  std::int64_t roleId_ = 0;
  bool started_ = false;
  std::optional<config::ShippedTables> tables_;  // while the test's own code runs
};
